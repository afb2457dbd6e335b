using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>Builds the short animations of pieces from the <see cref="VisualizationConstants"/>. The caller plays them.</summary>
public static class PieceTweens
{
    private const float Larger = 1.2f, Smaller = 0.8f;

    /// <summary>Set by the board view with every level.</summary>
    public static VisualizationConstants Constants { get; set; } = new();

    /// <summary>Moves one piece of a switch, or a booster that joins another one. The whole animation lasts half as long again as the move.</summary>
    /// <param name="offset">The distance to move, in cells. Z is ignored, because a piece returns to its own depth.</param>
    /// <param name="inFront">Whether the piece grows and passes in front of the other one, instead of shrinking behind it.</param>
    public static Sequence SwitchMoveTween(PieceVisuals visual, Vector3 offset, float duration, bool inFront)
    {
        var (body, model) = (visual.GetTransform(), visual.GetAnimationTransform());
        var (size, lift) = (model.Scale, Lift(inFront));
        return new Sequence(body)
            .Append(body.MoveTo(lift, 0).Additive())
            .Insert(0, body.MoveTo(offset with { Z = -lift.Z }, duration).Additive()
                .With(Constants.m_NotSwitchableAnimationEase, Constants.m_SwitchAnimationOvershoot))
            .Insert(0, model.ScaleTo(size * (inFront ? Larger : Smaller), duration))
            .Insert(duration / 2, model.ScaleTo(size, duration));
    }

    /// <summary>Moves one piece of a refused switch to the other cell and back.</summary>
    public static Sequence CantSwitchTween(PieceVisuals visual, Vector2Int offset, float duration, bool inFront, bool playVibration)
    {
        var model = visual.GetAnimationTransform();
        var (size, lift, way) = (model.Scale, Lift(inFront), new Vector3(offset.x, offset.y, 0));
        var back = duration + Constants.m_NotSwitchableBounceDuration;
        var sequence = new Sequence(visual.GetTransform())
            .Append(model.MoveTo(lift, 0).Additive())
            .Insert(0, Go(way))
            .Insert(duration, model.MoveTo(-2 * lift, Constants.m_NotSwitchableBounceDuration).Additive().With(Ease.OUT_SINE))
            .Insert(back, Go(-way));
        Pulse(0, inFront ? Larger : Smaller);
        Pulse(back, inFront ? Smaller : Larger);
        sequence.Append(model.MoveTo(lift, 0).Additive());
        return playVibration ? sequence.AppendCall(VibrationManager.PlayWarningVibration) : sequence;

        Tween Go(Vector3 by) => model.MoveTo(by, duration).Additive()
            .With(Constants.m_NotSwitchableAnimationEase, Constants.m_NotSwitchableAnimationOvershoot);

        void Pulse(float start, float scale) =>
            sequence.Insert(start, model.ScaleTo(size * scale, duration / 2)).Insert(start + duration / 2, model.ScaleTo(size, duration / 2));
    }

    /// <summary>Pushes a piece against something that does not give way.</summary>
    public static Sequence HitWallTween(PieceVisuals visual, Vector2Int direction)
    {
        var model = visual.GetAnimationTransform();
        var (time, squash) = (Constants.m_HitWallAnimationDuration, Vector3.One);
        if (direction.x != 0) squash.X = Constants.m_HitWallAnimationScaleAmplitude;
        else if (direction.y != 0) squash.Y = Constants.m_HitWallAnimationScaleAmplitude;
        var push = new Vector3(direction.x, direction.y, 0) * Constants.m_HitWallAnimationMoveAmplitude;
        return new Sequence(visual.GetTransform())
            .Append(model.MoveTo(push, time).Additive().With(Constants.m_HitWallAnimationMoveCurve))
            .AppendCall(VibrationManager.PlayBreakPieceVibrationLight)
            .Append(model.ScaleTo(squash, time).With(Constants.m_HitWallAnimationScaleCurve))
            .OnFinished(() => (model.Position, model.Scale) = (Vector3.Zero, Vector3.One));
    }

    /// <summary>Moves a matched piece to the cell of the new booster.</summary>
    public static Tween BoosterCreationMoveTween(PieceVisuals visual, Vector2Int cell, float duration) =>
        visual.GetTransform().MoveTo(new Vector3(cell.x, cell.y, 0), duration)
            .With(Constants.m_BoosterCreationAnimationEase, Constants.m_BoosterCreationAnimationOvershoot);

    public static Tween ShuffleMoveTween(PieceVisuals visual, Vector2Int cell) =>
        visual.GetTransform().MoveTo(new Vector3(cell.x, cell.y, 0), Constants.m_ShuffleAnimationDuration)
            .With(Constants.m_ShuffleAnimationEase, Constants.m_ShuffleAnimationOvershoot);

    /// <summary>Flies a collected piece or a coin to its panel.</summary>
    /// <param name="destination">The target in world coordinates.</param>
    /// <param name="downscale">How much to shorten the flight: 0 for the full duration, 1 for half of it.</param>
    /// <param name="directAnim">Whether to fly straight to the target instead of rising first.</param>
    /// <param name="pieceCounter">The piece's position among those that leave one after another.</param>
    public static Sequence GoToObjectiveTween(Body transform, Vector3 destination, float downscale, bool directAnim, int pieceCounter)
    {
        var time = Constants.m_GoToObjectiveAnimationDuration * (1 - 0.5f * downscale);
        var sequence = new Sequence(transform).Delay(Constants.m_GoToObjectiveChainDelay * Math.Max(pieceCounter, 0));
        var above = transform.WorldPosition + new Vector3(0, 0.75f, 0.75f);
        if (!directAnim) sequence.Append(transform.MoveInWorldTo(above, 0.4f * time).With(Ease.OUT_BACK));
        return sequence
            .AppendCall(() => AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.GAMEPLAY_FLYING_GOAL))
            .Append(transform.MoveInWorldTo(destination, 0.6f * time)
                .With(Constants.m_GoToObjectiveAnimationMoveCurveX, Constants.m_GoToObjectiveAnimationMoveCurveY, AnimationCurve.Linear));
    }

    public static Sequence CollectSquashTween(Body transform, float duration) => new Sequence(transform)
        .Append(transform.ScaleTo(new Vector3(0.8f, 0.5f, 1), duration / 2).With(Ease.LINEAR))
        .Append(transform.ScaleTo(1, duration / 2).With(Ease.LINEAR));

    private static Vector3 Lift(bool inFront) => new(0, 0, inFront ? Constants.m_NotSwitchableBounceHeight : -Constants.m_NotSwitchableBounceHeight);
}
