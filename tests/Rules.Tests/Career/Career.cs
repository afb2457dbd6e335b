using Microsoft.Extensions.Time.Testing;
using Difficulty = Starveil.Rules.Level.DIFFICULTY;
using Gift = Starveil.Rules.Global.ONE_TIME_REWARD_FLAG;

namespace Starveil.Rules.Tests;

/// <summary>How somebody plays.</summary>
/// <param name="Skill">Points of win rate above or below the average player.</param>
internal sealed record Habits(int LevelsPerDay, double Skill = 0, bool Shops = true);

/// <summary>Where a player stands when he reaches a level.</summary>
internal sealed record Milestone(int Level, int Day, int Diamonds, int Jewels, int Coins, int Lustre, int Wealth);

/// <summary>
/// Somebody who plays the whole game on the rules alone, without a screen: comes by every day, wins and loses levels by the
/// odds, crafts and dresses up jewels, takes part in everything and claims whatever there is. He spends no money.
/// </summary>
internal sealed partial class Career
{
    private static readonly DateTimeOffset FirstDay = new(2026, 1, 1, 17, 0, 0, TimeSpan.Zero);

    private readonly Habits m_Habits;
    private readonly Random m_Random;
    private readonly FakeTimeProvider m_Clock = new(FirstDay);
    private readonly StandInServer m_Server;
    private readonly DateTimeOffset m_Start;

    public GameLogicManager Logic { get; }
    public PlayerData Player { get; } = new();
    public List<Milestone> Milestones { get; } = [];
    public List<int> JewelsInOrder { get; } = [];
    public HashSet<string> Granted { get; } = [];
    public int Day => (int)(m_Clock.GetUtcNow() - m_Start).TotalDays + 1;
    public int MovesBought { get; private set; }
    public int Attempts { get; private set; }

    public Career(ServerDatabase content, GameLogicManager game, Habits habits, int seed)
    {
        GameClock.Source = m_Clock;
        m_Habits = habits;
        m_Random = new Random(seed);
        m_Clock.Advance(TimeSpan.FromDays(seed % 28));
        m_Start = m_Clock.GetUtcNow();

        Logic = new GameLogicManager(game);
        Player.ResetToDefault(Logic.GetFirstJewelId());
        Logic.SetPlayerData(Player, "", OnSave: null, saveLocal: false);
        m_Server = new StandInServer(content, Logic, m_Random);
    }

    /// <summary>One day: greetings and gifts first, then as many levels as the player has time for.</summary>
    public void PlayDay()
    {
        var tomorrow = m_Clock.GetUtcNow().AddDays(1);
        Logic.StartSession("test_1.0.0", "", "", "en", "", null, Global.ABTestingIDs.DEFAULT, out var welcome);
        Note(welcome);
        Logic.ClaimDailyReward(out var daily);
        Note(daily);
        Logic.CheckNewDailyQuests();
        m_Server.UpdateEvents();
        BeSociable();

        for (int i = 0; i < m_Habits.LevelsPerDay; i++)
        {
            if (Player.GetCurrentTries() == 0)
            {
                Take(Gift.NO_LIVES);
                m_Clock.Advance(TimeSpan.FromMinutes(Global.LIVE_REFRESH_TIME_MINS));
            }
            int level = Player.m_Level;
            PlayLevel();
            m_Clock.Advance(TimeSpan.FromMinutes(5));
            m_Server.UpdateEvents();
            ClaimEverything();
            WorkAtTheBench();
            if (Player.m_Level > level)
            {
                Milestones.Add(new(Player.m_Level, Day, DiamondsEarned, Player.m_Stats.m_Jewels, Player.m_RealSoftCurrency,
                    Player.m_RealCustomizationCurrency, Player.GetTotalWealth()));
            }
        }
        m_Clock.SetUtcNow(tomorrow);
    }

    /// <summary>What the player has, and what his jewels have cost him.</summary>
    public int DiamondsEarned => Player.m_RealHardCurrency
        + Player.m_Jewels.Sum(jewel => Logic.GetJewelDef(jewel.defId)!.m_StepDefs.Where(step => jewel.steps.Contains(step.m_Id)).Sum(step => step.m_Cost));

    private void PlayLevel()
    {
        var (game, goals, _, error) = Logic.StartSimulation(UsesBoosters() ? [Booster.BOOSTER_TYPE_GENERIC.BOMB] : [], Player.abSelection);
        Assert.Equal("", error);
        Attempts++;

        var difficulty = Logic.GetLevel(game!.m_LevelID)!.d;
        bool isWon = m_Random.NextDouble() < WinRate(game, difficulty);
        if (!isWon && m_Habits.Shops && m_Random.Next(2) == 0 && m_Random.Next(3) > 0)
        {
            isWon = Logic.PurchaseRetry();
            MovesBought += isWon ? 1 : 0;
        }

        Describe(game.m_GameStats, isWon, GoldOf(game, difficulty));
        if (isWon)
        {
            goals!.ForEach(goal => goal.m_CurrentAmount = goal.m_NeededAmount);
            game.m_Board.m_MovesMade = game.m_Board.m_MovesAllowed;
        }
        Logic.TriggerEndOfLevel(onlyLocalSave: false);

        if (!isWon)
        {
            TakeComfort();
        }
    }
}
