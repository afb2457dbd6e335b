namespace Starveil.Engine;

/// <summary>
/// Tells how the device is being turned in the hand. A desktop lies still, so there the pointer turns it, as if its finger pressed the window down
/// where it points. When the pointer rests for a while, the window lies flat again.
/// </summary>
public sealed class Gyroscope
{
    private const float MostDegrees = 40;

    private Vector2 m_Pointer, m_Tilt, m_LastTurn;
    private float m_Still = float.PositiveInfinity;

    public bool Enabled { get; set; }

    /// <summary>Degrees for each unit of the logical screen between the pointer and the middle.</summary>
    public float Sensitivity { get; set; } = 0.05f;

    /// <summary>The share of its way that a turn takes in a sixtieth of a second.</summary>
    public float SmoothFactor { get; set; } = 0.1f;

    /// <summary>Seconds after which a pointer counts as resting.</summary>
    public float TimeToFallback { get; set; } = 2;

    /// <summary>Units that a pointer must move in a frame; a hand is never quite still.</summary>
    public float LeastMovement { get; set; } = 0.5f;

    /// <summary>About the axes to the right, up and towards the user, in degrees a second.</summary>
    public Vector3 AngularVelocity { get; private set; }

    internal void Follow(Vector2 pointer, float seconds)
    {
        if (!Enabled || seconds <= 0) return;
        m_Still = Vector2.Distance(pointer, m_Pointer) > LeastMovement ? 0 : m_Still + seconds;
        m_Pointer = pointer;

        var fromMiddle = pointer - new Vector2(Canvas.WIDTH, Canvas.HEIGHT) / 2;
        var goal = m_Still < TimeToFallback ? Vector2.Clamp(fromMiddle * Sensitivity, new(-MostDegrees), new(MostDegrees)) : Vector2.Zero;
        var turn = (goal - m_Tilt) * (1 - MathF.Pow(1 - Math.Clamp(SmoothFactor, 0, 1), seconds * 60));
        // As the mean of two frames, so that nothing is lost for those who look at every other one.
        var speed = (turn + m_LastTurn) / 2 / seconds;
        AngularVelocity = new Vector3(speed.Y, speed.X, 0);
        m_Tilt += m_LastTurn = turn;
    }
}
