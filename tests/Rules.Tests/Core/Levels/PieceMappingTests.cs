/*
 * Tests how piece mappings are merged, compared and stored. Initialize turns the stored list sPM
 * into the lookup PM and each mapping's extrPropList into extrProp, and Serialize goes the other
 * way for the container. The tests build their mappings with the helper Mapping from texts such as
 * "Colours=45,Locked=1".
 */
using PieceMapping = Starveil.Rules.PieceMappingContainer.PieceMapping;

namespace Starveil.Rules.Tests;

public class PieceMappingTests
{
    /// <summary>
    /// In the third row Colours keeps 23 from the first mapping, and only Locked is taken from the
    /// second. The last row shows the same rule within one mapping: the first Lvl wins.
    /// </summary>
    [Theory]
    [InlineData("", "", "")]
    [InlineData("", "Locked=1", "Locked=1")]
    [InlineData("Colours=23", "Colours=45,Locked=1", "Colours=23,Locked=1")]
    [InlineData("Lvl=1,Lvl=1,Lvl=2", "", "Lvl=1")]
    public void DuplicateMappingsOnlyAddMissingProperties(string first, string second, string expected)
    {
        var (a, b) = (Mapping(first), Mapping(second));
        var container = new PieceMappingContainer { sPM = [new(5, a), new(5, b)] };

        container.Initialize();
        container.Initialize(); // A container that several engines install is initialised again.

        Assert.Same(a, container.PM[5]);
        Assert.Equal(expected, string.Join(",", (a.extrProp ?? []).Select(property => $"{property.Key}={property.Value}")));
    }

    [Fact]
    public void MappingsAreEqualWhateverTheOrderOfTheirProperties()
    {
        // The second Lvl=1 in b repeats the first and doesn't count in the comparison.
        var (a, b) = (Mapping("Locked=1,Lvl=1"), Mapping("Lvl=1,Locked=1,Lvl=1"));
        Assert.True(a == b);

        // Initialising fills in a's properties, and equality takes that into account, so a and b
        // differ until b has been initialised too.
        new PieceMappingContainer { sPM = [new(1, a)] }.Initialize();
        Assert.True(a != b, "Only one of them has been initialised.");

        new PieceMappingContainer { sPM = [new(1, b)] }.Initialize();
        Assert.True(a == b);
        Assert.True(a != Mapping("Locked=1"));
        Assert.True(Mapping("Locked=1") != Mapping("locked=1"));
        Assert.True(Mapping("") != new PieceMapping { edId = 3, bVal = 2 });
    }

    [Fact]
    public void StoringAppendsTheEntriesInTheOrderTheyWereAdded()
    {
        // PM is filled directly and sPM starts empty. Serialize doesn't clear sPM, so two calls
        // store each entry twice, with 7 before 3 as they were added.
        var container = new PieceMappingContainer { PM = { [7] = Mapping("Lvl=1"), [3] = Mapping("") } };

        container.Serialize();
        container.Serialize();

        Assert.Equal([7, 3, 7, 3], container.sPM.Select(pair => pair.f));
        Assert.True(container.AlreadyHasElement(7, Mapping("Lvl=1")));
        Assert.False(container.AlreadyHasElement(8, Mapping("Lvl=1")));
    }

    private static PieceMapping Mapping(string properties) => new()
    {
        edId = 3,
        bVal = 1,
        extrPropList = properties == ""
            ? null
            : [.. properties.Split(',').Select(text => text.Split('=')).Select(pair => new Level.Pair<string, string>(pair[0], pair[1]))],
    };
}
