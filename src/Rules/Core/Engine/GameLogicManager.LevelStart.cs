using System.Diagnostics.CodeAnalysis;

namespace Starveil.Rules;

/// <summary>
/// Starting a level. Everything that can fail comes first, so that a level that can't be built costs the player nothing.
/// </summary>
public sealed partial class GameLogicManager
{
    private const int FirstLevel = 1;
    private const int MaxStreakGiftLevel = 3;
    private const int DifficultyDecimals = 4;

    private static readonly Booster.BOOSTER_TYPE_GENERIC[] PreBoosterKinds =
        [Booster.BOOSTER_TYPE_GENERIC.ROCKET, Booster.BOOSTER_TYPE_GENERIC.BOMB, Booster.BOOSTER_TYPE_GENERIC.DISCO];

    private static readonly Booster.BOOSTER_TYPE_GENERIC[] StreakGifts =
    [
        Booster.BOOSTER_TYPE_GENERIC.DRONE, Booster.BOOSTER_TYPE_GENERIC.ROCKET, Booster.BOOSTER_TYPE_GENERIC.BOMB, Booster.BOOSTER_TYPE_GENERIC.DISCO,
    ];

    /// <summary>
    /// Starts the player's next level, or that of a running endless loop, with the pre-level boosters he chose. A level that
    /// he left unfinished counts as lost first. On failure only the error is set, and nothing has changed.
    /// </summary>
    public (Simulator? game, List<Goal>? goals, Piece?[,,]? board, string error) StartSimulation(
        List<Booster.BOOSTER_TYPE_GENERIC> preBoosters,
        Global.ABTestingIDs abID)
    {
        if (m_PlayerData == null)
        {
            return Failed("Player data null");
        }

        var loop = RunningEndlessLoop();
        int index = loop?.GetCurrentLevel() ?? Player.m_Level;
        if (!m_LoadedLevels.TryGetValue(index, out var container))
        {
            return Failed("level container not found");
        }

        if (container.GetLevel(abID) is not { } level)
        {
            return Failed("level not found");
        }

        var pieces = new List<Piece>();
        foreach (int id in level.PreIDs)
        {
            if (CopyTemplate(id) is not { } piece)
            {
                return Failed($"piece {id} not loaded");
            }

            pieces.Add(piece);
        }

        var board = GenerateBoard(level, m_MappingContainer!);
        var (isValid, goals, refill) = GenerateRefillData(level);
        if (!isValid)
        {
            return Failed("invalid refill");
        }

        SettleUnfinishedLevel();

        List<Booster.BOOSTER_TYPE_GENERIC> chosen = [.. preBoosters.Distinct()];
        var start = NewEntry(PlayerData.PLAYER_EVENTS.GAMEPLAY_START_LEVEL, Serialize(chosen), $"{abID}");
        if (Player.m_Seed == -1)
        {
            Player.m_Seed = unchecked((int)start.m_TimeStamp);
        }

        int seed = GetLevelSeed(Math.Max(0, -Player.m_Streak), index, Player.m_Seed);
        var difficulty = new Board.GameDifficulty
        {
            m_CurrentDifficulty = CutValue(DifficultyOf(level), DifficultyDecimals),
            m_CurrentDifficultySetup = GetDifficultySetup(abID),
        };
        bool goldenBoosters = Global.GoldenBoosterEnabled(level.LvlIdx);
        var game = level.isB
            ? new BonusLevel(
                pieces, board, m_GameConstants!, goals!, level.m, level.RefL, refill, index, seed, Player.IsSuperLightBallActive(), level.d, difficulty, goldenBoosters)
            : new Simulator(
                pieces, board, m_GameConstants!, goals!, level.m, level.RefL, refill, index, seed, Player.IsSuperLightBallActive(), level.d, difficulty, isBonusLevel: false, goldenBoosters);

        // From here on the level counts as started.
        Append(start);
        m_LastGameplayEvent = start;
        m_CurrentGame = game;
        m_FreePowerUpUses = Global.GetFreePowerUpsInLevel(index);
        Player.m_Playing = true;
        DescribeLevel(game, level, loop, abID);
        Player.m_Seed++;

        chosen.AddRange(PreBoosterKinds.Where(kind => !chosen.Contains(kind) && Player.GetBoosterAmount(kind).Infinite));
        chosen.RemoveAll(kind => level.BlPreB.Contains(kind) || !Player.UseBooster(kind));
        game.AddPreBoostersToBoard(chosen, Board.PREBOOSTERS_ADDED_ID, first: true);
        if (Player.CanAccessMaribelsHelp())
        {
            game.AddPreBoostersToBoard(GetStreakBoosters(), Board.STREAK_EVENT_ID, first: true);
        }

        if (level.LvlIdx != FirstLevel)
        {
            Player.AddTries(-1);
        }

        start.m_GStats = game.GetGameStats();
        SaveLocal();
        return (game, goals, board, "");

        static (Simulator?, List<Goal>?, Piece?[,,]?, string) Failed(string error) => (null, null, null, error);
    }

    /// <summary>A level as the player's test group gets it; null when it isn't loaded.</summary>
    public Level? GetLevel(int levelId) =>
        m_LoadedLevels.GetValueOrDefault(levelId)?.GetLevel(m_PlayerData?.abSelection ?? Global.ABTestingIDs.DEFAULT);

    /// <summary>
    /// The board's seed for an attempt, counted from 0 losses in a row. Levels may name seeds for their first attempts; after
    /// those the player's own counter takes over.
    /// </summary>
    public int GetLevelSeed(int attempt, int level, int playerSeed)
    {
        const int Unnamed = -1;

        if (!m_LevelSeeds.TryGetValue(level, out var seeds))
        {
            return attempt + 1;
        }

        if (attempt >= seeds.Count)
        {
            return playerSeed;
        }

        return seeds[attempt] == Unnamed ? attempt + 1 : seeds[attempt];
    }

    /// <summary>Rounds to some decimals, ties to the even neighbour.</summary>
    public static double CutValue(double value, int decimals) => Math.Round(value, decimals, MidpointRounding.ToEven);

    public static float CutValue(float value, int decimals) => (float)CutValue((double)value, decimals);

    /// <summary>The boosters that the player's streak of wins brings into the next level.</summary>
    public List<Booster.BOOSTER_TYPE_GENERIC> GetStreakBoosters()
    {
        int level = StreakGiftLevel();
        return level == 0 ? [] : [.. StreakGifts.Take(level + 1)];
    }

    /// <summary>How far the gift for a streak of wins has grown, for the screens.</summary>
    public (bool enabled, int level, int maximum) GetStreakLevel() =>
        Player.CanAccessMaribelsHelp() ? (true, StreakGiftLevel(), MaxStreakGiftLevel) : (false, 0, MaxStreakGiftLevel);

    private int StreakGiftLevel() =>
        Player.HasBuff(PlayerData.ACCOUNT_BUFFS.INF_MARIBEL) ? MaxStreakGiftLevel : Math.Clamp(Player.m_Streak, 0, MaxStreakGiftLevel);

    // The player left a level without ending it. Its definition may not be loaded any more; then it counts as a normal one.
    private void SettleUnfinishedLevel()
    {
        if (!Player.m_Playing)
        {
            return;
        }

        // Even within one reading of the clock the end must sort before the start that follows.
        var end = NewEntry(PlayerData.PLAYER_EVENTS.GAMEPLAY_END_LEVEL);
        end.m_TimeStamp--;
        end.m_GStats = m_CurrentGame?.GetGameStats();
        Append(end);
        OnLevelLose(GetLevel(Player.m_Level)?.d ?? Level.DIFFICULTY.NORMAL, Player.abSelection);
        Save();
    }

    private double DifficultyOf(Level level)
    {
        if (level.d is Level.DIFFICULTY.DIFFICULT or Level.DIFFICULTY.SUPER_DIFFICULT)
        {
            return Player.m_GameDifficulty + Player.m_HardLevelsOffset;
        }

        return level.isB ? Global.DEFAULT_DIFFICULTY : Player.m_GameDifficulty;
    }

    private void DescribeLevel(Simulator game, Level level, EndlessLoopEvent? loop, Global.ABTestingIDs abID)
    {
        var stats = game.m_GameStats;
        stats.m_StartStreak = Player.m_Streak;
        stats.m_IsTutorialLevel = Global.TUTORIAL_LEVELS_IDX.Contains(game.m_LevelID);
        stats.m_ABId = abID;
        stats.m_Difficulty = $"{level.d}";
        stats.m_LevelId = level.LvlIdx;
        stats.m_LevelSeed = Player.m_Seed;
        if (loop != null)
        {
            stats.m_IsEndlessLoop = true;
            stats.m_EndlessLoopRound = loop.m_State.m_Progression;
        }

        game.GetReplayData().m_Streak = Player.m_Streak;
    }
}
