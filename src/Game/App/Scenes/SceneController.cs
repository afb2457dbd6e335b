using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Changes the scene behind the loading screen. There is only one scene, the menus, in which levels are played as well. Loading it again rebuilds it
/// for another player or language.
/// </summary>
public sealed class SceneController : Singleton<SceneController>
{
    private readonly Hold m_Changing = new();
    private readonly Queue<int> m_SliderValues = [];
    private SceneObject? m_CurrentSceneInstance;

    /// <summary>Makes the menus.</summary>
    public Func<SceneObject> m_MenusScene { get; set; } = MenusScene.Create;

    /// <summary>The scene that is loaded.</summary>
    public SceneType CurrentScene { get; private set; } = SceneType.PERSISTENT;

    /// <summary>
    /// Whether a scene is loading, from the request until the player can do something in it. Further requests are ignored meanwhile.
    /// </summary>
    public bool IsChangingScene => m_Changing.IsHeld;

    /// <summary>Whether the menus are visible and the loading screen has gone.</summary>
    public bool IsShown => CurrentScene == SceneType.MENUS && !LoadingScreen.IsCovering;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static LoadingScreenManager LoadingScreen => Managers.m_LoadingScreenManager;

    public void FadeAndLoadScene(SceneType newScene) => StartRoutine(LoadSceneRoutine(newScene));

    /// <summary>Sets the percentages for the loading bar. Each call of <see cref="NextSliderValue"/> shows the next one.</summary>
    public void SetSliderValues(params ReadOnlySpan<int> values)
    {
        m_SliderValues.Clear();
        foreach (var value in values) m_SliderValues.Enqueue(value);
        LoadingScreen.m_Slider.Reset();
    }

    public void NextSliderValue()
    {
        if (m_SliderValues.TryDequeue(out var value)) LoadingScreen.m_Slider.Value = value;
        else Log.Error("No more slider values to set", withStackTrace: true);
    }

    private IEnumerator LoadSceneRoutine(SceneType newScene)
    {
        if (IsChangingScene) yield break;
        using var changing = m_Changing.Take($"loading of {newScene}");
        Log.Info($"=== Loading scene {newScene} ====", toCrashReport: true);
        // At the start of the program, the loading screen is already visible.
        var isStart = CurrentScene == SceneType.PERSISTENT;
        if (!isStart) yield return LoadingScreen.StartLoading();

        while (true)
        {
            var loading = StartRoutine(MakeScene(newScene));
            yield return loading;
            if (loading.Error == null) break;
            Log.Error("[SceneController] Failed to load scene", withStackTrace: true);
            yield return Managers.TellOfError(
                LocalizedTexts.Error, LocalizedTexts.UnknownError, "SCENE", onClose: PersistentManagers.QuitApplication);
        }
        var isAtGallery = isStart && GameMenusManager.Instance.IsInMenus && ShowOwnGallery();
        yield return LoadingScreen.EndLoading();
        StartRoutine(Managers.m_PopupManager.LoadScenePopups());
        if (isAtGallery) yield return Managers.m_GalleryCutsceneManager.PlaySequence(zoomInJewel: true, skipUserAction: false, showHand: true);
        yield return GameMenusManager.Instance.OnShowSceneMenus();
    }

    /// <summary>Begins the game in the player's own gallery; false if they have none yet.</summary>
    private static bool ShowOwnGallery()
    {
        var player = GameUtils.PlayerData;
        var isOpen = player.m_Level >= Global.GALLERY_UNLOCK_LEVEL && player.GetFinishedJewels(forceOneJewel: true, addCollectibles: false).Count > 0;
        if (!isOpen) return false;
        Managers.m_GalleryCutsceneManager.ShowGallery(GameUtils.GetProfile());
        return true;
    }

    private IEnumerator MakeScene(SceneType newScene)
    {
        m_CurrentSceneInstance?.Destroy();
        (m_CurrentSceneInstance, CurrentScene) = (null, SceneType.PERSISTENT);
        Managers.m_PopupManager.OnSceneChanged(newScene);
        yield return Wait.Until(() => GameUtils.PlayerData != null && !Managers.m_Reloading && Managers.m_Initializer.AllInitialized());
        m_CurrentSceneInstance = World.Root.Add(m_MenusScene());
        CurrentScene = newScene;
        yield return GameMenusManager.Instance.Initialize();
        NextSliderValue();
    }
}
