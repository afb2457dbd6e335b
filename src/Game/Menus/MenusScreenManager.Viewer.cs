using Starveil.Analytics;
using Starveil.Jewels;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialConfigMenus;
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;

namespace Starveil.Menus;

/// <summary>Lends the jewel viewer to the collection and to galleries, and hides the panels while the player turns a jewel.</summary>
public sealed partial class MenusScreenManager
{
    private const float SecondsOfPanelFade = 0.2f;

    private Routine? m_FadeRoutine;

    private ViewerUIHandler Viewer => m_ViewerController.m_ViewerHandler;

    public void ShowViewer()
    {
        m_MainPanel.Active = m_BottomHomeBar.Active = m_HomeScreenController.m_ContainerContent.Active = false;
        Viewer.Active = true;
    }

    public void CloseViewer() => CloseViewerWithParameters(raiseCloseCallback: true, refreshHome: true);

    /// <summary>Closes the viewer; false if it has to stay open.</summary>
    public bool CloseViewerWithParameters(bool raiseCloseCallback, bool refreshHome)
    {
        return !Managers.m_TutorialManager.InProgress && m_ViewerController.CloseViewer(raiseCloseCallback, OnClosed);

        void OnClosed()
        {
            Viewer.Active = false;
            m_MainPanel.Active = m_BottomHomeBar.Active = true;
            if (refreshHome && m_CurrentSection == MenuSection.HOME) ForceSetHome();
        }
    }

    /// <summary>Shows one of the player's finished jewels. They can swipe to the others.</summary>
    public IEnumerator ShowViewerRoutine(JewelData jewel, MenuSection returnSection)
    {
        yield return m_ViewerController.LoadJewelList(jewel, GameUtils.PlayerData.GetFinishedJewels(forceOneJewel: true, addCollectibles: true));
        OpenViewer(returnSection);
        if (Managers.m_TutorialManager.InProgress) Managers.m_TutorialManager.ViewerLoaded();
        else if (jewel.defId == 0 && !GameUtils.PlayerData.HasCustomizationsUnlocked())
            GameUtils.TryLaunchMenusTutorial(TutorialTrigger.CUSTOMIZATION_TUTORIAL_TRIGGER, markDone: true);
    }

    /// <summary>Shows a finished jewel from the collection or a gallery, if the player has come that far.</summary>
    public IEnumerator OpenCollectionRoutine(JewelData jewel, MenuSection returnSection)
    {
        if (GameUtils.PlayerData.m_Level < SetsController.UNLOCK_LEVEL)
        {
            GameUtils.ShowToast(Texts.Fill(LocalizedTexts.GalleryLocked, SetsController.UNLOCK_LEVEL));
            yield break;
        }
        m_LeaderboardController.Hide();
        m_TeamController.Hide();
        m_SetsController.Hide();
        m_ContainerBackground.Active = false;
        m_HomeScreenController.ShowCurrencyTrackers(true);
        m_HomeScreenController.ShowTopPanel(true);
        m_HomeScreenController.SetTopPanelState(fullBackground: false, gold: true, diamonds: false, lives: false, settings: false);
        m_CurrentSection = MenuSection.COLLECTION;
        yield return ShowViewerRoutine(jewel, returnSection);
    }

    /// <summary>Shows another player's jewels, if their gallery is open.</summary>
    public void ShowOtherPlayerJewels(Profile profile, IReadOnlyList<JewelData> jewels, GallerySource source)
    {
        // Leave out jewels of a later version of the game, which this one does not know.
        jewels = [.. jewels.Where(jewel => GameUtils.DataManager.GetJewelDataDef(jewel.defId) != null)];
        if (jewels is [{ completionDate: not null }, ..]) Managers.StartRoutine(Visit());
        else GameUtils.ShowToast(LocalizedTexts.PlayerGalleryClosed);

        IEnumerator Visit()
        {
            var entrance = Managers.m_GalleryCutsceneManager;
            entrance.ShowGallery(profile);
            try
            {
                m_MainPanel.Active = false;
                yield return m_ViewerController.LoadOtherPlayerJewels(profile, jewels);
                OpenViewer(m_CurrentSection);
                TrackingService.SendGameTracking(GameTrackingRequest.GalleryVisited(profile.uId ?? "", source));
                yield return entrance.PlaySequence(zoomInJewel: true, skipUserAction: true, showHand: false);
            }
            finally
            {
                entrance.Hide();
            }
        }
    }

    /// <summary>Called when the player starts turning a jewel. Fades the panels out.</summary>
    public void OnJewelRotateFadeOut()
    {
        FadePanels(fadeIn: false);
        Managers.m_TutorialManager.RotateJewelFinished();
    }

    /// <summary>Called when the player lets go of the jewel. Fades the panels in.</summary>
    public void OnJewelStopRotateFadeIn()
    {
        Managers.m_TutorialManager.StopRotatingJewelFinished();
        if (!FadePanels(fadeIn: true) || m_ViewerController.GetActiveJewel() is not { } jewel) return;
        if (CraftingPopup != null)
            jewel.StartRoutine(jewel.OnCustomJewelViewPoint(JewelRotator.RotatorMode.STOPPED, applyZoom: true, instant: false));
        else if (Viewer is { m_Status: ViewerUIHandler.ViewerMode.CUSTOMIZATION, InScreenshotMode: false })
            jewel.StartRoutine(jewel.OnCustomJewelViewPoint(JewelRotator.RotatorMode.STOPPED, applyZoom: false, instant: false));
    }

    /// <summary>The crafting popup; null while it is closed or behind another one.</summary>
    internal static PopupUpgradeTaskJewelHandler? CraftingPopup => Popups.GetCurrentPopup()?.GetComponent<PopupUpgradeTaskJewelHandler>();

    private void OpenViewer(MenuSection returnSection)
    {
        m_ViewerController.Show();
        m_ViewerController.m_OnClose = OnViewerListClosed;
        m_ViewerController.m_ComingFromSection = returnSection;
        ShowViewer();
        Viewer.m_AdditionalUiIntro.Rewind();
        Viewer.m_AdditionalUiIntro.Play();
    }

    private void OnViewerListClosed()
    {
        m_MainPanel.Active = true;
        m_ViewerController.Hide();
        m_ContainerBackground.Active = m_CurrentSection != MenuSection.HOME;
        Managers.StartRoutine(m_ViewerController.LoadProgressionJewelRoutine());
    }

    /// <summary>Fades the panels around a jewel in a close view. Returns false if there is no such view.</summary>
    private bool FadePanels(bool fadeIn)
    {
        if (CraftingPopup == null && m_CurrentSection is not (MenuSection.COLLECTION or MenuSection.SOCIAL)) return false;
        m_FadeRoutine?.Stop();
        m_FadeRoutine = StartRoutine(FadeViewerPanels(fadeIn));
        return true;
    }

    /// <summary>Starts from the present opacity, so that a fade can reverse one that is still running.</summary>
    private IEnumerator FadeViewerPanels(bool fadeIn)
    {
        var panels = new List<Element> { Viewer, m_HomeScreenController.m_ContainerTopPanel };
        var bench = CraftingPopup;
        if (bench != null) panels.Add((Element)bench.Owner);
        var goal = fadeIn ? 1 : 0;
        foreach (var panel in panels) panel.BlocksTouches = false;
        while (Viewer.Alpha != goal)
        {
            yield return null;
            var step = World.Clock.DeltaTime / SecondsOfPanelFade;
            var alpha = Math.Clamp(Viewer.Alpha + (fadeIn ? step : -step), 0, 1);
            foreach (var panel in panels) panel.Alpha = alpha;
        }
        foreach (var panel in panels) panel.BlocksTouches = fadeIn;
        if (fadeIn || bench == null) yield break;
        // If another popup closes or covers the bench, the jewel no longer brings back the panels.
        yield return Wait.Until(() => CraftingPopup != bench);
        foreach (var panel in panels) (panel.Alpha, panel.BlocksTouches) = (1, true);
    }
}
