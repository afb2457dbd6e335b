/*
 * Paints the jewel viewer from inside the running program: the player's own jewels, everything
 * reached from the viewer's menu, and a visit to somebody else's. Open and Close frame the passes
 * over own jewels, while the visit enters through another call and shares Close. As one viewer
 * serves them all, each pass has to leave it closed for the next, and each mode or popup is left
 * before another is entered.
 */
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Sheets;

/// <summary>
/// The screens around a jewel, in the real program and its window: as the player's own, as somebody else's, its papers and photographs.
/// </summary>
internal sealed class ViewerSheets : ProgramSheets
{
    private ViewerSheets(string folder) : base(folder) { }

    public static void Paint(string folder, int[] ids)
    {
        using var sheets = new ViewerSheets(folder);
        foreach (var id in ids.Length > 0 ? ids : [0, 21, 24]) sheets.PaintOwn(id);
        // Given ids ask for their own pictures alone; without any, jewels 0, 21 and 24 are
        // followed by the menu and the visit.
        if (ids.Length > 0) return;
        sheets.PaintAround(id: 21);
        sheets.PaintVisit(9, 21, 12);
    }

    private void PaintOwn(int id)
    {
        Open(id);
        Save($"viewer-own-{id}");
        Close();
    }

    /// <summary>The menu of a jewel and everything that it leads to.</summary>
    private void PaintAround(int id)
    {
        var viewer = Menus.m_ViewerController;
        Open(id);
        viewer.m_ViewerHandler.ShowOptions(true);
        Run(0.4);
        Save("viewer-options");
        // The options are put away before the certificate opens, so that they do not get into its
        // picture.
        viewer.m_ViewerHandler.ShowOptions(false);

        viewer.OpenCertificateVisorPopup();
        Wait(Popups.WaitUntilPopupAnimationIsCompleted());
        Run(0.4);
        Save("viewer-certificate");
        // The second tab in tree order, selected through its group as a choice by the player would
        // be.
        var statistics = Popups.GetCurrentPopup()!.m_CanvasGroup.GetComponentsInChildren<Tab>()[1];
        statistics.Group!.Select(statistics);
        Run(0.3);
        Save("viewer-statistics");
        Popups.PopPopup(skipAnimation: true);

        viewer.OnStatsButtonClicked();
        Wait(Popups.WaitUntilPopupAnimationIsCompleted());
        Save("viewer-dates");
        Popups.PopPopup(skipAnimation: true);

        viewer.OnVideoButtonClicked();
        // Pictures at 2.5, 5, 7.5 and 10 after the start, whatever the length of the scene.
        for (var i = 0; i < 4; i++)
        {
            Run(2.5);
            Save($"viewer-making-{i}");
        }
        // The scene may outlast the four pictures, and photographing begins once it is over.
        WaitUntil(() => !viewer.m_JewelViewManager.m_Scenery.m_Making.IsActive);
        Run(1);

        viewer.EnterScreenshotMode();
        Run(1.2);
        Save("viewer-photo");
        viewer.RequestScreenshot();
        Run(0.8);
        Save("viewer-photo-print");
        // The print is closed first and the screenshot mode left after it, the reverse of how they
        // were entered.
        viewer.OnScreenshotClose();
        Run(0.5);
        viewer.ExitScreenshotMode();
        Run(0.8);
        Save("viewer-photo-left");
        Close();
    }

    private void PaintVisit(params int[] ids)
    {
        // The friend is made up, but the jewels are taken from the player's own collection, so the
        // ids must be found there: Find gives null for others.
        var owner = new Profile
        {
            uId = "friend",
            name = "Pearlknot",
            colValue = 142_100,
            stats = new PlayerData.Stats { m_SocialPoints = 1204 },
            visuals = new(),
            favouriteJewels = [.. ids.Select(id => GameUtils.PlayerData.m_Jewels.Find(jewel => jewel.defId == id)!)],
        };
        Menus.ShowOtherPlayerJewels(owner, owner.favouriteJewels, GallerySource.FRIEND);
        // The viewer can be active while the cutscene still plays, so both are checked before the
        // picture.
        WaitUntil(() => Menus.m_ViewerController.m_ViewerHandler.IsActive && !PersistentManagers.Instance.m_GalleryCutsceneManager.IsPlaying);
        Run(1);
        Save("viewer-visit");
        Menus.m_ViewerController.ShowNextJewel();
        Run(2);
        Save("viewer-visit-next");
        Close();
    }

    /// <summary>
    /// The jewel must be in the player's collection. Returns once the opening routine has ended and
    /// the view has had 0.8 to settle.
    /// </summary>
    private void Open(int id)
    {
        var jewel = GameUtils.PlayerData.m_Jewels.Find(jewel => jewel.defId == id)!;
        Wait(Menus.OpenCollectionRoutine(jewel, MenuSection.COLLECTION));
        Run(0.8);
    }

    private void Close()
    {
        Menus.CloseViewer();
        // Opening another jewel before the one on the bench is back would show both.
        WaitUntil(() => !Menus.m_ViewerController.m_ViewerHandler.Active && !Menus.m_ViewerController.IsLoadingJewel);
        Run(1.5);
    }
}
