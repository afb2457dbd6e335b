namespace Starveil.Simulation;

/// <summary>The board of a running level.</summary>
public sealed partial class Board;
