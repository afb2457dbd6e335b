/*
 * Lays out figures, avatars and framed avatars in grids on sheets that Paper saves. Paint either
 * shows the named poses alone, in one row at full size, or saves three sheets with smaller
 * figures. PaintTiles and PaintPoses put item i at column i % columns and row i / columns, and
 * undo the clip or shift of one item before the next.
 */
using Starveil.Characters;

namespace Starveil.Sheets;

/// <summary>Everyone who appears in the game.</summary>
internal static class CastSheets
{
    private const int Tile = 280, Columns = 6;

    /// <summary>Paints all, or only the poses whose names are given, large.</summary>
    public static void Paint(Paper paper, string[] poses)
    {
        if (poses.Length > 0)
        {
            PaintPoses(paper, poses, 1, poses.Length);
            return;
        }
        PaintPoses(paper, [.. Cast.Poses.Keys], 0.6f, 4);
        paper.Save("avatars", Columns * Tile, Rows(Avatars.All.Length) * Tile, canvas => PaintTiles(canvas, Avatars.All.Length, (i, area) =>
        {
            canvas.ClipRoundRect(new SKRoundRect(area, 60), antialias: true);
            Avatars.Draw(canvas, area, Avatars.All[i]);
        }));
        paper.Save("frames", Columns * Tile, Rows(AvatarFrames.All.Length) * Tile,
            canvas => PaintTiles(canvas, AvatarFrames.All.Length, (i, area) =>
            AvatarFrames.Draw(canvas, area, Avatars.All[i * 5 % Avatars.All.Length], AvatarFrames.All[i])));
    }

    /// <summary>
    /// Rounds up, so a part-filled last row still gets its height: 6 items need (6 + 5) / 6 = 1
    /// row, 7 need 2.
    /// </summary>
    private static int Rows(int count) => (count + Columns - 1) / Columns;

    private static void PaintTiles(SKCanvas canvas, int count, Action<int, SKRect> paint)
    {
        canvas.Clear(Palette.Plum);
        for (var i = 0; i < count; i++)
        {
            canvas.Save();
            // A margin of 12 on each side leaves a square of 256; item 8 stands in column 2 of row
            // 1 and begins at 572, 292.
            paint(i, SKRect.Create(i % Columns * Tile + 12, i / Columns * Tile + 12, Tile - 24, Tile - 24));
            canvas.Restore();
        }
    }

    private static void PaintPoses(Paper paper, string[] names, float scale, int columns)
    {
        float width = Figure.WIDTH * scale, height = Figure.HEIGHT * scale + 60;
        paper.Save("poses", (int)(width * columns), (int)height * ((names.Length + columns - 1) / columns), canvas =>
        {
            canvas.Clear(Palette.Velvet);
            foreach (var (i, name) in names.Index())
            {
                canvas.Save();
                canvas.Translate(i % columns * width, i / columns * height);
                canvas.Text(name, width / 2, height - 26, TypeScale.Caption, Palette.GoldLight);
                // Scaling comes after the name is written, so the caption keeps its size in the
                // strip of 60 below the figure.
                canvas.Scale(scale);
                Figure.Draw(canvas, Cast.Poses[name]);
                canvas.Restore();
            }
        });
    }
}
