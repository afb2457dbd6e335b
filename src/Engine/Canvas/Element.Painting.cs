using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    // Paint outside this distance from the element is lost.
    private const float FarthestPaint = 2000;

    // Shadows and badges of a row reach no further than this.
    private const float NearbyPaint = 200;

    private static readonly ConcurrentDictionary<Type, bool> FramePainters = new();

    [ThreadStatic] private static SKPaint? t_FadePaint;

    private SKPicture? m_Picture;
    private PaintedImage? m_Image;
    private SKRoundRect? m_ClipShape;
    private bool m_IsPainted;

    /// <summary>Tells that it looks different now. What it painted last is shown again and again until then.</summary>
    public void Repaint() => m_IsPainted = false;

    /// <summary>
    /// Paints what the element itself looks like; its children come on top. Called when it has changed, not every frame:
    /// whoever animates its look calls <see cref="Repaint()"/>. Shadows and glows may leave the area.
    /// </summary>
    protected virtual void Paint(SKCanvas canvas, SKRect area) { }

    /// <summary>
    /// Draws what is never the same twice, such as particles, on top of what it has painted. Called every frame; it must not allocate.
    /// </summary>
    protected virtual void PaintFrame(SKCanvas canvas, SKRect area) { }

    /// <summary>Photographs the element with all that it holds, as it looks now.</summary>
    /// <param name="scale">Pixels for one unit of the logical screen. More than the window shows are possible.</param>
    public SKImage TakePicture(float scale)
    {
        var size = Size;
        using var recorder = new SKPictureRecorder();
        // What is recorded is painted anew, and not copied from what the window shows.
        DrawHere(recorder.BeginRecording(SKRect.Create(size.X, size.Y)), 1);
        using var picture = recorder.EndRecording();
        var info = new SKImageInfo((int)(size.X * scale), (int)(size.Y * scale));
        if (World?.Stage is not { } stage)
        {
            using var paper = SKSurface.Create(info);
            Show(paper.Canvas);
            return paper.Snapshot();
        }
        using var surface = stage.Offscreen(info.Width, info.Height);
        stage.Paint(surface, Show);
        return stage.Read(surface);

        void Show(SKCanvas canvas)
        {
            canvas.Scale(scale);
            canvas.DrawPicture(picture);
        }
    }

    /// <summary>Sets a field that the look depends on.</summary>
    protected void Repaint<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    /// <summary>Sets a field that both size and look depend on.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Relayout();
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

    /// <summary>Draws the element and its children, also when it is taken out of the order of the tree.</summary>
    internal void DrawHere(SKCanvas canvas, float alphaAbove)
    {
        if (m_IsPaintedAhead)
        {
            m_IsPaintedAhead = !PaintPart(canvas, begin: Stopwatch.GetTimestamp());
            return;
        }
        var alpha = Alpha * alphaAbove;
        if (!Active || alpha <= 0) return;
        var area = SettledArea;
        var state = Enter(canvas, area);
        if (alpha < 1) Fade(canvas, alpha);
        DrawPicture(canvas);
        PaintFrame(canvas, area);
        DrawChildren(canvas);
        canvas.RestoreToCount(state);
    }

    /// <summary>Goes to the place of the element, and sees that it has its picture. Gives back what the canvas was like before.</summary>
    private int Enter(SKCanvas canvas, SKRect area)
    {
        var state = canvas.Save();
        var place = PlaceInParent.ToSkia();
        canvas.Concat(in place);
        if (Clip) ClipTo(canvas, area);
        if (!m_IsPainted) Record(area);
        return state;
    }

    private void DrawPicture(SKCanvas canvas)
    {
        if (m_Picture == null || canvas.QuickReject(m_Picture.CullRect)) return;
        if (canvas.Context == null) canvas.DrawPicture(m_Picture);
        else (m_Image ??= new PaintedImage()).Draw(canvas, m_Picture, this);
    }

    private protected virtual void ClipTo(SKCanvas canvas, SKRect area)
    {
        if (ClipRadius == 0)
        {
            canvas.ClipRect(area);
            return;
        }
        m_ClipShape ??= new SKRoundRect();
        m_ClipShape.SetRect(area, ClipRadius, ClipRadius);
        canvas.ClipRoundRect(m_ClipShape, antialias: true);
    }

    /// <summary>Draws all that follows on a sheet of its own, so that what overlaps in it does not shine through itself.</summary>
    private void Fade(SKCanvas canvas, float alpha)
    {
        var paint = t_FadePaint ??= new SKPaint();
        paint.Color = SKColors.White.Scaled(alpha);
        if (FindReach() is { } reach) canvas.SaveLayer(reach, paint);
        else canvas.SaveLayer(paint);
    }

    /// <summary>The area that the element and its children paint on. It is not known when one of them paints every frame.</summary>
    private SKRect? FindReach()
    {
        if (FramePainters.GetOrAdd(GetType(), static type =>
            type.GetMethod(nameof(PaintFrame), BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Element))) return null;

        if (!m_IsPainted) Record(SettledArea);
        var reach = m_Picture?.CullRect ?? SKRect.Empty;
        foreach (var child in Children)
        {
            if (child is not Element { Active: true } element) continue;
            if (element.FindReach() is not { } inner) return null;
            if (inner.IsEmpty) continue;
            inner = element.PlaceInParent.ToSkia().MapRect(inner);
            reach = reach.IsEmpty ? inner : SKRect.Union(reach, inner);
        }
        return reach;
    }

    private protected virtual void DrawChildren(SKCanvas canvas)
    {
        var isLong = Parent is ScrollView;
        foreach (var child in Children)
            if (child is Element element && !(isLong && element.IsFarOutside(canvas))) element.Draw(canvas);
    }

    /// <summary>Out of sight with everything that it can be expected to show. Long lists consist of such rows.</summary>
    private bool IsFarOutside(SKCanvas canvas)
    {
        var area = PlaceInParent.ToSkia().MapRect(SettledArea);
        return canvas.QuickReject(SKRect.Inflate(area, NearbyPaint, NearbyPaint));
    }

    private void Record(SKRect area)
    {
        m_IsPainted = true;
        m_Picture?.Dispose();
        m_Image?.Dispose();
        var reach = SKRect.Inflate(area, FarthestPaint, FarthestPaint);
        m_Picture = Record(area, reach);
        if (m_Picture?.CullRect != reach) return;
        // Some ways to blend count as if they painted everywhere, and the image that is kept of it would be as large.
        m_Picture.Dispose();
        m_Picture = Record(area, SKRect.Inflate(area, NearbyPaint, NearbyPaint));
    }

    private SKPicture? Record(SKRect area, SKRect reach)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(reach, useRTree: true);
        try
        {
            Paint(canvas, area);
        }
        catch (Exception cause) when (World != null)
        {
            World.Faults.Report($"{Describe()} could not be painted", cause);
        }
        var picture = recorder.EndRecording();
        if (picture.ApproximateOperationCount > 0) return picture;
        picture.Dispose();
        return null;
    }
}
