/*
 * Checks the text files of all languages against the English one, and the texts that the game asks
 * for against what exists. English is loaded once and serves as the fallback and the list of valid
 * ids for the other languages. Most checks pass Assert.Fail as the receiver of complaints, so a
 * faulty file fails the test while it is read; the last test collects the complaints in a list
 * instead.
 */
using System.Reflection;
using Starveil.Ui;

namespace Starveil.Game.Tests.Ui;

public sealed class LocalizationTests : IDisposable
{
    private static readonly TranslatedTexts English = new(ContentFiles.Find("texts/en.txt"), null, Assert.Fail);

    /// <summary>English texts that may be the same in another language.</summary>
    private static readonly string[] International =
    [
        "Booster", "Collection", "Compliment", "Description", "Drones", "Extra", "Hammer", "Imperial", "Level", "Level {0}", "Likes",
        "Looks", "Lustre", "Lustre {0}", "Lv. {0}", "Metal", "Name", "Notifications", "Orange", "Original", "Parents", "Password", "Popular",
        "Portrait", "Regional ({0})", "Teams", "Tickets", "Type",
        "{0} h {1} min", "{0} min {1} s", "{0} s", "{0} {1}", "{1}, {0} g",
    ];

    /// <summary>
    /// The first language is left out because it is the one the others are compared with.
    /// </summary>
    public static TheoryData<string> Translations => [.. Languages.All.Skip(1).Select(language => language.Code)];

    /// <summary>
    /// The current language is static, so it would otherwise carry over into other tests.
    /// </summary>
    public void Dispose() => Localization.CurrentLanguage = 0;

    [Theory]
    [MemberData(nameof(Translations))]
    public void EveryTextIsTranslatedIntoEveryLanguage(string language)
    {
        var texts = new TranslatedTexts(ContentFiles.Find($"texts/{language}.txt"), English, Assert.Fail);
        // A missing translation falls back to English, so it turns up here just like one that was
        // copied.
        var same = English.Ids.Where(id => texts.Find(id) == English.Find(id));
        Assert.All(same, id => Assert.True(International.Contains(English.Find(id)), $"{id} is still in English."));
    }

    [Fact]
    public void EveryTextThatTheGameUsesExists()
    {
        var classes = typeof(LocalizedTexts).Assembly.GetTypes().Where(type => type.Name.EndsWith("Texts", StringComparison.Ordinal));
        var texts = classes.SelectMany(type => type.GetProperties(BindingFlags.Public | BindingFlags.Static));
        // The interpolation turns null into an empty text, so a property fails if it gives null,
        // nothing or a bare id that starts with TID_.
        Assert.All(texts, text => Assert.False($"{text.GetValue(null)}" is "" or ['T', 'I', 'D', '_', ..], text.Name));

        var content = RulesContent.Read(ContentFiles.Folder);
        Assert.All(content.GetEventDefs(), live => Assert.All([live.m_NameTid!, live.m_DescriptionTid!], id => Assert.NotNull(English.Find(id))));
        Assert.All(content.m_JewelSets, set => Assert.NotNull(English.Find(Global.TEAM_NOTIFICATION.COMPLETE_SET(set.m_Id))));
    }

    [Fact]
    public void InvalidTranslationsAreReportedAndReplacedByEnglish()
    {
        // Each faulty line shows one rule: the first of two definitions wins, a line without "="
        // is skipped, and a text whose places differ from the English ones, such as {1} for {0} or
        // an unclosed {0, is replaced.
        var path = Path.GetTempFileName();
        File.WriteAllText(path, """
            # Half a language
            [MENUS]
            TID_CLAIM = Nehmen
            TID_CRAFT
            TID_LEVEL = Level {1}
            TID_LEVEL_ABBREVIATE = Lv. {0
            TID_CLAIM = Holen
            TID_CLAIMS = Holen
            """);
        var complaints = new List<string>();
        var german = new TranslatedTexts(path, English, complaints.Add);
        var file = Path.GetFileName(path);
        File.Delete(path);

        string[] names = ["CLAIM", "CRAFT", "LEVEL", "LEVEL_ABBREVIATE"];
        Assert.Equal(["Nehmen", "Craft", "Level {0}", "Lv. {0}"], names.Select(name => german.Find($"MENUS/TID_{name}")));
        // The unknown id stays in the list although it is reported, so it is taken out before
        // comparing.
        Assert.Equal(English.Ids.Order(), german.Ids.Except(["MENUS/TID_CLAIMS"]).Order());
        Assert.Contains($"{file}, line 4: \"TID_CRAFT\" is neither an [AREA] nor a NAME = text.", complaints);
        Assert.Contains($"{file}, line 7: MENUS/TID_CLAIM is defined twice.", complaints);
        Assert.Contains($"{file}: MENUS/TID_CLAIMS is not a text of the game.", complaints);
        Assert.Contains($"{file}: MENUS/TID_CRAFT is missing.", complaints);
        Assert.Contains($"{file}: MENUS/TID_LEVEL has other places or tags than the English text.", complaints);

        // The file is already deleted here, so every text comes from English, with one complaint
        // in total instead of one for each id.
        complaints.Clear();
        Assert.Equal("Claim", new TranslatedTexts(path, English, complaints.Add).Find("MENUS/TID_CLAIM"));
        Assert.Single(complaints);
    }
}
