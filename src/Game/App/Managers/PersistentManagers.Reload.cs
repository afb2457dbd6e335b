using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Rebuilds the menus for another document or language, and ends the program. The managers keep running.</summary>
public sealed partial class PersistentManagers
{
    private readonly Hold m_Reload = new();

    /// <summary>Raised when the player's document has been loaded again.</summary>
    public event Action? OnPlayerDataReloaded;

    /// <summary>Whether the program is about to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Whether the player is being loaded again. The next login then replaces their document.</summary>
    public bool m_Reloading => m_Reload.IsHeld;

    /// <summary>Whether the player is in a level, or on the way into or out of one. The document and the scene must not be replaced then.</summary>
    public static bool IsInLevel => GameMenusManager.Instance is { IsInMenus: false };

    /// <summary>Logs the player in again, for example to show the menus in another language.</summary>
    public void Reload() => StartRoutine(ReloadPlayer());

    /// <summary>Logs the player in again behind the loading screen.</summary>
    /// <param name="beforeLogin">Called when nothing shows the old document any more.</param>
    public IEnumerator ReloadPlayer(Action? beforeLogin = null)
    {
        // A scene that is loading would wait for the end of this reload, so it has to finish first.
        yield return Wait.Until(() => !m_Reloading && !m_SceneController.IsChangingScene && !IsInLevel);
        using var reload = m_Reload.Take(nameof(ReloadPlayer));
        // Two simultaneous logins would each load a document. The login below replaces the one that is stopped here.
        m_Reconnection?.Stop();
        yield return Wait.Until(() => !IsValidating() && !IsInLevel);

        m_SceneController.SetSliderValues(0, 40, 80, 100);
        m_SceneController.NextSliderValue();
        m_SceneController.FadeAndLoadScene(SceneType.MENUS);
        yield return Wait.Until(() => m_SceneController.CurrentScene == SceneType.PERSISTENT);
        m_NotificationManager.OnLogOut();
        m_CloudManager.OnApplicationClose();
        beforeLogin?.Invoke();
        yield return Login();
        if (GameUtils.PlayerData != null) StartRoutine(AfterLogin());

        m_SceneController.NextSliderValue();
        yield return m_OrrinDataManager.StartAsyncCheck();
        m_SceneController.NextSliderValue();
        World.Faults.Raise(OnPlayerDataReloaded, nameof(OnPlayerDataReloaded));
        m_JewelsManager.Reset();
        m_InputManager.HardBlockInput(false);
        m_InputManager.EnableInput();
    }

    /// <summary>Ends the program after this frame.</summary>
    public static void QuitApplication() => Instance?.World.Close();

    protected override void OnAppQuit()
    {
        Log.Info("Closing Application.", toCrashReport: true);
        IsQuitting = true;
        m_CloudManager.OnApplicationClose();
        // Saving failed earlier, but the disk may have room by now.
        if (m_OrrinDataManager.m_GameLogicManager is { m_SaveProblem: not null } rules) rules.SaveOnDevice();
        Preferences.Save();
    }
}
