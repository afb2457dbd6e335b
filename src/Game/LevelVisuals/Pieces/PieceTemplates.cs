/*
 * Maps the piece ids 2 to 49 to factories that set up the visuals of a piece: its sprite, clips,
 * break steps, sounds, goal picture and pool size. Each factory is wrapped in a Template, which
 * callers get through Find and which runs the factory and then Build to make a piece. Helpers in
 * the other part of the class supply what gems, gifts and stepped blockers share. A PieceSprite
 * takes its picture from PieceAtlas.Current when it is constructed, so PieceLoader has to set the
 * atlas before such bodies are built.
 */
using Starveil.Ui;
using static Starveil.LevelVisuals.PieceAnimations;
using static Starveil.LevelVisuals.PieceAnimationTrigger;

namespace Starveil.LevelVisuals;

/// <summary>
/// Defines how every kind of piece looks, moves, breaks and sounds, by its id. Pictures are steps from untouched to almost broken. <see
/// cref="PieceAnimations"/> holds what families of pieces have in common.
/// </summary>
public static partial class PieceTemplates
{
    /// <summary>
    /// Gem and ColourGift run while this table is built, so their animations are made once and
    /// shared by all pieces of that id; the other factories run whole at each call. In Steps the
    /// key is the value left before a hit. Steps(3, shard, tint) gives 3 the clip Step(1) and two
    /// chunks, 2 the clip Step(2) and two chunks, and 1 neither, as that hit breaks the piece. When
    /// sounds are passed, their index is that value, and index 0 is a filler that is not read. An
    /// id entered twice silently keeps the later entry.
    /// </summary>
    private static readonly Dictionary<int, Func<Piece3DVisuals>> Kinds = new()
    {
        // Gems.
        [2] = Gem(Sprite.TOPAZ, Piece.COLOR.YELLOW, ElementSounds.Topaz),
        [3] = Gem(Sprite.SAPPHIRE, Piece.COLOR.BLUE, ElementSounds.Sapphire),
        [4] = Gem(Sprite.EMERALD, Piece.COLOR.GREEN, ElementSounds.Emerald),
        [5] = Gem(Sprite.DIAMOND, Piece.COLOR.PURPLE, ElementSounds.Diamond),
        [6] = Gem(Sprite.RUBY, Piece.COLOR.RED, ElementSounds.Ruby),

        // Boosters, with their golden pictures.
        [7] = () => new Booster3DVisuals(Sprite.BOMB, Sprite.GOLDEN_BOMB) { m_AnimationClips = Bomb, m_Size = 1.12f, m_PoolSize = 8 },
        [8] = () => new Booster3DVisuals(Sprite.ROCKET, Sprite.GOLDEN_ROCKET) { m_AnimationClips = Rocket, m_Size = 1.12f, m_PoolSize = 8 },
        [9] = () => new Booster3DVisuals(Sprite.ROCKET, Sprite.GOLDEN_ROCKET)
        {
            m_AnimationClips = Rocket,
            m_Size = 1.12f,
            m_Turn = 90,
            m_GoalSprite = new PiecePicture(Sprite.ROCKET, Turn: -90),
            m_PoolSize = 8,
        },
        [10] = () => new DiscoBallPiece3DVisuals { m_AnimationClips = Disco, m_Size = 1.12f, m_PoolSize = 4 },
        [11] = () => new Booster3DVisuals(Sprite.DRONE, Sprite.GOLDEN_DRONE) { m_AnimationClips = Drone, m_Size = 1.12f, m_PoolSize = 12 },

        // Everyday blockers.
        [12] = () => new Piece3DVisuals(Sprite.GIFT)
        {
            m_AnimationClips = Paper,
            m_BreakAnimations = Steps(3, Sprite.PAPER_SHARD, Palette.Calm.Light),
            m_OnHitAudioClip = ElementSounds.GiftBox,
            m_PoolSize = 12,
        },
        [13] = () => new Piece3DVisuals(Sprite.PETAL)
        {
            m_AnimationClips = Petals,
            m_TurnsByCell = [0, 140, 65],
            m_OnHitAudioClip = ElementSounds.Petal,
            m_CollectableOnBreak = true,
            m_PoolSize = 12,
        },
        [16] = () => new Piece3DVisuals(Sprite.EGG)
        {
            m_AnimationClips = Clay,
            m_Size = 1.06f,
            m_OnHitAudioClip = ElementSounds.Egg,
            m_CollectableOnBreak = true,
            m_IsMaskable = true,
            m_PoolSize = 4,
        },
        [18] = () => new Vase3DVisuals
        {
            m_AnimationClips = With(Porcelain, (ON_RESET, new() { m_Animation = PieceClips.Steady })),
            m_BreakAnimations = Steps([null, ElementSounds.VaseWobble, ElementSounds.VaseCrash]),
            m_Size = 1.06f,
            m_IsMaskable = true,
            m_PoolSize = 8,
        },
        [19] = () => new Piece3DVisuals(Sprite.LION)
        {
            m_AnimationClips = Metal,
            m_BreakAnimations = Steps([null, ElementSounds.LionYawn, ElementSounds.Lion]),
            m_PoolSize = 4,
        },
        [21] = () => new Tileable3DVisuals(Sprite.FROST)
        {
            m_AnimationClips = Glass,
            m_BreakAnimations = Steps(2, Sprite.GLASS_SHARD),
            m_GoalSprite = new PiecePicture(Sprite.FROST_GOAL),
            m_OnHitAudioClip = MaterialSounds.Ice,
            m_PoolSize = 20,
        },
        [22] = () => new Piece3DVisuals(Sprite.SAFE)
        {
            m_AnimationClips = Treasure,
            m_BreakAnimations = Steps([null, ElementSounds.Safe, ElementSounds.Safe, ElementSounds.Safe, ElementSounds.SafeOpen], Sprite.METAL_SHARD),
            m_PoolSize = 2,
        },
        [23] = () => new Piece3DVisuals(Sprite.SONGBIRD)
        {
            m_AnimationClips = With(Leaves, (ON_IDLE, new() { m_Animation = PieceClips.Hop })),
            m_OnHitAudioClip = ElementSounds.Songbird,
            m_CollectableOnBreak = true,
            m_IsMaskable = true,
            m_PoolSize = 8,
        },
        [24] = ColourGift(Piece.COLOR.YELLOW),
        [25] = ColourGift(Piece.COLOR.BLUE),
        [26] = ColourGift(Piece.COLOR.GREEN),
        [27] = ColourGift(Piece.COLOR.PURPLE),
        [28] = ColourGift(Piece.COLOR.RED),
        [30] = () => new Piece3DVisuals(Sprite.PIGGY)
        {
            m_AnimationClips = Piggy,
            m_BreakAnimations = Steps([null, MaterialSounds.Clay, ElementSounds.PiggyBank], Sprite.STONE_SHARD, PiggyPink),
            m_Size = 1.04f,
            m_IsMaskable = true,
            m_Generator = new PieceGenerator(),
            m_PoolSize = 8,
        },
        [32] = () => new Piece3DVisuals(Sprite.WEDDING_RING)
        {
            m_AnimationClips = With(Metal, (ON_RESET, new() { m_Animation = PieceClips.Glint }), (ON_HIT, new() { m_Animation = PieceClips.Glint })),
            m_BreakAnimations = Steps([null, null, ElementSounds.WeddingRings]),
            m_OnHitAudioClip = ElementSounds.WeddingRing,
            m_CollectableOnBreak = true,
            m_PoolSize = 4,
        },
        [33] = () => new Piece3DVisuals(Sprite.VAULT)
        {
            m_AnimationClips = With(Metal, (ON_BREAK, new() { m_Animation = PieceClips.Open, m_OnStart = PieceEffects.Reveal })),
            m_OnHitAudioClip = ElementSounds.MagicVault,
            m_PoolSize = 2,
        },
        [34] = () => new Piece3DVisuals(Sprite.LEAF)
        {
            m_AnimationClips = Leaves,
            m_TurnsByCell = [0, 75, -60],
            m_OnHitAudioClip = MaterialSounds.Leaf,
            m_PoolSize = 12,
        },
        [38] = () => new Piece3DVisuals(Sprite.BREEZE)
        {
            m_AnimationClips = With(Glass, (ON_BREAK, new() { m_Animation = PieceClips.Explode, m_OnStart = PieceEffects.Wind })),
            m_OnHitAudioClip = ElementSounds.Breeze,
            m_PoolSize = 4,
        },
        [40] = () => new Piece3DVisuals(Sprite.HEDGE)
        {
            m_AnimationClips = Throwing(Leaves, MaterialSounds.Leaf),
            m_BreakAnimations = Steps(3, Sprite.LEAF_SHARD),
            m_OnHitAudioClip = ElementSounds.Hedge,
            m_Generator = new PieceGenerator(),
            m_PoolSize = 6,
        },
        [41] = () => new Piece3DVisuals(Sprite.COIN)
        {
            m_AnimationClips = With(Metal, (ON_IDLE, new() { m_Animation = PieceClips.Twirl })),
            m_Size = 0.96f,
            m_OnHitAudioClip = ElementSounds.Coin,
            m_IsMaskable = true,
            m_PoolSize = 20,
        },
        [44] = () => new Tileable3DVisuals(Sprite.VELVET_GOAL)
        {
            m_AnimationClips = Cloth,
            m_BreakAnimations = new Dictionary<int, BreakValueData>
            {
                [2] = new(null, PieceEffects.UpperCloth),
                [1] = new(null, PieceEffects.LowerCloth),
            },
            m_OnHitAudioClip = MaterialSounds.Cloth,
            m_PoolSize = 24,
        },
        [46] = () => new Piece3DVisuals(Sprite.HEAVY_PEARL)
        {
            m_AnimationClips = With(Stone, (ON_BREAK, new() { m_Animation = PieceClips.Explode, m_OnStart = PieceEffects.Gust })),
            m_OnHitAudioClip = ElementSounds.HeavyPearl,
            m_IsMaskable = true,
            m_PoolSize = 2,
        },
        [48] = () => new Piece3DVisuals(Sprite.LAMP)
        {
            m_AnimationClips = With(Lampshade,
                (ON_LOCK, new() { m_Animation = PieceClips.SwitchOff, m_AudioClip = ElementSounds.Lamp }),
                (ON_UNLOCK, new() { m_Animation = PieceClips.SwitchOn, m_AudioClip = ElementSounds.Lamp })),
            m_BreakAnimations = Steps(2, Sprite.STONE_SHARD, Palette.Prize.Light),
            m_OnHitAudioClip = ElementSounds.LampPop,
            m_PoolSize = 6,
        },

        [39] = () => new Obstacle3DVisuals(Sprite.MARBLE) { m_OnClickAudioClip = ElementSounds.MarbleBump, m_PoolSize = 12 },

        // Blockers that generate or collect something, and stay on the board.
        [14] = () => new Piece3DVisuals(Sprite.PEARL_BOX)
        {
            m_AnimationClips = Pearls,
            m_GoalSprite = new PiecePicture(Sprite.PEARL),
            m_CollectAsset = Thing(Sprite.PEARL),
            m_OnHitAudioClip = ElementSounds.PearlBox,
            m_PoolSize = 2,
        },
        [15] = () => new Piece3DVisuals(Sprite.LETTER_BOX)
        {
            m_AnimationClips = With(Metal, (ON_RESET, new() { m_Animation = PieceClips.Post, m_AudioClip = ElementSounds.LetterBox })),
            m_BreakAnimations = Steps(4),
            m_OnHitAudioClip = MaterialSounds.Metal,
            m_Generator = new PieceGenerator(),
            m_PoolSize = 2,
        },
        [20] = () => new Piece3DVisuals(Sprite.BOUQUET)
        {
            m_AnimationClips = Throwing(Flowers, ElementSounds.Bouquet),
            m_OnHitAudioClip = ElementSounds.Bouquet,
            m_Generator = new PieceGenerator(),
            m_PoolSize = 2,
        },
        [37] = () => new Piece3DVisuals(Sprite.BIRD_HOUSE)
        {
            m_AnimationClips = Throwing(Wood, ElementSounds.BirdHouse),
            m_BreakAnimations = new Dictionary<int, BreakValueData> { [1] = new(PieceClips.Step(1)) },
            m_OnHitAudioClip = MaterialSounds.Wood,
            m_Generator = new PieceGenerator(),
            m_PoolSize = 2,
        },
        [42] = () => new Piece3DVisuals(Sprite.TEA_POT)
        {
            m_AnimationClips = With(Porcelain,
                (ON_HIT, new() { m_Animation = PieceClips.Hit }),
                (ON_RESET, new() { m_Animation = PieceClips.Pour, m_OnStart = PieceEffects.Steam, m_AudioClip = ElementSounds.TeaPotPour })),
            m_BreakAnimations = Steps([null, .. ElementSounds.TeaPot.Reverse()]),
            m_PoolSize = 2,
        },
        [45] = () => new Piece3DVisuals(Sprite.SWEET_JAR)
        {
            m_AnimationClips = With(Sweets, (ON_HIT, new() { m_Animation = PieceClips.Step(1) })),
            m_GoalSprite = new PiecePicture(Sprite.SWEET),
            m_CollectAsset = Thing(Sprite.SWEET),
            m_OnHitAudioClip = ElementSounds.SweetJar,
            m_PoolSize = 2,
        },
        [47] = () => new Piece3DVisuals(Sprite.JACKPOT_PIG)
        {
            m_AnimationClips = Treasure,
            m_OnHitAudioClip = ElementSounds.JackpotPig,
            m_Generator = new PieceGenerator { m_GenerationDelay = 0.03f },
            m_PoolSize = 1,
        },

        // Large blockers with their own behaviour.
        [17] = () => new ColoredComponentsContainer3DVisuals(Sprite.PERFUME_CASE)
        {
            m_AnimationClips = Glass,
            m_ColoredComponentsList = [new Potion(0), new Potion(1), new Potion(2), new Potion(3)],
            m_GoalSprite = new PerfumeCasePicture(),
            m_OnHitAudioClip = ElementSounds.Perfume,
            m_PoolSize = 2,
        },
        [29] = () => new Chain3DVisuals
        {
            m_AnimationClips = Linked,
            m_Size = 0.82f,
            m_GoalSprite = new PiecePicture(Sprite.CHAIN_GOAL),
            m_OnHitAudioClip = ElementSounds.Chain,
            m_OnBreakAudioClip = MaterialSounds.Metal,
            m_PoolSize = 4,
        },
        [31] = () => new Curtain3DVisuals
        {
            m_GoalSprite = new PiecePicture(Sprite.CURTAIN_GOAL),
            m_OnHitAudioClip = ElementSounds.CurtainOpen,
            m_OnPieceReachedCurtainAudioClip = ElementSounds.CurtainGem,
            m_PoolSize = 2,
        },
        [35] = () => new ColoredComponentChanger3DVisuals(Sprite.CROWN)
        {
            m_AnimationClips = Metal,
            m_ColoredComponentsList = CrownGems(),
            m_GoalSprite = new PiecePicture(Sprite.CROWN_GOAL),
            m_BreakAnimations = Steps([null, .. ElementSounds.Crown.Reverse()]),
            m_PoolSize = 2,
        },
        [36] = () => new Container3DVisuals(Sprite.SHELF)
        {
            m_AnimationClips = Groups(Metal),
            m_ContainedPieceVisual = () => new Piece3DVisuals(Sprite.SHELF)
            {
                m_AnimationClips = Glass,
                m_BreakAnimations = Steps(2),
                m_OnHitAudioClip = ElementSounds.Turquoise,
                m_IsInside = true,
            },
            m_TileRules = 2,
            m_ColumnPhase = 3,
            m_GoalSprite = new PiecePicture(Sprite.SHELF, Frame: 1),
            m_PoolSize = 4,
        },
        [43] = () => new Container3DVisuals(Sprite.BRICKS)
        {
            m_AnimationClips = Groups(Clay),
            m_ContainedPieceVisual = () => new Piece3DVisuals(Sprite.BRICKS)
            {
                m_AnimationClips = Clay,
                m_BreakAnimations = Steps(3, Sprite.CLAY_SHARD),
                m_OnHitAudioClip = ElementSounds.BrickWall,
                m_IsInside = true,
            },
            m_PoolSize = 4,
        },
        [49] = () => new ColoredComponentChanger3DVisuals(Sprite.ALEXANDRITE)
        {
            m_AnimationClips = Metal,
            m_ColoredComponentsList = [new CrownGem(default, 0.7f)],
            m_GoalSprite = new PiecePicture(Sprite.ALEXANDRITE_GOAL),
            m_OnHitAudioClip = ElementSounds.Alexandrite,
            m_PoolSize = 9,
        },
    };

    /// <summary>
    /// Has to stay below Kinds in this same part of the class: static fields are initialised in
    /// textual order, and above it Kinds would still be null and the type would fail to initialise.
    /// Each id gets one Template, so repeated calls of Find return the same object. The lambda
    /// calls the factory anew at each run, so pieces do not share a visuals object, only what the
    /// factory captured or took from static fields. Ids outside the table, such as 0, 1 or 50, give
    /// null, which callers of Find must handle.
    /// </summary>
    private static readonly Dictionary<int, Template<PieceVisuals>> Templates =
        Kinds.ToDictionary(kind => kind.Key, kind => new Template<PieceVisuals>(() => kind.Value().Build()));

    /// <summary>Returns the template of a piece; null if it has none.</summary>
    public static Template<PieceVisuals>? Find(int pieceId) => Templates.GetValueOrDefault(pieceId);
}
