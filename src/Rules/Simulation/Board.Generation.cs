using GenerationSpecs = Starveil.Simulation.Piece.GenerationSpecs;

namespace Starveil.Simulation;

/// <content>Blocks that make pieces: in the cells around them, or somewhere on the board, where they land a little later.</content>
public sealed partial class Board
{
    /// <summary>Chooses cells in a layer for copies of a template, up to a maximum number.</summary>
    private delegate List<Vector2Int> PositionQuery(int amount, int layer, Piece template, HashSet<long> excludedIds);

    /// <summary>Makes the pieces of a generator. It ignores hits until they have landed.</summary>
    /// <param name="generator">The block.</param>
    /// <param name="pieces">What set it off; these pieces are not replaced.</param>
    /// <param name="extraTicks">Ticks until it starts.</param>
    private void PieceGenerationEvent(Block generator, List<Piece>? pieces, short extraTicks)
    {
        var specs = generator.m_GenerationSpecs;
        var template = m_AllPieces.Find(piece => piece.m_ExternalID == specs.m_GeneratedPieceId);
        if (template == null || specs.m_GenerationType == GenerationSpecs.GENERATION_TYPE.UNDEFINED) return;
        generator.m_IsBlocked = true;
        HashSet<long> excludedIds = [.. (pieces ?? []).Select(piece => piece.m_SimulationID)];
        switch (specs.m_GenerationType)
        {
            case GenerationSpecs.GENERATION_TYPE.AREA:
                GenerateArea(generator, template, extraTicks);
                break;
            case GenerationSpecs.GENERATION_TYPE.RANDOM:
                GenerateRandomPiecesEvent(generator, template, GetAvaliableRandomPositionStandardDifferentPiece, extraTicks, excludedIds);
                break;
            case GenerationSpecs.GENERATION_TYPE.RANDOM_TOP:
                GenerateRandomPiecesEvent(generator, template, GetAvaliableRandomTopPositionStandardDifferentPiece, extraTicks, excludedIds);
                break;
        }
    }

    private void GenerateArea(Block generator, Piece template, short extraTicks)
    {
        var specs = generator.m_GenerationSpecs;
        var cell = generator.m_TilePosition;
        var generated = m_PieceListsPool.GetItem();
        for (var x = cell.x - specs.m_SizeXLeft; x <= cell.x + specs.m_SizeXRight; x++)
        {
            for (var y = cell.y - specs.m_SizeYDown; y <= cell.y + specs.m_SizeYUp; y++)
            {
                if (IsInBoundsAndNotBlocked(x, y)) generated.Add(MakeGeneratedPiece(generator, template, x, y));
            }
        }
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
            BREAK_TRIGGER.GENERATION_ADDITIVE, brokenPieces: null, triggerPieces: null, extraTicks + m_CurrentGameConstants.m_PiecesBreakTime,
            generatedPieces: generated, unblockedPieces: [generator]));
    }

    private void GenerateRandomPiecesEvent(Block generator, Piece template, PositionQuery query, short extraTicks, HashSet<long> excludedIds)
    {
        var specs = generator.m_GenerationSpecs;
        var amount = specs.m_GenerationAmount;
        // A generator that does not raise its goal never makes more than the goal still needs.
        var goal = specs.m_IncrementsGoal ? null : m_Goals.Find(goal => goal.m_Target.m_ExternalID == specs.m_GeneratedPieceId);
        if (goal != null) amount = Math.Min(amount, Math.Max(0, goal.MissingSeen()));
        var layer = generator.m_Layer + GetLayerOffset(template);
        var due = unchecked((short)(m_CurrentGameConstants.m_GenerationDelay + extraTicks));
        var generated = m_PieceListsPool.GetItem();
        foreach (var cell in query(amount, layer, template, excludedIds))
        {
            if (template.m_GenerationPosition == Piece.GENERATION_POSITION.REFILL)
            {
                if (m_Board[cell.x, cell.y, layer] is { } falling) MoveUpUntilCant(falling, hold: false);
                m_PiecesDelayed[cell.x, cell.y, layer] = m_CurrentTick + extraTicks + m_CurrentGameConstants.m_GenerationDelay;
            }
            var piece = MakeGeneratedPiece(generator, template, cell.x, cell.y);
            m_PendingToGeneratePositions[cell.x, cell.y, layer] = piece.m_SimulationID;
            generated.Add(piece);
        }
        if (!specs.m_IncrementsGoal) CountForGoal(generator, generated, goal, amount);
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
            specs.m_IncrementsGoal ? BREAK_TRIGGER.GENERATION_ADDITIVE : BREAK_TRIGGER.GENERATION_PREVENTIVE,
            brokenPieces: null, triggerPieces: m_PieceListsPool.GetItem(generator), due, generatedPieces: generated, unblockedPieces: [generator]));
        OnPieceScheduledToGenerate?.Invoke(generator, generated, due, specs.m_IncrementsGoal);
    }

    /// <summary>Counts the new pieces for their goal. If there was no room for some, the goal is lowered by as many.</summary>
    private void CountForGoal(Block generator, List<Piece> generated, Goal? goal, int amount)
    {
        foreach (var piece in generated) SetAsGoalIfNeeded(piece);
        if (goal == null) return;
        var shortfall = amount - generated.Count;
        if (shortfall > 0)
        {
            goal.m_NeededAmount -= shortfall;
            OnGoalRecalculated?.Invoke(goal.m_Target.m_ExternalID, shortfall);
        }
        if (generated.Count > 0 && goal.MissingSeen() == 0) OnGeneratorCompleted?.Invoke(generator);
    }

    private Piece MakeGeneratedPiece(Block generator, Piece template, int x, int y)
    {
        var layer = (byte)(generator.m_Layer + GetLayerOffset(template));
        var piece = GetPieceCopyWrapper(template, x, y, x, y, layer, trackAsCreated: true);
        piece.SetBreakValue(generator.m_GenerationSpecs.m_GenerationBreakValue);
        return piece;
    }

    /// <summary>How far above its generator's layer a piece lands.</summary>
    internal static int GetLayerOffset(Piece piece) => piece.m_GenerationPosition switch
    {
        Piece.GENERATION_POSITION.UP => 1,
        Piece.GENERATION_POSITION.DOWN => -1,
        _ => 0,
    };
}
