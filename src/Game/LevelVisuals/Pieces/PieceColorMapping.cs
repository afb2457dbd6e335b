namespace Starveil.LevelVisuals;

/// <summary>The colours in which flat pieces are painted.</summary>
public enum SpriteColor { UNDEFINED, BLUE, GREEN, YELLOW, ORANGE, RED, PURPLE, WILD, EMPTY }

/// <summary>Converts the colours of the rules to those of flat pieces, which are numbered differently.</summary>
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
