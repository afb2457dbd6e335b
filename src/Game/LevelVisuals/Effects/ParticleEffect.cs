namespace Starveil.LevelVisuals;

/// <summary>Several kinds of particles that play together: the sources below this body.</summary>
public class ParticleEffect : Body
{
    /// <summary>Seconds for which it sends out particles.</summary>
    public float Duration => throw new NotImplementedException();

    /// <summary>Sends out particles, or has some in the air.</summary>
    public bool IsPlaying => throw new NotImplementedException();

    /// <summary>Plays from the start; through its <see cref="ParticlesQualityHandler"/> when it has one.</summary>
    public void Play() => throw new NotImplementedException();

    /// <param name="clear">Also takes away what is in the air.</param>
    public void Stop(bool clear = false) => throw new NotImplementedException();
}
