using static Starveil.LevelVisuals.ParticlesQualityHandler;

namespace Starveil.LevelVisuals;

/// <summary>One kind of particle in an effect.</summary>
/// <param name="Picture">The sprite whose pictures the particles use; null for soft lights.</param>
/// <param name="GoneAt">The quality at which the layer is left out.</param>
public sealed record EffectLayer(ParticleStyle Particles, Sprite? Picture = null, ParticleQualityLevel GoneAt = ParticleQualityLevel.DISABLED);

/// <summary>Describes a particle effect of the board. Any number of effects can be created from one style.</summary>
public sealed class EffectStyle(params EffectLayer[] layers)
{
    /// <summary>Whether the effect moves with the piece that plays it. Otherwise it stays where it started, even if the piece disappears.</summary>
    public bool Follows { get; init; }

    /// <summary>What playing the effect once costs in the particle budget of the level.</summary>
    public int Cost { get; init; } = 1;

    public ParticleEffect Create()
    {
        var effect = new ParticleEffect();
        var qualities = new List<ParticleQuality>();
        foreach (var layer in layers)
        {
            var particles = layer.Picture is { } sprite ? layer.Particles with { Pictures = PieceAtlas.Current.All(sprite) } : layer.Particles;
            var source = effect.Add(new ParticleBody(particles));
            if (layer.GoneAt != ParticleQualityLevel.DISABLED) qualities.Add(new ParticleQuality(layer.GoneAt, source));
        }
        effect.AddComponent(new ParticlesQualityHandler { m_Qualities = qualities, m_ParticleCost = Cost });
        return effect;
    }
}
