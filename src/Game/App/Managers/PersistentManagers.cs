using Starveil.Analytics;
using Starveil.Content;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Lives as long as the program and owns its managers. Routines that must outlive a screen are started on it.</summary>
public sealed partial class PersistentManagers : Singleton<PersistentManagers>
{
    private readonly Manager[] m_StartUpManagers;

    public PersistentManagers(DataFolder dataFolder, Preferences preferences)
    {
        DataFolder = dataFolder;
        Preferences = preferences;
        // The order counts only among those that wait for nobody.
        m_StartUpManagers =
        [
            m_OrrinDataManager, m_InputManager, m_VibrationManager, m_SettingsManager, m_AudioManager, m_PopupManager, m_AlertMessageManager,
            m_InfoTooltipManager,
        ];
        m_Initializer = new ManagersInitializer(m_StartUpManagers);
    }

    /// <summary>The program is about to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Where the program keeps what belongs to the player.</summary>
    public DataFolder DataFolder { get; }

    /// <summary>Small settings and flags of the device, by name.</summary>
    public Preferences Preferences { get; }

    public OrrinDataManager m_OrrinDataManager { get; } = new();
    public InputManager m_InputManager { get; } = new();
    public SettingsManager m_SettingsManager { get; } = new();
    public AudioManager m_AudioManager { get; } = new();
    public VibrationManager m_VibrationManager { get; } = new();
    public PopupManager m_PopupManager { get; } = new();
    public AlertMessageManager m_AlertMessageManager { get; } = new();
    public InfoTooltipManager m_InfoTooltipManager { get; } = new();
    public TutorialManager m_TutorialManager { get; } = new();
    public AnalyticsManager m_AnalyticsManager { get; } = new();

    /// <summary>Starts the managers that wait for each other.</summary>
    public ManagersInitializer m_Initializer { get; }

    /// <summary>Ends the program after this frame.</summary>
    public static void QuitApplication() => Instance?.World.Close();

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsDestroyed) return;
        IsQuitting = false;
        RulesLog.OnWarning += ReportRules;
        TextIcons.Register();
        foreach (var manager in m_StartUpManagers) Owner.AddComponent(manager);
        Owner.AddComponent(m_TutorialManager);
        StartRoutine(PerSecondTimer());
        StartSession();
    }

    protected override void OnStart() => m_Initializer.Start();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RulesLog.OnWarning -= ReportRules;
    }

    protected override void OnAppQuit()
    {
        Log.Info("Closing Application.", toCrashReport: true);
        IsQuitting = true;
        Preferences.Save();
    }

    /// <summary>The rules warn of content that is wrong and of documents that are damaged, which players should be able to tell us.</summary>
    private void ReportRules(string message) => Log.Error($"[Rules] {message}");
}
