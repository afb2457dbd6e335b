namespace Starveil.LevelVisuals;

/// <summary>What is seen behind the board.</summary>
public sealed class GameplayBackgroundData;
