using System.Numerics;
using Starveil.LevelVisuals;
using static Starveil.App.AudioManager;

namespace Starveil.LevelPlay;

/// <summary>Everyday changes of the board: pieces appear, fall, land, switch, are hit without breaking, and go back to their first state.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>A refused switch is quicker than a kept one.</summary>
    private const float RefusedSwitchShare = 0.75f;

    private float SwitchTime => Seconds(m_GameConstants.m_PieceSwitchTime);

    private void HandlePiecesCreated(List<Piece> pieces, bool refreshGoals)
    {
        foreach (var piece in pieces) GetOrCreatePieceVisual(piece, refreshGoals);
    }

    private void HandlePieceModified(List<Piece> pieces, short ticks, Board.BREAK_TRIGGER trigger)
    {
        var delay = GetAnimationDelay(ticks, trigger);
        foreach (var piece in pieces)
        {
            if (GetPieceAt(piece.m_SimulationID) is { } visual) StartRoutine(PerformModifiedAnimation(visual, piece, delay));
            // What touches several cells of a large blocker at once may go on hitting it in the tick in which it breaks.
            else if (piece.GetBreakValue(0, 0) > 0) WarnOfMissing(piece, "to modify", " Perhaps it has been notified twice?");
        }
    }

    private IEnumerator PerformModifiedAnimation(PieceVisuals visual, Piece piece, int delay)
    {
        yield return WaitTicks(delay);
        if (IsShowing(visual, piece)) yield return visual.OnHit(true);
    }

    private void HandlePieceEndFalling(Piece piece)
    {
        if (GetPieceAt(piece.m_SimulationID) is { } visual) StartRoutine(visual.OnFall());
        else WarnOfMissing(piece, "to fall");
    }

    private void HandlePieceDiagMoved() => AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_DIAGONAL_PIECE_FALL);

    /// <summary>The pieces have their new cells already; their visuals still stand on each other's.</summary>
    private void HandlePiecesSwitch(Piece piece1, Piece piece2, List<Piece> matchedAt1, List<Piece> matchedAt2)
    {
        var (cell1, cell2) = (piece1.m_TilePosition, piece2.m_TilePosition);
        ShowSwitch(cell1, cell2, SwitchTime);
        PlaySwitchMove(piece1, Way(cell2, cell1), playVibration: piece1 is Booster || piece2 is Booster, inFront: true);
        PlaySwitchMove(piece2, Way(cell1, cell2), playVibration: false, inFront: false);
        Tutorials.SwitchDone();
    }

    private void HandlePiecesAirSwitch(Piece piece, List<Piece> affected, Vector2Int fromCell)
    {
        ShowSwitch(fromCell, piece.m_TilePosition, SwitchTime);
        PlaySwitchMove(piece, Way(fromCell, piece.m_TilePosition), playVibration: piece is Booster, inFront: true);
    }

    private void HandlePiecesCantSwitch(Piece piece1, Piece piece2)
    {
        if (GetPieceAt(piece1.m_SimulationID) is not { } visual1 || GetPieceAt(piece2.m_SimulationID) is not { } visual2) return;
        var (cell1, cell2) = (piece1.m_TilePosition, piece2.m_TilePosition);
        var time = SwitchTime * RefusedSwitchShare;
        ShowSwitch(cell1, cell2, time);
        StartRoutine(VibrationManager.PlayAfterTime(time, () => AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_SWITCH_BACK)));
        StartRoutine(visual1.PlayTween(PieceTweens.CantSwitchTween(visual1, cell2 - cell1, time, inFront: true, playVibration: true)));
        StartRoutine(PlayBounceBack());

        // The player has the board again when the second piece is home.
        IEnumerator PlayBounceBack()
        {
            using var block = Input.m_InputBlock.Take("refused switch");
            yield return visual2.PlayTween(PieceTweens.CantSwitchTween(visual2, cell1 - cell2, time, inFront: false, playVibration: false));
        }
    }

    private void HandlePieceCantMove(Piece piece)
    {
        if (GetPieceAt(piece.m_SimulationID) is { } visual) StartRoutine(visual.OnClick(true));
    }

    private void HandlePieceHitWall(Piece piece, Vector2Int target)
    {
        if (GetPieceAt(piece.m_SimulationID) is { } visual) HitWall(visual, target - piece.m_TilePosition);
    }

    private void HandlePieceReset(Piece piece)
    {
        if (GetPieceAt(piece.m_SimulationID) is { } visual) StartRoutine(visual.OnReset());
    }

    private void HandlePieceLockStateChanged(Piece piece, bool locked)
    {
        if (GetPieceAt(piece.m_SimulationID) is { } visual) StartRoutine(locked ? visual.OnLocked() : visual.OnUnlocked());
    }

    private void HitWall(PieceVisuals visual, Vector2Int direction)
    {
        visual.OnHitWall();
        StartRoutine(visual.PlayTween(PieceTweens.HitWallTween(visual, direction)));
    }

    private void ShowSwitch(Vector2Int from, Vector2Int to, float time)
    {
        m_SwitchTrail.Show(new Vector3(from.x + to.x, from.y + to.y, 0) / 2, horizontal: from.x != to.x, time);
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_SWITCH);
    }

    /// <summary>Moves the visual of one switched piece. The player cannot switch it again meanwhile.</summary>
    /// <param name="offset">Cells to go.</param>
    private void PlaySwitchMove(Piece piece, Vector3 offset, bool playVibration, bool inFront)
    {
        if (GetPieceAt(piece.m_SimulationID) is not { } visual) return;
        visual.SetCurrentState(PieceVisualState.UNDER_ANIMATION_CONTROL);
        var move = PieceTweens.SwitchMoveTween(visual, offset, SwitchTime, inFront).OnFinished(() =>
        {
            visual.SetCurrentState(PieceVisualState.SIMULATING);
            if (playVibration) VibrationManager.PlaySmallExplosionVibration();
        });
        StartRoutine(visual.PlayTween(move));
    }

    /// <summary>
    /// The ticks after which a change shows. The board tells when it will have made it, which for some causes includes the time that pieces take
    /// to break or to merge, and that is when the animation has to be over.
    /// </summary>
    private int GetAnimationDelay(int ticks, Board.BREAK_TRIGGER trigger)
    {
        int switching = m_GameConstants.m_PieceSwitchTime, fusing = m_GameConstants.m_PieceFusionTime, breaking = m_GameConstants.m_PiecesBreakTime;
        return trigger switch
        {
            Board.BREAK_TRIGGER.BOOSTER => 0,
            Board.BREAK_TRIGGER.AUTO_MATCH => ticks == fusing ? 0 : ticks,
            Board.BREAK_TRIGGER.MATCH => ticks == switching + fusing ? switching : ticks,
            _ => ticks > breaking ? ticks - breaking : ticks,
        };
    }

    private static Vector3 Way(Vector2Int from, Vector2Int to) => new(to.x - from.x, to.y - from.y, 0);

    private static IEnumerator RunAfterTicks(int ticks, IEnumerator routine)
    {
        yield return WaitTicks(ticks);
        yield return routine;
    }

    private static IEnumerator RunAfterTicks(int ticks, Action action)
    {
        yield return WaitTicks(ticks);
        action();
    }

    private static void WarnOfMissing(Piece piece, string what, string? guess = null) =>
        Log.Warning($"[SimulatorManager] Piece ({piece.m_SimulationID}) has been notified {what}, but was not found in m_GamePieces.{guess}");
}
