namespace Starveil.LevelPlay;

/// <summary>Shows a possible move when the player has not found one for a while.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>Best first; null while the board moves.</summary>
    private List<Board.PossibleMatchData>? m_PossibleMoves;

    /// <summary>Lets hints come again, if the player wants any.</summary>
    public void SetHints() { }

    public void UnsetHints() => CancelCurrentHint();

    private void HandlePossibleMoves(List<Board.PossibleMatchData> moves) => m_PossibleMoves = moves.Count > 0 ? [.. moves.Order()] : null;

    private void InitializeHints() { }

    private void ShowHintWhenDue() { }

    private void CancelCurrentHint() { }
}
