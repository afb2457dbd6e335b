using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Makes the menus anew for another document or language, and ends the program. No manager starts again.</summary>
public sealed partial class PersistentManagers
{
    private readonly Hold m_Reload = new();

    /// <summary>The player has a fresh document.</summary>
    public event Action? OnPlayerDataReloaded;

    /// <summary>The program is about to end.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>The player is being loaded anew, so that the next login replaces their document.</summary>
    public bool m_Reloading => m_Reload.IsHeld;

    /// <summary>A level is played, or the player is on the way into it or out of it. Nobody changes the document or the scene under it.</summary>
    public static bool IsInLevel => GameMenusManager.Instance is { IsInMenus: false };

    /// <summary>The menus, in the language of now.</summary>
    public void Reload() => StartRoutine(ReloadPlayer());

    /// <summary>Logs the player in again behind the loading screen.</summary>
    /// <param name="beforeLogin">Called when nothing shows the old document any more.</param>
    public IEnumerator ReloadPlayer(Action? beforeLogin = null)
    {
        // A scene that is on its way waits for the reload that has asked for it.
        yield return Wait.Until(() => !m_Reloading && !m_SceneController.IsChangingScene && !IsInLevel);
        using var reload = m_Reload.Take(nameof(ReloadPlayer));
        // Two logins at once would each bring a document. The next one begins where this one is.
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
        // There may be room on the disk by now.
        if (m_OrrinDataManager.m_GameLogicManager is { m_SaveProblem: not null } rules) rules.SaveOnDevice();
        Preferences.Save();
    }
}
