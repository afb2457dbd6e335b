namespace Starveil.Audio.Synth;

/// <summary>
/// Where sounds are made before they go into a <see cref="Mix"/>. It is used again as soon as one has been added, because thousands of notes
/// would otherwise keep the garbage collector at work, and with it the game. So nobody holds on to a sound while adding another.
/// </summary>
internal static class Tape
{
    private const int Length = 1 << 20;

    [ThreadStatic] private static float[]? s_Samples;
    [ThreadStatic] private static int s_Used;

    /// <summary>Silence to draw on.</summary>
    public static Span<float> Take(int length)
    {
        // What has been taken from the old tape stays on it.
        if (s_Samples == null || s_Used + length > s_Samples.Length) (s_Samples, s_Used) = (new float[Math.Max(length, Length)], 0);
        var sound = s_Samples.AsSpan(s_Used, length);
        s_Used += length;
        sound.Clear();
        return sound;
    }

    public static void Rewind() => s_Used = 0;
}
