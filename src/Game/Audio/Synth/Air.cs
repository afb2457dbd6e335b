namespace Starveil.Audio.Synth;

/// <summary>Shaped noise: wind, silk, paper, rustling.</summary>
public static class Air
{
    /// <summary>Noise through a band that glides from one pitch to another.</summary>
    /// <param name="q">Width of the band: 0.5 is a breath, 3 a whistle.</param>
    public static Span<float> Sweep(Random chance, double seconds, double fromHz, double toHz, Shape loudness, double q = 0.9)
    {
        var sound = Tape.Take(Units.Samples(seconds));
        var (first, second) = (new Filter(fromHz, q), new Filter(fromHz, q));
        for (var i = 0; i < sound.Length; i++)
        {
            var x = i / (double)sound.Length;
            if (i % 32 == 0)
            {
                var hz = fromHz * Math.Pow(toHz / fromHz, x);
                first.Tune(hz, q);
                second.Tune(hz, q);
            }
            first.Next(chance.NextDouble() * 2 - 1);
            second.Next(first.Band);
            sound[i] = (float)(second.Band * loudness(x));
        }
        return Units.Normalise(sound);
    }

    /// <summary>Noise that comes in many small creases instead of a stream: paper, leaves, cloth.</summary>
    /// <param name="creases">Creases per second.</param>
    /// <param name="length">Seconds that each of them lasts.</param>
    public static Span<float> Crackle(Random chance, double seconds, double hz, double creases, double length, Shape loudness)
    {
        var sound = Tape.Take(Units.Samples(seconds + length));
        for (var at = 0.0; at < seconds; at += -Math.Log(1 - chance.NextDouble()) / creases)
        {
            var crease = Sweep(chance, length * (0.5 + chance.NextDouble()), hz * (0.7 + 0.8 * chance.NextDouble()), hz * 0.7, Shapes.Fade(5), 0.8);
            var gain = loudness(at / seconds) * (0.25 + 0.75 * Math.Pow(chance.NextDouble(), 2));
            for (int i = 0, start = Units.Samples(at); i < crease.Length && start + i < sound.Length; i++)
            {
                sound[start + i] += (float)(crease[i] * gain);
            }
        }
        return Units.Normalise(sound);
    }
}
