/*
 * Enters the player into a season pass, a task event and a ladder before the program starts, then
 * wins one level and checks that all three move on. OpenSeason also stores the event ids by which
 * Pass and StepsDone look into the saved game, so it has to run first. Task and ladder rewards
 * come by themselves, while those of the season are claimed by hand.
 */
using Starveil.Game.Tests.Events;
using Starveil.Game.Tests.Jewels;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who takes part in live events, and is one win away from a step in each.</summary>
internal sealed class Reveller(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    /// <summary>
    /// At the left edge, where a tap closes what lies over the home screen without hitting a button
    /// in it.
    /// </summary>
    private static readonly (float, float) BesidePopups = (10, 960);

    private string m_Pass = "", m_Task = "", m_Ladder = "";

    public override string Name => "a reveller";

    public override (string Name, Action Play)[] Stations =>
    [
        ("learns of the season and takes the present at its door", OpenSeason),
        ("wins a level, and every event gains", WinLevel),
        ("sees the task event and the ladder, whose rewards have come by themselves", LookAtEvents),
        ("climbs a step of the season and claims it", ClimbSeason),
    ];

    private BattlePassEvent.BattlePassState Pass => Document.m_SubscribedBattlepass[m_Pass].m_State;

    private int StepsDone(string id) => Document.m_SubscribedGenericEvents[id].m_State.m_LastClaimedSlot;

    private void OpenSeason()
    {
        // The saved game is prepared before the start, so that the program finds the events in it.
        // The points leave the pass and the ladder one win short of a step.
        Collector.Settle(Data, player =>
        {
            (m_Pass, m_Task, m_Ladder) = (player.Join("pass_rain", points: 4), player.Join("charity"), player.Join("hoard", points: 29));
        });
        Start("--offline");
        WaitForHome(BesidePopups);
        Photograph("events");
        Window.Press("Season pass", 94, 390, () => !IsHome());
        PhotographAfter(3, "season");
        Window.Tap(540, 1700);
        PhotographAfter(2, "remark");
        Window.Tap(540, 1700);
        // The present is step 0, so it is the first entry among the claimed steps; ClimbSeason
        // counts on it.
        Window.Press("Claim", Palette.Go, () => Pass.m_ClaimedStepsMain.Contains(0));
        PhotographAfter(1, "present");
        Window.PressRound("Close", Palette.Craft, IsHome);
    }

    private void WinLevel()
    {
        // Read before the win, which raises it by one.
        var level = Document.m_Level;
        Window.Press("Level", 700, 1510, () => !IsHome());
        Window.Press("Play", Palette.Go, () => Saved.Player is { m_Playing: true });
        WaitForLevel(level);
        Win("level");
        // The pauses add up, so the pictures are taken about 3, 4, 5 and 7 seconds after the win
        // is booked.
        foreach (var moment in new[] { 3, 1, 1, 2 }) PhotographAfter(moment, "gains");
        // The rewards of one event after the other want to be admired.
        Window.WaitFor("the rewards of the first steps", () =>
        {
            // Each check first taps its way home through the celebrations. If a step is still
            // missing then, another reward is to come, and the next check goes through that too.
            WaitForHome(BesidePopups);
            return (StepsDone(m_Task), StepsDone(m_Ladder)) == (1, 1);
        });
        // A bar fills before its reward is shown.
        Thread.Sleep(TimeSpan.FromSeconds(3));
        WaitForHome(BesidePopups);
        Photograph("gained");
    }

    private void LookAtEvents()
    {
        foreach (var (name, x, y) in new[] { ("task", 94f, 570f), ("ladder", 540f, 243f) })
        {
            Window.Press(name, x, y, () => !IsHome());
            PhotographAfter(2, name);
            // Back at home each time, because the next event's button is there.
            Window.PressRound("Close", Palette.Craft, IsHome);
        }
    }

    private void ClimbSeason()
    {
        Window.Press("Season pass", 94, 390, () => !IsHome());
        PhotographAfter(2, "season-step");
        // Two, because the present from OpenSeason is already among them.
        Window.Press("Claim", Palette.Go, () => Pass.m_ClaimedStepsMain.Count == 2);
        Photograph("season-claimed");
        Window.PressRound("Close", Palette.Craft, IsHome);
        // Close also checks the exit code and that the program has printed no complaint.
        Close();
    }
}
