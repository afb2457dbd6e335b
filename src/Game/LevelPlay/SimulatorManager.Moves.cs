using System.Numerics;
using Starveil.LevelVisuals;
using static Starveil.Audio.AudioManager;

namespace Starveil.LevelPlay;

/// <summary>The everyday changes of the board: pieces appear, fall, land, switch, take hits without breaking, and are reset.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>The duration of each half of a refused switch, as a share of a normal one.</summary>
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
            // An effect that hits several cells of a large blocker can still report hits in the tick in which the blocker breaks.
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

    /// <summary>Animates a switch. The pieces are already in their new cells, while each visual is still in its old one.</summary>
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

        // Waits for the second piece, so that the player can only continue when it is back.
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

    /// <summary>Moves the visual of one switched piece. The player cannot switch the piece again until it has arrived.</summary>
    /// <param name="offset">The distance to move, in cells.</param>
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
    /// Returns the number of ticks to wait before the animation of a change. The board reports when the change will be complete. For some causes that
    /// includes the time for breaking or merging, during which the animation has to play.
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
