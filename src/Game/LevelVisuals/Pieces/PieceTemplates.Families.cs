using System.Numerics;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>What several kinds of pieces are made with.</summary>
public static partial class PieceTemplates
{
    private static Func<Piece3DVisuals> Gem(Sprite sprite, Piece.COLOR color, SoundClip chime)
    {
        var animations = PieceAnimations.Gem(sprite, PieceEffects.ColorOf(color), chime);
        return () => new StandardPiece3DVisuals(sprite)
        {
            m_AnimationClips = animations,
            m_OnHitAudioClip = chime,
            m_CollectableOnBreak = true,
            m_IsMaskable = true,
            m_PoolSize = 30,
        };
    }

    private static Func<Piece3DVisuals> ColourGift(Piece.COLOR color)
    {
        var animations = PieceAnimations.Wrapped(PieceEffects.ColorOf(color));
        return () => new Piece3DVisuals(Sprite.COLOUR_GIFT, color.Frame())
        {
            m_AnimationClips = animations,
            m_OnHitAudioClip = ElementSounds.ColourGift,
            m_Generator = new PieceGenerator(),
            m_PoolSize = 6,
        };
    }

    private static CrownGem[] CrownGems()
    {
        Vector2[] sockets = [new(0, -0.46f), new(-0.54f, -0.40f), new(0.54f, -0.40f), new(0, 0.04f), new(-0.66f, 0.08f), new(0.66f, 0.08f)];
        return [.. sockets.Select(socket => new CrownGem(socket, 0.52f))];
    }

    /// <summary>Something small that flies to a goal.</summary>
    private static Template<Body> Thing(Sprite sprite) =>
        new(() => new Body { Name = sprite.ToString(), Children = [new PieceSprite(sprite) { PixelsPerUnit = 2 * PieceAtlas.TILE }] });

    /// <summary>Returns the steps of a piece that has a picture for each of its values.</summary>
    /// <param name="shard">The chunks that fall off with every step.</param>
    /// <param name="tint">Colours the chunks.</param>
    private static Dictionary<int, BreakValueData> Steps(int values, Sprite? shard = null, SKColor? tint = null) =>
        Steps(new SoundClip?[values + 1], shard, tint);

    /// <summary>The steps of a piece with a picture and a sound for each value that it can lose.</summary>
    private static Dictionary<int, BreakValueData> Steps(SoundClip?[] sounds, Sprite? shard = null, SKColor? tint = null)
    {
        var steps = new Dictionary<int, BreakValueData>();
        for (var value = sounds.Length - 1; value > 0; value--)
        {
            // The last hit breaks the piece, which needs no other picture.
            var clip = value > 1 ? PieceClips.Step(sounds.Length - value) : null;
            Sprite[] chunks = shard is { } chunk && value > 1 ? [chunk, chunk] : [];
            steps[value] = new BreakValueData(clip, null, sounds[value], chunks) { m_Tint = tint ?? SKColors.White };
        }
        return steps;
    }
}
