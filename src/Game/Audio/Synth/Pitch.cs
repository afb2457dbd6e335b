namespace Starveil.Audio.Synth;

/// <summary>Note names and the game's scale.</summary>
public static class Pitch
{
    private static readonly int[] FromC = [9, 11, 0, 2, 4, 5, 7];

    // E flat, F, G, B flat, C: these five agree with one another and with every chord of both tracks.
    private static readonly int[] Scale = [0, 2, 4, 7, 9];

    /// <summary>Number of a note such as "Eb5", in semitones; A4 is 69.</summary>
    public static int Number(string name)
    {
        var number = 12 * (name[^1] - '0' + 1) + FromC[name[0] - 'A'];
        return number + name.Count(c => c == '#') - name[1..].Count(c => c == 'b');
    }

    public static double Hz(double number) => 440 * Math.Pow(2, (number - 69) / 12);

    public static double Hz(string name) => Hz(Number(name));

    /// <summary>A step of the game's five-note scale; 0 is E flat 5, above the voices of the music.</summary>
    public static double Step(int step)
    {
        var octave = (int)Math.Floor(step / 5.0);
        return Hz(75 + 12 * octave + Scale[step - 5 * octave]);
    }
}
