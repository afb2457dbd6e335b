/*
 * Starts a server, announces five events on it and then opens each event from the home screen,
 * photographing it on the way. Come must run first: it thins out the static game content, stores
 * the events and only then connects the game, so that home shows them from the start. LookAtEvents
 * walks the table of positions, which also holds the tasks of the day, an entry that is not
 * announced. Each round starts and ends at home, because the positions are valid there.
 */
using Microsoft.Extensions.DependencyInjection;
using Starveil.Backend;
using Starveil.Backend.Data;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who looks at every event in which others take part, too.</summary>
internal sealed class Visitor(Desktop desktop, string program, string data, string pictures)
    : Friend(desktop, program, Path.Combine(data, "clara"), pictures, "Clara")
{
    /// <summary>Where they stand at home. A full side sends the last one over.</summary>
    private static readonly (string Name, float X, float Y)[] Events =
    [
        ("stairs", 986, 396), ("squall", 986, 576), ("window", 986, 756), ("tasks of the day", 986, 936), ("boats", 986, 1116),
        ("strongbox", 94, 396),
    ];

    private GameServer? m_Server;

    public override (string Name, Action Play)[] Stations =>
    [
        ("comes to a server where everything takes place at once, and joins a team", Come),
        ("looks at each event and at the tasks of the day", LookAtEvents),
    ];

    public override void Dispose()
    {
        base.Dispose();
        m_Server?.DisposeAsync().AsTask().Wait();
    }

    /// <summary>
    /// Overloads the inherited Come, which takes an address and is called further down to connect
    /// the game.
    /// </summary>
    private void Come()
    {
        m_Server = GameServer.Start(new() { Folder = Path.Combine(data, "server"), IsAtHome = true, HasPracticeStore = true }).Result;
        // Nothing else stands beside the jewel then.
        GameContent.Definitions.m_Calendar.m_Turns.Clear();
        // This content is static, so the removal lasts for the rest of the process.
        GameContent.Definitions.m_Offers.RemoveAll(offer => offer.m_IsLimitedTimePurchase);
        var (start, end) = (DateTimeOffset.UtcNow, DateTimeOffset.UtcNow.AddDays(1));
        // Waits until the events are stored, since the game connects right afterwards.
        m_Server.Services.GetRequiredService<Database>().Change(async work =>
        {
            foreach (var name in new[] { "stairs", "squall", "window", "boats", "strongbox" })
                await work.Announce(new(name, name, Level: 1, start, end, EntryEnd: null, Play: null));
        }).Wait();
        Come($"{m_Server.BaseUrl}");
        GoHome();
        Photograph("home");
        FoundTeam("Night Shift");
        Window.WaitFor("the team", () => !string.IsNullOrEmpty(Document.m_CurrentTeamId));
        PhotographAfter(1, "team");
    }

    private void LookAtEvents()
    {
        Window.Press("Home", 454, 1798, () => !Window.Sees(Palette.Calm));
        WaitForHome((40, 306));
        // Takes one pixel as the sign that the last event is drawn: green above 100 and red below
        // 100, so a grey or white spot does not pass.
        Window.WaitFor("the last event", () => Window.ColourAt(40, 350) is { Green: > 100, Red: < 100 });
        PhotographAfter(1, "events");
        foreach (var (name, x, y) in Events)
        {
            Window.Press(name, x, y, () => !IsHome());
            // Turns the name into one without spaces: "tasks of the day" becomes
            // "tasks-of-the-day".
            PhotographAfter(2, name.Replace(' ', '-'));
            Window.PressRound("Close", Palette.Craft, IsHome);
        }
        Close();
    }
}
