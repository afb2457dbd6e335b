using System.Globalization;
using System.Text;

namespace Starveil.Simulation;

/// <content>Looking into a running board: one number to compare two of them, and a text to read.</content>
public sealed partial class Board
{
    private const ulong HashStart = 14695981039346656037;
    private const ulong HashFactor = 1099511628211;

    /// <summary>The text that <see cref="TrackBoardInfoTable"/> has collected.</summary>
    public string debugString = "";

    /// <summary>
    /// A number that covers everything the board's future depends on. Two boards that played the same level in the same way have the
    /// same one after every tick; the first difference shows where they parted.
    /// </summary>
    public ulong GetStateHash()
    {
        var hash = HashStart;
        Mix(ref hash, m_CurrentTick);
        Mix(ref hash, m_Random.PeekNext());
        Mix(ref hash, m_CurrentPieces);
        Mix(ref hash, m_CurrentBEvents);
        Mix(ref hash, m_CurrentEffects);
        Mix(ref hash, m_MovesMade);
        Mix(ref hash, m_ActionExtraGold);
        foreach (var goal in m_Goals)
        {
            Mix(ref hash, goal.m_CurrentAmount);
            Mix(ref hash, goal.m_NeededAmount);
        }
        foreach (var piece in m_Board)
        {
            if (piece == null)
            {
                Mix(ref hash, -1);
                continue;
            }
            Mix(ref hash, piece.m_SimulationID);
            Mix(ref hash, piece.m_ExternalID | (long)piece.m_Color << 8 | (long)(piece is Block block ? block.m_BreakableValue : 0) << 16);
            Mix(ref hash, (piece.m_IsBlocked ? 1 : 0) | (piece.m_DiscoBlocked ? 2 : 0) | (piece.m_Locked ? 4 : 0));
            Mix(ref hash, BitConverter.DoubleToInt64Bits(piece.m_Position.x));
            Mix(ref hash, BitConverter.DoubleToInt64Bits(piece.m_Position.y));
            Mix(ref hash, BitConverter.DoubleToInt64Bits(piece.m_CurrentFallSpeed));
        }
        return hash;
    }

    /// <summary>
    /// Returns the mistakes in the design of a board that hasn't been played yet: pieces that match from the start, and no possible move.
    /// </summary>
    public List<string> FindStartFaults()
    {
        var faults = new List<string>();
        var matched = new HashSet<Piece>();
        foreach (var piece in m_Board)
        {
            if (piece != null && !matched.Contains(piece) && TryMatchAt(piece.m_TilePosition.x, piece.m_TilePosition.y, piece.m_Layer, false,
                Booster.BOOSTER_TYPE_GENERIC.DISCO).Pieces is { Count: > 0 } match)
            {
                faults.Add($"{piece.Describe()} matches before the first move, and would lie there unbroken");
                matched.UnionWith(match);
            }
        }
        if (!AnyActionPossible(m_PossibleMatchesHints)) faults.Add("there is no move to begin with");
        return faults;
    }

    /// <summary>Adds the pieces of the whole board to <see cref="debugString"/>.</summary>
    public void TrackBoardInfoTable() => debugString += $"\nTICK: {m_CurrentTick}\n" +
        $"{GetBoardState("Piece IDs", (x, y, layer) => Describe(x, y, layer, piece => piece.m_SimulationID))}\n" +
        GetBoardState("Piece ExternalIDs", (x, y, layer) => Describe(x, y, layer, piece => piece.m_ExternalID));

    /// <summary>A table of the board, layer by layer, its lowest row first.</summary>
    public string GetBoardState(string title, Func<int, int, int, string> valueFunc)
    {
        var text = new StringBuilder($"--{title}--\n");
        for (var layer = 1; layer < m_BoardSizeZ; layer++)
        {
            text.Append(CultureInfo.InvariantCulture, $"layer {layer}\n");
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                for (var x = m_BoardSizeX - 1; x >= 0; x--) text.Append(valueFunc(x, y, layer)).Append(' ');
                text.Append('\n');
            }
            text.Append('\n');
        }
        return text.ToString();
    }

    private string Describe(int x, int y, int layer, Func<Piece, long> number) =>
        m_Board[x, y, layer] is { } piece ? number(piece).ToString(CultureInfo.InvariantCulture) : "/";

    private static void Mix(ref ulong hash, long value) => hash = unchecked((hash ^ (ulong)value) * HashFactor);
}
