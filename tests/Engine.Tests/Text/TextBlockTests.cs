/*
 * Checks how marked-up text is parsed, broken into lines, fitted into a room, ordered for reading
 * and drawn. Most tests build a TextBlock, lay it out with Within and compare its size with
 * Style.Measure of a sample text. The expected widths thus follow from the font and are not fixed
 * numbers. Since a block is as wide as its widest line, that width also reveals where a line was
 * broken.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public class TextBlockTests
{
    private static readonly TextStyle Style = new(40);

    /// <summary>
    /// Known tags vanish, a sprite leaves the single character U+FFFC, and br becomes a line break.
    /// Unknown tags and tags with unusable values, such as a size of 0%, stay as text, while a tag
    /// that is never closed still counts.
    /// </summary>
    [Theory]
    [InlineData("<color=#AE1D20>12</color>/20", "12/20")]
    [InlineData("<size=125%><sprite tint=1 name=clock></size> 2h", "\uFFFC 2h")]
    [InlineData("a<br>b <nobr>c d</nobr> <voffset=-2.5>e</voffset>", "a\nb c d e")]
    [InlineData("5 < 6 > 3, <3, <unknown> </unknown>", "5 < 6 > 3, <3, <unknown> </unknown>")]
    [InlineData("<color=nonsense>a<size=0%>b", "<color=nonsense>a<size=0%>b")]
    [InlineData("<b>never closed", "never closed")]
    public void KnownTagsAreRemovedFromTheText(string source, string shown) => Assert.Equal(shown, new TextBlock(source, Style).Text);

    [Fact]
    public void TagsThatPlayersTypeAreShownAsText()
    {
        const string Name = "<size=999%>Big</size>";

        // Escaped text has to come out as wide as the tag's own letters, which fails if the size
        // tag takes effect.
        Assert.Equal(Style.Measure(Name), new TextBlock(Markup.Escape(Name), Style).Size.X, 0.1f);
        Assert.Equal(Name, new TextBlock(Name, Style, isLiteral: true).Text);
    }

    // Every line but the last is as wide as the first, so a room of that width shows where the text may break.
    [Theory]
    [InlineData("one two", "two", 2)]
    [InlineData("one two", "one two", 1)]
    [InlineData("one two ", "one two", 1)]
    [InlineData("one <nobr>two three</nobr>", "two three", 2)]
    [InlineData("one-two", "one-", 2)]
    [InlineData("-123", "-12", 2)]
    [InlineData("Donaudampfschiff", "Donaudampf", 2)]
    [InlineData("one\n\ntwo", "two", 3)]
    [InlineData("", "one", 1)]
    [InlineData("日本語", "日本", 2)]
    [InlineData("日本。", "日本", 2)]
    [InlineData("한국어 텍스트", "한국어 텍", 2)]
    public void LinesBreakWhereTheLanguageAllows(string text, string room, int lines)
    {
        // Even lines are switched off so that each line takes as much as fits, and the endless
        // height leaves width as the only limit. A space at the end takes no room: "one two " fits
        // where "one two" does.
        var block = new TextBlock(text, Style, new TextFlow { IsEven = false }).Within(new Vector2(Style.Measure(room), float.PositiveInfinity));

        Assert.Equal(lines, block.LineCount);
        Assert.InRange(block.Size.X, 0, Style.Measure(room) + 0.1f);
    }

    /// <summary>
    /// The room ends in the middle of a phrase, and the third text is the widest line expected.
    /// "ダイヤが足りません" could be cut after "足り", but breaks before "足", which makes "足りません" the widest.
    /// "e-mail" likewise moves down whole and is not cut at its hyphen.
    /// </summary>
    [Theory]
    [InlineData("ダイヤが足りません", "ダイヤが足り", "足りません")]
    [InlineData("もう一度お試しください", "もう一度お試しく", "お試しください")]
    [InlineData("すぐ受け取る", "すぐ受け取", "受け取る")]
    [InlineData("横一列をまるごと消します。", "横一列をまるごと消し", "横一列をまるごと")]
    [InlineData("のれん 再開", "のれん 再", "のれん")]
    [InlineData("全部通过。新的关卡", "全部通过。新", "全部通过。")]
    [InlineData("ひとことどうぞ", "ひとことど", "ひとことど")]
    [InlineData("an e-mail", "an e-ma", "e-mail")]
    public void LinesBreakInsideAPhraseOnlyIfNecessary(string text, string room, string longestLine)
    {
        var block = new TextBlock(text, Style, new TextFlow { IsEven = false }).Within(new Vector2(Style.Measure(room), float.PositiveInfinity));

        Assert.Equal(2, block.LineCount);
        Assert.Equal(Style.Measure(longestLine), block.Size.X, 0.1f);
    }

    [Fact]
    public void EvenLinesLeaveNoWordAloneAndSplitNoWord()
    {
        // Four of the five words fit, so filling the first line would leave "five" alone. Even
        // lines give "one two three" and "four five".
        var room = new Vector2(Style.Measure("one two three four"), float.PositiveInfinity);

        var even = new TextBlock("one two three four five", Style).Within(room);

        Assert.Equal(2, even.LineCount);
        Assert.Equal(Style.Measure("one two three"), even.Size.X, 1f);
        var narrow = new TextBlock("Drohnen-Vorrat", Style).Within(new Vector2(Style.Measure("Drohnen-V"), 999));
        // The break comes after the hyphen, although one more letter would have fitted.
        Assert.Equal(Style.Measure("Drohnen-"), narrow.Size.X, 1f);
    }

    [Theory]
    [InlineData(TextOverflow.ELLIPSIS)]
    [InlineData(TextOverflow.SHRINK)]
    public void OverlongTextIsShortenedOrShrunkToFit(TextOverflow overflow)
    {
        var room = new Vector2(300, 70);

        var block = new TextBlock("Two lines of this would not fit", Style, new TextFlow { Overflow = overflow }).Within(room);

        // The lower bounds catch text that was cut or shrunk much further than the room demands.
        Assert.InRange(block.Size.X, 200, room.X);
        Assert.InRange(block.Size.Y, 30, room.Y);
    }

    [Theory]
    [InlineData("Donaudampfschiff", "Donaudampf")]
    [InlineData("受け取る", "受け取")]
    public void TextShrinksBeforeAWordOrPhraseIsSplit(string text, string room)
    {
        // The room is narrower than the text at full size. The text has to shrink until it fits on
        // one line, nearly filling the width, and must not be split.
        var whole = new TextBlock(text, Style, new TextFlow { Overflow = TextOverflow.SHRINK }).Within(new Vector2(Style.Measure(room), 999));

        Assert.Equal(1, whole.LineCount);
        Assert.Equal(Style.Measure(room), whole.Size.X, 4f);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1)]
    public void AWordThatIsTooLongAtTheSmallestSizeEndsWithAnEllipsis(float smallest)
    {
        // The room is a third of the word's width. At a factor of 0.5 the word still needs half,
        // so it does not fit even at its smallest; at 1 it cannot shrink at all.
        var flow = new TextFlow { MaxLines = 1, SmallestSize = Style.Size * smallest };
        var room = new Vector2(Style.Measure("Dimanchematin") / 3, 99);

        var shrunk = new TextBlock("Dimanchematin", Style, flow with { Overflow = TextOverflow.SHRINK }).Within(room);

        // The expected result is the same word, set at the smallest size from the start and cut
        // with an ellipsis.
        var small = new TextBlock("Dimanchematin", new TextStyle(flow.SmallestSize), flow with { Overflow = TextOverflow.ELLIPSIS });
        Assert.Equal(small.Within(room).Size.X, shrunk.Size.X, 0.1f);
    }

    [Fact]
    public void SizeAndLineHeightTagsAreApplied()
    {
        var (wide, narrow) = (Style.Measure("Beginner's"), Style.Measure("Bench"));

        // The second size stretches "Bench" to the width of "Beginner's", so both lines should
        // come out equally wide.
        var block = new TextBlock($"<line-height=65%><size=100%>Beginner's</size>\n<size={100 * wide / narrow}%>Bench</size>", Style);

        Assert.Equal(wide, block.Size.X, 0.1f);
        Assert.Equal(wide, new TextBlock($"<size={100 * wide / narrow}%>Bench</size>", Style).Size.X, 0.1f);
        // Two normal lines, scaled by the average of both sizes, would be the height without the
        // line-height tag. At 65% the block must stay below that.
        Assert.True(block.Size.Y < new TextBlock("a\nb", Style).Size.Y * (1 + wide / narrow) / 2, "The lines come closer together.");
    }

    /// <summary>
    /// Each digit is the level of one character: even reads left to right, odd right to left. In
    /// "00001112200" the Hebrew letters have 1 and the number after them 2. Null means that the
    /// text needs no reordering. With isOwnText, "has joined" stays at 0 although the line begins
    /// with Hebrew.
    /// </summary>
    [Theory]
    [InlineData("Level 12", null)]
    [InlineData("abc \u05D0\u05D1 12 d", "00001112200")]
    [InlineData("\u05D0\u05D1 12, abc (d) \u05D2", "1112211222222211")]
    [InlineData("\u05D0\u05D1 has joined", "1100000000000", true)]
    [InlineData("\u05D0\u05D1 \u05D2", "1111", true)]
    public void MixedTextGetsTheRightReadingDirections(string text, string? levels, bool isOwnText = false)
    {
        var found = ReadingOrder.Levels(text, isOwnText);

        Assert.Equal(levels, found == null ? null : string.Concat(found));
    }

    [Fact]
    public void DrawingTheSameTextAgainAllocatesNothing()
    {
        using var bitmap = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(bitmap);
        var before = 0L;
        for (var i = 0; i < 3; i++)
        {
            // Taken anew in each round, so only the third drawing counts and the first two may
            // fill caches.
            before = GC.GetAllocatedBytesForCurrentThread();
            canvas.Text("12,345", 50, 50, Style, SKColors.Red);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
