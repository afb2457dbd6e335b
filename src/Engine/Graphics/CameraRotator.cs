namespace Starveil.Engine;

/// <summary>Lets a virtual camera circle before what it looks at: out of the middle into a wider and wider circle.</summary>
public sealed class CameraRotator : Component
{
    private float m_Radius;
    private bool m_IsRotating;

    /// <summary>Of the circle in the end.</summary>
    public float m_TargetRadius { get; init; }

    /// <summary>Turns in a second.</summary>
    public float m_Speed { get; init; }

    /// <summary>Seconds until the circle is as wide as it gets.</summary>
    public float m_Duration { get; init; }

    public void StartRotationAfterDelay(float delay) => new Sequence(Owner)
        .AppendDelay(delay)
        .AppendCall(() => m_IsRotating = true)
        .Append(ValueTween.Number(Owner, m_Radius, m_TargetRadius, m_Duration, radius => m_Radius = radius))
        .Play();

    /// <summary>Cameras of the same speed stay in step, whenever they have begun.</summary>
    protected override void OnUpdate()
    {
        if (!m_IsRotating) return;
        var camera = (VirtualCamera)Owner;
        var (sin, cos) = MathF.SinCos((float)(World.Clock.Time * m_Speed % 1) * MathF.Tau);
        camera.Position = new Vector3(cos * m_Radius, sin * m_Radius, camera.Position.Z);
    }
}
