/*
 * Runs the program against a scripted server, brings the contest popups into one state after
 * another and saves the pictures under the name of the language. The constructor scripts the
 * server before it starts the app; PaintAll then calls the painters in a fixed order. A painter
 * typically joins a contest, serves its ranking, and calls Show and Close. Player and server live
 * on from painter to painter and from language to language, so the painters clear or restore what
 * would disturb those after them.
 */
using Starveil.Events;
using Starveil.Game.Tests;
using Starveil.Game.Tests.Events;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Sheets;

/// <summary>The popups of contests in all their states, in several languages.</summary>
internal sealed class ContestSheets : IDisposable
{
    private const float Scale = 0.5f;

    /// <summary>
    /// Fifteen scores in falling order. PaintSquall swaps the last two for zeros and PaintLongNight
    /// appends five lower ones, so the order holds there too.
    /// </summary>
    private static readonly int[] Strangers = [58, 49, 44, 38, 35, 33, 30, 26, 25, 21, 19, 17, 14, 12, 8];
    /// <summary>
    /// LastSecond outlasts the 1.2 seconds that Show lets pass by 0.3, so the picture falls just
    /// before the end.
    /// </summary>
    private static readonly TimeSpan Days = TimeSpan.FromHours(52), LastSecond = TimeSpan.FromSeconds(1.5);

    private readonly Paper m_Paper;
    /// <summary>
    /// One server stands behind both the contests and the app, so what a painter serves through
    /// m_Contests is what the popups receive.
    /// </summary>
    private readonly ScriptedServer m_Server = new();
    private readonly ScriptedContests m_Contests;
    private readonly TestApp m_App;
    private readonly List<SKImage> m_Pictures = [];

    private ContestSheets(Paper paper)
    {
        (m_Paper, m_Contests, m_App) = (paper, new(m_Server), new(m_Server));
        paper.LoadPieces();
        paper.ServeJewelPictures(m_App.Managers);
        var longNight = ScriptedContests.Announce("longnight", TimeSpan.FromDays(6));
        // The levels set next decide who may join: the long night asks for 101, which is just the
        // player's level below, while the squall asks for 999 and stays out of reach.
        var squall = ScriptedContests.Announce("squall", TimeSpan.FromHours(32));
        (longNight.requiredLevel, squall.requiredLevel) = (101, 999);
        // Scripted before StartWithSave, so the answer is ready when the app first asks for its
        // events.
        m_Server.On("GET events", Answer.Ok(new GetActiveEventsResponse { events = [longNight, squall] }));
        _ = new ScriptedTeam(m_Server, ScriptedContests.TEAM, "ada", "wren");
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_Username, player.m_RealCollectionValue) = (101, "Inès", 128_450);
            (player.m_CurrentTeamId, player.m_CurrentTeamName) = (ScriptedContests.TEAM, "Salt and Solder");
        });
    }

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private static MenusScreenManager Menus => MenusScreenManager.Instance!;
    private static PlayerData Player => GameUtils.PlayerData;

    public static void Paint(Paper paper, string[] languages)
    {
        using var sheets = new ContestSheets(paper);
        foreach (var language in languages.Length > 0 ? languages : ["en", "de", "ja"]) sheets.PaintAll(language);
    }

    public void Dispose() => m_App.Dispose();

    private void PaintAll(string language)
    {
        // The code must match one in Languages.All exactly; FindIndex gives -1 for any other.
        Localization.CurrentLanguage = Languages.All.FindIndex(any => any.Code == language);
        PaintWindow();
        PaintSquall();
        PaintLongNight();
        PaintBoats();
        PaintStrongbox();
        PaintEndings();
        m_Paper.Save($"contests-{language}", m_Pictures, columns: 6);
    }

    private void PaintWindow()
    {
        var id = ScriptedContests.Join(Player, "window", Days);
        // Twenty scores of zero show a contest in which nobody has a point yet.
        m_Contests.ServePlayers(id, [.. Enumerable.Repeat(0, 20)], ownPlace: 6);
        Show(id, PopupType.LUXURY_CHALLENGE);
        Host.Tap("About");
        Take(0.5);
        Close();
        Show(ScriptedContests.Join(Player, "window", LastSecond), PopupType.LUXURY_CHALLENGE);
        Close();
    }

    private void PaintSquall()
    {
        // Forgets the contests joined by PaintWindow and by an earlier language, so that squall-1
        // is first seen by a player who has not joined it.
        Player.m_SubscribedRankingEvents.Clear();
        Show("squall-1", PopupType.EVENT_LIGHTNING_RUSH);
        Close();
        var id = ScriptedContests.Join(Player, "squall", TimeSpan.FromHours(19));
        // Thirteen strangers and two zeros make fifteen places, with the player in the last; the
        // next ranking puts the player first.
        m_Contests.ServePlayers(id, [.. Strangers.Take(13), 0, 0], ownPlace: 15);
        Show(id, PopupType.EVENT_LIGHTNING_RUSH);
        Close();
        m_Contests.ServePlayers(id, Strangers, ownPlace: 1);
        Show(id, PopupType.EVENT_LIGHTNING_RUSH);
        Close();
    }

    private void PaintLongNight()
    {
        Player.m_SubscribedEndlessLoop.Clear();
        Menus.UpdatePlayButtonInfo();
        Take(0.5);
        Host.Tap("EndlessLoop");
        Take(1);
        // Holds back the answer to joining, so the picture 0.3 seconds after the tap shows the
        // popup still waiting. It must be set up before the tap; SetResult then lets the answer
        // through.
        var wait = m_Server.Delay("PUT events/subscribe/longnight-1");
        Host.Tap("Join");
        Take(0.3);
        wait.SetResult();
        Host.Advance(1);
        Take(0.2);
        Close();
        var id = ScriptedContests.Join(Player, "longnight", Days, points: 17);
        m_Contests.ServePlayers(id, [.. Strangers, 7, 6, 4, 2, 0], ownPlace: 12);
        Menus.UpdatePlayButtonInfo();
        // The tap on Play needs the next level, and GetLevel gives null until it is there.
        m_App.WaitFor(() => GameUtils.GameLogic.GetLevel(GameUtils.GameLogic.GetNextLevelNumber()) != null);
        Take(0.5);
        Host.Tap("Play");
        Take(1);
        Host.Tap("Ranking");
        Take(1);
        Popups.PopAllPopups();
        Host.Advance(0.5);
        Player.m_SubscribedEndlessLoop.Clear();
    }

    private void PaintBoats()
    {
        var id = ScriptedContests.Join(Player, "boats", TimeSpan.FromHours(18), points: 9);
        // The player's team is third of ten, and the player is third in it with 9 points, the same
        // number as given to Join.
        m_Contests.ServeTeams(id, [182, 165, 148, 131, 114, 97, 80, 63, 46, 29], 3, [14, 11, 9, 9, 6, 4, 2, 0, 0, 0], 3);
        Show(id, PopupType.EVENT_TEAM_BATTLE);
        Host.Tap(Host.Get<Tab>(EventTexts.Crew));
        Take(0.5);
        Close();
        ScriptedContests.Join(Player, "boats", TimeSpan.FromHours(18), points: 26);
        // Delays the ranking so that Show takes its picture before it arrives, and the one after
        // SetResult shows it filled in. The id of the first Join still fits, since it is made of
        // the name and the number.
        var wait = m_Server.Delay($"GET events/leaderboard/{id}/pool");
        Show(id, PopupType.EVENT_TEAM_BATTLE);
        wait.SetResult();
        Take(0.5);
        Close();
    }

    private void PaintStrongbox()
    {
        var id = ScriptedContests.Join(Player, "strongbox", Days);
        m_Contests.ServePlayers(id, [0, 0, 0], ownPlace: 1, ScriptedContests.TEAM);
        Show(id, PopupType.EVENT_TEAM_TREASURE);
        Close();
        // Marks index 0 as claimed directly in the player's state, so the second ranking is shown
        // with one reward already taken.
        Player.m_SubscribedRankingEvents[id].m_State.m_ClaimedProgressivesSecondary.Add(0);
        m_Contests.ServePlayers(id, [38, 27, 22, 17, 14, 11, 8, 0, 0], ownPlace: 2, ScriptedContests.TEAM);
        Show(id, PopupType.EVENT_TEAM_TREASURE);
        Close();
    }

    private void PaintEndings()
    {
        // Without a connection, and without a team.
        var id = ScriptedContests.Join(Player, "squall", Days, number: 2);
        m_Server.IsReachable = false;
        Show(id, PopupType.EVENT_LIGHTNING_RUSH);
        // Takes away just the top popup, so the next picture shows what lies beneath it while the
        // server is out of reach.
        Popups.PopPopup();
        Take(0.5);
        Close();
        m_Server.IsReachable = true;
        Player.m_CurrentTeamId = "";
        id = ScriptedContests.Join(Player, "boats", Days);
        m_Contests.ServeTeams(id, [9, 7, 5], ownPlace: 0, [], ownPlaceInTeam: 0);
        Show(id, PopupType.EVENT_TEAM_BATTLE);
        Host.Tap(EventTexts.Crew);
        Take(0.5);
        Close();
        // Gives the team back, because PaintBoats and PaintStrongbox need it when the next
        // language is painted.
        Player.m_CurrentTeamId = ScriptedContests.TEAM;
        var squall = GameUtils.DataManager.GetEventDataDef("squall");
        // This is the contest joined above with number 2; the prize and the text must both be for
        // the same place.
        var prize = Player.m_SubscribedRankingEvents["squall-2"].GetPositionBasedReward(2, isSecondary: false)!;
        m_App.Managers.StartRoutine(Menus.ShowPendingReward("", EventTexts.Place(2), prize.m_Items, eventDataDef: squall));
        Take(1.5);
        Close();
    }

    private void Show(string eventId, PopupType popup)
    {
        // The routine moves on as the host advances, so the 1.2 seconds in Take are what opens the
        // popup before its picture.
        m_App.Managers.StartRoutine(ScriptedContests.Open(Popups, eventId, popup));
        Take(1.2);
    }

    private void Close()
    {
        Popups.PopAllPopups();
        // Lets the closing run out unpictured, so that it does not reach into the next popup.
        Host.Advance(0.5);
    }

    private void Take(double seconds)
    {
        // Moves the pointer to the origin, so that a button tapped just before is not pictured as
        // hovered.
        Host.MovePointer(default);
        Host.Advance(seconds);
        m_Pictures.Add(Host.TakePicture(Scale));
    }
}
