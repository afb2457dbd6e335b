namespace Starveil.LevelVisuals;

/// <summary>The colours of the rules as the atlas knows them.</summary>
public static class GemColors
{
    /// <summary>The gem of a colour. Purple is the diamond.</summary>
    public static Sprite Gem(this Piece.COLOR color) => color switch
    {
        Piece.COLOR.RED => Sprite.RUBY,
        Piece.COLOR.BLUE => Sprite.SAPPHIRE,
        Piece.COLOR.GREEN => Sprite.EMERALD,
        Piece.COLOR.YELLOW => Sprite.TOPAZ,
        Piece.COLOR.PURPLE => Sprite.DIAMOND,
        _ => throw new ArgumentOutOfRangeException(nameof(color), color, "There is no gem of that colour."),
    };

    /// <summary>The picture of a colour, of things that have one for each.</summary>
    public static int Frame(this Piece.COLOR color) => (int)color.Gem();
}
