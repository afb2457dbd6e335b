/*
 * Checks what the home screen offers in different states of the player: its main button, the
 * counters at the top and the moment when crafting opens by itself. Each test builds its own
 * HomeStage and changes the player's data directly. Where jewels change, JewelsManager.Reset has
 * to follow, so that the manager and the button take in the new state.
 */
using Starveil.Events;
using Starveil.Home;
using Starveil.Menus;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Home;

public sealed class HomeScreenTests
{
    /// <summary>
    /// The tests filter this list by what the host finds. Comparing the result with a single name
    /// shows both that this button is there and that the other four are not.
    /// </summary>
    private static readonly string[] MainButtons = ["Craft", "NextJewel", "NewChapter", "ChapterFinished", "EndlessRanking"];

    /// <summary>
    /// A jewelOfSet of -1 means the whole set, and 0 just its first jewel. The last flag makes a
    /// difference only when the whole set is made: it turns NewChapter into ChapterFinished.
    /// </summary>
    [Theory]
    [InlineData(0, false, false, "Craft")]
    [InlineData(0, false, true, "Craft")]
    [InlineData(0, true, true, "NextJewel")]
    [InlineData(-1, true, false, "NewChapter")]
    [InlineData(-1, true, true, "ChapterFinished")]
    public void TheMainButtonShowsTheNextActionForTheJewel(int jewelOfSet, bool isMade, bool isNewsOfSet, string expected)
    {
        using var stage = new HomeStage();
        var set = stage.Managers.m_JewelsManager.m_ActiveJewelSetDef.m_JewelDataDefs;
        foreach (var jewel in jewelOfSet < 0 ? set : set.Take(1))
        {
            // Jewels that the player has are reused, and missing ones are added without steps.
            var data = HomeStage.Player.GetProgressionJewel(jewel.m_JewelDef.m_Id) ?? HomeStage.Player.AddNewJewel(jewel.m_JewelDef.m_Id, 0);
            if (isMade) data.steps = [.. jewel.m_JewelDef.m_StepDefs.Select(step => step.m_Id)];
            // The last pass decides, so after a whole set its last jewel is the current one.
            HomeStage.Player.m_CurrentJewel = data.GetAssetId();
        }
        stage.Home.m_ShowChapterFinishedButton = isNewsOfSet;
        // No frame runs before the check, so the button must be up to date when Reset returns.
        stage.Managers.m_JewelsManager.Reset();
        Assert.Equal([expected], MainButtons.Where(name => stage.Host.Find<Element>(name) != null));
        Pictures.Save(stage.Host, $"home-{expected}");
    }

    [Fact]
    public void AfterTheLastJewelTheMainButtonDoesNothingAndDiamondsBuyLustre()
    {
        using var stage = new HomeStage();
        var dust = new ShopOfferEntry(GameUtils.GameLogic.GetPurchaseDefList().Single(purchase => purchase.m_Id == "Diamond_Dust"));
        // The same entry is checked before and after the loop: Diamond_Dust is offered only once
        // the jewels of all sets are finished.
        Assert.False(ShopShelf.IsVisible(dust));
        foreach (var jewel in stage.Managers.m_OrrinDataManager.GetProgressionSets().SelectMany(set => set.m_JewelDataDefs))
        {
            var data = HomeStage.Player.GetProgressionJewel(jewel.m_JewelDef.m_Id) ?? HomeStage.Player.AddNewJewel(jewel.m_JewelDef.m_Id, 0);
            data.steps = [.. jewel.m_JewelDef.m_StepDefs.Select(step => step.m_Id)];
            HomeStage.Player.m_CurrentJewel = data.GetAssetId();
        }
        stage.Managers.m_JewelsManager.Reset();
        Assert.True(ShopShelf.IsVisible(dust));
        // The button is still there after the last chapter, but a tap must not open a popup.
        stage.Host.Tap("NewChapter");
        stage.Host.Advance(1);
        Assert.Null(stage.Managers.m_PopupManager.GetCurrentPopup());
    }

    [Fact]
    public void TheRankingButtonReplacesTheMainButtonDuringAnEndlessLoop()
    {
        using var stage = new HomeStage();
        stage.Home.EnableEndlessLoopButton(GameClock.UtcNow.AddSeconds(20));
        Assert.Equal(["EndlessRanking"], MainButtons.Where(name => stage.Host.Find<Element>(name) != null));
        // The loop ends after 20 seconds, so 22 are enough for the button to change back without
        // another call.
        stage.Host.Advance(22);
        Assert.Equal(["Craft"], MainButtons.Where(name => stage.Host.Find<Element>(name) != null));
    }

    [Fact]
    public void WithoutDiamondsTheCraftButtonTellsHowManyAreMissing()
    {
        using var stage = new HomeStage();
        var button = stage.Host.Get<TasksButtonHandler>("Craft");
        Assert.False(button.IsHighlighted);
        stage.Host.Tap("Craft");
        stage.Host.Advance(1);
        Assert.Equal(stage.Managers.m_PopupManager.GetPopupFromType(PopupType.DIAMONDS), stage.Managers.m_PopupManager.GetCurrentPopup());
        // The player has 0 diamonds, so the number missing equals the full cost of the step.
        Assert.True(stage.Host.Shows($"{stage.Managers.m_JewelsManager.GetActiveJewelUpgradeCost()}"));

        // The balance is changed without telling the button, which has to notice it within the
        // next frames.
        HomeStage.Player.m_RealHardCurrency = 100;
        stage.Host.RunFrames();
        Assert.True(button.IsHighlighted);
    }

    /// <summary>A section that cannot be loaded offers to craft, whatever state the jewel is in.</summary>
    [Fact]
    public void AFinishedJewelDoesNotAskForDiamonds()
    {
        using var stage = new HomeStage(diamonds: 12);
        var jewels = stage.Managers.m_JewelsManager;
        jewels.m_ActiveJewelData.steps = [.. jewels.m_ActiveJewelDef.m_JewelDef.m_StepDefs.Select(step => step.m_Id)];
        jewels.Reset();
        MenusScreenManager.Instance.OnCraftClickedFromLockedSection();
        stage.Host.Advance(1);
        Assert.Null(stage.Managers.m_PopupManager.GetCurrentPopup());
        Assert.NotNull(stage.Host.Find<Element>("NextJewel"));
    }

    [Fact]
    public void CountersThatAScreenDoesNotNeedAreDimAndLetTouchesThrough()
    {
        using var stage = new HomeStage();
        var home = stage.Home;
        home.SetTopPanelState(fullBackground: true, gold: false, diamonds: true, lives: false, settings: false);
        // The order is gold, diamonds, lives: a counter in use has alpha 1, a dim one 0.5.
        Assert.Equal([0.5f, 1, 0.5f], new Element[] { home.m_GoldTracker, home.m_DiamondTracker, home.m_LivesTracker }
            .Select(counter => counter.Alpha));
        Assert.False(home.m_GoldTracker.BlocksTouches);

        home.SetTopPanelState(fullBackground: false, gold: true, diamonds: true, lives: true, settings: true);
        Assert.Equal(1, home.m_GoldTracker.Alpha);
    }

    [Theory]
    [InlineData(2, "- - -")]        // too early in the game
    [InlineData(3, "- craft -")]    // only when it turns from "cannot" to "can"
    public void CraftingOpensByItselfWhenTheJewelBecomesAffordable(int level, string expected)
    {
        using var stage = new HomeStage(level);
        // The first check, still without diamonds, is needed to record "cannot". At level 3 the
        // second one sees the change and the third finds nothing new, which gives "- craft -".
        List<string> opened = [Check()];
        HomeStage.Player.m_RealHardCurrency = 100;
        opened.AddRange([Check(), Check()]);
        Assert.Equal(expected, string.Join(' ', opened));

        string Check() => stage.Home.UpdateAndCheckAutoCraft() ? "craft" : "-";
    }

    [Fact]
    public void CraftingDoesNotOpenByItselfAgainAfterACraftingStep()
    {
        using var stage = new HomeStage(level: 10);
        // Records "cannot" first. Without the call of OnShowMenus below, the next check would then
        // report the change, as in the test above.
        stage.Home.UpdateAndCheckAutoCraft();
        HomeStage.Player.m_RealHardCurrency = 100;
        stage.Home.OnShowMenus(afterCraft: true);
        Assert.False(stage.Home.UpdateAndCheckAutoCraft());
    }
}
