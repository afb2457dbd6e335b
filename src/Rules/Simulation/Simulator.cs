using MOVE_TYPE = Starveil.Simulation.Board.ReplayData.ReplayMove.MOVE_TYPE;

namespace Starveil.Simulation;

/// <summary>
/// One running level: its board, the player's moves, the statistics, the replay record, and the states from playing to finished.
/// The owner calls <see cref="Tick"/> once per fixed step of 1/60 s; listeners of its events must not call back into it.
/// </summary>
public partial class Simulator
{
    /// <summary>The kind of piece that is a coin.</summary>
    public const int COIN_ID = 41;

    private const float SecondsPerTick = 0.016666668f;

    private static readonly Vector2Int NoCell = new(-1, -1);

    public enum BOARD_STATE
    {
        PLAYING = 0,
        WAIT_MOVES = 1,
        ENDING = 2,
        GAME_FINISHED = 3,
    }

    public Board m_Board { get; }
    public bool m_GameIsOver { get; private set; }
    public BOARD_STATE m_BoardState { get; private set; }

    /// <summary>The level has ended: true when it was won.</summary>
    public event Action<bool>? OnGameEnded;

    /// <summary>The moves ran out with goals still open.</summary>
    public event Action? OnWaitMoves;

    /// <summary>How often moves were added.</summary>
    public int m_Retries { get; set; }

    public int m_LevelID { get; }
    public GameplayStats m_GameStats { get; } = new();

    public Simulator(List<Piece> allPieces, Piece?[,,] boardPieces, GameConstants gameConstants, List<Goal> goals, int movesAllowed,
        List<int> refillLayers, Board.RefillData refillData, int levelId, int seed, bool doubleDiscoEnabled, Level.DIFFICULTY difficulty,
        Board.GameDifficulty difficultySetup, bool isBonusLevel, bool goldenBoostersEnabled)
    {
        gameConstants.Initialize();
        m_LevelID = levelId;
        m_Board = new Board(boardPieces, gameConstants, allPieces, goals, refillLayers, refillData, seed, doubleDiscoEnabled, difficulty,
            difficultySetup, isBonusLevel, goldenBoostersEnabled);
        m_Board.m_ReplayData.m_Level = levelId;
        m_Board.OnFusionMade += CountFusion;
        m_Board.OnPieceCreatedTracking += CountCreated;
        m_Board.OnPiecesBrokenNew += CountBroken;
        m_Board.m_MovesAllowed = movesAllowed;
    }

    /// <summary>One step of the level.</summary>
    public void Tick()
    {
        m_Board.Tick();
        StateTick();
    }

    /// <summary>
    /// Runs the level until a tick, with the same result as single ticks. Skips the time in which the board only waits for the player.
    /// </summary>
    internal void TickTo(long tick)
    {
        var canWait = true;
        while (m_Board.m_CurrentTick < tick)
        {
            var wasStable = IsBoardStable();
            Tick();
            if (!IsBoardStable()) canWait = true;
            // Tried only once each time that the board has settled, because finding out costs as much as a tick.
            else if (wasStable && canWait && m_BoardState != BOARD_STATE.ENDING) canWait = m_Board.TryWait(tick);
        }
    }

    /// <summary>Swaps two neighbouring cells; true when the board kept the swap.</summary>
    public bool Switch(Vector2Int tilePosition1, Vector2Int tilePosition2)
    {
        var distance = Math.Abs((long)tilePosition1.y - tilePosition2.y) + Math.Abs((long)tilePosition1.x - tilePosition2.x);
        if (!UserCanMakeAction() || distance != 1) return false;
        CountMove(1);
        var kept = m_Board.TrySwitch(tilePosition1.x, tilePosition1.y, tilePosition2.x, tilePosition2.y);
        return FinishMove(kept, MOVE_TYPE.SWITCH, tilePosition1, tilePosition2);
    }

    /// <summary>Taps a cell; true when the board accepted the tap.</summary>
    public bool Click(Vector2Int tilePosition)
    {
        if (!UserCanMakeAction()) return false;
        CountMove(1);
        return FinishMove(m_Board.Click(tilePosition.x, tilePosition.y), MOVE_TYPE.CLICK, tilePosition, NoCell);
    }

    public bool CanApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE powerUpType) =>
        UserCanMakeAction() && m_Board.CanApplyPowerUpAt(x, y, powerUpType);

    /// <summary>Uses a power-up. Check with <see cref="CanApplyPowerUpAt"/> first.</summary>
    public void ApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE powerUpType, string sourceId)
    {
        var used = sourceId switch
        {
            Board.POWER_UP_FREE_USED_ID => m_GameStats.m_FreePowerUpsUsed,
            Board.POWER_UP_USED_ID => m_GameStats.m_PowerUpsUsed,
            _ => m_GameStats.m_OtherPowerUpsUsed,
        };
        Count(used, powerUpType.ToString());
        Record(MOVE_TYPE.POWER_UP, new Vector2Int(x, y), NoCell, powerUpType);
        m_Board.m_ActionsMade++;
        m_Board.ApplyPowerUpAt(x, y, powerUpType);
    }

    /// <summary>Places boosters that the player brings into the level and notes where they came from.</summary>
    public void AddPreBoostersToBoard(List<Booster.BOOSTER_TYPE_GENERIC>? boosters, string id, bool first)
    {
        if (boosters is not { Count: > 0 }) return;
        var given = id switch
        {
            Board.PREBOOSTERS_ADDED_ID => m_GameStats.m_PreBoostersUsed,
            Board.STREAK_EVENT_ID => m_GameStats.m_StreakPreBoostersGiven,
            _ => m_GameStats.m_OtherPreBoostersGiven,
        };
        given.AddRange(boosters.Select(booster => (int)booster));
        if (id == Board.PREBOOSTERS_ADDED_ID)
        {
            // The win-streak gift is not recorded: a replay gets it again from the recorded streak.
            m_Board.m_ReplayData.m_PreBoosters.AddRange(boosters);
        }
        m_Board.AddBoostersToBoard(boosters, id, whenStable: first);
    }

    /// <summary>Adds bought moves; with 0 the player refused to buy and the level ends.</summary>
    public void AddMovesAllowed(int amount)
    {
        m_Board.m_MovesAllowed += amount;
        var difficulty = m_Board.m_DifficultySetup;
        difficulty.m_CurrentDifficulty = Math.Min(difficulty.m_CurrentDifficulty, difficulty.m_CurrentDifficultySetup.m_DefaultDifficulty);
        if (amount < 1)
        {
            m_BoardState = BOARD_STATE.ENDING;
            return;
        }
        m_Retries++;
        m_BoardState = BOARD_STATE.PLAYING;
    }

    public void CallGameEnded(bool win) => OnGameEnded?.Invoke(win);

    public void CallOnWaitMoves() => OnWaitMoves?.Invoke();

    public BOARD_STATE GetBoardState() => m_BoardState;
    public bool IsBoardStable() => m_Board.m_IsBoardStable;
    public bool GoalsCompleted() => m_Board.GoalsCompleted();
    public bool HasMovesLeft() => GetMovesLeft() > 0;
    public int GetMovesLeft() => GetMovesAllowed() - GetMovesMade();
    public int GetMovesMade() => m_Board.m_MovesMade;
    public int GetMovesAllowed() => m_Board.m_MovesAllowed;

    /// <summary>The automatic shuffles are exhausted.</summary>
    public bool BoardNotValid() => m_Board.MaxShufflesReached();

    public virtual bool GameIsOver() => GoalsCompleted() || (GetMovesLeft() < 1 && IsBoardStable());
    public virtual bool WinConditionMet() => GoalsCompleted();
    public virtual bool UserCanMakeAction() => GetMovesLeft() >= 1 && !GoalsCompleted();
    public virtual bool IsBonusLevel() => false;
    public virtual int GetCoinsBroken() => 0;

    /// <summary>The gold of leftover moves turned into boosters.</summary>
    public int GetBoostersExtraGold() => m_Board.GetEndOfLevelExtraGold();

    /// <summary>The gold earned by rewarded actions.</summary>
    public int GetActionsExtraGold() => m_Board.GetActionsExtraGold();

    public int GetTotalExtraGold() => GetActionsExtraGold() + GetBoostersExtraGold() + GetCoinsBroken();
    public int GetGameSeed() => m_Board.GetSeed();

    /// <summary>The live statistics, with the goals and the move budget brought up to date.</summary>
    public GameplayStats GetGameStats()
    {
        m_GameStats.m_Goals = m_Board.m_Goals;
        m_GameStats.m_MaximumMoves = GetMovesAllowed();
        return m_GameStats;
    }

    public bool IsGoldenBoostersEnabled() => m_Board.m_GoldenBoostersEnabled;
    public bool IsSuperLightBallEnabled() => m_Board.m_DoubleDiscoEnabled;
    public Board.ReplayData GetReplayData() => m_Board.m_ReplayData;
    public Piece? GetTopPieceAt(int x, int y) => m_Board.GetTopPieceAt(x, y);

    /// <summary>The level is won as soon as the board is at rest.</summary>
    protected virtual bool IsWon() => GoalsCompleted();

    /// <summary>Advances the state of the level once the board has moved.</summary>
    private void StateTick()
    {
        switch (m_BoardState)
        {
            case BOARD_STATE.PLAYING:
                TickPlaying();
                break;
            case BOARD_STATE.ENDING when !m_GameIsOver:
                AnnounceEnd();
                break;
            case BOARD_STATE.ENDING when IsBoardStable() || BoardNotValid():
                // The last boosters may have broken more coins.
                m_GameStats.m_CoinsBroken = GetCoinsBroken();
                m_BoardState = BOARD_STATE.GAME_FINISHED;
                break;
        }
    }

    private void TickPlaying()
    {
        // Checked before the shuffles: a player who clears the last pieces leaves no possible move, but has won.
        if (IsBoardStable() && IsWon())
        {
            RecordWin();
            RecordTime();
            m_BoardState = BOARD_STATE.ENDING;
        }
        else if (BoardNotValid())
        {
            m_BoardState = BOARD_STATE.ENDING;
            CallGameEnded(false);
        }
        else if (IsBoardStable() && GetMovesLeft() <= 0)
        {
            m_BoardState = BOARD_STATE.WAIT_MOVES;
            CallOnWaitMoves();
        }
    }

    /// <summary>Turns the leftover moves of a won level into boosters and tells how the level ended; the boosters fire after it.</summary>
    private void AnnounceEnd()
    {
        var won = GoalsCompleted();
        if (won)
        {
            m_Board.EndGameAction();
            RecordWin();
        }
        // First, because listeners save the win. A server that replays the level knows only the statistics at the end of each tick.
        RecordTime();
        CallGameEnded(won);
        m_GameIsOver = true;
    }

    private void RecordWin()
    {
        m_GameStats.m_IsWin = true;
        m_GameStats.m_CoinsBroken = GetCoinsBroken();
        m_GameStats.m_EndOfLevelGold = GetBoostersExtraGold();
        m_GameStats.m_ActionsGold = GetActionsExtraGold();
    }

    private void RecordTime()
    {
        m_GameStats.m_Time = m_Board.m_CurrentTick * SecondsPerTick;
        m_GameStats.m_AutoShuffles = m_Board.m_AtuoShuffleCount;
    }

    /// <summary>Counts a move before the board has accepted it, because the board needs the new number to check the move.</summary>
    private void CountMove(int amount)
    {
        m_Board.m_MovesMade += amount;
        m_Board.m_ActionsMade += amount;
    }

    private bool FinishMove(bool accepted, MOVE_TYPE type, Vector2Int cell1, Vector2Int cell2)
    {
        if (!accepted)
        {
            CountMove(-1);
            return false;
        }
        m_GameStats.m_MovesMade++;
        Record(type, cell1, cell2, PowerUp.POWERUP_TYPE.UNDEFINED);
        return true;
    }

    private void Record(MOVE_TYPE type, Vector2Int cell1, Vector2Int cell2, PowerUp.POWERUP_TYPE powerUp) =>
        GetReplayData().m_Moves.Add(new Board.ReplayData.ReplayMove(type, cell1, cell2, powerUp, m_Board.m_CurrentTick));

    private void CountFusion(Booster.BOOSTER_TYPE_GENERIC booster1, Booster.BOOSTER_TYPE_GENERIC booster2) =>
        m_GameStats.m_FusionsMade.Add((booster1, booster2));

    private void CountCreated(Piece piece)
    {
        if (!Counts(piece)) return;
        Count(m_GameStats.m_CreatedPieces, piece.m_ExternalID);
        if (piece is Booster { m_BoosterLevel: > 0 }) Count(m_GameStats.m_CreatedGoldenPieces, piece.m_ExternalID);
    }

    private void CountBroken(List<Piece>? pieces, int ticks, Board.BREAK_TRIGGER trigger)
    {
        if (pieces == null) return;
        foreach (var piece in pieces)
        {
            if (Counts(piece)) Count(m_GameStats.m_BrokenPieces, piece.m_ExternalID);
        }
    }

    /// <summary>Once the level is ending, only the coins of a bonus level still count.</summary>
    private bool Counts(Piece piece) => m_BoardState != BOARD_STATE.ENDING || (IsBonusLevel() && piece.m_ExternalID == COIN_ID);

    private static void Count<TKey>(Dictionary<TKey, int> counts, TKey key) where TKey : notnull =>
        counts[key] = counts.GetValueOrDefault(key) + 1;
}
