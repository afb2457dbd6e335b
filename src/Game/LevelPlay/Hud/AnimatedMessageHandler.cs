using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>What a message does with its banner.</summary>
public enum MessageAction { UNDEFINED, SHOW, HIDE, SHOW_AND_HIDE, UPDATE }

/// <summary>A character says a few words over the upper edge of the board. The banner lets touches through and disappears by itself.</summary>
public sealed class AnimatedMessageHandler : Element
{
    private const float FigureHeight = 300;

    private readonly SpeakingFigure m_Image = new()
    {
        Width = 290,
        Height = FigureHeight,
        AlignX = Align.START,
        AlignY = Align.END,
        Margin = new(0, 0, 0, 8),
    };

    private readonly Label m_MessageText = new()
    {
        Style = TypeScale.Body with { Size = 52 },
        Color = Palette.Ivory,
        Overflow = TextOverflow.SHRINK,
        Margin = new Edges(300, Space.S, Space.L, Space.S),
    };

    private readonly Sequence m_AnimationIn, m_AnimationOut;
    private MessageAction m_CurrentAction;
    private Tween? m_Leaving;

    public AnimatedMessageHandler()
    {
        BlocksTouches = false;
        Children = [m_Image, m_MessageText];
        m_AnimationIn = new Sequence(this)
            .Append(this.FadeTo(1, 0.2f).From(0))
            .Insert(0, this.MoveTo(Vector2.Zero, 0.25f).From(new Vector2(0, -70)).With(Ease.OUT_BACK));
        m_AnimationOut = new Sequence(this).Append(this.FadeTo(0, 0.16f).From(1));
        Alpha = 0;
    }

    /// <summary>The face of the speaker, in canvas coordinates.</summary>
    public Vector2 ImageCenter => m_Image.ToCanvas(m_Image.Size * new Vector2(0.5f, 0.4f));

    public bool IsShowing() => m_CurrentAction != MessageAction.UNDEFINED;

    /// <summary>Shows a message, unless another one is still showing: then this one is dropped.</summary>
    public void ShowText(MessageAction action, string text, float seconds, TutorialStep.DialogueImage portrait)
    {
        if (IsShowing()) return;
        m_Image.Pose = $"{portrait}";
        StartRoutine(RunMessage(action, text, seconds));
    }

    /// <summary>Hides the message early because the player wants to use the board.</summary>
    public void LetGo()
    {
        if (!IsShowing()) return;
        StopRoutines();
        m_AnimationIn.Pause();
        m_Leaving = this.FadeTo(0, 0.12f);
        m_Leaving.Play();
    }

    /// <summary>Hides whatever the last level has left.</summary>
    public void Clear()
    {
        StopRoutines();
        Alpha = 0;
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Plate(area, 48, 6);
        canvas.Glow(area.Left + 145, area.MidY, 170, Palette.Candle.Fade(0.4));
    }

    private IEnumerator RunMessage(MessageAction action, string text, float seconds)
    {
        m_CurrentAction = action;
        m_Leaving?.Kill();
        try
        {
            if (action is MessageAction.SHOW or MessageAction.SHOW_AND_HIDE)
            {
                m_MessageText.Text = "";
                m_AnimationIn.Rewind();
                yield return m_AnimationIn;
            }
            if (text.Length > 0)
            {
                m_MessageText.Text = text;
                yield return Wait.Seconds(seconds);
            }
            if (action is MessageAction.HIDE or MessageAction.SHOW_AND_HIDE)
            {
                m_AnimationOut.Rewind();
                yield return m_AnimationOut;
            }
        }
        finally
        {
            m_CurrentAction = MessageAction.UNDEFINED;
        }
    }
}
