namespace Starveil.LevelVisuals;

/// <summary>Which visuals every kind of piece has.</summary>
public static class PieceTemplates
{
    /// <summary>Null for a piece that has none.</summary>
    public static Template<PieceVisuals>? Find(int pieceId) => null;
}
