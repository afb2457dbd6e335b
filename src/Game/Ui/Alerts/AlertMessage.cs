using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// A short text that appears, stays for some seconds and disappears by itself. In this form, it is an error message in red letters inside a popup.
/// </summary>
public class AlertMessage : Element
{
    private const float FadeSeconds = 0.16f;

    private Routine? m_Showing;

    public AlertMessage()
    {
        BlocksTouches = false;
        Add(m_MessageLabel);
        m_AlertMessageIntroAnimation = new Sequence(this)
            .Append(this.FadeTo(1, FadeSeconds).From(0f))
            .Join(this.MoveTo(new(12, 0), 0.22f).From(Vector2.Zero).Punch(vibrato: 18));
        m_AlertMessageOutroAnimation = new Sequence(this).Append(this.FadeTo(0, FadeSeconds).From(1f));
    }

    public Label m_MessageLabel { get; } = new() { Style = TypeScale.Label, Color = Palette.Craft.Base };

    public Sequence m_AlertMessageIntroAnimation { get; protected init; }
    public Sequence m_AlertMessageOutroAnimation { get; protected init; }

    /// <summary>Hides the message until there is a text.</summary>
    public void Setup()
    {
        m_AlertMessageOutroAnimation.Rewind();
        m_AlertMessageIntroAnimation.Rewind();
        Active = false;
    }

    /// <summary>Shows a text in place of the previous one. The seconds do not include fading in and out. An empty text changes nothing.</summary>
    public void Show(string? text, float seconds)
    {
        if (string.IsNullOrEmpty(text)) return;
        m_Showing?.Stop();
        m_MessageLabel.Text = text;
        Active = true;
        m_Showing = StartRoutine(ShowRoutine(seconds));
    }

    public void Hide()
    {
        if (m_Showing == null) return;
        m_Showing.Stop();
        Active = false;
    }

    private IEnumerator ShowRoutine(float seconds)
    {
        m_AlertMessageOutroAnimation.Rewind();
        m_AlertMessageIntroAnimation.Rewind();
        m_AlertMessageIntroAnimation.Play();
        yield return m_AlertMessageIntroAnimation;
        yield return Wait.Seconds(seconds);
        m_AlertMessageOutroAnimation.Play();
        yield return m_AlertMessageOutroAnimation;
        Active = false;
    }
}

/// <summary>A short message on a slip of paper, over everything.</summary>
public sealed class Toast : AlertMessage
{
    private const float LongestLine = 800, Rise = 40;

    /// <summary>The usual height on the screen, and the distance from a button that was pressed near it.</summary>
    private const float UsualPlace = 1380, Distance = 220;

    // Callers ask for half a second, in which nobody can read a sentence.
    private const float TimeToRead = 1.2f;

    private readonly RadialLoading m_Spinner = new() { Width = 52, Height = 52, AlignY = Align.CENTER };

    public Toast()
    {
        Children = [new Row { Gap = Space.S, Children = [m_Spinner, m_MessageLabel] }];
        Padding = new Edges(Space.L + 8, Space.M);
        StayClearOf(float.PositiveInfinity);
        (m_MessageLabel.Style, m_MessageLabel.Color, m_MessageLabel.MaxWidth) = (TypeScale.Body, Palette.Ink, LongestLine);
        m_AlertMessageIntroAnimation = new Sequence(this)
            .Append(this.FadeTo(1, 0.1f).From(0f))
            .Join(this.MoveTo(Vector2.Zero, 0.25f).From(new Vector2(0, Rise)).With(Ease.OUT_BACK));
        m_AlertMessageOutroAnimation = new Sequence(this).AppendDelay(TimeToRead).Append(this.FadeTo(0, 0.16f).From(1f));
    }

    /// <summary>Whether to show a spinner, because something is in progress.</summary>
    public bool IsWaiting { set => m_Spinner.Active = value; }

    /// <summary>Moves away from what the player has just pressed, so that they can see it and press it again.</summary>
    /// <param name="pressed">The height of the press on the screen.</param>
    public void StayClearOf(float pressed)
    {
        var place = MathF.Abs(pressed - UsualPlace) > 0.8f * Distance ? UsualPlace : pressed < UsualPlace ? pressed + Distance : pressed - Distance;
        Anchors = Anchors.Point(0.5f, place / Canvas.HEIGHT);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var corner = MathF.Min(Radius.PANEL, area.Height / 2);
        canvas.Shadow(area, corner, 14, 30, 0.9);
        canvas.Panel(area, corner);
    }
}
