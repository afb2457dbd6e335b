/*
 * Fills a nine by nine board from a letter map and lets the pointer drag its pieces about. The
 * constructor stacks a painted ground, a camera that shows the pieces in a world of one unit per
 * cell, and a canvas whose element reports the pointer. Take picks a piece up, Drag swaps it from
 * cell to cell, and Drop lets it settle. They share m_Held and m_Gap: while a piece is held,
 * m_Pieces has it at m_Gap.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Preview;

/// <summary>
/// A full board in the look of the game whose pieces can be dragged about. It stands in for a level until levels can be played.
/// </summary>
internal sealed class PreviewBoard : SceneObject
{
    public const int SIZE = 9;
    public const float CELL = 112;

    private static readonly BoardPainter Field = new(new SKPoint(36, 440), CELL);

    // One letter per cell; the space is no cell, a small letter cannot be moved.
    private static readonly string[] Layout =
    [
        " RBGYWVB ",
        "GYRWHBGYR",
        "cBVGYRWVc",
        "mmBOGYDmm",
        "WVBGLRVBG",
        "BGWRYWVVR",
        "vRWUBGYpe",
        "kBGYBWGVk",
        " RGYVBWR ",
    ];

    /// <summary>
    /// Size is relative to a cell. A letter that is missing here leaves its cell without a piece,
    /// though the ground is still drawn there, because DrawGround only leaves out spaces.
    /// </summary>
    private static readonly Dictionary<char, (Sprite Sprite, float Size, float Angle)> Letters = new()
    {
        ['R'] = (Sprite.RUBY, 1, 0),
        ['B'] = (Sprite.SAPPHIRE, 1, 0),
        ['G'] = (Sprite.EMERALD, 1, 0),
        ['Y'] = (Sprite.TOPAZ, 1, 0),
        ['W'] = (Sprite.DIAMOND, 1, 0),
        ['V'] = (Sprite.AMETHYST, 1, 0),
        ['H'] = (Sprite.ROCKET, 1.04f, 0),
        ['U'] = (Sprite.ROCKET, 1.04f, 90),
        ['O'] = (Sprite.BOMB, 1.05f, 0),
        ['D'] = (Sprite.DRONE, 1.08f, 0),
        ['L'] = (Sprite.DISCO, 1.05f, 0),
        ['c'] = (Sprite.COIN, 0.96f, 0),
        ['m'] = (Sprite.MARBLE, 1, 0),
        ['v'] = (Sprite.VASE, 1.06f, 0),
        ['p'] = (Sprite.PIGGY, 1.04f, 0),
        ['k'] = (Sprite.CASKET, 1, 0),
        ['e'] = (Sprite.EGG, 1.06f, 0),
    };

    private static readonly ParticleStyle Glints = new()
    {
        Burst = 14,
        Size = new(0.2f, 0.5f),
        Speed = new(1, 3.5f),
        Drag = 0.9f,
        Life = new(0.3f, 0.7f),
        Area = new(0.3f, 0.3f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    /// <summary>
    /// Indexed by column, then row, while Layout is read by row, then column.
    /// </summary>
    private readonly PreviewPiece?[,] m_Pieces = new PreviewPiece?[SIZE, SIZE];
    private readonly Camera m_Camera;
    private readonly Body m_Board = new();
    private readonly ParticlePool<ParticleBody> m_Glints;
    private PreviewPiece? m_Held;
    private (int Column, int Row) m_Gap;

    public PreviewBoard(PieceAtlas atlas)
    {
        for (var row = 0; row < SIZE; row++)
        {
            for (var column = 0; column < SIZE; column++)
            {
                if (!Letters.TryGetValue(Layout[row][column], out var piece)) continue;
                var body = new PreviewPiece(atlas, piece.Sprite, piece.Size, piece.Angle) { Position = Place(column, row) };
                m_Pieces[column, row] = m_Board.Add(body);
            }
        }

        var middle = Field.Centre(SIZE / 2, SIZE / 2);
        // The ground is laid out in canvas pixels and the pieces in cells, so the view is scaled
        // to CELL pixels per unit. It is then shifted by the distance between the board's middle
        // and the canvas's, or the pieces would not lie on their painted cells.
        var eye = new VirtualCamera
        {
            Size = Canvas.HEIGHT / 2 / CELL,
            Position = Place(SIZE / 2, SIZE / 2) + Vector3.UnitY * (middle.Y - Canvas.HEIGHT / 2) / CELL,
        };
        Add(new Canvas { Children = [new Artwork(canvas => DrawGround(canvas, atlas))] });
        m_Camera = Add(new Camera { Order = 1, Children = [eye, m_Board] });
        m_Glints = new ParticlePool<ParticleBody>(m_Board, () => new ParticleBody(Glints) { Order = 2 });
        Add(new Canvas
        {
            Order = 2,
            Children = [new Element { Solid = true, OnPress = Take, OnDrag = Drag, OnRelease = Drop }],
        });
    }

    private static void DrawGround(SKCanvas canvas, PieceAtlas atlas)
    {
        canvas.Quiet();
        PreviewHud.Draw(canvas, atlas);
        Field.DrawGround(canvas, (column, row) => Layout[row][column] != ' ', SIZE, SIZE);
    }

    /// <summary>
    /// Rows count downwards but the world's Y points up, so column 3, row 2 lies at (3, -2).
    /// </summary>
    private static Vector3 Place(int column, int row) => new(column, -row, 0);

    /// <summary>
    /// Undoes Place by rounding to the nearest cell: the world point (2.4, -3.6) is in column 2,
    /// row 4. The result may lie outside the board, which CanMove checks.
    /// </summary>
    private (int Column, int Row) CellAt(Vector2 screen)
    {
        var point = m_Camera.ToWorld(screen);
        return ((int)MathF.Round(point.X), (int)MathF.Round(-point.Y));
    }

    /// <summary>
    /// The range test must come first, as it protects both lookups. The capital letter belongs to
    /// the cell, not to the piece; that works because pieces only change places between cells with
    /// capitals.
    /// </summary>
    private bool CanMove(int column, int row) =>
        column is >= 0 and < SIZE && row is >= 0 and < SIZE && m_Pieces[column, row] != null && char.IsUpper(Layout[row][column]);

    private void Take(PointerEvent pointer)
    {
        var (column, row) = CellAt(pointer.Position);
        if (!CanMove(column, row)) return;
        m_Gap = (column, row);
        m_Held = m_Pieces[column, row]!;
        // The piece may still be gliding from an earlier swap or drop, which would pull it away
        // from the finger.
        m_Held.KillTweens();
        m_Held.Order = 1;
        m_Held.Glow = 0.35f;
    }

    /// <summary>The held piece follows the finger; whoever lies in its way moves to the cell that it came from.</summary>
    private void Drag(PointerEvent pointer)
    {
        if (m_Held == null) return;
        m_Held.Position = m_Camera.ToWorld(pointer.Position);
        var (column, row) = CellAt(pointer.Position);
        if ((column, row) == m_Gap || !CanMove(column, row)) return;

        // If the ruby from (1, 0) is dragged to (2, 0), the sapphire there glides to (1, 0) and
        // the gap becomes (2, 0). Over holes, fixed pieces and the outside, the gap stays where it
        // was.
        var other = m_Pieces[column, row]!;
        other.MoveTo(Place(m_Gap.Column, m_Gap.Row), 0.16f).With(Ease.IN_OUT_QUAD).Play();
        (m_Pieces[m_Gap.Column, m_Gap.Row], m_Pieces[column, row]) = (other, m_Held);
        m_Gap = (column, row);
    }

    private void Drop(PointerEvent pointer)
    {
        if (m_Held == null) return;
        m_Held.Order = 0;
        m_Held.Glow = 0;
        // The piece goes to the last cell it took, not to where the finger let go.
        m_Held.MoveTo(Place(m_Gap.Column, m_Gap.Row), 0.22f).With(Ease.OUT_BACK).Play();
        m_Held = null;
        m_Glints.Play().Position = Place(m_Gap.Column, m_Gap.Row);
    }
}
