using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    // Anything painted further outside the element than this is lost.
    private const float FarthestPaint = 2000;

    // Shadows and badges of a row reach no further than this.
    private const float NearbyPaint = 200;

    private static readonly ConcurrentDictionary<Type, bool> FramePainters = new();

    [ThreadStatic] private static SKPaint? t_FadePaint;

    private SKPicture? m_Picture;
    private PaintedImage? m_Image;
    private SKRoundRect? m_ClipShape;
    private bool m_IsPainted;

    /// <summary>Requests a call of <see cref="Paint"/>, because the element looks different now. Until then, the last painting is shown.</summary>
    public void Repaint() => m_IsPainted = false;

    /// <summary>
    /// Paints the element itself; its children are drawn on top. This is called only when the element has changed, so an animation of its look
    /// must call <see cref="Repaint()"/> in every frame. Shadows and glows may extend beyond the area.
    /// </summary>
    protected virtual void Paint(SKCanvas canvas, SKRect area) { }

    /// <summary>Draws what changes in every frame, such as particles, on top of the painting. Called every frame, so it must not allocate.</summary>
    protected virtual void PaintFrame(SKCanvas canvas, SKRect area) { }

    /// <summary>Returns a picture of the element and its children as they look now.</summary>
    /// <param name="scale">Pixels per unit of the logical screen. They may be finer than those of the window.</param>
    public SKImage TakePicture(float scale)
    {
        var size = Size;
        using var recorder = new SKPictureRecorder();
        // A recording paints everything again instead of copying cached images, so the picture is sharp at any scale.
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

    /// <summary>The combined opacity of everything that the element is in.</summary>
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

    /// <summary>Draws the element and its children, even if the element is lifted or pinned.</summary>
    internal void DrawHere(SKCanvas canvas, float alphaAbove)
    {
        if (m_IsPaintedAhead)
        {
            m_IsPaintedAhead = !PaintPart(canvas, begin: Stopwatch.GetTimestamp() - World!.UpdateTicks);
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

    /// <summary>Moves the canvas to the element and records its picture if necessary. Returns the canvas state to restore afterwards.</summary>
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

    private void ClipTo(SKCanvas canvas, SKRect area)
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

    /// <summary>
    /// Draws everything that follows on a layer of its own and fades that as a whole, so that overlapping parts do not show through each other.
    /// </summary>
    private void Fade(SKCanvas canvas, float alpha)
    {
        var paint = t_FadePaint ??= new SKPaint();
        paint.Color = SKColors.White.Scaled(alpha);
        if (FindReach() is { } reach) canvas.SaveLayer(reach, paint);
        else canvas.SaveLayer(paint);
    }

    /// <summary>The area that the element and its children paint on; null if unknown, because one of them paints every frame.</summary>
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

    /// <summary>Whether the element is out of sight, including its shadows and badges. Long lists skip such rows.</summary>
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
        // Some blend modes count as painting everywhere, and the cached image would be that large.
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
