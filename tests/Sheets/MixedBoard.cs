/*
 * Draws one fixed board of nine by eleven cells in layers: ground, velvet, petals, then all other
 * pieces from a single list. Layout gives the plain gems; the list adds the rest by hand, on the
 * dots or, like frost and chains, over gems. PieceSheets calls Draw at two scales with the atlas
 * it has loaded.
 */
using Starveil.LevelVisuals;

namespace Starveil.Sheets;

/// <summary>One board with most of what can lie on it, to see whether everything keeps apart.</summary>
internal static class MixedBoard
{
    private const int Columns = 9, Rows = 11;
    /// <summary>
    /// A margin of 36 and cells of 112 make the board 9 * 112 + 72 = 1080 wide and 11 * 112 + 72 =
    /// 1304 high, the size from which PieceSheets scales its canvas.
    /// </summary>
    private static readonly BoardPainter Field = new(new SKPoint(36, 36), 112);

    // Gems, and a dot where something else stands.
    private static readonly string[] Layout =
    [
        "RBG..YWB.",
        "BGR...GY.",
        "..YR..W..",
        "...B..Y..",
        "RY.WB..GB",
        ".RB..Y.R.",
        ".GYBR....",
        "...Y..BG.",
        "..W...Y.B",
        "YB.RGYB..",
        ".R.BY..G.",
    ];

    public static void Draw(SKCanvas canvas, PieceAtlas atlas)
    {
        canvas.Clear(Palette.Plum);
        Field.DrawGround(canvas, (_, _) => true, Columns, Rows);
        // In the two top rows, columns 5 and 6 get 1, columns 7 and 8 get 2; every other cell gets
        // 0.
        Field.DrawVelvet(canvas, (column, row) => row is 0 or 1 && column > 4 ? column > 6 ? 2 : 1 : 0, Columns, Rows);
        Field.DrawPieces(canvas, atlas, [new(Sprite.PETAL, 0, 0), new(Sprite.PETAL, 1, 0), new(Sprite.PETAL, 1, 1), new(Sprite.PETAL, 2, 1)]);
        // The place of a letter in RBGYW is cast to Sprite, so the letters must keep the order of
        // the values 0 to 4; a dot gives -1 and is left out. A half in a position centres a piece
        // between two cells: the bouquet at 3.5, 0.5 lies on columns 3 and 4 of rows 0 and 1.
        Field.DrawPieces(canvas, atlas,
        [
            .. from row in Enumerable.Range(0, Rows) from column in Enumerable.Range(0, Columns)
               let gem = "RBGYW".IndexOf(Layout[row][column]) where gem >= 0 select new Placed((Sprite)gem, column, row),
            new(Sprite.ROCKET, 5, 1), new(Sprite.BOMB, 2, 3), new(Sprite.DRONE, 2, 7), new(Sprite.DISCO, 8, 1),
            new(Sprite.GOLDEN_ROCKET, 7, 8, Degrees: -90), new(Sprite.GOLDEN_BOMB, 8, 0),
            new(Sprite.GOLDEN_DRONE, 7, 6), new(Sprite.GOLDEN_DISCO, 4, 5),
            new(Sprite.BOUQUET, 3.5f, 0.5f), new(Sprite.SAFE, 0.5f, 2.5f), new(Sprite.TEA_POT, 4.5f, 2.5f, Frame: 2),
            .. PieceParts.PerfumeCase(7.5f, 2.5f, Sprite.RUBY, Sprite.SAPPHIRE, null, Sprite.TOPAZ),
            new(Sprite.LETTER_BOX, 0, 5.5f, Frame: 2), new(Sprite.BIRD_HOUSE, 6, 4.5f),
            new(Sprite.GIFT, 2, 4), new(Sprite.COLOUR_GIFT, 3, 5, Frame: 1), new(Sprite.LION, 5, 6), new(Sprite.VAULT, 6, 6), new(Sprite.LAMP, 8, 6),
            .. PieceParts.Crown(0.5f, 7.5f, 5, Sprite.RUBY), new(Sprite.SWEET_JAR, 4.5f, 7.5f), new(Sprite.VASE, 8, 7),
            new(Sprite.BRICKS, 2, 9), new(Sprite.BRICKS, 2, 10, Frame: 1),
            new(Sprite.SONGBIRD, 7, 9), new(Sprite.PIGGY, 8, 9), new(Sprite.HEAVY_PEARL, 6, 10),
            new(Sprite.WEDDING_RING, 5, 4), new(Sprite.HEDGE, 8, 5), new(Sprite.MARBLE, 3, 8), new(Sprite.BREEZE, 0, 10), new(Sprite.EGG, 5, 10),
            .. PieceParts.Alexandrite(8, 10, Sprite.SAPPHIRE),
            new(Sprite.LEAF, 3, 4),
            new(Sprite.FROST, 1, 5), new(Sprite.FROST, 2, 5), new(Sprite.FROST, 1, 6, Frame: 1), new(Sprite.FROST, 2, 6, Frame: 1),
            new(Sprite.CHAIN, 3, 9), new(Sprite.CHAIN, 4, 9), new(Sprite.CHAIN, 5, 9), new(Sprite.PADLOCK, 5, 9, 0.82f),
        ]);
    }
}
