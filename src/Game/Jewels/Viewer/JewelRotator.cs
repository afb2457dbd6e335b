using System.Numerics;

namespace Starveil.Jewels;

/// <summary>
/// Turns and zooms a jewel. Angles are in degrees: the pitch is how far above the floor the camera is, and the yaw decreases while the front turns to
/// the right.
/// </summary>
public sealed partial class JewelRotator : Component
{
    /// <summary>SNAP and DRAG end by themselves, and another mode follows.</summary>
    public enum RotatorMode { BLOCKED = 0, STOPPED = 1, IDLE = 2, SNAP = 3, DRAG = 4 }

    // The rate at which a swing decays per second, and how long the jewel keeps turning by itself.
    private const float IdleFriction = 2.2f, IdleVelocityThreshold = 0.5f, SecondsOfIdleSpin = 14;
    private const float IdlePitchThreshold = 0.1f, IdlePitchSmoothness = 0.5f;
    private const float SnapCompletedThreshold = 5, SnapEndThreshold = 0.5f, SnapSmoothness = 0.22f, SnapTimeout = 3;
    private const float ZoomMinFactor = 1, ZoomMaxFactor = 2;

    private Vector2 m_AngularVelocity;
    private bool m_Initialized, m_SettlingVelocity, m_AdjustingPitch;
    private float m_IdleElapsed;
    private float m_Zoom;
    private Vector2 m_SnapTarget;
    private float m_SnapElapsed;
    private Action? m_OnSnapCompleted;
    private RotatorMode m_Mode, m_NextMode = RotatorMode.STOPPED;
    private Tween? m_YawTween, m_ZoomTween;

    /// <summary>Called when the player begins to turn the jewel.</summary>
    public Action? OnBeginDragEvent { get; set; }

    /// <summary>Called when the player lets go. The jewel keeps turning for a while.</summary>
    public Action? OnEndDragEvent { get; set; }

    public float Pitch { get; private set; }
    public float Yaw { get; private set; }

    /// <summary>The size of the jewel relative to its usual size.</summary>
    public float Magnification => float.Lerp(ZoomMinFactor, ZoomMaxFactor, m_Zoom);

    /// <summary>The pitch to which the jewel returns by itself.</summary>
    public float m_IdleAdjustPitchAngle { get; set; }

    /// <summary>
    /// The speed, in degrees per second, at which the jewel turns by itself for a while after the player has let go. It continues the way that it was
    /// swung. At 0 it comes to rest at once.
    /// </summary>
    public float m_IdleAutoRotateVelocityDefault { get; set; }

    /// <summary>How far the jewel may turn away from its front by itself before it turns back. 180 lets it turn all around.</summary>
    public float m_IdleAutoRotateReach { get; set; } = 180;

    public float m_PitchMin { get; set; }
    public float m_PitchMax { get; set; } = 60;

    /// <summary>Whether the jewel moves, but will come to rest by itself.</summary>
    public bool IsMoving => m_Mode is RotatorMode.SNAP or RotatorMode.DRAG || m_YawTween != null || m_ZoomTween != null
        || m_Mode == RotatorMode.IDLE && (m_SettlingVelocity || m_AdjustingPitch);

    /// <summary>Sets the first zoom and mode. Later calls do nothing.</summary>
    public void Initialize(float zoom, RotatorMode mode)
    {
        if (m_Initialized) return;
        if (mode is RotatorMode.SNAP or RotatorMode.DRAG)
        {
            Log.Warning("Invalid initial state for JewelRotator. Setting to IDLE instead.");
            mode = RotatorMode.IDLE;
        }
        SetMode(mode, mode);
        m_Zoom = zoom;
        m_Initialized = true;
    }

    public void SetBlockedMode() => SetMode(RotatorMode.BLOCKED, RotatorMode.BLOCKED);
    public void SetStoppedMode() => SetMode(RotatorMode.STOPPED, RotatorMode.STOPPED);

    /// <summary>Lets the jewel come to rest and return to its usual pitch.</summary>
    public void SetIdleMode() => SetMode(RotatorMode.IDLE, RotatorMode.IDLE);

    public RotatorMode GetCurrentMode() => m_Mode;
    public RotatorMode GetNextMode() => m_NextMode;

    /// <summary>Sets the mode that follows when the current one ends by itself.</summary>
    public void SetNextMode(RotatorMode mode)
    {
        if (m_Mode is RotatorMode.SNAP or RotatorMode.DRAG) m_NextMode = mode;
        else Log.Warning("Invalid next state as the state given does not have an end");
    }

    /// <summary>Turns the jewel to a pitch and to the nearest of some yaws, then continues in the current mode.</summary>
    public void SetSnapMode(float pitch, IReadOnlyList<float> yaws, bool instant, Action? onCompleted) =>
        SetSnapMode(m_Mode is RotatorMode.SNAP or RotatorMode.DRAG ? m_NextMode : m_Mode, pitch, yaws, instant, onCompleted);

    /// <summary>Turns the jewel to a pitch and to the nearest of some yaws; if instant, to the first of them.</summary>
    public void SetSnapMode(RotatorMode after, float pitch, IReadOnlyList<float> yaws, bool instant, Action? onCompleted)
    {
        if (after is RotatorMode.SNAP or RotatorMode.DRAG)
        {
            Log.Warning("SNAP and DRAG mode can not be set as target after SNAP");
            after = RotatorMode.IDLE;
        }
        if (instant)
        {
            SetAngles(pitch, yaws[0]);
            SetMode(after, after);
            onCompleted?.Invoke();
            return;
        }
        SetMode(RotatorMode.SNAP, after);
        m_SnapTarget = new(pitch, Yaw + yaws.Select(yaw => DeltaAngle(Yaw, yaw)).MinBy(MathF.Abs));
        m_SnapElapsed = 0;
        m_OnSnapCompleted = onCompleted;
    }

    /// <summary>Stops the jewel and drops the callback for the end of its turn.</summary>
    public void SnapModeUnset()
    {
        m_OnSnapCompleted = null;
        m_AngularVelocity = Vector2.Zero;
    }

    /// <param name="zoom">0 for the usual size, 1 for the largest.</param>
    public IEnumerator AnimateZoom(float zoom, float seconds, bool instant)
    {
        m_ZoomTween?.Kill();
        m_ZoomTween = null;
        if (instant || seconds <= 0)
        {
            m_Zoom = zoom;
            yield break;
        }
        var tween = m_ZoomTween = ValueTween.Number(Owner, m_Zoom, zoom, seconds, value => m_Zoom = value).With(Ease.IN_OUT_SINE);
        yield return tween;
        if (m_ZoomTween == tween) m_ZoomTween = null;
    }

    /// <summary>
    /// Turns the jewel by an angle, while nothing else can move it. If such a turn is already running, only the callback is called.
    /// </summary>
    public void RotateYAxis(float angle, float seconds, Action? onCompleted, Ease ease) =>
        MoveYaw(part => angle * part, seconds, onCompleted, ease);

    /// <summary>Like <see cref="RotateYAxis"/>, but turns the jewel by the angle to one side, then to the other, and back.</summary>
    public void SwayYAxis(float angle, float seconds, Action? onCompleted) =>
        MoveYaw(part => angle * MathF.Sin(part * MathF.Tau), seconds, onCompleted, Ease.IN_OUT_SINE);

    /// <summary>Completes the turn of <see cref="RotateYAxis"/> or <see cref="SwayYAxis"/> at once.</summary>
    public void StopCustomRotation() => m_YawTween?.Complete();

    /// <param name="turn">Returns how far the jewel has turned, from the part of the time that has passed.</param>
    private void MoveYaw(Func<float, float> turn, float seconds, Action? onCompleted, Ease ease)
    {
        if (m_YawTween != null)
        {
            onCompleted?.Invoke();
            return;
        }
        var start = Yaw;
        m_YawTween = ValueTween.Number(Owner, 0, 1, seconds, part => SetAngles(Pitch, start + turn(part))).With(ease).OnFinished(() =>
        {
            m_YawTween = null;
            onCompleted?.Invoke();
        });
        m_YawTween.Play();
    }

    protected override void OnUpdate()
    {
        if (!m_Initialized || m_YawTween != null) return;
        var seconds = World.Clock.DeltaTime;
        switch (m_Mode)
        {
            case RotatorMode.SNAP: Snap(seconds); break;
            case RotatorMode.IDLE: Settle(seconds); break;
            case RotatorMode.DRAG: MeasureDrag(seconds); break;
        }
    }

    private void SetMode(RotatorMode mode, RotatorMode next)
    {
        if (m_Mode == RotatorMode.SNAP) SnapModeUnset();
        m_Mode = mode;
        m_NextMode = next;
        if (mode is RotatorMode.BLOCKED or RotatorMode.STOPPED) m_AngularVelocity = Vector2.Zero;
        if (mode != RotatorMode.IDLE) return;
        m_SettlingVelocity = m_AdjustingPitch = true;
        m_IdleElapsed = 0;
    }

    private void Settle(float seconds)
    {
        var yaw = Yaw;
        if (m_SettlingVelocity)
        {
            m_IdleElapsed += seconds;
            var isShowing = m_IdleAutoRotateVelocityDefault != 0 && m_IdleElapsed < SecondsOfIdleSpin;
            var way = MathF.Abs(yaw) > m_IdleAutoRotateReach ? yaw : m_AngularVelocity.Y;
            var goal = isShowing ? MathF.CopySign(m_IdleAutoRotateVelocityDefault, way) : 0;
            // The exact distance and speed after any length of time, so that the frame rate makes no difference.
            var (swing, left) = (m_AngularVelocity.Y - goal, MathF.Exp(-IdleFriction * seconds));
            yaw -= goal * seconds + swing * (1 - left) / IdleFriction;
            m_AngularVelocity.Y = goal + swing * left;
            m_SettlingVelocity = isShowing || MathF.Abs(m_AngularVelocity.Y) > IdleVelocityThreshold;
            if (!m_SettlingVelocity) m_AngularVelocity.Y = 0;
        }
        var pitch = Pitch;
        if (m_AdjustingPitch)
        {
            pitch = SmoothDamp(pitch, m_IdleAdjustPitchAngle, ref m_AngularVelocity.X, IdlePitchSmoothness, seconds);
            m_AdjustingPitch = MathF.Abs(pitch - m_IdleAdjustPitchAngle) > IdlePitchThreshold;
            if (!m_AdjustingPitch) (pitch, m_AngularVelocity.X) = (m_IdleAdjustPitchAngle, 0);
        }
        SetAngles(pitch, yaw);
    }

    private void Snap(float seconds)
    {
        m_SnapElapsed += seconds;
        if (m_SnapElapsed > SnapTimeout) SetAngles(m_SnapTarget.X, m_SnapTarget.Y);
        else
        {
            SetAngles(SmoothDamp(Pitch, m_SnapTarget.X, ref m_AngularVelocity.X, SnapSmoothness, seconds),
                Yaw + SmoothDamp(0, DeltaAngle(Yaw, m_SnapTarget.Y), ref m_AngularVelocity.Y, SnapSmoothness, seconds));
        }
        var distance = new Vector2(m_SnapTarget.X - Pitch, DeltaAngle(Yaw, m_SnapTarget.Y)).Length();
        if (distance >= SnapCompletedThreshold) return;
        // The callback may turn the jewel again, so this turn has to be over first.
        var onCompleted = m_OnSnapCompleted;
        m_OnSnapCompleted = null;
        if (distance < SnapEndThreshold)
        {
            SetAngles(m_SnapTarget.X, m_SnapTarget.Y);
            SetMode(m_NextMode, m_NextMode);
        }
        onCompleted?.Invoke();
    }

    private void SetAngles(float pitch, float yaw)
    {
        Pitch = Math.Clamp(pitch, m_PitchMin, m_PitchMax);
        Yaw = DeltaAngle(0, yaw);
    }

    /// <summary>The shorter way from one angle to another, more than -180 and at most 180.</summary>
    private static float DeltaAngle(float from, float to)
    {
        var turn = (to - from) % 360;
        return turn > 180 ? turn - 360 : turn <= -180 ? turn + 360 : turn;
    }

    /// <summary>Moves a value towards its goal like a critically damped spring: it starts smoothly and does not overshoot.</summary>
    private static float SmoothDamp(float current, float goal, ref float velocity, float smoothness, float seconds)
    {
        var omega = 2 / smoothness;
        var distance = current - goal;
        var (push, decay) = (velocity + omega * distance, MathF.Exp(-omega * seconds));
        velocity = (velocity - omega * push * seconds) * decay;
        var result = goal + (distance + push * seconds) * decay;
        if (distance * (result - goal) > 0) return result;
        velocity = 0;
        return goal;
    }
}
