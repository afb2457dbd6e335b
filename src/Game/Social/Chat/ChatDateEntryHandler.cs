using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The heading for a day in the chat.</summary>
public sealed class ChatDateEntryHandler : Label
{
    private readonly DateTime m_Day;

    public ChatDateEntryHandler(DateTime day)
    {
        m_Day = day;
        (Style, Color, Padding, Height, AlignX) = (TypeScale.Label with { Size = 28 }, Palette.Mist, new Edges(32, 0), 50, Align.CENTER);
    }

    /// <summary>Updates the text, because today is yesterday after midnight.</summary>
    public void Setup() => Text = m_Day == GameClock.UtcNow.ToLocalTime().Date ? TextFormatter.Translate("MISC/TID_TODAY") : $"{m_Day:d}";

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, area.Height / 2, Palette.Night.Fade(0.55));
        base.Paint(canvas, area);
    }
}
