/*
 * Keeps a list of running effects with cost and expiry, and derives from their sum how strongly
 * particles are reduced. Adding an effect also triggers a resolution update when that level has
 * changed.
 */
using ParticleQualityLevel = Starveil.LevelVisuals.ParticlesQualityHandler.ParticleQualityLevel;

namespace Starveil.LevelPlay;

/// <summary>The more effects play at once, the less of each is shown.</summary>
public sealed partial class SimulatorManager
{
    private readonly List<(int Amount, DateTimeOffset Expiry)> m_ParticleBursts = [];
    private ParticleQualityLevel m_ToldParticlesLevel = ParticleQualityLevel.DISABLED;

    public ParticleQualityLevel m_CurrentParticlesLevel
    {
        get
        {
            var (now, sum) = (World.Clock.UtcNow, 0);
            // Skips expired entries itself, since they stay listed until the next effect is added;
            // the level can thus fall without one.
            foreach (var (amount, expiry) in m_ParticleBursts)
                if (expiry > now) sum += amount;
            return sum switch
            {
                > 135 => ParticleQualityLevel.LOWEST,
                > 90 => ParticleQualityLevel.LOW,
                > 45 => ParticleQualityLevel.MID,
                _ => ParticleQualityLevel.DISABLED,
            };
        }
    }

    /// <summary>Counts an effect that has begun.</summary>
    /// <param name="amount">The cost of the effect.</param>
    public void AddParticlesPlaying(int amount, DateTimeOffset expiry)
    {
        var now = World.Clock.UtcNow;
        m_ParticleBursts.RemoveAll(burst => burst.Expiry <= now);
        m_ParticleBursts.Add((amount, expiry));
        var level = m_CurrentParticlesLevel;
        // Costs of 40 and then 10 sum to 50, which moves DISABLED to MID and triggers one update;
        // another 10 stays at MID and triggers none.
        if (level == m_ToldParticlesLevel) return;
        m_ToldParticlesLevel = level;
        PerformanceManager.Instance?.TriggerResolutionChangeUpdate();
    }
}
