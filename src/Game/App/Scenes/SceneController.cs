using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Changes the scene behind the loading screen. There is one, the menus, in which levels are played too; loading it again makes it anew for
/// another player or language.
/// </summary>
public sealed class SceneController : Singleton<SceneController>
{
    private readonly Hold m_Changing = new();
    private readonly Queue<int> m_SliderValues = [];
    private SceneObject? m_CurrentSceneInstance;

    /// <summary>Makes the menus.</summary>
    public Func<SceneObject> m_MenusScene { get; set; } = MenusScene.Create;

    /// <summary>The scene that is there.</summary>
    public SceneType CurrentScene { get; private set; } = SceneType.PERSISTENT;

    /// <summary>From the wish for another scene until the player can do something in it. Further wishes are ignored meanwhile.</summary>
    public bool IsChangingScene => m_Changing.IsHeld;

    /// <summary>The loading screen has made room for the menus.</summary>
    public bool IsShown => CurrentScene == SceneType.MENUS && !LoadingScreen.IsCovering;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static LoadingScreenManager LoadingScreen => Managers.m_LoadingScreenManager;

    public void FadeAndLoadScene(SceneType newScene) => StartRoutine(LoadSceneRoutine(newScene));

    /// <summary>Percentages that the loading bar shows one after another, each at its <see cref="NextSliderValue"/>.</summary>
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
        // The picture of the program's start is still there.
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

    /// <summary>Players who have a gallery come into the game through its door.</summary>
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
