namespace Starveil.LevelVisuals;

/// <summary>Stands for one piece of the board on the screen.</summary>
public abstract class PieceVisuals : Component;
