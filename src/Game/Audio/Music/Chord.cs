using Starveil.Audio.Synth;

namespace Starveil.Audio.Music;

/// <summary>A chord by its name, such as "Gm7/D": its tones as semitones above C, and its bass.</summary>
public sealed record Chord(int[] Tones, int Bass)
{
    public static Chord Parse(string name)
    {
        var parts = name.Split('/');
        var letters = parts[0].Length > 1 && parts[0][1] is 'b' or '#' ? 2 : 1;
        var root = ToneOf(parts[0][..letters]);
        return new([.. Kind(parts[0][letters..]).Select(tone => (root + tone) % 12)], parts.Length > 1 ? ToneOf(parts[1]) : root);
    }

    /// <summary>The bass note: the octave that lies nearest to the last one, so that the line walks.</summary>
    public int LeadBass(int last) => Enumerable.Range(36, 18).Where(note => note % 12 == Bass).MinBy(note => Math.Abs(note - last));

    /// <summary>
    /// Four upper voices that move as little as they can from the last chord, without gaps, clusters or voices that
    /// run in parallel fifths or octaves with the bass.
    /// </summary>
    public int[] Lead(int[] last, int lastBass, int bass, int low, int high)
    {
        int[] notes = [.. Enumerable.Range(low, high - low + 1).Where(note => Tones.Contains(note % 12))];
        int[] best = [];
        var least = double.MaxValue;
        foreach (var voices in ChooseFour(notes))
        {
            var cost = Cost(voices, last, lastBass, bass);
            if (cost < least) (best, least) = (voices, cost);
        }
        return best;
    }

    private static IEnumerable<int[]> ChooseFour(int[] notes) =>
        from a in Enumerable.Range(0, notes.Length)
        from b in Enumerable.Range(a + 1, notes.Length - a - 1)
        from c in Enumerable.Range(b + 1, notes.Length - b - 1)
        from d in Enumerable.Range(c + 1, notes.Length - c - 1)
        select new[] { notes[a], notes[b], notes[c], notes[d] };

    private double Cost(int[] voices, int[] last, int lastBass, int bass)
    {
        const double home = 60;
        var cost = 8.0 * Tones.Count(tone => tone != bass % 12 && !voices.Any(voice => voice % 12 == tone)) + Math.Abs(voices.Average() - home);
        for (var i = 0; i < 4; i++)
        {
            cost += Math.Abs(voices[i] - last[i]);
            var gap = i > 0 ? voices[i] - voices[i - 1] : 4;
            cost += gap == 1 ? 6 : Math.Max(gap - 7, 0);
            var interval = (voices[i] - bass) % 12;
            if (interval is 0 or 7 && interval == (last[i] - lastBass) % 12 && voices[i] != last[i]) cost += 5;
        }
        return cost;
    }

    private static int[] Kind(string name) => name switch
    {
        "" => [0, 4, 7],
        "m" => [0, 3, 7],
        "6" => [0, 4, 7, 9],
        "7" => [0, 4, 7, 10],
        "maj7" => [0, 4, 7, 11],
        "add9" => [0, 2, 4, 7],
        "m6" => [0, 3, 7, 9],
        "m7" => [0, 3, 7, 10],
        "mmaj7" => [0, 3, 7, 11],
        "m7b5" => [0, 3, 6, 10],
        "sus" => [0, 5, 7],
        "7sus" => [0, 5, 7, 10],
        _ => throw new FormatException($"\"{name}\" is not a kind of chord."),
    };

    private static int ToneOf(string name) => Pitch.Number(name + "4") % 12;
}
