/*
 * Puts a nearly finished jewel back on the bench, crafts its last two steps through the real
 * buttons and saves pictures of the making and the worth. For each id, the static Paint builds an
 * instance whose base class receives PutOnBench as the change to the player, and the instance's
 * own Paint then drives the menus. Waiting first for the making and then for the worth keeps the
 * pictures in step with the scenery.
 */
using Starveil.Economy;
using Starveil.Jewels;

namespace Starveil.Sheets;

/// <summary>The last two steps of a jewel on the bench, and what follows when it is finished, in the real program.</summary>
internal sealed class BenchSheets : ProgramSheets
{
    private readonly int m_Id;

    private BenchSheets(string folder, int id) : base(folder, change: player => PutOnBench(player, id)) => m_Id = id;

    public static void Paint(string folder, int[] ids)
    {
        foreach (var id in ids.Length > 0 ? ids : [18])
        {
            using var sheets = new BenchSheets(folder, id);
            sheets.Paint();
        }
    }

    private static void PutOnBench(PlayerData player, int id)
    {
        player.m_RealHardCurrency = 20;
        player.m_Jewels.RemoveAll(jewel => jewel.defId > id);
        var jewel = player.m_Jewels.Find(jewel => jewel.defId == id)!;
        jewel.completionDate = null;
        // Leaves two steps for the loop in Paint to craft. The jewel must be in the save with at
        // least two steps, or the change throws.
        jewel.steps.RemoveRange(jewel.steps.Count - 2, 2);
    }

    private void Paint()
    {
        Picture("home");
        Menus.m_ViewerController.OnCraftButtonClicked(fromGallery: false);
        Run(2);
        Picture("tags");
        for (var step = 0; step < 2; step++)
        {
            Popups.GetCurrentPopup()!.m_CanvasGroup.GetComponentsInChildren<Button>().First(button => button.Name == "Craft").Click();
            WaitUntil(() => Menus.m_ViewerController.m_JewelViewManager.m_Scenery.m_Making.IsActive);
            for (var moment = 0; moment < 4; moment++)
            {
                Run(0.75);
                Picture($"step-{step}-{moment}");
            }
            WaitUntil(() => Menus.m_ViewerController.m_JewelViewManager.m_Scenery.m_Worth.IsActive);
            Run(0.7);
            Picture($"step-{step}-worth");
            Run(3);
        }
        Picture("finished");
    }

    private void Picture(string name) => Save($"bench-{m_Id}-{name}");
}
