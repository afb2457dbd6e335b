namespace Starveil.Simulation;

/// <summary>
/// The mirror ball. It picks the pieces of one colour, one per interval, and holds them; after a pause the board breaks them
/// together, or, when it was fused with a booster, sets off the boosters they were turned into. A double one takes a second
/// colour when the first is used up.
/// </summary>
public sealed class EffectDisco : EffectBase
{
    private const int PauseTicks = 48;

    public Piece.COLOR m_SelectedColor;
    public Piece.COLOR m_PreviousSelectedColor;
    /// <summary>The colours taken so far, the first one first.</summary>
    public List<Piece.COLOR> m_AffectedColors = [];
    public bool m_IsSecondPhase;
    public bool m_IsDouble;
    public Piece? m_FinalPieceToBreak;
    public long m_FakeID1;
    public long m_FakeID2;

    public EffectDisco(
        int x, int y, short initial, short interval, Piece? source1, Piece? source2, long identifier,
        EFFECT_TYPE type, Piece.COLOR color, bool isDouble)
        : base(x, y, initial, interval, type, source1, source2, identifier)
    {
        m_BlocksInput = true;
        m_SelectedColor = color;
        m_IsDouble = isDouble;
        if (color != Piece.COLOR.UNDEFINED) m_AffectedColors.Add(color);
    }

    public void SetFinalPieceToBreak(Piece? piece) => m_FinalPieceToBreak = piece;

    public override List<Vector2Float> TickEffect(Board board)
    {
        if (m_EffectState == EFFECT_STATE.WAITING)
        {
            Wait();
            return Nowhere;
        }
        var reached = Nowhere;
        if (HasStarted() && IsOnInterval())
        {
            if (PerformSelectedColorTick(board) is { } cell)
            {
                reached = [new Vector2Float(cell.x, cell.y)];
            }
            else if (m_EffectState == EFFECT_STATE.REMOVE)
            {
                m_EffectState = EFFECT_STATE.WAITING;
                m_WaitTicks = PauseTicks;
            }
        }
        m_CurrentTick++;
        return reached;
    }

    public override Piece? BreakTick(Board board)
    {
        if (m_IntervalTime != 0 && !IsOnInterval())
        {
            m_CurrentTick++;
            return null;
        }
        // The tick counter no longer advances from here on, so one piece is broken in every tick.
        while (m_SelectedPiecesToBreak.Count > 0)
        {
            var piece = m_SelectedPiecesToBreak[0];
            m_SelectedPiecesToBreak.RemoveAt(0);
            var cell = piece.GetTilePosition();
            if (board.GetPieceAt(cell.x, cell.y, piece.GetLayer()) is { } found && found.m_SimulationID == piece.m_SimulationID && !found.IsBlocked())
            {
                if (m_SelectedPiecesToBreak.Count == 0 && m_FinalPieceToBreak == null) m_EffectState = EFFECT_STATE.REMOVE;
                return piece;
            }
        }
        // Something else may have set the last booster off already; the disco ends all the same.
        var last = m_FinalPieceToBreak;
        m_FinalPieceToBreak = null;
        m_EffectState = EFFECT_STATE.REMOVE;
        return last is { m_IsBlocked: false } ? last : null;
    }

    private void Wait()
    {
        if (m_WaitTicks < 1) m_EffectState = m_EffectType == EFFECT_TYPE.SELECTED_CONVERT ? EFFECT_STATE.BREAKING : EFFECT_STATE.REMOVE;
        else m_WaitTicks--;
    }

    /// <summary>The cell of the next piece to take, or none: because pieces are still on their way, or because it is done.</summary>
    private Vector2Int? PerformSelectedColorTick(Board board)
    {
        if (m_SelectedColor == Piece.COLOR.UNDEFINED && !ChooseColor(board))
        {
            m_EffectState = EFFECT_STATE.REMOVE;
            return null;
        }
        var piece = board.GetFirstAvaliablePieceByColor(m_SelectedColor);
        if (piece == null && board.m_IsStableWithoutDisco)
        {
            if (m_IsDouble && !m_IsSecondPhase)
            {
                m_IsSecondPhase = true;
                m_PreviousSelectedColor = m_SelectedColor;
                m_SelectedColor = Piece.COLOR.UNDEFINED;
            }
            else
            {
                m_EffectState = EFFECT_STATE.REMOVE;
            }
        }
        return piece?.GetTilePosition();
    }

    /// <summary>Takes the most common colour that no other disco holds.</summary>
    private bool ChooseColor(Board board)
    {
        var counts = board.GetPiecesAmountByColor();
        foreach (var effect in board.m_EffectEvents)
        {
            if (effect is EffectDisco { m_EffectType: EFFECT_TYPE.SELECTED_COLOR } disco)
            {
                counts[(int)disco.m_SelectedColor] = 0;
                counts[(int)disco.m_PreviousSelectedColor] = 0;
            }
        }
        m_SelectedColor = Board.GetMostCommonColor(counts, m_PreviousSelectedColor);
        if (m_SelectedColor == Piece.COLOR.UNDEFINED) return false;
        m_AffectedColors.Add(m_SelectedColor);
        return true;
    }
}
