namespace Starveil.Simulation;

/// <summary>
/// One running level: its board, the player's moves, the statistics, the replay record, and the states from playing to finished.
/// The owner calls <see cref="Tick"/> once per fixed step of 1/60 s; listeners of its events must not call back into it.
/// </summary>
public partial class Simulator
{
    public enum BOARD_STATE
    {
        PLAYING = 0,
        WAIT_MOVES = 1,
        ENDING = 2,
        GAME_FINISHED = 3,
    }

    public Board m_Board { get; }
    public bool m_GameIsOver { get; protected set; }
    public BOARD_STATE m_BoardState { get; protected set; }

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
        Board.GameDifficulty difficultySetup, bool isBonusLevel, bool goldenBoostersEnabled) => throw new NotImplementedException();

    /// <summary>One step of the level.</summary>
    public void Tick()
    {
        m_Board.Tick();
        StateTick();
    }

    public virtual void StateTick() => throw new NotImplementedException();

    /// <summary>Swaps two neighbouring cells; true when the board kept the swap.</summary>
    public bool Switch(Vector2Int tilePosition1, Vector2Int tilePosition2) => throw new NotImplementedException();

    /// <summary>Taps a cell; true when the board accepted the tap.</summary>
    public bool Click(Vector2Int tilePosition) => throw new NotImplementedException();

    public bool CanApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE powerUpType) => throw new NotImplementedException();

    /// <summary>Uses a power-up; the caller has asked <see cref="CanApplyPowerUpAt"/> first.</summary>
    public void ApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE powerUpType, string sourceId) => throw new NotImplementedException();

    /// <summary>Places boosters that the player brings into the level and notes where they came from.</summary>
    public void AddPreBoostersToBoard(List<Booster.BOOSTER_TYPE_GENERIC>? boosters, string id, bool first) =>
        throw new NotImplementedException();

    /// <summary>Adds bought moves; with 0 the player refused to buy and the level ends.</summary>
    public void AddMovesAllowed(int amount) => throw new NotImplementedException();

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
    public bool BoardNotValid() => throw new NotImplementedException();

    public virtual bool GameIsOver() => GoalsCompleted() || (GetMovesLeft() < 1 && IsBoardStable());
    public virtual bool WinConditionMet() => GoalsCompleted();
    public virtual bool UserCanMakeAction() => GetMovesLeft() >= 1 && !GoalsCompleted();
    public virtual bool IsBonusLevel() => false;
    public virtual int GetCoinsBroken() => 0;

    /// <summary>The gold of leftover moves turned into boosters.</summary>
    public int GetBoostersExtraGold() => throw new NotImplementedException();

    /// <summary>The gold earned by rewarded actions.</summary>
    public int GetActionsExtraGold() => throw new NotImplementedException();

    public int GetTotalExtraGold() => GetActionsExtraGold() + GetBoostersExtraGold() + GetCoinsBroken();
    public int GetGameSeed() => m_Board.GetSeed();

    /// <summary>The live statistics, with the goals and the move budget brought up to date.</summary>
    public GameplayStats GetGameStats() => throw new NotImplementedException();

    public bool IsGoldenBoostersEnabled() => m_Board.m_GoldenBoostersEnabled;
    public bool IsSuperLightBallEnabled() => m_Board.m_DoubleDiscoEnabled;
    public Board.ReplayData GetReplayData() => m_Board.m_ReplayData;
    public Piece? GetTopPieceAt(int x, int y) => throw new NotImplementedException();
}
