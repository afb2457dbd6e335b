namespace Starveil.Audio.Synth;

/// <summary>An upright piano with a strip of felt between hammers and strings, heard from close by.</summary>
public static class FeltPiano
{
    /// <param name="seconds">Until the key is let go.</param>
    /// <param name="touch">0 to 1: louder is also brighter.</param>
    public static Span<float> Note(double hz, double seconds, double touch)
    {
        const double release = 0.45;
        var ring = Math.Clamp(7 * Math.Pow(220 / hz, 0.6), 1.2, 9);
        var sound = Tape.Take(Units.Samples(Math.Min(ring, seconds + release)));
        var brightness = 1000 + 2600 * touch;
        for (var n = 1; n <= 18 && n * hz < 9000; n++)
        {
            var pitch = n * hz * Math.Sqrt((1 + 0.0004 * n * n) / 1.0004);
            var gain = Math.Abs(Math.Sin(Math.PI * n / 7.3)) / n * Math.Exp(-(n - 1) * hz / brightness);
            var fade = ring / (1 + 0.4 * (n - 1));
            // Two strings a hair apart: together they fade quickly, one of them sings on.
            Timbre.AddTone(sound, pitch, gain * 0.7, fade * 0.45);
            Timbre.AddTone(sound, pitch * 1.0003, gain * 0.3, fade);
        }
        Hammer(sound, (int)hz);
        return Units.Normalise(Units.Soften(sound, 0.005 * Units.RATE, release * Units.RATE));
    }

    private static void Hammer(Span<float> sound, int seed)
    {
        var chance = new Random(seed);
        var felt = new Filter(320, 0.8);
        for (var i = 0; i < Math.Min(sound.Length, Units.Samples(0.15)); i++)
        {
            felt.Next(chance.NextDouble() - 0.5);
            sound[i] += (float)(felt.Band * 0.10 * Math.Exp(-70.0 * i / Units.RATE));
        }
    }
}
