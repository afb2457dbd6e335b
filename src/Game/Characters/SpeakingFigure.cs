using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>A character who talks, half hidden behind the edge of a panel. They breathe and blink.</summary>
public sealed class SpeakingFigure : Element
{
    /// <summary>The largest height at which figures are shown, in pixels.</summary>
    private const int LargestHeight = 640;

    private const float LowPart = 60, Corner = 24;

    // Painted in the background, because that takes longer than a frame.
    private static readonly Dictionary<string, Task<LivingFigure>> Figures = [];

    // How much of a figure is visible; the rest is below the edge. Those who hold something low show more.
    private static readonly Dictionary<string, float> Shown = new() { ["TASSEL"] = 0.97f, ["MARIBEL"] = 0.92f };

    private Task<LivingFigure>? m_Figure;

    /// <summary>One of <see cref="Cast.Poses"/>. Any other name shows nothing.</summary>
    public string Pose
    {
        get;
        set
        {
            field = value;
            m_Figure = Paint(value);
        }
    } = "";

    /// <summary>
    /// How much is visible of a figure behind the middle of a wide panel, where nothing can hang beside the panel. Null for a figure at its side.
    /// </summary>
    public float? Part { get; init; }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        if (m_Figure is not { IsCompleted: true }) return;
        var height = area.Height / (Part ?? Shown.GetValueOrDefault(Pose, 0.66f));
        var width = height * Figure.WIDTH / Figure.HEIGHT;
        canvas.Save();
        canvas.ClipRect(new SKRect(area.Left - width, area.Top - height, area.Right + width, area.Bottom));
        // Cuts off what would hang low beside the panel, such as the end of a cane.
        if (Part == null)
        {
            // Reaches further down than the figure, or a line of pixels would be left.
            var besidePanel = new SKRect(area.Left - width, area.Bottom - LowPart, area.Left + Corner, area.Bottom + LowPart);
            canvas.ClipRect(besidePanel, SKClipOperation.Difference);
        }
        m_Figure.Result.Draw(canvas, SKRect.Create(area.MidX - width / 2, area.Top, width, height), (float)World!.Clock.Time);
        canvas.Restore();
    }

    /// <summary>One of <see cref="Cast.Poses"/>, painted once for all elements that show it. Null if there is no such pose.</summary>
    public static Task<LivingFigure>? Paint(string pose)
    {
        if (Figures.TryGetValue(pose, out var known)) return known;
        return Cast.Poses.TryGetValue(pose, out var picture) ? Figures[pose] = Task.Run(() => new LivingFigure(picture, LargestHeight)) : null;
    }
}
