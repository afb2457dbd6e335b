/*
 * Plays Anna in the object itself and Ben in a second Friend, each with a game window of their
 * own, against one server that Meet starts. The stations build on each other and must run in the
 * listed order: the friendship needs the server, the talk needs the team, and the gift of a life
 * needs Ben in that team. Several steps act in one window and then wait for a colour or for paper
 * in the other, which shows that the change has crossed the server. SayGoodbye finally compares
 * the data of both games.
 */
using Starveil.Backend;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Two people side by side on one server, who meet and part again. What one of them does, the other sees.</summary>
internal sealed class TwoFriends(Desktop desktop, string program, string data, string pictures)
    : Friend(desktop, program, Path.Combine(data, "anna"), pictures, "Anna")
{
    private readonly Friend m_Ben = new(desktop, program, Path.Combine(data, "ben"), pictures, "Ben");
    /// <summary>
    /// Null until Meet has run, so Dispose has to cope with a run that ended earlier.
    /// </summary>
    private GameServer? m_Server;

    public override (string Name, Action Play)[] Stations =>
    [
        ("and Ben come to one server", Meet),
        ("asks Ben for his friendship by the code that he reads out, and he agrees", BecomeFriends),
        ("founds a team, Ben joins it, and they talk", Talk),
        ("needs a life, and Ben gives one", ShareLives),
        ("sends Ben away, and both games know the same of it all", SayGoodbye),
    ];

    public override void Photograph(string name)
    {
        base.Photograph(name);
        m_Ben.Photograph(name);
    }

    /// <summary>
    /// Both games end before the server that they talk to. Dispose is synchronous, so it blocks
    /// until the server has stopped.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        m_Ben.Dispose();
        m_Server?.DisposeAsync().AsTask().Wait();
    }

    private void Meet()
    {
        m_Server = GameServer.Start(new() { Folder = Path.Combine(data, "server"), IsAtHome = true }).Result;
        Come($"{m_Server.BaseUrl}");
        m_Ben.Come($"{m_Server.BaseUrl}");
        Window.MoveTo(0);
        m_Ben.Screen.MoveTo(560);
        GoHome();
        m_Ben.GoHome();
        Photograph("home");
    }

    private void BecomeFriends()
    {
        OpenFriends();
        m_Ben.OpenFriends();
        AskForFriendship(m_Ben.Game.friendCode!);
        // Waits for both round buttons on Ben's side, because the next press finds Accept by its
        // colour alone.
        m_Ben.Screen.Press("Requests", 780, 255, () => m_Ben.Screen.SeesRound(Palette.Craft) && m_Ben.Screen.SeesRound(Palette.Go));
        Photograph("request");
        m_Ben.Screen.PressRound("Accept", Palette.Go);
        Window.PressRound("Close", Palette.Craft);
        PhotographAfter(1, "friends");
    }

    private void Talk()
    {
        FoundTeam("Night Shift");
        m_Ben.JoinTheOnlyTeam();
        Say("Hello Ben");
        m_Ben.Screen.WaitFor("Anna's words", () => m_Ben.Screen.SeesPaper(200, 1390));
        PhotographAfter(1, "words");
    }

    private void ShareLives()
    {
        // Anna presses, but the condition looks at Ben's screen: the step is done when her request
        // has reached him.
        Window.Press("Ask for lives", 300, 1488, () => m_Ben.Screen.Sees(Palette.Go));
        Photograph("asked");
        m_Ben.Screen.Press("Help", Palette.Go);
        PhotographAfter(1, "helped");
    }

    private void SayGoodbye()
    {
        SendAwayTheSecondMember();
        m_Ben.Screen.WaitFor("the way to another team", () => m_Ben.Screen.Sees(Palette.Go));
        PhotographAfter(1, "parted");
        Leave();
        m_Ben.Leave();

        // Read after both have left, so that the comparison uses what the games ended with.
        var (anna, ben) = (Document, m_Ben.Game);
        Expect(anna.friends.ContainsKey(ben.id) && ben.friends.ContainsKey(anna.id), "They are not friends on both sides.");
        Expect(!string.IsNullOrEmpty(anna.m_CurrentTeamId) && string.IsNullOrEmpty(ben.m_CurrentTeamId),
            "Anna should be in the team, and Ben should not.");
        // Exactly one stored life is expected, and its value is the giver's id. With none the
        // comparison fails; with two SingleOrDefault itself throws.
        Expect(anna.m_StoredTries.Values.SingleOrDefault() == ben.id && ben.m_Stats.m_HelpsMade == 1, "Ben's life has not arrived.");
    }
}
