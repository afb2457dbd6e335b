using Starveil.Events;
using Starveil.Ui;

namespace Starveil.Game.Tests.Events;

/// <summary>A contest as the real server holds it.</summary>
public sealed class RealContestTests
{
    private const string Id = "squall-now";

    [Fact]
    public void ItsPlayersAreRankedAmongRivals()
    {
        using var stage = new RealEventStage(new() { id = Id, type = EVENT_TYPE.GLOBAL_RANKING, rankingEventDef = new() { m_TemplateId = "squall" } });
        var popups = stage.App.Managers.m_PopupManager;
        stage.App.Managers.StartRoutine(ScriptedContests.Open(popups, Id, PopupManager.PopupType.EVENT_LIGHTNING_RUSH));
        stage.WaitFor(() => stage.Host.Shows("Join") && !popups.m_IsInTransition);
        stage.Host.Tap("Join");
        stage.WaitFor(() => Rows().Count > 0);
        Pictures.Save(stage.Host, "contest-real");
        Assert.Equal((15, 1), (Rows().Count, Rows().Count(row => row.Contains("You"))));

        List<string> Rows() => [.. stage.Host.Root.GetComponentsInChildren<EventLeaderboardEntryHandler>().Where(row => row.IsActive)
            .Select(row => string.Join(' ', row.GetComponentsInChildren<Label>().Where(label => label.IsActive).Select(label => label.ShownText)))];
    }
}
