namespace Starveil.Rules.Tests.Simulation;

/// <summary>What a board can hold, by the identifiers of the level format.</summary>
public enum Element : byte
{
    HOLE, FLOOR, YELLOW, BLUE, GREEN, PURPLE, RED, BOMB, ROCKET_H, ROCKET_V, DISCO, DRONE, GIFT_BOX, PETAL, PEARL_BOX, LETTER_BOX,
    EGG, PERFUME_CASE, VASE, LION, BOUQUET, FROST, SAFE, SONGBIRD, YELLOW_GIFT, BLUE_GIFT, GREEN_GIFT, PURPLE_GIFT, RED_GIFT,
    CHAIN, PIGGY_BANK, CURTAIN, WEDDING_RING, MAGIC_VAULT, LEAF, CROWN, SHELF, BIRD_HOUSE, BREEZE, MARBLE, HEDGE, COIN, TEA_POT,
    BRICK_WALL, VELVET, SWEET_JAR, HEAVY_PEARL, JACKPOT_PIG, LAMP, ALEXANDRITE,
}

/// <summary>The elements and the tuning of the real game.</summary>
internal static class Elements
{
    private static readonly SortedDictionary<byte, PieceDef> Definitions = BoardContent.ReadElements(Read("elements.json"));
    private static readonly string Tuning = Read("constants.json");

    /// <summary>The layer that an element stands on.</summary>
    public static int LayerOf(Element id) => Definitions[(byte)id].GetLayer();

    /// <summary>A new set of templates: a level changes its own.</summary>
    public static List<Piece> Templates() => [.. Definitions.Select(definition => definition.Value.GetPiece(definition.Key)!)];

    public static Simulator.GameConstants Constants() => BoardContent.ReadConstants(Tuning);

    public static string Read(string file) => File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "board", file));
}
