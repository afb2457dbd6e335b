using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Starveil.Audio;

/// <summary>
/// Holds the sounds ready to be played. They are computed once for a computer and kept as files; until its turn has come, a sound is silent.
/// </summary>
public sealed partial class SoundLibrary(string folder) : IDisposable
{
    // The matches of a cascade follow each other within 1.2 seconds, measured over hundreds of games; those of one moment share a step.
    private const double SameMoment = 0.1, LongestPause = 1.25;

    private readonly SoundStore m_Store = new(folder);
    private readonly ConcurrentDictionary<SoundClip, ISamples[]> m_Recordings = [];
    private readonly Dictionary<SoundClip, Turn> m_Turns = [];
    private volatile bool m_IsClosed;

    /// <summary>Gets sounds ready one after another, while the game has the first claim on the processors.</summary>
    public void PrepareInBackground(IEnumerable<SoundClip> clips)
    {
        new Thread(Run) { Name = nameof(SoundLibrary), IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();

        void Run()
        {
            // Linux knows no other priority of a thread. A much lower one would hold up the game whenever the two meet in the garbage collector.
            if (OperatingSystem.IsLinux()) _ = Nice(5);
            Prepare(clips);
        }
    }

    public void Prepare(IEnumerable<SoundClip> clips)
    {
        foreach (var clip in clips)
        {
            try
            {
                var recordings = new ISamples[clip.Steps * clip.Variants];
                for (var i = 0; i < recordings.Length; i++)
                {
                    if (m_IsClosed) return;
                    recordings[i] = LoadOrRender(clip, i / clip.Variants, i % clip.Variants);
                }
                m_Recordings[clip] = recordings;
            }
            catch (Exception cause)
            {
                Log.Error($"[SoundLibrary] {clip.Name} could not be played: {cause}");
            }
        }
    }

    public bool IsReady(SoundClip clip) => m_Recordings.ContainsKey(clip);

    /// <summary>The recording that is to be heard now, at a time of the game; null while there is none.</summary>
    public ISamples? Next(SoundClip clip, double time)
    {
        if (!m_Recordings.TryGetValue(clip, out var recordings)) return null;
        var last = m_Turns.GetValueOrDefault(clip, new Turn(double.NegativeInfinity, 0, -1));
        var variant = (last.Variant + 1) % clip.Variants;
        var turn = (time - last.Time) switch
        {
            > LongestPause => new Turn(time, 0, variant),
            > SameMoment => new Turn(time, Math.Min(last.Step + 1, clip.Steps - 1), variant),
            _ => last with { Variant = variant },
        };
        m_Turns[clip] = turn;
        return recordings[turn.Step * clip.Variants + variant];
    }

    /// <summary>Ends the work in the background after the sound that is in the making.</summary>
    public void Dispose() => m_IsClosed = true;

    private ISamples LoadOrRender(SoundClip clip, int step, int variant)
    {
        var name = clip.Name;
        if (clip.Steps > 1) name += $"-{step + 1}";
        if (clip.Variants > 1) name += $"-{variant + 1}";
        if (m_Store.Load(name) is { } saved) return saved;
        var samples = clip.Render(step, variant).ToSamples();
        m_Store.Save(name, samples);
        return m_Store.Load(name) ?? new SamplesInMemory(samples);
    }

    [LibraryImport("libc", EntryPoint = "nice")]
    private static partial int Nice(int more);

    /// <summary>What was played last of a sound, and when its step began.</summary>
    private readonly record struct Turn(double Time, int Step, int Variant);
}
