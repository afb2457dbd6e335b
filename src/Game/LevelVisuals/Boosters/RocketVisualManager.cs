using System.Numerics;
using SkiaSharp;
using Starveil.LevelPlay;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>
/// Sends pairs of rockets from a cell in opposite directions until they have left the board. They fly as fast as the effect strikes the cells. All
/// positions are board coordinates.
/// </summary>
public sealed class RocketVisualManager : Component
{
    /// <summary>Rockets made in advance: as many as a golden fusion of rockets sends out.</summary>
    private const int PoolSize = 16;

    /// <summary>How many cells a rocket flies beyond the board before it disappears, whatever the size of the board.</summary>
    private const int BeyondRows = 10, BeyondColumns = 20, DiagonalWay = 20;

    private const double SecondsOfBurst = 0.8;

    private static readonly ParticleStyle Fire = new()
    {
        Limit = 512,
        Life = new(0.15f, 0.4f),
        Size = new(0.1f, 0.32f),
        Speed = new(0.2f, 1.6f),
        Area = new(0.1f, 0.1f),
        Glows = true,
        Colors = [SKColors.White, Palette.Gold, Palette.Craft.Base.WithAlpha(0)],
    };

    private readonly List<FlyingRocket> m_Flying = [];
    private readonly ParticleBody m_Fire = new(Fire);
    private readonly Body m_Rockets = new() { Name = "Rockets", Order = 120 };
    private readonly Pool<FlyingRocket> m_Pool;

    public RocketVisualManager() => m_Pool = new Pool<FlyingRocket>(
        () => m_Rockets.Add(new FlyingRocket(Release) { Active = false }), onRelease: static rocket => rocket.Active = false);

    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    /// <summary>Creates rockets in advance, unless that has already happened.</summary>
    public void InitializePools()
    {
        if (m_Pool.IdleCount == 0) PoolManager.InitializePool(m_Pool, PoolSize);
    }

    /// <summary>Sends two rockets along a row or a column.</summary>
    public void AddSingleAxis(Vector2 position, bool isHorizontal, float secondsPerCell, bool isGolden = false)
    {
        var (first, second) = isHorizontal
            ? (position with { X = -BeyondRows }, position with { X = VisualizationManager.boardWidth + BeyondRows })
            : (position with { Y = VisualizationManager.boardHeight + BeyondColumns }, position with { Y = -BeyondColumns });
        Launch(position, first, second, 1 / secondsPerCell, isGolden);
    }

    /// <param name="isUp">Whether the diagonal rises to the right.</param>
    public void AddSingleDiagonal(Vector2 position, bool isUp, float secondsPerCell, bool isGolden = false)
    {
        var way = new Vector2(isUp ? DiagonalWay : -DiagonalWay, DiagonalWay);
        Launch(position, position + way, position - way, MathF.Sqrt(2) / secondsPerCell, isGolden);
    }

    public void AddCross(Vector2 position, float secondsPerCell, bool isGolden = false)
    {
        AddSingleAxis(position, true, secondsPerCell, isGolden);
        AddSingleAxis(position, false, secondsPerCell, isGolden);
    }

    /// <summary>Sends rockets along three rows and three columns.</summary>
    public void AddTripleCross(Vector2 position, float secondsPerCell, bool isGolden = false)
    {
        for (var i = -1; i <= 1; i++)
        {
            AddSingleAxis(position + new Vector2(0, i), true, secondsPerCell, isGolden);
            AddSingleAxis(position - new Vector2(i, 0), false, secondsPerCell, isGolden);
        }
    }

    /// <summary>Removes all flying rockets.</summary>
    public void Clear()
    {
        while (m_Flying.Count > 0) Release(m_Flying[^1]);
        m_Fire.Particles.Clear();
    }

    protected override void OnCreated()
    {
        m_Rockets.Add(m_Fire);
        Gameplay.m_VisualizationManager.m_Board.Add(m_Rockets);
    }

    protected override void OnUpdate()
    {
        foreach (var rocket in m_Flying) m_Fire.Particles.Emit(1, World.Random, rocket.Fire);
    }

    private void Launch(Vector2 from, Vector2 first, Vector2 second, float speed, bool isGolden)
    {
        Gameplay.m_GameManager.m_SimulatorManager.AddParticlesPlaying(1, World.Clock.UtcNow.AddSeconds(SecondsOfBurst));
        foreach (var to in (ReadOnlySpan<Vector2>)[first, second])
        {
            var rocket = m_Pool.Get();
            m_Flying.Add(rocket);
            rocket.Launch(from, to, speed, isGolden);
        }
    }

    private void Release(FlyingRocket rocket)
    {
        m_Flying.Remove(rocket);
        m_Pool.Release(rocket);
    }
}
