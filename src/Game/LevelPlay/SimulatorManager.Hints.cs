namespace Starveil.LevelPlay;

/// <summary>Shows a possible move when the player has not found one for a while.</summary>
public sealed partial class SimulatorManager
{
    private void HandlePossibleMoves(List<Board.PossibleMatchData> moves) { }

    /// <summary>Lets hints come again, if the player wants any.</summary>
    public void SetHints() { }

    public void UnsetHints() { }
}
