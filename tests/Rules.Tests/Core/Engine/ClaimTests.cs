/*
 * Checks that rewards are paid once, and only when they are due: event steps, event rewards,
 * one-time gifts, stars of jewel sets and progression rewards. A test puts definitions and state
 * straight into the player, claims through the engine, and then looks at the coins and the
 * journal. The player starts with 600 soft currency, which the expected totals include. An
 * accepted claim adds one journal entry and a refused one adds none, so the journal can be
 * replayed without refusals.
 */
namespace Starveil.Rules.Tests;

public class ClaimTests
{
    /// <summary>
    /// xUnit creates the class anew for each test, so coins, journal and clock start fresh.
    /// </summary>
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    /// <summary>
    /// Each event gets 9 points, which reaches the steps at 1 and 2 but not the one at 90. Claims
    /// beyond the reached or existing steps must be refused.
    /// </summary>
    [Fact]
    public void StepsOfLiveEventsAreGrantedOnce()
    {
        Player.m_SubscribedBattlepass["pass"] = new() { m_Def = new() { m_MainProgression = Track.Of(1, 2) } };
        Player.m_SubscribedGenericEvents["tasks"] = new() { m_Def = new() { m_MainProgression = Track.Of(1, 2, 90) } };
        Player.m_SubscribedProgressivePurchase["offer"] = new() { m_Def = new() { m_MainProgression = Track.Of(1, 1, 1) } };
        Player.m_SubscribedRankingEvents["race"] = new() { m_Def = new() { m_SecondaryRewards = Track.Of(1, 2) } };
        Player.m_SubscribedRankingEvents["battle"] = new()
        {
            m_Def = new() { m_SecondaryRewards = Track.Of(1, 2) },
            m_State = { m_PoolType = EventDefBase.POOL_TYPE.TEAMS },
        };
        foreach (var (state, _, id, type) in Player.GetAllEventsStateBase(includeOld: true))
        {
            Player.GetEvent(id, type)!.AdvanceEvent(9);
            // The end is set to this very moment, because an event still counts as live at its
            // exact end time.
            state.m_EndDate = m_Game.Clock.GetUtcNow();
        }

        // The rewards are worth their index in coins.
        Assert.True(Logic.ClaimBattlePassStep("pass", true, 1).claimed);
        Assert.False(Logic.ClaimBattlePassStep("pass", true, 1).claimed);
        // Only the main progression is filled, so the same call with false finds no step.
        Assert.False(Logic.ClaimBattlePassStep("pass", false, 0).claimed);
        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(_ => Logic.ClaimGenericStep("tasks").claimed));
        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(_ => Logic.ClaimProgressivePurchaseStep("offer").claimed));
        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(_ => Logic.ClaimRankingTeamsVsStep("battle").claimed));
        // The race has the same steps and points as the battle, but its pool is not TEAMS.
        Assert.False(Logic.ClaimRankingTeamsVsStep("race").claimed);
        Assert.False(Logic.ClaimGenericStep("unknown").claimed);

        // The pass pays 1 for step 1, the tasks 0 + 1, the offer 0 + 1 + 2 and the battle 0 + 1,
        // which makes 606.
        Assert.Equal(600 + 1 + 1 + 3 + 1, Player.m_RealSoftCurrency);
        Assert.Equal(
            """
            CLAIM_STEP_BATTLEPASS pass True 1
            CLAIM_STEP_GENERIC tasks
            CLAIM_STEP_PROGRESSIVE_PURCHASE offer
            CLAIM_TEAM_VS_STEP battle
            """,
            string.Join('\n', m_Game.Journal.Distinct()));
        // One entry for the pass, two for the tasks, three for the offer and two for the battle.
        // The refused claims left no trace.
        Assert.Equal(8, m_Game.Journal.Count);
    }

    [Fact]
    public void StepsOfEndedEventsCannotBeClaimed()
    {
        // A threshold of 0 is reached without points, so only the end of the event can be the
        // reason for a refusal.
        Player.m_SubscribedBattlepass["pass"] = new() { m_Def = new() { m_MainProgression = Track.Of(0) }, m_State = { m_EndDate = TestGame.Noon } };
        Player.m_SubscribedGenericEvents["tasks"] = new()
        {
            m_Def = new() { m_MainProgression = Track.Of(0) },
            m_State = { m_EndDate = TestGame.Noon },
        };
        // A progressive purchase ends by being claimed to the end, not by a date.
        Player.m_SubscribedProgressivePurchase["offer"] = new() { m_Def = new() { m_MainProgression = Track.Of(0) }, m_State = { m_Claimed = true } };
        // One tick after noon is enough to end the events that last until noon.
        m_Game.Clock.Advance(TimeSpan.FromTicks(1));

        Assert.False(Logic.ClaimBattlePassStep("pass", true, 0).claimed);
        Assert.False(Logic.ClaimGenericStep("tasks").claimed);
        Assert.False(Logic.ClaimProgressivePurchaseStep("offer").claimed);
    }

    [Fact]
    public void AnEventRewardCanBeClaimedAfterTheEventEnds()
    {
        var state = new RankingEvent.RankingState
        {
            m_EndDate = TestGame.Noon.AddDays(-1),
            m_Reward = new() { m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD, m_PurchaseDef = Track.Coins(40) },
        };
        Player.m_SubscribedRankingEvents["race"] = new() { m_State = state };

        Assert.True(Logic.ClaimReward("race").claimed);
        // A second claim pays nothing but still returns the state, so a caller can tell a claimed
        // reward from an unknown event, whose state is null.
        Assert.Equal((false, state), (Logic.ClaimReward("race").claimed, Logic.ClaimReward("race").state));
        Assert.Null(Logic.ClaimReward("unknown").state);

        Assert.Equal((640, "CLAIM_EVENT_REWARD race"), (Player.m_RealSoftCurrency, Assert.Single(m_Game.Journal)));
    }

    [Fact]
    public void ARewardThatCantBeAppliedStaysInItsEvent()
    {
        // The cast gives an event kind that the engine can't apply. The claim must then keep the
        // reward and write no entry, or the player would lose it.
        var state = new GenericEvent.GenericEventState { m_Reward = new() { m_Event = (PlayerData.SERVER_EVENTS)99 } };
        Player.m_SubscribedGenericEvents["tasks"] = new() { m_State = state };

        Assert.False(Logic.ClaimReward("tasks").claimed);
        Assert.NotNull(state.m_Reward);
        Assert.Empty(m_Game.Journal);
    }

    [Fact]
    public void AGiftIsGivenOnce()
    {
        Assert.False(Logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.NO_RESOURCES, out _), "It holds nothing.");
        Assert.False(Logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.NO_LIVES, out _), "The table doesn't reach that far.");
        Assert.True(Logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3, out _));
        Assert.False(Logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3, out _));

        Assert.Equal(630, Player.m_RealSoftCurrency);
        // The flag's number is the index into this list, which grows with zeros up to it.
        // LOSS_STREAK_3 is 3, and its entry holds the time of the claim in milliseconds.
        Assert.Equal([0, 0, 0, TestGame.Noon.ToUnixTimeMilliseconds()], Player.m_OneTimeRewards);
        Assert.Equal(["CLAIM_ONE_TIME_REWARD LOSS_STREAK_3"], m_Game.Journal);
    }

    /// <summary>
    /// The three stars have different requirements: a finished jewel, then 330 wealth, then a
    /// single jewel worth 330. They can only be claimed in that order.
    /// </summary>
    [Fact]
    public void JewelSetStarsAreClaimableWhenTheirRequirementsAreMet()
    {
        Assert.False(ClaimStar(), "No jewel is finished.");
        Finish(Player.m_Jewels[0]);
        Assert.True(Logic.CanClaimAnySetProgression());
        Assert.True(ClaimStar());
        Assert.Equal(700, Player.m_RealSoftCurrency);

        Assert.False(ClaimStar(), "130 of 330 wealth.");
        Finish(Player.AddNewJewel(1, 200));
        Assert.True(ClaimStar());
        Assert.False(ClaimStar(), "No jewel alone is worth 330.");
        // The second jewel is worth 200, plus 30 for its two steps, plus 1 for each of 100 likes:
        // exactly 330.
        Player.m_Jewels[1].socialPoints = 100;
        Assert.True(ClaimStar());

        Assert.False(Logic.CanClaimAnySetProgression());
        // With no star left, the refused call still reports 3 as the number reached.
        Assert.False(Logic.ClaimSetProgressionNextStar(0, out int star, out _));
        Assert.Equal((3, 3), (star, m_Game.Journal.Count(entry => entry == "UNLOCK_SET_NEXT_STAR 0")));

        bool ClaimStar() => Logic.ClaimSetProgressionNextStar(0, out _, out _);

        // Sets the result of crafting directly, which costs no currency, pays no reward and writes
        // no journal entry.
        static void Finish(JewelData jewel) => (jewel.steps, jewel.completionDate) = ([7, 8], TestGame.Noon);
    }

    /// <summary>
    /// The last claimed value is the amount of a step, not its index, and -1 means none. With a
    /// progress of 350 the highest step reached is 300: claimable if 100 was claimed last, but not
    /// if 300 was.
    /// </summary>
    [Theory]
    [InlineData(99, -1, false)]
    [InlineData(100, -1, true)]
    [InlineData(350, 100, true)]
    [InlineData(350, 300, false)]
    [InlineData(5000, 1000, false)]
    public void AProgressionRewardIsClaimableWhenANewStepIsReached(int progress, int lastClaimed, bool claimable)
    {
        var steps = new[] { 100, 300, 1000 }.Select(amount => new ProgressionDef.ProgressionData { m_Amount = amount });
        var progression = new ProgressionDef { m_Rewards = [.. steps] };

        Assert.Equal(claimable, GameLogicManager.CanClaimProgressionReward(progression, progress, lastClaimed));
    }
}
