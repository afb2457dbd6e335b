/*
 * Plays crafting at the bench from the tap that pays for a step to the celebration of a finished
 * jewel. Each test makes a Bench whose ring has three steps for a diamond each, so the number of
 * diamonds decides how far the player gets. Open brings up the crafting popup and Skip taps
 * through the animation of a step. Other tests disturb that animation with notices, drags or
 * closed menus, and check that steps, buttons and input survive.
 */
using Starveil.App;
using Starveil.Events;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Jewels;

/// <summary>The player at the bench.</summary>
public sealed class CraftingTests
{
    [Theory]
    [InlineData("Bend the band")]   // the tag beside the jewel
    [InlineData("Craft")]           // the large button
    public void ATapPaysForAStepAndTheNextOneAppears(string tapped)
    {
        // Two diamonds pay for one step and leave one. The popup therefore stays open for the next
        // step; with a single diamond it would close.
        using var bench = new Bench(diamonds: 2);
        bench.Open();
        Assert.Equal(PopupType.UPGRADE_JEWEL, bench.OpenPopup);
        Assert.True(bench.Host.Shows("0/3"));
        bench.Host.Tap(bench.Host[tapped]);
        bench.Skip();
        Assert.Equal([0], bench.StepsDone);
        Assert.Equal(1, bench.Player.GetCurrentHardCurrency());
        Assert.True(bench.Host.Shows("1/3"));
        Assert.True(bench.Host.Shows("Set six sparks"));
        Assert.False(bench.Host.Shows("Bend the band"));
        Assert.Equal(PopupType.UPGRADE_JEWEL, bench.OpenPopup);
        Pictures.Save(bench.Host, $"crafting-{tapped}");
    }

    /// <summary>For example, the server can have a different game at any moment.</summary>
    [Fact]
    public void TheNextStepAppearsEvenIfANoticeCoversTheBenchMeanwhile()
    {
        using var bench = new Bench(diamonds: 2);
        bench.Open();
        bench.Host.Tap(bench.Host["Craft"]);
        // Two seconds in, the step is still being shown. The notice then covers the bench for 20
        // seconds, in which the animation has to finish beneath it.
        bench.Host.Advance(2);
        bench.Managers.m_PopupManager.PushPopup(PopupType.CONFIRMATION);
        bench.Host.Advance(20);
        bench.Managers.m_PopupManager.PopPopup();
        bench.Host.Advance(1);
        Assert.True(bench.Host.Shows("Set six sparks"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADraggedJewelComesToRestAtOneOfItsBestAngles(bool isAtBench)
    {
        using var bench = new Bench(diamonds: 1);
        if (isAtBench) bench.Open();
        bench.Host.Drag(new System.Numerics.Vector2(440, 900), new System.Numerics.Vector2(200, 0));
        bench.Host.RunFrames();
        var rotator = bench.Viewer.GetActiveJewel()!.m_Rotator;
        // Right after the drag the jewel must have turned clearly away from 0, or coming to rest
        // there would prove nothing.
        Assert.InRange(rotator.Yaw, -180, -30);
        // Players can continue before the jewel has come to rest.
        bench.Host.Advance(1.5);
        if (isAtBench) Assert.True(bench.Host.Shows("Bend the band"));
        // With the 1.5 seconds above, the jewel has 6 seconds to come to rest.
        bench.Host.Advance(4.5);
        // Elsewhere, the jewel can also stop with its back to the player, but at the bench it must face them.
        Assert.Contains(MathF.Round(rotator.Yaw), isAtBench ? new float[] { 0 } : [0, -64, 180, 116]);
        // The drag must neither close the bench nor count as a tap that opens something on the
        // home screen.
        Assert.Equal(isAtBench ? PopupType.UPGRADE_JEWEL : null, bench.OpenPopup);
        if (isAtBench) Assert.True(bench.Host.Shows("Bend the band"));
    }

    /// <summary>A notice can come up at any moment, also while everything but the turning jewel is hidden.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheButtonsComeBackIfAPopupCoversOrClosesTheBenchWhileTheJewelTurns(bool isCovered)
    {
        using var bench = new Bench(diamonds: 1);
        bench.Open();
        bench.Host.Drag(new System.Numerics.Vector2(440, 900), new System.Numerics.Vector2(200, 0));
        // Soon enough that the jewel is still turning and the buttons are hidden.
        bench.Host.Advance(0.5);
        Assert.False(bench.Host.Shows("Bend the band") || bench.Host.Shows("Settings"));
        var popups = bench.Managers.m_PopupManager;
        if (isCovered)
        {
            popups.PushPopup(PopupType.CONFIRMATION);
            bench.Host.Advance(6);
        }
        // Closes the top popup: the notice if there is one, otherwise the bench itself. The tag of
        // the step can come back only in the first case, the settings in both.
        popups.PopPopup();
        bench.Host.Advance(1);
        Assert.Equal(isCovered, bench.Host.Shows("Bend the band"));
        Assert.True(bench.Host.Shows("Settings"));
    }

    [Fact]
    public void CraftingClosesWhenTheDiamondsAreUsedUp()
    {
        using var bench = new Bench(diamonds: 1);
        bench.Open();
        bench.Host.Tap("Bend the band");
        bench.Skip();
        Assert.Null(bench.OpenPopup);
        // Either button will do, as the test is about leaving the bench and not about which action
        // comes next.
        Assert.True(bench.Host.Shows("NextJewel") || bench.Host.Shows("Craft"));
        // Input that stayed disabled after the animation would leave the player unable to tap
        // anything.
        Assert.False(GameUtils.IsInputDisabled());
    }

    [Fact]
    public void CraftingWithoutEnoughDiamondsOpensTheDiamondsPopup()
    {
        using var bench = new Bench(diamonds: 1);
        bench.Open();
        // The diamond is taken away while the bench is open, because without it the button at home
        // would lead to the diamonds popup at once.
        bench.Player.m_RealHardCurrency = 0;
        bench.Host.Tap("Bend the band");
        bench.Host.Advance(1);
        Assert.Equal(PopupType.DIAMONDS, bench.OpenPopup);
        Assert.Empty(bench.StepsDone);
        // The step costs 1 and the player has 0, so 1 is missing.
        Assert.True(bench.Host.Shows("1"));
    }

    /// <summary>The player keeps a step from the moment they tap, even if they don't see the end of its animation.</summary>
    [Theory]
    [InlineData(0.02)]
    [InlineData(0.6)]
    [InlineData(2.5)]
    public void ACraftingStepIsSavedEvenIfTheGameClosesDuringItsAnimation(double seconds)
    {
        using var bench = new Bench(diamonds: 2);
        bench.Open();
        bench.Host.Tap("Bend the band");
        bench.Host.Advance(seconds);
        // Read anew from the device, so it holds what a restarted game would find and not what is
        // in memory: step 0 done and 2 - 1 = 1 diamond left.
        var saved = bench.Saved;
        Assert.Equal([0], saved.m_Jewels[0].steps);
        Assert.Equal(1, saved.GetCurrentHardCurrency());

        // The menus can also be closed and created again at this point, for example for another language.
        MenusScreenManager.Instance.Owner.Destroy();
        bench.Host.Advance(0.5);
        // Destroying the menus cuts the animation off, so input must be released even though the
        // animation never reaches its end.
        Assert.False(GameUtils.IsInputDisabled());
    }

    [Fact]
    public void TheLastStepBringsAChestACelebrationAndTheNextJewel()
    {
        using var bench = new Bench(diamonds: 3);
        // Completes two steps without their animations, before the popup opens. One diamond is
        // left for the third.
        foreach (var step in new[] { 0, 1 }) Assert.True(bench.Jewels.ActiveJewelTryCompleteStepBeforeAnimation(step));
        bench.Open();
        bench.Host.Tap("Seat the stone");
        bench.Skip();
        var chest = MenusScreenManager.Instance.m_ChestController;
        // The chest comes some time after the last step, so wait until it has begun before
        // tapping.
        bench.Host.RunUntil(() => chest.InProgress());
        for (var taps = 0; bench.OpenPopup != PopupType.JEWEL_COMPLETED; taps++)
        {
            // The number of taps that the chest needs is not fixed. The limit makes a stuck chest
            // fail the test instead of looping forever.
            Assert.InRange(taps, 0, 20);
            TapAnywhere();
        }
        bench.Host.Advance(2);
        Assert.True(bench.Host.Shows("Tap to continue"));
        // Other rewards that are waiting are shown after this.
        bench.Managers.m_EventManager.AddPendingUpdateReward("present", "Title", "", [new(Global.ITEM_TYPE.GAMEPLAY_BOOSTER, 1, 1)],
            RewardUpdateSource.CLAIMED_REWARD, "");
        // This tap closes the celebration, and the waiting reward must follow within the second
        // that TapAnywhere lets pass.
        TapAnywhere();
        Assert.Equal(PopupType.GENERIC_REWARDS, bench.OpenPopup);
        bench.Host.Tap("Collect");
        bench.Host.Advance(2);
        Assert.Null(bench.OpenPopup);

        bench.Host.Tap("NextJewel");
        bench.Host.Advance(1);
        Assert.Equal(PopupType.CHAPTER, bench.OpenPopup);
        Assert.True(bench.Host.Shows("Stairwell"));
        bench.Host.Tap("Begin");
        bench.Host.Advance(3);
        Assert.Equal(1, bench.Player.m_CurrentJewel!.defId);
        // The player's data and the viewer are checked separately, since the viewer has to load
        // the new jewel by itself.
        Assert.Equal(1, bench.Viewer.m_JewelViewManager.GetJewelData()!.defId);
        // The jewel is shown behind the popup.
        Assert.Null(bench.Host.World.Layers.FrozenBelow);
        TapAnywhere();
        Assert.Null(bench.OpenPopup);
        Assert.True(bench.Host.Shows("Craft"));
        Assert.False(GameUtils.IsInputDisabled());

        void TapAnywhere()
        {
            bench.Host.Tap(new System.Numerics.Vector2(540, 900));
            bench.Host.Advance(1);
        }
    }
}
