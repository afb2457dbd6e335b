using System.Numerics;
using Starveil.Gallery;
using Starveil.Home;
using Starveil.Jewels;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>
/// The shell of the menus: contains their screens, slides from one section to the next, and opens whatever buttons all over the game lead to. It
/// belongs to the canvas of the menus, and adds everything to that.
/// </summary>
public sealed partial class MenusScreenManager : Singleton<MenusScreenManager>
{
    private const float SecondsOfShow = 0.32f, SecondsOfMusicFade = 2;

    /// <summary>Brings in everything around the jewel. Played backwards, it takes everything away.</summary>
    private Sequence? m_ShowAnimation;

    /// <summary>The buttons of the sections, at the foot of the screen.</summary>
    public BottomBar m_BottomHomeBar { get; } = new();

    /// <summary>All of the menus. Hidden while another player's jewels are shown.</summary>
    public Element m_MainPanel { get; } = new() { Name = "MainPanel" };

    public HomeScreenController m_HomeScreenController { get; } = new();
    public GalleryCreatorManager m_GalleryCreatorManager { get; } = new();
    public LeaderboardController m_LeaderboardController { get; } = new();
    public TeamController m_TeamController { get; } = new();
    public SetsController m_SetsController { get; } = new();

    /// <summary>The background of every section but home, which it covers.</summary>
    public Element m_ContainerBackground { get; } = new Artwork(canvas => canvas.Quiet()) { Name = "Background", Solid = true, Active = false };

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;

    /// <summary>The jewels themselves, behind everything else but the room at home.</summary>
    public JewelSceneManager m_ViewerController { get; } = new();

    /// <summary>Prepares the menus behind whatever covers them.</summary>
    public IEnumerator Initialize()
    {
        m_ShowAnimation = BuildShowAnimation();
        m_BottomHomeBar.Select(MenuSection.HOME);
        SetupOptionsExclamation();
        // Set up the buttons first, because home is painted while the jewel loads, and must not show a button that is then removed.
        m_HomeScreenController.SetupButtons();
        m_SetsController.Initialize();
        yield return m_ViewerController.Initialize();
        yield return Rehearse();
    }

    /// <summary>Paints everything that home begins with, while something still covers the screen.</summary>
    public IEnumerator Rehearse()
    {
        m_HomeScreenController.SetupButtons();
        UpdatePlayButtonInfo();
        m_ShowAnimation!.Seek(m_ShowAnimation.Duration);
        yield return null;
        yield return null;
        m_ShowAnimation.Rewind();
    }

    /// <summary>Lets the menus appear.</summary>
    /// <param name="afterCraft">True after the animation of a crafting step, false after a level.</param>
    public void ShowMenus(bool afterCraft)
    {
        Managers.m_AudioManager.PlayBackgroundMusic(AudioManager.BackgroundMusicId.MENU, SecondsOfMusicFade);
        m_HomeScreenController.OnShowMenus(afterCraft);
        // After a step the panels stay away until the player leaves the bench.
        if (afterCraft)
        {
            GoOnCrafting();
            return;
        }
        HandleCurrenciesBeforeHomeShown();
        ReturnPanels();
    }

    /// <summary>Brings back everything that <see cref="HideMenus"/> has taken away.</summary>
    public void ReturnPanels()
    {
        m_FlyingRewards.KillTweens();
        m_FlyingRewards.Alpha = 1;
        m_ShowAnimation?.Rewind();
        m_ShowAnimation?.Play();
    }

    /// <summary>Shows or hides everything around the jewel, without an animation.</summary>
    public void ShowPanels(bool visible) => m_ShowAnimation?.Seek(visible ? m_ShowAnimation.Duration : 0);

    /// <summary>Takes the menus off the screen, and what still flies to them. The jewel stays.</summary>
    public IEnumerator HideMenus()
    {
        m_MainPanel.Interactable = false;
        try
        {
            m_FlyingRewards.FadeTo(0, SecondsOfShow).Play();
            m_ShowAnimation?.PlayBackwards();
            yield return m_ShowAnimation;
        }
        finally
        {
            m_MainPanel.Interactable = true;
        }
    }

    /// <summary>If false, the menus are not drawn, but keep running.</summary>
    internal void SetVisible(bool visible)
    {
        var canvas = (Canvas)Owner;
        (canvas.Alpha, canvas.BlocksTouches) = (visible ? 1 : 0, visible);
    }

    /// <summary>
    /// Stays at the bench while there is something to do, unless a tutorial continues elsewhere. Also stays there if the jewel has just been
    /// finished.
    /// </summary>
    private static void GoOnCrafting()
    {
        var jewels = Managers.m_JewelsManager;
        // Not just the active popup, because a notice may have come up in front of the bench.
        if (Popups.GetPopupFromType(PopupManager.PopupType.UPGRADE_JEWEL) is not { } bench || !Popups.IsDisplayed(bench)) return;
        if (!jewels.ActiveJewelHasMoreSteps() || jewels.ActiveJewelCanBeUpgraded() && !Managers.m_TutorialManager.IsTutorialWaiting())
            bench.GetComponent<PopupUpgradeTaskJewelHandler>()!.SetupAfterStepCompleted();
        else Popups.PopPopup(bench);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsDestroyed) return;
        var home = m_HomeScreenController;
        m_MainPanel.Children =
        [
            home.m_ContainerContent, home.m_ContainerTopPanel, m_ContainerBackground, m_GalleryCreatorManager, m_SetsController,
            m_LeaderboardController, m_TeamController, m_BottomHomeBar,
        ];
        Owner.Add(home.m_Room);
        Owner.Add(m_ViewerController.m_JewelViewManager.m_Scenery);
        Owner.Add(m_MainPanel);
        Owner.Add(Viewer);
        Owner.AddComponent(home);
        Owner.AddComponent(m_ViewerController);
        AddRewards();
    }

    protected override void OnDestroyed()
    {
        m_EndlessLoopEnd.Stop();
        // A tutorial would refer to screens that no longer exist.
        Managers?.m_TutorialManager.ForceTutorialEnd();
        base.OnDestroyed();
    }

    /// <summary>Slides the bars in over the edges of the screen, and fades in what is between them.</summary>
    private Sequence BuildShowAnimation()
    {
        Vector2 above = new(0, -300), below = new(0, BottomBar.HEIGHT + 60);
        var home = m_HomeScreenController;
        return new Sequence(m_MainPanel)
            .Append(m_BottomHomeBar.MoveTo(Vector2.Zero, SecondsOfShow).From(below).With(Ease.OUT_CUBIC))
            .Join(home.m_ContainerTopPanel.MoveTo(Vector2.Zero, SecondsOfShow).From(above).With(Ease.OUT_CUBIC))
            // While the buttons are transparent, a tap on the jewel must not reach them.
            .Join(ValueTween.Number(m_MainPanel, 0, 1, SecondsOfShow,
                shown => (home.m_ContainerContent.Alpha, home.m_ContainerContent.BlocksTouches) = (shown, shown > 0)));
    }
}
