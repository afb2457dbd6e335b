using System.Numerics;
using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>The sections of the bottom bar, of which one is open.</summary>
public sealed partial class MenusScreenManager
{
    private const float SecondsOfSlide = 0.32f, SecondsBeforePreparation = 1;
    private const int FramesOfPreparation = 60;

    private readonly Hold m_Slide = new();
    private Routine? m_SectionsPreparation;

    public enum MenuSection
    {
        UNDEFINED = 0,
        HOME = 1,
        CLUBS = 2,
        COLLECTION = 3,
        SOCIAL = 4,

        /// <summary>A popup, not a screen.</summary>
        SHOP = 5,
        GALLERY = 6,
    }

    /// <summary>The section whose screen is open. During a slide it is still the old one.</summary>
    public MenuSection m_CurrentSection { get; private set; }

    /// <summary>Whether the player is on the way from a section to another one.</summary>
    public bool IsLeaving(MenuSection section) => m_Slide.IsHeld && m_CurrentSection == section;

    /// <summary>Whether the player is in a section or on the way to it. Otherwise, its screen is only being painted in advance.</summary>
    public bool IsChosen(MenuSection section) => m_BottomHomeBar.m_Buttons.Any(button => button.m_IsSelected && button.m_Section == section);

    /// <summary>Goes to a section, if it can be opened now.</summary>
    /// <param name="force">Opens the section at once and without a slide, even if it is already open.</param>
    public void SetSection(MenuSection section, bool force = false)
    {
        if ((section == m_CurrentSection && !force) || !CanOpenSection(section)) return;
        m_SectionsPreparation?.Stop();
        m_BottomHomeBar.Select(section);
        if (force || m_CurrentSection == MenuSection.UNDEFINED)
        {
            ShowHomePanels();
            CloseSection(MenuSection.HOME);
            CloseSection(m_CurrentSection);
            OpenSection(section);
            EndSwitch(section);
            Arrive(section);
        }
        else
        {
            StartRoutine(SlideToSection(section));
        }
    }

    /// <summary>Handles the close button of a section's screen.</summary>
    public void TryToCloseSection()
    {
        if (m_CurrentSection == MenuSection.COLLECTION) m_SetsController.OnCloseClicked();
        else SetSection(MenuSection.HOME);
    }

    /// <summary>Shows home as if the player had just arrived there, whatever was open.</summary>
    public void ForceSetHome()
    {
        m_BottomHomeBar.Select(MenuSection.HOME);
        OpenSection(MenuSection.HOME);
        EndSwitch(MenuSection.HOME);
        Arrive(MenuSection.HOME);
    }

    /// <summary>Closes every popup and goes home, without showing what waits there.</summary>
    public void CloseEverythingAndGoHome()
    {
        Popups.PopAllPopups();
        CloseSection(m_CurrentSection);
        ShowHomePanels();
        EndSwitch(MenuSection.HOME);
    }

    /// <summary>Handles the play button of a section that the player has not unlocked yet.</summary>
    public void OnPlayClickedFromLockedSection()
    {
        SetSection(MenuSection.HOME);
        ShowPlayLevelPopup();
    }

    /// <summary>Handles the craft button of a section that requires the first jewel.</summary>
    public void OnCraftClickedFromLockedSection()
    {
        SetSection(MenuSection.HOME);
        m_HomeScreenController.ShowUpgradePopup();
    }

    private bool CanOpenSection(MenuSection section)
    {
        if (section is not (MenuSection.CLUBS or MenuSection.SOCIAL or MenuSection.GALLERY) || Managers.IsOnline()) return true;
        if (Managers.TryPostponeForHomeServer(() => SetSection(section))) return false;
        GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
        return false;
    }

    /// <summary>Whether a section is to the left of the current one in the bottom bar.</summary>
    private bool IsSectionLeftOfCurrent(MenuSection section) => section switch
    {
        MenuSection.HOME => m_CurrentSection is MenuSection.CLUBS or MenuSection.SOCIAL,
        MenuSection.COLLECTION => m_CurrentSection != MenuSection.GALLERY,
        MenuSection.SOCIAL => m_CurrentSection == MenuSection.CLUBS,
        MenuSection.GALLERY => true,
        _ => false,
    };

    private IEnumerator SlideToSection(MenuSection section)
    {
        yield return SwitchSectionAnimated(section);
        Arrive(section);
    }

    /// <summary>Shows what waits at home, but only when the player has arrived there.</summary>
    private void Arrive(MenuSection section)
    {
        if (section == MenuSection.HOME) OnHomeEnter(resetJewel: false, runEntry: true);
    }

    /// <summary>Slides the new screen in from its side of the bar, and the old one out on the other. Home stays still, below them.</summary>
    private IEnumerator SwitchSectionAnimated(MenuSection section)
    {
        using var block = World.Input.SoftBlock.Take("slide between sections");
        using var slide = m_Slide.Take(nameof(SwitchSectionAnimated));
        var last = m_CurrentSection;
        var side = new Vector2(IsSectionLeftOfCurrent(section) ? -Canvas.WIDTH : Canvas.WIDTH, 0);
        OpenSection(section);
        try
        {
            m_ContainerBackground.Active = true;
            yield return PaintUnseen(m_ContainerBackground, ScreenOf(section));
            var motion = new Sequence(m_MainPanel);
            Slide(ScreenOf(section), side, Vector2.Zero);
            Slide(ScreenOf(last), Vector2.Zero, -side);
            if (last == MenuSection.HOME) Slide(m_ContainerBackground, side, Vector2.Zero);
            if (section == MenuSection.HOME) Slide(m_ContainerBackground, Vector2.Zero, -side);
            yield return motion;

            void Slide(Element? screen, Vector2 from, Vector2 to)
            {
                if (screen != null) motion.Insert(0, screen.MoveTo(to, SecondsOfSlide).From(from).With(Ease.OUT_CUBIC));
            }
        }
        finally
        {
            if (!IsDestroyed)
            {
                CloseSection(last);
                EndSwitch(section);
                foreach (var screen in new[] { ScreenOf(last), ScreenOf(section) })
                    if (screen != null) screen.Position = Vector2.Zero;
            }
        }
    }

    /// <summary>
    /// Paints the other sections while the player is at home and nothing moves, so that they open without a delay. Afterwards, returns the memory
    /// that this and the start have used.
    /// </summary>
    private IEnumerator PrepareSections()
    {
        foreach (var section in m_BottomHomeBar.m_Buttons.Select(button => button.m_Section))
        {
            if (ScreenOf(section) is not { } screen) continue;
            yield return Wait.Seconds(SecondsBeforePreparation);
            yield return Wait.Until(IsAtRest);
            if (section == MenuSection.GALLERY) m_GalleryCreatorManager.Present();
            else ShowScreen(section);
            try
            {
                screen.BlocksTouches = false;
                yield return screen.PaintAhead(FramesOfPreparation);
                // Only figures and other moving things are left to paint.
                yield return PaintUnseen(screen);
            }
            finally
            {
                // A login may have replaced the menus meanwhile.
                if (!IsDestroyed)
                {
                    screen.BlocksTouches = true;
                    CloseSection(section);
                }
            }
        }
        yield return Wait.Until(IsAtRest);
        Memory.ReleaseUnused();

        bool IsAtRest() => !ShouldStopHomeSequence() && !World.Input.IsAnythingHeld
            && m_ViewerController.GetActiveJewel()?.m_Rotator.IsMoving != true;
    }

    /// <summary>Paints new screens once before they move, almost invisibly, so that no frame of the slide has to do it.</summary>
    private static IEnumerator PaintUnseen(params Element?[] screens)
    {
        const float hardlyThere = 0.003f;
        Show(hardlyThere, isThere: false);
        try
        {
            yield return null;
        }
        finally
        {
            Show(1, isThere: true);
        }

        void Show(float alpha, bool isThere)
        {
            foreach (var screen in screens)
                if (screen != null) (screen.Alpha, screen.BlocksTouches) = (alpha, isThere);
        }
    }

    private void EndSwitch(MenuSection section)
    {
        m_CurrentSection = section;
        m_ContainerBackground.Active = section != MenuSection.HOME;
        m_ContainerBackground.Position = Vector2.Zero;
    }

    private void OpenSection(MenuSection section)
    {
        if (section == MenuSection.HOME)
        {
            ShowHomePanels();
            OnHomeEnter(resetJewel: true, runEntry: false);
        }
        ShowScreen(section);
        SetupHomeButtonHint(section);
    }

    private void ShowScreen(MenuSection section)
    {
        switch (section)
        {
            case MenuSection.CLUBS: m_TeamController.Show(); break;
            case MenuSection.COLLECTION: m_SetsController.Show(); break;
            case MenuSection.SOCIAL: m_LeaderboardController.Show(); break;
            case MenuSection.GALLERY: m_GalleryCreatorManager.SetupBase(); break;
        }
    }

    private void CloseSection(MenuSection section)
    {
        switch (section)
        {
            case MenuSection.HOME:
                m_HomeScreenController.m_Room.Active = m_HomeScreenController.m_ContainerContent.Active = false;
                m_HomeScreenController.ShowTopPanel(false);
                break;
            case MenuSection.CLUBS: m_TeamController.Hide(); break;
            case MenuSection.COLLECTION: m_SetsController.Hide(); break;
            case MenuSection.SOCIAL: m_LeaderboardController.Hide(); break;
            case MenuSection.GALLERY: m_GalleryCreatorManager.Close(); break;
        }
    }

    private void ShowHomePanels()
    {
        var home = m_HomeScreenController;
        home.m_Room.Active = home.m_ContainerContent.Active = m_MainPanel.Active = true;
        home.ShowCurrencyTrackers(true);
        home.ShowTopPanel(true);
        home.SetTopPanelState(fullBackground: false, gold: true, diamonds: true, lives: true, settings: true);
    }

    /// <summary>The screen of a section; null for sections that do not have one.</summary>
    private Element? ScreenOf(MenuSection section) => section switch
    {
        MenuSection.GALLERY => m_GalleryCreatorManager,
        MenuSection.COLLECTION => m_SetsController,
        MenuSection.SOCIAL => m_LeaderboardController,
        MenuSection.CLUBS => m_TeamController,
        _ => null,
    };
}
