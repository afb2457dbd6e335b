namespace Starveil.Simulation;

/// <summary>
/// The board of a running level: the pieces by cell and layer, the tick, the running effects, the queued updates and one event for
/// every change. x is the column from the left, y the row from the bottom; layer 0 holds the floor, layers 1 and up the pieces.
/// The same level, seed and player actions at the same ticks give the same board on every machine, so the order of every scan, of
/// every list and of every random draw is part of its behaviour.
/// </summary>
public sealed partial class Board
{
    // Where boosters and power-ups that the rules place on the board come from.
    public const string PREBOOSTERS_ADDED_ID = "PreBoosters";
    public const string MOVES_PREBOOSTERS_ADDED_ID_2 = "MovesPreBoosters_2";
    public const string MOVES_PREBOOSTERS_ADDED_ID_3 = "MovesPreBoosters_3";
    public const string STREAK_EVENT_ID = "StreakGift";
    public const string POWER_UP_USED_ID = "PowerUps";
    public const string POWER_UP_FREE_USED_ID = "FreePowerUps";

    /// <summary>What a layer does: only REFILL layers fall and receive new pieces.</summary>
    public enum LAYER_TYPE
    {
        STATIC = 0,
        REFILL = 1,
    }

    public Piece?[,,] m_Board;
    public long m_CurrentTick;
    public readonly int m_BoardSizeX;
    public readonly int m_BoardSizeY;
    public readonly int m_BoardSizeZ;
    public readonly VelkRandom m_Random;
    public readonly Simulator.GameConstants m_CurrentGameConstants;
    public readonly Level.DIFFICULTY m_LevelDifficulty;
    public readonly GameDifficulty m_DifficultySetup;
    public readonly ReplayData m_ReplayData = new();
    public readonly bool m_DoubleDiscoEnabled;
    public readonly bool m_IsBonusLevel;
    public readonly bool m_GoldenBoostersEnabled;

    // The level's piece definitions, and the kinds among them.
    public readonly List<Piece> m_AllPieces;
    public readonly List<PowerUp> m_PowerUps;
    public readonly List<Booster> m_Boosters;
    public readonly List<Piece> m_StandardPieces;

    // Moves, actions and gold.
    public int m_MovesMade;
    public int m_ActionsMade;
    public int m_MovesAllowed;
    public int m_MovesToBoostersGold;
    public int m_ActionExtraGold;
    public int m_BoostersCounter;

    // Goals. The map lists the goal pieces and generators on the board by piece id, then by simulation id, both ascending:
    // its order decides where drones fly.
    public readonly List<Goal> m_Goals;
    public readonly SortedDictionary<int, SortedDictionary<long, Piece>> m_CurrentGoalInScreen = [];

    // Settling.
    public bool m_IsBoardStable = true;
    public bool m_IsStableWithoutDisco = true;
    internal readonly int m_TicksStableMinimum = 2;
    internal int m_StableTickTries;

    // The player's latest action, and when the board began to answer it.
    private int m_AnsweredAction;
    private long m_AnswerStart;
    private int m_ActionsEnded;

    // The last identifier given to a piece, an effect and a board update.
    internal long m_CurrentPieces;
    internal long m_CurrentEffects;
    internal long m_CurrentBEvents;

    // Work under way.
    internal readonly List<EffectBase> m_EffectEvents = [];
    internal readonly List<BoardUpdateEvent> m_CurrentBreakEvents = [];
    internal readonly List<BoardUpdateEvent> m_TriggeredBreakEvents = [];
    internal readonly BoardUpdateEvent?[] m_MatchesDone = new BoardUpdateEvent?[2];
    internal readonly int[] m_AirSwitchClear = [-1, -1, -1];
    internal readonly BlockEvents m_BlockEvents = new();
    internal readonly QueueListPool<Piece> m_PieceListsPool = new();

    // The end of a won level.
    internal List<Booster>? m_EndGameBoosters;
    internal bool m_EndGameBoostersStarted;
    internal long m_NextEndGameBoosterTick;

    // Shuffles and hints.
    internal readonly int m_MaxAutoShuffles = 10;
    public int m_AtuoShuffleCount;
    internal int m_CurrentAtuoShuffleCount;
    internal bool m_ShuffleOcurred;
    internal readonly List<Piece>[] m_ShuffledPieces;
    internal readonly List<PossibleMatchData> m_PossibleMatchesHints = [];
    internal readonly Piece?[,] m_AuxPiecesBoard2D;

    // Matches waiting for their pieces to come to rest.
    internal readonly (Booster.BOOSTER_TYPE_GENERIC Generic, Booster.BOOSTER_TYPE Type, List<Piece>? Pieces, long Tick)[,,] m_CacheMatches;
    internal readonly HashSet<long> m_AuxHashSet = new(40) { -1 };

    /// <summary>Whether any cell may hold a cached match.</summary>
    private bool m_HasCachedMatches;

    /// <summary>Whether a block did something in the last tick because of a behaviour that is checked all the time.</summary>
    private bool m_HasTickEventActed;

    // Falling and refilling.
    internal readonly LAYER_TYPE[] m_LayerTypes = new LAYER_TYPE[LayerRoles];
    internal readonly bool[,] m_BlockedPositions;
    internal readonly int[] m_AmountUnavaliableTop;
    internal readonly int[] m_AmountUnavaliableBottom;
    internal readonly long[,,] m_PiecesDelayed;
    internal readonly long[,,] m_PendingToGeneratePositions;
    internal readonly long[,] m_ColumnLastSpawn;
    internal readonly int[,] m_AmountAvalialeByColumn;
    internal readonly bool[,,] m_AuxBoard2DDiagMove;
    internal readonly Queue<Vector2Int> m_RefreshQueue = [];

    // New pieces and their colours.
    internal RefillData m_RefillData;
    internal bool m_PiecesOverriden;
    internal readonly int[,] m_AuxPieceSpawnMat;

    /// <summary>A number for each colour that drops, from 1 up; 0 for the other colours. The second one is for the end of the level.</summary>
    internal readonly int[] m_ColorNumbers, m_EndGameColorNumbers;

    // Hits and targets.
    internal readonly bool[,] m_AuxBoolBoard2D;
    internal readonly TileWeight[,] m_WeightsCache;
    internal readonly int m_MaxRandomLoop = 60;
    internal readonly bool fusionsCountOnCreate;
    internal readonly bool extraFusionsCountAsCreated;

    private const int LayerRoles = 6;
}
