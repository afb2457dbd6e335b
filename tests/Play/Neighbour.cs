/*
 * Plays against a server process of its own: wins level 1 there, lets a second player in from
 * another folder, then deletes the device's files and expects the same game back. WinOnServer
 * starts the server that the later stations and OnServer rely on, so it has to come first.
 */
using Starveil.Backend.Tests;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who plays on a server with others, and loses all that lay on the device.</summary>
internal sealed class Neighbour(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    private ServerProcess? m_Server;

    public override string Name => "a neighbour";

    public override (string Name, Action Play)[] Stations =>
    [
        ("signs in on a server and wins a level there", WinOnServer),
        ("makes room for another player on the same server", LetOtherPlay),
        ("comes back to an empty device and finds everything", ComeBackToNothing),
    ];

    private string[] OnServer => ["--server", $"{m_Server!.BaseUrl}"];

    public override void Dispose()
    {
        // The window goes first, so that the program does not lose its server while it still runs.
        // The server is null when the first station never got that far.
        base.Dispose();
        m_Server?.Dispose();
    }

    private void WinOnServer()
    {
        m_Server = ServerProcess.Start(Path.Combine(Data, "server"), database: null).GetAwaiter().GetResult();
        Start(OnServer);
        AcceptLicence();
        WaitForLevel(1);
        Win("level-on-server");
        Window.WaitFor("the lesson at home", IsTaughtAtHome);
    }

    private void LetOtherPlay()
    {
        // This window is not the inherited Window, on which AcceptLicence and WaitForLevel act, so
        // their steps are written out here.
        var folder = Path.Combine(Data, "other");
        using var window = StartWith(folder, OnServer);
        window.WaitFor("the licence agreement", () => window.Sees(Palette.Go));
        Thread.Sleep(TimeSpan.FromSeconds(1));
        window.Press("Accept", Palette.Go);
        var saved = new SavedGame(folder);
        window.WaitFor("the first level", () => saved.Player is { m_Playing: true });
        Expect(saved.Player!.id != Document.id, "Both are the same player.");
        Expect(window.Close() == 0, "The other program did not end cleanly.");
        Expect(Document.m_Level == 2, "The other player has changed this one's game.");
    }

    private void ComeBackToNothing()
    {
        // Document reads the file anew at each access, so the game is held before its file goes.
        // GetFiles stays in the top folder, which leaves the server's own folder below it alone.
        var before = Document;
        Close();
        // A guest is known by the device, and that is all it still knows.
        foreach (var file in Directory.GetFiles(Data, "*.dat*").Concat(Directory.GetFiles(Data, "account*"))) File.Delete(file);
        Start(OnServer);
        Window.WaitFor("the lesson at home", IsTaughtAtHome);
        Photograph("home-from-the-server");
        Expect((Document.id, Document.m_Level, Document.m_RealHardCurrency) == (before.id, before.m_Level, before.m_RealHardCurrency),
            "The server has not brought the game back.");
    }
}
