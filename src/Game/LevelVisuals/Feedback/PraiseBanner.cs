/*
 * Paints one word of praise on an arched ribbon and animates its arrival and departure. Show
 * activates and unrolls the banner, and Leave starts the fade and the rise but does not deactivate
 * it, so the caller has to do that once SECONDS_TO_LEAVE have passed. Paint picks size and cloth
 * by tier and leaves the curved geometry to Arch, which bends both ribbon and letters around the
 * same circle.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>A word on a curved ribbon. Higher tiers are larger; the second one adds rays of light, the third one gems.</summary>
internal sealed class PraiseBanner : Element
{
    public const float SECONDS_TO_LEAVE = 0.2f;

    private static readonly SKPoint Middle = new(540, 900);
    /// <summary>
    /// Indexed by tier - 1, so a tier has to be from 1 to 3.
    /// </summary>
    private static readonly (float Size, Tone Cloth)[] Tiers = [(124, Palette.Calm), (146, Palette.Craft), (156, Palette.Craft)];

    private readonly string m_Word;
    private readonly int m_Tier;

    public PraiseBanner(string word, int tier)
    {
        (m_Word, m_Tier, Active) = (word, tier, false);
        // Puts the pivot at the height of the ribbon, so that Show scales the banner about the
        // ribbon itself.
        Pivot = new Vector2(0.5f, Middle.Y / Canvas.HEIGHT);
    }

    public override string? ShownText => m_Word;

    /// <summary>Lets the ribbon unroll from its middle.</summary>
    public void Show()
    {
        (Active, Alpha, Position) = (true, 1, Vector2.Zero);
        // A banner is shown again and again, and leftovers of an earlier Leave would go on fading
        // and moving it.
        this.KillTweens();
        this.ScaleTo(1, 0.35f).From(new Vector2(0.15f, m_Tier == 3 ? 0.5f : 0.85f)).With(Ease.OUT_BACK).Play();
    }

    /// <summary>Lets it rise a little and fade.</summary>
    public void Leave()
    {
        this.FadeTo(0, SECONDS_TO_LEAVE).Play();
        this.MoveTo(new Vector2(0, -60), SECONDS_TO_LEAVE).With(Ease.IN_CUBIC).Play();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var (size, cloth) = Tiers[m_Tier - 1];
        var (x, y) = (Middle.X, Middle.Y);
        var style = TypeScale.Display with { Size = size };
        // The radius grows with the letters, so that every tier looks equally curved: 124 * 11 =
        // 1364 for tier 1.
        var arch = new Arch(x, y, size * 11);
        canvas.Glow(x, y, 560, Palette.Night.Fade(0.7), 0.6f);
        if (m_Tier > 1) canvas.Rays(x, y, 340 + m_Tier * 130, Palette.Candle.Fade(0.25 * m_Tier), 16, 0.02f);
        if (m_Tier == 3)
        {
            canvas.Glow(x, y - 160, 330, Palette.GoldLight.Fade(0.8));
            PieceAtlas.Current.Draw(canvas, Sprite.SAPPHIRE, x - 142, y - 158, 150, -14);
            PieceAtlas.Current.Draw(canvas, Sprite.EMERALD, x + 142, y - 158, 150, 14);
            PieceAtlas.Current.Draw(canvas, Sprite.DIAMOND, x, y - 186, 216);
        }
        // Half the word plus half a letter size as margin. The gaps that Word puts between letters
        // use up some of that margin: for 8 letters, 7 * 0.055 / 2 = 0.19 of the size.
        arch.Ribbon(canvas, style.Measure(m_Word) / 2 + size * 0.5f, size * 1.26f, cloth);
        arch.Word(canvas, m_Word, style);
        canvas.Glints(new SKRect(x - 430, y - 190, x + 430, y + 150), 8 + m_Tier * 10, m_Tier);
    }

    /// <summary>A flat arch with its highest point at x, y.</summary>
    private readonly record struct Arch(float X, float Y, float Radius)
    {
        public void Ribbon(SKCanvas canvas, float half, float height, Tone cloth)
        {
            // For a height of 100, up is 50, low 28 and tail 50: the tails hang 28 lower than the
            // ribbon and stick out 50 beyond each end.
            float up = height / 2, low = up * 0.56f, tail = height * 0.5f;
            // The tails come first because their inner ends, which start a tail's length inside
            // the ribbon, must be covered by it. The third point is the notch.
            foreach (var side in new[] { -1, 1 })
            {
                Cloth(canvas, [At(side * (half - tail), up - low), At(side * (half + tail), up - low), At(side * (half + tail * 0.55f), -low),
                    At(side * (half + tail), -up - low), At(side * (half - tail), -up - low)], cloth.Base, cloth.Deep);
            }
            const int steps = 24;
            // 25 positions from -half to half, with 0 at i = 12. Straight pieces between them pass
            // for a curve.
            var edge = Enumerable.Range(0, steps + 1).Select(i => half * (2f * i / steps - 1)).ToList();
            // A lambda in a struct cannot capture this, so it uses a copy.
            var arch = this;
            // Along the upper edge to the right and back along the lower one, so that the outline
            // does not cross itself.
            Cloth(canvas, [.. edge.Select(along => arch.At(along, up)), .. Enumerable.Reverse(edge).Select(along => arch.At(along, -up))],
                cloth.Light, cloth.Base, cloth.Deep);
        }

        public void Word(SKCanvas canvas, string word, TextStyle style)
        {
            var gap = style.Size * 0.055f;
            // Starts half the total length, gaps included, left of the top of the arch, which
            // centres the word.
            var along = -(style.Measure(word) + gap * (word.Length - 1)) / 2;
            foreach (var letter in word)
            {
                var width = style.Measure(letter.ToString());
                canvas.Save();
                // The origin moves to the centre of the circle, so that turning the canvas carries
                // the letter along the arch and tilts it too. At radius 1364, a letter 100 from
                // the middle is turned by 4.2 degrees. Save and Restore keep the turns from adding
                // up.
                canvas.Translate(X, Y + Radius);
                canvas.RotateDegrees((along + width / 2) / Radius * 180 / MathF.PI);
                canvas.GoldText(letter.ToString(), 0, -Radius, style);
                canvas.Restore();
                along += width + gap;
            }
        }

        /// <summary>
        /// Turns a distance along the arch and a height above it into a point. The centre of the
        /// circle is Radius below the top, so At(0, 0) is (X, Y) and At(0, 10) is (X, Y - 10).
        /// </summary>
        private SKPoint At(float along, float up) =>
            new(X + MathF.Sin(along / Radius) * (Radius + up), Y + Radius - MathF.Cos(along / Radius) * (Radius + up));

        private static void Cloth(SKCanvas canvas, SKPoint[] outline, params SKColor[] colors)
        {
            using var path = new SKPathBuilder();
            path.AddPoly(outline, true);
            using var shape = path.Detach();
            using (var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12))
            using (var shadow = new SKPaint { Color = Palette.Night.Fade(0.6), IsAntialias = true, MaskFilter = blur })
            {
                // Only the shadow is shifted down; fill and rim have to be drawn after Restore.
                canvas.Save();
                canvas.Translate(0, 12);
                canvas.DrawPath(shape, shadow);
                canvas.Restore();
            }
            using var fill = Surfaces.Vertical(shape.Bounds, colors);
            canvas.DrawPath(shape, fill);
            using var rim = Surfaces.Vertical(shape.Bounds, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            (rim.Style, rim.StrokeWidth, rim.StrokeJoin) = (SKPaintStyle.Stroke, 7, SKStrokeJoin.Round);
            canvas.DrawPath(shape, rim);
        }
    }
}
