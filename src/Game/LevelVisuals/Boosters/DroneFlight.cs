using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>One drone on its way: in an arc to what the board has it aim at, its head in front.</summary>
internal sealed class DroneFlight
{
    /// <summary>The board strikes some ticks after the time that it tells.</summary>
    private const int ExtraTicks = 10;

    /// <summary>How far the arc bends, by the length of the way, and how far the drone leans out of its course at the end, in degrees.</summary>
    private const float Bend = 0.35f, Lean = 20;

    private readonly bool m_FollowsTarget;
    private readonly Body m_MovingObject, m_RotatingObject;
    private PieceVisuals? m_TargetVisual;
    private Piece? m_TargetPiece;
    private Vector3 m_StartPosition, m_ControlPoint, m_TargetPosition;
    private Quaternion m_StartRotation, m_FacingRotation, m_TiltedRotation;
    private float m_Delay, m_RemainingTime, m_TotalTime;
    public bool IsFlying { get; private set; }

    /// <param name="carrier">What carries the drone together with another booster; null for a drone that flies alone.</param>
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

    /// <summary>Sets out anew from where the drone is.</summary>
    /// <param name="position">Where it goes when it carries something. Alone it follows its target.</param>
    /// <param name="time">Seconds.</param>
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

    /// <summary>Waits where it is for another target.</summary>
    public void CancelTarget() => IsFlying = false;

    /// <param name="course">Its progress over the time.</param>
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

    /// <summary>The board has struck.</summary>
    public void Land()
    {
        if (m_MovingObject.IsDestroyed) return;
        FollowTarget();
        m_MovingObject.Position = m_TargetPosition;
        m_RotatingObject.Rotation = m_TiltedRotation;
    }

    /// <summary>A target may fall or be shuffled while the drone comes. One that breaks meanwhile leaves the place where it was.</summary>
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

    /// <summary>From the drone; they may hang below different bodies.</summary>
    private Vector3 WayTo(PieceVisuals target) => target.GetTransform().WorldPosition - m_MovingObject.WorldPosition;

    private void Aim(Vector3 way)
    {
        var course = MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI;
        m_FacingRotation = About(course);
        m_TiltedRotation = About(course + (IsToTheRight(way) ? -Lean : Lean));
    }

    /// <summary>Straight up and down counts as right for a drone that flies above the board.</summary>
    private static bool IsToTheRight(Vector3 way) => way.X > 0 || way.X == 0 && way.Z != 0;

    private static Quaternion About(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180);
}
