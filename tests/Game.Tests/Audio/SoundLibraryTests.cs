/*
 * Exercises SoundLibrary on a real temporary folder, which is new for each test because xUnit
 * creates the class anew and Dispose deletes it. Numbered encodes step and variant in the length
 * of its sound and NumberOf reads them back, so a test can tell which recording Next chose.
 * Prepare builds a new library over the same folder, so whatever a second call need not render
 * again comes from the files.
 */
using Starveil.Audio.Synth;

namespace Starveil.Game.Tests.Audio;

public sealed class SoundLibraryTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-sounds-").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    /// <summary>Each recording is as long as its number says, in tenths of a second.</summary>
    private sealed class Numbered(string name, int variants = 1, int steps = 1) : SoundClip(name, variants, steps)
    {
        public int Renders { get; private set; }

        public override Stereo Render(int step, int variant)
        {
            Renders++;
            // Step 2 with variant 1 gives 20 + 1 + 1 = 22 tenths, or 2.2 seconds, which NumberOf
            // turns back into 21. The added 1 keeps number 0 from being an empty sound.
            var sound = new Stereo(Units.Samples((10 * step + variant + 1) / 10.0));
            Array.Fill(sound.Left, 0.5f);
            return sound;
        }
    }

    private sealed class Music() : SoundClip("music")
    {
        public override Stereo Render(int step, int variant)
        {
            var sound = new Stereo(Units.Samples(30));
            // The channels differ in sign and period, so swapped channels or a wrong offset show
            // in the comparison.
            for (var i = 0; i < sound.Length; i++) (sound.Left[i], sound.Right[i]) = (i % 1000 / 1000f, i % 777 / -777f);
            return sound;
        }
    }

    private static int NumberOf(ISamples? samples) => (int)Math.Round(samples!.Seconds * 10) - 1;

    private SoundLibrary Prepare(params SoundClip[] clips)
    {
        var library = new SoundLibrary(m_Folder);
        library.Prepare(clips);
        return library;
    }

    [Fact]
    public void SoundsAreRenderedOnceAndAgainWhenTheirFileIsDamaged()
    {
        var clip = new Numbered("harp", variants: 3);
        Assert.Null(new SoundLibrary(m_Folder).Next(clip, 0));
        Prepare(clip);
        Prepare(clip);
        Assert.Equal(3, clip.Renders);

        var files = Directory.GetFiles(m_Folder, "*.wav", SearchOption.AllDirectories).Order().ToArray();
        Assert.Equal(3, files.Length);
        var flipped = File.ReadAllBytes(files[0]);
        // One changed bit leaves the file length as it was, so the damage can be noticed from the
        // content only.
        flipped[^100] ^= 1;
        File.WriteAllBytes(files[0], flipped);
        File.WriteAllBytes(files[1], [1, 2, 3]);
        var library = Prepare(clip);
        // Three renders from before, plus one for each of the two damaged files.
        Assert.Equal(5, clip.Renders);
        // The variants take turns, and the fourth request begins again with the first.
        Assert.Equal([0, 1, 2, 0], Enumerable.Range(0, 4).Select(time => NumberOf(library.Next(clip, time))));
        Prepare(clip);
        Assert.Equal(5, clip.Renders);
    }

    [Fact]
    public void ALongSoundIsStreamedFromItsFileUnchanged()
    {
        var music = new Music();
        var (samples, rendered) = (new float[8], music.Render(0, 0).ToSamples());
        var sound = Prepare(music).Next(music, 0)!;
        Assert.IsType<SamplesInFile>(sound);
        Assert.Equal(rendered.Length / 2, sound.Length);
        foreach (var start in (int[])[0, 123_456, sound.Length - 4])
        {
            // Eight floats are four stereo frames, so the last start reads exactly to the end.
            sound.Read(start, samples);
            Assert.Equal(rendered.AsSpan(start * 2, samples.Length).ToArray().Select(sample => sample / 32768f), samples);
        }
    }

    [Fact]
    public void SoundsOfAnotherSynthesiserVersionAreDeleted()
    {
        var clip = new Numbered("harp");
        Prepare(clip);
        var current = Directory.GetDirectories(m_Folder).Single();
        // Under another name the folder counts as that of a different version: its sound is
        // rendered again and the folder is removed.
        Directory.Move(current, current + "0");
        Prepare(clip);
        Assert.Equal(2, clip.Renders);
        Assert.Equal([current], Directory.GetDirectories(m_Folder));
    }

    [Fact]
    public void SoundsPlayEvenIfTheyCannotBeStored()
    {
        var (clip, file) = (new Numbered("harp"), Path.Combine(m_Folder, "file"));
        // A file in the place of the folder makes storing fail, so the sound has to come from
        // memory.
        File.WriteAllText(file, "");
        var library = new SoundLibrary(file);
        library.Prepare([clip]);
        Assert.Equal(0, NumberOf(library.Next(clip, 0)));
    }

    [Fact]
    public void MatchSoundsRiseDuringACascadeAndStartLowAfterAPause()
    {
        var match = new Numbered("match", variants: 2, steps: 3);
        var library = Prepare(match);
        // Two at the same moment share a step, the others follow closely, and the last one comes after a pause.
        double[] times = [5, 5.03, 5.5, 6.1, 6.9, 9];
        // The tens are the step, the units the variant, which alternates throughout. 5.03 stays on
        // step 0, 5.5 and 6.1 climb to 1 and 2, 6.9 remains on the last step, and the gap of 2.1
        // seconds before 9 leads back to step 0.
        Assert.Equal([0, 1, 10, 21, 20, 1], times.Select(time => NumberOf(library.Next(match, time))));
    }
}
