using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    // Paint outside this distance from the element is lost.
    private const float FarthestPaint = 2000;

    private SKPicture? m_Picture;
    private bool m_IsPainted;

    /// <summary>Tells that it looks different now. What it painted last is shown again and again until then.</summary>
    public void Repaint() => m_IsPainted = false;

    /// <summary>
    /// Paints what the element itself looks like; its children come on top. Called when it has changed, not every frame:
    /// whoever animates its look calls <see cref="Repaint()"/>. Shadows and glows may leave the area.
    /// </summary>
    protected virtual void Paint(SKCanvas canvas, SKRect area) { }

    /// <summary>Draws what is never the same twice, such as particles, on top of what it has painted. Called every frame; it must not allocate.</summary>
    protected virtual void PaintFrame(SKCanvas canvas, SKRect area) { }

    /// <summary>Sets a field that the look depends on.</summary>
    protected void Repaint<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    /// <summary>Opacity of everything that holds it.</summary>
    private float AlphaAbove
    {
        get
        {
            var alpha = 1f;
            for (var at = Parent; at != null; at = at.Parent)
                if (at is Element element) alpha *= element.Alpha;
            return alpha;
        }
    }

    /// <summary>Draws the element and its children in coordinates of its parent.</summary>
    internal void Draw(SKCanvas canvas)
    {
        if (!IsTakenOut) DrawHere(canvas, 1);
    }

    /// <summary>The same, also when it is taken out of the order of the tree.</summary>
    internal void DrawHere(SKCanvas canvas, float alphaAbove)
    {
        var alpha = Alpha * alphaAbove;
        if (!Active || alpha <= 0) return;
        var area = new SKRect(0, 0, m_Size.X, m_Size.Y);
        var state = canvas.Save();
        var place = PlaceInParent.ToSkia();
        canvas.Concat(in place);
        if (Clip)
        {
            if (ClipRadius > 0) canvas.ClipRoundRect(new SKRoundRect(area, ClipRadius), antialias: true);
            else canvas.ClipRect(area);
        }
        if (alpha < 1)
        {
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f)) };
            canvas.SaveLayer(paint);
        }
        if (!m_IsPainted) Record(area);
        if (m_Picture != null) canvas.DrawPicture(m_Picture);
        PaintFrame(canvas, area);
        DrawChildren(canvas);
        canvas.RestoreToCount(state);
    }

    private protected virtual void DrawChildren(SKCanvas canvas)
    {
        foreach (var child in Children)
            if (child is Element element) element.Draw(canvas);
    }

    private void Record(SKRect area)
    {
        m_IsPainted = true;
        m_Picture?.Dispose();
        using var recorder = new SKPictureRecorder();
        Paint(recorder.BeginRecording(SKRect.Inflate(area, FarthestPaint, FarthestPaint), useRTree: true), area);
        m_Picture = recorder.EndRecording();
        if (m_Picture.ApproximateOperationCount > 0) return;
        m_Picture.Dispose();
        m_Picture = null;
    }
}
