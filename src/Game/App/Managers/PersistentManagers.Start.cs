using Starveil.Analytics;

namespace Starveil.App;

/// <summary>The start, from the first frame to the menus. Anything that can be done in parallel is left out of it.</summary>
public sealed partial class PersistentManagers
{
    /// <summary>Brings the player into the game, behind the loading screen.</summary>
    public IEnumerator StartApplication()
    {
        using var start = m_ValidationPause.Take(nameof(StartApplication));
        m_LoadingScreenManager.ShowBoot();
        m_SceneController.SetSliderValues(0, 30, 40, 50, 70, 80, 100);
        m_SceneController.NextSliderValue();
        m_SceneController.NextSliderValue();
        // The managers start with the first frame.
        yield return null;

        m_SceneController.NextSliderValue();
        yield return WaitForSavedGames();
        m_CloudManager.Setup();
        yield return m_AnalyticsManager.Measure("16_CloudLoaded", FindServer());
        m_SceneController.NextSliderValue();
        yield return m_AnalyticsManager.Measure("17_Login", Login());
        if (GameUtils.PlayerData == null) yield break;

        m_SceneController.NextSliderValue();
        StartRoutine(AfterLogin());
        m_SceneController.FadeAndLoadScene(SceneType.MENUS);
        yield return m_AnalyticsManager.Measure("18_AllManagersRemaining", Wait.Until(m_Initializer.AllInitialized));
        m_SceneController.NextSliderValue();
        StartRoutine(m_OrrinDataManager.StartAsyncCheck());
        m_InputManager.EnableInput();
        TrackingService.TrackGameOpen();
        m_TallyoManager.InitTallyoSDK();
        StartRoutine(m_TallyoManager.StartTallyoSDK());
    }

    /// <summary>
    /// Waits for the server if the player can't start without it. The home server normally starts in the background while the menus open, and the
    /// player is signed in later. It is only waited for if the device has lost the player's game.
    /// </summary>
    private IEnumerator FindServer()
    {
        var isNeeded = m_SVRequestsManager.HomeServer is not { } home || (home.HasPlayers && !File.Exists(JsonFileUtility.GetPlayerDataFilePath()));
        if (isNeeded) yield return CheckConnection();
    }

    /// <summary>Loads what the menus can do without at first.</summary>
    internal IEnumerator AfterLogin()
    {
        yield return InitializePurchasesAndEvents();
        if (!IsOnline() && m_SVRequestsManager is { HomeServer: not null } or { m_BaseUrl: not null }) m_Reconnection = StartRoutine(ReconnectLoop());
    }

    private IEnumerator InitializePurchasesAndEvents()
    {
        yield return m_AnalyticsManager.Measure("09_PurchaseManager", m_PurchaseManager.Initialize());
        yield return m_AnalyticsManager.Measure("02_EventManager", m_EventManager.Initialize());
    }
}
