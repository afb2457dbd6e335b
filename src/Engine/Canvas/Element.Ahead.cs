using System.Diagnostics;
using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    // Updates included. Only half a frame, because the last element that is begun may take a while.
    private static readonly TimeSpan MostTimeInFrame = TimeSpan.FromMilliseconds(8);

    private bool m_IsPaintedAhead;

    /// <summary>
    /// Paints the element and its children over several frames and keeps them hidden until then, so that no single frame has to paint
    /// everything. Give the element its final look before. Does nothing without a window.
    /// </summary>
    /// <param name="mostFrames">
    /// Shows the element after this many frames even if it is not fully painted. An element that repaints in every frame never is.
    /// </param>
    public IEnumerator PaintAhead(int mostFrames = 5)
    {
        if (World is not { Stage: not null } world) yield break;
        m_IsPaintedAhead = true;
        var end = world.Clock.FrameCount + mostFrames;
        try
        {
            yield return Wait.Until(() => !m_IsPaintedAhead || world.Clock.FrameCount > end);
        }
        finally
        {
            m_IsPaintedAhead = false;
        }
    }

    /// <summary>Whether the element can be painted without waiting. If not, reading this starts the missing work in the background.</summary>
    protected virtual bool IsReadyToPaint => true;

    /// <summary>Paints what is missing until the time is up. Returns true once everything is painted.</summary>
    private bool PaintPart(SKCanvas canvas, long begin)
    {
        if (!Active || Alpha <= 0 || IsTakenOut) return true;
        if (Stopwatch.GetElapsedTime(begin) > MostTimeInFrame || !IsReadyToPaint) return false;
        var state = Enter(canvas, SettledArea);
        if (m_Picture != null && !canvas.QuickReject(m_Picture.CullRect)) (m_Image ??= new PaintedImage()).Prepare(canvas, m_Picture, this);
        var isDone = true;
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is Element child && !(Parent is ScrollView && child.IsFarOutside(canvas))) isDone &= child.PaintPart(canvas, begin);
        canvas.RestoreToCount(state);
        return isDone;
    }
}
