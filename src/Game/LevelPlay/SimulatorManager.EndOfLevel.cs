namespace Starveil.LevelPlay;

/// <summary>The level is won or lost, or waits for the player to buy moves.</summary>
public sealed partial class SimulatorManager
{
    private void HandleGameEnded(bool won) => throw new NotImplementedException();

    private void HandleWaitMoves() => throw new NotImplementedException();

    /// <summary>The player has bought moves.</summary>
    public void AddMovesAndKeepPlaying() => throw new NotImplementedException();

    /// <summary>The player has declined to buy moves, and loses.</summary>
    public void NoMovesAdded() => throw new NotImplementedException();
}
