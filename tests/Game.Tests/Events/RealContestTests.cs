/*
 * Opens the rankings of contests after joining them on a real server, and counts the rows that the
 * player sees. RealEventStage logs the player in and announces the contest that Contest describes;
 * Open then starts the popup, and CountRows waits for its ranking before it counts.
 */
using Starveil.Events;
using Starveil.Net;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Game.Tests.Events;

/// <summary>Contests as the real server holds them.</summary>
public sealed class RealContestTests
{
    [Fact]
    public void JoiningAContestRanksThePlayerAmongRivals()
    {
        using var stage = new RealEventStage(Contest("squall"));
        Open(stage, "squall", PopupType.EVENT_LIGHTNING_RUSH);
        stage.WaitFor(() => stage.Host.Shows("Join") && !stage.App.Managers.m_PopupManager.m_IsInTransition);
        stage.Host.Tap("Join");
        // Fifteen rows with one "You" among them mean fourteen rivals.
        Assert.Equal((15, 1), CountRows<EventLeaderboardEntryHandler>(stage, "You"));
    }

    [Fact]
    public void TeamContestsRankRivalTeamsOrTeamMembers()
    {
        using var stage = new RealEventStage(Contest("boats"), level: 60);
        stage.Announce(Contest("strongbox"));
        // Ask fails the test unless the team is created, and the rankings are searched for its
        // name later.
        stage.Ask<TeamApi.Team>(
            told => TeamApi.CreateTeam(new CreateTeamRequest { name = "Night Shift", description = "", requiredLevel = 1 }, told));
        foreach (var id in new[] { "boats", "strongbox" }) stage.Ask<SubscribeToEventResponse>(told => EventsApi.SubscribeToEvent(id, told));

        Open(stage, "boats", PopupType.EVENT_TEAM_BATTLE);
        Assert.Equal((10, 1), CountRows<EventLeaderboardTeamEntryHandler>(stage, "Night Shift"));
        stage.App.Managers.m_PopupManager.PopAllPopups();
        Open(stage, "strongbox", PopupType.EVENT_TEAM_TREASURE);
        // The team has no member but its founder, so this ranking has a single row, while the
        // other contest ranks ten teams.
        Assert.Equal((1, 1), CountRows<EventLeaderboardEntryHandler>(stage, "You"));
        Assert.True(stage.Host.Shows("0/200") && stage.Host.Shows("Night Shift"));
    }

    /// <summary>
    /// The template's name doubles as the event's id, which is why Open can be given "squall".
    /// Dates and required level are filled in by Announce.
    /// </summary>
    private static CreateEventRequest Contest(string template) =>
        new() { id = template, type = EVENT_TYPE.GLOBAL_RANKING, rankingEventDef = new() { m_TemplateId = template } };

    private static void Open(RealEventStage stage, string id, PopupType popup) =>
        stage.App.Managers.StartRoutine(ScriptedContests.Open(stage.App.Managers.m_PopupManager, id, popup));

    /// <summary>Waits for a ranking, and counts its rows and those that show a text.</summary>
    private static (int All, int WithText) CountRows<T>(RealEventStage stage, string text) where T : Element
    {
        // The list is assigned inside the condition, so the rows counted are those of the check
        // that ended the wait.
        List<T> rows = [];
        stage.WaitFor(() => (rows = stage.Host.Root.GetComponentsInChildren<T>().FindAll(row => row.IsActive)).Count > 0);
        return (rows.Count, rows.Count(row => row.GetComponentsInChildren<Label>().Exists(label => label.IsActive && label.ShownText == text)));
    }
}
