/*
 * Collects the layers of one effect: each drawing method makes sounds with the synth and adds them
 * to Mix at a start time, gain and pan. Calls add up and never replace each other. The noisy and
 * scattered methods and Glow draw from the one shared Random, so adding, removing or reordering
 * such calls changes the random values of those after them, even with the same seed.
 */
using Starveil.Audio.Synth;

namespace Starveil.Audio;

/// <summary>What an effect is drawn with. Times and lengths are in seconds, a gain of 1 is the loudest voice.</summary>
public sealed class Sketch(int step, int variant, Random chance, double loop)
{
    public int Step => step;
    public int Variant => variant;
    public Random Chance => chance;
    public Mix Mix { get; } = new(loop);

    public void Strike(Timbre timbre, double hz, double at = 0, double gain = 1, double hardness = 0.5, double ring = 1, double pan = 0) =>
        Mix.Add(at, timbre.Strike(hz, hardness, ring), gain, pan);

    public void Strike(Timbre timbre, string note, double at = 0, double gain = 1, double hardness = 0.5, double ring = 1, double pan = 0) =>
        Strike(timbre, Pitch.Hz(note), at, gain, hardness, ring, pan);

    /// <summary>Notes one after another, from left to right, the last one the loudest.</summary>
    public void Run(Timbre timbre, string notes, double interval, double at = 0, double gain = 1, double hardness = 0.5, double ring = 1)
    {
        // Splits at single spaces, so a doubled space would yield an empty name and hand it to
        // Pitch.
        var names = notes.Split(' ');
        for (var i = 0; i < names.Length; i++)
        {
            // Counting from 1 lets the last note reach the full gain. Four notes get 0.7, 0.8, 0.9
            // and 1 times the gain, at pans of -0.15, 0, 0.15 and 0.3; a lone note is loudest and
            // sits at 0.3.
            var x = (i + 1.0) / names.Length;
            Strike(timbre, names[i], at + i * interval, gain * (0.6 + 0.4 * x), hardness, ring, (x - 0.5) * 0.6);
        }
    }

    /// <summary>Many small strikes, thinning out: splinters, coins, pebbles.</summary>
    public void Scatter(Timbre timbre, int count, double lowHz, double highHz, double seconds, double at = 0, double gain = 0.2, double ring = 0.6)
    {
        for (var i = 0; i < count; i++)
        {
            // Each strike falls at random within its own slot, so there are no long holes. The
            // power then crowds them towards the start: halfway, 0.5, becomes about 0.38.
            var x = Math.Pow((i + chance.NextDouble()) / count, 1.4);
            // Even in pitch rather than in hertz: from 1000 to 4000, a draw of 0.5 gives 2000.
            // Both limits must be above zero.
            var hz = lowHz * Math.Pow(highHz / lowHz, chance.NextDouble());
            var strength = gain * (1 - 0.75 * x) * (0.4 + 0.6 * chance.NextDouble());
            Strike(timbre, hz, at + x * seconds, strength, 0.6, ring, chance.NextDouble() * 1.4 - 0.7);
        }
    }

    /// <summary>High notes of the game's scale at random: glints.</summary>
    public void Glints(int count, double seconds, double at = 0, double gain = 0.15, int lowest = 5)
    {
        for (var i = 0; i < count; i++)
        {
            // One of six neighbouring scale steps. Using just 0.6 of each time slot keeps at least
            // 0.4 of a slot between two glints.
            Strike(Timbre.MusicBox, Pitch.Step(lowest + chance.Next(6)), at + (i + 0.6 * chance.NextDouble()) / count * seconds,
                gain * (1 - 0.7 * i / count), 0.3, 0.45, chance.NextDouble() * 1.6 - 0.8);
        }
    }

    /// <summary>The dull part of a blow: a low tone that drops at once.</summary>
    public void Thud(double hz, double seconds, double at = 0, double gain = 1, double pan = 0) =>
        Mix.Add(at, Tone.Glide(seconds, x => hz * (0.45 + 0.75 * Math.Exp(-9 * x)), Shapes.Fade(5)), gain, pan);

    public void Wind(
        double seconds, double fromHz, double toHz, double at = 0, double gain = 0.5, double peak = 0.5, double q = 0.9, double pan = 0) =>
        Mix.Add(at, Air.Sweep(chance, seconds, fromHz, toHz, Shapes.Swell(peak), q), gain, pan);

    /// <summary>A short burst of noise: the contact, the tear, the spray.</summary>
    public void Burst(double seconds, double fromHz, double toHz, double at = 0, double gain = 0.5, double speed = 5, double pan = 0) =>
        Mix.Add(at, Air.Sweep(chance, seconds, fromHz, toHz, Shapes.Fade(speed), 0.7), gain, pan);

    public void Rustle(
        double seconds, double hz, double creases, double at = 0, double gain = 0.6, double crease = 0.012, double peak = 0.3, double pan = 0) =>
        Mix.Add(at, Air.Crackle(chance, seconds, hz, creases, crease, Shapes.Swell(peak)), gain, pan);

    /// <summary>A tone that glides: hums, voices, creaking.</summary>
    public void Hum(
        double seconds, double fromHz, double toHz, double at = 0, double gain = 0.5, double overtones = 0, double peak = 0.3, double pan = 0) =>
        Mix.Add(at, Tone.Glide(seconds, Tone.Slide(fromHz, toHz), Shapes.Swell(peak), overtones), gain, pan);

    public void Harp(string notes, double interval, double at = 0, double gain = 0.6, double rings = 1.2)
    {
        var names = notes.Split(' ');
        for (var i = 0; i < names.Length; i++)
        {
            var sound = Pluck.String(Pitch.Hz(names[i]), rings, 0.45);
            // Rises from left to right but stops short of the full gain: four notes get 0.6, 0.7,
            // 0.8 and 0.9 of it, at pans from -0.4 to 0.2.
            Mix.Add(at + i * interval, sound, gain * (0.6 + 0.4 * i / names.Length), i * 0.8 / names.Length - 0.4);
        }
    }

    public void Piano(string notes, double at = 0, double gain = 0.7, double seconds = 1.5, double roll = 0.012)
    {
        foreach (var (i, name) in notes.Split(' ').Index())
        {
            // Notes start 0.012 seconds apart by default, a slight roll from the first name to the
            // last. Gain is per note, so fuller chords come out louder.
            Mix.Add(at + i * roll, FeltPiano.Note(Pitch.Hz(name), seconds, 0.6), gain, i * 0.1 - 0.1);
        }
    }

    public void Glow(string notes, double seconds, double at = 0, double gain = 0.3)
    {
        foreach (var (i, name) in notes.Split(' ').Index())
        {
            // All notes start together and alternate between left and right, which keeps close
            // tones apart.
            Mix.Add(at, Pad.Glasses(chance, Pitch.Hz(name), seconds), gain, i % 2 == 0 ? -0.4 : 0.4);
        }
    }
}
