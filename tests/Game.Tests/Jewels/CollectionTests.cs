/*
 * Walks through the collection section as a player would: opening it, looking at new jewels,
 * tapping missing ones, unfolding copies and claiming a star. Bench supplies the app and finishes
 * jewels by changing the player's data directly. Open then enters the section again so that it
 * shows them, while OnJewelMinted tells an open section about a change. Checks go by the texts on
 * the screen, the slots and the open popup.
 */
using Starveil.App;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Game.Tests.Jewels;

/// <summary>The sets of jewels with what a player owns of them.</summary>
public sealed class CollectionTests : IDisposable
{
    private readonly Bench m_Bench = new(diamonds: 5);

    private HeadlessHost Host => m_Bench.Host;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    /// <summary>
    /// Looked up at each use, because the menus belong to the stage of the current test.
    /// </summary>
    private static SetsController Sets => Menus.m_SetsController;

    public void Dispose() => m_Bench.Dispose();

    [Fact]
    public void TheCollectionOpensWhenTheFirstJewelIsFinished()
    {
        // Below level 4 the section sends the player to play. From level 4 it offers to craft,
        // until a first jewel is finished.
        m_Bench.Player.m_Level = 3;
        Open();
        Assert.True(Host.Shows("Play") && !Host.Shows("Essential"));
        Menus.SetSection(MenuSection.HOME, force: true);

        m_Bench.Player.m_Level = 4;
        Open();
        Host.Tap("Craft");
        Host.Advance(2);
        Assert.Equal(PopupType.UPGRADE_JEWEL, m_Bench.OpenPopup);
        m_Bench.Managers.m_PopupManager.PopPopup(skipAnimation: true);

        m_Bench.Finish(0);
        Open();
        Assert.True(Host.Shows("Essential") && Host.Shows("Lantern Steps"));
    }

    [Fact]
    public void ANewJewelIsMarkedUntilItIsLookedAt()
    {
        m_Bench.Finish(0);
        m_Bench.Finish(1);
        // Only jewel 1 gets a mark, although both are finished. The mark must show at three
        // places: the button in the bottom bar, the tab of its set and its slot.
        Sets.m_JewelNotificationsHandler.AddPendingNotification(0, 1);
        Menus.m_HomeScreenController.SetupHomeMenusButtons();
        Assert.True(IsMarked(Menus.m_BottomHomeBar.m_Buttons.First(button => button.m_Section == MenuSection.COLLECTION)));
        Open();
        Assert.True(IsMarked(Host["Essential"]) && !IsMarked(Host["Exclusive"]));

        Host.Tap(Slot(1));
        // The viewer does not open at once, so wait for it rather than for a fixed time.
        Host.RunUntil(() => Menus.m_ViewerController.m_ViewerHandler.Active);
        Host.Advance(1);
        Assert.Equal(1, Menus.m_ViewerController.m_ViewerHandler.GetJewelData()!.defId);
        Menus.CloseViewer();
        Host.RunUntil(() => !Menus.m_ViewerController.m_ViewerHandler.Active);
        Host.Advance(1);
        // The new handler shares no fields with the one in Sets, so it shows that the notification
        // is also gone from where it is stored.
        Assert.False(IsMarked(Slot(1)) || IsMarked(Host["Essential"]) || new JewelNotificationsHandler().HasAnyPendingNotification());
    }

    [Fact]
    public void TappingAMissingJewelShowsHowToGetIt()
    {
        m_Bench.Finish(0);
        m_Bench.Player.m_Jewels.Add(new JewelData { defId = 1, steps = [0] });
        // The jewel just added, with one step done, becomes the current one. Tapping it must lead
        // to crafting at the end of the test.
        m_Bench.Player.m_CurrentJewel = m_Bench.Player.m_Jewels[^1].GetAssetId();
        (m_Bench.Player.m_Level, m_Bench.Player.m_RealHardCurrency) = (29, 9);
        GameUtils.DataManager.SetURLs(new Dictionary<string, string> { [$"{UrlId.VELK_SHOP_PRODUCT}"] = "https://market/{0}" });
        Open();
        Tap(2, "Opens at level 7");
        Host.Tap("Exclusive");
        // The answer is the same at levels 29 and 30, but the browser opens only at 30. The
        // placeholder {0} of the address becomes jewel_32.
        Tap(32, "Waiting at the marketplace");
        Assert.Empty(Host.Desktop.Browsed);
        m_Bench.Player.m_Level = 30;
        Tap(32, "Waiting at the marketplace");
        Assert.Equal(["https://market/jewel_32?clickAmount=0"], Host.Desktop.Browsed.Select(address => $"{address}"));

        Host.Tap("Essential");
        Host.Tap(Slot(1));
        Host.Advance(2);
        Assert.Equal(PopupType.UPGRADE_JEWEL, m_Bench.OpenPopup);

        void Tap(int jewel, string answer)
        {
            Host.Tap(Slot(jewel));
            // The answer must be there after 0.3 seconds. The 3 seconds after the check let it
            // vanish, so that the next tap, which can expect the same text, does not find the old
            // one.
            Host.Advance(0.3);
            Assert.True(Host.Shows(answer), Host.Describe());
            Host.Advance(3);
        }
    }

    [Fact]
    public void AStackOfCopiesIsUpdatedWhenAJewelIsRemoved()
    {
        m_Bench.Finish(0);
        // Copies share the id 28 and differ in their instance, so they lie in one slot marked
        // "x3".
        var copies = new[] { "1", "2", "3" }.Select(copy => m_Bench.Finish(28, copy)).ToArray();
        copies[2].collectibleData = new CollectibleData { id = "c", number = 17 };
        Open();
        Host.Tap("Exclusive");
        Host.Tap("x3");
        Host.Advance(0.5);
        Assert.True(Host.Shows("#17") && Host.Shows("Back") && !Host.Shows("Exclusive"));

        // The stack is open while a copy goes. The view must fall back to the tabs and count two
        // copies, without a frame in between.
        m_Bench.Player.m_Jewels.Remove(copies[0]);
        Sets.OnJewelMinted();
        Assert.True(Host.Shows("x2") && Host.Shows("Exclusive"));
        Host.Tap("x2");
        Host.Tap("Back");
        // Back closes the stack but does not leave the section.
        Assert.True(Host.Shows("x2") && Menus.m_CurrentSection == MenuSection.COLLECTION);

        // Without copies the slot remains, but it answers like that of a missing jewel.
        m_Bench.Player.m_Jewels.RemoveAll(jewel => jewel.defId == 28);
        Sets.OnJewelMinted();
        Host.Tap(Slot(28));
        Host.Advance(0.3);
        Assert.True(Host.Shows("Not in your collection yet"), Host.Describe());
    }

    [Fact]
    public void TheRewardForACollectionStarIsPaidOnce()
    {
        // Jewels 0 to 4 are the whole first set, hence "5/5" and one star.
        for (var id = 0; id < 5; id++) m_Bench.Finish(id);
        Open();
        Host.Tap("About the star");
        Host.Advance(1);
        Assert.True(Host.Shows("5/5"));
        m_Bench.Managers.m_PopupManager.PopPopup(skipAnimation: true);

        var rewards = GameUtils.DataManager.GetJewelSetData(0)!.m_SetCompletionData[0].m_Rewards
            .SelectMany(reward => reward.m_ShopItem.m_Items!).ToArray();
        var before = m_Bench.Player.GetCurrentHardCurrency();
        Host.Tap("Claim");
        Host.Advance(2);
        Assert.Equal(PopupType.GENERIC_REWARDS, m_Bench.OpenPopup);
        var popup = m_Bench.Managers.m_PopupManager.GetCurrentPopup()!;
        // Items of the same kind are merged before they are shown, so the popup has one entry for
        // each merged item and not for each reward.
        Assert.Equal(GameUtils.MergeItems(rewards).Count, popup.Owner.GetComponentsInChildren<RewardHandler>().Count);
        Assert.Equal(1, m_Bench.Player.GetSetProgressionStars(0));
        m_Bench.Managers.m_PopupManager.PopPopup(skipAnimation: true);
        Assert.False(Host.Shows("Claim"));
        // Holds whether or not the reward contains diamonds.
        Assert.True(m_Bench.Player.GetCurrentHardCurrency() >= before);
    }

    /// <summary>
    /// A badge can be present but hidden, so only an active one counts.
    /// </summary>
    private static bool IsMarked(Element element) => element.GetComponentsInChildren<Badge>().Exists(badge => badge.Active);

    /// <summary>
    /// Find gives null if no slot has the jewel, and the test then fails where the slot is used.
    /// </summary>
    private static SetProgressionJewelSlotView Slot(int jewel) =>
        Sets.GetComponentsInChildren<SetProgressionJewelSlotView>().Find(slot => slot.CheckJewel(jewel))!;

    private void Open()
    {
        // Forced, because the section can already be open and must be built again from the changed
        // data.
        Menus.SetSection(MenuSection.COLLECTION, force: true);
        Host.Advance(0.2);
    }
}
