using Starveil.LevelPlay;

namespace Starveil.Menus;

/// <summary>
/// Switches between the two parts of the only scene: the menus, and the level that is played inside it. Only one of them is active at a time; the
/// other one costs nothing.
/// </summary>
public sealed partial class GameMenusManager : Singleton<GameMenusManager>
{
    /// <summary>Whether there is a level, even if it has not appeared yet.</summary>
    private bool m_IsInLevel;

    private bool m_MenusInitialized;
    private Routine? m_Preload;

    /// <summary>Whether a switch is in progress. Until it is over, requests for another one are ignored.</summary>
    public bool IsChangingScene { get; private set; }

    /// <summary>Whether the part that is switched to is not ready yet.</summary>
    public bool IsLoadingScene { get; private set; }

    /// <summary>Whether the menus are still showing the player what they have won and what is new.</summary>
    public bool IsHandlingMenusOnShowScene { get; private set; }

    public bool IsInMenus => !m_IsInLevel && !IsChangingScene;

    public bool IsInGameplay => m_IsInLevel && !IsChangingScene;

    public StageCurtain m_Curtain { get; } = new();

    private static GameplayManagers Gameplay => GameplayManagers.Instance;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <summary>Prepares the scene behind whatever covers it: the menus, or for a new player the first level.</summary>
    public IEnumerator Initialize()
    {
        var managers = PersistentManagers.Instance;
        IsLoadingScene = true;
        yield return Wait.Until(() => !managers.m_Reloading && managers.m_Initializer.AllInitialized());
        Gameplay.Owner.Active = Menus.Owner.Active = false;
        if (GameUtils.PlayerData.m_Level == 1)
        {
            IsChangingScene = true;
            GameUtils.PlayerLocalState.m_LevelToLoad = 1;
            TrackLevelStart();
            yield return Gameplay.LoadLevelAssets(() => { });
            yield return PrepareLevel();
            IsChangingScene = m_IsInLevel;
        }
        if (!m_IsInLevel) yield return PrepareMenus();
        IsLoadingScene = false;
    }

    /// <summary>Called when the scene that has been prepared becomes visible. Ends when the player can do something.</summary>
    public IEnumerator OnShowSceneMenus()
    {
        if (m_IsInLevel)
        {
            if (IsChangingScene) yield return ShowLevel();
            yield break;
        }
        IsHandlingMenusOnShowScene = true;
        try
        {
            yield return Menus.OnShowScene();
        }
        finally
        {
            IsHandlingMenusOnShowScene = false;
        }
    }

    /// <summary>Hides the menus while a popup covers them completely, so that they cost nothing.</summary>
    public void ShowMenus(bool show)
    {
        if (IsInMenus) Menus?.SetVisible(show);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsDestroyed) return;
        Owner.Add(m_Curtain);
        Owner.Add(m_Fade);
        var popups = PersistentManagers.Instance.m_PopupManager;
        popups.OnMenusVisible += ShowMenus;
        // A picture of the menus would be black during a fade, and stay so.
        popups.m_IsOverMenus = () => Instance is { IsInMenus: true, m_Fade.Active: false };
        popups.m_IsOverLevel = () => Instance is { IsInGameplay: true };
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (PersistentManagers.Instance is { } managers) managers.m_PopupManager.OnMenusVisible -= ShowMenus;
    }
}
