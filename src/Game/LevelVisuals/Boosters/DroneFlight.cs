using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>The flight of one drone: head first and in an arc, to the target that the board has chosen.</summary>
internal sealed class DroneFlight
{
    /// <summary>The board strikes this many ticks after the time that it has announced.</summary>
    private const int ExtraTicks = 10;

    /// <summary>The bend of the arc as a share of the distance, and how far the drone turns off its course towards the end, in degrees.</summary>
    private const float Bend = 0.35f, Lean = 20;

    private readonly bool m_FollowsTarget;
    private readonly Body m_MovingObject, m_RotatingObject;
    private PieceVisuals? m_TargetVisual;
    private Piece? m_TargetPiece;
    private Vector3 m_StartPosition, m_ControlPoint, m_TargetPosition;
    private Quaternion m_StartRotation, m_FacingRotation, m_TiltedRotation;
    private float m_Delay, m_RemainingTime, m_TotalTime;
    public bool IsFlying { get; private set; }

    /// <param name="carrier">The body that carries the drone together with another booster; null if the drone flies alone.</param>
    /// <param name="delay">Seconds before it moves.</param>
    public DroneFlight(PieceVisuals droneVisual, Body? carrier, Action onLanded, float delay)
    {
        (m_MovingObject, m_RotatingObject) = (carrier ?? droneVisual.GetTransform(), droneVisual.GetAnimationTransform());
        (m_FollowsTarget, m_OnLanded, m_Delay) = (carrier == null, onLanded, delay);
        m_TargetPosition = m_MovingObject.Position;
        m_FacingRotation = m_TiltedRotation = m_RotatingObject.Rotation;
        droneVisual.SetCurrentState(PieceVisualState.UNDER_ANIMATION_CONTROL);
    }

    public Action m_OnLanded { get; }

    public Vector3 Position => m_MovingObject.Position;

    /// <summary>Starts a flight to a new target from where the drone is now.</summary>
    /// <param name="position">The destination of a drone that carries a booster. A drone that flies alone follows its target instead.</param>
    /// <param name="time">The announced time until the board strikes, in seconds.</param>
    public void SetTarget(Vector3 position, PieceVisuals target, float time)
    {
        if (m_MovingObject.IsDestroyed) return;
        (m_TargetVisual, m_TargetPiece) = (target, target.GetLogicPiece());
        m_RemainingTime = m_TotalTime = ExtraTicks * Clock.FIXED_STEP + time;
        IsFlying = true;

        var way = WayTo(target);
        m_TargetPosition = m_FollowsTarget ? m_MovingObject.Position + way : position;
        (m_StartPosition, m_StartRotation) = (m_MovingObject.Position, m_RotatingObject.Rotation);
        m_ControlPoint = m_StartPosition + way / 3 + Bend * Vector3.Transform(way, About(IsToTheRight(way) ? 90 : -90));
        Aim(way);
    }

    /// <summary>Lets the drone wait where it is until it gets another target.</summary>
    public void CancelTarget() => IsFlying = false;

    /// <param name="course">The progress of the flight over its time.</param>
    public void Advance(float seconds, AnimationCurve course)
    {
        if (m_MovingObject.IsDestroyed || m_Delay > 0 && (m_Delay -= seconds) >= 0 || !IsFlying) return;
        FollowTarget();
        m_RemainingTime -= seconds;
        IsFlying = m_RemainingTime >= 0;
        var progress = course.Evaluate(1 - m_RemainingTime / m_TotalTime);
        var along = Math.Clamp(progress, 0, 1);
        var (before, after) = (Vector3.Lerp(m_StartPosition, m_ControlPoint, along), Vector3.Lerp(m_ControlPoint, m_TargetPosition, along));
        m_MovingObject.Position = Vector3.Lerp(before, after, along) with { Z = m_MovingObject.Position.Z };
        var end = Quaternion.Lerp(m_FacingRotation, m_TiltedRotation, Math.Clamp(2 * progress - 1, 0, 1));
        m_RotatingObject.Rotation = Quaternion.Lerp(m_StartRotation, end, Math.Clamp(2 * progress, 0, 1));
    }

    /// <summary>Puts the drone on its target when the board has struck.</summary>
    public void Land()
    {
        if (m_MovingObject.IsDestroyed) return;
        FollowTarget();
        m_MovingObject.Position = m_TargetPosition;
        m_RotatingObject.Rotation = m_TiltedRotation;
    }

    /// <summary>Follows a target that falls or is shuffled during the flight. If the target breaks, the drone goes to where it was.</summary>
    private void FollowTarget()
    {
        if (!m_FollowsTarget || m_TargetVisual is not { IsDestroyed: false } target || target.GetLogicPiece() != m_TargetPiece) return;
        if (target.GetCurrentState() == PieceVisualState.WAITING_FOR_RELEASE) return;
        var way = WayTo(target);
        var position = m_MovingObject.Position + way;
        if (Vector3.DistanceSquared(position, m_TargetPosition) < 1e-8f) return;
        m_TargetPosition = position;
        Aim(way);
    }

    /// <summary>Returns the way from the drone to a target in world coordinates, because the two can have different parents.</summary>
    private Vector3 WayTo(PieceVisuals target) => target.GetTransform().WorldPosition - m_MovingObject.WorldPosition;

    private void Aim(Vector3 way)
    {
        var course = MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI;
        m_FacingRotation = About(course);
        m_TiltedRotation = About(course + (IsToTheRight(way) ? -Lean : Lean));
    }

    /// <summary>Whether the target is to the right. For a drone that flies above the board, straight up or down counts as right.</summary>
    private static bool IsToTheRight(Vector3 way) => way.X > 0 || way.X == 0 && way.Z != 0;

    private static Quaternion About(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180);
}
