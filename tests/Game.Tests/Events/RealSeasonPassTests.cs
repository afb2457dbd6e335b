/*
 * Buys a season pass through the popup and the store's own button, and follows the premium rewards
 * from locked to claimed. The player's points are set directly, so only the purchase can change
 * what the premium steps show.
 */
using Starveil.Events;
using Starveil.Ui;
using State = Starveil.Events.BattlepassRewardHandler.RewardClaimState;

namespace Starveil.Game.Tests.Events;

/// <summary>The season pass with the real server and the practice store behind it.</summary>
public sealed class RealSeasonPassTests
{
    private const string Id = "pass_rain-now";

    [Fact]
    public void BuyingTheSeasonPassGrantsTheFirstRewardAndUnlocksTheOthers()
    {
        using var stage = new RealEventStage(
            new() { id = Id, type = EVENT_TYPE.BATTLEPASS, battlePassDef = new() { m_TemplateId = "pass_rain" }, autoActivate = true });
        // The pass can only be offered for sale once the purchases are known.
        stage.WaitFor(() => GameUtils.DataManager.GetAvailablePurchases() != null);
        var state = GameUtils.PlayerData.GetBattlePassEvent(Id)!.m_State;
        // Enough for the first two steps, which need 0 and 5 points, so only the missing purchase
        // keeps their premium rewards locked.
        state.m_CurrentPoints = 5;
        state.m_ClaimedStepsMain.Add(0);
        stage.App.Managers.StartRoutine(
            ScriptedContests.Open(stage.App.Managers.m_PopupManager, Id, PopupManager.PopupType.BATTLE_PASS, EVENT_TYPE.BATTLEPASS));
        stage.Host.Advance(1);
        Assert.Equal([State.LOCKED, State.LOCKED], PremiumSteps());

        stage.Host.Tap("ActivatePass");
        stage.Host.Advance(1);
        stage.Host.Tap("BuyPass");
        stage.WaitFor(() => stage.Host.Shows("StoreBuy") && !stage.App.Managers.m_PopupManager.m_IsInTransition);
        stage.Host.Tap("StoreBuy");
        stage.WaitFor(() => PremiumSteps().SequenceEqual([State.CLAIMED, State.CLAIMEABLE]));
        Assert.False(GameUtils.IsInputDisabled());

        // Each slot holds the free reward at index 0 and the premium one at index 1.
        IEnumerable<State> PremiumSteps() => stage.Host.Root.GetComponentsInChildren<BattlepassSlotHandler>().Take(2)
            .Select(step => step.GetComponentsInChildren<BattlepassRewardHandler>()[1].m_ClaimState);
    }
}
