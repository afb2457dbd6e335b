using System.Runtime.CompilerServices;
using Starveil.Audio.Synth;
using static Starveil.Audio.AudioManager;

namespace Starveil.Audio;

/// <summary>Classes of effects. Within a class everything is equally loud.</summary>
public enum Rank { DETAIL, TOUCH, PLAY, REWARD, STRONG }

/// <summary>A short sound: what is struck, blown or rustled, and how loud the result is.</summary>
public sealed class Effect : SoundClip
{
    private readonly Action<Sketch> m_Draw;
    private readonly double m_Loop;
    private readonly double m_Lasts;

    /// <param name="loop">Seconds of a seamless loop; 0 for a sound that ends by itself.</param>
    /// <param name="lasts">Exact length in seconds, where the game counts on it; 0 to end when silent.</param>
    public Effect(
        Rank rank, Action<Sketch> draw, int variants = 1, int steps = 1, double loop = 0, double lasts = 0, [CallerMemberName] string name = "")
        : base(name, variants, steps)
    {
        Rank = rank;
        m_Draw = draw;
        m_Loop = loop;
        m_Lasts = lasts;
    }

    /// <summary>An effect that the game plays by its id.</summary>
    public Effect(SoundEffectId id, Rank rank, Action<Sketch> draw, int variants = 1, int steps = 1, double loop = 0, double lasts = 0)
        : this(rank, draw, variants, steps, loop, lasts, id.ToString()) => Id = id;

    public SoundEffectId Id { get; }
    public Rank Rank { get; }
    public bool Loops => m_Loop > 0;

    /// <summary>In decibels; see <see cref="Synth.Loudness"/>.</summary>
    public double Loudness => Rank switch
    {
        Rank.DETAIL => -24,
        Rank.TOUCH => -21,
        Rank.PLAY => -18,
        Rank.REWARD => -17,
        _ => -15,
    };

    /// <summary>How much of the room is heard: fingers are close, rewards fill the hall.</summary>
    private double Room => Rank switch
    {
        Rank.DETAIL => 0.06,
        Rank.TOUCH => 0.05,
        Rank.PLAY => 0.10,
        Rank.REWARD => 0.20,
        _ => 0.14,
    };

    public override Stereo Render(int step, int variant)
    {
        // The seed comes from the name, so that a sound stays the same while others change.
        var seed = Name.Aggregate(17, (sum, letter) => unchecked(sum * 31 + letter)) + step * Variants + variant;
        var sketch = new Sketch(step, variant, new Random(seed), m_Loop);
        m_Draw(sketch);
        var dry = sketch.Mix.Dry();
        var sound = new Stereo(dry.Length + (Loops ? 0 : Units.Samples(0.7)));
        sound.Add(dry);
        new Reverb(0.8, 0.6, 0.5).Answer(dry, sound, Room, Loops);
        sound = Mastering.Finish(sound, Loudness, Loops);
        return m_Lasts > 0 ? Stretch(sound, Units.Samples(m_Lasts)) : sound;
    }

    private static Stereo Stretch(Stereo sound, int length)
    {
        var exact = new Stereo(length);
        exact.Add(sound);
        exact.FadeOut(Units.Samples(0.2));
        return exact;
    }
}
