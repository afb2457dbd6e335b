using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Shows one piece of the board, on its own body. The board never touches it: SimulatorManager calls these methods for the events of the board.
/// Methods that return a routine do nothing until the routine runs; it ends with the animation.
/// </summary>
public abstract class PieceVisuals : Component
{
    /// <summary>Whether visuals of this kind are pooled.</summary>
    public bool m_Poolable { get; init; } = true;

    /// <summary>How many are made in advance.</summary>
    public int m_PoolSize { get; init; } = 1;

    /// <summary>Whether the visual, or its collect object, flies to the goal when the piece breaks, as long as the goal still needs pieces.</summary>
    public bool m_CollectableOnBreak { get; init; }

    /// <summary>Whether to play <see cref="OnGoalCompleted"/> when a generator of this kind has made everything that it has to.</summary>
    public bool m_OnGoalCompletedAnimation { get; init; }

    /// <summary>Whether the visual breaks one frame after the board announces it, instead of waiting for the tick of the break.</summary>
    public bool m_AnticipateBreakAnimation { get; init; }

    /// <summary>Returns the piece that the visual shows; null while the visual is in its pool.</summary>
    public abstract Piece? GetLogicPiece();

    public abstract void SetLogicPiece(Piece? piece);

    public abstract PieceVisualState GetCurrentState();

    public abstract void SetCurrentState(PieceVisualState state);

    /// <summary>Moves the visual to its piece. If forced, even while something else is moving the visual.</summary>
    public abstract void UpdateState(bool force);

    public abstract void UpdateShadows(bool force);

    /// <summary>The inner body, which tweens and clips move, turn and scale.</summary>
    public abstract Body GetAnimationTransform();

    /// <summary>Returns the body that is placed on the board, at (x, y, 0) of its cell.</summary>
    public abstract Body GetTransform();

    /// <summary>The icon for goal panels and rewards.</summary>
    public abstract IPicture GetGoalSprite();

    /// <summary>Stops everything that the visual does, before it is used again.</summary>
    public abstract void Reset();

    public abstract void ClearAllParticles();

    public abstract Body? GetShadowObject();

    public abstract IEnumerator OnClick(bool playEffect);

    public abstract IEnumerator OnSelected();

    public abstract IEnumerator OnUnSelected();

    /// <summary>Loops the animation of a booster that is at work.</summary>
    public abstract IEnumerator OnLoop();

    /// <param name="idle">Whether to return to the rest pose.</param>
    public abstract IEnumerator OnUnLoop(bool idle);

    public abstract IEnumerator OnMatch(bool playEffect);

    public abstract IEnumerator OnLocked();

    public abstract IEnumerator OnUnlocked();

    /// <summary>Shows all hits that the piece has taken since the last call.</summary>
    public abstract IEnumerator OnHit(bool playEffect);

    public abstract IEnumerator OnBreak(bool instant, bool playEffect);

    public abstract IEnumerator OnBreakByBooster(bool instant, bool playEffect);

    public abstract IEnumerator OnCreated(bool playEffect);

    /// <summary>Called when the piece has landed.</summary>
    public abstract IEnumerator OnFall();

    /// <summary>Called when a booster goes off.</summary>
    public abstract IEnumerator OnUse(bool playEffect);

    /// <summary>Shows the effect of a trigger without its clip.</summary>
    public abstract void TriggerEffect(PieceAnimationTrigger trigger);

    /// <summary>Plays a tween to its end, and completes the one before at once.</summary>
    public abstract IEnumerator PlayTween(Tween tween);

    /// <summary>Called when a disco has chosen the piece.</summary>
    public abstract IEnumerator OnDiscoSelected();

    public abstract IEnumerator OnDiscoUnselected();

    public abstract IEnumerator OnGoalCompleted();

    /// <summary>Called when the behaviour of a block sends an event to its own visual; see <see cref="Board.OnCustomBlockEventTriggered"/>.</summary>
    public abstract IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values);

    public abstract IEnumerator OnSpecialCreation(bool playEffect);

    public abstract IEnumerator OnReset();

    public abstract IEnumerator OnFusion();

    public abstract void OnIdle();

    /// <summary>Takes its rest pose.</summary>
    public abstract void OnTPose();

    /// <summary>Called when a booster is ready to go off.</summary>
    public abstract void OnCharged();

    /// <summary>Highlights the piece as part of a suggested move.</summary>
    public abstract void OnHint(float loopDuration, int loopCount);

    /// <summary>Highlights the piece that has to be moved in a suggested move.</summary>
    public abstract void OnHintPieceSwitch(float loopDuration, int loopCount, Vector2 direction);

    public abstract void CancelHint();

    public abstract void OnHitWall();

    /// <summary>Lifts the visual in front of the other pieces, or puts it back. Its place on the board stays the same.</summary>
    public abstract void Highlight(bool on);

    /// <summary>0 for the main animations; n for the n-th variant of each.</summary>
    public abstract int GetAnimationVersion();

    /// <summary>Called by a clip when it reaches the moment for its own effect.</summary>
    public abstract void OnAnimationEvent(PieceAnimationTrigger animation);

    /// <summary>Returns what flies to the goal in place of the visual; null if the visual flies there itself.</summary>
    public abstract Template<Body>? GetCollectObject();

    /// <summary>Shows the piece as damaged as it can be.</summary>
    public abstract void SetToLastState();
}
