namespace Starveil.Audio.Synth;

/// <summary>A plucked string: a wave that runs round a loop of one period and loses its edges.</summary>
public static class Pluck
{
    /// <param name="seconds">How long the string rings; it is damped softly at the end.</param>
    /// <param name="softness">0 is a plectrum, 1 the flat of a thumb.</param>
    public static Span<float> String(double hz, double seconds, double softness = 0.5)
    {
        var step = 2 * Math.PI * hz / Units.RATE;
        var overtones = (26 - 16 * softness) * Math.Pow(hz / 100, 0.3);
        var kept = Math.Exp(-2 * Math.PI * hz * overtones / Units.RATE);

        // The loop's filter delays the wave, so the loop itself is cut shorter and the rest is made by an all-pass.
        var filterDelay = Math.Atan2(kept * Math.Sin(step), 1 - kept * Math.Cos(step)) / step;
        var exact = Units.RATE / hz - filterDelay;
        var length = (int)(exact - 0.3);
        var rest = exact - length;
        var allPass = Math.Sin((1 - rest) * step / 2) / Math.Sin((1 + rest) * step / 2);
        var loss = Math.Pow(0.001, 1 / (hz * 6 * Math.Sqrt(220 / hz))) * Math.Sqrt(1 - 2 * kept * Math.Cos(step) + kept * kept) / (1 - kept);
        loss = Math.Min(loss, 0.99999);

        var loop = Excite(length, softness);
        var sound = Tape.Take(Units.Samples(seconds));
        double last = 0, passIn = 0, passOut = 0;
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            var wave = loop[at];
            last += (1 - kept) * (wave - last);
            var filtered = last * loss;
            passOut = allPass * filtered + passIn - allPass * passOut;
            passIn = filtered;
            loop[at] = passOut;
            sound[i] = (float)wave;
            if (++at == length) at = 0;
        }
        return Units.Normalise(Units.Soften(sound, 60 + 200 * softness, 0.12 * Units.RATE));
    }

    /// <summary>The string as the finger leaves it: drawn out to a corner, without an average offset.</summary>
    private static double[] Excite(int length, double softness)
    {
        var corner = length * (0.12 + 0.25 * softness);
        var sharp = new double[length];
        for (var i = 0; i < length; i++) sharp[i] = i < corner ? i / corner : (length - i) / (length - corner);

        // The finger's width rounds the corner.
        var (width, average) = ((int)(length * softness * 0.12), sharp.Average());
        var loop = new double[length];
        for (var i = 0; i < length; i++)
        {
            for (var near = i - width; near <= i + width; near++) loop[i] += sharp[(near + length) % length];
            loop[i] = loop[i] / (2 * width + 1) - average;
        }
        return loop;
    }
}
