using static Starveil.LevelVisuals.ParticlesQualityHandler;

namespace Starveil.LevelVisuals;

/// <summary>One kind of particles of an effect.</summary>
/// <param name="Picture">All pictures of this sprite take part; without one they are soft lights.</param>
/// <param name="GoneAt">The quality at which it is left out.</param>
public sealed record EffectLayer(ParticleStyle Particles, Sprite? Picture = null, ParticleQualityLevel GoneAt = ParticleQualityLevel.DISABLED);

/// <summary>What something on the board sends out at a moment of its life, written down for many.</summary>
public sealed class EffectStyle(params EffectLayer[] layers)
{
    /// <summary>It stays with whoever plays it. Otherwise it remains where it was played, even when the piece is gone.</summary>
    public bool Follows { get; init; }

    /// <summary>What one play counts in the budget of the level.</summary>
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
