/*
 * Plays the reward scenes of the menus and photographs them at chosen moments, one sheet for each
 * scene. Paint runs the scenes in a fixed order on one MenuPictures, so they share a player, a
 * clock and the open menus, and each scene inherits what the one before left behind. A scene
 * starts an animation without waiting for it, then alternates between letting time pass and taking
 * a picture. Pauses at the end of a round give the animations time to finish before the next.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Game.Tests;
using Starveil.Menus;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Sheets;

/// <summary>Counters, flights, the popup of rewards and the chest, moment by moment, as they come in the game.</summary>
internal sealed class RewardSheets : IDisposable
{
    /// <summary>
    /// The long list serves two scenes: the popup shows all 17 items, and the chest takes the first
    /// eight. A change of order at the front therefore changes the chest sheet too.
    /// </summary>
    private static readonly Item[] Many =
    [
        new(ItemType.GAMEPLAY_POWERUP, 1, 2), new(ItemType.GAMEPLAY_POWERUP, 2, 2), Coins(550), new(ItemType.CURRENCY, (int)Currency.HARD, 3),
        Lustre(130), new(ItemType.GAMEPLAY_BOOSTER, 2, 2), new(ItemType.GAMEPLAY_BOOSTER, 3, 1), new(ItemType.GAMEPLAY_BOOSTER, 4, 1),
        new(ItemType.INF_GAMEPLAY_BOOSTER, 3, 30), new(ItemType.INF_LIFES, 0, 60), new(ItemType.JEWEL, 21, 1), new(ItemType.FRAME, 5, 1),
        new(ItemType.AVATAR, 12, 1), new(ItemType.SKYBOX, 12, 1), new(ItemType.THEME, 2, 1), new(ItemType.GALLERY_SLOT, 0, 1),
        new((ItemType)99, 7, 1),
    ];

    private readonly MenuPictures m_Pictures;

    private RewardSheets(Paper paper) => m_Pictures = new MenuPictures(paper, player =>
        (player.m_Level, player.m_RealSoftCurrency, player.m_RealHardCurrency, player.m_RealCustomizationCurrency) = (9, 4350, 18, 260));

    private HeadlessHost Host => m_Pictures.Host;
    private PersistentManagers Managers => m_Pictures.Managers;
    private static MenusScreenManager Menus => MenusScreenManager.Instance!;

    public static void Paint(Paper paper)
    {
        using var sheets = new RewardSheets(paper);
        sheets.PaintCounters();
        sheets.PaintPopup();
        sheets.PaintChest();
        sheets.PaintFlights();
        sheets.PaintTasks();
        sheets.PaintTracks();
    }

    public void Dispose() => m_Pictures.Dispose();

    private static Item Coins(int amount) => new(ItemType.CURRENCY, (int)Currency.SOFT, amount);
    private static Item Lustre(int amount) => new(ItemType.CURRENCY, (int)Currency.CUSTOMIZATION, amount);

    private void PaintCounters()
    {
        // The counters stand on a canvas of their own with its own ground, which is destroyed at
        // the end so that it does not appear in later sheets.
        var canvas = Host.Root.Add(new Canvas { Name = "Counters", Order = 2000, Children = [new Artwork(ground => ground.Quiet())] });
        var player = GameUtils.PlayerData;
        var column = canvas.Add(new Column { Margin = new Edges(36, 80), AlignY = Align.START, Gap = 36 });
        var counters = new Row { Gap = 36, Justify = Justify.CENTER };
        foreach (var currency in new[] { Currency.SOFT, Currency.HARD, Currency.CUSTOMIZATION, Currency.AI_TICKETS })
            counters.Add(new CurrencyTracker(currency) { CanAdd = currency != Currency.CUSTOMIZATION, Width = 220 });
        column.Add(counters);
        // The states build on each other, since each changes the same player: after the fourth,
        // five tries have been taken away in two steps. The first changes nothing and shows the
        // start.
        Action[] states =
        [
            () => { },
            () => player.AddTries(-2),
            () => player.m_StoredTries["friend"] = "",
            () => player.AddTries(-3),
            () => player.AddLifesInfTime(130),
            () => player.m_AccountBuffs.Add(new PlayerData.AccountBuff { m_BuffId = PlayerData.ACCOUNT_BUFFS.INF_LIFES }),
        ];
        var lives = column.Add(new LivesTracker { AlignX = Align.CENTER, m_ShowExclamationIsLivesAvaliable = true });
        var value = new CollectionValueTracker(isLarge: true) { m_HandleManually = true };
        // Starts at 0 without animation, so that the steps to 990 and 1600 below have a known
        // beginning.
        value.SetValue(0, animate: false);
        column.Children = [value, new CollectionValueTracker()];
        foreach (var state in states)
        {
            state();
            m_Pictures.Take(1.5);
        }
        // Takes back the buff of the last state, which would otherwise stay with the player
        // through the later scenes.
        player.m_AccountBuffs.Clear();
        value.SetValue(990, animate: true);
        m_Pictures.Take(0.5);
        value.SetValue(1600, animate: true);
        m_Pictures.Take(1);
        canvas.Destroy();
        m_Pictures.Save("reward-counters");
    }

    private void PaintPopup()
    {
        Show("Third time unlucky", "Take this. Aim it at whatever annoyed you.", new Item(ItemType.GAMEPLAY_BOOSTER, 3, 1));
        Show("The cupboard is bare", "Ondine has put something on your bench.",
            new(ItemType.GAMEPLAY_POWERUP, 1, 1), Coins(100), new(ItemType.INF_LIFES, 0, 30));
        Show("Season of Rain", "Straight from the stairs to your bench", Many);
        m_Pictures.Save("reward-popups");

        void Show(string title, string subtitle, params Item[] items)
        {
            // The routine is started but not awaited, because the pictures must be taken while it
            // runs.
            Menus.StartRoutine(Menus.ShowPendingReward(title, subtitle, items));
            Host.Advance(0.4);
            // The length tells the long list from the two short ones, so a short list must not
            // grow to 17 items. It gets an extra picture after 0.4 seconds, while its items are
            // still arriving.
            if (items.Length == Many.Length) m_Pictures.Take();
            m_Pictures.Take(2);
            // Turns the pages until no button for the next one is found, so the number of pictures
            // follows from the number of pages. Collect is tapped after that.
            while (Host.Find<Button>(EconomyTexts.Next) is { } next)
            {
                Host.Tap(next);
                m_Pictures.Take(2);
            }
            Host.Tap(EconomyTexts.Collect);
            // The pauses add up: these pictures show 0.3, 0.7, 1.1 and 1.5 seconds after the tap.
            foreach (var pause in new[] { 0.3, 0.4, 0.4, 0.4 }) m_Pictures.Take(pause);
            Host.Advance(5);
        }
    }

    private void PaintChest()
    {
        Item[] items = [Coins(65), new(ItemType.CURRENCY, (int)Currency.HARD, 3), Lustre(65), new(ItemType.FRAME, 4, 1)];
        // Each round gives two pictures before the first tap, four after it and three after the
        // second. Two rounds make 18, three full rows of six.
        foreach (var rewards in new[] { items, Many[..8] })
        {
            Menus.m_ChestController.SpawnChest("Your jewel is finished", "Ondine has packed you something", false, new Vector2(540, 900), rewards);
            foreach (var pause in new[] { 0.3, 1.2 }) m_Pictures.Take(pause);
            Host.Tap("Chest");
            foreach (var pause in new[] { 0.15, 0.15, 0.5, 3.5 }) m_Pictures.Take(pause);
            Host.Tap("Chest");
            foreach (var pause in new[] { 0.3, 0.5, 0.5 }) m_Pictures.Take(pause);
            Host.Advance(4);
        }
        m_Pictures.Save("reward-chest");
    }

    private void PaintFlights()
    {
        var home = Menus.m_HomeScreenController;
        // Both flights start at the same moment, so that the pictures show them together, from 0.2
        // to 1.45 seconds after the start.
        home.StartRoutine(home.WinCoins(100));
        home.StartRoutine(home.WinCustomizationCurrency(40));
        foreach (var pause in new[] { 0.2, 0.25, 0.25, 0.25, 0.5 }) m_Pictures.Take(pause);
        // These two begin while the clock stands at 1.45 seconds, and their pictures follow 0.12,
        // 0.52 and 1.07 seconds later.
        Menus.PlayClaimFloatingAnimation(new Vector2(300, 900), ItemPictures.Bundles[0], "x2");
        Menus.m_FullscreenWealthAnimHandler.Play(1000);
        foreach (var pause in new[] { 0.12, 0.4, 0.55 }) m_Pictures.Take(pause);
        m_Pictures.Save("reward-flights");
    }

    private void PaintTasks()
    {
        // The level is set before the check for new quests, so that the check sees level 30. The
        // entry DAILY is read after it.
        GameUtils.PlayerData.m_Level = 30;
        GameUtils.GameLogic.CheckNewDailyQuests();
        var progress = GameUtils.PlayerData.m_UserQuests["DAILY"];
        progress.m_CurrentPoints = 30;
        // The second task gets 5000 and the others 2, so the first two pictures show tasks at
        // different stages; the third shows them all at 5000.
        foreach (var (i, task) in progress.m_Quests!.m_QStates.Index()) task.m_CurrentValue = i == 1 ? 5000 : 2;
        Show("English");
        Show("Deutsch");
        foreach (var task in progress.m_Quests!.m_QStates) task.m_CurrentValue = 5000;
        Show("English");
        m_Pictures.Save("reward-tasks");

        void Show(string language)
        {
            // English selects language 0 and any other name language 1. The last call uses
            // English, which leaves that language set for the tracks.
            Localization.CurrentLanguage = language == "English" ? 0 : 1;
            Managers.m_PopupManager.PushPopup(PopupManager.PopupType.DAILY_QUESTS_POPUP);
            m_Pictures.Take(1);
            // Closed after each picture, so that the popup is pushed anew in the next language.
            Managers.m_PopupManager.PopPopup(skipAnimation: true);
        }
    }

    private void PaintTracks()
    {
        var player = GameUtils.PlayerData;
        // The values lie well above the last claimed rewards, 128,450 against 95,000 and 372
        // against 200. Some slot in between must be claimable, because the loop below looks for
        // one and taps it.
        player.m_RealCollectionValue = 128_450;
        (player.m_LastWealthRewardClaimed, player.m_Stats.m_SocialPoints, player.m_LastSocialPointsRewardClaimed) = (95_000, 372, 200);
        var friends = new List<Profile>();
        GameUtils.AddBuiltInFriends(friends);
        GameUtils.AddSampleFriends(friends);
        // The friends are set before the first popup opens, so that it can already find them.
        Managers.m_GameCachesManager.m_FriendsManager.Set(friends);
        foreach (var type in new[] { PopupProgressionHandler.ProgressionType.WEALTH, PopupProgressionHandler.ProgressionType.SOCIAL_POINTS })
        {
            PopupProgressionHandler.Open(type);
            m_Pictures.Take(1);
            var slots = Managers.m_PopupManager.GetCurrentPopup()!.Owner.GetComponentsInChildren<ProgressionSlotHandler>();
            Host.Tap(slots.Find(slot => slot.Progress == ProgressionSlotHandler.ProgressionSlotState.CLAIMABLE)!);
            m_Pictures.Take(1);
            // Closes everything, including whatever the claim may have opened on top.
            Managers.m_PopupManager.PopAllPopups();
            Host.Advance(1);
        }
        PopupWealthIncreasedHandler.Test();
        m_Pictures.Take(1);
        Managers.m_PopupManager.PopAllPopups();
        Host.Advance(1);
        // Nothing closes this popup, as it is the last picture of the last scene. A scene added
        // after it would have to close it first.
        Managers.StartRoutine(Managers.m_PopupManager.Show(PopupManager.PopupType.WELCOME_WEALTH, popup =>
            popup.GetComponent<PopupWelcomeWealthHandler>()!.SetupDebugTest()));
        m_Pictures.Take(1);
        // Two pictures for each of the two tracks and one for each popup after them fill one row
        // of six.
        m_Pictures.Save("reward-tracks");
    }
}
