using Starveil.Analytics;
using Starveil.Content;
using Starveil.Events;
using Starveil.Gallery;
using Starveil.Jewels;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Shop;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Lives as long as the program and owns its managers. Routines that must outlive a screen are started on it.</summary>
public sealed partial class PersistentManagers : Singleton<PersistentManagers>
{
    private readonly BackgroundWriter m_Writer = new();

    /// <param name="requests">Null to run without a server.</param>
    /// <param name="content">The content, if it is already being read.</param>
    public PersistentManagers(DataFolder dataFolder, Preferences preferences, WebRequestClient? requests = null, OrrinDataManager? content = null)
    {
        m_OrrinDataManager = content ?? new OrrinDataManager();
        m_SVRequestsManager = requests ?? new WebRequestClient(baseUrl: null);
        m_SVRequestsManager.SetHeader("Build", GetBuildVersion(withGroup: false));
        DataFolder = dataFolder;
        Preferences = preferences;
        m_CloudManager = new CloudManager(new ServerAccount(dataFolder));
        (m_EventLog, m_TrackingQueue) = (new EventLog(dataFolder, m_Writer), new TrackingQueue(m_Writer));
    }

    /// <summary>The folder for the player's files.</summary>
    public DataFolder DataFolder { get; }

    /// <summary>Small settings and flags of the device, by name.</summary>
    public Preferences Preferences { get; }

    public OrrinDataManager m_OrrinDataManager { get; }
    public InputManager m_InputManager { get; } = new();
    public SettingsManager m_SettingsManager { get; } = new();
    public AudioManager m_AudioManager { get; } = new();
    public VibrationManager m_VibrationManager { get; } = new();
    public PopupManager m_PopupManager { get; } = new();
    public AlertMessageManager m_AlertMessageManager { get; } = new();
    public InfoTooltipManager m_InfoTooltipManager { get; } = new();
    public ScheduleNotificationsManager m_ScheduleNotificationsManager { get; } = new();
    public LoadingScreenManager m_LoadingScreenManager { get; } = new();
    public ShaderPrewarmingManager m_ShaderPrewarmingManager { get; } = new();
    public SceneController m_SceneController { get; } = new();
    public JewelsManager m_JewelsManager { get; } = new();
    public TutorialManager m_TutorialManager { get; } = new();
    public GalleryCutsceneManager m_GalleryCutsceneManager { get; } = new();
    public AnalyticsManager m_AnalyticsManager { get; } = new();
    public TallyoManager m_TallyoManager { get; } = new();
    public EventManager m_EventManager { get; } = new();
    public PurchaseManager m_PurchaseManager { get; } = new();
    public CloudManager m_CloudManager { get; }
    public GameCachesManager m_GameCachesManager { get; } = new();
    public NotificationManager m_NotificationManager { get; } = new();
    public VelkOAuthManager m_OauthManager { get; } = new();

    internal EventLog m_EventLog { get; }
    internal TrackingQueue m_TrackingQueue { get; }

    /// <summary>Starts the managers that depend on each other.</summary>
    public ManagersInitializer m_Initializer { get; private set; } = new([]);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsDestroyed) return;
        m_AnalyticsManager.Measure("06_PersistentManagersAwake", CreateManagers);
    }

    protected override void OnStart() => m_Initializer.Start();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RulesLog.OnWarning = null;
        m_Writer.Dispose();
    }

    private void CreateManagers()
    {
        IsQuitting = false;
        // The rules warn about invalid content and damaged documents. Log these as errors, so that they are in the report that players can send us.
        RulesLog.OnWarning = message => Log.Error($"[Rules] {message}");
        TextIcons.Register();
        // The order only matters for managers without dependencies.
        Manager[] managers =
        [
            m_OrrinDataManager, m_ScheduleNotificationsManager, m_InputManager, m_LoadingScreenManager, m_AlertMessageManager, m_JewelsManager,
            m_PopupManager, m_VibrationManager, m_InfoTooltipManager, m_SettingsManager, m_AudioManager, m_ShaderPrewarmingManager, m_TallyoManager,
        ];
        foreach (var manager in managers) Owner.AddComponent(manager);
        m_Initializer = new ManagersInitializer(managers);
        Owner.AddComponent(m_SceneController);
        Owner.AddComponent(m_TutorialManager);
        Owner.AddComponent(m_GalleryCutsceneManager);
        Owner.AddComponent(m_EventManager);
        Owner.AddComponent(m_PurchaseManager);
        Owner.Add(m_RecoverConnectionIcon);
        m_WaitForLogin.Changed += ShowWaitForLogin;
        m_OnTimerEvent += WatchSaves;
        m_OnTimerEvent += PinTries.CountDown;
        StartRoutine(PerSecondTimer());
        StartSession();
    }
}
