using Starveil.LevelVisuals;

namespace Starveil.Content;

/// <summary>One kind of piece: how it behaves on the board, and how it looks there.</summary>
public sealed class PieceAsset
{
    public string m_Id { get; init; } = "";
    public string m_Version { get; init; } = "";
    public PieceDef m_Piece { get; init; } = new();

    /// <summary>Null if the piece has no visuals.</summary>
    public Template<PieceVisuals>? m_Template { get; init; }
}
