using SkiaSharp;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>
/// Shows the board of a level behind a popup. The popup fades together with the darkness behind it, and only what surrounds the board stays dark.
/// </summary>
public sealed class PopupBackgroundController : Element
{
    private const float StandardAlpha = 0.8f, MaskedAlpha = 0.7f, Seconds = 0.5f, SoftEdge = 24;

    // The part of the screen that boards are fitted into.
    private static readonly (float Top, float Bottom) Board = (420, 1500);

    private readonly Element m_Popup;
    private readonly MaskedBackground m_MaskedBackground = new() { Alpha = 0, BlocksTouches = false };

    public PopupBackgroundController(Element popup)
    {
        m_Popup = popup;
        m_MaskedBackground.OnTap = _ => OnMaskedBackgroundClicked?.Invoke();
        Children = [m_MaskedBackground, popup];
    }

    public Action? OnMaskedBackgroundClicked { get; set; }

    public void ShowMaskedBackground(bool show)
    {
        m_MaskedBackground.BlocksTouches = show;
        m_Popup.BlocksTouches = !show;
        Fade(show ? StandardAlpha : 0, show ? 0 : StandardAlpha, UpdateStandardBackgroundAlpha);
        Fade(show ? 0 : MaskedAlpha, show ? MaskedAlpha : 0, UpdateMaskedBackgroundAlpha);
    }

    /// <summary>Returns to the popup at once, so that it is ready for its next showing.</summary>
    public void Reset()
    {
        this.KillTweens();
        m_MaskedBackground.BlocksTouches = false;
        m_MaskedBackground.Alpha = 0;
        m_Popup.BlocksTouches = true;
        m_Popup.Alpha = 1;
    }

    private void Fade(float from, float to, Action<float> update) =>
        ValueTween.Number(this, from, to, Seconds, update).With(Ease.OUT_SINE).InRealTime().Play();

    private void UpdateStandardBackgroundAlpha(float value)
    {
        m_Popup.Alpha = value / StandardAlpha;
        PersistentManagers.Instance.m_PopupManager.SetDarkLayerAlpha(value / StandardAlpha);
    }

    private void UpdateMaskedBackgroundAlpha(float value) => m_MaskedBackground.Alpha = value;

    private sealed class MaskedBackground : Element
    {
        // Only covers what is above and below the board.
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            float[] edges = [0, Board.Top - SoftEdge, Board.Top + SoftEdge, Board.Bottom - SoftEdge, Board.Bottom + SoftEdge, area.Height];
            SKColor[] colors = [Palette.Night, Palette.Night, Palette.Night.WithAlpha(0), Palette.Night.WithAlpha(0), Palette.Night, Palette.Night];
            using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, area.Height), colors,
                [.. edges.Select(edge => edge / area.Height)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader };
            canvas.DrawRect(area, paint);
        }
    }
}

/// <summary>The button with which the player looks at the board. A tap anywhere brings the popup back.</summary>
public sealed class CanvasPopupController : Element
{
    private readonly PopupBackgroundController m_Background;
    private readonly Label m_ClickToSeeBoardTextfield = new() { Style = TypeScale.Body, Color = Palette.Ivory };
    private bool m_BoardVisible;

    public CanvasPopupController(PopupBackgroundController background)
    {
        m_Background = background;
        background.OnMaskedBackgroundClicked = () => OnTapToSeeBoardClicked(false);
        (Anchors, OnTap) = (Anchors.Point(0.5f, 1836 / Canvas.HEIGHT), _ => OnTapToSeeBoardClicked(true));
        Children =
        [
            new Plate
            {
                Padding = new Edges(Space.M, Space.S),
                Children =
                [
                    new Row
                    {
                        Gap = Space.S,
                        Children = [new Glyph(Icons.Eye, 56) { Color = Palette.GoldLight }, m_ClickToSeeBoardTextfield],
                    },
                ],
            },
        ];
    }

    /// <summary>Called each time, because the player may have changed the language.</summary>
    public required Func<string> m_SeeBoardText { get; init; }

    public required Func<string> m_HideBoardText { get; init; }

    /// <summary>Returns to the popup at once, so that it is ready for its next showing.</summary>
    public void Reset()
    {
        m_BoardVisible = false;
        BlocksTouches = true;
        m_ClickToSeeBoardTextfield.Text = m_SeeBoardText();
        m_Background.Reset();
    }

    public void OnTapToSeeBoardClicked(bool show)
    {
        if (show == m_BoardVisible) return;
        m_BoardVisible = show;
        m_ClickToSeeBoardTextfield.Text = show ? m_HideBoardText() : m_SeeBoardText();
        BlocksTouches = !show;
        m_Background.ShowMaskedBackground(show);
    }
}
