using Starveil.Audio.Synth;

namespace Starveil.Audio;

/// <summary>
/// A sound that the game can ask the <see cref="AudioManager"/> for. It is played as soon as it has been rendered, and silent until then.
/// </summary>
public abstract class SoundClip(string name, int variants = 1, int steps = 1)
{
    public string Name => name;

    /// <summary>Versions that take turns, so that what is often heard does not tire.</summary>
    public int Variants => variants;

    /// <summary>The number of pitches that the sound climbs through while it is repeated. After a pause, it starts at the first one again.</summary>
    public int Steps => steps;

    public abstract Stereo Render(int step, int variant);
}
