namespace Starveil.LevelPlay;

/// <summary>What particular blocks do, and the shuffle of the whole board.</summary>
public sealed partial class SimulatorManager
{
    private void PlayShuffleEffect() => throw new NotImplementedException();

    private void HandlePieceScheduledToGenerate(Piece generator, List<Piece> pieces, short delayTicks, bool refreshGoals) =>
        throw new NotImplementedException();

    private void HandleGeneratorCompleted(Piece generator) => throw new NotImplementedException();

    private void HandleCustomBlockEvent(Piece block, Dictionary<string, string> data) => throw new NotImplementedException();

    private void HandlePieceSpecialData(Piece piece, Dictionary<Piece.SPECIAL_CREATION_DATA, string> data) => throw new NotImplementedException();
}
