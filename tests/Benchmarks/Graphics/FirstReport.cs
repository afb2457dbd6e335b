/*
 * Shows many things of a running level one after the other and prints the longest frame that
 * follows each. Measure goes through praise, popups, the shop, power-ups, pairs of boosters and
 * the win; its local function Watch starts each one and runs 200 frames. The order matters,
 * because whatever an earlier step has shown is no longer new for a later one.
 */
using Starveil.App;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;

namespace Starveil.Benchmarks;

/// <summary>
/// Finds single frames that take too long because something is painted, compiled or loaded when it is first shown. Also reports the processor time,
/// which doesn't depend on other programs on the machine.
/// </summary>
internal static class FirstReport
{
    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    public static void Measure(WindowHost window)
    {
        window.World.Display.FrameRate = 60;
        var feedback = window.World.Root.GetComponentInChildren<GameplayFeedbackHandler>()!;
        foreach (var score in (int[])[4, 6, 8]) Watch($"praise for {score}", () => feedback.ShowReward(score));
        var popups = PersistentManagers.Instance.m_PopupManager;
        foreach (var popup in popups.m_PopupDefs)
        {
            Watch($"{popup.m_PopupType}", () => popups.PushPopup(popup.m_PopupType));
            popups.PopAllPopups();
        }
        var offers = RulesContent.ReadForPlayers(ContentFiles.Folder).m_Offers;
        // Puts all offers from the content into the player's data, so that the shop opens with a
        // full list.
        GameUtils.DataManager.SetAvailablePurchases(offers.ConvertAll(offer => new ShopApi.PurchaseResponse
        {
            id = offer.m_ShopItem.m_Id,
            name = offer.m_NameTID,
            purchaseDef = offer.m_ShopItem,
            priority = offer.m_Priority,
        }));
        Watch("full shop", () => ShopPopupHandler.Open(PopupManager.PopupType.SHOP, "shop_fromMenus"));
        popups.PopAllPopups();
        foreach (var type in Enum.GetValues<PowerUp.POWERUP_TYPE>())
            if (type > 0) Watch($"{type}", () => Gameplay.m_PowerUpsManager.StartRoutine(Gameplay.m_PowerUpsManager.PowerUpSequence(type, 4, 4)));
        foreach (var show in BoosterShow.All)
        {
            // Prepare also runs 60 frames of its own. They come before Watch, so the cost of the
            // new board isn't counted.
            var simulator = BusyReport.Prepare(window, show);
            Watch($"{show}", () => show.Play(simulator));
        }
        Watch("win", Gameplay.m_GameManager.PlayGameFinishedAnimation);

        void Watch(string what, Action start)
        {
            const int frames = 200;
            // The time of this call itself isn't counted, only that of the frames after it.
            start();
            // The three maxima are independent and can come from different frames.
            var (longest, own, all) = (0.0, 0.0, 0.0);
            for (var i = 0; i < frames; i++)
            {
                var (ownBefore, allBefore) = (ProcessorTime.OfThread, ProcessorTime.OfProcess);
                window.RunFrame();
                longest = Math.Max(longest, window.Times.Work.TotalMilliseconds);
                own = Math.Max(own, ProcessorTime.OfThread - ownBefore);
                all = Math.Max(all, ProcessorTime.OfProcess - allBefore);
            }
            Console.WriteLine($"  {what,-24} longest frame {longest,6:F1} ms; processor: {own,6:F1} ms, with all threads {all,6:F1}");
        }
    }
}
