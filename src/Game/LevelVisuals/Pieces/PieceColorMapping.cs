namespace Starveil.LevelVisuals;

/// <summary>The colours in which flat pieces are painted.</summary>
public enum SpriteColor { UNDEFINED, BLUE, GREEN, YELLOW, ORANGE, RED, PURPLE, WILD, EMPTY }

/// <summary>The colours of the rules as flat pieces know them. The two number them differently.</summary>
public static class PieceColorMapping
{
    public static SpriteColor ToSpriteColor(this Piece.COLOR color) => color switch
    {
        Piece.COLOR.YELLOW => SpriteColor.YELLOW,
        Piece.COLOR.BLUE => SpriteColor.BLUE,
        Piece.COLOR.RED => SpriteColor.RED,
        Piece.COLOR.GREEN => SpriteColor.GREEN,
        Piece.COLOR.PURPLE => SpriteColor.PURPLE,
        _ => SpriteColor.UNDEFINED,
    };
}
