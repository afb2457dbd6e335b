using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>A jewel on its stand with its reflection in a polished floor, as a square picture for the interface.</summary>
public sealed class DisplayCase(Stage stage, JewelRenderer renderer, int size) : IDisposable
{
    private readonly JewelWindow m_Front = new(stage, renderer, size, size), m_Below = new(stage, renderer, size / 2, size / 2);
    private SKImage? m_Picture, m_Reflection;
    private View m_From;
    private Vector3 m_Foot;
    private Vector2 m_Extent;      // of jewel and stand, as shares of the picture

    /// <summary>Renders the jewel; not to be called while the canvas is painted.</summary>
    public void Show(JewelModel jewel, JewelModel stand, float degrees = 0)
    {
        var scene = Showcase.Scene(jewel, stand, degrees);
        var (low, high) = Showcase.Bounds(jewel, stand);
        m_From = Showcase.Whole(jewel, stand);
        m_Foot = new(m_From.Target.X, low.Y, m_From.Target.Z);
        m_Extent = new((high.X - low.X) / m_From.Size / 2, m_From.Project(m_Foot).Y - m_From.Project(m_Foot with { Y = high.Y }).Y);
        m_Picture = m_Front.Render(m_From, scene);
        m_Reflection = m_Below.Render(m_From.Mirrored(low.Y), false, scene);
    }

    /// <summary>Draws jewel and stand with their foot at a place, as large as the size allows; shine is how clear the floor mirrors.</summary>
    public void Draw(SKCanvas canvas, SKPoint at, SKSize size, double shine = 0.45)
    {
        var edge = Edge(size);
        var centre = m_From.Project(m_Foot);
        var area = SKRect.Create(at.X - centre.X * edge, at.Y - centre.Y * edge, edge, edge);
        var floor = new SKRect(area.Left, at.Y, area.Right, at.Y + edge * 0.36f);
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        canvas.SaveLayer(floor, null);
        canvas.Save();
        canvas.Scale(1, -1, 0, area.MidY);
        using (var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(edge * 0.003f, edge * 0.006f) })
        {
            canvas.DrawImage(m_Reflection, area, smooth, blur);
        }
        canvas.Restore();
        using (var fade = Surfaces.Vertical(floor, SKColors.White.Fade(shine), SKColors.White.Fade(0)))
        {
            fade.BlendMode = SKBlendMode.DstIn;
            canvas.DrawRect(floor, fade);
        }
        canvas.Restore();
        canvas.DrawImage(m_Picture, area, smooth);
    }

    /// <summary>Where a point of the scene is when drawn like this; for labels.</summary>
    public SKPoint Find(Vector3 point, SKPoint at, SKSize size)
    {
        var offset = (m_From.Project(point) - m_From.Project(m_Foot)) * Edge(size);
        return new(at.X + offset.X, at.Y + offset.Y);
    }

    private float Edge(SKSize size) => MathF.Min(size.Width / m_Extent.X, size.Height / m_Extent.Y);

    public void Dispose()
    {
        m_Front.Dispose();
        m_Below.Dispose();
    }
}
