/*
 * Draws two halves of cloth, a valance and a clasp on a canvas of its own, and moves them in
 * coroutines. Close and Open animate a single number, Openness, whose setter places the halves,
 * the valance and the shade together, while the clasp is scaled separately. Close activates the
 * canvas, and Open deactivates it once the halves are gone. IsClosed decides which of the
 * coroutines have anything to do.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>The curtain between two scenes. Its halves meet in the middle, and a clasp holds them together while it is closed.</summary>
public sealed class StageCurtain : SceneObject
{
    private const int InFront = 800;

    /// <summary>
    /// The right half stands at the right edge, and its negative horizontal scale mirrors it, so
    /// that it reaches back towards the middle.
    /// </summary>
    private readonly HalfCurtain m_Left = new(), m_Right = new() { Position = new Vector2(Canvas.WIDTH, 0) };
    private readonly Element m_Valance = new Artwork(PaintValance);
    private readonly Element m_Clasp = new Artwork(PaintClasp)
    {
        Width = 300,
        Height = 300,
        Anchors = Anchors.Middle,
        Position = new Vector2(0, -60),
    };
    private readonly Artwork m_Shade = new(canvas => canvas.Dim(0.75)) { Solid = true };
    private readonly Canvas m_Canvas;

    public StageCurtain() =>
        Children =
        [
            m_Canvas = new Canvas
            {
                Name = "Curtain",
                Order = InFront,
                Active = false,
                StaysPainted = true,
                Children = [m_Shade, m_Left, m_Right, m_Valance, m_Clasp],
            },
        ];

    /// <summary>
    /// Changes when a movement starts, not when it ends. A second call of Close during the first
    /// therefore returns at once, without waiting for the halves to meet.
    /// </summary>
    public bool IsClosed { get; private set; }

    /// <summary>How far it is open: 0 closed, 1 gone.</summary>
    private float Openness
    {
        get;
        set
        {
            field = value;
            // The folds press together towards the sides.
            var width = 1 - value;
            (m_Left.Scale, m_Right.Scale) = (new Vector2(width, 1), new Vector2(-width, 1));
            // Stays in place until the curtain is 0.4 open, then rises: at 0.7 it is 90 higher, at
            // 1 it is 180 higher.
            m_Valance.Position = new Vector2(0, MathF.Min(0, 300 * (0.4f - value)));
            m_Shade.Alpha = width;
        }
    }

    /// <summary>Paints the curtain once while something else covers the screen, so that it closes without a delay.</summary>
    public IEnumerator Rehearse()
    {
        // Setting Openness here would make a curtain that is still closing jump shut.
        if (IsClosed) yield break;
        Openness = 0;
        yield return Canvas.Rehearse(m_Canvas);
    }

    public IEnumerator Close()
    {
        if (IsClosed) yield break;
        IsClosed = m_Canvas.Active = true;
        // Hidden until the halves have met, because it would otherwise hang in the gap between
        // them.
        m_Clasp.Scale = Vector2.Zero;
        yield return ValueTween.Number(m_Canvas, 1, 0, 0.42f, open => Openness = open).With(Ease.OUT_CUBIC);
        yield return m_Clasp.ScaleTo(1, 0.16f).With(Ease.OUT_BACK);
    }

    public IEnumerator Open()
    {
        if (!IsClosed) yield break;
        IsClosed = false;
        // The clasp has to go first, since it sits where the halves part.
        yield return m_Clasp.ScaleTo(0, 0.1f).With(Ease.IN_CUBIC);
        yield return ValueTween.Number(m_Canvas, 0, 1, 0.48f, open => Openness = open).With(Ease.IN_OUT_QUAD);
        m_Canvas.Active = false;
    }

    private static void PaintValance(SKCanvas canvas)
    {
        const int swags = 5;
        const float width = 1080f / swags;
        for (var i = 0; i < swags; i++)
        {
            using var swag = new SKPathBuilder();
            swag.MoveTo(i * width, -400);
            swag.LineTo((i + 1) * width, -400);
            swag.LineTo((i + 1) * width, 92);
            // The curve passes halfway between its ends and its control point, so each swag hangs
            // down to 177 in the middle and 92 at the sides.
            swag.QuadTo((i + 0.5f) * width, 262, i * width, 92);
            swag.Close();
            using var path = swag.Detach();
            using (var shade = new SKPaint
            {
                Color = Palette.Night.Fade(0.7),
                IsAntialias = true,
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 16),
            })
            {
                canvas.Translate(0, 18);
                canvas.DrawPath(path, shade);
                canvas.Translate(0, -18);
            }
            SKColor[] drape = [Palette.Craft.Deep, Palette.Craft.Base, Palette.Craft.Deep, Palette.Craft.Base, Palette.Craft.Deep];
            using (var cloth = Surfaces.Radial((i + 0.5f) * width, -60, 260, drape, [0.2f, 0.42f, 0.58f, 0.76f, 1])) canvas.DrawPath(path, cloth);

            // An open path along the lower edge only. A stroke around the closed shape would also
            // put gold on the sides.
            using var edge = new SKPathBuilder();
            edge.MoveTo(i * width, 92);
            edge.QuadTo((i + 0.5f) * width, 262, (i + 1) * width, 92);
            using var line = edge.Detach();
            using var trim = Surfaces.Vertical(new SKRect(0, 0, 0, 180), Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            (trim.Style, trim.StrokeWidth, trim.StrokeCap) = (SKPaintStyle.Stroke, 14, SKStrokeCap.Round);
            canvas.DrawPath(line, trim);
        }
        // Drawn after all the swags, so that no cloth covers them. They sit on the four inner
        // seams, at 216, 432, 648 and 864.
        for (var i = 1; i < swags; i++)
            canvas.Round(SKRect.Create(i * width - 22, 72, 44, 44), 22, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
    }

    private static void PaintClasp(SKCanvas canvas)
    {
        // Moves the origin to the middle of the 300 by 300 element, so that everything below is
        // centred on zero.
        canvas.Translate(150, 150);
        canvas.Glow(0, 0, 330, Palette.Gold.Fade(0.45));
        canvas.Plate(new SKRect(-140, -140, 140, 140), 140, 14);
        canvas.Outline(new SKRect(-114, -114, 114, 114), 114, 4, Palette.GoldDeep, Palette.Gold);
        LoadingArt.Star(canvas, 0, 0, 104, Palette.Ivory, Palette.GoldLight, Palette.Gold, Palette.GoldShade);
    }
}
