/*
 * Lays out the certificate and paints its decoration. Layout assembles the labels and pages held
 * in fields, which the rest of the class fills later, and creates the animations for opening,
 * closing and stamping. The seal is an artwork painted by PaintSeal, while the nested elements
 * draw the paper, the drawing behind the jewel and the lines of statistics. Layout has to run
 * before anything touches the stamp animation, which is null until then.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

public sealed partial class PopupCertificateVisorHandler
{
    /// <summary>
    /// HeadHeight and PageHeight fix the heights of the top area and of the space that both tabs
    /// share, so switching tabs does not resize the paper.
    /// </summary>
    private const float PaperWidth = 960, HeadHeight = 250, PageHeight = 800, PictureSize = 264, SealSize = 160;
    private const float SecondsToRise = 0.35f, SecondsToStamp = 0.12f, SizeOfStamp = 1.3f;

    /// <summary>
    /// These elements are fields because Setup writes to them after Layout has placed them; the
    /// others are local to Layout.
    /// </summary>
    private readonly RarityTagHandler m_RarityTagHandler = new() { AlignX = Align.START };
    private readonly CollectibleTagHandler m_CollectibleTagHandler = new() { AlignX = Align.START };
    private readonly Label m_OwnedDateText = new() { Style = TypeScale.Caption, Color = Palette.InkSoft, MaxWidth = 220, AlignX = Align.START };
    private readonly PictureElement m_JewelImage = new() { Width = PictureSize, Height = PictureSize, Anchors = Anchors.Middle };
    private readonly Label m_TitleTextLabel = new() { Style = TypeScale.Title, Color = Palette.Ink, MaxLines = 1, Overflow = TextOverflow.SHRINK };
    private readonly Label m_MarketValueTextLabel = new() { Style = TypeScale.Number, Color = Palette.GoldDeep };
    private readonly Label m_DescriptionTextLabel = new() { Style = TypeScale.Label with { Weight = FontWeight.SEMI_BOLD }, Color = Palette.InkSoft };
    private readonly Tab m_CertTabButton = new() { Name = "CertificateTab" }, m_StatsTabButton = new() { Name = "StatisticsTab" };
    private readonly ChoiceGroup m_Tabs = new();

    private readonly Label m_LooksText = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.Ink,
        Grow = 1,
        AlignX = Align.START,
    };

    private readonly Label m_AmountCustomizations = new() { Style = TypeScale.Label, Color = Palette.InkSoft, AlignY = Align.CENTER };
    private readonly Column m_CustomizationsLayout = new(), m_StatsTab = new();
    private readonly Element m_CertTab = new();
    /// <summary>
    /// Set in Layout; the null! only silences the compiler, so using it earlier would throw.
    /// </summary>
    private Sequence m_StampAnimation = null!;

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_CertTabButton.Group, m_StatsTabButton.Group) = (m_Tabs, m_Tabs);
        // Both pages lie in the same place, so each change must show one and hide the other.
        // Comparing with both buttons does that in one assignment.
        m_Tabs.OnChange = tab => (m_CertTab.Active, m_StatsTab.Active) = (tab == m_CertTabButton, tab == m_StatsTabButton);
        // Kept in a local because the stamp animation below needs the same element that is placed
        // in the head.
        var seal = new Artwork(canvas => PaintSeal(canvas, SealSize / 2))
        {
            Width = SealSize,
            Height = SealSize,
            Anchors = Anchors.Point(1, 1),
            Position = new Vector2(-76, -66),
        };
        // Only the list of looks scrolls; the heading and the count stay above it.
        m_CertTab.Children =
        [
            new Column
            {
                Gap = 12,
                Children =
                [
                    new Row { Children = [m_LooksText, m_AmountCustomizations] },
                    new ScrollView { Grow = 1, Children = [m_CustomizationsLayout] },
                ],
            },
        ];
        var paper = new Element
        {
            Width = PaperWidth,
            Anchors = Anchors.Middle,
            Children =
            [
                new Deed(),
                new Column
                {
                    Margin = new Edges(72, 66),
                    Gap = 10,
                    Children =
                    [
                        new Element
                        {
                            Height = HeadHeight,
                            Children =
                            [
                                new Blueprint(), m_JewelImage, seal,
                                new Column
                                {
                                    Anchors = Anchors.TopLeft,
                                    Pivot = default,
                                    Width = 260,
                                    Gap = 12,
                                    Children = [m_RarityTagHandler, m_CollectibleTagHandler, m_OwnedDateText],
                                },
                            ],
                        },
                        m_TitleTextLabel, m_MarketValueTextLabel, m_DescriptionTextLabel,
                        new Row { Gap = Space.S, Margin = new Edges(0, Space.S), Children = [m_CertTabButton, m_StatsTabButton] },
                        new Element { Height = PageHeight, Children = [m_CertTab, m_StatsTab] },
                    ],
                },
                new CloseButton { Anchors = Anchors.TopRight, Position = new Vector2(-28, 26) },
            ],
        };

        // One canvas height down, which is where the paper starts when it opens and ends when it
        // closes.
        var below = new Vector2(0, Canvas.HEIGHT);
        popup.m_IntroAnimation = new Sequence(paper).Append(paper.MoveTo(Vector2.Zero, SecondsToRise).From(below).With(Ease.OUT_CUBIC));
        // Leaving takes half as long as arriving: 0.175 seconds against 0.35.
        popup.m_OutroAnimation = new Sequence(paper).Append(paper.MoveTo(below, SecondsToRise / 2).From(Vector2.Zero).With(Ease.IN_CUBIC));
        // The seal shrinks from 1.3 to its full size while it fades in over the first half of that
        // time. The sound is appended last, so that it marks the moment of contact.
        m_StampAnimation = new Sequence(seal)
            .Append(seal.ScaleTo(1, SecondsToStamp).From(new Vector2(SizeOfStamp)).With(Ease.IN_CUBIC))
            .Join(seal.FadeTo(1, SecondsToStamp / 2).From(0f))
            .AppendCall(PlayStampSound);
        return paper;
    }

    /// <summary>A seal of red wax with the emblem of the house.</summary>
    private static void PaintSeal(SKCanvas canvas, float middle)
    {
        const int points = 120;
        using var edge = new SKPathBuilder();
        for (var i = 0; i < points; i++)
        {
            var angle = i * MathF.Tau / points;
            // Three waves make the rim uneven, with a radius between 65 and 83. Their frequencies
            // have to be whole numbers, or the outline would jump where the last point meets the
            // first.
            var radius = 74 + 4 * MathF.Sin(angle * 5) + 3 * MathF.Sin(angle * 8 + 1) + 2 * MathF.Sin(angle * 13);
            var point = new SKPoint(middle + MathF.Sin(angle) * radius, middle + MathF.Cos(angle) * radius);
            if (i == 0) edge.MoveTo(point);
            else edge.LineTo(point);
        }
        edge.Close();
        using var wax = edge.Detach();
        // The shadow comes before the wax, which covers its middle. A radius of half the side
        // makes the square a circle.
        canvas.Shadow(SKRect.Create(middle - 70, middle - 70, 140, 140), 70, 6, 7, 0.4);
        SKColor[] red = [Palette.Craft.Light, Palette.Craft.Base, Palette.Craft.Deep];
        // The gradient's centre lies up and to the left of the middle, so the light seems to come
        // from there.
        using (var paint = Surfaces.Radial(middle - 24, middle - 30, 110, red, [0, 0.5f, 1])) canvas.DrawPath(wax, paint);
        var face = SKRect.Create(middle - 52, middle - 52, 104, 104);
        // Dark to light here, and the reverse of the wax around it, which makes the face look
        // pressed in.
        canvas.Round(face, 52, Palette.Craft.Deep, Palette.Craft.Base);
        canvas.Outline(face, 52, 3, Palette.Craft.Deep, Palette.Craft.Light);
        // A dark gem 3 lower, then a light one over it: the strip left showing looks like a raised
        // edge. Swapping the calls would hide the light one's lower part.
        canvas.Icon(Icons.Gem, middle, middle + 3, 66, Palette.Craft.Deep);
        canvas.Icon(Icons.Gem, middle, middle, 66, Palette.Craft.Light);
    }

    /// <summary>Paper with a double border.</summary>
    private sealed class Deed : Element
    {
        public Deed() => Solid = true;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Panel(area);
            // The radii shrink along with the insets, 30 and 39 from the paper's edge, so that the
            // corners of both lines follow those of the panel.
            canvas.Outline(SKRect.Inflate(area, -30, -30), Radius.PANEL - 26, 3, Palette.GoldShade);
            canvas.Outline(SKRect.Inflate(area, -39, -39), Radius.PANEL - 34, 1.5f, Palette.GoldShade.Fade(0.7));
        }
    }

    /// <summary>A brilliant seen from above, as a jeweller draws it.</summary>
    private sealed class Blueprint : Element
    {
        /// <summary>
        /// The outer radius stays just inside half of HeadHeight, 125. Table is a share of it, so
        /// the inner circle has a radius of about 69.
        /// </summary>
        private const float Girdle = 124, Table = 0.56f;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = Palette.Info.Base.Fade(0.26) };
            var (x, y) = (area.MidX, area.MidY);
            canvas.DrawCircle(x, y, Girdle, line);
            canvas.DrawCircle(x, y, Girdle * Table, line);
            canvas.DrawLine(x - Girdle * 2.1f, y, x + Girdle * 2.1f, y, line);
            canvas.DrawLine(x, y - Girdle * 1.12f, x, y + Girdle * 1.12f, line);
            // Each round draws a V from the inner circle to the outer and back, two steps on.
            // After 16 rounds the Vs overlap into a ring of facets.
            for (var i = 0; i < 16; i++)
            {
                var corner = At(i + 1, 1);
                canvas.DrawLine(At(i, Table), corner, line);
                canvas.DrawLine(corner, At(i + 2, Table), line);
            }

            // Turn 0 is at the top and 16 make a circle. The loop goes up to 17, which the sine
            // and cosine wrap round to 1.
            SKPoint At(int turn, float share) =>
                new(x + Girdle * share * MathF.Sin(turn * MathF.Tau / 16), y - Girdle * share * MathF.Cos(turn * MathF.Tau / 16));
        }
    }

    /// <summary>One line of the statistics.</summary>
    private sealed class Fact : Element
    {
        /// <summary>
        /// The name grows to take the free width, which pushes the value to the right edge.
        /// </summary>
        public Fact(string name, string fact)
        {
            Height = 104;
            Children =
            [
                new Row
                {
                    Gap = Space.S,
                    Children =
                    [
                        new Label { Text = name, Color = Palette.InkSoft, Grow = 1, AlignX = Align.START, AlignY = Align.CENTER },
                        new Label { Text = fact, Style = TypeScale.Number, Color = Palette.Ink, AlignY = Align.CENTER },
                    ],
                },
            ];
        }

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area with { Top = area.Bottom - 2 }, 0, Palette.Sand);
    }
}
