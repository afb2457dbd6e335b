using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The heading for a day in the chat.</summary>
public sealed class ChatDateEntryHandler : Label
{
    public ChatDateEntryHandler(DateTime day)
    {
        (Style, Color, Padding, Height, AlignX) = (TypeScale.Label with { Size = 28 }, Palette.Mist, new Edges(32, 0), 50, Align.CENTER);
        Text = day == GameClock.UtcNow.ToLocalTime().Date ? TextFormatter.Translate("MISC/TID_TODAY") : $"{day:d}";
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, area.Height / 2, Palette.Night.Fade(0.55));
        base.Paint(canvas, area);
    }
}
