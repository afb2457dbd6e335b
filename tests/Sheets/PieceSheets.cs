/*
 * Bakes the atlas of piece pictures, and paints sheets from it to look at. Paint takes the layout
 * from Places, which puts every sprite and frame on one long roll, cuts that roll into pages by
 * height and draws each place with the parts that Assembled adds. Two sheets of the mixed board
 * follow, at different cell sizes.
 */
using Starveil.Jewels;
using Starveil.LevelVisuals;

namespace Starveil.Sheets;

/// <summary>Everything that can lie on a board.</summary>
internal static class PieceSheets
{
    private const int Width = 1480, Height = 1440;
    private const float Cell = 184, Gap = 24, Caption = 40;

    /// <summary>Bakes the atlas that comes with the game.</summary>
    public static void Bake(Stage stage, string folder)
    {
        var baker = new PieceBaker(stage, new JewelRenderer(stage));
        // Baking happens inside the steps, so they must run to their end before Picture is read.
        for (var steps = baker.Bake(); steps.MoveNext();) { }
        new AtlasStore(folder).Save(baker.Picture!, small: true);
    }

    public static void Paint(Paper paper)
    {
        var atlas = paper.LoadPieces();

        foreach (var page in Places().GroupBy(place => (int)(place.Area.Top / Height)))
        {
            // Cuts the page off below its lowest piece and leaves 48 for the caption under it.
            paper.Save($"pieces-{page.Key + 1}", Width, (int)page.Max(place => place.Area.Bottom) - page.Key * Height + 48, canvas =>
            {
                canvas.Clear(Palette.CellDark);
                // Places counts y along the whole roll, so page 1 is moved up by 1440 to begin at
                // the top of its sheet.
                canvas.Translate(0, -page.Key * Height);
                foreach (var (sprite, frame, area) in page)
                {
                    canvas.Round(area, 24, Palette.CellLight);
                    // The origin is chosen so that the middle of cell 0, 0 falls on the middle of
                    // the area, which also centres pieces larger than a cell.
                    new BoardPainter(new SKPoint(area.MidX - Cell / 2, area.MidY - Cell / 2), Cell)
                        .DrawPieces(canvas, atlas, Assembled(sprite, frame));
                    if (frame > 0) continue;
                    canvas.Text(sprite.ToString(), area.MidX, area.Bottom + 18, TypeScale.Caption with { Size = 20 }, Palette.Mist);
                }
            });
        }
        foreach (var cell in new[] { 112, 54 })
        {
            // Cells of 112 give the board in full, 1080 by 1304; cells of 54 give 520 by 628.
            var scale = cell / 112f;
            paper.Save($"board-{cell}", (int)(1080 * scale), (int)(1304 * scale), canvas =>
            {
                canvas.Scale(scale);
                MixedBoard.Draw(canvas, atlas);
            });
        }
    }

    private static IEnumerable<Placed> Assembled(Sprite sprite, int frame) => sprite switch
    {
        Sprite.PERFUME_CASE => PieceParts.PerfumeCase(0, 0, Sprite.RUBY, Sprite.SAPPHIRE, Sprite.EMERALD, Sprite.DIAMOND),
        Sprite.CROWN => PieceParts.Crown(0, 0, 6, Sprite.TOPAZ),
        Sprite.ALEXANDRITE => PieceParts.Alexandrite(0, 0, Sprite.RUBY),
        _ => [new Placed(sprite, 0, 0, Frame: frame)],
    };

    /// <summary>Every picture with its place on a roll of pages.</summary>
    private static IEnumerable<(Sprite Sprite, int Frame, SKRect Area)> Places()
    {
        float x = Gap, y = Gap, row = 0;
        // Tall sprites come first, so that a row can hold pieces of a single height.
        foreach (var (sprite, model) in Enum.GetValues<Sprite>().Select(sprite => (sprite, SpriteModel.Of(sprite)))
            .OrderByDescending(s => (s.Item2.Height, s.Item2.Width)))
        {
            for (var frame = 0; frame < (model.Loops ? 1 : model.Frames); frame++)
            {
                float width = model.Width * Cell, height = model.Height * Cell;
                // A new row starts when the piece would cross the right edge or is lower than the
                // row. Pieces one cell wide take 208 with their gap, so seven fit.
                if (x + width > Width || height < row) (x, y) = (Gap, y + row + Gap + Caption);
                var page = (int)(y / Height);
                // A piece is not split between pages: at y = 1300 a height of 184 and its caption
                // would reach 1524, past 1440, so it moves to 1464.
                if (y + height + Caption > (page + 1) * Height) y = (page + 1) * Height + Gap;
                row = height;
                yield return (sprite, frame, SKRect.Create(x, y, width, height));
                x += width + Gap;
            }
        }
    }
}
