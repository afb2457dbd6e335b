using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>A rocket on its way over the board, with the light that it draws behind itself.</summary>
internal sealed class FlyingRocket : Body
{
    /// <summary>Cells: how far the light reaches back at most, and where the fire comes out.</summary>
    private const float LongestTail = 3.6f, Nozzle = 0.34f;

    private readonly SpriteBody m_Tail = new() { Picture = LightPictures.Streak, PixelsPerUnit = LightPictures.SIZE };
    private readonly PieceSprite m_Picture = new(Sprite.ROCKET);
    private readonly Action<FlyingRocket> m_OnGone;
    private Vector2 m_Direction;
    private float m_Speed, m_Way, m_Flown;

    /// <param name="onGone">It has left the board.</param>
    public FlyingRocket(Action<FlyingRocket> onGone)
    {
        m_OnGone = onGone;
        Children = [m_Tail, m_Picture];
    }

    /// <summary>Where its fire is, on the board.</summary>
    public Vector2 Fire => Position.AsVector2() - m_Direction * Nozzle;

    /// <param name="to">Where it is gone.</param>
    /// <param name="speed">Cells a second.</param>
    public void Launch(Vector2 from, Vector2 to, float speed, bool isGolden)
    {
        var way = to - from;
        (m_Way, m_Speed, m_Flown) = (way.Length(), speed, 0);
        m_Direction = way / m_Way;
        Position = new Vector3(from, 0);
        Angle = MathF.Atan2(m_Direction.Y, m_Direction.X) * 180 / MathF.PI;
        m_Picture.Sprite = isGolden ? Sprite.GOLDEN_ROCKET : Sprite.ROCKET;
        // Whichever way it flies, the light comes from above.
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
