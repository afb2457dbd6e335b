using System.Numerics;
using SkiaSharp;
using Starveil.LevelPlay;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Plays trails that fly across the board, and large explosions. Trails that have faded are reused.</summary>
public sealed class GameplayEffectsManager : Component
{
    public enum TrailType { CONVERSION, DISCO, LOAD_BOOSTER, CONVERT_BOOSTER }

    /// <summary>Yellow to purple are numbered as in <see cref="Piece.COLOR"/>.</summary>
    public enum TrailColor { UNDEFINED, NONE, YELLOW, BLUE, RED, GREEN, PURPLE, GOLD, WHITE, COUNT }

    private readonly List<FlyingTrail> m_Trails = [];

    /// <summary>Holds the trails, in front of everything on the board.</summary>
    public Body m_EffectsParent { get; } = new() { Name = "Trails", Order = 150 };

    /// <summary>The movement of a rocket and a bomb that fuse.</summary>
    public Template<ElementRotationHandler> m_RotationHandler { get; } = new(Swings.Whirl);

    /// <summary>The movement of a drone and the booster that it carries.</summary>
    public Template<ElementRotationHandler> m_RotationSingleHandler { get; } = new(Swings.Carry);

    /// <summary>Flies a trail of light to a body on the board.</summary>
    /// <param name="time">Seconds of the flight.</param>
    /// <param name="zOffsetTo">Added to the depth of the target.</param>
    /// <param name="onComplete">Called when it arrives.</param>
    /// <param name="fixedPosition">Whether to fly to where the target is at the start, instead of following it.</param>
    public IEnumerator PlayConversionTrail(Vector3 startPosition, Body endTarget, float time, TrailType type, TrailColor color = TrailColor.UNDEFINED,
        float zOffsetTo = 0, Action? onComplete = null, bool fixedPosition = false)
    {
        GameplayManagers.Instance.m_GameManager.m_SimulatorManager.AddParticlesPlaying(1, World.Clock.UtcNow.AddSeconds(time));
        var trail = TakeTrail(ColorOf(type, color));
        try
        {
            trail.WorldPosition = startPosition;
            trail.Play();
            yield return null;

            var destination = Destination();
            for (var progress = 0f; progress < 1;)
            {
                progress = time > 0 ? progress + World.Clock.DeltaTime / time : 1;
                if (!fixedPosition && !endTarget.IsDestroyed) destination = Destination();
                trail.WorldPosition = Vector3.Lerp(startPosition, destination, Math.Min(progress, 1));
                yield return null;
            }
            onComplete?.Invoke();
        }
        finally
        {
            trail.Stop();
        }

        Vector3 Destination() => endTarget.WorldPosition + new Vector3(0, 0, zOffsetTo);
    }

    /// <param name="position">The centre in world coordinates.</param>
    public void PlayDiscoFusionExplosion(Vector3 position)
    {
        var effects = GameplayManagers.Instance.m_VisualizationManager.m_SharedEffects;
        effects.Play(BoosterEffects.DiscoBlast, (position - effects.WorldPosition).AsVector2());
    }

    /// <summary>Removes all flying trails. Their callbacks are not called.</summary>
    public void EndFlights()
    {
        StopRoutines();
        foreach (var trail in m_Trails) trail.Active = false;
    }

    /// <summary>Destroys all trails that are not in use.</summary>
    public void ClearPools()
    {
        foreach (var trail in m_Trails.Where(static trail => !trail.Active)) trail.Destroy();
        m_Trails.RemoveAll(static trail => trail.IsDestroyed);
    }

    public static TrailColor GetColor(Piece.COLOR color) =>
        color is >= Piece.COLOR.YELLOW and <= Piece.COLOR.PURPLE ? (TrailColor)color : TrailColor.WHITE;

    protected override void OnCreated() => GameplayManagers.Instance.m_VisualizationManager.m_Camera.Add(m_EffectsParent);

    private static SKColor ColorOf(TrailType type, TrailColor color) => (type, color) switch
    {
        (not TrailType.DISCO, _) or (_, TrailColor.GOLD) => Palette.GoldLight,
        (_, TrailColor.YELLOW) => Palette.Prize.Light,
        (_, TrailColor.BLUE) => Palette.Info.Light,
        (_, TrailColor.RED) => Palette.Craft.Light,
        (_, TrailColor.GREEN) => Palette.Go.Light,
        // Purple stands for diamonds, which are white.
        _ => SKColors.White,
    };

    private FlyingTrail TakeTrail(SKColor color)
    {
        var trail = m_Trails.Find(static trail => !trail.Active);
        if (trail == null) m_Trails.Add(trail = m_EffectsParent.Add(new FlyingTrail { Active = false }));
        trail.Color = color;
        return trail;
    }
}
