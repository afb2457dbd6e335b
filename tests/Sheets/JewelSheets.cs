/*
 * Paints jewels in pages of nine, and the rooms of the viewer on one sheet of four columns. Paint
 * renders the jewels of all pages through one JewelWindow and lays each result over a painted
 * ground, with id and name below. PaintRooms places the rooms in full-size coordinates and lets
 * the canvas shrink them.
 */
using Starveil.Jewels;

namespace Starveil.Sheets;

/// <summary>Jewels as the shop window shows them, and the rooms in which they can be looked at.</summary>
internal static class JewelSheets
{
    private const int Cell = 640, Caption = 56, Columns = 3, PageSize = 9;

    public static void Paint(Paper paper, int[] ids)
    {
        using var view = new JewelWindow(paper.Stage, Cell, Cell);
        // Without ids, every recipe is painted in the order of the library. Ten jewels make two
        // pages: jewels-1 with nine and jewels-2 with one.
        var pages = (ids.Length > 0 ? ids : JewelLibrary.Recipes.Select(recipe => recipe.Id)).Chunk(PageSize).ToArray();
        foreach (var (number, page) in pages.Index())
        {
            paper.Save($"jewels-{number + 1}", Cell * Columns, (Cell + Caption) * ((page.Length + Columns - 1) / Columns), canvas =>
            {
                canvas.Clear(Palette.Night);
                foreach (var (i, id) in page.Index())
                {
                    using var jewel = JewelLibrary.Build(id);
                    var area = SKRect.Create(i % Columns * Cell, i / Columns * (Cell + Caption), Cell, Cell);
                    var picture = view.Render(Showcase.Close(jewel), Showcase.Scene(jewel, JewelLibrary.Stand(jewel.Recipe.Kind)));
                    using (var ground = Surfaces.Radial(area.MidX, area.MidY - 40, Cell * 0.72f,
                        [Palette.Mauve, Palette.Velvet, Palette.Night], [0, 0.45f, 1]))
                    {
                        canvas.DrawRect(area, ground);
                    }
                    canvas.DrawImage(picture, area, new SKSamplingOptions(SKFilterMode.Linear));
                    canvas.Text($"{id}  {jewel.Recipe.Name}", area.MidX, area.Bottom + Caption / 2, TypeScale.Label, Palette.GoldLight);
                }
            });
        }
    }

    public static void PaintRooms(Paper paper)
    {
        const int floor = 850, height = 1210, columns = 4;
        const float scale = 0.4f;
        // A room shrinks to 432 by 484, so five rooms would need two rows and a sheet of 1728 by
        // 968.
        paper.Save("rooms", (int)(1080 * scale * columns), (int)(height * scale) * ((Room.All.Count + columns - 1) / columns), canvas =>
        {
            canvas.Scale(scale);
            foreach (var (i, room) in Room.All.Index())
            {
                // Save and Restore take back the shift and the clip, which would otherwise add up
                // from room to room.
                canvas.Save();
                canvas.Translate(i % columns * 1080, i / columns * height);
                canvas.ClipRect(new SKRect(0, 0, 1080, height));
                canvas.Draw(room, floor, height);
                canvas.GoldText(room.Name, 540, 100, TypeScale.Display);
                canvas.Restore();
            }
        });
    }
}
