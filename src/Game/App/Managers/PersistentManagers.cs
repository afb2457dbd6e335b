using Starveil.Analytics;
using Starveil.Content;

namespace Starveil.App;

/// <summary>
/// Lives as long as the program and owns its managers. Routines that must outlive a screen are started on it.
/// </summary>
public sealed partial class PersistentManagers(DataFolder dataFolder) : Singleton<PersistentManagers>
{
    /// <summary>The program is about to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Where the program keeps what belongs to the player.</summary>
    public DataFolder DataFolder { get; } = dataFolder;

    /// <summary>Small settings and flags by name.</summary>
    public Preferences Preferences { get; private set; } = null!;

    public OrrinDataManager m_OrrinDataManager { get; } = new();
    public InputManager m_InputManager { get; } = new();
    public SettingsManager m_SettingsManager { get; } = new();
    public AudioManager m_AudioManager { get; } = new();
    public VibrationManager m_VibrationManager { get; } = new();
    public AnalyticsManager m_AnalyticsManager { get; } = new();

    public ManagersInitializer m_Initializer { get; private set; } = null!;

    /// <summary>The managers of the start. The order counts only among those that wait for nobody.</summary>
    private Manager[] StartUpManagers => [m_OrrinDataManager, m_InputManager, m_VibrationManager, m_SettingsManager, m_AudioManager];

    /// <summary>Saves the preferences and ends the program after this frame.</summary>
    public static void QuitApplication() => throw new NotImplementedException();
}
