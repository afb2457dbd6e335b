using SkiaSharp;
using Starveil.App;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The banner at the top of an event's popup: its name in gold, a line about it, the remaining time, and a picture.</summary>
public sealed class EventBanner : Element
{
    public const float RIM_OF_PAPER = 9.5f;

    // Long names take three smaller lines, short ones two large ones.
    private const float LargeLetters = 92, SmallLetters = 72, RoomForWords = 500;

    // The distance from the right edge to the middle of the picture, and the picture's largest size.
    private const float Stage = 204, LargestHero = 360;

    private static readonly TextStyle NameStyle = TypeScale.Title with { Size = LargeLetters };

    private readonly Label m_TextName = new()
    {
        Finish = FestiveText.Gold,
        AlignX = Align.START,
        Flow = new TextFlow { LineHeight = 1.06f, MaxLines = 3, Overflow = TextOverflow.SHRINK, SmallestSize = 48 },
    };
    private readonly Label m_TextLine = new()
    {
        Style = TypeScale.Label with { Weight = FontWeight.SEMI_BOLD },
        Color = Palette.Ivory,
        AlignX = Align.START,
        Flow = new TextFlow { LineHeight = 1.33f },
    };
    private readonly TimerHandler m_TimerHandler = new() { Style = TypeScale.Label, Color = Palette.Ivory };
    private readonly Plate m_TimeChip = new() { Padding = new Edges(Space.S, 6), Height = 58, AlignY = Align.CENTER };
    private readonly RoundButton m_InfoButton = new(Icons.About, 72) { Name = "About", Tone = Palette.Calm };

    private readonly LatestOnly m_Jewels = new();

    private Tone m_Tone;
    private SKColor m_Ground;
    private int m_Glints;

    public EventBanner()
    {
        MinHeight = 344;
        m_TimeChip.Children = [m_TimerHandler];
        m_TimeChip.Active = m_InfoButton.Active = false;
        Children =
        [
            new Column
            {
                AlignX = Align.START,
                AlignY = Align.CENTER,
                Width = RoomForWords,
                Margin = new Edges(Space.L, Space.M, 0, Space.M),
                Gap = 14,
                Children = [m_TextName, m_TextLine, new Row { Gap = Space.S, Children = [m_TimeChip, m_InfoButton] }],
            },
        ];
    }

    /// <summary>Shows more about the event. If null, there is no button for it.</summary>
    public Action? OnInfo
    {
        get => m_InfoButton.OnClick;
        set => (m_InfoButton.OnClick, m_InfoButton.Active) = (value, value != null);
    }

    /// <summary>The picture on the right, a square with a transparent background. By default it is the event's own picture.</summary>
    public IPicture? Hero { get; set => Repaint(ref field, value); }

    /// <summary>Whether the picture hangs from the upper edge, like a necklace, instead of standing on the lower one.</summary>
    public bool IsHeroHanging { get; init; }

    /// <param name="line">Below the name; it may be empty.</param>
    public void Setup(EventDataDef template, string line)
    {
        var name = $"{template.m_NameTID}";
        (m_TextName.Text, m_TextLine.Text, m_TextLine.Active) = (name, line, line != "");
        var size = LargeLetters * 1.75f * RoomForWords / NameStyle.Measure(name);
        m_TextName.Style = NameStyle with { Size = Math.Clamp(size, SmallLetters, LargeLetters) };
        (m_Tone, m_Ground, m_Glints) = (template.Tone, template.m_SecondaryColor, name.Length);
        m_Jewels.Cancel();
        Hero = template.m_BannerImage;
        Repaint();
    }

    /// <summary>Shows the jewel of a season as the picture.</summary>
    public void ShowJewel(EventDataDef season)
    {
        Hero = null;
        var request = m_Jewels.Next();
        GameUtils.DataManager.GetJewelDataDef(season.m_HighlightedJewel)?.m_JewelPreview.m_BattlePassImage.Load(picture =>
        {
            if (request.IsLatest && !IsDestroyed) Hero = picture;
        });
    }

    /// <param name="onEnd">Called once, when the time is up and the banner is visible.</param>
    public void SetTime(DateTimeOffset end, Action? onEnd)
    {
        m_TimeChip.Active = true;
        m_TimerHandler.Setup(end, onEnd, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var (x, y) = (area.Right - Stage, area.MidY);
        canvas.Save();
        using (var shape = new SKRoundRect())
        {
            var corner = new SKPoint(Radius.PANEL - RIM_OF_PAPER, Radius.PANEL - RIM_OF_PAPER);
            shape.SetRectRadii(area, [corner, corner, default, default]);
            canvas.ClipRoundRect(shape, antialias: true);
        }
        canvas.Round(area, 0, m_Ground.Blend(m_Tone.Base, 0.35f), m_Ground);
        canvas.Glow(x, y, 620, m_Tone.Base);
        canvas.Glow(x, y, 360, m_Tone.Light.Fade(0.8));
        canvas.Rays(x, y, 620, Palette.GoldLight.Fade(0.16), 14, 0.03f);
        canvas.Glints(new SKRect(x - 170, area.Top + 20, area.Right - 20, area.Bottom - 30), 12, m_Glints);
        var size = MathF.Min(area.Height, LargestHero);
        Hero?.Draw(canvas, SKRect.Create(x - size / 2, IsHeroHanging ? area.Top : area.Bottom - size, size, size));
        canvas.Restore();
        canvas.Round(area with { Top = area.Bottom - 5 }, 0, Palette.GoldLight, Palette.GoldDeep);
    }
}
