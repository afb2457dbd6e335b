/*
 * Holds the look of a power-up button: its painted body and icon, and the small parts laid over
 * it. UpdateValues sets m_IsLocked and then calls ShowAmount, which switches the corner signs and
 * asks for the repaint in which Paint picks up the lock.
 */
using SkiaSharp;
using Starveil.Ui;
using static Starveil.Simulation.PowerUp;

namespace Starveil.LevelPlay;

public sealed partial class PowerUpController
{
    private const float Corner = 40;

    private static readonly ParticleStyle Glints = new()
    {
        Rate = 14,
        Duration = 2,
        Size = new(10, 28),
        Speed = new(5, 40),
        Life = new(0.5f, 1),
        Area = new(95, 95),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), SKColors.White, Palette.Gold.WithAlpha(0)],
    };

    private readonly Badge m_AmountLabel = new() { Anchors = Anchors.BottomRight, Position = new(-18, -20), Tone = Palette.Calm };
    private readonly Sign m_PlusLabel = SignOf(Icons.Plus, Palette.Go), m_LockImage = SignOf(Icons.Lock, Palette.Calm);
    private readonly Artwork m_Selection = new(PaintSelection) { Active = false };
    private readonly ParticleElement m_ContainerParticles = new(Glints);

    /// <summary>
    /// Builds a new list at each read, but around the same field objects; the constructor reads it
    /// once for Children.
    /// </summary>
    private ChildList Parts => [m_Selection, m_AmountLabel, m_PlusLabel, m_LockImage, m_ContainerParticles];

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // A column has the same icon and tone as a row, turned by 90 degrees.
        var (icon, turn, tone) = LookOf(m_PowerUpType);
        var middle = canvas.ButtonBody(area, m_IsLocked ? Palette.Off : tone, Sink, Corner);
        // A darker copy, 4 units lower, lies under the icon as its shadow. Both are placed from
        // the point that ButtonBody returns, and not from the area itself.
        canvas.Icon(icon, middle.X, middle.Y + 4, 104, tone.Deep.Fade(0.55), degrees: turn);
        canvas.Icon(icon, middle.X, middle.Y, 104, SKColors.White, Palette.Cream, turn);
    }

    /// <summary>Returns the icon and the colour that identify a power-up wherever it is shown.</summary>
    public static (SKPath Icon, float Turn, Tone Tone) LookOf(POWERUP_TYPE type) => type switch
    {
        POWERUP_TYPE.SINGLE => (Icons.Mallet, 0, Palette.Craft),
        POWERUP_TYPE.ROW => (Icons.Across, 0, Palette.Info),
        POWERUP_TYPE.COLUMN => (Icons.Across, 90, Palette.Info),
        POWERUP_TYPE.SHUFFLER => (Icons.Shuffle, 0, Palette.Go),
        _ => (Icons.Wand, 0, Palette.Prize),
    };

    /// <summary>
    /// The 170 by 176 repeats the size set in the constructor, so change both together. The outline
    /// is 6 units larger on each side, and so is its corner radius: 46.
    /// </summary>
    private static void PaintSelection(SKCanvas canvas) =>
        canvas.Outline(SKRect.Inflate(new SKRect(0, 0, 170, 176), 6, 6), Corner + 6, 8, SKColors.White, Palette.GoldLight);

    private void ShowAmount(int amount, bool isFree)
    {
        // One of the three corner signs shows at a time. A locked button shows the lock whatever
        // the amount; otherwise 3 shows the badge with "3", 0 shows the plus, and 0 with a free
        // use shows the badge with the free text.
        var isMissing = amount == 0 && !isFree;
        m_AmountLabel.Text = isFree ? LocalizedTexts.Free : $"{amount}";
        m_AmountLabel.Tone = isFree ? Palette.Go : Palette.Calm;
        m_AmountLabel.Active = !m_IsLocked && !isMissing;
        m_PlusLabel.Active = !m_IsLocked && isMissing;
        m_LockImage.Active = m_IsLocked;
        Repaint();
    }

    private static Sign SignOf(SKPath glyph, Tone tone) => new(glyph, tone) { Anchors = Anchors.BottomRight, Position = new(-22, -24) };
}
