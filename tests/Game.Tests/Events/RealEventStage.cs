using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;

namespace Starveil.Game.Tests.Events;

/// <summary>The game of a new player, and a live event that the real server has just begun.</summary>
internal sealed class RealEventStage : IDisposable
{
    private readonly RealServer m_Server;
    private readonly ErrorLog m_Errors = new();

    /// <param name="announced">What is special about the event. It takes its content from the template that its definition names.</param>
    public RealEventStage(CreateEventRequest announced)
    {
        m_Server = RealServer.Start(App.Calendar);
        (App.CreateClient, App.IsInRealTime) = (m_Server.CreateClient, () => m_Server.IsAtWork);
        // Behind the date of the newest licence agreement.
        App.Restart(TimeSpan.FromDays(1000));
        App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(App.Host.Clock.UtcNow));
        App.Host.RunFrames();
        App.LogIn(m_Errors);
        App.Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
        App.Managers.m_InputManager.EnableInput();

        var (code, now) = (ResponseCode.UNKNOWN, App.Host.Clock.UtcNow);
        (announced.startDate, announced.endDate, announced.requiredLevel) = (now.AddHours(-1), now.AddDays(1), 1);
        EventsApi.CreateEvent(announced, (answer, _) => code = answer);
        WaitFor(() => code != ResponseCode.UNKNOWN);
        Assert.Equal(ResponseCode.SUCCESS, code);
        WaitFor(() =>
        {
            // Nothing happens while the login still asks.
            App.Managers.StartRoutine(Hub.UpdateEvents(forceUpdate: true, isSetup: false));
            return Hub.GetActiveEventWithId(announced.id) != null;
        });
    }

    public TestApp App { get; } = new();
    public HeadlessHost Host => App.Host;

    private EventManager Hub => App.Managers.m_EventManager;

    public void WaitFor(Func<bool> condition) => App.WaitFor(condition, m_Errors);

    public void Dispose()
    {
        m_Errors.Dispose();
        App.Dispose();
        m_Server.Dispose();
    }
}
