using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Beams of light that shine from the body's position in all directions and fade towards their ends.</summary>
public class BeamsBody : Body
{
    /// <summary>How strong the middle of a beam is at shares of its length. The edges are soft.</summary>
    private static readonly (float Share, float Strength)[] Lights = [(0.03f, 1), (0.5f, 0.5f), (1, 0)];

    private readonly SKPaint m_Paint = new() { BlendMode = SKBlendMode.Plus };
    private readonly SKVertices m_Beams;

    /// <param name="colors">One colour for each beam, in order around the middle.</param>
    /// <param name="length">The length of a beam, in the body's own units.</param>
    /// <param name="spread">Degrees from one edge of a beam to the other.</param>
    public BeamsBody(IReadOnlyList<SKColor> colors, float length, float spread)
    {
        var (points, shades) = (new List<SKPoint>(), new List<SKColor>());
        foreach (var (number, color) in colors.Index())
        {
            var course = 360f * number / colors.Count;
            foreach (var edge in (ReadOnlySpan<float>)[course - spread / 2, course + spread / 2])
            {
                for (var i = 1; i < Lights.Length; i++)
                {
                    var (near, far) = (Lights[i - 1], Lights[i]);
                    Add(course, near.Share, near.Strength);
                    Add(edge, near.Share, 0);
                    Add(course, far.Share, far.Strength);
                    Add(edge, near.Share, 0);
                    Add(course, far.Share, far.Strength);
                    Add(edge, far.Share, 0);
                }
            }

            void Add(float degrees, float share, float strength)
            {
                var (y, x) = MathF.SinCos(degrees * MathF.PI / 180);
                points.Add(new SKPoint(x * share * length, y * share * length));
                shades.Add(color.WithAlpha((byte)(color.Alpha * strength)));
            }
        }
        m_Beams = SKVertices.CreateCopy(SKVertexMode.Triangles, [.. points], [.. shades]);
    }

    /// <summary>The rotation of the beams in degrees per second, counter-clockwise.</summary>
    public float Speed { get; set; }

    internal override bool IsVisible => true;

    internal override void Paint(SKCanvas canvas, float alpha)
    {
        m_Paint.Color = SKColors.White.Scaled(alpha);
        canvas.DrawVertices(m_Beams, SKBlendMode.Modulate, m_Paint);
    }

    protected override void OnUpdate() => Angle += Speed * World!.Clock.DeltaTime;

    protected override void OnDestroyed()
    {
        m_Paint.Dispose();
        m_Beams.Dispose();
    }
}
