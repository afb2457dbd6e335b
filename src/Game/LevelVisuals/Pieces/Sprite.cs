namespace Starveil.LevelVisuals;

/// <summary>Everything that is baked into the piece atlas. <see cref="SpriteModel"/> defines how many pictures each sprite has.</summary>
public enum Sprite
{
    RUBY, SAPPHIRE, EMERALD, TOPAZ, DIAMOND, AMETHYST,
    ROCKET, BOMB, DRONE, DISCO, GOLDEN_ROCKET, GOLDEN_BOMB, GOLDEN_DRONE, GOLDEN_DISCO,
    HEART, STARDUST, CASKET,

    // Signs of live events, offers and tasks.
    KEY, TICKET, MOTH, TIN_BOAT, PAPER_LANTERN, WAX_SEAL, FUSE, LABEL, GILT_FRAME,
    GLINT, PAWS, WINDOW, LIGHTNING, LANTERN_BOAT, SEA_CHEST, TASKS, CARDS, STAIRS,
    MOON,

    // Blockers, one cell each.
    GIFT, COLOUR_GIFT, PETAL, EGG, VASE, LION, FROST, SONGBIRD, CHAIN, PADLOCK, PIGGY, WEDDING_RING, VAULT, LEAF, SHELF, BREEZE, MARBLE, HEDGE, COIN,
    BRICKS, HEAVY_PEARL, LAMP, ALEXANDRITE,

    // One cell wide, two high; then two by two.
    LETTER_BOX, BIRD_HOUSE,
    PEARL_BOX, PERFUME_CASE, BOUQUET, SAFE, CROWN, TEA_POT, SWEET_JAR, JACKPOT_PIG,

    // Parts of the perfume case, then of curtains.
    FLACON, CURTAIN, CURTAIN_RAIL, TASSEL,

    // Goal panel, and what flies to it.
    PEARL, SWEET, VELVET_GOAL, FROST_GOAL, CHAIN_GOAL, CURTAIN_GOAL, CROWN_GOAL, ALEXANDRITE_GOAL,

    GLASS_SHARD, CLAY_SHARD, WOOD_SHARD, PAPER_SHARD, METAL_SHARD, STONE_SHARD, LEAF_SHARD, CLOTH_SHARD,
}
