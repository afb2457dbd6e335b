namespace Starveil.Audio.Synth;

/// <summary>Long soft sounds that carry the harmony.</summary>
public static class Pad
{
    /// <summary>Samples for which slow movements stand still, which nobody hears.</summary>
    private const int Step = 32;

    /// <summary>A few muted strings playing one note, never quite together.</summary>
    public static Span<float> Strings(Random chance, double hz, double seconds, double brightness = 2.5)
    {
        var sound = Tape.Take(Units.Samples(seconds + 1.2));
        for (var player = 0; player < 3; player++)
        {
            var (detune, drift, phase) = (1 + (player - 1) * 0.0016, chance.NextDouble() * 6, chance.NextDouble());
            for (var start = 0; start < sound.Length; start += Step)
            {
                var speed = hz * detune * (1 + 0.0014 * Math.Sin(start / (double)Units.RATE * (4.2 + player * 0.5) + drift)) / Units.RATE;
                phase = AddSaw(sound.Slice(start, Math.Min(Step, sound.Length - start)), phase, speed);
            }
        }
        var (first, second) = (new Filter(hz * brightness + 250), new Filter(hz * brightness + 250));
        for (var i = 0; i < sound.Length; i++)
        {
            first.Next(sound[i]);
            second.Next(first.Low);
            sound[i] = (float)second.Low;
        }
        return Units.Normalise(Units.Soften(sound, 0.7 * Units.RATE, 1.2 * Units.RATE));
    }

    /// <summary>Wet fingers on the rims of glasses.</summary>
    public static Span<float> Glasses(Random chance, double hz, double seconds)
    {
        var sound = Tape.Take(Units.Samples(seconds + 1.6));
        var (phase, slow) = (chance.NextDouble(), chance.NextDouble() * 6);
        var (angle, speed, swell) = (2 * Math.PI * phase, 0.0, 0.0);
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Step == 0)
            {
                var time = i / (double)Units.RATE;
                speed = 2 * Math.PI * (hz + 0.225 * Math.Cos(2 * Math.PI * 0.9 * time + slow)) / Units.RATE;
                swell = 0.85 + 0.15 * Math.Sin(time * 2.3 + slow);
            }
            angle += speed;
            // The tone with a tenth of its octave and a twentieth of its twelfth.
            var (sin, cos) = Math.SinCos(angle);
            sound[i] = (float)(sin * (1 + 0.10 * 2 * cos + 0.05 * (3 - 4 * sin * sin)) * swell);
        }
        return Units.Normalise(Units.Soften(sound, 0.9 * Units.RATE, 1.6 * Units.RATE));
    }

    /// <summary>A wave that climbs evenly and jumps back. The jump is rounded, or it would fold back as harsh tones.</summary>
    private static double AddSaw(Span<float> sound, double phase, double speed)
    {
        for (var i = 0; i < sound.Length; i++)
        {
            phase += speed;
            if (phase >= 1) phase--;
            var saw = 2 * phase - 1;
            if (phase < speed) saw += Square(1 - phase / speed);
            else if (phase > 1 - speed) saw -= Square(1 - (1 - phase) / speed);
            sound[i] += (float)saw;
        }
        return phase;
    }

    private static double Square(double x) => x * x;
}
