using System.Numerics;
using Starveil.LevelPlay;

namespace Starveil.LevelVisuals;

/// <summary>
/// Leaves out parts of a <see cref="ParticleEffect"/> when the frame rate would suffer: while the resolution is reduced, at the end of a level, and
/// while many effects play at once. Only works in levels.
/// </summary>
public sealed class ParticlesQualityHandler : Component
{
    /// <summary>Quality levels in percent. A part is left out when the quality falls to its level.</summary>
    public enum ParticleQualityLevel { DISABLED = -1, LOWEST = 85, LOW = 90, MID = 95 }

    /// <summary>The parts to leave out when the quality falls to a level.</summary>
    public readonly record struct ParticleQuality(ParticleQualityLevel m_Quality, params SceneObject[] m_ElementsToDisable);

    private const float EndOfLevelQuality = 0.9f;

    private float m_CurrentQuality = 100;
    private bool m_IsSubscribed;

    public IReadOnlyList<ParticleQuality> m_Qualities { get; init; } = [];

    /// <summary>What playing the effect once costs in the particle budget of the level.</summary>
    public int m_ParticleCost { get; init; } = 1;

    private ParticleEffect m_ParticlesParent => (ParticleEffect)Owner;
    private static SimulatorManager? Driver => GameplayManagers.Instance?.m_GameManager.m_SimulatorManager;

    /// <param name="resolutionScale">The current resolution as a share of the full one.</param>
    /// <param name="place">See <see cref="ParticleEffect.Play"/>.</param>
    public void Play(float resolutionScale, Vector2 place = default)
    {
        if (Driver is not { m_GameSimulator: not null } driver) return;
        ApplyQuality(EffectiveQuality(driver, resolutionScale));
        m_ParticlesParent.Start(place);
        driver.AddParticlesPlaying(m_ParticleCost, World.Clock.UtcNow.AddSeconds(m_ParticlesParent.Duration));
        if (m_IsSubscribed || PerformanceManager.Instance is not { } performance) return;
        performance.OnResolutionScaleChanged += UpdateQualityLevel;
        m_IsSubscribed = true;
    }

    protected override void OnDestroyed() => Unsubscribe();

    private static float EffectiveQuality(SimulatorManager driver, float resolutionScale)
    {
        var quality = resolutionScale;
        if (driver.m_GameSimulator!.m_BoardState == Simulator.BOARD_STATE.ENDING) quality = Math.Min(quality, EndOfLevelQuality);
        return driver.m_CurrentParticlesLevel == ParticleQualityLevel.DISABLED
            ? quality
            : Math.Min(quality, (int)driver.m_CurrentParticlesLevel / 100f);
    }

    private void UpdateQualityLevel(float resolutionScale)
    {
        if (!m_ParticlesParent.IsPlaying) Unsubscribe();
        else if (Driver is { m_GameSimulator: not null } driver) ApplyQuality(EffectiveQuality(driver, resolutionScale));
    }

    /// <summary>Shows or hides parts according to the quality. While particles are in the air, parts are only hidden, never shown again.</summary>
    private void ApplyQuality(float quality)
    {
        if (quality == m_CurrentQuality || m_CurrentQuality < quality && m_ParticlesParent.IsPlaying) return;
        m_CurrentQuality = quality;
        foreach (var (_, elements) in m_Qualities)
            foreach (var element in elements) element.Active = true;
        foreach (var (level, elements) in m_Qualities)
        {
            if ((int)level / 100f < quality) continue;
            foreach (var element in elements) element.Active = false;
        }
    }

    private void Unsubscribe()
    {
        if (m_IsSubscribed && PerformanceManager.Instance is { } performance) performance.OnResolutionScaleChanged -= UpdateQualityLevel;
        m_IsSubscribed = false;
    }
}
