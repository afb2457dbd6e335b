/*
 * Draws clips into one PNG as a grid of cells, filled row by row, each with a name, a waveform and
 * a spectrogram. Save places the cells and Draw fills them one pixel column at a time. For each
 * column, Draw takes the extremes of its samples and asks Spectrum for the frequencies around its
 * middle; Spectrum windows the samples and passes them to Transform.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Audio.Synth;

namespace Starveil.Benchmarks;

/// <summary>Waveforms with their spectra below, many to a picture.</summary>
internal static class SoundPicture
{
    private const int Label = 18, Wave = 60, Tones = 170, Margin = 10, CellHeight = Label + Wave + Tones + Margin;
    /// <summary>
    /// The pitch axis is logarithmic: it runs from 50 Hz at the bottom to 50 × 2^8.3, about 15.8
    /// kHz, at the top.
    /// </summary>
    private const double LowestHz = 50, Octaves = 8.3;

    private static readonly SKColor Gold = new(241, 192, 102);

    /// <param name="seconds">What the width of a cell stands for.</param>
    public static void Save(string path, IReadOnlyList<(string Name, Stereo Sound)> clips, int columns, int width, double seconds)
    {
        // The row count is rounded up: 25 clips in 6 columns need (25 + 5) / 6 = 5 rows.
        using var picture = new SKBitmap(columns * (width + Margin), (clips.Count + columns - 1) / columns * CellHeight);
        using var canvas = new SKCanvas(picture);
        using var font = new SKFont(SKTypeface.Default, 13);
        using var ink = new SKPaint { Color = Gold, IsAntialias = true };
        canvas.Clear(SKColors.Black);
        foreach (var (i, (name, sound)) in clips.Index())
        {
            var (x, y) = (i % columns * (width + Margin), i / columns * CellHeight);
            canvas.DrawText(name, x, y + 13, SKTextAlign.Left, font, ink);
            Draw(picture, sound, x, y + Label, width, seconds * Units.RATE / width);
        }
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>The wave, and below it the pitches, with lines at 100, 1000, 2000, 5000 and 10000 Hz.</summary>
    private static void Draw(SKBitmap picture, Stereo sound, int left, int top, int width, double samplesPerPixel)
    {
        const int size = 4096;
        float[] both = [.. sound.Left.Zip(sound.Right, (l, r) => (l + r) / 2)];
        for (var x = 0; x < width; x++)
        {
            var (from, to) = ((int)(x * samplesPerPixel), (int)((x + 1) * samplesPerPixel));
            // A clip shorter than the cell leaves the rest black.
            if (from >= both.Length) return;
            var part = both[from..Math.Min(to, both.Length)];
            // A sample of 1 lands on row 0, silence on row 30 and -1 on row 60.
            for (var y = (int)((1 - part.Max()) * Wave / 2); y <= (1 - part.Min()) * Wave / 2; y++) picture.SetPixel(left + x, top + y, Gold);

            var bins = Spectrum(both, (from + to) / 2, size);
            for (var y = 0; y < Tones; y++)
            {
                var (hz, next) = (Hz(y), Hz(y - 1));
                var level = 0.0;
                // The highest bin wins, so a narrow peak is not averaged away. As both bounds are
                // included, even a row narrower than a bin reads one.
                for (var bin = (int)(hz * size / Units.RATE); bin <= (int)(next * size / Units.RATE); bin++) level = Math.Max(level, bins[bin]);
                // Maps -90 dB to 0 and -10 dB to 1, so -50 dB gives 0.5.
                var heat = Math.Clamp((Units.Decibels(level) + 90) / 80, 0, 1);
                var mark = new[] { 100, 1000, 2000, 5000, 10000 }.Any(line => hz <= line && next > line) ? 0.2 : 0;
                picture.SetPixel(left + x, top + Wave + y, Color(heat * 1.6 + mark, heat * heat + mark, 0.8 * Math.Sin(heat * 3) + mark));
            }
        }

        static double Hz(int y) => LowestHz * Math.Pow(2, Octaves * (1 - y / (double)Tones));
        static SKColor Color(double red, double green, double blue) => new(Byte(red), Byte(green), Byte(blue));
        static byte Byte(double part) => (byte)(255 * Math.Clamp(part, 0, 1));
    }

    /// <summary>How strong each frequency is around a sample; a bin is the rate ÷ <paramref name="size"/> wide.</summary>
    private static double[] Spectrum(float[] sound, int centre, int size)
    {
        var values = new Complex[size];
        for (var i = 0; i < size; i++)
        {
            var at = centre - size / 2 + i;
            // Places outside the sound stay zero. The Hann window fades both ends, which keeps the
            // cut edges from smearing over all frequencies.
            if (at >= 0 && at < sound.Length) values[i] = sound[at] * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / size));
        }
        // A full-scale sine on a bin reaches size / 4 under this window, so the factor makes it 1.
        // The upper half only mirrors the lower for real input.
        return [.. Transform(values).Take(size / 2 + 1).Select(value => value.Magnitude * 4 / size)];
    }

    /// <summary>
    /// Recursive radix-2 Fourier transform; the length must be a power of two, since each level
    /// splits it into equal halves.
    /// </summary>
    private static Complex[] Transform(Complex[] values)
    {
        if (values.Length == 1) return values;
        var even = Transform([.. values.Where((_, i) => i % 2 == 0)]);
        var odd = Transform([.. values.Where((_, i) => i % 2 == 1)]);
        var result = new Complex[values.Length];
        for (var i = 0; i < even.Length; i++)
        {
            var turned = Complex.FromPolarCoordinates(1, -2 * Math.PI * i / values.Length) * odd[i];
            (result[i], result[i + even.Length]) = (even[i] + turned, even[i] - turned);
        }
        return result;
    }
}
