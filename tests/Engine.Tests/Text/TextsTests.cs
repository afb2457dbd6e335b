/*
 * Checks how Texts fills placeholders with numbers and prices. It formats by the current culture,
 * which the first test replaces and Dispose restores.
 */
using System.Globalization;

namespace Starveil.Engine.Tests;

public sealed class TextsTests : IDisposable
{
    private readonly CultureInfo m_Before = CultureInfo.CurrentCulture;

    public void Dispose() => CultureInfo.CurrentCulture = m_Before;

    [Theory]
    [InlineData(",", ".", false, "12,345 of 0.5", "$1,299.99")]
    [InlineData(".", ",", true, "12.345 of 0,5", "1.299,99 $")]
    public void NumbersAndPricesAreFormattedForTheLanguage(string gap, string point, bool isMoneyLast, string text, string price)
    {
        CultureInfo.CurrentCulture = Texts.GetCulture(gap, point, isMoneyLast, "d.M.yyyy");

        Assert.Equal(text, Texts.Fill("{0} of {1}", 12345, 0.5));
        Assert.Equal(price, Texts.Fill("{0:C}", 1299.99));
    }

    /// <summary>
    /// Nothing matches {3}, so {0} stays unfilled too, and no exception is thrown.
    /// </summary>
    [Fact]
    public void ATextWithInvalidPlaceholdersIsUnchanged() => Assert.Equal("{0} of {3}", Texts.Fill("{0} of {3}", 1));
}
