using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;

namespace Starveil.Game.Tests.Events;

/// <summary>The game of a player, and live events that the real server has just begun.</summary>
internal sealed class RealEventStage : IDisposable
{
    private readonly RealServer m_Server;
    private readonly ErrorLog m_Errors = new();

    /// <param name="announced">The event to begin with; see <see cref="Announce"/>.</param>
    /// <param name="level">The level that the player has reached offline.</param>
    public RealEventStage(CreateEventRequest announced, int level = 1)
    {
        m_Server = RealServer.Start(App.Calendar);
        (App.CreateClient, App.IsInRealTime) = (m_Server.CreateClient, () => m_Server.IsAtWork);
        if (level > 1)
        {
            WaitFor(App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
            SafeFile.Write(JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID),
                MessageJson.ToJson(TestApp.CreatePlayer(PlayerData.LOCAL_ID, level, savedAt: 1)));
        }
        // After the date of the newest licence agreement.
        App.Restart(TimeSpan.FromDays(1000));
        App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(App.Host.Clock.UtcNow));
        App.Host.RunFrames();
        App.LogIn(m_Errors);
        App.Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
        App.Managers.m_InputManager.EnableInput();
        Announce(announced);
    }

    public TestApp App { get; } = new();
    public HeadlessHost Host => App.Host;

    private EventManager Hub => App.Managers.m_EventManager;

    /// <summary>Lets an event begin, and the game know of it.</summary>
    /// <param name="announced">What is special about the event. It takes its content from the template that its definition names.</param>
    public void Announce(CreateEventRequest announced)
    {
        var (code, now) = (ResponseCode.UNKNOWN, App.Host.Clock.UtcNow);
        (announced.startDate, announced.endDate, announced.requiredLevel) = (now.AddHours(-1), now.AddDays(1), 1);
        EventsApi.CreateEvent(announced, (answer, _) => code = answer);
        WaitFor(() => code != ResponseCode.UNKNOWN);
        Assert.Equal(ResponseCode.SUCCESS, code);
        WaitFor(() =>
        {
            // There is no update while the login is still running.
            App.Managers.StartRoutine(Hub.UpdateEvents(forceUpdate: true, isSetup: false));
            return Hub.GetActiveEventWithId(announced.id) != null;
        });
    }

    /// <summary>Sends a request, which must succeed.</summary>
    public void Ask<T>(Func<Action<ResponseCode, T?, string>, IEnumerator> request)
    {
        var answer = (ResponseCode.UNKNOWN, "");
        App.Run(request((code, _, message) => answer = (code, message)), m_Errors);
        Assert.Equal((ResponseCode.SUCCESS, ""), answer);
    }

    public void WaitFor(Func<bool> condition) => App.WaitFor(condition, m_Errors);

    public void Dispose()
    {
        m_Errors.Dispose();
        App.Dispose();
        m_Server.Dispose();
    }
}
