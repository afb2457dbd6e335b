using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules;

/// <summary>
/// Starting a level. Everything that can fail comes first, so that a level that can't be built costs the player nothing.
/// </summary>
public sealed partial class GameLogicManager
{
    private const int FirstLevel = 1;

    /// <summary>
    /// The first number of special levels, which players never reach by winning. A special level is chosen explicitly and played in place of the
    /// player's own.
    /// </summary>
    private const int FirstSpecialLevel = 1_073_741_889;

    private const int MaxStreakGiftLevel = 3;
    private const int DifficultyDecimals = 4;
    private const int UnsetSeed = -1;

    private static readonly PreBooster[] PreBoosterKinds = [PreBooster.ROCKET, PreBooster.BOMB, PreBooster.DISCO];
    private static readonly PreBooster[] StreakGifts = [PreBooster.DRONE, PreBooster.ROCKET, PreBooster.BOMB, PreBooster.DISCO];

    /// <summary>
    /// Starts the player's next level, or that of a running endless loop, with the pre-level boosters they chose. A level that
    /// they left unfinished counts as lost first. On failure only the error is set, and nothing has changed.
    /// </summary>
    public (Simulator? game, List<Goal>? goals, Piece?[,,]? board, string error) StartSimulation(
        List<PreBooster> preBoosters,
        Global.ABTestingIDs abID)
    {
        var (layout, error) = m_PlayerData == null ? (null, "Player data null") : LayOutNextLevel(abID);
        if (layout == null) return (null, null, null, error);

        SettleUnfinishedLevel();

        List<PreBooster> chosen = [.. preBoosters.Distinct()];
        var start = NewEntry(Kind.GAMEPLAY_START_LEVEL, Serialize(chosen), $"{abID}");
        int counter = Player.m_Seed == UnsetSeed ? unchecked((int)start.m_TimeStamp) : Player.m_Seed;
        int seed = GetLevelSeed(Math.Max(0, -Player.m_Streak), layout.Index, counter);
        var difficulty = Math.Max(DifficultyOf(layout.Level), GetDifficultySetup(abID).m_MinDifficulty);
        var game = NewGame(layout, seed, difficulty, Player.IsSuperLightBallActive(), abID);

        // From here on the level counts as started.
        Append(start);
        m_LastGameplayEvent = start;
        m_CurrentGame = game;
        m_FreePowerUpUses = Global.GetFreePowerUpsInLevel(layout.Index);
        Player.m_Playing = true;
        Player.m_Seed = counter + 1;
        DescribeLevel(game, layout, abID, counter);

        var unlimited = PreBoosterKinds.Where(kind => Player.GetBoosterAmount(kind).Infinite);
        List<PreBooster> taken = [.. chosen.Union(unlimited).Except(layout.Level.BlPreB).Where(Player.UseBooster)];
        game.AddPreBoostersToBoard(taken, Board.PREBOOSTERS_ADDED_ID, first: true);
        if (Player.CanAccessMaribelsHelp()) game.AddPreBoostersToBoard(GetStreakBoosters(), Board.STREAK_EVENT_ID, first: true);

        m_LevelIsFree = layout.Level.LvlIdx == FirstLevel || Player.HasInfiniteLives();
        if (!m_LevelIsFree) Player.AddTries(-1);

        start.m_GStats = game.GetGameStats();
        SaveOnDevice();
        return (game, layout.Goals, layout.Board, "");
    }

    /// <summary>The level that starts next: that of a running endless loop, a special one that was chosen, or the player's own.</summary>
    public int GetLevelToStart() =>
        RunningEndlessLoop()?.GetCurrentLevel()
            ?? (m_PlayerLocalState.m_LevelToLoad >= FirstSpecialLevel ? m_PlayerLocalState.m_LevelToLoad : Player.m_Level);

    /// <summary>Builds a level without a player, to look into it or to measure it. No document changes.</summary>
    public Simulator BuildLevel(Level level, int seed, double difficulty = Global.DEFAULT_DIFFICULTY)
    {
        var (layout, error) = LayOut(level, level.LvlIdx, loop: null);
        return layout == null
            ? throw new ContentException($"Level {level.LvlIdx}", nameof(level.PreIDs), error)
            : BuildLevel(layout, seed, difficulty);
    }

    internal Simulator BuildLevel(LevelLayout layout, int seed, double difficulty = Global.DEFAULT_DIFFICULTY) =>
        NewGame(layout, seed, difficulty, doubleDisco: false, Global.ABTestingIDs.DEFAULT);

    /// <summary>A level as the player's test group gets it; null when it isn't loaded.</summary>
    public Level? GetLevel(int levelId) =>
        m_LoadedLevels.GetValueOrDefault(levelId)?.GetLevel(m_PlayerData?.abSelection ?? Global.ABTestingIDs.DEFAULT);

    /// <summary>
    /// Returns the board's seed for an attempt, counted from 0. A level can define the seeds of its first attempts; after those, the player's own
    /// counter is used.
    /// </summary>
    public int GetLevelSeed(int attempt, int level, int playerSeed)
    {
        const int Unnamed = -1;

        if (!m_LevelSeeds.TryGetValue(level, out var seeds)) return attempt + 1;

        if (attempt >= seeds.Count) return playerSeed;

        return seeds[attempt] == Unnamed ? attempt + 1 : seeds[attempt];
    }

    /// <summary>Rounds to some decimals, ties to the even neighbour.</summary>
    public static double CutValue(double value, int decimals) => DMath.RoundToEven(value, decimals);

    public static float CutValue(float value, int decimals) => (float)CutValue((double)value, decimals);

    /// <summary>The boosters that the player's streak of wins brings into the next level.</summary>
    public List<PreBooster> GetStreakBoosters()
    {
        int level = StreakGiftLevel();
        return level == 0 ? [] : [.. StreakGifts.Take(level + 1)];
    }

    /// <summary>How far the gift for a streak of wins has grown, for the screens.</summary>
    public (bool enabled, int level, int maximum) GetStreakLevel() =>
        Player.CanAccessMaribelsHelp() ? (true, StreakGiftLevel(), MaxStreakGiftLevel) : (false, 0, MaxStreakGiftLevel);

    private int StreakGiftLevel() =>
        Player.HasBuff(PlayerData.ACCOUNT_BUFFS.INF_MARIBEL) ? MaxStreakGiftLevel : Math.Clamp(Player.m_Streak, 0, MaxStreakGiftLevel);

    /// <summary>A level that is ready to be played: its board, goals and refill, created from the definition.</summary>
    internal sealed record LevelLayout(
        Level Level,
        int Index,
        EndlessLoopEvent? Loop,
        List<Piece> Pieces,
        Piece?[,,] Board,
        List<Goal> Goals,
        Board.RefillData Refill);

    private (LevelLayout? layout, string error) LayOutNextLevel(Global.ABTestingIDs abID)
    {
        var loop = RunningEndlessLoop();
        int index = GetLevelToStart();
        if (!m_LoadedLevels.TryGetValue(index, out var container)) return (null, "level container not found");

        return container.GetLevel(abID) is { } level ? LayOut(level, index, loop) : (null, "level not found");
    }

    internal (LevelLayout? layout, string error) LayOut(Level level, int index, EndlessLoopEvent? loop)
    {
        var pieces = new List<Piece>();
        foreach (int id in level.PreIDs)
        {
            if (CopyTemplate(id) is not { } piece) return (null, $"piece {id} not loaded");

            pieces.Add(piece);
        }

        var board = GenerateBoard(level, m_MappingContainer!);
        var (isValid, goals, refill) = GenerateRefillData(level);
        return isValid ? (new LevelLayout(level, index, loop, pieces, board, goals!, refill), "") : (null, "invalid refill");
    }

    private void SettleUnfinishedLevel()
    {
        if (!Player.m_Playing) return;

        // The end must be sorted before the start that follows, even if the clock shows the same time for both.
        var end = NewEntry(Kind.GAMEPLAY_END_LEVEL);
        end.m_TimeStamp--;
        LoseUnfinishedLevel(end);
    }

    /// <summary>Loses a level that the player left without ending it; false if there is none.</summary>
    internal bool LoseUnfinishedLevel()
    {
        if (!Player.m_Playing) return false;

        LoseUnfinishedLevel(NewEntry(Kind.GAMEPLAY_END_LEVEL));
        return true;
    }

    // The entry has no statistics, which tells the server that nothing of the level counts. Its definition may not be loaded any more; then it
    // counts as a normal one.
    private void LoseUnfinishedLevel(PlayerData.PendingEvents end)
    {
        Append(end);
        OnLevelLose(GetLevel(Player.m_Level)?.d ?? Level.DIFFICULTY.NORMAL, Player.abSelection);
        Save();
    }

    private Simulator NewGame(LevelLayout layout, int seed, double runningDifficulty, bool doubleDisco, Global.ABTestingIDs abID)
    {
        var level = layout.Level;
        bool goldenBoosters = Global.GoldenBoosterEnabled(level.LvlIdx);
        var difficulty = new Board.GameDifficulty
        {
            m_CurrentDifficulty = CutValue(runningDifficulty, DifficultyDecimals),
            m_CurrentDifficultySetup = GetDifficultySetup(abID),
        };
        return level.isB
            ? new BonusLevel(layout.Pieces, layout.Board, m_GameConstants!, layout.Goals, level.m, level.RefL, layout.Refill, layout.Index,
                seed, doubleDisco, level.d, difficulty, goldenBoosters)
            : new Simulator(layout.Pieces, layout.Board, m_GameConstants!, layout.Goals, level.m, level.RefL, layout.Refill, layout.Index,
                seed, doubleDisco, level.d, difficulty, isBonusLevel: false, goldenBoosters);
    }

    private double DifficultyOf(Level level)
    {
        if (level.d is Level.DIFFICULTY.DIFFICULT or Level.DIFFICULTY.SUPER_DIFFICULT)
        {
            return Player.m_GameDifficulty + Player.m_HardLevelsOffset;
        }

        return level.isB ? Global.DEFAULT_DIFFICULTY : Player.m_GameDifficulty;
    }

    private void DescribeLevel(Simulator game, LevelLayout layout, Global.ABTestingIDs abID, int seedCounter)
    {
        var stats = game.m_GameStats;
        stats.m_StartStreak = Player.m_Streak;
        stats.m_IsTutorialLevel = Global.TUTORIAL_LEVELS_IDX.Contains(layout.Index);
        stats.m_ABId = abID;
        stats.m_Difficulty = $"{layout.Level.d}";
        stats.m_LevelId = layout.Level.LvlIdx;
        stats.m_LevelSeed = seedCounter;
        if (layout.Loop != null)
        {
            stats.m_IsEndlessLoop = true;
            stats.m_EndlessLoopRound = layout.Loop.m_State.m_Progression;
        }

        game.GetReplayData().m_Streak = Player.m_Streak;
    }
}
