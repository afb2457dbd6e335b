/*
 * Builds the tables that say which clip, effects and sound a piece plays at each trigger. Gem,
 * Blocker and Booster each lay out a complete table for one kind of piece, while With, Throwing
 * and Groups derive a new table from an existing one. The static fields are built once, in textual
 * order, and then shared by reference, so a field has to stand below the ones it reads, and
 * changing a table at run time would change it for all its users. A trigger without an entry has
 * no key, so look it up with that in mind.
 */
using SkiaSharp;
using Starveil.Ui;
using static Starveil.LevelVisuals.PieceAnimationTrigger;
using Animations = System.Collections.Generic.Dictionary<Starveil.LevelVisuals.PieceAnimationTrigger, Starveil.LevelVisuals.AnimationData>;

namespace Starveil.LevelVisuals;

/// <summary>The animations that families of pieces share, by trigger.</summary>
public static class PieceAnimations
{
    /// <summary>
    /// An empty table. With and Groups cannot take it as a family, since both read ON_BREAK by
    /// index and would throw.
    /// </summary>
    public static readonly Animations None = [];

    /// <summary>
    /// Has to stay above Piggy, which would otherwise read a default, fully transparent colour
    /// during static initialisation.
    /// </summary>
    public static readonly SKColor PiggyPink = Palette.Craft.Light.Blend(SKColors.White, 0.45f);

    // Blockers, by what they break into.
    public static readonly Animations Paper = Blocker(Sprite.PAPER_SHARD, Palette.Cream);
    public static readonly Animations Leaves = Blocker(Sprite.LEAF_SHARD, Palette.Go.Light);
    /// <summary>
    /// Same shard as Paper, but the third argument tints it; Paper leaves the tint out and gets
    /// white.
    /// </summary>
    public static readonly Animations Petals = Blocker(Sprite.PAPER_SHARD, Palette.Craft.Light, Palette.Craft.Light);
    public static readonly Animations Flowers = Blocker(Sprite.LEAF_SHARD, Palette.Craft.Light, inside: Sprite.PETAL);
    public static readonly Animations Clay = Blocker(Sprite.CLAY_SHARD, Palette.Copper.Light);
    public static readonly Animations Piggy = Blocker(Sprite.STONE_SHARD, PiggyPink, PiggyPink, Sprite.COIN);
    /// <summary>
    /// Linked copies the break entries of this table, so it has to be initialised first; otherwise
    /// Groups would receive null.
    /// </summary>
    public static readonly Animations Metal = Blocker(Sprite.METAL_SHARD, Palette.GoldLight);
    public static readonly Animations Treasure = Blocker(Sprite.METAL_SHARD, Palette.GoldLight, inside: Sprite.COIN);
    public static readonly Animations Stone = Blocker(Sprite.STONE_SHARD, Palette.Mist);
    public static readonly Animations Pearls = Blocker(Sprite.STONE_SHARD, Palette.Mist, Palette.Craft.Light, Sprite.PEARL);
    public static readonly Animations Glass = Blocker(Sprite.GLASS_SHARD, Palette.Info.Light);
    public static readonly Animations Sweets = Blocker(Sprite.GLASS_SHARD, Palette.Info.Light, inside: Sprite.SWEET);
    public static readonly Animations Lampshade = Blocker(Sprite.STONE_SHARD, Palette.Prize.Light, Palette.Prize.Light);
    public static readonly Animations Wood = Blocker(Sprite.WOOD_SHARD, Palette.Copper.Base);
    public static readonly Animations Porcelain = Blocker(Sprite.STONE_SHARD, Palette.Ivory);
    public static readonly Animations Cloth = Blocker(Sprite.PAPER_SHARD, Palette.Info.Base, Palette.Go.Base.Blend(Palette.Info.Base, 0.5f));

    /// <summary>For the chain: its links move separately, so there is nothing to play for the whole piece until it breaks.</summary>
    public static readonly Animations Linked = Groups(Metal);

    /// <summary>
    /// Explode ends at scale 0, and Tremble moves only angle and glow, so the loop sets no new
    /// scale.
    /// </summary>
    public static readonly Animations Bomb =
        Booster(PieceClips.Breathe, new() { m_Animation = PieceClips.Explode, m_OnStart = BoosterEffects.Blast }, PieceClips.Tremble);
    public static readonly Animations Rocket =
        Booster(PieceClips.Breathe, new() { m_Animation = PieceClips.Launch, m_OnStart = PieceEffects.Reveal }, PieceClips.Tremble);
    /// <summary>
    /// Rise ends at scale 1.25 and glow 0.12, exactly where Dazzle begins, so the change to the
    /// loop shows no jump. Keep these numbers equal when changing either clip.
    /// </summary>
    public static readonly Animations Disco = With(
        Booster(PieceClips.Glitter, new() { m_Animation = PieceClips.Rise, m_OnStart = PieceEffects.Reveal }, PieceClips.Dazzle),
        (ON_BREAK, new() { m_Animation = PieceClips.Burst, m_OnStart = BoosterEffects.Glitter }));
    /// <summary>
    /// LiftOff hands over to Fly at scale 1.2. ON_CHARGED is replaced because Charge does not touch
    /// the picture frames, whereas Buzz runs 4 frames 30 times in 3 seconds, 40 a second, and keeps
    /// the wings beating.
    /// </summary>
    public static readonly Animations Drone = With(
        Booster(PieceClips.Hover, new() { m_Animation = PieceClips.LiftOff, m_OnStart = PieceEffects.Gust }, PieceClips.Fly),
        (ON_CHARGED, new() { m_Animation = PieceClips.Buzz }));

    public static Animations Gem(Sprite gem, SKColor color, SoundClip chime)
    {
        // The splinters wait for the event that Pop raises after 0.07 seconds, when the gem is at
        // its widest, 1.12 times its size; the shine starts with the clip.
        var pop = new AnimationData
        {
            m_Animation = PieceClips.Pop,
            m_OnStart = PieceEffects.Shine(color),
            m_OnEventTriggered = PieceEffects.Splinters(gem, color),
        };
        // The chime goes into a copy made for ON_MATCH, so the two break entries, which share the
        // plain data, stay without it.
        return new()
        {
            [ON_TPOSE] = new() { m_Animation = PieceClips.Rest },
            [ON_CLICK] = new() { m_Animation = PieceClips.Refuse },
            [ON_FALL] = new() { m_Animation = PieceClips.Land },
            [ON_MATCH] = pop with { m_AudioClip = chime },
            [ON_BREAK] = pop,
            [ON_BREAK_BY_BOOSTER] = pop,
        };
    }

    /// <summary>Returns the animations of a family with some of them replaced.</summary>
    public static Animations With(Animations family, params (PieceAnimationTrigger Trigger, AnimationData Data)[] others)
    {
        // Works on a copy, because the family is usually one of the shared static tables. The
        // family must contain ON_BREAK, even if the replacements bring their own.
        var animations = new Animations(family);
        // Adds missing triggers as well as replacing existing ones: Throwing adds ON_USE, which
        // blockers lack. If a trigger is given twice, the last one wins.
        foreach (var (trigger, data) in others) animations[trigger] = data;
        // A piece with its own ending has it whatever breaks the piece.
        if (animations[ON_BREAK] != family[ON_BREAK]) animations[ON_BREAK_BY_BOOSTER] = animations[ON_BREAK];
        // Disco replaces ON_BREAK, so its glitter also plays when a booster breaks it; Drone
        // changes only ON_CHARGED and keeps both family endings. A separate ON_BREAK_BY_BOOSTER
        // passed along with a new ON_BREAK is overwritten.
        return animations;
    }

    /// <summary>Adds the animation of a blocker that throws something onto the board.</summary>
    public static Animations Throwing(Animations family, SoundClip sound) =>
        With(family, (ON_USE, new() { m_Animation = PieceClips.Throw, m_AudioClip = sound }));

    /// <summary>For blockers whose parts are animated separately: the whole piece only plays its end.</summary>
    public static Animations Groups(Animations family) =>
        new() { [ON_BREAK] = family[ON_BREAK], [ON_BREAK_BY_BOOSTER] = family[ON_BREAK_BY_BOOSTER] };

    /// <summary>A gift in coloured paper.</summary>
    public static Animations Wrapped(SKColor paper) => Blocker(Sprite.PAPER_SHARD, paper, paper);

    /// <param name="tint">Colours the shards.</param>
    /// <param name="inside">What flies out at the end.</param>
    private static Animations Blocker(Sprite shard, SKColor dust, SKColor? tint = null, Sprite? inside = null)
    {
        var color = tint ?? SKColors.White;
        // One ending serves match, break and booster alike, and only here does the content passed
        // as inside fly out; a hit throws chips without it.
        var burst = new AnimationData { m_Animation = PieceClips.Burst, m_OnStart = PieceEffects.Material(shard, color, dust, inside) };
        // Hit returns to scale 1 and angle 0, so the blocker can be hit again, while Burst ends at
        // scale 0.
        return new()
        {
            [ON_TPOSE] = new() { m_Animation = PieceClips.Rest },
            [ON_CLICK] = new() { m_Animation = PieceClips.Refuse },
            [ON_FALL] = new() { m_Animation = PieceClips.Land },
            [ON_HIT] = new() { m_Animation = PieceClips.Hit, m_OnStart = PieceEffects.Chips(shard, color, dust) },
            [ON_RESET] = new() { m_Animation = PieceClips.Restore },
            [ON_MATCH] = burst,
            [ON_BREAK] = burst,
            [ON_BREAK_BY_BOOSTER] = burst,
        };
    }

    /// <param name="idle">What it does while nothing happens.</param>
    /// <param name="use">How it goes off.</param>
    /// <param name="loop">What it does from then on, until it ends.</param>
    private static Animations Booster(Clip idle, AnimationData use, Clip loop) => new()
    {
        [ON_TPOSE] = new() { m_Animation = PieceClips.Rest },
        [ON_CLICK] = new() { m_Animation = PieceClips.Refuse },
        [ON_FALL] = new() { m_Animation = PieceClips.Land },
        [ON_IDLE] = new() { m_Animation = idle },
        [ON_CREATED] = new()
        {
            m_Animation = PieceClips.Appear,
            m_OnStart = PieceEffects.Reveal,
            m_OptionalAnimations = [new(PieceClips.Conjure, PieceEffects.GoldenReveal)],
        },
        [ON_SPECIAL_CREATION] = new() { m_Animation = PieceClips.Conjure, m_OnStart = PieceEffects.Reveal },
        [ON_CHARGED] = new() { m_Animation = PieceClips.Charge },
        [ON_USE] = use,
        [ON_LOOP] = new() { m_Animation = loop },
        [ON_FUSION] = new() { m_Animation = loop, m_OnStart = PieceEffects.Reveal },
        [ON_BREAK] = new() { m_Animation = PieceClips.Burst },
        [ON_BREAK_BY_BOOSTER] = new() { m_Animation = PieceClips.Burst },
    };
}
