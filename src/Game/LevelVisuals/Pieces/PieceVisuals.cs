using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Stands for one piece of the board on the screen, on a body of its own. The board never touches it: whoever shows what happens there tells it
/// through these operations. Those that return steps do nothing until a routine runs them, and the steps end when the animation does.
/// </summary>
public abstract class PieceVisuals : Component
{
    /// <summary>Visuals of this kind are kept in a pool.</summary>
    public bool m_Poolable { get; init; } = true;

    /// <summary>How many are made in advance.</summary>
    public int m_PoolSize { get; init; } = 1;

    /// <summary>Flies to its goal, or sends its collect object there, as long as the goal still takes pieces.</summary>
    public bool m_CollectableOnBreak { get; init; }

    /// <summary>Plays <see cref="OnGoalCompleted"/> when a generator of its kind has made all it must.</summary>
    public bool m_OnGoalCompletedAnimation { get; init; }

    /// <summary>Breaks one frame after its break is announced, without waiting for the moment of the board.</summary>
    public bool m_AnticipateBreakAnimation { get; init; }

    /// <summary>The piece that it shows; null while it lies in its pool.</summary>
    public abstract Piece? GetLogicPiece();

    public abstract void SetLogicPiece(Piece? piece);

    public abstract PieceVisualState GetCurrentState();

    public abstract void SetCurrentState(PieceVisualState state);

    /// <summary>Follows the piece; when forced, whoever else moves the visual.</summary>
    public abstract void UpdateState(bool force);

    public abstract void UpdateShadows(bool force);

    /// <summary>The inner body, which tweens and clips move, turn and scale.</summary>
    public abstract Body GetAnimationTransform();

    /// <summary>The body that stands on the board, at the cell's place: (x, y, 0).</summary>
    public abstract Body GetTransform();

    /// <summary>The icon for goal panels and rewards.</summary>
    public abstract IPicture GetGoalSprite();

    /// <summary>Ends everything that it does, when it is handed out anew.</summary>
    public abstract void Reset();

    public abstract void ClearAllParticles();

    public abstract Body? GetShadowObject();

    public abstract IEnumerator OnClick(bool playEffect);

    public abstract IEnumerator OnSelected();

    public abstract IEnumerator OnUnSelected();

    /// <summary>A booster is about to go off.</summary>
    public abstract IEnumerator OnLoop();

    /// <param name="idle">Goes back to its rest pose.</param>
    public abstract IEnumerator OnUnLoop(bool idle);

    public abstract IEnumerator OnMatch(bool playEffect);

    public abstract IEnumerator OnLocked();

    public abstract IEnumerator OnUnlocked();

    /// <summary>Catches up with what the piece has lost.</summary>
    public abstract IEnumerator OnHit(bool playEffect);

    public abstract IEnumerator OnBreak(bool instant, bool playEffect);

    public abstract IEnumerator OnBreakByBooster(bool instant, bool playEffect);

    public abstract IEnumerator OnCreated(bool playEffect);

    /// <summary>It has landed.</summary>
    public abstract IEnumerator OnFall();

    /// <summary>A booster goes off.</summary>
    public abstract IEnumerator OnUse(bool playEffect);

    /// <summary>Shows the effect of a trigger without its clip.</summary>
    public abstract void TriggerEffect(PieceAnimationTrigger trigger);

    /// <summary>Plays a tween to its end, in place of the one before.</summary>
    public abstract IEnumerator PlayTween(Tween tween);

    /// <summary>A disco has chosen it.</summary>
    public abstract IEnumerator OnDiscoSelected();

    public abstract IEnumerator OnDiscoUnselected();

    public abstract IEnumerator OnGoalCompleted();

    /// <summary>The behaviour of a block tells its own visual something; see <see cref="Board.OnCustomBlockEventTriggered"/>.</summary>
    public abstract IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values);

    public abstract IEnumerator OnSpecialCreation(bool playEffect);

    public abstract IEnumerator OnReset();

    public abstract IEnumerator OnFusion();

    public abstract void OnIdle();

    /// <summary>Takes its rest pose.</summary>
    public abstract void OnTPose();

    /// <summary>A booster is ready to go off.</summary>
    public abstract void OnCharged();

    /// <summary>Belongs to the move that is suggested.</summary>
    public abstract void OnHint(float loopDuration, int loopCount);

    /// <summary>Is the one to move in the move that is suggested.</summary>
    public abstract void OnHintPieceSwitch(float loopDuration, int loopCount, Vector2 direction);

    public abstract void CancelHint();

    public abstract void OnHitWall();

    /// <summary>Lifts it in front of the other pieces, or puts it back, without moving it.</summary>
    public abstract void Highlight(bool on);

    /// <summary>0 for the main animations; n for the n-th variant of each.</summary>
    public abstract int GetAnimationVersion();

    /// <summary>A clip has come to a moment that has an effect of its own.</summary>
    public abstract void OnAnimationEvent(PieceAnimationTrigger animation);

    /// <summary>What flies to the goal in place of the visual.</summary>
    public abstract Template<Body>? GetCollectObject();

    /// <summary>Shows it worn down as far as it goes.</summary>
    public abstract void SetToLastState();
}
