/*
 * Walks through the collection screens of a running program with a made-up save and writes two
 * sheets. The constructor hands Prepare to MenuPictures, which gives the player the jewels that
 * the later steps count on. PaintSets goes through the section of the sets, then PaintLooks opens
 * one jewel, tries some of its materials and ends with the choice of a featured jewel. They share
 * one host and its menus, so PaintLooks starts from whatever PaintSets leaves.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Sheets;

/// <summary>The sets of jewels as a player sees them who has come some way.</summary>
internal sealed class CollectionSheets : IDisposable
{
    private readonly MenuPictures m_Pictures;

    private CollectionSheets(Paper paper) => m_Pictures = new MenuPictures(paper, Prepare);

    private HeadlessHost Host => m_Pictures.Host;
    private static MenusScreenManager Menus => MenusScreenManager.Instance!;

    public static void Paint(Paper paper)
    {
        using var sheets = new CollectionSheets(paper);
        sheets.PaintSets();
        sheets.PaintLooks();
    }

    public void Dispose() => m_Pictures.Dispose();

    /// <summary>Two sets are finished, one is under way, and there are a few rare jewels.</summary>
    private static void Prepare(PlayerData player)
    {
        (player.m_Level, player.m_RealCustomizationCurrency, player.m_RealMaxCollectionValue) = (44, 60, 40_000);
        player.m_Jewels.Clear();
        // Make takes at most as many steps as the definition has, so 99 means finished; id 11 gets
        // three and stays under way if its definition has more.
        for (var id = 0; id < 12; id++) player.m_Jewels.Add(Make(id, steps: id == 11 ? 3 : 99));
        // Has to come before the rare jewels are added, while the last entry is still the
        // unfinished id 11.
        player.m_CurrentJewel = player.m_Jewels[^1].GetAssetId();
        player.m_SetProgressionStars["0"] = 1;
        // Pairs of definition and number. Number 0 makes an ordinary copy without collectible
        // data, and the number as instance id tells the three copies of 28 apart.
        foreach (var (id, number) in new[] { (28, 0), (28, 17), (28, 231), (29, 17) })
        {
            var jewel = Make(id, steps: 99);
            jewel.instanceId = $"{number}";
            if (number > 0) jewel.collectibleData = new CollectibleData { id = $"{id}-{number}", number = number };
            player.m_Jewels.Add(jewel);
        }
    }

    private static JewelData Make(int id, int steps)
    {
        var definition = GameUtils.DataManager.GetJewelDataDef(id)!.m_JewelDef;
        var jewel = new JewelData { defId = id, steps = [.. definition.m_StepDefs.Select(step => step.m_Id).Take(steps)] };
        // An unfinished jewel leaves here, without a completion date or customization.
        if (steps < definition.m_StepDefs.Count) return jewel;
        // The remainder keeps the day between 1 and 28, so any id gives a valid date: id 27 falls
        // on the 28th, id 28 on the 1st.
        jewel.completionDate = new DateTimeOffset(2025, 3, 1 + id % 28, 12, 0, 0, TimeSpan.Zero);
        // Varies the looks from jewel to jewel: a part has option 1 equipped when id + part
        // divides by three, so jewel 3 has it on parts 0 and 3, and the others have none equipped.
        for (var part = 0; part < definition.m_CustomizationOptionDefs.Count; part++)
            jewel.customization![$"{part}"] = new JewelCustomizationData { unlockedIdx = [0, 1, 2], equippedIdx = (id + part) % 3 == 0 ? 1 : null };
        return jewel;
    }

    private static bool ArePicturesComing()
    {
        var data = GameUtils.DataManager;
        return data.GetAllSets().SelectMany(set => set.m_JewelDataDefs).Any(jewel => jewel.m_JewelPreview.m_SmallImage.m_Loading)
            || GameUtils.PlayerData.m_Jewels.Exists(jewel => data.GetJewelDataDef(jewel.defId)!.m_JewelPreview.GetImage(jewel).m_Loading);
    }

    private void PaintSets()
    {
        Menus.m_SetsController.m_JewelNotificationsHandler.AddPendingNotification(1, 7);
        Menus.SetSection(MenuSection.COLLECTION);
        m_Pictures.Take(0.15);
        // The picture before this may catch images still loading; those after it wait until
        // neither the sets nor the player's own jewels have one on its way.
        m_Pictures.WaitFor(() => !ArePicturesComing());
        m_Pictures.Take(0.5);
        Host.Drag(new Vector2(540, 800), new Vector2(0, 700));
        Host.Tap("Go to the top");
        m_Pictures.Take(1);
        Host.Tap("About the star");
        m_Pictures.Take(1);
        m_Pictures.Managers.m_PopupManager.PopPopup(skipAnimation: true);
        Host.Tap("Exclusive");
        m_Pictures.Take(2);
        Host.Tap("x3");
        m_Pictures.Take(2);
        m_Pictures.Save("collection-sets");
    }

    private void PaintLooks()
    {
        // Prepare adds ids 0 to 11 in order, so index 3 is the finished jewel 3, which has options
        // unlocked to try.
        var jewel = GameUtils.PlayerData.m_Jewels[3];
        var opening = Menus.StartRoutine(Menus.OpenCollectionRoutine(jewel, MenuSection.COLLECTION));
        Host.RunUntil(() => opening.IsDone);
        m_Pictures.Take(1);
        // The buttons are gathered once, before the first tap, so the numbers 4, 5 and 8 refer to
        // the list as it stood then.
        foreach (var (i, button) in Buttons().Index().ToArray())
        {
            if (i is not (4 or 5 or 8)) continue;
            Host.Tap(button);
            m_Pictures.Take(1);
        }
        Host.Tap("Room");
        m_Pictures.Take(1);
        if (Host.Shows("Discard")) Host.Tap("Discard");
        m_Pictures.Take(1);
        // Looks the buttons up afresh, because the taps since the loop may have changed what the
        // viewer holds.
        Host.Tap(Buttons()[1]);
        m_Pictures.Take(1);
        var choose = Host.Root.GetComponentInChildren<MenusScreenManager>()!.Owner.Add(new ChooseJewelHandler());
        var finished = GameUtils.PlayerData.GetFinishedJewels(forceOneJewel: true, addCollectibles: true);
        choose.Setup("FEATURED JEWELRY", "Choose a jewel for this place", finished, _ => { }, [jewel.GetAssetId()], "");
        choose.Show(true);
        m_Pictures.Take(2);
        m_Pictures.Save("collection-looks");

        List<CustomizationMaterialButton> Buttons() =>
            Menus.m_ViewerController.m_ViewerHandler.GetComponentsInChildren<CustomizationMaterialButton>();
    }
}
