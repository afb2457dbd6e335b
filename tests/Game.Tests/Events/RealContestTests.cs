using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests.Events;

/// <summary>A contest as the real server holds it.</summary>
public sealed class RealContestTests
{
    private const string Id = "squall-now";

    [Fact]
    public void ItsPlayersAreRankedAmongRivals()
    {
        using var errors = new ErrorLog();
        using var app = new TestApp();
        using var server = RealServer.Start(app.Calendar);
        (app.CreateClient, app.IsInRealTime) = (server.CreateClient, () => server.IsAtWork);
        app.Restart(TimeSpan.FromDays(1000));
        app.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(app.Host.Clock.UtcNow));
        app.Host.RunFrames();
        app.LogIn(errors);
        app.Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
        app.Managers.m_InputManager.EnableInput();

        var (code, start) = (ResponseCode.UNKNOWN, app.Host.Clock.UtcNow);
        EventsApi.CreateEvent(new CreateEventRequest
        {
            id = Id,
            type = EVENT_TYPE.GLOBAL_RANKING,
            rankingEventDef = new() { m_TemplateId = "squall" },
            startDate = start.AddHours(-1),
            endDate = start.AddDays(1),
            requiredLevel = 1,
        }, (answer, _) => code = answer);
        app.WaitFor(() => code != ResponseCode.UNKNOWN, errors);
        Assert.Equal(ResponseCode.SUCCESS, code);
        app.WaitFor(() =>
        {
            // Nothing happens while the login still asks.
            app.Managers.StartRoutine(app.Managers.m_EventManager.UpdateEvents(forceUpdate: true, isSetup: false));
            return app.Managers.m_EventManager.GetActiveEventWithId(Id) != null;
        }, errors);

        app.Managers.StartRoutine(ScriptedContests.Open(app.Managers.m_PopupManager, Id, PopupManager.PopupType.EVENT_LIGHTNING_RUSH));
        app.WaitFor(() => app.Host.Shows("Join") && !app.Managers.m_PopupManager.m_IsInTransition, errors);
        app.Host.Tap("Join");
        app.WaitFor(() => Rows().Count > 0, errors);
        Pictures.Save(app.Host, "contest-real");
        Assert.Equal((15, 1), (Rows().Count, Rows().Count(row => row.Contains("You"))));

        List<string> Rows() => [.. app.Host.Root.GetComponentsInChildren<EventLeaderboardEntryHandler>().Where(row => row.IsActive)
            .Select(row => string.Join(' ', row.GetComponentsInChildren<Label>().Where(label => label.IsActive).Select(label => label.ShownText)))];
    }
}
