namespace Starveil.LevelPlay;

/// <summary>Pieces become boosters: by a match, as a gift, or from leftover moves.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>The leftover moves of a won level: each piece with the booster that takes its place.</summary>
    private List<(Piece Old, Piece New)> m_MovesToBoosters = [];

    private void HandleBoosterCreated(Piece booster, Piece matchPiece, List<Piece> pieces, short delayTicks, short fusionTicks, bool playerMade) =>
        throw new NotImplementedException();

    private void HandlePiecesConversion(List<(Piece Old, Piece New)> pairs, string sourceId) => throw new NotImplementedException();

    private void HandleMovesToBoostersPerformed(List<(Piece Old, Piece New)> pairs) => m_MovesToBoosters = pairs;
}
