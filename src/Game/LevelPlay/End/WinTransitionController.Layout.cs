/*
 * Lays out the win screen and builds its entrance animation. The fields hold the elements, most of
 * them placed by fixed top margins. The constructor calls BuildIntro once, which nests them in
 * m_Canvas and returns the sequence that brings them in. Prepare later fills in the texts and the
 * gem, and GameFinishedAnimation activates the canvas and plays the sequence.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

public sealed partial class WinTransitionController
{
    private const float RaysRadius = 1150;

    /// <summary>
    /// Prepare loads just the gem that the difficulty calls for: the blue one for DIFFICULT and
    /// SUPER_DIFFICULT, otherwise this one.
    /// </summary>
    private readonly CaskelData<ImagePicture> m_NormalGem = new(new(JewelPictures.SOURCE, "DIAMOND.WHITE"));
    private readonly CaskelData<ImagePicture> m_HardGem = new(new(JewelPictures.SOURCE, "DIAMOND.BLUE"));

    private readonly Label m_TextLevel = new()
    {
        Style = TypeScale.Display with { Size = 132 },
        Finish = FestiveText.Gold,
        Overflow = TextOverflow.SHRINK,
        Height = 170,
        AlignY = Align.START,
        Margin = new Edges(Space.MARGIN, 112, Space.MARGIN, 0),
    };

    private readonly Label m_TextResult = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.Ivory,
        Finish = TextFinish.Edge(Palette.Plum.Fade(0.8)),
        Height = 70,
        AlignY = Align.START,
        Margin = new Edges(Space.MARGIN, 275, Space.MARGIN, 0),
    };

    /// <summary>
    /// GameFinishedAnimation sets the value at the start and, after its first wait, on each frame
    /// until the player continues, so gold from late boosters still shows up.
    /// </summary>
    private readonly Counter m_TextCoins = new()
    {
        Format = "+{0}",
        Style = TypeScale.Heading with { Size = 76 },
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Night),
    };

    private readonly Label m_TextLustre = new()
    {
        Style = TypeScale.Heading with { Size = 58 },
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Night),
    };

    /// <summary>
    /// Prepare deactivates this row when the reward for the difficulty holds no such currency,
    /// leaving the coins alone in the plate.
    /// </summary>
    private readonly Row m_Lustre = new() { Gap = 10, Margin = new Edges(Space.L, 0, 0, 0) };
    private readonly PictureElement m_Gem = new() { Width = 780, Height = 780, AlignY = Align.START, Margin = new Edges(0, 370, 0, 0) };
    /// <summary>
    /// The top margin is 760 - 1150 = -390, so the point one radius below the top edge lies at 760.
    /// That is level with the gem's centre, 370 + 780 / 2.
    /// </summary>
    private readonly TurningRays m_Rays = new(RaysRadius, Palette.Candle.Fade(0.5))
    {
        AlignY = Align.START,
        Margin = new Edges(0, 760 - RaysRadius, 0, 0),
    };

    private readonly Plate m_Earned = new()
    {
        Corner = 54,
        Height = 266,
        AlignY = Align.START,
        Margin = new Edges(60, 1236, 60, 0),
    };

    private readonly Row m_Buttons = new()
    {
        Gap = Space.M,
        Justify = Justify.CENTER,
        Height = 166,
        AlignY = Align.START,
        Margin = new Edges(0, 1596, 0, 0),
    };

    /// <summary>
    /// Stays inactive until GameFinishedAnimation shows it; ResetAnimation hides it again.
    /// </summary>
    private readonly Canvas m_Canvas = new() { Name = "Win", Order = LevelLayers.END_OF_LEVEL, Active = false, StaysPainted = true };

    /// <summary>Builds the animation that brings in the background, the gem, the texts, the reward and the buttons.</summary>
    private Sequence BuildIntro()
    {
        m_Lustre.Children =
        [
            new PictureElement { Picture = new PiecePicture(Sprite.STARDUST), Width = 104, Height = 104, AlignY = Align.CENTER },
            m_TextLustre,
        ];
        m_Earned.Children =
        [
            new Label
            {
                Text = LevelTexts.YouEarned,
                Style = TypeScale.Label,
                Color = Palette.GoldLight,
                AlignY = Align.START,
                Margin = new Edges(0, 12, 0, 0),
            },
            new Row
            {
                Gap = Space.S,
                Justify = Justify.CENTER,
                Margin = new Edges(0, 48, 0, 0),
                Children = [new PictureElement { Picture = new PiecePicture(Sprite.COIN), Width = 140, Height = 140 }, m_TextCoins, m_Lustre],
            },
        ];
        // The buttons start to appear at 1.05 seconds, but GameFinishedAnimation clears
        // m_ContinuePressed after 1.5 seconds, so an earlier tap on Continue is dropped.
        m_Buttons.Children =
        [
            new Button { Text = LocalizedTexts.Continue, Style = TypeScale.Title, Width = 580, OnClick = OnContinueClicked },
            new RoundButton(Icons.Share, 124) { Tone = Palette.Calm, AlignY = Align.CENTER, OnClick = OnShareClicked },
        ];
        // The ground comes first so that the rays, the gem and the texts lie over it.
        m_Canvas.Children = [new Artwork(PaintGround) { Solid = true }, m_Rays, m_Gem, m_TextLevel, m_TextResult, m_Earned, m_Buttons];

        // The last step ends at 1.05 + 0.3 = 1.35 seconds, within the 1.5 seconds that
        // GameFinishedAnimation waits; keep that in mind when making it longer. Moves end at zero,
        // where the margins alone decide the place. The level text ends at 112 + 170 = 282, so its
        // start offset of -320 puts it wholly above the top edge.
        return new Sequence(this)
            .Append(m_Canvas.FadeTo(1, 0.35f).From(0))
            .Insert(0.2f, m_Gem.ScaleTo(1, 0.5f).From(new Vector2(0.2f)).With(Ease.OUT_BACK))
            .Insert(0.2f, m_Gem.FadeTo(1, 0.2f).From(0))
            .InsertCall(0.25f, () => AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.DIAMOND_APPEAR))
            .Insert(0.5f, m_TextLevel.MoveTo(Vector2.Zero, 0.35f).From(new Vector2(0, -320)).With(Ease.OUT_BACK))
            .Insert(0.6f, m_TextResult.FadeTo(1, 0.25f).From(0))
            .Insert(0.75f, m_Earned.MoveTo(Vector2.Zero, 0.35f).From(new Vector2(0, 760)).With(Ease.OUT_CUBIC))
            .Insert(1.05f, m_Buttons.ScaleTo(1, 0.3f).From(Vector2.Zero).With(Ease.OUT_BACK));
    }

    private static void PaintGround(SKCanvas canvas)
    {
        canvas.Quiet();
        canvas.Dim(0.45);
        // Both glows share the gem's centre height of 760, so moving the gem means moving them and
        // the rays too.
        canvas.Glow(540, 760, 900, Palette.Rose.Fade(0.56));
        canvas.Glow(540, 760, 430, Palette.GoldLight.Fade(0.85));
        canvas.Glints(new SKRect(70, 420, 1010, 1160), 46, 11);
    }
}
