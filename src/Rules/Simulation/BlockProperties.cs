using System.Globalization;
using Names = Starveil.Rules.Global.BLOCK_PROPERTIES_NAMES;

namespace Starveil.Simulation;

/// <summary>
/// Reads the extra properties that a level gives to single blocks. One that is missing or malformed is refused with a message that
/// names the block, its cell and the property.
/// </summary>
internal static class BlockProperties
{
    /// <summary>The properties without which the behaviours of a block cannot work.</summary>
    public static IEnumerable<string> GetNeeded(Block block)
    {
        foreach (var conditional in (block.m_BlockEvents ?? []).SelectMany(behaviour => behaviour.m_EventConditions))
        {
            var needed = conditional.m_EventCondition switch
            {
                Board.BlockEvents.EVENT_CONDITION.COLOR_CONTAINER_EMPTY => Names.Colours,
                Board.BlockEvents.EVENT_CONDITION.NOT_COMPANION_ADJACENT => Names.CompanionID,
                Board.BlockEvents.EVENT_CONDITION.CUSTOM_INTERNAL_GOAL_REACHED => Names.GoalId,
                Board.BlockEvents.EVENT_CONDITION.ON_TRAIL_INTERNAL_PIECES_BROKEN => Names.SecondaryBreakValue,
                Board.BlockEvents.EVENT_CONDITION.ON_ANY_INTERNAL_PIECE_BROKEN => Names.SecondaryBreakValue,
                _ => null,
            };
            if (needed != null) yield return needed;
            if (conditional.m_EventActions.Contains(Board.BlockEvents.EVENT_ACTION.BOMB)) yield return Names.BombData;
            if (conditional.m_EventActions.Contains(Board.BlockEvents.EVENT_ACTION.COLOR_CHANGE)) yield return Names.Colours;
        }
    }

    public static int GetNumber(Piece piece, string key) =>
        int.TryParse(piece.GetExtraProperty(key), CultureInfo.InvariantCulture, out var number)
            ? number
            : throw Malformed(piece, key, "a whole number");

    /// <summary>The digits of the property, each the value of a colour.</summary>
    public static List<Piece.COLOR> GetColors(Piece piece)
    {
        var key = Names.Colours;
        List<Piece.COLOR> colors = [.. (piece.GetExtraProperty(key) ?? "").Where(char.IsAsciiDigit).Select(digit => (Piece.COLOR)(digit - '0'))];
        return colors.Count > 0 ? colors : throw Malformed(piece, key, "one digit for each colour, such as \"2345\"");
    }

    /// <summary>Returns how far a blast reaches to the right, left, up and down; null for the whole board.</summary>
    public static (int Right, int Left, int Up, int Down)? GetBombExtents(Piece piece)
    {
        var key = Names.BombData;
        const string Expected = "the cells to the right, left, up and down, such as \"9,9,0,0\", or -1";
        var extents = new List<int>();
        foreach (var part in (piece.GetExtraProperty(key) ?? "").Split(','))
        {
            extents.Add(int.TryParse(part, CultureInfo.InvariantCulture, out var extent)
                ? extent
                : throw Malformed(piece, key, Expected));
        }
        if (extents.Contains(-1)) return null;
        return extents.Count == 4 ? (extents[0], extents[1], extents[2], extents[3]) : throw Malformed(piece, key, Expected);
    }

    private static InvalidDataException Malformed(Piece piece, string key, string expected) => new(
        $"{piece.Describe()}: the property \"{key}\" must be {expected}, "
        + $"but is {(piece.GetExtraProperty(key) is { } text ? $"\"{text}\"" : "missing")}.");
}
