/*
 * Covers how received items are presented: the paged popup, the chest, the flight to the counters,
 * the tags and the floating claims. Presenting and granting are separate, so tests raise the
 * player's balance themselves and then check that the counters hold the old amount until the
 * player collects. Most flows are routines started on the menus. The tests move them on with the
 * host's clock and taps, then compare the items of the visible views by type, id and amount.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Economy;
using Starveil.Home;
using Starveil.Ui;
using static Starveil.Game.Tests.Economy.RewardsScreen;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Game.Tests.Economy;

/// <summary>Everything that the player receives is shown once, in the right order, and flies to the right place.</summary>
public sealed class RewardTests : IDisposable
{
    /// <summary>
    /// The amount of endless lives is in minutes: 30 is half an hour, just as 90 is written as 1h
    /// 30m in the test of the tags.
    /// </summary>
    private static readonly Item Hammer = new(ItemType.GAMEPLAY_POWERUP, 1, 1), HalfAnHour = new(ItemType.INF_LIFES, 0, 30);

    private readonly RewardsScreen m_Screen = new();

    private HeadlessHost Host => m_Screen.Host;
    private HomeScreenController Home => m_Screen.Home;

    public void Dispose() => m_Screen.Dispose();

    /// <summary>
    /// A page holds up to nine rewards, and the rest go on further pages: 20 is split into 9, 9 and
    /// 2.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    [InlineData(4, 4)]
    [InlineData(6, 6)]
    [InlineData(12, 9, 3)]
    [InlineData(20, 9, 9, 2)]
    public void ThePopupShowsEveryRewardPageByPage(int count, params int[] pages)
    {
        // Each item has its own id, so a reward that is repeated, skipped or moved to another page
        // is noticed.
        var items = Enumerable.Range(0, count).Select(i => new Item(ItemType.FRAME, i, 1)).ToList();
        var showing = m_Screen.Menus.StartRoutine(m_Screen.Menus.ShowPendingReward("Title", "Subtitle", items));
        var sizes = new HashSet<float>();
        foreach (var (page, onPage) in pages.Index())
        {
            Host.Advance(2);
            // The sizes of the earlier pages tell where this one starts: the third page of 20
            // skips 9 + 9 = 18 items and takes 2.
            AssertSame(items.Skip(pages.Take(page).Sum()).Take(onPage), m_Screen.ShownRewards());
            var areas = m_Screen.ShownRewards().Select(reward => reward.CanvasArea).ToList();
            Assert.All(areas, area => Assert.DoesNotContain(areas, other => other != area && other.IntersectsWith(area)));
            sizes.Add(areas[0].Width);
            Host.Tap(page < pages.Length - 1 ? EconomyTexts.Next : EconomyTexts.Collect);
        }
        // The views keep one width on all pages, so a last page with two rewards does not show
        // them larger than a full one.
        Assert.Single(sizes);
        Host.RunUntil(() => showing.IsDone, 10);
        Assert.False(m_Screen.Popups.HasAnyPopup());
        // Paging must not take items out of the list that the caller passed in.
        Assert.Equal(count, items.Count);
    }

    [Fact]
    public void TheDailyLoginPopupShowsEachRewardOnceWhenOpenedAgain()
    {
        var week = GameUtils.GameLogic.GetDailyRewards().SelectMany(day => day.m_Items!).ToList();
        // The second round finds views that were left over from the first opening or added twice.
        for (var showing = 0; showing < 2; showing++)
        {
            m_Screen.Popups.PushPopup(PopupManager.PopupType.DAILY_LOGIN, skipAnimation: true);
            AssertSame(week, m_Screen.ShownRewards());
            m_Screen.Popups.PopPopup(skipAnimation: true);
        }
    }

    [Fact]
    public void CountersRiseOnlyAfterTheRewardsAreCollected()
    {
        var items = new List<Item> { Coins(100), Hammer, new(ItemType.CURRENCY, (int)Currency.MOVES, 3), Coins(60) };
        var before = items.ToList();
        // The coins are granted before they are shown, 100 + 60 = 160. From here on the data says
        // 1160 while the counter has to stay at 1000.
        Player.m_RealSoftCurrency += 160;
        // The reward has to wait until this one is open.
        m_Screen.Popups.PushPopup(PopupManager.PopupType.ABOUT);
        var showing = m_Screen.Menus.StartRoutine(m_Screen.Menus.ShowPendingReward("Title", "", items));
        // Looks at the counter after each step, not just at the end, so that even a short early
        // rise is caught.
        for (var frame = 0; frame < 60; frame++)
        {
            Host.RunFrames();
            Assert.Equal(1000, Home.m_GoldTracker.GetAmount());
        }
        // Both amounts of coins are merged into one reward, which comes after the hammer, and the
        // moves are left out.
        AssertSame([Hammer, Coins(160)], m_Screen.ShownRewards());
        // Merging and sorting work on a copy, so the caller's list still has its four items.
        Assert.Equal(before, items);

        Host.Tap(EconomyTexts.Collect);
        var shown = new List<int>();
        // The condition is evaluated again and again until the routine ends, so it also serves to
        // record the counter while it rises.
        Host.RunUntil(() =>
        {
            shown.Add(Home.m_GoldTracker.GetAmount());
            return showing.IsDone;
        });
        Assert.Equal((1000, 1160), (shown[0], shown[^1]));
        // Equal to its sorted self means that the counter did not drop at any point on its way up.
        Assert.Equal(shown.Order(), shown);

        // Moves are not shown, so nothing is left to present and the routine ends at once without
        // a popup.
        Assert.True(m_Screen.Menus.StartRoutine(m_Screen.Menus.ShowPendingReward("Title", "", [items[2]])).IsDone);
    }

    [Fact]
    public void WealthRisesOnlyAfterItsRewardIsCollected()
    {
        Player.m_RealCollectionValue = 500;
        // Gives the counter time to take over 500. Without this there would be no old value to
        // hold back.
        Host.Advance(1);
        Player.m_RealCollectionValue = 800;
        var showing = m_Screen.Menus.StartRoutine(m_Screen.Menus.ShowPendingReward("Title", "", [new(ItemType.CURRENCY, (int)Currency.WEALTH, 300)]));
        Host.Advance(1);
        Assert.Equal("$500", Home.m_CollectionValueTracker.ShownText);
        Host.Tap(EconomyTexts.Collect);
        Host.Advance(0.5);
        // Just after the tap, the old total and the flying 300 are visible together. The total
        // becomes 800 after the flight.
        Assert.True(Host.Shows("$500") && Host.Shows("$300"));
        Host.RunUntil(() => showing.IsDone);
        Host.Advance(2);
        Assert.Equal("$800", Home.m_CollectionValueTracker.ShownText);
    }

    [Fact]
    public void RewardsFlyAwayInOrderWithOneCallbackAtTheEnd()
    {
        var told = 0;
        Item[] items = [Hammer, Coins(20), HalfAnHour, new(ItemType.CURRENCY, (int)Currency.HARD, 2)];
        var views = Array.ConvertAll(items, Show);
        m_Screen.Menus.HandleFlyingRewards(views, () => told++);
        var gone = new List<Item>();
        // The condition notes each view in the moment it is destroyed, which gives the order of
        // arrival. It does so before looking at the callback, so the last reward is counted as
        // well.
        Host.RunUntil(() =>
        {
            gone.AddRange(views.Where(view => view.IsDestroyed && !gone.Contains(view.m_Item!)).Select(view => view.m_Item!));
            return told > 0;
        }, 2);
        Assert.Equal(items, gone);

        // When the menus close, rewards that are still flying disappear.
        var left = Array.ConvertAll(items, Show);
        m_Screen.Menus.HandleFlyingRewards(left, () => told++);
        Host.Advance(0.3);
        // Switching off the scene 0.3 seconds into the flight must still destroy the views, but an
        // interrupted flight does not report its end, so the callback count stays at 1.
        m_Screen.Scene.Active = false;
        Host.Advance(3);
        Assert.All(left, view => Assert.True(view.IsDestroyed));
        Assert.Equal(1, told);
    }

    [Fact]
    public void TheChestOpensAndClosesOnATapButNotDuringItsAnimation()
    {
        var events = new List<string>();
        var chest = m_Screen.Menus.m_ChestController;
        Player.m_RealSoftCurrency += 65;
        chest.SpawnChest("Title", "", fromJewelCompletion: false, new Vector2(540, 900), [Coins(50), Hammer, HalfAnHour, Coins(15)],
            () => events.Add("closed"), () => events.Add("collected"));
        // This tap comes while the chest is still appearing and must be ignored: three seconds
        // later the chest is still waiting to be opened.
        Host.Tap("Chest");
        Host.Advance(3);
        Assert.True(Host.Shows(LocalizedTexts.TapToOpen));
        Host.Tap("Chest");
        // Ten taps within the second of the opening. If one of them counted, the chest would close
        // before the rewards could be seen.
        for (var time = 0; time < 10; time++)
        {
            Host.Advance(0.1);
            Host.Tap("Chest");
        }
        Assert.True(chest.InProgress());
        Host.RunUntil(() => !chest.InProgress(), 2);
        Host.Advance(1);
        Assert.True(Host.Shows(LocalizedTexts.TapToContinue));
        // The chest merges the coins as the popup does: 50 + 15 = 65.
        AssertSame([Hammer, Coins(65), HalfAnHour], chest.GetComponentsInChildren<RewardHandler>());
        Assert.Equal((1000, 0), (Home.m_GoldTracker.GetAmount(), events.Count));

        Host.Tap("Chest");
        // Closing comes first and collecting second. Callers can rely on that order.
        Host.RunUntil(() => events.Count == 2, 3);
        Assert.Equal(["closed", "collected"], events);
        Host.Advance(3);
        Assert.Equal((1065, false), (Home.m_GoldTracker.GetAmount(), chest.IsActive));
    }

    /// <summary>
    /// The step is the angle in degrees between neighbours on the upper arc. Two points on a circle
    /// of radius 500 are 2 * 500 * sin(step / 2) apart, so 21.25 degrees give about 184 and 32.5
    /// degrees about 280. A single reward has no neighbour.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(5, 21.25)]
    [InlineData(6, 32.5)]
    [InlineData(8, 21.25)]
    public void TheChestHoldsItsRewardsUpInArcs(int count, double step)
    {
        var places = ChestController.GetRewardPlaces(count);
        Assert.Equal(count, places.Length);
        Assert.InRange(places.Average(place => place.X), 539.9f, 540.1f);
        // Y grows downwards, so the places within 200 of the smallest Y form the upper arc. With
        // more than five rewards its centre moves up from 1180 to 930.
        var upper = places.Where(place => place.Y < places.Min(other => other.Y) + 200).ToList();
        var centre = new Vector2(540, count > 5 ? 930 : 1180);
        Assert.All(upper, place => Assert.InRange(Vector2.Distance(place, centre), 499.9f, 500.1f));
        if (count > 1) Assert.Equal(2 * 500 * Math.Sin(step * Math.PI / 360), Vector2.Distance(upper[0], upper[1]), 1.0);
    }

    [Fact]
    public void ADailyTaskWithSeveralRewardsOpensAChest()
    {
        var menus = m_Screen.Menus;
        PurchaseDef one = new() { m_Items = [Hammer] }, several = new() { m_Items = [Coins(5), Hammer] };
        // Two rewards of one item each are shown in the popup. As soon as one of them has several
        // items, as below, the chest is used.
        var showing = menus.StartRoutine(menus.TryShowDailyQuestsRewards([one, one]));
        Host.Advance(1);
        Assert.True(Host.Shows(EconomyTexts.Collect));
        Host.Tap(EconomyTexts.Collect);
        Host.RunUntil(() => showing.IsDone);
        menus.StartRoutine(menus.TryShowDailyQuestsRewards([one, several]));
        Assert.True(menus.m_ChestController.InProgress());
    }

    /// <summary>
    /// Endless items carry minutes and get the icon. Hiding the duration empties the tag of the
    /// lives, but leaves the sign for endless on a booster. A jewel is marked as new instead of
    /// being counted, and a gallery slot has no tag.
    /// </summary>
    [Theory]
    [InlineData(ItemType.GAMEPLAY_BOOSTER, 2, 1, false, "x1", false)]
    [InlineData(ItemType.CURRENCY, 1, 1500, false, "1,500", false)]
    [InlineData(ItemType.INF_LIFES, 0, 90, false, "1h 30m", true)]
    [InlineData(ItemType.INF_LIFES, 0, 90, true, "", true)]
    [InlineData(ItemType.INF_GAMEPLAY_BOOSTER, 2, 30, true, "∞", true)]
    [InlineData(ItemType.JEWEL, 21, 1, false, "NEW", false)]
    [InlineData(ItemType.GALLERY_SLOT, 0, 1, false, "", false)]
    public void TheTagOfARewardShowsItsAmountOrDuration(ItemType type, int id, int amount, bool hideDuration, string text, bool isEndless)
    {
        using var log = new ErrorLog();     // nobody takes photos of jewels here
        var view = m_Screen.Scene.Add(new RewardHandler(150));
        view.Setup(new Item(type, id, amount), hideDuration);
        Assert.Equal((text, isEndless), (view.m_TextAmount, view.m_InfiniteIcon));
    }

    [Fact]
    public void ABundleListsItsContentsAndAnEventRewardShowsItsPoints()
    {
        var view = m_Screen.Scene.Add(new RewardHandler(150) { m_HideTagIfOnlyOneItem = true, Anchors = Anchors.Middle });
        view.SetupBundle([Coins(600), new Item(ItemType.GAMEPLAY_BOOSTER, 2, 3)], bundleImageIndex: 99);
        Assert.Equal("", view.m_TextAmount);
        // The contents of a bundle are listed when the pointer rests on it, so the view needs a
        // place on the canvas and some time.
        Host.MovePointer(view.CanvasPosition);
        Host.Advance(0.5);
        Assert.Contains("600", Host.Describe());

        Player.m_SubscribedGenericEvents["a"] = new GenericEvent { m_Def = new() { m_TemplateId = "none" } };
        view.Setup("a", EVENT_TYPE.SOLO_PROGRESSION, 1500);
        Assert.Equal("1500", view.m_TextAmount);
        // The player is not subscribed to event b, so the view keeps the tag of the call before.
        view.Setup("b", EVENT_TYPE.SOLO_PROGRESSION, 7);
        Assert.Equal("1500", view.m_TextAmount);
        view.SetupCurrencyView(null, 1);
        Assert.Equal("", view.m_TextAmount);
    }

    [Fact]
    public void AnUnknownRewardShowsTheDefaultPictureWithoutText()
    {
        using var log = new ErrorLog();
        var present = GameUtils.DataManager.GetGenericAssets()!.m_DefaultRewardImage;
        // The first case is an unknown type, the others are known types with an unknown id. The
        // amount of 5 must not show up in any of them.
        foreach (var (type, id) in new[] { (99, 1), ((int)ItemType.AVATAR, 9999),
            ((int)ItemType.CURRENCY, 77), ((int)ItemType.GAMEPLAY_BOOSTER, 77) })
        {
            var view = Show(new Item((ItemType)type, id, 5));
            Assert.Same(present, view.m_ImageReward);
            Assert.Equal("", view.m_TextAmount);
        }
    }

    [Fact]
    public void AOneTimeRewardIsShownAndGrantedOnlyOnce()
    {
        Assert.True(GameUtils.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3));
        Host.Advance(1);
        Assert.True(Host.Shows("Third time unlucky"));
        Assert.NotEmpty(m_Screen.ShownRewards());
        // The first claim set the flag, so the second returns false.
        Assert.False(GameUtils.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3));
    }

    [Fact]
    public void SeveralClaimedRewardsCanFloatAtTheSameTime()
    {
        for (var claim = 0; claim < 3; claim++) GameUtils.PlayClaimFloatingAnimation(new Vector2(300 + claim * 100, 900), null, $"x{claim}");
        Host.Advance(0.2);
        Assert.True(Host.Shows("x0") && Host.Shows("x1") && Host.Shows("x2"));
        Host.Advance(2);
        GameUtils.PlayClaimFloatingAnimation(new Vector2(300, 900), null, "x3");
        // The fourth claim comes after the first three have ended and takes over one of their
        // views, so there are still three in the tree.
        Assert.Equal(3, Host.Root.GetComponentsInChildren<AnimatedFloatingReward>().Count());
    }

    /// <summary>
    /// Compares by content and position, because merged rewards are new items that did not exist in
    /// the caller's list.
    /// </summary>
    private static void AssertSame(IEnumerable<Item> items, IEnumerable<RewardHandler> views) =>
        Assert.Equal(items.Select(Describe), views.Select(view => Describe(view.m_Item!)));

    private static (ItemType, int, int) Describe(Item item) => (item.m_ItemType, item.m_ItemId, item.m_Amount);

    private RewardHandler Show(Item item)
    {
        var view = m_Screen.Scene.Add(new RewardHandler(150));
        view.Setup(item);
        return view;
    }
}
