using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The trail of light that something leaves behind when it moves. Bodies and elements contain one.</summary>
public sealed class Trail
{
    private const int MostPoints = 64, MostDots = 256;

    private readonly (Vector2 Position, float Age)[] m_Points = new (Vector2, float)[MostPoints];
    private int m_Count;
    private Matrix3x2 m_Place;

    /// <summary>Seconds until a point of the trail has faded.</summary>
    public float Life { get; set; } = 0.4f;

    /// <summary>The width at the head. Towards its end the trail narrows to nothing.</summary>
    public float Width { get; set; } = 0.3f;

    public SKColor Color { get; set; } = SKColors.White;

    /// <summary>If false, the trail stops growing and fades.</summary>
    public bool IsEmitting { get; set; } = true;

    public bool IsOver => !IsEmitting && m_Count == 0;

    public void Clear() => m_Count = 0;

    /// <summary>Starts a new trail at a place in the world or on a canvas.</summary>
    internal void Appear(Matrix3x2 place)
    {
        m_Place = place;
        Clear();
    }

    /// <summary>Ages the trail, and moves its head to a new place.</summary>
    internal void Update(float seconds, Matrix3x2 place)
    {
        if (!Matrix3x2.Invert(place, out var toOwn)) return;
        var change = m_Place * toOwn;
        m_Place = place;
        for (var i = 0; i < m_Count; i++) m_Points[i] = (Vector2.Transform(m_Points[i].Position, change), m_Points[i].Age + seconds);
        while (m_Count > 0 && m_Points[m_Count - 1].Age >= Life) m_Count--;
        if (!IsEmitting) return;
        if (m_Count == MostPoints) m_Count--;
        Array.Copy(m_Points, 0, m_Points, 1, m_Count);
        m_Points[0] = default;
        m_Count++;
    }

    /// <summary>Draws the trail as a row of soft lights, with its head at the canvas's origin.</summary>
    public void Paint(SKCanvas canvas, float alpha)
    {
        if (m_Count < 2) return;
        var length = 0f;
        for (var i = 1; i < m_Count; i++) length += Vector2.Distance(m_Points[i - 1].Position, m_Points[i].Position);
        var step = MathF.Max(Width * 0.15f, length / (MostDots - 1));
        if (step <= 0) return;

        var (batch, dots, next, passed) = (SpriteBatch.For((int)(length / step) + 2), 0, 0f, 0f);
        for (var i = 1; i < m_Count && dots < MostDots; i++)
        {
            var (from, to) = (m_Points[i - 1], m_Points[i]);
            var part = Vector2.Distance(from.Position, to.Position);
            for (; next <= passed + part && part > 0 && dots < MostDots; next += step)
            {
                var share = (next - passed) / part;
                var left = Math.Clamp(1 - float.Lerp(from.Age, to.Age, share) / Life, 0, 1);
                var at = Vector2.Lerp(from.Position, to.Position, share);
                batch.Set(dots++, SoftLight.Picture.Area, new Vector2(at.X, -at.Y), Width * left, 0, Color.Scaled(left * alpha * 0.5f));
            }
            passed += part;
        }
        batch.Draw(canvas, SoftLight.Picture.Sheet, dots, glows: true);
    }
}
