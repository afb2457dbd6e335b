using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>A rocket that flies over the board, with a trail of light behind it.</summary>
internal sealed class FlyingRocket : Body
{
    /// <summary>The longest trail, and the distance from the rocket's centre to its nozzle, in cells.</summary>
    private const float LongestTail = 3.6f, Nozzle = 0.34f;

    private readonly SpriteBody m_Tail = new() { Picture = LightPictures.Streak, PixelsPerUnit = LightPictures.SIZE };
    private readonly PieceSprite m_Picture = new(Sprite.ROCKET);
    private readonly Action<FlyingRocket> m_OnGone;
    private Vector2 m_Direction;
    private float m_Speed, m_Way, m_Flown;

    /// <param name="onGone">Called when the rocket has left the board.</param>
    public FlyingRocket(Action<FlyingRocket> onGone)
    {
        m_OnGone = onGone;
        Children = [m_Tail, m_Picture];
    }

    /// <summary>The position of the rocket's fire on the board.</summary>
    public Vector2 Fire => Position.AsVector2() - m_Direction * Nozzle;

    /// <param name="to">The point outside the board at which the rocket disappears.</param>
    /// <param name="speed">Cells a second.</param>
    public void Launch(Vector2 from, Vector2 to, float speed, bool isGolden)
    {
        var way = to - from;
        (m_Way, m_Speed, m_Flown) = (way.Length(), speed, 0);
        m_Direction = way / m_Way;
        Position = new Vector3(from, 0);
        Angle = MathF.Atan2(m_Direction.Y, m_Direction.X) * 180 / MathF.PI;
        m_Picture.Sprite = isGolden ? Sprite.GOLDEN_ROCKET : Sprite.ROCKET;
        // Flips the picture for flights to the left, so that the light always comes from above.
        m_Picture.Scale = new Vector3(1, m_Direction.X < 0 ? -1 : 1, 1);
        ShowTail();
        Active = true;
    }

    protected override void OnUpdate()
    {
        var step = m_Speed * World!.Clock.DeltaTime;
        m_Flown += step;
        Position += new Vector3(m_Direction * step, 0);
        ShowTail();
        if (m_Flown >= m_Way) m_OnGone(this);
    }

    private void ShowTail()
    {
        var length = Math.Min(m_Flown, LongestTail);
        m_Tail.Scale = new Vector3(length, 0.9f, 1);
        m_Tail.Position = new Vector3(-Nozzle - length / 2, 0, 0);
    }
}
