using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>Trails that fly across the board and bursts at one place, kept in pools.</summary>
public sealed class GameplayEffectsManager : Component
{
    public enum TrailType { CONVERSION, DISCO, LOAD_BOOSTER, CONVERT_BOOSTER }

    /// <summary>Yellow to purple are numbered as in <see cref="Piece.COLOR"/>.</summary>
    public enum TrailColor { UNDEFINED, NONE, YELLOW, BLUE, RED, GREEN, PURPLE, GOLD, WHITE, COUNT }

    /// <summary>Flies a trail to something on the board.</summary>
    /// <param name="time">Seconds of the flight.</param>
    /// <param name="zOffsetTo">Added to the depth of the target.</param>
    /// <param name="onComplete">Called when it arrives.</param>
    /// <param name="fixedPosition">Goes where the target is at the start, instead of following it.</param>
    public IEnumerator PlayConversionTrail(Vector3 startPosition, Body endTarget, float time, TrailType type, TrailColor color = TrailColor.UNDEFINED,
        float zOffsetTo = 0, Action? onComplete = null, bool fixedPosition = false) => throw new NotImplementedException();

    /// <param name="position">In the world.</param>
    public void PlayDiscoFusionExplosion(Vector3 position) => throw new NotImplementedException();

    public static TrailColor GetColor(Piece.COLOR color) =>
        color is >= Piece.COLOR.YELLOW and <= Piece.COLOR.PURPLE ? (TrailColor)color : TrailColor.WHITE;
}
