namespace Starveil.LevelVisuals;

/// <summary>The mirror ball.</summary>
public sealed class DiscoBallPiece3DVisuals() : Booster3DVisuals(Sprite.DISCO, Sprite.GOLDEN_DISCO);
