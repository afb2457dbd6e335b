namespace Starveil.Simulation;

/// <summary>
/// A booster at work. It lives in the board's effect list, advances one step a tick and reports the positions it reaches;
/// the board turns them into hits. The screens animate it.
/// </summary>
public abstract class EffectBase
{
    public enum EFFECT_TYPE
    {
        UNDEFINED = 0,
        ROW = 1,
        COLUMN = 2,
        AREA = 3,
        CROSS = 4,
        SELECTED_COLOR = 5,
        SELECTED_CONVERT = 6,
        DRONE_SIMPLE = 7,
        DRONE_FUSION = 8,
        DIAGONAL = 9,
    }

    public enum EFFECT_STATE
    {
        /// <summary>Not started.</summary>
        UNDEFINED = 0,
        PLAYING = 1,
        /// <summary>Finished; the board drops it at the start of the next tick.</summary>
        REMOVE = 2,
        /// <summary>Handing out pieces to break, one by one.</summary>
        BREAKING = 3,
        /// <summary>The pause of a disco between its last choice and the bang.</summary>
        WAITING = 4,
    }

    /// <summary>What a step reports when it reaches nothing.</summary>
    protected static readonly List<Vector2Float> Nowhere = [];

    public Vector2Int m_StartTile;
    public EFFECT_TYPE m_EffectType;
    public EFFECT_STATE m_EffectState;
    public Piece? m_SourcePiece1;
    public Piece? m_SourcePiece2;

    /// <summary>While it runs, the player's switches and taps are refused.</summary>
    public bool m_BlocksInput;
    /// <summary>The boosters that caused the effect break on its first playing tick.</summary>
    public bool m_BreaksParentsOnPlay;
    /// <summary>Cells travelled.</summary>
    public int m_CurrentSize;
    public int m_CurrentTick;
    public int m_InitialTime;
    public int m_IntervalTime;
    public int m_WaitTicks;
    public List<Piece> m_SelectedPiecesToBreak = [];
    public long m_EffectId;

    protected EffectBase(
        int x, int y, short initial, short interval, EFFECT_TYPE type, Piece? source1, Piece? source2, long identifier)
    {
        m_StartTile = new Vector2Int(x, y);
        m_InitialTime = initial;
        m_IntervalTime = interval;
        m_EffectType = type;
        m_SourcePiece1 = source1;
        m_SourcePiece2 = source2;
        m_EffectId = identifier;
    }

    /// <summary>Runs one tick. Returns the positions reached, which may lie between two cells. The caller may keep the list.</summary>
    public abstract List<Vector2Float> TickEffect(Board board);

    /// <summary>While <see cref="EFFECT_STATE.BREAKING"/>: the next piece to break, or none on this tick.</summary>
    public virtual Piece? BreakTick(Board board) => null;

    public void SetBreakPieces(List<Piece> pieces) => m_SelectedPiecesToBreak = pieces;
    public EFFECT_TYPE GetEffectType() => m_EffectType;
    public EFFECT_STATE GetEffectState() => m_EffectState;
    public Piece? GetSourcePiece1() => m_SourcePiece1;
    public Piece? GetSourcePiece2() => m_SourcePiece2;
    public bool BlocksInput() => m_BlocksInput;
    public Vector2Int GetStartTile() => m_StartTile;

    /// <summary>Whether the effect has started; the first time, it begins to play.</summary>
    protected bool HasStarted()
    {
        if (m_CurrentTick < m_InitialTime) return false;
        if (m_EffectState == EFFECT_STATE.UNDEFINED) m_EffectState = EFFECT_STATE.PLAYING;
        return true;
    }

    /// <summary>Whether a step falls on this tick, for effects that act once per interval.</summary>
    protected bool IsOnInterval() => (m_CurrentTick - m_InitialTime) % m_IntervalTime == 0;
}
