using System.Numerics;
using SkiaSharp;
using Starveil.LevelPlay;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Flies the visuals of drones to the targets that the board has chosen, until it reports that they have struck.</summary>
public sealed class DroneVisualManager : Component
{
    private static readonly ParticleStyle Wake = new()
    {
        Limit = 256,
        Life = new(0.25f, 0.65f),
        Size = new(0.14f, 0.42f),
        Speed = new(0.1f, 0.8f),
        Area = new(0.2f, 0.2f),
        Glows = true,
        Colors = [SKColors.White, Palette.Calm.Light, Palette.Calm.Base.WithAlpha(0)],
    };

    private readonly Dictionary<EffectBase, DroneFlight> m_Flights = [];
    private readonly List<EffectBase> m_LandedEffects = [];

    /// <summary>The targets of drones that have not taken off yet.</summary>
    private readonly Dictionary<EffectBase, (Vector3 Position, PieceVisuals Piece, float Time)> m_PendingTargets = [];

    private readonly ParticleBody m_Wake = new(Wake) { Name = "DroneWake", Order = 90 };

    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    /// <param name="delay">Seconds before it moves.</param>
    public void Add(EffectBase effect, PieceVisuals droneVisual, Action onLanded, float delay = 0) =>
        Add(effect, new DroneFlight(droneVisual, null, onLanded, delay));

    /// <summary>Adds a drone that carries another booster.</summary>
    /// <param name="direction">The direction in which the player moved one of the two. It decides how they swing around each other.</param>
    public void Add(EffectBase effect, PieceVisuals droneVisual, PieceVisuals otherVisual, Action onLanded, Vector2Int direction)
    {
        var (drone, other) = (droneVisual.GetTransform(), otherVisual.GetTransform());
        var carrier = Gameplay.m_GameplayEffectsManager.m_RotationSingleHandler.Instantiate();
        carrier.Position = other.Position + new Vector3(0, 0, 2);
        drone.Parent!.Add(carrier).Setup(other, drone, ElementRotationHandler.GetDirection(direction));
        StartRoutine(droneVisual.OnLoop());
        Add(effect, new DroneFlight(droneVisual, carrier, Land, 0));

        void Land()
        {
            carrier.ResetSelf();
            onLanded();
        }
    }

    /// <summary>Sets the target of a drone, even if it has not taken off yet.</summary>
    /// <param name="remainingTime">Seconds until the board lets it strike.</param>
    public void SetTarget(EffectBase effect, Vector3 targetPosition, PieceVisuals targetPiece, float remainingTime)
    {
        if (m_Flights.TryGetValue(effect, out var flight)) flight.SetTarget(targetPosition, targetPiece, remainingTime);
        else m_PendingTargets[effect] = (targetPosition, targetPiece, remainingTime);
    }

    /// <summary>Lets a drone wait where it is until it gets another target.</summary>
    public void CancelTarget(EffectBase effect) => m_Flights.GetValueOrDefault(effect)?.CancelTarget();

    /// <summary>Advances all flights by one frame, and lands the drones that have struck.</summary>
    public void UpdateManager()
    {
        foreach (var (effect, flight) in m_Flights)
        {
            flight.Advance(World.Clock.DeltaTime, Gameplay.m_VisualizationManager.m_Constants.m_DroneMovementCurve);
            if (flight.IsFlying) m_Wake.Particles.Emit(2, World.Random, flight.Position.AsVector2());
            if (effect.GetEffectState() == EffectBase.EFFECT_STATE.REMOVE) m_LandedEffects.Add(effect);
        }
        foreach (var effect in m_LandedEffects)
        {
            if (!m_Flights.Remove(effect, out var flight)) continue;
            flight.Land();
            flight.m_OnLanded();
        }
        m_LandedEffects.Clear();
    }

    /// <summary>Ends all flights without landing the drones.</summary>
    public void Clear()
    {
        m_PendingTargets.Clear();
        m_Flights.Clear();
        m_LandedEffects.Clear();
        m_Wake.Particles.Clear();
    }

    protected override void OnCreated() => Gameplay.m_VisualizationManager.m_Board.Add(m_Wake);

    private void Add(EffectBase effect, DroneFlight flight)
    {
        m_Flights.Add(effect, flight);
        if (m_PendingTargets.Remove(effect, out var target)) flight.SetTarget(target.Position, target.Piece, target.Time);
    }
}
