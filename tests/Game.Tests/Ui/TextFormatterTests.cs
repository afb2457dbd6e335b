/*
 * Checks how game values become text for the player: durations, numbers, prices, item names,
 * profile and team lines, and titles broken into lines. Most tests compare the result of a static
 * formatter with an exact string, markup included. The clock and the language are static state
 * shared with other tests, so the constructor sets a fixed time, and Dispose restores the system
 * clock and language 0 after each case.
 */
using Starveil.Content;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Ui.TextFormatter;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using GameLanguage = Starveil.App.SettingsManager.GameLanguage;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Game.Tests.Ui;

public sealed class TextFormatterTests : IDisposable
{
    public TextFormatterTests() => GameClock.Source = new Noon();

    public void Dispose()
    {
        GameClock.Source = TimeProvider.System;
        Localization.CurrentLanguage = 0;
    }

    /// <summary>
    /// Hours don't roll over into days: 1501 minutes are 25 × 60 + 1, hence "25h 1m". A zero part
    /// is dropped, unless nothing else would be left, as with 0.
    /// </summary>
    [Theory]
    [InlineData(0, "0m")]
    [InlineData(59, "59m")]
    [InlineData(60, "1h")]
    [InlineData(1501, "25h 1m")]
    public void DurationsOmitPartsThatAreZero(int minutes, string expected) => Assert.Equal(expected, FormatMinutes(minutes, withIcon: false));

    /// <summary>
    /// From a day upwards the long form shows days and hours and keeps a zero hour: 86,430 seconds
    /// are one day and 30 seconds. Below that it is a clock. The short form keeps only the largest
    /// unit, cut and not rounded, so 90 seconds give "1m". Half a second still counts as time left,
    /// while exactly 0 gives null.
    /// </summary>
    [Theory]
    [InlineData(86_430, "1d 0h", "1d")]
    [InlineData(86_399, "23:59:59", "23h")]
    [InlineData(90, "00:01:30", "1m")]
    [InlineData(0.5, "00:00:00", "0s")]
    [InlineData(0, null, null)]
    public void RemainingTimeIsFormatted(double seconds, string? expected, string? inShort)
    {
        // Works to the second only because the clock stands still between this line and the
        // formatting.
        var end = GameClock.UtcNow.AddSeconds(seconds);
        Assert.Equal((expected, expected, inShort), (FormatTimeLeft(end), FormatTimeLeft(end.UtcTicks), FormatTimeLeftShort(end)));
        // The greatest possible date stands for no end, so there is no time to show.
        Assert.Null(FormatTimeLeft(DateTimeOffset.MaxValue));
    }

    [Theory]
    [InlineData(GameLanguage.English, "1h 30m", "12,345", "$4.99", "$12,345")]
    [InlineData(GameLanguage.Japanese, "1時間30分", "12,345", "$4.99", "$12,345")]
    [InlineData(GameLanguage.Korean, "1시간 30분", "12,345", "$4.99", "$12,345")]
    [InlineData(GameLanguage.German, "1Std 30Min", "12.345", "4,99\u00A0$", "12.345\u00A0$")]
    [InlineData(GameLanguage.PortugueseBR, "1h 30m", "12.345", "$4,99", "$12.345")]
    [InlineData(GameLanguage.French, "1h 30m", "12\u202F345", "4,99\u00A0$", "12\u202F345\u00A0$")]
    public void EachLanguageWritesTimesAndNumbersInItsOwnWay(GameLanguage language, string time, string number, string price, string wealth)
    {
        Localization.CurrentLanguage = (int)language;
        // For this item type the amount is a number of minutes, so 90 becomes an hour and a half.
        var amount = TextFormatter.FormatItemAmount(ItemType.INF_GAMEPLAY_BOOSTER, 90, forEver: false);
        // 12344.5 must give 12,345 in the language's own grouping: the half goes up, whereas
        // rounding to even would give 12,344. The expected spaces are non-breaking ones, which
        // look like plain spaces in a failure message.
        Assert.Equal((time, number, price, wealth), (amount, FormatNumber(12344.5), TextFormatter.FormatMoney(4.99f), FormatWealth(12345)));
    }

    [Fact]
    public void AmountsCarryTheirIcons()
    {
        // Both lists are in the same order. The last three items show that a counted booster gets
        // "x3", one owned for ever gets "∞" whatever its amount, and a single jewel gets no text.
        Assert.Equal(
            [
                "<size=75%><sprite name=font_icon_diamond_craft_disabled></size> 1,250", "<size=100%><sprite name=font_icon_coins_plus></size> 1,250",
                "<sprite name=font_icon_wealth>$1,250", "<sprite tint=1 name=font_icon_likes_basic> 1,250", "x3", "∞", "",
            ],
            [
                FormatDiamonds(1250, withIcon: true, 75, disabled: true), FormatCoins(1250, withIcon: true, plus: true),
                FormatWealth(1250, withIcon: true),
                FormatLikes(1250, basic: true), TextFormatter.FormatItemAmount(ItemType.GAMEPLAY_BOOSTER, 3, forEver: false),
                TextFormatter.FormatItemAmount(ItemType.INF_GAMEPLAY_BOOSTER, 90, forEver: true),
                TextFormatter.FormatItemAmount(ItemType.JEWEL, 1, forEver: false),
            ]);
        // A money price of 0 reads "FREE", and a coin price loses its fraction: 99.9 shows as 99,
        // not 100.
        Assert.Equal(["FREE", "<size=100%><sprite name=font_icon_diamond_craft></size> 5", "<size=100%><sprite name=font_icon_coin></size> 99"],
            new[] { (Currency.MONEY, 0), (Currency.HARD, 5), (Currency.SOFT, 99.9f) }
                .Select(price => TextFormatter.FormatPrice(new() { m_Source = new() { m_CurrencyType = price.Item1, m_Price = price.Item2 } })));
    }

    /// <summary>
    /// Type and id together pick the entry: id 4 is a known powerup but an unknown currency. An
    /// unknown pair gives "Undefined" for both icon and name and doesn't throw.
    /// </summary>
    [Theory]
    [InlineData(ItemType.CURRENCY, 9, "<sprite name=font_magic_currency>", "Lustre")]
    [InlineData(ItemType.CURRENCY, 4, "Undefined", "Undefined")]
    [InlineData(ItemType.GAMEPLAY_POWERUP, 4, "<sprite name=font_dice>", "Shuffle")]
    [InlineData(ItemType.INF_GAMEPLAY_BOOSTER, 2, "<sprite name=font_rocket>", "Endless rockets")]
    public void ItemsHaveAnIconAndAName(ItemType type, int id, string icon, string name) =>
        Assert.Equal((icon, name), (TextFormatter.ItemIcon(type, id), TextFormatter.GetItemTypeName(type, id)));

    /// <summary>
    /// The part after "#" is the id in capitals, cut to four characters: "abcdef" gives "ABCD", and
    /// "0" stays whole. An empty id has nothing to derive from and gives plain "Player".
    /// </summary>
    [Theory]
    [InlineData("", "Player")]
    [InlineData("0", "Essence#0")]
    [InlineData("abc", "Scroll#ABC")]
    [InlineData("abcdef", "Fountain#ABCD")]
    public void NamelessPlayersGetANameDerivedFromTheirId(string id, string name)
    {
        Assert.Equal(name, DefaultNameGenerator.Generate(id));
        Assert.Equal(name.ToUpperInvariant(), TextFormatter.FormatProfileName(new Profile { uId = id }, useNamelessText: true));
        // The player's own nameless profile gets this text whatever its id is.
        Assert.Equal("YOUR NAME", TextFormatter.FormatProfileName(new Profile { uId = id, isPlayer = true }, useNamelessText: true));
    }

    [Fact]
    public void TagsInPlayerAndTeamNamesAreShownAsText()
    {
        var profile = new Profile { name = "<b>Ada", teamName = "<size=900%>" };
        // TextBlock reads markup, so a tag that still worked would be missing from its Text. Word
        // joiners (U+2060) have no width and are removed before comparing.
        Assert.Equal(["<B>ADA", "<SIZE=900%>"],
            new[] { TextFormatter.FormatProfileName(profile, useNamelessText: true), TextFormatter.FormatProfileTeam(profile, withIcon: false) }
            .Select(text => new TextBlock(text, TypeScale.Body).Text.Replace("\u2060", "")));
    }

    [Fact]
    public void ATeamShowsItsActivityAndMemberCount()
    {
        var idle = new TeamApi.TeamMember { lastLevelTime = GameClock.UtcNow.AddDays(-8), lastDonationTime = GameClock.UtcNow.AddDays(-7) };
        var team = new TeamApi.Team { members = { ["a"] = idle, ["b"] = new() } };
        Assert.Equal("Activity: <color=#11AF63>High", TextFormatter.FormatTeamActivity(team.GetActivity()));
        // Only the second member's donation moves, to eight days ago, and that alone takes the
        // team from High to Medium.
        team.members["b"].lastDonationTime = idle.lastLevelTime;
        Assert.Equal("Activity: <color=#8C8C8C>Medium", TextFormatter.FormatTeamActivity(team.GetActivity()));
        team.members.Clear();
        Assert.Equal("Activity: <color=#AE1D20>Low", TextFormatter.FormatTeamActivity(team.GetActivity()));
        Assert.Equal("<color=#11AF63>0/20", TextFormatter.FormatTeamMembers(team));
        // The flag chooses the colour, not the count: with no members at all, the full team still
        // turns red.
        team.full = true;
        Assert.Equal("<color=#AE1D20>0/20</color>", TextFormatter.FormatTeamMembers(team));
    }

    [Fact]
    public void TextsOfTheContentAreFoundByTheirId()
    {
        Assert.Equal("Glint Rush", Translate("EVENTS/GLINTS/TID_NAME"));
        // For an unknown id Translate falls back to the last part of the path, while TryTranslate
        // returns an empty string.
        Assert.Equal(("", "TID_NOTHING", ""), (TryTranslate("EVENTS/TID_NOTHING"), Translate("EVENTS/TID_NOTHING"), Translate("")));
    }

    [Theory]
    [InlineData("Moonlight", 1)]
    [InlineData("I Moonlight", 2)]
    [InlineData("The Moonlight on it", 2)]
    public void TitlesAreSplitIntoLinesOfEqualWidth(string title, int lines)
    {
        Localization.CurrentLanguage = (int)GameLanguage.German;
        var label = new Label { Style = TypeScale.Title };
        var text = EqualWidthLines(title, label, 0.65f).Split('\n');
        Assert.Equal(lines, text.Length);
        // Each line is measured with the markup it carries, so any change of size made by the
        // splitting counts. A title of one line passes the comparison below by itself.
        var widths = text.Select(line => new TextBlock(line, label.Style).Size.X).ToList();
        Assert.Equal(widths.Max(), widths.Min(), tolerance: 2f);
    }

    /// <summary>
    /// The expected number fits the upper line of the pair to join, and -1 means none. In 100, 20,
    /// 30 the two short lines join (1) and leave the full one alone. A 39 joins its neighbour even
    /// when that is 100 wide, but 60 and 70 are left as they are.
    /// </summary>
    [Theory]
    [InlineData(new[] { 100f, 20f, 30f }, 1)]
    [InlineData(new[] { 20f, 90f, 100f }, 0)]
    [InlineData(new[] { 60f, 100f, 70f }, -1)]
    [InlineData(new[] { 100f, 39f }, 0)]
    [InlineData(new[] { 100f }, -1)]
    public void ShortWordsShareALine(float[] widths, int expected) => Assert.Equal(expected, FindLineToMerge(widths, 100));

    /// <summary>
    /// Gives the same instant on each call, so differences from now come out exact.
    /// </summary>
    private sealed class Noon : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);
    }
}
