/*
 * Plays one effect with four particle parts under different loads and resolutions and counts the
 * parts that are in the air. The load goes to the shared simulator manager, while the resolution
 * is passed to Play. Later calls of Play on the same handler show when the choice of parts is made
 * again.
 */
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using static Starveil.LevelVisuals.ParticlesQualityHandler.ParticleQualityLevel;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class ParticlesQualityTests
{
    private static readonly ParticleStyle Spark = new() { Burst = 1, Life = 1 };

    /// <summary>An effect has a part that always stays, and one for each level of quality.</summary>
    [Theory]
    [InlineData(0, 1, 4)]
    [InlineData(45, 1, 4)]
    [InlineData(46, 1, 3)]
    [InlineData(91, 1, 2)]
    [InlineData(136, 1, 1)]
    [InlineData(0, 0.9f, 2)]
    [InlineData(46, 0.8f, 1)]
    public void EffectsAreReducedUnderLoadAndAtLowResolution(int load, float resolution, int parts)
    {
        using var app = new TestApp();
        var board = new ElementBoard(app.Host, Element.RED);
        // The first part has no GoneAt and stays at every level. At full resolution, a load of 45
        // leaves 4 parts, 46 leaves 3, 91 leaves 2 and 136 leaves 1.
        var style = new EffectStyle(new(Spark), new(Spark, GoneAt: MID), new(Spark, GoneAt: LOW), new(Spark, GoneAt: LOWEST)) { Cost = 0 };
        var effect = board.Board.m_Board.Add(style.Create());
        var driver = GameplayManagers.Instance.m_GameManager.m_SimulatorManager;
        if (load > 0) driver.AddParticlesPlaying(load, GameClock.UtcNow.AddSeconds(0.5));

        effect.GetComponent<ParticlesQualityHandler>()!.Play(resolution);
        Assert.Equal(parts, InTheAir());

        // An effect that is already playing never gets more particles. Only the next one does.
        app.Host.Advance(0.6);
        driver.AddParticlesPlaying(0, GameClock.UtcNow);
        effect.GetComponent<ParticlesQualityHandler>()!.Play(1);
        Assert.Equal(parts, InTheAir());
        // Particles live for one second, so after this wait the effect has ended and Play chooses
        // its parts afresh.
        app.Host.Advance(2);
        effect.GetComponent<ParticlesQualityHandler>()!.Play(1);
        Assert.Equal(4, InTheAir());

        int InTheAir() => effect.GetComponentsInChildren<ParticleBody>().Count(source => source is { IsActive: true, Particles.Count: > 0 });
    }
}
