using Starveil.Content;
using Starveil.Entrances;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialConfigMenus;

namespace Starveil.Gallery;

/// <summary>
/// The section with the player's own gallery: its entrance, the featured jewels and the likes of its visitors. On their first visit, players choose
/// an entrance. Changes are visible at once, and each is sent to the server at once.
/// </summary>
public sealed partial class GalleryCreatorManager : Element
{
    /// <summary>The number of premade entrances, at the start of the list, that belong to characters of the game.</summary>
    private const int m_ExcludePremadeGalleries = 3;

    /// <summary>The step of the first visit's lesson in which the player chooses the first jewel to show.</summary>
    private const int LessonAboutJewels = 2;

    public enum CreatorScreen { HOME = 0, ENTRANCE_AI = 1, ENTRANCE_PREMADE = 2, WAITING = 3, RESULT = 4 }

    /// <summary>Small versions of the premade entrances, for lists and popups that show many of them.</summary>
    private readonly CaskelData<IPicture>[] m_SmallPremadeGalleries =
        [.. EntranceArtist.Premade.Select(entrance => new CaskelData<IPicture>(ContentFolder.SmallPremadeGallery(entrance.Number)))];

    private CreatorScreen m_CurrentScreen;

    // Whether this is the lesson of the first visit, in which the player also chooses the featured jewels.
    private bool m_IsLesson;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PlayerData Player => GameUtils.PlayerData;
    private static PlayerLocalState State => GameUtils.PlayerLocalState;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <summary>The entrances that everybody can choose, by their numbers.</summary>
    public IReadOnlyList<CaskelData<IPicture>> m_PremadeGalleryRefs { get; } =
        [.. EntranceArtist.Premade.Select(entrance => new CaskelData<IPicture>(ContentFolder.PremadeGallery(entrance.Number)))];

    /// <summary>Returns a premade entrance. The number may come from another player whose game has more of them; then it is the first one.</summary>
    public CaskelData<IPicture> FindPremadeGallery(int number, bool isSmall)
    {
        var entrances = isSmall ? m_SmallPremadeGalleries : m_PremadeGalleryRefs;
        return entrances.ElementAtOrDefault(number) ?? entrances[0];
    }

    /// <summary>Whether the section still exists and is open.</summary>
    private bool IsOpen => !IsDestroyed && Active;

    /// <summary>Opens the section.</summary>
    public void SetupBase()
    {
        Present();
        if (!m_ContainerUnlocked.Active) return;
        // A player who was interrupted after choosing an entrance continues with the jewels.
        m_IsLesson = GameUtils.TryLaunchMenusTutorial(TutorialTrigger.GALLERY_OPEN, markDone: true, firstStep: HasEntrance ? LessonAboutJewels : 0);
        if (m_IsLesson) State.SetFavouriteJewels([]);
        if (!HasEntrance)
        {
            SetupEntranceTutorial();
            return;
        }
        m_AnimationShowHome.Rewind();
        m_AnimationShowHome.Play();
        if (m_IsLesson) SetupFeaturedJewels();
        // A new picture that the player has yet to see would hide the jewels that this lesson is about.
        else if (!HasUnseenPicture && GetFavouritesEditList().Count > 1 && !GameUtils.HasPendingMenusTutorial(TutorialTrigger.EDIT_ENTRANCE))
            GameUtils.TryLaunchMenusTutorial(TutorialTrigger.GALLERY_OPEN_SECOND_TIME, markDone: true);
    }

    /// <summary>Shows the section without starting a lesson or an animation, for example to paint it ahead.</summary>
    public void Present()
    {
        Active = true;
        var (isLevelReached, isGalleryOpen) = GetUnlockState();
        m_ContainerUnlocked.Active = isLevelReached && isGalleryOpen;
        m_ContainerLocked.Active = !m_ContainerUnlocked.Active;
        if (m_ContainerUnlocked.Active)
        {
            ShowEntrance(m_ImageEntrance);
            SetupHome();
            return;
        }
        var requirement = isLevelReached ? LocalizedTexts.GalleryEmpty : Texts.Fill(LocalizedTexts.GalleryLocked, Global.GALLERY_UNLOCK_LEVEL);
        m_ContainerLocked.ShowLocked("ONDINE_THINKING", MenuTexts.AboutGallery, requirement, isJewelMissing: isLevelReached);
    }

    /// <summary>Closes the section, and sends the changes that could not be saved before.</summary>
    public void Close()
    {
        if (!Active) return;
        if (m_ContainerUnlocked.Active)
        {
            SetScreen(CreatorScreen.HOME);
            ShowChooseJewel(false);
            ClosePhotoMode();
            if (!SaveChanges()) State.ClearGalleryData();
        }
        Active = false;
    }

    /// <summary>Whether the player has reached the necessary level, and whether they have finished the first jewel.</summary>
    private static (bool IsLevelReached, bool IsGalleryOpen) GetUnlockState() =>
        (Player.m_Level >= Global.GALLERY_UNLOCK_LEVEL, Player.HasOpenGallery());

    /// <summary>Whether the gallery has an entrance. Without one, visitors would see nothing.</summary>
    private static bool HasEntrance => !string.IsNullOrEmpty(State.m_GalleryId) || !string.IsNullOrEmpty(Player.m_AvatarVisuals.m_GalleryId);

    private static void ShowEntrance(PictureElement image) => ExternalImageLoader.SetProfileGalleryImage(GameUtils.GetProfile(), image);

    private void SetScreen(CreatorScreen screen)
    {
        m_CurrentScreen = screen;
        var isHome = screen is CreatorScreen.HOME or CreatorScreen.ENTRANCE_AI;
        Menus.m_BottomHomeBar.Active = screen == CreatorScreen.HOME;
        m_ContainerHome.Active = isHome;
        m_ContainerEntranceAI.Active = screen == CreatorScreen.ENTRANCE_AI;
        m_ContainerEntrancePremade.Active = screen == CreatorScreen.ENTRANCE_PREMADE;
        m_ContainerWaiting.Active = screen == CreatorScreen.WAITING;
        m_ContainerResult.Active = screen == CreatorScreen.RESULT;
        m_ButtonLeave.Active = screen == CreatorScreen.WAITING;
        if (screen != CreatorScreen.ENTRANCE_AI) return;
        m_ShowInputAnimation.Rewind();
        m_ShowInputAnimation.Play();
    }

    private void SetupHome()
    {
        PrepareFavouritesEditCopy();
        SetupFeaturedJewels();
        SetScreen(CreatorScreen.HOME);
        SetupLikesButton();
    }

    /// <summary>Offers some premade entrances on the first visit, of which the player has to choose one.</summary>
    private void SetupEntranceTutorial()
    {
        SetScreen(CreatorScreen.ENTRANCE_PREMADE);
        var offers = Enumerable.Range(m_ExcludePremadeGalleries, m_PremadeGalleryRefs.Count - m_ExcludePremadeGalleries).ToArray();
        World!.Random.Shuffle(offers);
        foreach (var (button, offer) in m_PredefinedButtons.Zip(offers))
            button.SetupPredefined(this, offer, m_SmallPremadeGalleries[offer], isSelected: false, isFirstEntrance: true);
        m_ButtonAcceptPredefined.State = ButtonState.DISABLED;
    }

    internal void OnPredefinedButtonClicked(int index)
    {
        if (index >= m_PremadeGalleryRefs.Count) return;
        GameUtils.GameLogic.SetPredefinedGallery(index);
        foreach (var button in m_PredefinedButtons) button.SetSelected(button.m_Index == index);
        ShowEntrance(m_ImageEntrance);
        m_ButtonAcceptPredefined.State = ButtonState.ENABLED;
    }

    /// <summary>Opens the gallery. Its entrance is sent to the server at once, so that the choice is never lost.</summary>
    private void OnConfirmPredefinedGallery()
    {
        SetupHome();
        SaveChanges();
        Managers.StartRoutine(PlayOwnGalleryCutscene());
        Managers.m_TutorialManager.PredefinedGalleryChosen();
    }

    /// <summary>Shows the player their gallery as visitors see it.</summary>
    private static IEnumerator PlayOwnGalleryCutscene()
    {
        var cutscene = Managers.m_GalleryCutsceneManager;
        cutscene.ShowGallery(GameUtils.GetProfile());
        return cutscene.PlaySequence(zoomInJewel: false, skipUserAction: false, showHand: true);
    }

    private void OnEditClicked()
    {
        SetupEntrance();
        GameUtils.TryLaunchMenusTutorial(TutorialTrigger.EDIT_ENTRANCE, markDone: true);
    }
}
