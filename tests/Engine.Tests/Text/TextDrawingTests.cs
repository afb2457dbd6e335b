/*
 * Checks that text grows strictly wider with each font weight: sorting changes nothing and no two
 * widths are equal.
 */
namespace Starveil.Engine.Tests;

public class TextDrawingTests
{
    [Fact]
    public void EveryFontWeightIsWiderThanTheLighterOnes()
    {
        var widths = Enum.GetValues<FontWeight>().Select(weight => new TextStyle(100, weight).Measure("Starveil")).ToArray();

        Assert.Equal(widths.Order(), widths);
        Assert.Equal(widths.Length, widths.Distinct().Count());
    }
}
