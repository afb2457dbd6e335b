using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>A coloured part of a blocker, which is destroyed on its own.</summary>
public abstract class ColoredComponent(Sprite sprite, Vector2 place, float size)
{
    public PieceSprite Picture { get; } = new(sprite) { Position = new Vector3(place, 0), Scale = new Vector3(size) };

    public abstract void SetColor(Piece.COLOR color);

    public abstract void StartDestroy();

    /// <summary>The effect that the part leaves behind; null for none.</summary>
    public virtual EffectStyle? Remains => null;

    /// <summary>Called when the effect of the destruction is over.</summary>
    public virtual void EndDestroy() => Picture.Active = false;
}

/// <summary>A gem in a setting: it shrinks away.</summary>
public sealed class CrownGem(Vector2 place, float size) : ColoredComponent(Sprite.RUBY, place, size)
{
    private const float ShrinkTime = 0.5f;

    public override void SetColor(Piece.COLOR color) => Picture.Sprite = color.Gem();

    public override void StartDestroy() => Picture.ScaleTo(0, ShrinkTime).With(Ease.IN_BACK).Play();
}

/// <summary>A bottle of perfume in its case, which releases its scent when it is destroyed.</summary>
/// <param name="place">The position in the case, counted row by row.</param>
public sealed class Potion(int place) : ColoredComponent(Sprite.FLACON, PlaceOf(place), SIZE)
{
    /// <summary>In cells.</summary>
    public const float SIZE = 0.82f;

    private static readonly EffectStyle[] Scents = [.. Enum.GetValues<Piece.COLOR>().Select(PieceEffects.Scent)];

    private Piece.COLOR m_Color;

    public override EffectStyle Remains => Scents[(int)m_Color];

    /// <summary>Returns the position of a bottle relative to the centre of the case, in cells.</summary>
    public static Vector2 PlaceOf(int place) => new(-0.39f + 0.78f * (place % 2), 0.39f - 0.78f * (place / 2));

    public override void SetColor(Piece.COLOR color)
    {
        m_Color = color;
        Picture.Frame = color.Frame();
    }

    public override void StartDestroy() => Picture.Active = false;
}
