using Microsoft.Extensions.Time.Testing;

namespace Starveil.Rules.Tests;

/// <summary>How somebody plays.</summary>
/// <param name="Skill">What the player adds to the average player's odds of winning.</param>
internal sealed record Habits(int LevelsPerDay, double Skill);

/// <summary>Where a player stands on reaching a level.</summary>
internal sealed record Milestone(int Level, double Day, double Diamonds, double Jewels, double Coins, double Lustre, double Wealth);

/// <summary>
/// Somebody who plays the game on the rules alone, without a screen: comes by every day, wins and loses levels by the odds,
/// crafts and dresses up jewels, takes part in all events and claims whatever there is. They spend no money.
/// </summary>
internal sealed partial class Career
{
    private readonly Habits m_Habits;
    private readonly Random m_Random;
    private readonly FakeTimeProvider m_Clock = new(new(2026, 1, 1, 17, 0, 0, TimeSpan.Zero));
    private readonly DateTimeOffset m_Start;
    private readonly StandInServer? m_Server;

    /// <param name="isAlone">Without a server, so without live events, and on boards that are really played.</param>
    public Career(Habits habits, int seed, bool isAlone = false)
    {
        GameClock.Source = m_Clock;
        m_Habits = habits;
        m_Random = new Random(seed);
        m_Clock.Advance(TimeSpan.FromDays(seed)); // Players start in the middle of different events.
        m_Start = m_Clock.GetUtcNow();

        Player.ResetToDefault(Logic.GetFirstJewelId());
        Logic.SetPlayerData(Player, "", OnSave: null, saveLocal: false);
        if (!isAlone) m_Server = new StandInServer(Logic, m_Random);
    }

    public GameLogicManager Logic { get; } = new(GameContent.Engine);
    public PlayerData Player { get; } = new();
    public int Day => (int)(m_Clock.GetUtcNow() - m_Start).TotalDays + 1;

    /// <summary>The first time that each level was reached.</summary>
    public List<Milestone> Milestones { get; } = [];

    /// <summary>The jewels finished, each with the day.</summary>
    public List<(int Jewel, int Day)> Finished { get; } = [];

    /// <summary>The ids of all rewards that were claimed.</summary>
    public HashSet<string> Claimed { get; } = [];

    /// <summary>How often the player wanted to buy moves and could not pay.</summary>
    public int TimesWithoutMoney { get; private set; }

    /// <summary>Claims the rewards of the day, then plays as many levels as the player has time for.</summary>
    public void PlayDay()
    {
        var tomorrow = m_Clock.GetUtcNow().AddDays(1);
        Logic.StartSession("", "", "", "", "", null, Global.ABTestingIDs.DEFAULT, out var welcome);
        Logic.ClaimDailyReward(out var daily);
        Note(welcome);
        Note(daily);
        Logic.CheckNewDailyQuests();

        for (int i = 0; i < m_Habits.LevelsPerDay; i++)
        {
            int level = Player.m_Level;
            m_Server?.UpdateEvents();
            while (Player.GetCurrentTries() == 0) m_Clock.Advance(TimeSpan.FromMinutes(Global.LIVE_REFRESH_TIME_MINS));
            if (m_Server == null) PlayBoard();
            else PlayLevel();
            m_Clock.Advance(TimeSpan.FromMinutes(5));
            ClaimEverything();
            WorkAtTheBench();
            if (Player.m_Level > level)
            {
                Milestones.Add(new(Player.m_Level, Day, DiamondsEarned(), Finished.Count, Player.m_RealSoftCurrency,
                    Player.m_RealCustomizationCurrency, Player.GetTotalWealth()));
            }
        }
        m_Clock.SetUtcNow(tomorrow);
    }

    private void PlayLevel()
    {
        var (game, goals, _, error) = Logic.StartSimulation(TakesBoosters() ? [Booster.BOOSTER_TYPE_GENERIC.BOMB] : [], Player.abSelection);
        Assert.Equal("", error);

        bool isWon = m_Random.NextDouble() < OddsOf(game!) || (IsWorthMoreMoves() && BuysMoves());
        Describe(game!, isWon);
        if (isWon)
        {
            goals!.ForEach(goal => goal.m_CurrentAmount = goal.m_NeededAmount);
            game!.m_Board.m_MovesMade = game.m_Board.m_MovesAllowed;
        }
        Logic.TriggerEndOfLevel(onlyLocalSave: false);
    }

    /// <summary>The player does not think much, and buys moves while there are coins.</summary>
    private void PlayBoard()
    {
        Assert.Equal("", Logic.StartSimulation([], Player.abSelection).error);
        // Playing a level takes time.
        m_Clock.Advance(TimeSpan.FromMinutes(3));
        while (LevelPlayer.PlayOn(Logic) == Simulator.BOARD_STATE.WAIT_MOVES)
            if (!Logic.PurchaseRetry()) Logic.RejectAddMoves();
        Logic.TriggerEndOfLevel(onlyLocalSave: false);
    }

    private bool BuysMoves()
    {
        bool isBought = Logic.PurchaseRetry();
        TimesWithoutMoney += isBought ? 0 : 1;
        return isBought;
    }

    /// <summary>What the player has, and what their jewels have cost.</summary>
    private int DiamondsEarned() => Player.m_RealHardCurrency
        + Player.m_Jewels.Sum(jewel =>
            Logic.GetJewelDef(jewel.defId)!.m_StepDefs.Where(step => jewel.steps.Contains(step.m_Id)).Sum(step => step.m_Cost));

    private void Note(PurchaseDef? reward)
    {
        if (reward != null) Claimed.Add(reward.m_Id);
    }
}
