using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Several kinds of particles that play together: the sources below this body. With a <see cref="ParticlesQualityHandler"/> it leaves out some of
/// them when the picture would become too slow.
/// </summary>
public class ParticleEffect : Body
{
    private List<ParticleBody>? m_Sources;

    /// <summary>Seconds for which it is to be seen, as far as it ends by itself.</summary>
    public float Duration => Sources.Count == 0 ? 0 : Sources.Max(static source => source.Particles.Style.Duration + source.Particles.Style.Life.Max);

    /// <summary>Sends out particles, or has some in the air.</summary>
    public bool IsPlaying => Sources.Exists(static source => source.IsActive && !source.Particles.IsOver);

    private List<ParticleBody> Sources => m_Sources ??= GetComponentsInChildren<ParticleBody>();

    /// <summary>Plays from the start. What comes out at once does so around a place in its own space, so that one effect can serve many.</summary>
    public void Play(Vector2 place = default)
    {
        if (GetComponent<ParticlesQualityHandler>() is { } quality) quality.Play(PerformanceManager.Instance?.CurrentResolutionScale ?? 1, place);
        else Start(place);
    }

    /// <param name="clear">Also takes away what is in the air.</param>
    public void Stop(bool clear = false)
    {
        foreach (var source in Sources)
        {
            source.Particles.Stop();
            if (clear) source.Particles.Clear();
        }
    }

    internal void Start(Vector2 place)
    {
        foreach (var source in Sources)
        {
            if (!source.IsActive) continue;
            if (source.Particles.Style.Rate > 0) source.Particles.Play();
            else source.Particles.Emit(source.Particles.Style.Burst, World!.Random, place);
        }
    }
}
