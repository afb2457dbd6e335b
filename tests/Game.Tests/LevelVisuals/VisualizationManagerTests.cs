/*
 * Checks where the board is placed, how its ground is painted and how it shakes. The constructor
 * takes the view from a test board and registers a mapping with a hole and a floor, which the
 * levels from LevelWithFloor refer to. The test of holes uses only BoardPainter and a bitmap. The
 * test of shakes follows the position of the board frame by frame through Shake.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class VisualizationManagerTests : IDisposable
{
    private const int Hole = 0, Floor = 101;

    private readonly TestApp m_App = new();
    private readonly VisualizationManager m_View;

    public VisualizationManagerTests()
    {
        m_View = new ElementBoard(m_App.Host, Element.RED).Board;
        var mapping = new PieceMappingContainer { PM = { [Hole] = new() { edId = 0 }, [Floor] = new() { edId = 1 } } };
        m_App.Managers.m_OrrinDataManager.m_GameLogicManager.SetPieceMapping(mapping);
    }

    public void Dispose() => m_App.Dispose();

    /// <summary>Columns and rows from a first cell on, and the half height of the picture in cells.</summary>
    [Theory]
    [InlineData(0, 0, 5, 5, 8.57f)]
    [InlineData(1, 0, 7, 9, 8.57f)]
    [InlineData(0, 0, 9, 11, 9.86f)]
    [InlineData(2, 3, 4, 11, 9.86f)]
    public void ABoardOfAnySizeIsCentredAndFitsTheScreen(int x, int y, int width, int height, float size)
    {
        m_View.Initialize(LevelWithFloor(x, y, width, height));
        m_App.Host.RunFrames();

        // Boards of 5 by 5 and 7 by 9 cells get the same size, so small boards are not enlarged
        // further. With 11 rows it is 9.86, whether the board is 9 or 4 columns wide.
        Assert.Equal(size, m_View.m_VirtualCamera.Size, 0.01f);
        // Cells have their centres at whole numbers. Four columns from 2 on have their middle at 2
        // + 3 / 2 = 3.5, and the board must be moved by the opposite amount.
        var middle = m_View.m_Board.Position + new Vector3(x + (width - 1) / 2f, y + (height - 1) / 2f, 0);
        Assert.True(middle.Length() < 1e-4f, $"{middle}");
        // The edge is half a cell above the centre of the last row: 11 rows from 3 on end at 13.5.
        // A column without floor has an infinite edge.
        Assert.Equal(y + height - 0.5f, m_View.GetColumnEdge(x));
        Assert.Equal(float.PositiveInfinity, m_View.GetColumnEdge(x + width));
    }

    [Fact]
    public void HolesInABoardStayOpenEvenIfTheyTouch()
    {
        // The two holes touch only at a corner, where rounding the ground could close them or join
        // them.
        string[] cells = ["XXXX", "XX.X", "X.XX", "XXXX"];
        using var board = new SKBitmap(400, 400);
        using var canvas = new SKCanvas(board);
        new BoardPainter(SKPoint.Empty, 100).DrawGround(canvas, (column, row) => cells[row][column] == 'X', 4, 4);

        // Reads the pixel in the middle of each cell of 100 pixels, so the shape of the edges is
        // not part of the check.
        Assert.Equal(cells, Enumerable.Range(0, 4).Select(row => string.Concat(Enumerable.Range(0, 4).Select(
            column => board.GetPixel(column * 100 + 50, row * 100 + 50).Alpha == 255 ? 'X' : '.'))));
    }

    [Fact]
    public void RepeatedShakesGetStrongerAndReturnTheBoardToItsPlace()
    {
        var (small, big) = (m_View.m_Constants.m_SmallShakeStrength, m_View.m_Constants.m_BigShakeStrength);
        var once = Shake(m_View.SmallShakeBoard, times: 1);
        // An offset that reaches the strength on both axes has a length of strength times the
        // square root of 2, which is the limit here.
        Assert.InRange(once.Reach, 0.01f, small * MathF.Sqrt(2));
        Assert.Equal(m_View.m_Constants.m_SmallShakeDuration, once.Seconds, 0.03f);

        var often = Shake(m_View.SmallShakeBoard, times: 60);
        // Sixty shakes in a row go beyond the limit of one, but not beyond twice that limit.
        Assert.InRange(often.Reach, small * MathF.Sqrt(2), 2 * small * MathF.Sqrt(2));

        // Explosions replace smaller shakes, and no smaller ones can start until they end.
        var explosion = Shake(() =>
        {
            m_View.SmallShakeBoard();
            m_View.BigShakeBoard();
            m_View.SmallShakeBoard();
        }, times: 1);
        // The reach is above the limit of a small shake, so the big one has replaced it. The
        // duration shows that the later small one added nothing.
        Assert.InRange(explosion.Reach, small * MathF.Sqrt(2), big * MathF.Sqrt(2));
        Assert.Equal(m_View.m_Constants.m_BigShakeDuration, explosion.Seconds, 0.03f);
    }

    /// <summary>Shakes the board once per frame. Returns how far it moved, and when it was at rest again.</summary>
    private (float Reach, float Seconds) Shake(Action shake, int times)
    {
        // The board must be at rest here. If it never moves, the end stays 0 and the measured time
        // can't match a real duration.
        var (rest, start, reach, end) = (m_View.m_Board.Position, m_App.Host.Clock.Time, 0f, 0.0);
        // The 90 frames after the last shake give the board time to settle before its place is
        // checked.
        for (var frame = 0; frame < times + 90; frame++)
        {
            if (frame < times) shake();
            m_App.Host.RunFrames();
            reach = Math.Max(reach, Vector3.Distance(rest, m_View.m_Board.Position));
            // Keeps the last time away from rest, so passing through the resting place during a
            // shake doesn't end the measurement.
            if (m_View.m_Board.Position != rest) end = m_App.Host.Clock.Time;
        }
        Assert.Equal(rest, m_View.m_Board.Position);
        return (reach, (float)(end - start));
    }

    /// <summary>
    /// The grid has 14 by 14 cells whatever the size of the floor, so the floor must fit into it.
    /// Eleven rows from 3 on just do, ending at 13. Initialize has to come after the cells are
    /// added.
    /// </summary>
    private static Level LevelWithFloor(int x, int y, int width, int height)
    {
        const int size = 14;
        var level = new Level { w = size, h = size, l = 3 };
        for (var column = x; column < x + width; column++)
            for (var row = y; row < y + height; row++) level.sBIDs.Add(new() { x = column, y = row, z = 0, v = Floor });
        level.Initialize();
        return level;
    }
}
