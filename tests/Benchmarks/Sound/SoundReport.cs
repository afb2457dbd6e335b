using System.Diagnostics;
using Starveil.Audio;
using Starveil.Audio.Music;
using Starveil.Audio.Synth;

namespace Starveil.Benchmarks;

/// <summary>
/// A tool for designing sounds: renders all of them, writes a table of measurements in which those out of range are marked, and draws them. To listen
/// to the sounds, start the game once and open the folder "sounds" in its data folder.
/// </summary>
internal static class SoundReport
{
    private const int ClipsOnAPicture = 24;

    public static void Run(string folder)
    {
        Directory.CreateDirectory(folder);
        using var table = new StreamWriter(Path.Combine(folder, "measures.txt"));
        table.WriteLine($"{"",-36}{"cpu ms",8}{"seconds",8}{"peak",8}{"loudness",9}{"attack",8}{"harsh",8}{"seam",8}");

        var total = Stopwatch.StartNew();
        var effects = new List<(string, Stereo)>();
        foreach (var effect in SoundBook.Effects.Concat(SoundBook.BoardEffects))
        {
            for (var i = 0; i < effect.Steps * effect.Variants; i++)
            {
                var sound = Measure(table, effect, i, effect.Loudness, effect.Loops);
                if (i == 0) effects.Add((effect.Name, sound));
            }
        }
        Console.WriteLine($"Effects: {total.Elapsed.TotalSeconds:F1} s");
        foreach (var (number, clips) in effects.Chunk(ClipsOnAPicture).Index())
        {
            SoundPicture.Save(Path.Combine(folder, $"effects-{number + 1}.png"), clips, columns: 6, width: 250, seconds: 1.5);
        }

        foreach (var song in SoundBook.Songs)
        {
            total.Restart();
            var sound = Measure(table, song, 0, Song.LOUDNESS, loops: true);
            Console.WriteLine($"{song.Name}: {total.Elapsed.TotalSeconds:F1} s");
            const int seconds = 40;
            var rows = sound.Left.Chunk(seconds * Units.RATE)
                .Zip(sound.Right.Chunk(seconds * Units.RATE), (left, right) => (song.Name, new Stereo(left, right)));
            SoundPicture.Save(Path.Combine(folder, $"music-{song.Name}.png"), [.. rows], columns: 1, width: 1500, seconds);
        }
    }

    private static Stereo Measure(TextWriter table, SoundClip clip, int recording, double loudness, bool loops)
    {
        var time = Stopwatch.StartNew();
        var sound = clip.Render(recording / clip.Variants, recording % clip.Variants);
        var milliseconds = time.Elapsed.TotalMilliseconds;

        var (peak, loud) = (Units.Decibels(sound.Peak), loops ? Loudness.Average(sound) : Loudness.Loudest(sound));
        var (attack, harsh, seam) = (Attack(sound), Harshness(sound), loops ? Seam(sound) : 0);
        var faults = new List<string>();
        if (peak > -1) faults.Add("clips");
        if (Math.Abs(loud - loudness) > 1.5) faults.Add("wrong loudness");
        if (harsh > 0.15) faults.Add("harsh");
        if (seam > 1) faults.Add("clicks at the seam");
        // Sounds that respond to a touch must start at once. Only a swoosh may swell.
        if (clip is Effect { Rank: Rank.DETAIL or Rank.TOUCH, Loops: false } && attack > 10 && !clip.Name.StartsWith("SWOOSH")) faults.Add("late");
        table.WriteLine($"{$"{clip.Name} {recording + 1}",-36}{milliseconds,8:0}{sound.Seconds,8:0.00}"
            + $"{peak,8:0.0}{loud,9:0.0}{attack,8}{harsh,8:0.00}{seam,8:0.00}  {string.Join(", ", faults)}");
        if (faults.Count > 0) Console.WriteLine($"{clip.Name}: {string.Join(", ", faults)}");
        return sound;
    }

    /// <summary>Milliseconds until it is half as loud as its loudest moment in the first tenth of a second.</summary>
    private static int Attack(Stereo sound)
    {
        var start = sound.Left.Zip(sound.Right, (left, right) => (double)left * left + right * right).Take(Units.Samples(0.1));
        double[] levels = [.. start.Chunk(Units.Samples(0.001)).Select(chunk => Math.Sqrt(chunk.Average()))];
        return Array.FindIndex(levels, level => level >= levels.Max() / 2);
    }

    /// <summary>Longest time in seconds for which the band from 2 to 5 kHz is both loud and louder than all below it.</summary>
    private static double Harshness(Stereo sound)
    {
        var (below, from, to) = (new Filter(2000), new Filter(2000), new Filter(5000));
        double harsh = 0, rest = 0, longest = 0, lasting = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var sample = (sound.Left[i] + sound.Right[i]) / 2;
            below.Next(sample);
            from.Next(sample);
            to.Next(from.High);
            harsh += (to.Low * to.Low - harsh) / 1000;
            rest += (below.Low * below.Low - rest) / 1000;
            lasting = harsh > rest && harsh > 1e-4 ? lasting + 1 : 0;
            longest = Math.Max(longest, lasting);
        }
        return longest / Units.RATE;
    }

    /// <summary>The jump from the last sample to the first, against the steepest step inside.</summary>
    private static double Seam(Stereo sound)
    {
        var steepest = 1e-6f;
        for (var i = 1; i < sound.Length; i++) steepest = Math.Max(steepest, Math.Abs(sound.Left[i] - sound.Left[i - 1]));
        return Math.Abs(sound.Left[0] - sound.Left[^1]) / steepest;
    }
}
