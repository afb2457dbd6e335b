using static Starveil.Simulation.Board.BlockEvents.EVENT_ACTION;
using static Starveil.Simulation.Board.BlockEvents.EVENT_CONDITION;
using static Starveil.Simulation.Board.BlockEvents.EVENT_TRIGGER;
using BlockBoardEvent = Starveil.Simulation.Board.BlockEvents.BlockBoardEvent;
using EventConditionalBlock = Starveil.Simulation.Board.BlockEvents.BlockBoardEvent.EventConditionalBlock;
using GENERATION_TYPE = Starveil.Simulation.Piece.GenerationSpecs.GENERATION_TYPE;

namespace Starveil.Rules.Tests.Simulation;

/// <summary>What a board can hold, by the identifiers of the level format.</summary>
public enum Element : byte
{
    HOLE, FLOOR, YELLOW, BLUE, GREEN, PURPLE, RED, BOMB, ROCKET_H, ROCKET_V, DISCO, DRONE, GIFT_BOX, PETAL, PEARL_BOX, LETTER_BOX,
    EGG, PERFUME_CASE, VASE, LION, BOUQUET, FROST, SAFE, SONGBIRD, YELLOW_GIFT, BLUE_GIFT, GREEN_GIFT, PURPLE_GIFT, RED_GIFT,
    CHAIN, PIGGY_BANK, CURTAIN, WEDDING_RING, MAGIC_VAULT, LEAF, CROWN, SHELF, BIRD_HOUSE, BREEZE, MARBLE, HEDGE, COIN, TEA_POT,
    BRICK_WALL, VELVET, SWEET_JAR, HEAVY_PEARL, JACKPOT_PIG, LAMP, ALEXANDRITE,
}

/// <summary>The templates of the elements, and the tuning they were designed with.</summary>
internal static class Elements
{
    /// <summary>The layer that an element stands on.</summary>
    public static int LayerOf(Element id) => id switch
    {
        Element.HOLE or Element.FLOOR or Element.MARBLE => 0,
        Element.PETAL or Element.VELVET => 1,
        Element.FROST or Element.CHAIN or Element.LEAF => 3,
        Element.CURTAIN => 4,
        _ => 2,
    };

    /// <summary>A new set of templates: a level changes its own.</summary>
    public static List<Piece> Templates() => [.. Enumerable.Range(0, 50).Select(id => Define((Element)id).GetPiece((byte)id)!)];

    public static Simulator.GameConstants Constants() => new()
    {
        m_PieceMaxFallSpeed = 0.4,
        m_PieceDiagonalStartSpeed = 0.15,
        m_PieceFallAccelerationPerTick = 0.03,
        m_PiecesBreakTime = 12,
        m_PiecesBreakTimeDrone = 10,
        m_PieceFusionTime = 10,
        m_PieceSwitchTime = 10,
        m_DelayUntilFall = 1,
        m_SpawnDelay = 6,
        m_GenerationDelay = 30,
        m_TimePerTile = 6,
        m_DoubleSuperLightBallInterval = 84,
        m_SubsequentBombAnimationTime = 18,
        m_SubsequentBombExplosionDelayAfterAnimation = 6,
        m_BoosterEditorConfig =
        [
            Times(EffectBase.EFFECT_TYPE.ROW, 4, 3), Times(EffectBase.EFFECT_TYPE.COLUMN, 4, 3), Times(EffectBase.EFFECT_TYPE.AREA, 4, 1),
            Times(EffectBase.EFFECT_TYPE.CROSS, 0, 3), Times(EffectBase.EFFECT_TYPE.SELECTED_COLOR, 12, 3),
            Times(EffectBase.EFFECT_TYPE.SELECTED_CONVERT, 8, 3), Times(EffectBase.EFFECT_TYPE.DRONE_SIMPLE, 10, 2),
            Times(EffectBase.EFFECT_TYPE.DRONE_FUSION, 10, 2), Times(EffectBase.EFFECT_TYPE.DIAGONAL, 0, 3),
        ],
        m_PowerUpEditorConfig =
        [
            .. Enum.GetValues<PowerUp.POWERUP_TYPE>().Where(type => type != PowerUp.POWERUP_TYPE.UNDEFINED).Select(type =>
                new Simulator.GameConstants.PowerUpConfig
                {
                    m_PowerUpType = type,
                    m_IntervalTicks = (short)(type is PowerUp.POWERUP_TYPE.ROW or PowerUp.POWERUP_TYPE.COLUMN ? 2 : 1),
                }),
        ],
        m_RewardedActionConfig = [.. Rewards()],
        m_FusionConfig = [.. Fusions()],
        m_DifficultyMultiplier = [new() { first = Level.DIFFICULTY.DIFFICULT, second = 2 }, new() { first = Level.DIFFICULTY.SUPER_DIFFICULT, second = 3 }],
        m_GenerationRotation =
            [Booster.BOOSTER_TYPE.ROCKET_H, Booster.BOOSTER_TYPE.BOMB, Booster.BOOSTER_TYPE.ROCKET_V, Booster.BOOSTER_TYPE.BOMB],
        m_EndLevelBoosterValue =
            [.. BoosterTypes.Select(type => new Simulator.GameConstants.Pair<Booster.BOOSTER_TYPE, int>
                { first = type, second = type == Booster.BOOSTER_TYPE.DISCO ? 2 : 1 })],
    };

    private static readonly Booster.BOOSTER_TYPE[] BoosterTypes =
        [.. Enum.GetValues<Booster.BOOSTER_TYPE>().Where(type => type != Booster.BOOSTER_TYPE.UNDEFINED)];

    private static PieceDef Define(Element id) => id switch
    {
        Element.HOLE or Element.MARBLE => new() { m_PieceType = Piece.TYPE.TILE, m_TileType = Tile.TILE_TYPE.OBSTACLE },
        Element.FLOOR => new() { m_PieceType = Piece.TYPE.TILE, m_TileType = Tile.TILE_TYPE.STANDARD },
        Element.YELLOW => Gem(Piece.COLOR.YELLOW),
        Element.BLUE => Gem(Piece.COLOR.BLUE),
        Element.GREEN => Gem(Piece.COLOR.GREEN),
        Element.PURPLE => Gem(Piece.COLOR.PURPLE),
        Element.RED => Gem(Piece.COLOR.RED),
        Element.BOMB => Boost(Booster.BOOSTER_TYPE.BOMB),
        Element.ROCKET_H => Boost(Booster.BOOSTER_TYPE.ROCKET_H),
        Element.ROCKET_V => Boost(Booster.BOOSTER_TYPE.ROCKET_V),
        Element.DISCO => Boost(Booster.BOOSTER_TYPE.DISCO),
        Element.DRONE => Boost(Booster.BOOSTER_TYPE.DRONE),
        Element.GIFT_BOX => Blocker(max: 3),
        Element.PETAL => Lining(1, Piece.GENERATION_POSITION.DOWN),
        Element.PEARL_BOX => Immune(2, 2, [On(BLOCK_HIT, HIT_DIFFERENT_SOURCE, COLLECT), On(GOAL_UPDATE, INTERNAL_GOAL_COMPLETED, BREAK)], unlimited: true),
        Element.LETTER_BOX => Immune(1, 2, [On(BLOCK_HIT_MATCH, LAST_STATE_REACHED, RESET, GENERATE)], max: 4, makes: Makes(Element.DRONE, 1)),
        Element.EGG => Faller([On(TICK, BOARD_BOTTOM, BREAK)]),
        Element.PERFUME_CASE => Immune(2, 2, [On(BLOCK_HIT, COLOR_CONTAINER_EMPTY, BREAK)]),
        Element.VASE => Blocker(max: 2, falls: true, events: [On(ACTION_MADE, NOT_CONSECUTVE_ACTION, RESET)]),
        Element.LION => Immune(1, 1, [On(BLOCK_HIT, FIRST_HIT_BOOSTER, HIT)], max: 2),
        Element.BOUQUET => Immune(2, 2, [On(BLOCK_HIT, TRUE, GENERATE), On(ACTION_MADE, INTERNAL_GOAL_COMPLETED, BREAK)], makes: Makes(Element.PETAL, 3)),
        Element.FROST => Cover(2),
        Element.SAFE => Immune(2, 2, [On(BLOCK_HIT, FIRST_HIT_BOOSTER_AND_ONE_HIT, HIT)], max: 4),
        Element.SONGBIRD => Blocker(falls: true),
        Element.YELLOW_GIFT => ColorGift(Piece.COLOR.YELLOW, Element.ROCKET_H),
        Element.BLUE_GIFT => ColorGift(Piece.COLOR.BLUE, Element.ROCKET_V),
        Element.GREEN_GIFT => ColorGift(Piece.COLOR.GREEN, Element.DRONE),
        Element.PURPLE_GIFT => ColorGift(Piece.COLOR.PURPLE, Element.DISCO),
        Element.RED_GIFT => ColorGift(Piece.COLOR.RED, Element.BOMB),
        Element.CHAIN => Group([On(BLOCK_HIT, ON_TRAIL_REMOVED, BREAK)], allowsMatchBelow: false),
        Element.PIGGY_BANK => Blocker(max: 2, falls: true, events: [On(BLOCK_BREAK, TRUE, GENERATE)], makes: Makes(Element.COIN, 4, adds: true)),
        Element.CURTAIN => Immune(2, 2, [On(BLOCK_BROKEN, CUSTOM_INTERNAL_GOAL_REACHED, BREAK)], allowsMatchBelow: false),
        Element.WEDDING_RING => Faller(
            [On(ACTION_MADE, When(NOT_COMPANION_ADJACENT, 0, RESET), When(TRUE, 0, HIT))], max: 2, target: Piece.DRONE_TARGET_TYPE.NORMAL),
        Element.MAGIC_VAULT => Immune(1, 1, [On(ACTION_MADE, NOT_COMPANION_ADJACENT, BREAK)]),
        Element.LEAF => Cover(1, Piece.GENERATION_POSITION.UP),
        Element.CROWN => Blocker(max: 6, width: 2, height: 2, color: Piece.COLOR.RED, events: [On(ACTION_MADE, TRUE, COLOR_CHANGE)]),
        Element.SHELF => Group([On(BLOCK_HIT, ON_TRAIL_INTERNAL_PIECES_BROKEN, BREAK)]),
        Element.BIRD_HOUSE => Immune(1, 2, [On(BLOCK_HIT, HIT_DIFFERENT_SOURCE, GENERATE),
            On(GOAL_UPDATE, INTERNAL_GOAL_COMPLETED, SET_LAST_STATE, DISABLE)], makes: Makes(Element.SONGBIRD, 2)),
        Element.BREEZE => Immune(1, 1, [On(BLOCK_HIT_BOOSTER, When(TRUE, 6, BOMB, BREAK))]),
        Element.HEDGE => Blocker(max: 3, events: [On(ACTION_MADE, NOT_CONSECUTVE_ACTION, GENERATE)], makes: Makes(Element.LEAF, 1, adds: true)),
        Element.COIN => Blocker(falls: true, switchable: true),
        Element.TEA_POT => Immune(2, 2, [On(BLOCK_HIT_MATCH, When(LAST_STATE_REACHED, 14, BOMB, RESET))], max: 5),
        Element.BRICK_WALL => Group([On(BLOCK_HIT, ON_ANY_INTERNAL_PIECE_BROKEN, CHAIN_BREAK)]),
        Element.VELVET => Lining(2, Piece.GENERATION_POSITION.REFILL),
        Element.SWEET_JAR => Immune(2, 2, [On(BLOCK_HIT, BLACKLIST_FIRST_SOURCE, COLLECT), On(GOAL_UPDATE, INTERNAL_GOAL_COMPLETED, BREAK)], unlimited: true),
        Element.HEAVY_PEARL => Faller([On(TICK, BOARD_BOTTOM, BOMB, BREAK)]),
        Element.JACKPOT_PIG => Immune(2, 2, [On(BLOCK_BROKEN, CUSTOM_INTERNAL_GOAL_REACHED, GENERATE, BREAK)], makes: Makes(Element.COIN, 10, adds: true)),
        Element.LAMP => Blocker(max: 2, events: [On(ACTION_MADE, When(IS_ODD_ACTION, 0, LOCK_PIECE), When(IS_EVEN_ACTION, 0, UNLOCK_PIECE))]),
        Element.ALEXANDRITE => Blocker(falls: true, color: Piece.COLOR.BLUE, events: [On(ACTION_MADE, TRUE, COLOR_CHANGE)]),
        _ => throw new ArgumentOutOfRangeException(nameof(id), id, "There are 50 elements."),
    };

    private static PieceDef Gem(Piece.COLOR color) => new()
    {
        m_PieceType = Piece.TYPE.BLOCK,
        m_BlockType = Block.BLOCK_TYPE.STANDARD,
        m_Color = color,
        m_Switchable = true,
        m_TransmitBoosterHit = true,
    };

    private static PieceDef Boost(Booster.BOOSTER_TYPE type) =>
        new() { m_PieceType = Piece.TYPE.BOOSTER, m_BoosterType = type, m_Switchable = true, m_Color = Piece.COLOR.NONE };

    private static PieceDef Blocker(int max = 1, bool falls = false, bool switchable = false, short width = 1, short height = 1,
        Piece.COLOR color = Piece.COLOR.NONE, BlockBoardEvent[]? events = null, Piece.GenerationSpecs? makes = null) => new()
        {
            m_PieceType = Piece.TYPE.BLOCK,
            m_BlockType = Block.BLOCK_TYPE.BLOCK,
            m_Color = color,
            m_MatchOnlySameColor = color != Piece.COLOR.NONE,
            m_Switchable = switchable,
            m_GravityInmune = !falls,
            m_MaxBreakValue = max,
            m_Width = width,
            m_Heigth = height,
            m_EventTriggers = events != null,
            m_BlockEvents = events,
            m_IsGenerator = makes != null,
            m_GenerationSpecs = makes ?? new(),
        };

    private static PieceDef Immune(short width, short height, BlockBoardEvent[] events, int max = 1, Piece.GenerationSpecs? makes = null,
        bool unlimited = false, bool allowsMatchBelow = true)
    {
        var def = Blocker(max, width: width, height: height, events: events, makes: makes);
        (def.m_MatchInmune, def.m_BoosterInmune, def.m_AllowsMatchBelow) = (true, true, allowsMatchBelow);
        def.m_DroneTargetType = unlimited ? Piece.DRONE_TARGET_TYPE.UNLIMITED : Piece.DRONE_TARGET_TYPE.NORMAL;
        return def;
    }

    private static PieceDef Faller(BlockBoardEvent[] events, int max = 1, Piece.DRONE_TARGET_TYPE target = Piece.DRONE_TARGET_TYPE.BELOW)
    {
        var def = Immune(1, 1, events, max);
        (def.m_GravityInmune, def.m_Switchable, def.m_DroneTargetType) = (false, true, target);
        return def;
    }

    private static PieceDef Group(BlockBoardEvent[] events, bool allowsMatchBelow = true)
    {
        var def = Immune(1, 1, events, allowsMatchBelow: allowsMatchBelow);
        def.m_IsGroup = true;
        return def;
    }

    private static PieceDef ColorGift(Piece.COLOR color, Element inside) => Blocker(color: color, events: [On(BLOCK_BREAK, TRUE, GENERATE)],
        makes: new() { m_GenerationType = GENERATION_TYPE.AREA, m_GeneratedPieceId = (byte)inside, m_GenerationAmount = 1 });

    private static PieceDef Lining(int max, Piece.GENERATION_POSITION position)
    {
        var def = Blocker(max);
        (def.m_TransmitsSwitch, def.m_GenerationPosition) = (true, position);
        return def;
    }

    private static PieceDef Cover(int max, Piece.GENERATION_POSITION position = Piece.GENERATION_POSITION.REFILL)
    {
        var def = Blocker(max);
        (def.m_AllowsMatchBelow, def.m_GenerationPosition) = (false, position);
        return def;
    }

    private static Piece.GenerationSpecs Makes(Element id, int amount, bool adds = false) => new()
    {
        m_GenerationType = GENERATION_TYPE.RANDOM,
        m_GeneratedPieceId = (byte)id,
        m_GenerationAmount = amount,
        m_IncrementsGoal = adds,
    };

    private static BlockBoardEvent On(Board.BlockEvents.EVENT_TRIGGER trigger, Board.BlockEvents.EVENT_CONDITION condition,
        params Board.BlockEvents.EVENT_ACTION[] actions) => On(trigger, When(condition, 0, actions));

    private static BlockBoardEvent On(Board.BlockEvents.EVENT_TRIGGER trigger, params EventConditionalBlock[] conditions) =>
        new() { m_EventTrigger = trigger, m_EventConditions = conditions };

    private static EventConditionalBlock When(Board.BlockEvents.EVENT_CONDITION condition, short delay,
        params Board.BlockEvents.EVENT_ACTION[] actions) =>
        new() { m_EventCondition = condition, m_EventActionsDelay = delay, m_EventActions = actions };

    private static Simulator.GameConstants.BoostersConfig Times(EffectBase.EFFECT_TYPE type, short initial, short interval) =>
        new() { m_EffectType = type, m_InitialTicks = initial, m_IntervalTicks = interval };

    private static IEnumerable<Simulator.GameConstants.FusionConfig> Fusions() =>
        from first in BoosterTypes
        from second in BoosterTypes
        where first <= second
        select new Simulator.GameConstants.FusionConfig { m_Booster1 = first, m_Booster2 = second, m_TickAmount = FusionTicks(first, second) };

    private static short FusionTicks(Booster.BOOSTER_TYPE first, Booster.BOOSTER_TYPE second) => (first, second) switch
    {
        (Booster.BOOSTER_TYPE.DISCO, Booster.BOOSTER_TYPE.DISCO) => 36,
        (_, Booster.BOOSTER_TYPE.DISCO) => 12,
        (Booster.BOOSTER_TYPE.DRONE, _) => 8,
        (Booster.BOOSTER_TYPE.BOMB, Booster.BOOSTER_TYPE.BOMB) => 40,
        (_, Booster.BOOSTER_TYPE.BOMB) => 24,
        _ => 14,
    };

    private static IEnumerable<Simulator.GameConstants.ActionRewards> Rewards()
    {
        foreach (var first in BoosterTypes)
        {
            var disco = first == Booster.BOOSTER_TYPE.DISCO;
            yield return Reward(Board.REWARDED_ACTION.PLAYER_BOOSTER, disco ? 3 : 1, disco ? 5 : first == Booster.BOOSTER_TYPE.BOMB ? 3 : 2, first);
            foreach (var second in BoosterTypes.Where(second => first <= second))
            {
                var discos = (disco ? 1 : 0) + (second == Booster.BOOSTER_TYPE.DISCO ? 1 : 0);
                var (min, max) = discos switch { 0 => (1, 3), 1 => (3, 6), _ => (8, 12) };
                yield return Reward(Board.REWARDED_ACTION.BOOSTER_COMBINATION, min, max, first, second);
            }
        }
        yield return Reward(Board.REWARDED_ACTION.AUTO_MATCH, 0, 1);
        yield return Reward(Board.REWARDED_ACTION.AUTO_BOOSTER, 0, 1);
        yield return Reward(Board.REWARDED_ACTION.GOAL_COMPLETED, 4, 4);
    }

    private static Simulator.GameConstants.ActionRewards Reward(Board.REWARDED_ACTION action, int min, int max,
        Booster.BOOSTER_TYPE booster1 = default, Booster.BOOSTER_TYPE booster2 = default) =>
        new() { m_Action = action, m_MinReward = min, m_MaxReward = max, m_Booster1 = booster1, m_Booster2 = booster2 };
}
