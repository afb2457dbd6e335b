/*
 * Asks the persistent managers for the connection in each update and writes the answer into a
 * label.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.DevTools;

/// <summary>Shows whether the game is connected to its server.</summary>
internal sealed class OnlineOverlay : Element
{
    private readonly Label m_Text = new() { Style = TypeScale.Caption with { Weight = FontWeight.BOLD }, Color = SKColors.White };

    public OnlineOverlay()
    {
        (Anchors, Pivot, Position, Padding, BlocksTouches) = (Anchors.TopLeft, default, new(0, 300), new Edges(14, 8), false);
        Children = [m_Text];
    }

    /// <summary>
    /// Polled, so the text follows a lost or regained connection without any event to subscribe to
    /// or release.
    /// </summary>
    protected override void OnUpdate() => m_Text.Text = $"Server: {(PersistentManagers.Instance.IsOnline() ? "online" : "offline")}";

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Night.Fade(0.8));
}
