/*
 * Presents an event as a poster with a painted background, a sign, two texts, a countdown and a
 * button. Setup takes the words, colours and sign from the event's template and starts the
 * countdown; Paint then draws from the stored values. The click action is left to the owner, which
 * reaches the button through m_ButtonEnter.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The invitation to a contest: what it is, how long it runs, and one large button.</summary>
internal sealed class EventPoster : Element
{
    /// <summary>
    /// The sign is centred at 350 and reaches 240 up and down, so it covers 110 to 590 and ends
    /// just where the words begin. Change these three together.
    /// </summary>
    private const float SignSize = 480, MiddleOfSign = 350, WordsTop = 590;

    private readonly Label m_TextName = new() { Style = TypeScale.Display, Finish = FestiveText.Gold, MaxLines = 1, Overflow = TextOverflow.SHRINK };
    private readonly Label m_TextLine = new() { Style = TypeScale.Body, Color = Palette.Ivory, Finish = TextFinish.Edge(Palette.Night.Fade(0.6)) };
    private readonly TimerHandler m_Timer = new() { Style = TypeScale.Label, Color = Palette.Ivory };
    /// <summary>
    /// Tone, ground and sign are plain fields that do not trigger a repaint, so Setup asks for one
    /// after setting them.
    /// </summary>
    private Tone m_Tone;
    private SKColor m_Ground;
    private IPicture? m_Sign;

    public EventPoster()
    {
        (Anchors, Width, Height, Position, Solid) = (Anchors.Middle, 960, 1064, new Vector2(0, -80), true);
        Children =
        [
            new Column
            {
                Gap = Space.S,
                Margin = new Edges(2 * Space.L, WordsTop, 2 * Space.L, 0),
                AlignY = Align.START,
                Children = [m_TextName, m_TextLine, new Plate { AlignX = Align.CENTER, Padding = new Edges(Space.S, 8), Children = [m_Timer] }],
            },
            m_ButtonEnter,
        ];
    }

    /// <summary>The button for joining, which overlaps the lower edge.</summary>
    public Button m_ButtonEnter { get; } = new()
    {
        Name = "Join",
        Style = TypeScale.Title with { Size = 76 },
        Anchors = Anchors.Bottom,
        Width = 580,
        Height = 166,
    };

    /// <param name="onEnd">Runs when it is too late to join.</param>
    public void Setup(EventDataDef template, DateTimeOffset end, Action onEnd)
    {
        (m_TextName.Text, m_TextLine.Text, m_ButtonEnter.Text) = ($"{template.m_NameTID}", $"{template.m_DescriptionTID}", LocalizedTexts.Join);
        (m_Tone, m_Ground, m_Sign) = (template.Tone, template.m_SecondaryColor, template.m_BannerImage);
        // The countdown runs to the given end and gets onEnd as its callback.
        m_Timer.Setup(end, onEnd, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        Repaint();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Glow(area.MidX, area.MidY, 860, Palette.Rose.Fade(0.28));
        canvas.Panel(area);
        area.Inflate(-EventBanner.RIM_OF_PAPER, -EventBanner.RIM_OF_PAPER);
        // The inner corner is smaller by the width of the rim, which keeps both curves parallel.
        const float corner = Radius.PANEL - EventBanner.RIM_OF_PAPER;
        canvas.Round(area, corner, m_Tone.Light, m_Tone.Base, m_Ground);
        // The light and rays reach further than the poster: rays of 700 from the middle pass its
        // edges, which are less than 480 away. The clip cuts them off at the rounded shape, and
        // Restore lifts it again.
        canvas.Save();
        using (var shape = new SKRoundRect(area, corner)) canvas.ClipRoundRect(shape, antialias: true);
        canvas.Glow(area.MidX, MiddleOfSign, 420, SKColors.White.Fade(0.55));
        canvas.Rays(area.MidX, MiddleOfSign, 700, Palette.GoldLight.Fade(0.24), 16, 0.02f);
        canvas.Glints(area with { Bottom = area.Top + 640 }, 30, m_TextName.Text.Length);
        canvas.Restore();
        // Drawn after Restore, so the clip does not cut the sign. Without a sign, only the
        // background is painted.
        m_Sign?.Draw(canvas, SKRect.Create(area.MidX - SignSize / 2, MiddleOfSign - SignSize / 2, SignSize, SignSize));
    }
}
