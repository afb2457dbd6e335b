/*
 * Paints gallery entrances from words and a seed, and lays them out with labels, eight to a row.
 * Without wishes, Paint saves the premade entrances and the figures, then writes a JPEG for each
 * premade one whose file does not exist. With wishes, it prints how each was understood and shows
 * it with eight seeds, for comparison. Save serves both cases, while SaveFigures draws through an
 * Easel on a surface of its own.
 */
using Starveil.Entrances;

namespace Starveil.Sheets;

/// <summary>Entrances of galleries: the premade ones, whatever somebody wishes, and all animals and people that can stand before them.</summary>
internal static class EntranceSheets
{
    /// <summary>
    /// The height is worked out from left to right in whole numbers, 270 * 16 / 9 = 480; with gap
    /// and label an entrance takes up 280 by 524.
    /// </summary>
    private const int Width = 270, Height = Width * 16 / 9, Gap = 10, Label = 44, Columns = 8, Variants = 8;

    /// <summary>Without wishes, paints everything that is there already.</summary>
    public static void Paint(Paper paper, string[] wishes)
    {
        if (wishes.Length == 0)
        {
            Save(paper, "entrances", [.. EntranceArtist.Premade.Select(one => (one.Words, one.Seed, $"{one.Number} {one.Name}"))]);
            SaveFigures(paper);
            foreach (var missing in EntranceArtist.Premade.Where(one => !File.Exists(EntranceArtist.FileOf(one.Number))))
            {
                File.WriteAllBytes(Path.Combine(paper.Folder, $"{missing.Number}.jpg"), EntranceArtist.PaintJpeg(missing.Words, missing.Seed));
            }
        }
        foreach (var (i, wish) in wishes.Index())
        {
            // A refusal is just printed here; the pictures of the wish are painted all the same.
            Console.WriteLine($"{wish} -> {(EntranceArtist.Refuses(wish) ? "refused" : EntranceArtist.Explain(wish))}");
            Save(paper, $"entrance-{i + 1}", [.. Enumerable.Range(0, Variants).Select(seed => (wish, seed, $"seed {seed}"))]);
        }
    }

    private static void Save(Paper paper, string name, (string Words, int Seed, string Label)[] wishes)
    {
        var pictures = new SKImage[wishes.Length];
        // Each turn writes to its own slot, so no lock is needed and the pictures keep the order
        // of the wishes. The call returns when all are painted, and a single thread then draws
        // them on the sheet.
        Parallel.For(0, wishes.Length, i => pictures[i] = EntranceArtist.Paint(wishes[i].Words, wishes[i].Seed));
        var rows = (wishes.Length + Columns - 1) / Columns;
        paper.Save(name, Columns * (Width + Gap) + Gap, rows * (Height + Label) + Gap, canvas =>
        {
            canvas.Clear(Palette.Night);
            foreach (var (i, picture) in pictures.Index())
            {
                var area = SKRect.Create(Gap + i % Columns * (Width + Gap), Gap + i / Columns * (Height + Label), Width, Height);
                canvas.DrawImage(picture, area, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
                canvas.Text(wishes[i].Label, area.MidX, area.Bottom + Label / 2, TypeScale.Caption, Palette.GoldLight);
            }
        });
        foreach (var picture in pictures) picture.Dispose();
    }

    private static void SaveFigures(Paper paper)
    {
        const int cell = 190, columns = 12;
        // Flattens the figures into one entry for each pose, so a figure with three poses fills
        // three cells.
        var poses = Figure.All.SelectMany(one => one.Value.Poses, (one, pose) => (Name: one.Key, Pose: pose)).ToArray();
        var rows = (poses.Length + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * cell, rows * cell, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(new SKColor(0x9A, 0x86, 0xB4));
        using var easel = new Easel(surface.Canvas, surface, Light.Of("dawn", 0), 1);
        foreach (var (i, one) in poses.Index())
        {
            // The feet stand 34 above the lower edge of the cell: entry 13, in column 1 of row 1,
            // gets x = 285 and foot = 346.
            float x = i % columns * cell + cell / 2f, foot = i / columns * cell + cell - 34;
            easel.Rimmed(() => Figure.All[one.Name].Draw(easel, x, foot, 112, mirrored: false, pose: one.Pose));
        }
        // The light is applied once the figures are drawn and before the snapshot, which holds
        // what the surface shows at that moment. The names are written on the finished picture
        // afterwards, so the light does not touch them.
        easel.LightUp();
        using var picture = surface.Snapshot();
        paper.Save("entrance-figures", picture.Width, picture.Height, canvas =>
        {
            canvas.DrawImage(picture, 0, 0, new SKSamplingOptions());
            foreach (var (i, one) in poses.Index())
            {
                canvas.Text($"{one.Name} {one.Pose}", i % columns * cell + cell / 2, i / columns * cell + cell - 16, TypeScale.Caption, Palette.Ink);
            }
        });
    }
}
