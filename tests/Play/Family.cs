/*
 * Plays a family's session against the real program, a game server run by the test and a browser
 * for signing in. The stations build on each other: SetPin starts the server and the game,
 * SwitchPurchasesOff uses the new PIN, LinkAccount ties the game to an account, and ComeBack
 * empties the game's folder and fetches everything again. Where the screen alone doesn't tell
 * enough, steps are confirmed by files: the server's mail folder, the game's preferences and its
 * saved document. The game and the server have separate folders, so emptying one leaves the other
 * whole.
 */
using System.Text.RegularExpressions;
using Starveil.Backend;
using Starveil.Game.Tests.Jewels;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>A child who plays and a parent who minds: a PIN for the switches, and an account that brings the workshop to another computer.</summary>
internal sealed partial class Family(Desktop desktop, string program, string data, string pictures)
    : Person(desktop, program, Path.Combine(data, "game"), pictures)
{
    private const string Pin = "2468";

    private readonly string m_ServerFolder = Path.Combine(data, "server");
    private readonly Browser m_Browser = new(data);
    private GameServer? m_Server;

    public override string Name => "a family";

    public override (string Name, Action Play)[] Stations =>
    [
        ("sets a PIN with the code that comes by mail", SetPin),
        ("is refused with a wrong PIN, and switches purchases off with the right one", SwitchPurchasesOff),
        ("saves the workshop with an account, on the server's own page", LinkAccount),
        ("comes back to it on an empty computer", ComeBack),
    ];

    /// <summary>
    /// Needs the server that SetPin starts. ComeBack passes the same arguments, so the emptied game
    /// reaches the server that knows the account.
    /// </summary>
    private string[] OnServer => ["--server", $"{m_Server!.BaseUrl}"];

    public override void Dispose()
    {
        // The server goes last, after the parts that talk to it. It is null when SetPin has not
        // run; otherwise Wait blocks until it has shut down.
        base.Dispose();
        m_Browser.Dispose();
        m_Server?.DisposeAsync().AsTask().Wait();
    }

    private void SetPin()
    {
        m_Server = GameServer.Start(new() { Folder = m_ServerFolder, HasTown = false }).Result;
        Collector.Settle(Data, player => (player.m_Level, player.m_MenusTutorialFlags) = (9, -1), deviceId: "family");
        Start(OnServer);
        WaitForHome((992, 392));
        OpenSettings();
        Photograph("settings");
        OpenParents();
        PhotographAfter(1, "parents-without-pin");
        // Asks for no large button of this colour anywhere. The usual test would already be
        // content with a button that has moved.
        Window.Press("Set a PIN", Palette.Go, hasReacted: () => !Window.Sees(Palette.Go));
        Write("mum@home.example");
        Photograph("mail");
        // The mail folder appears with the server's first letter. ReadCode lists that folder and
        // would throw if it did not exist yet.
        Window.Press("Accept", Palette.Go, hasReacted: () => Directory.Exists(Path.Combine(m_ServerFolder, ServerSettings.MAIL_FOLDER)));
        Write(ReadCode());
        Photograph("code");
        Window.Press("Accept", Palette.Go, hasReacted: () => !Window.Sees(Palette.Go));
        // After the first four digits, the second field gets the focus automatically.
        Write(Pin + Pin);
        Photograph("new-pin");
        Window.Press("Continue", Palette.Go);
        PhotographAfter(1, "parents");
        Window.PressRound("Close", Palette.Craft, hasReacted: IsInSettings);
    }

    private void SwitchPurchasesOff()
    {
        OpenParents();
        Write("1357");
        // A refused PIN is recognised by the counter in the preferences. The text is compared
        // literally, with the space after the colon, so another way of formatting the file would
        // make this wait run out.
        Window.Press("Continue", Palette.Go, hasReacted: () => ReadPreferences().Contains("\"pin_tries\": 1", StringComparison.Ordinal));
        Photograph("wrong-pin");
        Write(Pin);
        Window.Press("Continue", Palette.Go);
        Window.Press("Purchases", 540, 1000, () => ReadPreferences().Contains("\"purchases\": 0", StringComparison.Ordinal));
        PhotographAfter(1, "purchases-off");
        Window.PressRound("Close", Palette.Craft, hasReacted: IsInSettings);
    }

    private void LinkAccount()
    {
        OpenAccount();
        Window.Press("New account", Palette.Go, hasReacted: () => m_Browser.HasPage);
        PhotographAfter(1, "waiting-for-browser");
        m_Browser.SignIn("mum@home.example", "correct horse");
        Window.WaitFor("the workshop to be opened anew", () => !Window.SeesPaper(540, 1000));
        WaitForHome();
        Photograph("home-with-account");
    }

    private void ComeBack()
    {
        // Has to be taken before the files are deleted, as it is what the restored game is
        // measured against.
        var before = Document;
        Close();
        // Takes the files directly in the folder and leaves subfolders alone.
        foreach (var file in Directory.GetFiles(Data)) File.Delete(file);
        Start(OnServer);
        AcceptLicence();
        WaitForLevel(1);
        Win("level-on-new-computer");
        // The player can't open the settings before the first lesson at home is over.
        Window.WaitFor("the lesson at home", IsTaughtAtHome);
        FollowHand("lesson", isOver: () => Window.SeesPaper(90, 900));
        Window.PressRound("Close", Palette.Craft, hasReacted: IsHome);
        OpenSettings();
        OpenAccount();
        Window.Press("Log in", Palette.Calm, hasReacted: () => m_Browser.HasPage);
        m_Browser.SignIn("mum@home.example", "correct horse");
        Window.Press("Continue", Palette.Go);
        // The game just started here has an id of its own, so the old id shows that the account's
        // document has replaced it.
        Window.WaitFor("the old workshop", () => Document.id == before.id);
        WaitForHome();
        Photograph("home-on-new-computer");
        Expect(WhatCounts(Document) == WhatCounts(before), "The account has not brought everything back.");
        OpenSettings();
        OpenParents();
        PhotographAfter(1, "pin-on-new-computer");

        // A summary by level, coins and number of jewels. Two documents with different jewels but
        // equal counts pass as the same.
        static (int, int, int) WhatCounts(PlayerData player) => (player.m_Level, player.m_RealSoftCurrency, player.m_Jewels.Count);
    }

    private void OpenSettings()
    {
        Window.Press("Options", 995, 92, () => Window.SeesPaper(400, 1700));
        Window.Press("Settings", 700, 1127, IsInSettings);
    }

    /// <summary>Known by the tile at the left, as long as nothing darkens it.</summary>
    private bool IsInSettings() => Window.SeesPaper(150, 1400);

    /// <summary>
    /// Whatever opens covers or darkens the tile that IsInSettings looks at, and that counts as the
    /// reaction. It therefore has to start from the uncovered settings.
    /// </summary>
    private void OpenParents() => Window.Press("Parents", 790, 1215, () => !IsInSettings());

    private void OpenAccount() => Window.Press("Account", 248, 1397, () => !IsInSettings());

    /// <summary>Into the field that waits for it.</summary>
    private void Write(string text)
    {
        // Nothing on the screen is checked here: the first pause gives the field time to get the
        // focus, the second lets the text appear before a picture or a press follows.
        Thread.Sleep(TimeSpan.FromSeconds(1));
        Window.Type(text);
        Thread.Sleep(TimeSpan.FromSeconds(0.5));
    }

    private string ReadCode()
    {
        var (letter, box) = ("", Path.Combine(m_ServerFolder, ServerSettings.MAIL_FOLDER));
        // An empty box gives an empty string and the wait goes on. SingleOrDefault throws on a
        // second letter, so the box may hold just one.
        Window.WaitFor("a letter", () => (letter = Directory.GetFiles(box).Select(File.ReadAllText).SingleOrDefault("")) != "");
        return Code().Match(letter).Value;
    }

    private string ReadPreferences() => File.ReadAllText(Path.Combine(Data, "preferences.json"));

    /// <summary>
    /// With Multiline, the anchors match at each line, so the code must stand alone on its line:
    /// "7KQ2M" matches, "Code: 7KQ2M" doesn't. Without a match, ReadCode returns an empty string.
    /// </summary>
    [GeneratedRegex("^[0-9A-Z]{5}$", RegexOptions.Multiline)]
    private static partial Regex Code();
}
