namespace Starveil.Engine;

/// <summary>Something in the scene that sends out particles.</summary>
public interface IParticleSource
{
    Particles Particles { get; }
}

/// <summary>Plays one kind of particles again and again below a parent, each time with a source that has fallen silent.</summary>
public sealed class ParticlePool<T>(SceneObject parent, Func<T> create) where T : SceneObject, IParticleSource
{
    private readonly List<T> m_Sources = [];

    /// <summary>Plays from the start; the caller puts the source where it belongs.</summary>
    public T Play()
    {
        var source = m_Sources.Find(static source => source.Particles.IsOver);
        if (source == null) m_Sources.Add(source = parent.Add(create()));
        source.Particles.Play();
        return source;
    }
}
