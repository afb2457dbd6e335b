/*
 * Supplies the icons that texts name in their sprite tags. Two tables hold them: Painted has
 * drawings with their own colours, and Signs has plain outlines that take the colour of the text.
 * Register passes both to TextSprites, so it has to run before a text with these names is drawn.
 * The small helpers below build the drawing actions of the first table.
 */
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;
using static Starveil.Simulation.PowerUp;

namespace Starveil.Content;

/// <summary>The pictures between the words of texts, by the names that <see cref="TextFormatter"/> and translations use.</summary>
public static class TextIcons
{
    /// <summary>
    /// The keys must match the names in texts exactly. A repeated key would not fail: the later
    /// entry would silently replace the earlier one.
    /// </summary>
    private static readonly Dictionary<string, Action<SKCanvas, float, float, float>> Painted = new()
    {
        ["font_icon_coin"] = Piece(Sprite.COIN),
        ["font_icon_coins_plus"] = WithPlus(Piece(Sprite.COIN)),
        ["font_icon_diamond_craft"] = Piece(Sprite.DIAMOND),
        ["font_icon_diamond_craft_disabled"] = (canvas, x, y, size) => canvas.Icon(Icons.Gem, x, y, size, Palette.Off.Light, Palette.Off.Deep),
        ["font_icon_lives"] = Piece(Sprite.HEART),
        ["font_icon_lives_inf"] = (canvas, x, y, size) =>
        {
            // The heart goes first, because the sign is painted on top of it.
            Piece(Sprite.HEART)(canvas, x, y, size);
            // Slightly above the centre: 4 units at size 100.
            canvas.Infinity(x, y - size * 0.04f, size * 0.52f, SKColors.White);
        },
        // No space follows this icon, so it is drawn a little to the left.
        ["font_icon_wealth"] = (canvas, x, y, size) => canvas.Medallion(Icons.Gem, Palette.Calm, x - size * 0.07f, y, size),
        ["font_icon_likes"] = (canvas, x, y, size) => canvas.Medallion(Icons.Thumb, Palette.Info, x, y, size),
        ["font_icon_atelier"] = Emblems.Ticket,
        ["font_icon_atelier_plus"] = WithPlus(Emblems.Ticket),
        ["font_magic_currency"] = Piece(Sprite.STARDUST),
        ["font_icon_key"] = Piece(Sprite.KEY),
        ["font_butterfly"] = Piece(Sprite.DRONE),
        ["font_rocket"] = Piece(Sprite.ROCKET),
        ["font_bomb"] = Piece(Sprite.BOMB),
        ["font_lightBall"] = Piece(Sprite.DISCO),
        ["font_oneBlock"] = PowerUp(POWERUP_TYPE.SINGLE),
        ["font_row"] = PowerUp(POWERUP_TYPE.ROW),
        ["font_column"] = PowerUp(POWERUP_TYPE.COLUMN),
        ["font_dice"] = PowerUp(POWERUP_TYPE.SHUFFLER),
        ["font_golden"] = PowerUp(POWERUP_TYPE.GOLDIFIER),
        ["double_reward"] = Emblems.DoubleMark,
    };

    /// <summary>Flat signs in the colour of the letters around them.</summary>
    private static readonly Dictionary<string, SKPath> Signs = new()
    {
        ["font_icon_timer"] = Icons.Clock,
        ["font_icon_likes_basic"] = Icons.Thumb,
        ["font_social"] = Icons.Club,
        ["font_icon_star"] = Icons.Star,
        ["font_icon_piece"] = Icons.Gem,
        ["font_icon_customization"] = Icons.Wand,
    };

    public static void Register()
    {
        // The tint is ignored, and the size follows the height alone: an area 30 wide and 20 high
        // gives size 20.
        foreach (var (name, paint) in Painted) TextSprites.Add(name, (canvas, area, _) => paint(canvas, area.MidX, area.MidY, area.Height));
        // Signs are a little smaller than the line, 17.2 for a height of 20, and fall back to
        // Palette.Ink when the text passes no tint.
        foreach (var (name, sign) in Signs)
            TextSprites.Add(name, (canvas, area, tint) => canvas.Icon(sign, area.MidX, area.MidY, area.Height * 0.86f, tint ?? Palette.Ink));
    }

    /// <summary>
    /// The atlas is looked up at each drawing, not when the table is built, so a replaced atlas is
    /// picked up.
    /// </summary>
    private static Action<SKCanvas, float, float, float> Piece(Sprite sprite) =>
        (canvas, x, y, size) => PieceAtlas.Current.Draw(canvas, sprite, x, y, size);

    private static Action<SKCanvas, float, float, float> PowerUp(POWERUP_TYPE type) => (canvas, x, y, size) => canvas.PowerUp(type, x, y, size);

    /// <summary>Adds a plus, for things of which the player can get more.</summary>
    private static Action<SKCanvas, float, float, float> WithPlus(Action<SKCanvas, float, float, float> paint) => (canvas, x, y, size) =>
    {
        // The order matters: the plus has to cover the lower right part of the icon.
        paint(canvas, x, y, size);
        canvas.RoundButton(x + size * 0.3f, y + size * 0.28f, size * 0.5f, Icons.Plus, Palette.Go);
    };
}
