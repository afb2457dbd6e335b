/*
 * Builds the frame of the progression popup and the geometry of its vertical track, which runs
 * from the bottom upwards. The constructor ties the player's own slider to the golden part of the
 * track, and Layout puts the scrolling track between a background and dark edges. PlaceOf and
 * HeightOfWay hold the conversion from steps to canvas units: ShowTrack sets the track's height
 * with it, and cards and sliders take their positions from it. They must all use the same step
 * count, or cards and portraits shift against the gold.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class PopupProgressionHandler
{
    /// <summary>How far the track continues after the last mark, in steps.</summary>
    public const float STEPS_BEHIND = 3;

    /// <summary>
    /// SpaceBelow lies under step 0, SpaceAbove over the furthest place that a player can have.
    /// With 10 steps the track is (10 + 3) * 330 + 260 + 120 = 4670 high: step 0 is at 4550, the
    /// first mark at 4220, and the end at 13 steps is at 260.
    /// </summary>
    private const float StepHeight = 330, SpaceAbove = 260, SpaceBelow = 120, RimOfPaper = 9.5f;

    private static readonly SKRect Paper = new(30, 170, 1050, 1880);

    private readonly Ground m_ImageBackground = new();
    private readonly TitlePlate m_HeaderTitle = new() { Anchors = Anchors.Top, Position = new(0, Paper.Top - 14) };
    private readonly Way m_Way = new();
    private readonly ScrollView m_Scroll;
    private readonly ProgressionSliderHandler m_Slider;

    public PopupProgressionHandler()
    {
        // Reached is measured from the lower edge, PlaceOf from the upper one. Both include
        // SpaceBelow, so the gold ends where the portrait is, also while it moves.
        m_Slider = new ProgressionSliderHandler(isOwn: true) { OnMoved = steps => m_Way.Reached = steps * StepHeight + SpaceBelow };
        m_Scroll = new ScrollView { Children = [m_Way] };
    }

    /// <summary>Returns the position of a player who has come this many steps, from the upper end of the track.</summary>
    internal static float PlaceOf(float steps, int count) => HeightOfWay(count) - SpaceBelow - steps * StepHeight;

    protected internal override Element Layout(PopupHandler popup) => new()
    {
        Children =
        [
            new Panel
            {
                Margin = new Edges(Paper.Left, Paper.Top, Canvas.WIDTH - Paper.Right, Canvas.HEIGHT - Paper.Bottom),
                Padding = RimOfPaper,
                Children =
                [
                    new Element
                    {
                        // The radius is smaller by the rim, so that the inner corners run parallel
                        // to those of the panel. The shades come last to lie over the cards, and
                        // leave touches to the scroll view.
                        Clip = true,
                        ClipRadius = Radius.PANEL - RimOfPaper,
                        Children = [m_ImageBackground, m_Scroll, new Shades { BlocksTouches = false }],
                    },
                ],
            },
            m_HeaderTitle,
            new CloseButton { Anchors = Anchors.TopLeft, Position = new(Paper.Right - 28, Paper.Top + 26) },
        ],
    };

    private static float HeightOfWay(int count) => (count + STEPS_BEHIND) * StepHeight + SpaceAbove + SpaceBelow;

    /// <summary>The track, golden up to where the player is.</summary>
    private sealed class Way : Element
    {
        public float Reached { get; set => Repaint(ref field, value); }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var way = new SKRect(area.MidX - 17, area.Top, area.MidX + 17, area.Bottom);
            canvas.Shadow(way, 17, 6, 8);
            canvas.Round(way, 17, Palette.Night);
            canvas.Outline(way, 17, 3, Palette.GoldDeep);
            // The gold is 34 - 2 * 6 = 22 wide, so a corner of 11 makes its ends round.
            canvas.Round(new SKRect(way.Left + 6, area.Bottom - Reached, way.Right - 6, area.Bottom), 11,
                Palette.GoldLight, Palette.Gold, Palette.GoldShade);
        }
    }

    private sealed class Ground : Element
    {
        private static readonly SKColor Likes = Palette.Info.Deep.Blend(Palette.Night, 0.35f);

        public bool IsWealth { get; set => Repaint(ref field, value); }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var color = IsWealth ? Palette.Velvet : Likes;
            canvas.Round(area, 0, color, color.Blend(Palette.Night, 0.65f));
            canvas.Glow(area.MidX, area.MidY, 760, Palette.Candle.Fade(0.28));
        }
    }

    /// <summary>Dark edges that show that the track continues above and below.</summary>
    private sealed class Shades : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area with { Bottom = area.Top + 190 }, 0, Palette.Night.Fade(0.85), Palette.Night.Fade(0));
            canvas.Round(area with { Top = area.Bottom - 130 }, 0, Palette.Night.Fade(0), Palette.Night.Fade(0.8));
        }
    }
}
