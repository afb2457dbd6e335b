/*
 * Alternates between two layers, a camera with its shutter and a print that can be shared, by
 * switching Active and fading Alpha. Open stores four callbacks and shows the camera. The shutter
 * only runs its callback, so the caller takes the photograph and passes it to ShowPrint.
 * ClosePrint is a coroutine that the caller has to run to its end. No method here sets Active back
 * to false, so leaving the mode is up to the onClosed callback.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>What the player sees while taking a photograph: a shutter, and afterwards the print, which can be shared.</summary>
public sealed class PhotoMode : Element
{
    private const float PrintScale = 0.75f, SmallestPrint = 0.25f, SecondsOfPrint = 0.25f, RimOfPrint = 21;

    private readonly Element m_ScreenshotModePanel = new() { Name = "Camera" }, m_Preview = new() { Name = "Print", Active = false };
    private readonly Element m_Dark = new Artwork(canvas => canvas.Dim(0.6)) { Solid = true };
    private readonly Print m_Print = new() { Position = new(0, -90), Scale = new(PrintScale) };

    private readonly Element m_Flash = new Artwork(canvas => canvas.Round(new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT), 0, SKColors.White))
    {
        // The flash stays in the tree at an Alpha of 0 and covers the whole canvas, so it must let
        // taps through to the buttons under it.
        BlocksTouches = false,
        Alpha = 0,
    };

    private readonly RoundButton m_CloseCamera = new(Icons.Cross, 104)
    {
        Name = "Close",
        Tone = Palette.Calm,
        Anchors = Anchors.Point(92 / Canvas.WIDTH, 104 / Canvas.HEIGHT),
    };

    private readonly RoundButton m_ClosePreview = new(Icons.Cross, 104)
    {
        Name = "ClosePrint",
        Tone = Palette.Calm,
        Anchors = Anchors.Point(949 / Canvas.WIDTH, 146 / Canvas.HEIGHT),
    };

    private readonly ShutterButton m_Shutter = new() { Anchors = Anchors.Point(0.5f, 1730 / Canvas.HEIGHT) };

    private readonly Button m_Share = new()
    {
        Name = "Share",
        Glyph = Icons.Share,
        Style = TypeScale.Title,
        Anchors = Anchors.Point(0.5f, 1769 / Canvas.HEIGHT),
        Width = 500,
        Height = 150,
    };

    public PhotoMode()
    {
        (Name, Active) = ("PhotoMode", false);
        m_ScreenshotModePanel.Children = [m_CloseCamera, m_Shutter];
        m_Preview.Children = [m_Dark, m_Print, m_ClosePreview, m_Share];
        // The flash comes last so that it lies over both layers.
        Children = [m_ScreenshotModePanel, m_Preview, m_Flash];
    }

    /// <summary>Opens the photo mode, ready for a photograph.</summary>
    public void Open(Action onShutter, Action onShare, Action onPrintClosed, Action onClosed)
    {
        (m_Shutter.OnClick, m_Share.OnClick, m_ClosePreview.OnClick, m_CloseCamera.OnClick) = (onShutter, onShare, onPrintClosed, onClosed);
        // Read at each opening and not once in the constructor, so the button shows the text that
        // is current by then.
        m_Share.Text = JewelTexts.Share;
        (m_Preview.Active, m_ScreenshotModePanel.Active, m_ScreenshotModePanel.Alpha) = (false, true, 1);
        Active = true;
    }

    /// <summary>Shows a photograph as a print, after a flash.</summary>
    public void ShowPrint(IPicture photo)
    {
        m_Print.Photo = photo;
        (m_ScreenshotModePanel.Active, m_Preview.Active) = (false, true);
        // ClosePrint leaves this at 0, so a second photograph would stay invisible without it.
        m_Preview.Alpha = 1;
        // The print starts at the full size and shrinks to 0.75 in 0.25 s, while the flash above
        // it takes 0.5 s to fade.
        m_Print.ScaleTo(PrintScale, SecondsOfPrint).From(Vector2.One).With(Ease.OUT_CUBIC).Play();
        m_Flash.FadeTo(0, 2 * SecondsOfPrint).From(1f).Play();
    }

    /// <summary>Closes the print and brings back the shutter.</summary>
    public IEnumerator ClosePrint()
    {
        // The camera has to be active before the sequence starts, because it fades in while the
        // print is still leaving.
        m_ScreenshotModePanel.Active = true;
        // The print shrinks and fades from 0 to 0.25 s and the camera appears from 0.15 to 0.4 s,
        // so they overlap for 0.1 s.
        yield return new Sequence(this)
            .Append(m_Print.ScaleTo(SmallestPrint, SecondsOfPrint).With(Ease.IN_CUBIC))
            .Join(m_Preview.FadeTo(0, SecondsOfPrint).With(Ease.LINEAR))
            .Insert(0.15f, m_ScreenshotModePanel.FadeTo(1, SecondsOfPrint).From(0f).With(Ease.LINEAR));
        m_Preview.Active = false;
    }

    /// <summary>A photograph with a white rim.</summary>
    private sealed class Print : Element
    {
        /// <summary>
        /// Goes through Repaint, so a new photograph replaces the one painted before. Null leaves
        /// just the shadow and the rim.
        /// </summary>
        public IPicture? Photo { get; set => Repaint(ref field, value); }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // Dividing by PrintScale cancels the scale of the resting print, so its corners end up
            // with a radius of Radius.TILE.
            var (rim, corner) = (SKRect.Inflate(area, RimOfPrint, RimOfPrint), Radius.TILE / PrintScale);
            canvas.Shadow(rim, corner, 32, 40, 0.7);
            canvas.Round(rim, corner + RimOfPrint, Palette.Ivory);
            // Save and Restore confine the rounded clip to the photograph.
            canvas.Save();
            using (var edge = new SKRoundRect(area, corner)) canvas.ClipRoundRect(edge, antialias: true);
            Photo?.Draw(canvas, area);
            canvas.Restore();
        }
    }

    private sealed class ShutterButton : PressableButton
    {
        public ShutterButton() => (Name, Width, Height, HasClickFeedback) = ("Shutter", 168, 168, false);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var radius = area.Width / 2;
            canvas.Shadow(area, radius, 8, 12, 0.6);
            canvas.Round(area, radius, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            canvas.Round(SKRect.Inflate(area, -10, -10), radius, Palette.Night);
            // The face gives way when pressed: with a width of 168 it is 132 wide at a Sink of 0
            // and 120 at a Sink of 1.
            var face = SKRect.Inflate(area, -18 - 6 * Sink, -18 - 6 * Sink);
            canvas.Round(face, radius, SKColors.White, Palette.Cream);
            canvas.Icon(Icons.Photo, area.MidX, area.MidY, radius * 0.8f, Palette.Ink);
        }
    }
}
