using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>A loose chunk of a piece: it vanishes, or is thrown off and falls out of the picture.</summary>
public sealed class PieceFallingChunk : Component
{
    // Cells and seconds. The push lifts a chunk by about a cell before it falls.
    private const float Push = 10, Mass = 1.8f, Inertia = 10, Gravity = 16;

    /// <summary>How far a chunk moves towards the player before it falls, so that it passes in front of the pieces.</summary>
    private const float Lift = 2;

    private SceneObject? m_RestParent;
    private Vector2 m_Speed;
    private float m_Spin;
    private float m_Time;

    public PieceFallingChunk() => Enabled = false;

    public bool m_JustDisappear { get; init; } = true;

    /// <summary>The largest spin that it gets, either way.</summary>
    public float m_MaxTorque { get; init; } = 7.5f;

    /// <summary>The largest angle to the vertical at which a chunk is thrown, in degrees.</summary>
    public float m_MaxUpForceAngle { get; init; } = 30;

    /// <summary>Seconds for which the chunk falls.</summary>
    public float m_Delay { get; init; } = 2;

    /// <summary>How much <see cref="m_BiasDirection"/> counts against the random direction, from 0 to 1.</summary>
    public float m_BiasIntensity { get; init; }
    public Vector2 m_BiasDirection { get; init; }

    public bool m_IsFalling { get; private set; }

    private Body m_Body => (Body)Owner;

    /// <param name="parent">The body that carries the chunk from now on.</param>
    public void StartFalling(Body parent)
    {
        if (m_JustDisappear)
        {
            m_Body.Active = false;
            return;
        }
        m_IsFalling = Enabled = m_Body.Active = true;
        m_RestParent = m_Body.Parent;
        m_Body.SetParentInPlace(parent);
        m_Body.Position += Lift * Vector3.UnitZ;

        var random = parent.World!.Random;
        var (x, y) = MathF.SinCos(Either(m_MaxUpForceAngle) * MathF.PI / 180);
        var direction = Vector2.Lerp(new Vector2(x, y), m_BiasDirection, m_BiasIntensity);
        m_Speed = direction == Vector2.Zero ? default : Vector2.Normalize(direction) * (Push / Mass);
        m_Spin = Either(m_MaxTorque) / Inertia * 180 / MathF.PI;
        m_Time = 0;

        float Either(float most) => (random.NextSingle() * 2 - 1) * most;
    }

    /// <summary>Hides the chunk and returns it to its former parent. It appears again when the piece is reset.</summary>
    public void EndFalling()
    {
        if (!m_IsFalling) return;
        m_IsFalling = Enabled = m_Body.Active = false;
        if (m_RestParent is { IsDestroyed: false } parent) m_Body.SetParentInPlace(parent);
    }

    protected override void OnUpdate()
    {
        var seconds = World.Clock.DeltaTime;
        m_Speed.Y -= Gravity * seconds;
        m_Body.Position += new Vector3(m_Speed * seconds, 0);
        m_Body.Angle += m_Spin * seconds;
        m_Time += seconds;
        if (m_Time >= m_Delay) EndFalling();
    }
}
