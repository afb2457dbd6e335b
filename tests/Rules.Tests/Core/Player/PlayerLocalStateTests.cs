/*
 * Tests the player's state that is kept beside the document: the boosters chosen before a level,
 * the favourite jewels and the mints still pending. Editing methods for favourites return whether
 * they did anything, and a refused edit must leave the list untouched. In the favourites theory
 * each letter stands for one jewel, so a list reads as a short text before and after the edit.
 */
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules.Tests;

public class PlayerLocalStateTests
{
    [Fact]
    public void PreLevelBoostersAreSelectedOnceAndInOrder()
    {
        var state = new PlayerLocalState();

        state.SetPreBooster(PreBooster.ROCKET, true);
        state.SetPreBooster(PreBooster.DISCO, true);
        // Selecting ROCKET again neither adds it twice nor moves it behind DISCO, and deselecting
        // BOMB, which isn't selected, changes nothing.
        state.SetPreBooster(PreBooster.ROCKET, true);
        state.SetPreBooster(PreBooster.BOMB, false);
        Assert.Equal([PreBooster.ROCKET, PreBooster.DISCO], state.m_PreBoostersSelected);

        state.SetPreBooster(PreBooster.ROCKET, false);
        Assert.Equal([PreBooster.DISCO], state.m_PreBoostersSelected);
    }

    /// <summary>
    /// A fifth favourite and the removal of the last one are refused. Positions count from 0 and
    /// apply once the jewel has been taken out: moving A to 2 leaves BCD and inserts it before D,
    /// giving BCAD. Position 4 lies past the end of four jewels.
    /// </summary>
    [Theory]
    [InlineData("ABC", "add D", true, "ABCD")]
    [InlineData("ABCD", "add E", false, "ABCD")]
    [InlineData("AB", "remove A", true, "B")]
    [InlineData("A", "remove A", false, "A")]
    [InlineData("AB", "remove C", false, "AB")]
    [InlineData("ABC", "replace B D", true, "ADC")]
    [InlineData("ABC", "replace E D", false, "ABC")]
    [InlineData("ABC", "swap A C", true, "CBA")]
    [InlineData("AB", "swap A C", false, "AB")] // Half a swap would lose a favourite.
    [InlineData("ABCD", "move A 2", true, "BCAD")]
    [InlineData("ABCD", "move D 1", true, "ADBC")]
    [InlineData("ABCD", "move D 4", false, "ABCD")]
    [InlineData("ABCD", "move E 1", false, "ABCD")]
    public void EditingFavouritesKeepsOneToFourJewels(string favourites, string edit, bool done, string expected)
    {
        var state = new PlayerLocalState();
        state.SetFavouriteJewels([.. favourites.Select(Jewel)]);
        var words = edit.Split(' ');
        var first = Jewel(words[1][0]);

        // ReplaceJewelFavourite takes the new jewel first and the old one second, the reverse of
        // the text: in "replace B D", D takes the place of B.
        Assert.Equal(done, words[0] switch
        {
            "add" => state.MakeJewelFavourite(first),
            "remove" => state.RemoveJewelFavourite(first),
            "replace" => state.ReplaceJewelFavourite(Jewel(words[2][0]), first),
            "swap" => state.SwapJewelFavouritePositions(first, Jewel(words[2][0])),
            _ => state.MoveJewelFavouriteToPosition(first, int.Parse(words[2])),
        });

        Assert.Equal(expected, string.Concat(state.m_FavouriteJewels!.Select(jewel => jewel.id)));
    }

    [Fact]
    public void NoJewelCanBeAFavouriteBeforeTheListIsSet()
    {
        var state = new PlayerLocalState();

        // Each call has to return false, because the || chain stops at the first true and fails
        // the test.
        Assert.False(state.IsJewelFavourite(Jewel('A')) || state.MakeJewelFavourite(Jewel('A')) || state.RemoveJewelFavourite(Jewel('A')));
    }

    [Fact]
    public void AJewelIsPendingUntilItsMintIsReported()
    {
        var state = new PlayerLocalState();
        var jewel = new JewelData { defId = 12, instanceId = "3" };
        Assert.False(state.IsPendingMint(jewel, out _));

        state.m_PendingMints = new();
        // A pending mint is found by definition id and instance id joined with an underscore:
        // jewel 12, instance 3 gives "12_3". Until m_PendingMints is set, nothing is pending.
        state.m_PendingMints.AddPendingMint(Global.COLLECTIBLE_TYPE.JEWELS, "12_3", "m1");
        Assert.True(state.IsPendingMint(jewel, out var mintId) && mintId == "m1");

        state.m_PendingMints.RemovePendingMint("m1");
        Assert.False(state.IsPendingMint(jewel, out _) || state.m_PendingMints.HasPendingMints(Global.COLLECTIBLE_TYPE.JEWELS));
        Assert.True(state.m_PendingMints.HasPendingMints());
    }

    /// <summary>
    /// The letter's character code serves as definition id, so 'A' gives 65 and different letters
    /// differ in both fields.
    /// </summary>
    private static AssetId Jewel(char name) => new() { defId = name, id = $"{name}" };
}
