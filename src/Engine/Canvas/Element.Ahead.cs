using System.Diagnostics;
using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    // Half a frame: the last thing that is begun in it takes its time, too.
    private static readonly TimeSpan MostTimeInFrame = TimeSpan.FromMilliseconds(8);

    private bool m_IsPaintedAhead;

    /// <summary>
    /// Paints the element with all that it holds, a part in each frame, and shows nothing of it until then. So no frame has to paint everything
    /// at once when it comes up. Begin with it as it will look in the end. Without a window there is nothing to do.
    /// </summary>
    /// <param name="mostFrames">What looks different in every frame is never ready. Where somebody waits for it, they shall not feel it.</param>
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

    /// <summary>Paints what is missing until the time is up, and tells whether nothing is missing any more.</summary>
    private bool PaintPart(SKCanvas canvas, long begin)
    {
        if (!Active || Alpha <= 0 || IsTakenOut) return true;
        if (Stopwatch.GetElapsedTime(begin) > MostTimeInFrame) return false;
        var state = Enter(canvas, SettledArea);
        if (m_Picture != null && !canvas.QuickReject(m_Picture.CullRect)) (m_Image ??= new PaintedImage()).Prepare(canvas, m_Picture, this);
        var isDone = true;
        for (var i = 0; i < Children.Count && isDone; i++)
            if (Children[i] is Element child && !(Parent is ScrollView && child.IsFarOutside(canvas))) isDone = child.PaintPart(canvas, begin);
        canvas.RestoreToCount(state);
        return isDone;
    }
}
