/*
 * Plays a celebration of about 1.2 seconds over the whole screen: two wreaths of gems turn in
 * opposite directions around a medallion and a plate with the gained value. The constructor builds
 * the elements and one sequence, which each Play sets up for its amount, rewinds and starts. The
 * sequence ends by making the element inactive, and that triggers OnDisabled, which gives back the
 * counters lifted in OnEnabled. It blocks no touches.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>Fills the screen for a moment with the value that the collection has gained, surrounded by gems.</summary>
public sealed class FullscreenWealthAnimHandler : Element
{
    private const float Middle = 860, PlateHeight = 168;
    /// <summary>
    /// The number for both wreaths together, so each has nine.
    /// </summary>
    private const int Stones = 18;

    private static readonly Sprite[] Kinds = [Sprite.RUBY, Sprite.SAPPHIRE, Sprite.EMERALD, Sprite.TOPAZ, Sprite.DIAMOND, Sprite.AMETHYST];

    private readonly Element m_Light = new Artwork(PaintLight) { BlocksTouches = false };
    /// <summary>
    /// The wreaths start at 0 and 1 and take every second stone, so the inner stones sit in the
    /// gaps between the outer ones. They are separate elements because they turn and scale
    /// separately.
    /// </summary>
    private readonly Element m_OuterStones = Wreath(away: 470, size: 136, first: 0), m_InnerStones = Wreath(away: 345, size: 88, first: 1);
    private readonly Medallion m_Medallion = new();
    private readonly Plate m_ContainerTextTag = new()
    {
        Anchors = Anchors.TopLeft,
        Position = new Vector2(540, Middle + 160),
        MinWidth = 540,
        Height = PlateHeight,
    };
    private readonly Label m_TextValue = new()
    {
        Style = TypeScale.Display with { Size = 112 },
        Finish = FestiveText.Gold,
        Margin = new Edges(Space.L, 0),
    };
    private readonly Sequence m_AnimShow;
    /// <summary>
    /// Held as long as the element is active; disposing of it ends the lift.
    /// </summary>
    private IDisposable? m_TopPanelInFront;

    public FullscreenWealthAnimHandler()
    {
        (Active, BlocksTouches) = (false, false);
        m_ContainerTextTag.Add(m_TextValue);
        Children = [m_Light, m_OuterStones, m_InnerStones, m_Medallion, m_ContainerTextTag];
        // All parts but the last are placed at fixed times and overlap. The turning lasts the full
        // 1.2 seconds, so the stones still move while everything fades out from 1.0 on.
        m_AnimShow = new Sequence(this)
            .Append(this.FadeTo(1, 0.2f).From(0f))
            .Insert(0, m_OuterStones.TurnTo(10, 1.2f).From(-10f).With(Ease.OUT_SINE))
            .Insert(0, m_InnerStones.TurnTo(-10, 1.2f).From(10f).With(Ease.OUT_SINE))
            .Insert(0, m_OuterStones.ScaleTo(1, 0.45f).From(new Vector2(0.3f)).With(Ease.OUT_BACK))
            .Insert(0, m_InnerStones.ScaleTo(1, 0.45f).From(new Vector2(0.2f)).With(Ease.OUT_BACK))
            .Insert(0.1f, m_Medallion.ScaleTo(1, 0.3f).From(Vector2.Zero).With(Ease.OUT_BACK))
            .Insert(0.15f, m_ContainerTextTag.ScaleTo(1, 0.25f).From(new Vector2(1.2f)).With(Ease.OUT_CUBIC))
            .Insert(1.0f, this.FadeTo(0, 0.2f))
            .AppendCall(() => Active = false);
    }

    /// <summary>Starts the animation, or restarts it if it is already running.</summary>
    /// <param name="amount">Not shown when it is 0 or less.</param>
    public void Play(int amount)
    {
        Active = true;
        m_ContainerTextTag.Active = amount > 0;
        m_TextValue.Text = TextFormatter.FormatWealth(amount);
        // Makes room for the plate below: the medallion is at 770 with a value and at 860, the
        // middle of the wreaths, without one.
        m_Medallion.Position = new Vector2(540, amount > 0 ? Middle - 90 : Middle);
        // Returns the parts to their starting values, also when the previous run was cut short.
        m_AnimShow.Rewind();
        m_AnimShow.Play();
    }

    /// <summary>Lifts the counters in front of the animation, because the value counts up in the meantime.</summary>
    protected override void OnEnabled() => m_TopPanelInFront = MenusScreenManager.Instance?.LiftTopPanel();

    protected override void OnDisabled() => m_TopPanelInFront?.Dispose();

    private static void PaintLight(SKCanvas canvas)
    {
        canvas.Dim(0.92);
        canvas.Glow(540, Middle, 980, Palette.Rose.Fade(0.65));
        canvas.Rays(540, Middle, 1300, Palette.Candle.Fade(0.62), 18, 0.02f);
        canvas.Glow(540, Middle, 520, Palette.GoldLight.Fade(0.8));
        canvas.Glints(new SKRect(40, 240, 1040, 1480), 70, 12);
    }

    /// <summary>
    /// Draws one wreath around the point (540, Middle). The pivot is at the same height, so that
    /// turning and scaling keep it centred there.
    /// </summary>
    private static Artwork Wreath(float away, float size, int first) => new(canvas =>
    {
        // Stepping by two through six kinds gives each wreath three of its own: ruby, emerald and
        // diamond for first = 0, the others for first = 1.
        for (var i = first; i < Stones; i += 2)
        {
            // Goes clockwise from the top. Stone 0 of the outer wreath is at x = 540, y = 860 -
            // 470 * 1.18, about 305; the factor makes the ring taller than wide. The tilt follows
            // the sine, so stones at the top stand upright and those at the sides lean most.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Stones);
            PieceAtlas.Current.Draw(canvas, Kinds[i % Kinds.Length], 540 + sin * away, Middle - cos * away * 1.18f, size, sin * 40);
        }
    })
    { Pivot = new Vector2(0.5f, Middle / Canvas.HEIGHT), BlocksTouches = false };

    private sealed class Medallion : Element
    {
        public Medallion() => (Anchors, Width, Height) = (Anchors.TopLeft, 300, 300);

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Medallion(Icons.Gem, Palette.Calm, area.MidX, area.MidY, area.Width);
    }
}
