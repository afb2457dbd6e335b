using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>Flies the visuals of drones to whatever the board has them aim at, until it tells that they have struck.</summary>
public sealed class DroneVisualManager : Component
{
    /// <param name="delay">Seconds before it moves.</param>
    public void Add(EffectBase effect, PieceVisuals droneVisual, Action onLanded, float delay = 0) => throw new NotImplementedException();

    /// <summary>The drone carries another booster.</summary>
    /// <param name="direction">The way that the player moved the one of them, which is how they swing around each other.</param>
    public void Add(EffectBase effect, PieceVisuals droneVisual, PieceVisuals otherVisual, Action onLanded, Vector2Int direction) =>
        throw new NotImplementedException();

    /// <summary>Also for a drone that has not taken off yet.</summary>
    /// <param name="remainingTime">Seconds until the board lets it strike.</param>
    public void SetTarget(EffectBase effect, Vector3 targetPosition, PieceVisuals targetPiece, float remainingTime) => throw new NotImplementedException();

    /// <summary>It waits where it is.</summary>
    public void CancelTarget(EffectBase effect) => throw new NotImplementedException();

    /// <summary>Moves all of them on by a frame.</summary>
    public void UpdateManager() => throw new NotImplementedException();

    /// <summary>Forgets all flights. None of them lands.</summary>
    public void Clear() => throw new NotImplementedException();
}
