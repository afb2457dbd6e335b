using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Somebody who stands half hidden behind the lower edge of a panel and talks. It breathes and blinks.</summary>
public sealed class SpeakingFigure : Element
{
    /// <summary>Pixels of the largest height at which figures are shown.</summary>
    private const int LargestHeight = 640;

    private const float LowPart = 60, Corner = 24;

    // Painted beside the game, for it takes longer than a frame.
    private static readonly Dictionary<string, Task<LivingFigure>> Figures = [];

    // How much of a figure shows; the rest is below the edge. Those who hold something low show more.
    private static readonly Dictionary<string, float> Shown = new() { ["TASSEL"] = 0.97f, ["MARIBEL"] = 0.92f };

    private Task<LivingFigure>? m_Figure;

    /// <summary>One of <see cref="Cast.Poses"/>. Any other name shows nobody.</summary>
    public string Pose
    {
        get;
        set
        {
            field = value;
            m_Figure = Paint(value);
        }
    } = "";

    /// <summary>How much of somebody shows who stands behind the middle of a wide panel, where nothing hangs beside it.</summary>
    public float? Part { get; init; }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        if (m_Figure is not { IsCompleted: true }) return;
        var height = area.Height / (Part ?? Shown.GetValueOrDefault(Pose, 0.66f));
        var width = height * Figure.WIDTH / Figure.HEIGHT;
        canvas.Save();
        canvas.ClipRect(new SKRect(area.Left - width, area.Top - height, area.Right + width, area.Bottom));
        // The panel's side hides what hangs low beside it, such as the end of a cane.
        if (Part == null) canvas.ClipRect(new SKRect(area.Left - width, area.Bottom - LowPart, area.Left + Corner, area.Bottom), SKClipOperation.Difference);
        m_Figure.Result.Draw(canvas, SKRect.Create(area.MidX - width / 2, area.Top, width, height), (float)World!.Clock.Time);
        canvas.Restore();
    }

    /// <summary>One of <see cref="Cast.Poses"/> for all who show it. Null when there is nobody of that name.</summary>
    public static Task<LivingFigure>? Paint(string pose)
    {
        if (Figures.TryGetValue(pose, out var known)) return known;
        return Cast.Poses.TryGetValue(pose, out var picture) ? Figures[pose] = Task.Run(() => new LivingFigure(picture, LargestHeight)) : null;
    }
}
