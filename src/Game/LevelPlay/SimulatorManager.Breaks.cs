using System.Numerics;
using Starveil.LevelVisuals;
using static Starveil.Audio.AudioManager;

namespace Starveil.LevelPlay;

/// <summary>
/// Pieces leave the board: they break, match, and fly to their goals. The routine that plays the last animation of a visual also releases it, even if
/// the animation fails.
/// </summary>
public sealed partial class SimulatorManager
{
    private void HandlePiecesBroken(List<Piece>? pieces, int ticks, Board.BREAK_TRIGGER trigger)
    {
        // At the end of a level, a piece breaks only when the booster that replaces it arrives.
        if (pieces == null || trigger == Board.BREAK_TRIGGER.END_OF_MATCH_CONVERSION) return;
        foreach (var piece in pieces) BreakPieceVisual(piece, ticks, trigger);
    }

    /// <summary>
    /// Breaks the visual of a piece and removes it from the board. If the piece has no visual yet, this happens as soon as it gets one.
    /// </summary>
    private void BreakPieceVisual(Piece piece, int ticks, Board.BREAK_TRIGGER trigger)
    {
        if (GetPieceAt(piece.m_SimulationID) is not { } visual)
        {
            m_MissingBrokenPieces.Add(piece.m_SimulationID);
            return;
        }
        if (piece.m_DiscoBlocked) VibrationManager.PlayBreakPieceVibrationLight();
        if (visual.GetCurrentState() is PieceVisualState.WAITING_FOR_RELEASE or PieceVisualState.PIECE_INTERNAL_CONTROL) return;
        m_GamePieces.Remove(piece.m_SimulationID);
        visual.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        StartRoutine(PlayGoToObjectiveAndBreakElse(visual, PerformOnBreakAnimation(visual, ticks, trigger)));
    }

    private void HandleMatch(List<Piece> pieces, int delayTicks)
    {
        m_PraiseScore += Constants.m_MatchValue;
        StartRoutine(PerformMatchAnimation([.. pieces], delayTicks));
    }

    private IEnumerator PerformMatchAnimation(List<Piece> pieces, int delayTicks)
    {
        // They leave from the top or from the right, one after another.
        var isColumn = pieces.Count > 1 && pieces[0].m_TilePosition.x == pieces[1].m_TilePosition.x;
        pieces.Sort((a, b) => isColumn ? b.m_TilePosition.y.CompareTo(a.m_TilePosition.y) : b.m_TilePosition.x.CompareTo(a.m_TilePosition.x));
        var matched = new List<(PieceVisuals Visual, Piece Piece)>(pieces.Count);
        foreach (var piece in pieces)
        {
            if (GetPieceAt(piece.m_SimulationID) is not { } visual || visual.GetCurrentState() == PieceVisualState.WAITING_FOR_RELEASE) continue;
            visual.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
            matched.Add((visual, piece));
        }

        yield return WaitTicks(delayTicks);
        VibrationManager.PlayBreakPieceVibrationMedium();
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_MATCH);
        for (var i = 0; i < matched.Count; i++)
        {
            var (visual, piece) = matched[i];
            if (!IsShowing(visual, piece) || visual.GetCurrentState() == PieceVisualState.PIECE_INTERNAL_CONTROL) continue;
            StartRoutine(PlayGoToObjectiveAndBreakElse(visual, PerformOnMatchAnimation(visual), i));
        }
    }

    private IEnumerator PerformOnMatchAnimation(PieceVisuals visual)
    {
        if (visual.GetLogicPiece() is not { } piece) yield break;
        try
        {
            visual.UpdateState(true);
            yield return visual.OnMatch(true);
        }
        finally
        {
            Release(visual, piece, "HandleMatchAnimation");
        }
    }

    /// <summary>Breaks a visual at the tick that the board has set, then releases it.</summary>
    private IEnumerator PerformOnBreakAnimation(PieceVisuals visual, int extraTicks, Board.BREAK_TRIGGER trigger)
    {
        if (visual.GetLogicPiece() is not { } piece) yield break;
        try
        {
            yield return visual.m_AnticipateBreakAnimation ? null : WaitTicks(GetAnimationDelay(extraTicks, trigger) - 1);
            if (!IsShowing(visual, piece)) yield break;
            if (piece.m_ExternalID == Simulator.COIN_ID) ReceiveGoldFromPiece(piece);
            yield return trigger == Board.BREAK_TRIGGER.BOOSTER ? visual.OnBreakByBooster(true, true) : visual.OnBreak(false, true);
        }
        finally
        {
            Release(visual, piece, "PerformOnBreakAnimation");
        }
    }

    /// <summary>Breaks a visual at once, then releases it.</summary>
    private IEnumerator ReleaseWhenDone(PieceVisuals visual)
    {
        if (visual.GetLogicPiece() is not { } piece) yield break;
        try
        {
            yield return visual.OnBreak(false, true);
        }
        finally
        {
            Release(visual, piece, "BreakAndRemove");
        }
    }

    /// <summary>Sends a visual, or the part that it gives away, to its goal if the goal still needs it; otherwise runs the other animation.</summary>
    /// <param name="pieceCounter">The piece's position among those that leave one after another.</param>
    private IEnumerator PlayGoToObjectiveAndBreakElse(PieceVisuals visual, IEnumerator orElse, int pieceCounter = 0)
    {
        if (visual.GetLogicPiece() is not { } piece) yield break;
        int id = piece.m_ExternalID;
        if (m_EventPieceIds.Contains(id) && m_GameSimulator?.m_BoardState == Simulator.BOARD_STATE.PLAYING)
            StartRoutine(Hud.ShowImageAndFade(visual));

        if (!visual.m_CollectableOnBreak) Hud.UpdateCollectionGoalLayout(id, 1, false);
        if (!visual.m_CollectableOnBreak || id == Simulator.COIN_ID || Hud.GetTargetCollectionPanel(piece) is not { WantsPieces: true } goal)
        {
            yield return orElse;
            yield break;
        }

        var (destination, downscale) = (goal.GetTargetPosition(), visual.GetTransform().Position.Y / 10);
        if (visual.GetCollectObject() is { } template)
        {
            var flyer = CopyCollectObject(template, visual);
            PieceTweens.CollectSquashTween(flyer, Seconds(m_GameConstants.m_PiecesBreakTime)).Play();
            StartRoutine(PerformGoToObjectiveAnimation(
                flyer, null, destination, downscale, destroyOnEnd: true, releaseOnEnd: false, directAnim: false,
                () => Hud.UpdateCollectionGoalLayout(id, 1, true), pieceCounter));
            yield return WaitTicks(m_GameConstants.m_PiecesBreakTime);
            if (!IsShowing(visual, piece)) yield break;
            yield return visual.OnBreak(false, true);
            Release(visual, piece, "PlayGoToObjectiveAndBreakElse");
        }
        else if (visual.GetCurrentState() == PieceVisualState.PIECE_INTERNAL_CONTROL)
        {
            Hud.UpdateCollectionGoalLayout(id, 1, false);
        }
        else
        {
            StartRoutine(visual.OnDiscoUnselected());
            StartRoutine(PerformGoToObjectiveAnimation(visual.GetTransform(), visual, destination, downscale, destroyOnEnd: false, releaseOnEnd: true,
                directAnim: true, () => Hud.UpdateCollectionGoalLayout(id, 1, true), pieceCounter));
        }
    }

    /// <summary>Flies something to a place in the world, in front of everything else.</summary>
    /// <param name="visual">The visual that is flying; null if only a part of one flies.</param>
    private IEnumerator PerformGoToObjectiveAnimation(Body flyer, PieceVisuals? visual, Vector3 destination, float downscale, bool destroyOnEnd,
        bool releaseOnEnd, bool directAnim, Action? onCompleteAnim, int pieceCounter = 0)
    {
        var piece = visual?.GetLogicPiece();
        visual?.Highlight(true);
        yield return PieceTweens.GoToObjectiveTween(flyer, destination, downscale, directAnim, pieceCounter);
        onCompleteAnim?.Invoke();
        if (flyer.IsDestroyed) yield break;
        visual?.Highlight(false);

        if (destroyOnEnd) yield return DestroyFlyer(flyer);
        if (releaseOnEnd && piece != null && visual!.GetCurrentState() != PieceVisualState.PIECE_INTERNAL_CONTROL)
        {
            Release(visual, piece, "PerformGoToObjectiveAnimation");
        }
    }

    /// <summary>Destroys a body that has arrived, after the trail of light behind it has faded.</summary>
    private static IEnumerator DestroyFlyer(Body flyer)
    {
        if (flyer.GetComponentInChildren<ParticleEffect>() is { } trail)
        {
            flyer.Children[0].Active = false;
            trail.Stop();
            yield return Wait.Seconds(trail.Duration);
        }
        flyer.Destroy();
    }

    private void HandlePieceCollected(List<Piece> pieces, short ticks, Board.BREAK_TRIGGER trigger) =>
        StartRoutine(PerformCollectAnimation([.. pieces], ticks, trigger));

    /// <summary>Sends something from pieces that stay on the board to their goals.</summary>
    private IEnumerator PerformCollectAnimation(List<Piece> pieces, int ticks, Board.BREAK_TRIGGER trigger)
    {
        if (trigger == Board.BREAK_TRIGGER.MATCH)
        {
            yield return WaitTicks(m_GameConstants.m_PieceSwitchTime);
            ticks -= m_GameConstants.m_PieceSwitchTime;
        }
        foreach (var piece in pieces)
        {
            if (GetPieceAt(piece.m_SimulationID) is not { } visual)
            {
                WarnOfMissing(piece, "to collect", " Perhaps it has been notified twice?");
                continue;
            }
            if (visual.GetCollectObject() is not { } template) continue;
            StartRoutine(visual.OnHit(true));
            if (Hud.GetTargetCollectionPanel(piece) is not { WantsPieces: true } goal) continue;
            var flyer = CopyCollectObject(template, visual);
            var downscale = visual.GetTransform().Position.Y / 10;
            yield return WaitTicks(ticks);
            StartRoutine(PerformGoToObjectiveAnimation(flyer, null, goal.GetTargetPosition(), downscale, destroyOnEnd: true, releaseOnEnd: false,
                directAnim: false, () => Hud.UpdateCollectionGoalLayout(piece.m_ExternalID, 1, true)));
        }
    }

    private void HandleGoalRecalculated(int goalPieceId, int shortfall) => Hud.UpdateCollectionGoalLayout(goalPieceId, shortfall, false);

    /// <summary>Creates a copy of the part that a visual gives away, at the place of the visual and in front of all pieces.</summary>
    private static Body CopyCollectObject(Template<Body> template, PieceVisuals visual)
    {
        var copy = Gameplay.m_GameManager.m_HighlightLayerTransform[^1].Add(template.Instantiate());
        copy.WorldPosition = visual.GetTransform().WorldPosition;
        return copy;
    }

    /// <summary>Whether a visual still shows this piece. Check it after every wait: the pool may have given the visual to another piece.</summary>
    private static bool IsShowing(PieceVisuals visual, Piece piece) => !visual.IsDestroyed && visual.GetLogicPiece() == piece;

    /// <summary>Takes a visual off the board and returns it to the pool, unless that has already happened.</summary>
    /// <param name="source">The name of the caller, for the warning about a visual that is released twice.</param>
    private void Release(PieceVisuals visual, Piece piece, string source)
    {
        if (!IsShowing(visual, piece)) return;
        m_GamePieces.Remove(piece.m_SimulationID);
        m_PoolManager.ReleasePiece(visual, source);
    }
}
