/*
 * Renders sections into one looping clip. Render shifts their notes onto a common count of beats,
 * BarStarts fixes when each bar begins, and Play uses Seconds to turn beats into time. Each voice
 * goes into a dry mix and a room mix; the reverb takes the room mix, and mastering finishes the
 * sound.
 */
using Starveil.Audio.Synth;

namespace Starveil.Audio.Music;

/// <summary>Sections in their order, played as a loop without a seam.</summary>
/// <param name="tempo">Beats per minute.</param>
/// <param name="breath">By how much the last bar of every eight slows down.</param>
public sealed class Song(string name, double tempo, int beatsPerBar, double breath, Section[] sections) : SoundClip(name)
{
    /// <summary>Nine decibels below the effects of play, which must stay legible over it.</summary>
    public const double LOUDNESS = -27;

    public override Stereo Render(int step, int variant)
    {
        var bars = BarStarts();
        var notes = new List<Note>();
        var start = 0.0;
        foreach (var section in sections)
        {
            notes.AddRange(section.Notes.Select(note => note with { Beat = start + note.Beat }));
            start += section.Beats;
        }

        // The last bar start is the end of the song, so both mixes get the exact length of the
        // loop.
        var (dry, room) = (new Mix(bars[^1]), new Mix(bars[^1]));
        foreach (var part in notes.GroupBy(note => note.Voice)) Play(part, bars, dry, room);
        var sound = dry.Dry();
        new Reverb(2.6, 1.25, 0.45).Answer(room.Dry(), sound, 1, loops: true);
        return Mastering.Finish(sound, LOUDNESS, loops: true);
    }

    private void Play(IGrouping<Voice, Note> part, double[] bars, Mix dry, Mix room)
    {
        var voice = part.Key;
        // Nobody plays like a machine.
        var hand = new Random(7);
        // A fixed seed for each voice makes every render alike, and editing one voice leaves the
        // timing of the others unchanged.
        foreach (var note in part)
        {
            var (from, to) = (Seconds(bars, note.Beat), Seconds(bars, note.Beat + note.Length));
            var sound = voice.Play(Pitch.Hz(note.Number), to - from, Math.Min(1, note.Touch));
            // Shifted after the length is taken, so a note comes up to 12 milliseconds late but
            // keeps its duration.
            from += 0.012 * hand.NextDouble();
            var gain = voice.Gain * Math.Pow(note.Touch, 1.3) * (0.94 + 0.12 * hand.NextDouble());
            var pan = Math.Clamp(voice.Pan + (note.Number - 62) / 90.0, -1, 1);
            dry.Add(from, sound, gain, pan);
            room.Add(from, sound, gain * voice.Room, pan);
        }
    }

    private double[] BarStarts()
    {
        var count = (int)Math.Round(sections.Sum(section => section.Beats) / beatsPerBar);
        // One entry more than there are bars: the last holds the end of the final bar.
        var starts = new double[count + 1];
        for (var bar = 0; bar < count; bar++)
        {
            // With a breath of 0.10, three beats at tempo 84 take 2.14 seconds, the seventh bar
            // 2.21 and the eighth 2.36.
            var slower = (bar % 8) switch { 7 => breath, 6 => breath / 3, _ => 0 };
            starts[bar + 1] = starts[bar] + beatsPerBar * 60 / tempo * (1 + slower);
        }
        return starts;
    }

    private double Seconds(double[] bars, double beat)
    {
        // A beat right at the end of the song has no bar of its own, so it is measured from the
        // last one.
        var bar = Math.Min((int)(beat / beatsPerBar), bars.Length - 2);
        return bars[bar] + (beat / beatsPerBar - bar) * (bars[bar + 1] - bars[bar]);
    }
}
