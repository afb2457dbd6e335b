/*
 * Tables that give boosters, power-ups, currencies and star requirements their pictures, along
 * with single pictures for other things. Some are pieces from the sprite atlas; the others wrap a
 * drawing action, which Painted adapts from an area to a centre and a size. The private PowerUp
 * makes such a picture around the public canvas method of the same name, which TextIcons also
 * calls, so a power-up looks alike on screens and between words. The tables and their pictures are
 * created once and shared by whoever reads them.
 */
using SkiaSharp;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;
using Requirement = Starveil.Rules.JewelSetDef.SetCompletionData.REQUIREMENT;

namespace Starveil.Content;

/// <summary>The pictures of what players can own, buy or be given.</summary>
public static class ItemPictures
{
    /// <summary>
    /// Passed for the rocket alone. TextIcons draws the same sprite without a turn.
    /// </summary>
    private const float Leaning = -35;

    /// <summary>
    /// As with the other dictionaries here, indexing with a kind that has no entry throws
    /// KeyNotFoundException.
    /// </summary>
    public static readonly Dictionary<BoosterKind, IPicture> Boosters = new()
    {
        [BoosterKind.DRONE] = new PiecePicture(Sprite.DRONE),
        [BoosterKind.ROCKET] = new PiecePicture(Sprite.ROCKET, Turn: Leaning),
        [BoosterKind.BOMB] = new PiecePicture(Sprite.BOMB),
        [BoosterKind.DISCO] = new PiecePicture(Sprite.DISCO),
    };

    /// <summary>
    /// Each kind stands twice, as the key and as the argument. The two must agree, or a power-up
    /// shows another one's button.
    /// </summary>
    public static readonly Dictionary<PowerUpKind, IPicture> PowerUps = new()
    {
        [PowerUpKind.SINGLE] = PowerUp(PowerUpKind.SINGLE),
        [PowerUpKind.ROW] = PowerUp(PowerUpKind.ROW),
        [PowerUpKind.COLUMN] = PowerUp(PowerUpKind.COLUMN),
        [PowerUpKind.SHUFFLER] = PowerUp(PowerUpKind.SHUFFLER),
        [PowerUpKind.GOLDIFIER] = PowerUp(PowerUpKind.GOLDIFIER),
    };

    /// <summary>
    /// WEALTH has the same gem and tone as JEWEL_WEALTH in Stars and font_icon_wealth in TextIcons;
    /// change them together to keep them alike.
    /// </summary>
    public static readonly Dictionary<Global.CURRENCY_TYPE, IPicture> Currencies = new()
    {
        [Global.CURRENCY_TYPE.SOFT] = new PiecePicture(Sprite.COIN),
        [Global.CURRENCY_TYPE.HARD] = new PiecePicture(Sprite.DIAMOND),
        [Global.CURRENCY_TYPE.TRIES] = new PiecePicture(Sprite.HEART),
        [Global.CURRENCY_TYPE.MOVES] = Medallion(Icons.Plus, Palette.Go),
        [Global.CURRENCY_TYPE.WEALTH] = Medallion(Icons.Gem, Palette.Calm),
        [Global.CURRENCY_TYPE.AI_TICKETS] = Painted((canvas, x, y, size) => canvas.Ticket(x, y, size)),
        [Global.CURRENCY_TYPE.CUSTOMIZATION] = new PiecePicture(Sprite.STARDUST),
    };

    /// <summary>
    /// The first two share a glyph, so only the tone tells them apart.
    /// </summary>
    public static readonly Dictionary<Requirement, IPicture> Stars = new()
    {
        [Requirement.JEWELS_COMPLETED] = Medallion(Icons.Gem, Palette.Craft),
        [Requirement.JEWEL_WEALTH] = Medallion(Icons.Gem, Palette.Calm),
        [Requirement.TOTAL_WEALTH] = Medallion(Icons.Trophy, Palette.Prize),
        [Requirement.UNLOCK_CUSTOMIZATIONS] = Medallion(Icons.Wand, Palette.Info),
    };

    public static readonly IPicture GallerySlot = Painted((canvas, x, y, size) => canvas.Niche(x, y, size));
    /// <summary>
    /// The same heart as for TRIES; the infinity sign is drawn only by font_icon_lives_inf in
    /// TextIcons.
    /// </summary>
    public static readonly IPicture InfiniteLives = new PiecePicture(Sprite.HEART);
    public static readonly IPicture GoldenBall = new PiecePicture(Sprite.GOLDEN_DISCO);
    public static readonly IPicture Gift = new PiecePicture(Sprite.GIFT);
    public static readonly IPicture TaskList = new PiecePicture(Sprite.TASKS);

    /// <summary>The bundles of a season pass, the least valuable first.</summary>
    public static readonly IPicture[] Bundles =
    [
        new PiecePicture(Sprite.COLOUR_GIFT), new PiecePicture(Sprite.GIFT), new PiecePicture(Sprite.CASKET),
    ];

    /// <summary>The background behind a jewel of a set.</summary>
    public static IPicture Slot(SKColor tag) =>
        new PaintedPicture((canvas, area) => canvas.Spotlit(area, Radius.TILE, tag.Blend(Palette.Night, 0.2f), tag.Blend(Palette.Night, 0.8f)));

    /// <summary>A power-up, with the colour and the glyph of its button in the level.</summary>
    public static void PowerUp(this SKCanvas canvas, PowerUpKind type, float x, float y, float size)
    {
        var (glyph, turn, tone) = PowerUpController.LookOf(type);
        // The body is a square centred on x and y: at size 100 it reaches 41 to each side, with a
        // corner radius of 21. The glyph is centred on the returned point, not on x and y.
        var middle = canvas.ButtonBody(SKRect.Create(x - size * 0.41f, y - size * 0.41f, size * 0.82f, size * 0.82f), tone, radius: size * 0.21f);
        // The dark copy comes first and 2% of the size lower, so that the pale glyph painted over
        // it leaves a shaded lower edge.
        canvas.Icon(glyph, middle.X, middle.Y + size * 0.02f, size * 0.50f, tone.Deep.Fade(0.55), degrees: turn);
        canvas.Icon(glyph, middle.X, middle.Y, size * 0.50f, SKColors.White, Palette.Cream, turn);
    }

    private static PaintedPicture PowerUp(PowerUpKind kind) => Painted((canvas, x, y, size) => canvas.PowerUp(kind, x, y, size));

    private static PaintedPicture Medallion(SKPath glyph, Tone tone) =>
        Painted((canvas, x, y, size) => canvas.Medallion(glyph, tone, x, y, size));

    /// <summary>
    /// Uses the shorter side, so the drawing keeps its proportions: an area of 120 by 80 from the
    /// origin gives x 60, y 40 and size 80.
    /// </summary>
    private static PaintedPicture Painted(Action<SKCanvas, float, float, float> paint) =>
        new((canvas, area) => paint(canvas, area.MidX, area.MidY, MathF.Min(area.Width, area.Height)));
}
