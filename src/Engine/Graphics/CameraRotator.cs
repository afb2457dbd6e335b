namespace Starveil.Engine;

/// <summary>Moves a virtual camera on a circle, which grows from nothing to its full radius.</summary>
public sealed class CameraRotator : Component
{
    private float m_Radius;
    private bool m_IsRotating;

    /// <summary>The full radius of the circle.</summary>
    public float m_TargetRadius { get; init; }

    /// <summary>Turns per second.</summary>
    public float m_Speed { get; init; }

    /// <summary>Seconds until the circle has its full radius.</summary>
    public float m_Duration { get; init; }

    public void StartRotationAfterDelay(float delay) => new Sequence(Owner)
        .AppendDelay(delay)
        .AppendCall(() => m_IsRotating = true)
        .Append(ValueTween.Number(Owner, m_Radius, m_TargetRadius, m_Duration, radius => m_Radius = radius))
        .Play();

    /// <summary>Takes the angle from the game time, so that cameras of equal speed stay in step no matter when they started.</summary>
    protected override void OnUpdate()
    {
        if (!m_IsRotating) return;
        var camera = (VirtualCamera)Owner;
        var (sin, cos) = MathF.SinCos((float)(World.Clock.Time * m_Speed % 1) * MathF.Tau);
        camera.Position = new Vector3(cos * m_Radius, sin * m_Radius, camera.Position.Z);
    }
}
