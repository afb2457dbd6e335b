namespace Starveil.LevelVisuals;

/// <summary>How the pictures of a sprite are made.</summary>
/// <param name="Sculpture">File in content/shaders/sculptures.</param>
/// <param name="Frames">Steps from untouched to almost gone (frame = steps - value left), colours in the order of the gems, or poses.</param>
/// <param name="First">Number of the first picture, where several sprites share one file.</param>
/// <param name="Loops">Whether the pictures are the poses of one movement.</param>
/// <param name="Joins">Whether the model continues in the next cell.</param>
public sealed record SpriteModel(string Sculpture, int Frames = 1, int First = 0, float Width = 1, float Height = 1, bool Loops = false,
    bool Joins = false)
{
    private static readonly Dictionary<Sprite, SpriteModel> Special = new()
    {
        [Sprite.DRONE] = new("drone", 4, Loops: true),
        [Sprite.GOLDEN_DRONE] = new("drone", 4, Loops: true),
        [Sprite.DISCO] = new("disco", 6, Loops: true),
        [Sprite.GOLDEN_DISCO] = new("disco", 6, Loops: true),
        [Sprite.GOLDEN_ROCKET] = new("rocket"),
        [Sprite.GOLDEN_BOMB] = new("bomb"),
        [Sprite.COIN] = new("coin", 8, Loops: true),
        [Sprite.CASKET] = new("rewardchest", First: -1),
        [Sprite.LIGHTNING] = new("lightning", 2),                   // in its glass, alone
        [Sprite.SEA_CHEST] = new("seachest", 2),                    // closed, open

        [Sprite.GIFT] = new("gift", 3),
        [Sprite.COLOUR_GIFT] = new("gift", 5, First: 3),
        [Sprite.VASE] = new("vase", 2),
        [Sprite.LION] = new("lion", 2),
        [Sprite.FROST] = new("frost", 2),
        [Sprite.PIGGY] = new("piggy", 2),
        [Sprite.VAULT] = new("vault", 2),
        [Sprite.HEDGE] = new("hedge", 3),
        [Sprite.BRICKS] = new("bricks", 3),
        [Sprite.LAMP] = new("lamp", 4),                             // lit, lit and cracked, dark, dark and cracked
        [Sprite.CHAIN] = new("chain", 2, Joins: true),              // along a row, along a column
        [Sprite.SHELF] = new("shelf", 6, Joins: true),              // two touches left, one, empty; then the same along a column

        [Sprite.LETTER_BOX] = new("letterbox", 4, Height: 2),
        [Sprite.BIRD_HOUSE] = new("birdhouse", 2, Height: 2),
        [Sprite.PEARL_BOX] = new("pearlbox", Width: 2, Height: 2),
        [Sprite.PERFUME_CASE] = new("perfumecase", Width: 2, Height: 2),
        [Sprite.BOUQUET] = new("bouquet", Width: 2, Height: 2),
        [Sprite.SAFE] = new("safe", 4, Width: 2, Height: 2),
        [Sprite.CROWN] = new("crown", Width: 2, Height: 2),
        [Sprite.TEA_POT] = new("teapot", 5, Width: 2, Height: 2),
        [Sprite.SWEET_JAR] = new("sweetjar", 2, Width: 2, Height: 2),
        [Sprite.JACKPOT_PIG] = new("piggy", 3, First: 2, Width: 2, Height: 2),

        [Sprite.FLACON] = new("flacon", 5),
        [Sprite.CURTAIN] = new("curtain", Joins: true),
        [Sprite.CURTAIN_RAIL] = new("curtainrail", Joins: true),
        [Sprite.CHAIN_GOAL] = new("padlock", First: 1),
        [Sprite.CROWN_GOAL] = new("crown", First: 1),
        [Sprite.ALEXANDRITE_GOAL] = new("alexandrite", First: 1),
        [Sprite.GLASS_SHARD] = Shard(0),
        [Sprite.CLAY_SHARD] = Shard(1),
        [Sprite.WOOD_SHARD] = Shard(2),
        [Sprite.PAPER_SHARD] = Shard(3),
        [Sprite.METAL_SHARD] = Shard(4),
        [Sprite.STONE_SHARD] = Shard(5),
        [Sprite.LEAF_SHARD] = Shard(6),
        [Sprite.CLOTH_SHARD] = Shard(7),
    };

    /// <summary>Returns the model of a sprite. By default it is a single picture of the sculpture with the same name.</summary>
    public static SpriteModel Of(Sprite sprite) =>
        Special.GetValueOrDefault(sprite) ?? new SpriteModel(sprite.ToString().Replace("_", "").ToLowerInvariant());

    private static SpriteModel Shard(int material) => new("shard", 3, material * 3, 0.5f, 0.5f);
}
