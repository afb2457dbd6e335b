namespace Starveil.LevelVisuals;

/// <summary>Converts the colours of the rules to pictures of the atlas.</summary>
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

    /// <summary>Returns the frame for a colour, for sprites that have one frame per colour.</summary>
    public static int Frame(this Piece.COLOR color) => (int)color.Gem();
}
