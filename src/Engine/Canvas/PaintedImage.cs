using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A cached image of what an element has painted, in the memory of the graphics card: soft shadows and thick letters take much longer to paint
/// than to copy. It is made when the same painting is shown for the second time, pixel for pixel as on the screen.
/// </summary>
internal sealed class PaintedImage : IDisposable
{
    // For how many frames an element must stand still before its image is made again, sharp at the new position.
    private const int Patience = 3;

    // If a side is longer than this, which is more than any screen shows, painting directly is cheaper.
    private const int LargestSide = 4096;

    private SKImage? m_Image;
    private Element? m_Owner;
    private SKMatrix m_MadeFor;
    private SKMatrix m_ShownAt;
    private SKPointI m_Corner;
    private int m_SteadyFrames;
    private bool m_WasShown;

    public void Draw(SKCanvas canvas, SKPicture painting, Element owner)
    {
        m_WasShown = true;
        var place = canvas.TotalMatrix;
        m_SteadyFrames = place == m_ShownAt ? m_SteadyFrames + 1 : 0;
        var isTransforming = m_SteadyFrames == 0 && owner.Scale is { X: > 0, Y: > 0 } scale && (scale != Vector2.One || owner.Rotation != 0);
        var isDue = m_Image == null
            ? m_SteadyFrames > 0 || owner.Canvas!.StaysPainted || (isTransforming && m_ShownAt != default)
            : m_SteadyFrames == Patience && !IsSharpAt(place);
        m_ShownAt = place;
        // While an element scales or rotates, an image of it at rest is transformed, instead of painting it again in every frame.
        if (isDue) Make(canvas, painting, owner, isTransforming ? AtRest(place, owner) : place);

        if (m_Image == null) canvas.DrawPicture(painting);
        else if (IsSharpAt(place)) DrawSharp(canvas, place);
        else DrawMoved(canvas);
    }

    /// <summary>Makes the image before it is shown. The flush lets the graphics card paint it now, which often takes longest.</summary>
    public void Prepare(SKCanvas canvas, SKPicture painting, Element owner)
    {
        m_WasShown = true;
        if (m_Image != null) return;
        Make(canvas, painting, owner, canvas.TotalMatrix);
        (canvas.Context as GRContext)?.Flush();
    }

    public void Dispose()
    {
        m_Image?.Dispose();
        m_Image = null;
        m_ShownAt = default;
    }

    /// <summary>The cached images of a canvas. They are disposed here, because only the thread that draws may do that.</summary>
    public sealed class Collection
    {
        private const int FramesBetweenSweeps = 60;

        private readonly HashSet<PaintedImage> m_Images = [];
        private int m_Frames;

        public void Add(PaintedImage image) => m_Images.Add(image);

        /// <summary>Whether the images of hidden elements are kept until those elements are destroyed.</summary>
        public bool KeepHidden { get; set; }

        /// <summary>Disposes the images that have not been shown for a while.</summary>
        public void EndFrame()
        {
            if (++m_Frames % FramesBetweenSweeps != 0) return;
            if (KeepHidden) m_Images.RemoveWhere(static image => image.IsOrphaned());
            else m_Images.RemoveWhere(static image => image.IsForgotten());
        }

        public void Clear()
        {
            foreach (var image in m_Images) image.Dispose();
            m_Images.Clear();
        }
    }

    private bool IsForgotten()
    {
        if (m_WasShown && m_Image != null)
        {
            m_WasShown = false;
            return false;
        }
        Dispose();
        return true;
    }

    private static SKMatrix AtRest(SKMatrix place, Element owner) =>
        place.PreConcat(SKMatrix.CreateScale(1 / owner.Scale.X, 1 / owner.Scale.Y)).PreConcat(SKMatrix.CreateRotationDegrees(-owner.Rotation));

    private bool IsOrphaned()
    {
        if (m_Image != null && !m_Owner!.IsDestroyed) return false;
        Dispose();
        return true;
    }

    private bool IsSharpAt(SKMatrix place)
    {
        var way = new SKPoint(place.TransX - m_MadeFor.TransX, place.TransY - m_MadeFor.TransY);
        return place.ScaleX == m_MadeFor.ScaleX && place.ScaleY == m_MadeFor.ScaleY
            && place.SkewX == m_MadeFor.SkewX && place.SkewY == m_MadeFor.SkewY
            && IsWhole(way.X) && IsWhole(way.Y);
    }

    private static bool IsWhole(float pixels) => MathF.Abs(pixels - MathF.Round(pixels)) < 0.01f;

    private void Make(SKCanvas canvas, SKPicture painting, Element owner, SKMatrix place)
    {
        Dispose();
        var area = SKRectI.Ceiling(place.MapRect(painting.CullRect), outwards: true);
        if (area.Width <= 0 || area.Height <= 0 || Math.Max(area.Width, area.Height) > LargestSide) return;
        var info = new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(canvas.Context, true, info);
        if (surface == null) return;
        surface.Canvas.Clear();
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.Concat(in place);
        surface.Canvas.DrawPicture(painting);
        m_Image = surface.Snapshot();
        m_Owner = owner;
        owner.Canvas!.Images.Add(this);
        (m_MadeFor, m_Corner) = (place, area.Location);
    }

    private void DrawSharp(SKCanvas canvas, SKMatrix place)
    {
        var state = canvas.Save();
        canvas.ResetMatrix();
        var (x, y) = (MathF.Round(place.TransX - m_MadeFor.TransX), MathF.Round(place.TransY - m_MadeFor.TransY));
        canvas.DrawImage(m_Image, m_Corner.X + x, m_Corner.Y + y, SKSamplingOptions.Default);
        canvas.RestoreToCount(state);
    }

    private void DrawMoved(SKCanvas canvas)
    {
        if (!m_MadeFor.TryInvert(out var toOwn)) return;
        var state = canvas.Save();
        canvas.Concat(in toOwn);
        canvas.DrawImage(m_Image, m_Corner.X, m_Corner.Y, new SKSamplingOptions(SKFilterMode.Linear));
        canvas.RestoreToCount(state);
    }
}
