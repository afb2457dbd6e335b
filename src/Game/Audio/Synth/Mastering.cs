namespace Starveil.Audio.Synth;

/// <summary>The last steps of every sound: no offset, the right loudness, no clipping.</summary>
public static class Mastering
{
    private const double Ceiling = -1.5;

    /// <summary>Brings a sound to a loudness (see <see cref="Loudness"/>) and keeps its peaks below the ceiling.</summary>
    public static Stereo Finish(Stereo sound, double loudness, bool loops)
    {
        RemoveRumble(sound.Left, loops);
        RemoveRumble(sound.Right, loops);
        if (loops) BeginAtZero(sound);
        else sound = Trim(sound);
        sound.Scale(Units.Gain(loudness - (loops ? Loudness.Average(sound) : Loudness.Loudest(sound))));
        Limit(sound, loops);
        return sound;
    }

    private static void RemoveRumble(float[] channel, bool loops)
    {
        var filter = new Filter(28);
        // What the filter remembers at the end of a loop belongs to its start.
        if (loops)
        {
            foreach (var sample in channel.AsSpan(Math.Max(0, channel.Length - Units.Samples(1)))) filter.Next(sample);
        }
        for (var i = 0; i < channel.Length; i++)
        {
            filter.Next(channel[i]);
            channel[i] = (float)filter.High;
        }
    }

    /// <summary>Turns a loop by a few milliseconds to a point where it crosses zero, so that it does not click when it is started.</summary>
    private static void BeginAtZero(Stereo sound)
    {
        var reach = Units.Samples(0.008);
        var turn = Enumerable.Range(1, reach).MinBy(i => Math.Abs(sound.Left[^i]) + Math.Abs(sound.Right[^i]));
        Turn(sound.Left, turn);
        Turn(sound.Right, turn);
    }

    private static void Turn(float[] loop, int by)
    {
        var end = loop[^by..];
        Array.Copy(loop, 0, loop, by, loop.Length - by);
        end.CopyTo(loop, 0);
    }

    /// <summary>Cuts off what is too quiet to be heard and lets the rest end in silence.</summary>
    private static Stereo Trim(Stereo sound)
    {
        var floor = sound.Peak * Units.Gain(-52);
        var end = sound.Length;
        while (end > 1 && Math.Abs(sound.Left[end - 1]) < floor && Math.Abs(sound.Right[end - 1]) < floor) end--;
        return sound.Cut(end).FadeOut(Math.Min(end, Units.Samples(0.03)));
    }

    /// <summary>Turns down ahead of each peak and back up after it, within a few milliseconds.</summary>
    private static void Limit(Stereo sound, bool loops)
    {
        var ceiling = (float)Units.Gain(Ceiling);
        if (sound.Peak <= ceiling) return;

        const int reach = 128;
        var length = sound.Length;
        var wanted = new float[length];
        Array.Fill(wanted, 1);
        for (var i = 0; i < length; i++)
        {
            var peak = MathF.Max(MathF.Abs(sound.Left[i]), MathF.Abs(sound.Right[i]));
            if (peak <= ceiling) continue;
            for (var j = i - reach; j <= i + reach; j++) wanted[Index(j)] = MathF.Min(wanted[Index(j)], ceiling / peak);
        }

        // The average over the reach takes the steps out of what is wanted, and never lies above it at a peak.
        var sum = 0.0;
        for (var j = -reach; j <= reach; j++) sum += wanted[Index(j)];
        for (var i = 0; i < length; i++)
        {
            var gain = (float)(sum / (2 * reach + 1));
            sound.Left[i] *= gain;
            sound.Right[i] *= gain;
            sum += wanted[Index(i + 1 + reach)] - wanted[Index(i - reach)];
        }

        int Index(int i) => loops ? (i + length) % length : Math.Clamp(i, 0, length - 1);
    }
}
