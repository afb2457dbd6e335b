using System.Globalization;
using Starveil.Audio.Synth;

namespace Starveil.Audio.Music;

/// <summary>One note of the score. Times are in beats from the start of the section.</summary>
public readonly record struct Note(Voice Voice, double Beat, double Length, int Number, double Touch);

/// <summary>
/// A passage written as text. Bars are divided by "|". "Bb4" is a note of one beat, "Bb4:2" of two; "r" rests, "-"
/// holds the note before. Chords are written the same way and share a bar equally where no length is given.
/// </summary>
public sealed class Section(int beatsPerBar, string harmony)
{
    private const int Low = 51, High = 68;

    private readonly List<(double Beat, double Length, int Bass, int[] Voices)> m_Chords = [.. Lead(beatsPerBar, harmony)];

    public List<Note> Notes { get; } = [];
    public double Beats => m_Chords[^1].Beat + m_Chords[^1].Length;

    /// <summary>A written line.</summary>
    public Section Line(Voice voice, string line, double touch = 0.6)
    {
        foreach (var (beat, length, name) in Read(beatsPerBar, line, 1))
        {
            if (name == "-") Notes[^1] = Notes[^1] with { Length = Notes[^1].Length + length };
            else if (name != "r") Notes.Add(new(voice, beat, length, Pitch.Number(name), touch * (beat % beatsPerBar == 0 ? 1.05 : 0.95)));
        }
        return this;
    }

    /// <summary>
    /// A figure over the harmony, the same in every bar: 0 is the bass, 1 to 4 the voices above it, 5 to 8 these an
    /// octave higher, a dot leaves time. Notes ring until the chord changes, or for <paramref name="hold"/> beats.
    /// </summary>
    public Section Figure(Voice voice, string figure, double touch = 0.4, double hold = 0)
    {
        var steps = figure.Split(' ');
        for (var i = 0; i < Beats / beatsPerBar * steps.Length; i++)
        {
            if (steps[i % steps.Length] == ".") continue;
            var beat = i * beatsPerBar / (double)steps.Length;
            var chord = m_Chords.Last(c => c.Beat <= beat + 0.001);
            var step = int.Parse(steps[i % steps.Length], CultureInfo.InvariantCulture);
            var number = step == 0 ? chord.Bass : chord.Voices[(step - 1) % 4] + (step > 4 ? 12 : 0);
            var length = hold > 0 ? hold : chord.Beat + chord.Length - beat;
            Notes.Add(new(voice, beat, length, number, touch * (i % steps.Length == 0 ? 1.1 : 0.92)));
        }
        return this;
    }

    /// <summary>Held chords, <paramref name="shift"/> semitones higher. A voice that keeps its note is not struck again.</summary>
    public Section Hold(Voice voice, double touch = 0.4, int shift = 0)
    {
        for (var part = 0; part < 4; part++)
        {
            for (var i = 0; i < m_Chords.Count; i++)
            {
                var (beat, length, number) = (m_Chords[i].Beat, m_Chords[i].Length, m_Chords[i].Voices[part]);
                for (; i + 1 < m_Chords.Count && m_Chords[i + 1].Voices[part] == number; i++) length += m_Chords[i + 1].Length;
                Notes.Add(new(voice, beat, length, number + shift, touch));
            }
        }
        return this;
    }

    /// <summary>Strokes without pitch, the same in every bar: "x" is one, "o" a light one.</summary>
    public Section Strokes(Voice voice, string strokes, double touch = 0.5)
    {
        var steps = strokes.Split(' ');
        for (var i = 0; i < Beats / beatsPerBar * steps.Length; i++)
        {
            var strength = steps[i % steps.Length] switch { "x" => 1, "o" => 0.55, _ => 0 };
            if (strength > 0) Notes.Add(new(voice, i * beatsPerBar / (double)steps.Length, 0.1, 60 + i % 2, touch * strength));
        }
        return this;
    }

    /// <summary>Grows or fades over the whole passage.</summary>
    public Section Swell(double from, double to)
    {
        for (var i = 0; i < Notes.Count; i++)
        {
            Notes[i] = Notes[i] with { Touch = Notes[i].Touch * (from + (to - from) * Notes[i].Beat / Beats) };
        }
        return this;
    }

    private static IEnumerable<(double, double, int, int[])> Lead(int beatsPerBar, string harmony)
    {
        var (bass, voices) = (51, new[] { 55, 58, 63, 67 });
        foreach (var (beat, length, name) in Read(beatsPerBar, harmony, 0))
        {
            var chord = Chord.Parse(name);
            var next = chord.LeadBass(bass);
            voices = chord.Lead(voices, bass, next, Low, High);
            bass = next;
            yield return (beat, length, bass, voices);
        }
    }

    /// <summary>Splits text into timed words. A length of 0 shares the bar equally.</summary>
    private static IEnumerable<(double Beat, double Length, string Word)> Read(int beatsPerBar, string text, double defaultLength)
    {
        foreach (var (bar, content) in text.Split('|').Index())
        {
            var words = content.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            var shared = defaultLength > 0 ? defaultLength : beatsPerBar / (double)words.Length;
            var at = 0.0;
            foreach (var word in words)
            {
                var parts = word.Split(':');
                var length = parts.Length > 1 ? double.Parse(parts[1], CultureInfo.InvariantCulture) : shared;
                yield return (bar * beatsPerBar + at, length, parts[0]);
                at += length;
            }
            if (Math.Abs(at - beatsPerBar) > 0.001)
                throw new FormatException($"Bar {bar + 1} has {at} beats instead of {beatsPerBar}: {content.Trim()}");
        }
    }
}
