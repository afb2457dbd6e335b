/*
 * Checks what depends on time between and within sessions: welcome-back rewards, the trimming of
 * closed event records, the daily reward and gifted lives. Each test moves the fake clock of its
 * own TestGame, calls the engine, and then reads the player and the journal. The order of clock
 * moves and calls matters, because the engine compares the current time with what earlier calls
 * stored in the player.
 */
namespace Starveil.Rules.Tests;

public class SessionTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    [Fact]
    public void AReturningPlayerGetsAWelcomeBackReward()
    {
        // The first session has no earlier one to return from, so it brings no reward.
        Assert.Null(StartSession());
        m_Game.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal("WelcomeBackInitialReward", StartSession());
        // The wait is measured from the latest session: 71.9 hours are too few and 72 are enough.
        // The 71.9 hours don't add to the next wait.
        m_Game.Clock.Advance(TimeSpan.FromHours(71.9));
        Assert.Null(StartSession());
        m_Game.Clock.Advance(TimeSpan.FromHours(72));
        Assert.Equal("WelcomeBackReward", StartSession());

        // The two rewards bring 1 and 2 hard coins, and the new player had none.
        Assert.Equal((2, 3, Global.ABTestingIDs.B), (Player.welcomeBackCount, Player.m_RealHardCurrency, Player.abSelection));
        // The two spaces come from the null argument. It is journaled as an empty text, as
        // Describe would write "null" for a null one.
        Assert.Equal("START_SESSION 1.2 id model en linux  B", m_Game.Journal[0]);

        string? StartSession()
        {
            Logic.StartSession("1.2", "id", "model", "en", "linux", null, Global.ABTestingIDs.B, out var reward);
            return reward?.m_Id;
        }
    }

    /// <summary>Also if the clock is ahead, and all of them seem to be long over. If it was ahead, it has closed events that still run.</summary>
    [Fact]
    public void OnlyTheLatestClosedEventsOfEachKindStayInTheDocument()
    {
        Player.m_SubscribedGenericEvents["never closed"] = new();
        Player.m_SubscribedGenericEvents["still runs"] = new() { m_State = { m_Claimed = true, m_EndDate = TestGame.Noon.AddDays(1) } };
        // These records share the default end date, so only the order of insertion tells which are
        // the latest. Of 18, the first two are dropped.
        for (var i = 1; i <= 18; i++) Player.m_SubscribedGenericEvents[$"tasks {i}"] = new() { m_State = { m_Claimed = true }, m_Def = new() };
        for (var i = 1; i <= 6; i++) Player.m_SubscribedRankingEvents[$"contest {i}"] = new() { m_State = { m_Claimed = true } };
        // A reward not yet collected protects the oldest contest, so contest 2 goes while contest
        // 1 stays.
        Player.m_SubscribedRankingEvents["contest 1"].m_State.m_Reward = new();
        for (var i = 1; i <= 3; i++) Player.m_SubscribedBattlepass[$"season {i}"] = new() { m_State = { m_Claimed = i < 3 } };
        for (var i = 1; i <= 6; i++) Player.m_SubscribedProgressivePurchase[$"offer {i}"] = new() { m_State = { m_Claimed = true } };
        // The pending change names offer 1, which must therefore remain for the purchase to find.
        Player.m_PendingServerEventsToValidate["1"] = new() { m_StringData = ["offer 1", "Step"] };

        Logic.StartSession("1.2", "id", "model", "en", "linux", null, Global.ABTestingIDs.A, out _);

        string[] left =
        [
            "season 1", "season 2", "season 3", "offer 1", "offer 2", "offer 3", "offer 4", "offer 5", "offer 6", "never closed", "still runs",
            .. Enumerable.Range(3, 16).Select(i => $"tasks {i}"), "contest 1", "contest 3", "contest 4", "contest 5", "contest 6",
        ];
        Assert.Equal(left, Player.GetAllEventIDs());
        // The older ones are small.
        Assert.Equal(["tasks 15", "tasks 16", "tasks 17", "tasks 18"],
            Player.m_SubscribedGenericEvents.Where(tasks => tasks.Value.m_Def != null).Select(tasks => tasks.Key));
    }

    [Fact]
    public void TheDailyRewardComesBackAtMidnight()
    {
        Player.m_Level = 10;
        // This is shortly before midnight UTC. The next claim succeeds within a minute, so the
        // calendar day decides and not a wait of 24 hours.
        m_Game.Clock.SetUtcNow(TestGame.Noon.AddHours(11.99));

        Assert.True(Logic.ClaimDailyReward(out var first));
        Assert.False(Logic.ClaimDailyReward(out _));
        m_Game.Clock.SetUtcNow(TestGame.Noon.AddHours(12));
        Player.m_AccountBuffs.Add(new() { m_BuffId = PlayerData.ACCOUNT_BUFFS.DAILY_REWARD_X2 });
        Assert.True(Logic.ClaimDailyReward(out var second));
        m_Game.Clock.SetUtcNow(TestGame.Noon.AddHours(35.99));
        Assert.False(Logic.ClaimDailyReward(out _));

        // The buff doubles the second reward: 600 + 50 + 100 = 750. The content has one cyclic
        // reward, so the number in the id counts claims while the items repeat.
        Assert.Equal(("daily_reward_0", "daily_reward_1", 750), (first.m_Id, second.m_Id, Player.m_RealSoftCurrency));
        Assert.Equal(["DAILY_REWARD", "DAILY_REWARD"], m_Game.Journal);
    }

    [Fact]
    public void AClockSetBackGrantsNoSecondDailyReward()
    {
        Player.m_Level = 10;
        Assert.True(Logic.ClaimDailyReward(out _));

        // AdjustTime is needed because SetUtcNow throws when the time goes backwards. A different
        // date alone must not be enough for a new claim; it has to be a later one.
        m_Game.Clock.AdjustTime(TestGame.Noon.AddDays(-3));

        Assert.False(Logic.ClaimDailyReward(out _));
    }

    [Fact]
    public void GiftedLivesCanOnlyBeClaimedWhenLivesAreMissing()
    {
        Logic.AddClaimableTries("t1", "anna");
        // The gift's id is the key, so adding t1 again, here or in the dictionary below, leaves
        // one gift.
        Logic.AddClaimableTries("t1", "anna");
        Logic.AddStoredLifes(new() { ["t1"] = "anna", ["t2"] = "bea" });
        Assert.False(Logic.ClaimStoredLives("t1"), "The lives are full.");

        Player.AddTries(-2);
        Assert.True(Logic.ClaimStoredLives("t1"));
        // With four of five lives there is room, so this fails because the gift is used up. Only
        // the successful claim is journaled.
        Assert.False(Logic.ClaimStoredLives("t1"));

        Assert.Equal((4, 1, "t2"), (Player.GetCurrentTries(), Player.m_Stats.m_HelpsReceived, Assert.Single(Player.m_StoredTries).Key));
        Assert.Equal(["USE_STORED_LIFES t1"], m_Game.Journal);
    }
}
