namespace Starveil.Audio.Synth;

/// <summary>Sung and hummed tones: an oscillator that glides.</summary>
public static class Tone
{
    /// <param name="pitch">The pitch in Hz over the sound's length.</param>
    /// <param name="overtones">Strength of each overtone relative to the one below it: 0 is a sine, 0.7 a reed.</param>
    public static Span<float> Glide(double seconds, Shape pitch, Shape loudness, double overtones = 0)
    {
        var sound = Tape.Take(Units.Samples(seconds));
        var phase = 0.0;
        for (var i = 0; i < sound.Length; i++)
        {
            var x = i / (double)sound.Length;
            var hz = pitch(x);
            phase += 2 * Math.PI * hz / Units.RATE;
            double sum = 0, gain = 1;
            for (var n = 1; gain > 0.01 && n * hz < 12000; n++, gain *= overtones) sum += gain * Math.Sin(n * phase);
            sound[i] = (float)(sum * loudness(x));
        }
        return Units.Normalise(sound);
    }

    public static Shape Slide(double fromHz, double toHz) => x => fromHz * Math.Pow(toHz / fromHz, x);

    /// <summary>Passes a tone through the resonances of a mouth, a box or a bottle.</summary>
    public static Span<float> Through(ReadOnlySpan<float> tone, double q, params Shape[] resonances)
    {
        var filters = new Filter[resonances.Length];
        var sound = Tape.Take(tone.Length);
        for (var i = 0; i < tone.Length; i++)
        {
            for (var f = 0; f < filters.Length; f++)
            {
                if (i % 32 == 0) filters[f].Tune(resonances[f](i / (double)tone.Length), q);
                filters[f].Next(tone[i]);
                sound[i] += (float)filters[f].Band / (f + 1);
            }
        }
        return Units.Normalise(sound);
    }
}
