/*
 * Plays the board shuffle, the throws of generators and the custom events of blocks, and records
 * the special creation data of pieces. The handlers look up visuals by simulation ID and start
 * routines that run over several frames. A shuffle holds the input block and the simulation pause
 * for its whole length, whereas a generator's throw takes neither. Routines that wait must check
 * IsShowing afterwards, because a visual can pass to another piece in the meantime.
 */
using System.Numerics;
using Starveil.Economy;
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>The animations of particular blocks, and of shuffling the whole board.</summary>
public sealed partial class SimulatorManager
{
    private void PlayShuffleEffect() => StartRoutine(PerformShuffleAnimation());

    /// <summary>Moves the pieces to their new cells. The board waits until they are there.</summary>
    private IEnumerator PerformShuffleAnimation()
    {
        // Both leases last until the routine ends or is disposed, because the using declarations
        // belong to the whole iterator and not just to its first step.
        using var block = Input.m_InputBlock.Take("shuffle");
        using var pause = m_SimulationPause.Take("shuffle");
        for (var layer = 0; layer < m_SetupPieces.GetLength(2); layer++)
        {
            // Layers of other types keep their pieces where they are.
            if (m_GameSimulator!.m_Board.GetRefillTypeByLayer(layer) == Board.LAYER_TYPE.REFILL) RefreshPiecesOfLayer(layer);
        }
        yield return Wait.Seconds(Constants.m_ShuffleAnimationDuration + Constants.m_ShuffleAnimationPostDuration);
    }

    private void RefreshPiecesOfLayer(int layer)
    {
        for (var x = 0; x < m_SetupPieces.GetLength(0); x++)
        {
            for (var y = 0; y < m_SetupPieces.GetLength(1); y++)
            {
                // The target is the piece's own tile position, so the logical pieces must already
                // have their new cells when this runs. Boosters and standard blocks move; other
                // blocks and pieces without a visual are skipped.
                if (m_SetupPieces[x, y, layer] is (Booster or Block { m_BlockType: Block.BLOCK_TYPE.STANDARD }) and var piece
                    && GetPieceAt(piece.m_SimulationID) is { } visual) PieceTweens.ShuffleMoveTween(visual, piece.m_TilePosition).Play();
            }
        }
    }

    /// <summary>Lets a generator throw pieces to their cells, one after another. For the board, all of them arrive at the same time.</summary>
    private void HandlePieceScheduledToGenerate(Piece generator, List<Piece> pieces, short delayTicks, bool refreshGoals)
    {
        if (GetPieceAt(generator.m_SimulationID) is not { } source || source.GetComponent<PieceGenerator>() is not { } settings) return;
        StartRoutine(source.OnUse(true));
        for (var i = 0; i < pieces.Count; i++)
        {
            if (GetOrCreatePieceVisual(pieces[i], refreshGoals) is { } visual)
                StartRoutine(PerformGenerationAnimation(visual, pieces[i], generator.m_TilePosition, settings, Seconds(delayTicks), i));
        }
    }

    private IEnumerator PerformGenerationAnimation(PieceVisuals visual, Piece piece, Vector2Int from, PieceGenerator settings, float time, int index)
    {
        var body = visual.GetTransform();
        var (start, end) = (new Vector3(from.x, from.y, 0), new Vector3(piece.m_TilePosition.x, piece.m_TilePosition.y, 0));
        body.Position = start;
        visual.SetCurrentState(PieceVisualState.UNDER_ANIMATION_CONTROL);
        visual.Owner.Active = false;
        // The stagger takes at most half of the time, so that some flight time remains. With a
        // delay of 0.1, a time of 0.6 and index 5, the wait is 0.3 rather than 0.5, and the flight
        // gets the other 0.3.
        var wait = Math.Min(settings.m_GenerationDelay * index, time / 2);
        yield return Wait.Seconds(wait);
        if (!IsShowing(visual, piece)) yield break;

        visual.Owner.Active = true;
        visual.Highlight(true);
        var flight = settings.m_PathProperties with { m_Duration = time - wait };
        var path = AnimatedCoinsController.GetHermitePathFromPathProperties(flight, start, end);
        // The size must be read before the scale is set to zero, since the tween grows the body
        // back to it.
        var size = body.Scale;
        body.Scale = Vector3.Zero;
        yield return new Sequence(body)
            .Append(AnimatedCoinsController.GetMoveTweenFromHermitePath(path, body, flight))
            .Insert(0, body.ScaleTo(size, settings.m_ScaleDuration));
        if (!IsShowing(visual, piece)) yield break;
        visual.Highlight(false);
        visual.SetCurrentState(PieceVisualState.SIMULATING);
    }

    private void HandleGeneratorCompleted(Piece generator)
    {
        foreach (var visual in m_GamePieces.Values)
        {
            // The comparison uses the external ID, so visuals of other pieces with the same ID as
            // the generator react too.
            if (!visual.m_OnGoalCompletedAnimation || visual.GetLogicPiece()?.m_ExternalID != generator.m_ExternalID) continue;
            StartRoutine(visual.OnGoalCompleted());
        }
    }

    private void HandleCustomBlockEvent(Piece block, Dictionary<string, string> data)
    {
        if (GetPieceAt(block.m_SimulationID) is { } visual) StartRoutine(visual.OnCustomEventTriggered(data));
        else WarnOfMissing(block, "to trigger custom event");
    }

    private void HandlePieceSpecialData(Piece piece, Dictionary<Piece.SPECIAL_CREATION_DATA, string> data)
    {
        // New data is merged into what is already known for the piece: a repeated key takes the
        // latest value, and other keys stay.
        if (!m_SpecialCreated.TryGetValue(piece.m_SimulationID, out var known)) m_SpecialCreated[piece.m_SimulationID] = known = [];
        foreach (var (key, value) in data) known[key] = value;
    }
}
