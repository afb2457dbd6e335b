using System.Numerics;
using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Home;

/// <summary>
/// The alcove in which the jewel stands, behind everything else in the menus. The more of the jewel is finished, the brighter its lamp, because
/// dreams would be invisible in front of a bright light.
/// </summary>
public sealed class HomeRoom : Element
{
    /// <summary>Where the wall meets the floor, and the height of the lamp behind the jewel.</summary>
    private const float Floor = 1084, Lamp = 660;

    // Small enough to stay inside the niche. Clipping the rays there would cost more than drawing them.
    private const float RaysRadius = 330;

    private const float SecondsToBrighten = 1.2f;

    /// <summary>The lamp reaches its full brightness when this share of the jewel is finished.</summary>
    private const float BrightShare = 0.6f;

    private readonly Dusk m_Dusk = new();
    private ValueTween? m_Brightening;

    public HomeRoom()
    {
        (Name, BlocksTouches) = ("Room", false);
        Children =
        [
            new Artwork(canvas => canvas.Salon(Floor, Lamp)),
            new TurningRays(RaysRadius, Palette.Candle.Fade(0.3)) { Anchors = Anchors.Top, Position = new Vector2(0, Lamp) },
            m_Dusk,
        ];
    }

    /// <summary>Sets the brightness of the lamp to suit the finished share of the jewel.</summary>
    public void Light(float share)
    {
        m_Brightening?.Kill();
        m_Brightening = ValueTween.Number(m_Dusk, m_Dusk.Darkness, Math.Clamp(1 - share / BrightShare, 0, 1),
            SecondsToBrighten, value => m_Dusk.Darkness = value);
        m_Brightening.Play();
    }

    /// <summary>Leaves the alcove out while another room is in front of it: it fills the screen, and software renderers need long for that.</summary>
    protected override void OnLateUpdate() =>
        Alpha = MenusScreenManager.Instance?.m_ViewerController.m_JewelViewManager.m_Scenery is { FillsScreen: true } ? 0 : 1;

    private sealed class Dusk : Element
    {
        public float Darkness { get; set => Repaint(ref field, value); } = 1;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            if (Darkness == 0) return;
            SKColor[] colors = [Palette.Velvet.Fade(0.66 * Darkness), Palette.Plum.Fade(0.8 * Darkness), Palette.Night.Fade(0.6 * Darkness)];
            using var niche = Backdrop.Niche(Floor - 7);
            using var paint = Surfaces.Radial(Canvas.WIDTH / 2, Lamp, 620, colors, [0, 0.55f, 1]);
            canvas.DrawPath(niche, paint);
        }
    }
}
