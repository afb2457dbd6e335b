/*
 * Paints the fixed surroundings of the board straight onto the canvas that PreviewBoard hands
 * over. Draw paints the bar with moves, goals and gauge, then the row of power-ups. All positions
 * are canvas pixels and all numbers and texts are constants, so nothing here follows the state of
 * a game. Within each part, later calls paint over earlier ones, so their order matters.
 */
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Preview;

/// <summary>What surrounds the preview's board: moves and goals above, power-ups below. Nothing of it can be used yet.</summary>
internal static class PreviewHud
{
    public static void Draw(SKCanvas canvas, PieceAtlas atlas)
    {
        TopBar(canvas, atlas);
        PowerUps(canvas);
    }

    private static void TopBar(SKCanvas canvas, PieceAtlas atlas)
    {
        var bar = new SKRect(36, 64, 1044, 252);
        canvas.Panel(bar, 54);
        Goal(canvas, atlas, 416, Sprite.RUBY, "24");
        Goal(canvas, atlas, 572, Sprite.VASE, "2");
        Goal(canvas, atlas, 728, Sprite.MARBLE, null);

        // Moves: the largest number on the screen.
        var dial = SKRect.Create(56, 36, 232, 232);
        canvas.Shadow(dial, 116, 10, 12, 0.5);
        canvas.Round(dial, 116, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // Each ring is the same rectangle made smaller in place, with half its width as the
        // radius: 232 and 116, then 212 and 106, then 206 and 103. The centre stays put, so the
        // texts below can still use it.
        dial.Inflate(-10, -10);
        canvas.Round(dial, 106, Palette.Bronze);
        dial.Inflate(-3, -3);
        canvas.Round(dial, 103, SKColors.White, Palette.Cream);
        canvas.Text("24", dial.MidX, dial.MidY - 10, new TextStyle(108, Swell: 0.03f), Palette.Ink);
        canvas.Text("moves", dial.MidX, dial.MidY + 62, TypeScale.Label with { Size = 29 }, Palette.InkSoft);
        canvas.RoundButton(944, 138, 100, Icons.Gear, Palette.Calm);
        canvas.Text("Level 128", 944, 218, TypeScale.Caption, Palette.InkSoft);

        // Golden-booster gauge.
        var gauge = new SKRect(320, 286, 1004, 340);
        canvas.Progress(gauge, 0.62f, Palette.Prize);
        // Seven marks divide the gauge into eight parts. It is 684 wide, so they are 85.5 apart;
        // taking off 1.5 centres each mark, which is 3 wide.
        for (var i = 1; i < 8; i++) canvas.Round(SKRect.Create(gauge.Left + i * gauge.Width / 8 - 1.5f, gauge.Top + 7, 3, gauge.Height - 14), 1,
            Palette.Night.Fade(0.35));
        canvas.Text("Golden booster", 76, gauge.MidY, TypeScale.Caption with { Size = 28 }, Palette.GoldLight, SKTextAlign.Left);
        // Painted last, so that the rocket lies over the end of the gauge.
        atlas.Draw(canvas, Sprite.GOLDEN_ROCKET, gauge.Right - 4, gauge.MidY, 112, -35);
    }

    /// <summary>
    /// A goal without a number counts as reached and gets a check mark, centred at the height where
    /// the number would be.
    /// </summary>
    private static void Goal(SKCanvas canvas, PieceAtlas atlas, float x, Sprite icon, string? left)
    {
        atlas.Draw(canvas, icon, x, 130, 104);
        if (left != null) { canvas.Text(left, x, 216, TypeScale.Heading with { Size = 44 }, Palette.Ink); return; }
        canvas.Round(SKRect.Create(x - 25, 191, 50, 50), 25, Palette.Go.Light, Palette.Go.Base);
        canvas.Icon(Icons.Check, x, 216, 34, SKColors.White);
    }

    private static void PowerUps(SKCanvas canvas)
    {
        (SKPath Icon, float Turn, string? Count, Tone Tone)[] powers =
        [
            (Icons.Mallet, 0, "3", Palette.Craft), (Icons.Across, 0, "1", Palette.Info), (Icons.Across, 90, "2", Palette.Info), (Icons.Shuffle, 0,
                "4", Palette.Go), (Icons.Wand, 0, null, Palette.Prize),
        ];
        canvas.Plate(new SKRect(36, 1552, 1044, 1792), 54);
        for (var i = 0; i < powers.Length; i++)
        {
            var (icon, turn, count, tone) = powers[i];
            // Areas are 170 wide and start every 190, which leaves gaps of 20. The fifth ends at
            // 1000, inside the plate's edge at 1044; a sixth would not fit.
            var area = SKRect.Create(70 + i * 190, 1584, 170, 176);
            // No count means locked: the body turns to the Off tone and a lock takes the badge's
            // place.
            var middle = canvas.ButtonBody(area, count == null ? Palette.Off : tone, radius: 40);
            // The same icon, 4 pixels lower and in a deep tone, shows as an edge below the bright
            // one.
            canvas.Icon(icon, middle.X, middle.Y + 4, 104, tone.Deep.Fade(0.55), degrees: turn);
            canvas.Icon(icon, middle.X, middle.Y, 104, SKColors.White, Palette.Cream, turn);
            if (count != null) canvas.Badge(area.Right - 18, area.Bottom - 20, count, Palette.Calm);
            else canvas.RoundButton(area.Right - 22, area.Bottom - 24, 60, Icons.Lock, Palette.Calm);
        }
    }
}
