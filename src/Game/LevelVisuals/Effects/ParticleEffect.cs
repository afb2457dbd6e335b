using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Plays all particle sources below this body together. If it has a <see cref="ParticlesQualityHandler"/>, some of them are left out when the frame
/// rate would suffer.
/// </summary>
public class ParticleEffect : Body
{
    private List<ParticleBody>? m_Sources;

    /// <summary>Seconds until the last particles have faded. Only meaningful for effects that end by themselves.</summary>
    public float Duration => Sources.Count == 0 ? 0 : Sources.Max(static source => source.Particles.Style.Duration + source.Particles.Style.Life.Max);

    /// <summary>Whether the effect emits particles or still has some in the air.</summary>
    public bool IsPlaying => Sources.Exists(static source => source.IsActive && !source.Particles.IsOver);

    private List<ParticleBody> Sources => m_Sources ??= GetComponentsInChildren<ParticleBody>();

    /// <summary>
    /// Plays the effect from the start. Bursts start around a place in local coordinates, so that one effect can serve many places.
    /// </summary>
    public void Play(Vector2 place = default)
    {
        if (GetComponent<ParticlesQualityHandler>() is { } quality) quality.Play(PerformanceManager.Instance?.CurrentResolutionScale ?? 1, place);
        else Start(place);
    }

    /// <param name="clear">Whether to remove the particles that are still in the air, too.</param>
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
