/*
 * Draws what players can own and the team banners as two grids of eight columns, each saved
 * through Paper as one picture. The public Paint loads the piece pictures first and gathers both
 * lists; the private one lays a list out row by row.
 */
using Starveil.Content;
using Starveil.LevelVisuals;
using Starveil.Social;

namespace Starveil.Sheets;

/// <summary>What players can own, buy or be given, and the banners of teams.</summary>
internal static class ItemSheet
{
    private const int Tile = 240, Columns = 8;

    public static void Paint(Paper paper)
    {
        paper.LoadPieces();
        IPicture[] items =
        [
            .. ItemPictures.Boosters.Values, .. ItemPictures.PowerUps.Values, .. ItemPictures.Currencies.Values, .. ItemPictures.Stars.Values,
            .. ItemPictures.Bundles, ItemPictures.GallerySlot, ItemPictures.GoldenBall, ItemPictures.TaskList,
        ];
        Paint(paper, "items", items);
        Paint(paper, "banners", TeamBanner.All);
    }

    private static void Paint(Paper paper, string name, IReadOnlyList<IPicture> pictures)
    {
        // Rounds the number of rows up: 17 pictures give (17 + 7) / 8 = 3 rows, a sheet 720 high.
        paper.Save(name, Columns * Tile, (pictures.Count + Columns - 1) / Columns * Tile, canvas =>
        {
            canvas.Clear(Palette.Ivory);
            foreach (var (i, picture) in pictures.Index())
            {
                picture.Draw(canvas, SKRect.Create(i % Columns * Tile + 20, i / Columns * Tile + 20, Tile - 40, Tile - 40));
            }
        });
    }
}
