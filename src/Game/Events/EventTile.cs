using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Ui;
using static Starveil.Audio.AudioManager;

namespace Starveil.Events;

/// <summary>The base class for the buttons around the jewel, with a picture and the remaining time.</summary>
public abstract class EventTile : PressableButton
{
    private const float Edge = 136, ChipHeight = 44, Corner = 38, Rim = 5;

    // A gain comes in from the middle of the screen and rests beside the button for a moment.
    private const float FarAway = 420, Beside = 182;

    /// <summary>The number of rewards that can be claimed.</summary>
    private readonly Badge m_UnclaimedAmountBubble = new() { Anchors = Anchors.TopRight, Position = new Vector2(-10, 10), Active = false };

    protected TimerHandler m_EventTimeHandler { get; } = new()
    {
        m_ShowClock = false,
        Style = TypeScale.Caption,
        Color = Palette.Ivory,
        // Smaller than other texts, because languages that write out the hours would need a wider button.
        Flow = new TextFlow { Overflow = TextOverflow.SHRINK, MaxLines = 1, SmallestSize = 20 },
        Height = ChipHeight,
        Margin = new Edges(10, 0),
        AlignY = Align.END,
        Position = new Vector2(0, 20),
    };

    protected EventTile()
    {
        (Width, Height) = (Edge, Edge);
        Children = [m_EventTimeHandler, m_UnclaimedAmountBubble];
    }

    /// <summary>The picture on the button.</summary>
    public IPicture? Sign { get; set => Repaint(ref field, value); }

    /// <summary>Where a gain comes from and where it pauses, relative to the middle of the button.</summary>
    protected virtual (Vector2 From, Vector2 Beside) PathOfGain => CanvasPosition.X < Canvas.WIDTH / 2
        ? (new(FarAway, 0), new(Beside, 0))
        : (new(-FarAway, 0), new(-Beside, 0));

    /// <summary>Whether every step of the event is done.</summary>
    private bool IsCompleted { get; set => Repaint(ref field, value); }

    public Element GetObject() => this;

    /// <param name="onEnd">Runs when the time is up.</param>
    protected void ShowTime(DateTimeOffset endDate, Action onEnd)
    {
        IsCompleted = false;
        m_EventTimeHandler.Setup(endDate, onEnd, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
    }

    protected void ShowCompleted()
    {
        IsCompleted = true;
        m_EventTimeHandler.SetupAsCompleted();
        m_EventTimeHandler.SetText(EventTexts.Done);
    }

    protected void ShowUnclaimed(int amount) => (m_UnclaimedAmountBubble.Text, m_UnclaimedAmountBubble.Active) = ($"{amount}", amount > 0);

    /// <param name="animSpeed">The speed of the animation; 0 if nothing was waiting when the speed was chosen.</param>
    protected IEnumerator Appear(float animSpeed)
    {
        animSpeed = MathF.Max(1, animSpeed);
        AudioShortcuts.PlaySoundEffect(SoundEffectId.REWARD_POP);
        yield return new Sequence(this).Append(this.ScaleTo(1, 0.25f / animSpeed).From(new Vector2(0.85f)).With(Ease.OUT_BACK))
            .Join(this.FadeTo(1, 0.15f / animSpeed).From(0f));
    }

    protected IEnumerator Disappear()
    {
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GOAL_REACH);
        yield return this.ScaleTo(0, 0.3f).With(Ease.IN_BACK);
    }

    /// <summary>Opens a popup. This runs on the managers because the button may be removed before the popup.</summary>
    protected static void OpenPopup(PopupManager.PopupType type, Action<PopupHandler>? onSetup = null) =>
        PersistentManagers.Instance.StartRoutine(PersistentManagers.Instance.m_PopupManager.Show(type, onSetup));

    /// <summary>Hides the button because it has nothing to show.</summary>
    protected IEnumerator Hide()
    {
        Active = false;
        return Nothing();
    }

    protected static IEnumerator Nothing()
    {
        yield break;
    }

    /// <summary>Plays the animation of something that the last level has earned for the event.</summary>
    protected IEnumerator TakeGain(IPicture? icon, int amount, float animSpeed)
    {
        animSpeed = MathF.Max(1, animSpeed);
        var (from, beside) = PathOfGain;
        var gain = Add(new Gain(icon, $"+{amount}") { Anchors = Anchors.Middle });
        try
        {
            AudioShortcuts.PlaySoundEffect(SoundEffectId.REWARD_POP);
            yield return new Sequence(gain)
                .Append(gain.MoveTo(beside, 0.55f / animSpeed).From(from).With(Ease.OUT_CUBIC))
                .Join(gain.FadeTo(1, 0.2f / animSpeed).From(0f))
                .AppendDelay(0.3f / animSpeed)
                .AppendCall(() => AudioShortcuts.PlaySoundEffect(SoundEffectId.SWOOSH_1))
                .Append(gain.MoveTo(Vector2.Zero, 0.22f / animSpeed).With(Ease.IN_CUBIC))
                .Join(gain.ScaleTo(0.2f, 0.22f / animSpeed).With(Ease.IN_CUBIC));
        }
        finally
        {
            gain.Destroy();
        }
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GOAL_REACH);
        yield return this.ScaleTo(1, 0.2f / animSpeed).From(new Vector2(1.1f)).With(Ease.OUT_QUAD);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, Corner, 8 - 5 * Sink, 9, 0.5);
        canvas.Save();
        canvas.Translate(0, 5 * Sink);
        canvas.Round(area, Corner, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        canvas.Round(SKRect.Inflate(area, -Rim, -Rim), Corner - Rim, Tone.Light, Tone.Base, Tone.Deep);
        canvas.Glow(area.MidX, area.MidY - 10, 62, SKColors.White.Fade(0.4));
        Sign?.Draw(canvas, SKRect.Create(area.MidX - 56, area.MidY - 64, 112, 112));

        var chip = SKRect.Create(area.Left + 2, area.Bottom - ChipHeight + 20, area.Width - 4, ChipHeight);
        canvas.Plate(chip, ChipHeight / 2, 3);
        if (IsCompleted) canvas.Round(SKRect.Inflate(chip, -3, -3), ChipHeight / 2 - 3, Palette.Go.Base, Palette.Go.Deep);
        canvas.Restore();
    }

    /// <summary>The plate with what the last level has earned.</summary>
    private sealed class Gain : Element
    {
        private static readonly TextStyle Letters = TypeScale.Heading with { Size = 44 };

        private readonly IPicture? m_Icon;
        private readonly string m_Amount;

        public Gain(IPicture? icon, string amount)
        {
            (m_Icon, m_Amount, Width, Height, BlocksTouches) = (icon, amount, Letters.Measure(amount) + 128, 88, false);
        }

        public override string ShownText => m_Amount;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Glow(area.MidX, area.MidY, 150, Palette.GoldLight.Fade(0.55));
            canvas.Plate(area, area.Height / 2);
            m_Icon?.Draw(canvas, SKRect.Create(area.Left + 4, area.MidY - 42, 84, 84));
            canvas.Text(m_Amount, area.Right - 28, area.MidY, Letters, SKColors.White, SKTextAlign.Right, TextFinish.Edge(Palette.Night));
        }
    }
}
