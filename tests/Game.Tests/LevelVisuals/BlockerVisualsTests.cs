using SkiaSharp;
using Starveil.LevelVisuals;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

/// <summary>Blockers whose parts move and go by themselves.</summary>
public sealed class BlockerVisualsTests : IDisposable
{
    private readonly TestApp m_App = new();

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void APieceShowsItsDamageAfterSeveralHitsAtOnce()
    {
        var board = new ElementBoard(m_App.Host, Element.GIFT_BOX);
        var visual = board.Take();
        board.Piece.SetBreakValue(1);
        visual.StartRoutine(visual.OnHit(true));
        m_App.Host.RunFrames();

        Assert.Equal(2, Pictures(visual, Sprite.GIFT).Single().Frame);
        Assert.Equal(4, Pictures(visual, Sprite.PAPER_SHARD).Count);
        m_App.Host.Advance(3);
        Assert.Empty(Pictures(visual, Sprite.PAPER_SHARD));

        // A piece may already be damaged when it appears on the board.
        board.Piece.SetBreakValue(2);
        visual.SetLogicPiece(board.Piece);
        Assert.Equal(1, Pictures(visual, Sprite.GIFT).Single().Frame);
    }

    [Fact]
    public void ARestoredPieceCanBeDamagedAgain()
    {
        var board = new ElementBoard(m_App.Host, Element.VASE);
        var visual = board.Take();
        for (var round = 0; round < 2; round++)
        {
            board.Piece.SetBreakValue(1);
            visual.StartRoutine(visual.OnHit(true));
            m_App.Host.Advance(1);
            Assert.Equal(1, Pictures(visual, Sprite.VASE).Single().Frame);

            board.Piece.SetBreakValue(2);
            visual.StartRoutine(visual.OnReset());
            m_App.Host.Advance(1);
            Assert.Equal(0, Pictures(visual, Sprite.VASE).Single().Frame);
        }
    }

    /// <summary>The last cell belongs to the lock. Requests beyond the links are refused.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    [InlineData(5, 1)]
    public void AChainShortensLinkByLink(int links, int cellsLeft)
    {
        var board = new ElementBoard(m_App.Host, Element.CHAIN);
        var visual = board.Take();
        var link = 7 * board.Simulator.m_Board.m_CurrentGameConstants.m_PiecesBreakTime / 60.0;
        for (var i = 0; i < links; i++) visual.StartRoutine(visual.OnCustomEventTriggered(new Dictionary<string, string> { ["TrailCount"] = "1" }));

        m_App.Host.Advance(link / 2);
        Assert.Equal(3, Pictures(visual, Sprite.CHAIN).Count);
        m_App.Host.Advance(2 * link);

        Assert.Equal(cellsLeft, Pictures(visual, Sprite.CHAIN).Count);
        Assert.Equal(cellsLeft == 1, Pictures(visual, Sprite.PADLOCK).Single().Scale.X == 0);
    }

    [Fact]
    public void CellsOfAWallBreakInTheOrderGivenByTheBoard()
    {
        var board = new ElementBoard(m_App.Host, Element.BRICK_WALL);
        var visual = board.Take();
        foreach (var cell in board.Piece.m_GroupPositions) cell.SetBreakValue(0);
        visual.StartRoutine(visual.OnCustomEventTriggered(new Dictionary<string, string> { ["Time"] = "12", ["Iters"] = "[1]" }));
        visual.StartRoutine(visual.OnCustomEventTriggered(new Dictionary<string, string> { ["Time"] = "24", ["Iters"] = "[0,2]" }));

        Assert.Equal([3, 2, 0], Enumerable.Range(0, 3).Select(_ =>
        {
            var whole = Pictures(visual, Sprite.BRICKS).Count(brick => brick.PlaceInWorld.M11 > 0.01f);
            m_App.Host.Advance(0.4);
            return whole;
        }));
    }

    /// <summary>The positions of the visible pictures relative to the piece's own cell, in the order in which they are placed.</summary>
    /// <summary>Seen from the piece's own cell, in the order in which they are laid.</summary>
    [Theory]
    [InlineData(Element.SAFE, "0,0 0,-1 1,0 1,-1")]
    [InlineData(Element.VASE, "0,0")]
    [InlineData(Element.SHELF, "0,0 -1,0 -2,0")]
    public void AContainerCoversTheCellsOfWhateverPieceItShows(Element element, string expected)
    {
        var board = new ElementBoard(m_App.Host, element);
        var visual = new Container3DVisuals(Sprite.SHELF) { m_TileRules = 2 };
        board.Board.m_Board.Add(visual.Build().Owner);
        // The visual comes from the pool, where it has shown a larger piece before.
        visual.SetLogicPiece(new ElementBoard(m_App.Host, Element.BRICK_WALL).Piece);
        visual.SetLogicPiece(board.Piece);

        var cells = Pictures(visual, Sprite.SHELF).Select(tile => tile.WorldPosition - visual.GetTransform().WorldPosition);
        Assert.Equal(expected, string.Join(' ', cells.Select(cell => $"{MathF.Round(cell.X)},{MathF.Round(cell.Y)}")));
    }

    [Fact]
    public void ClothLooksTheSameWhetherCellsWereRemovedOrNeverPlaced()
    {
        var layer = m_App.Host.Root.Add(new Camera()).Add(new Body());
        var whole = Enumerable.Range(0, 81).Select(i => new Vector2Int(i % 9, i / 9)).ToList();
        var (cut, never) = (new Tilemap(layer, layer), new Tilemap(layer, layer));
        whole.ForEach(cell => cut.SetTile(cell, 1));
        m_App.Host.RunFrames();
        foreach (var cell in whole)
        {
            if (cell is { x: > 1 and < 7, y: > 2 and < 8 } or { x: 0, y: 0 }) cut.SetTile(cell, 0);
            else never.SetTile(cell, 1);
        }
        m_App.Host.RunFrames(20);

        var (before, after) = (Cloth(never), Cloth(cut));
        Assert.Equal(before.Length, after.Length);
        Assert.All(before.Zip(after), pair => Assert.InRange(pair.First.Alpha - pair.Second.Alpha, -12, 12));
        // The cloth closes a ring around what was cut away. Eleven cells of 24 pixels lie beside each other; this is the middle of one in the hole.
        Assert.Equal(0, before[(4 * 24 + 12) * 11 * 24 + 5 * 24 + 12].Alpha);
    }

    /// <summary>The graphics library cannot sort the outlines of this shape into edges and holes.</summary>
    [Fact]
    public void ClothOfAnyShapeCoversExactlyItsCells()
    {
        string[] shape = ["X.X.X", "XXX..", ".XXXX", "X...."];
        var layer = m_App.Host.Root.Add(new Camera()).Add(new Body());
        var map = new Tilemap(layer, layer);
        for (var row = 0; row < 4; row++)
            for (var x = 0; x < 5; x++) map.SetTile(new Vector2Int(x, -row), shape[row][x] == 'X' ? 1 : 0);
        m_App.Host.RunFrames();

        // Each cell takes 24 pixels, and there is a free one all around.
        var cloth = Cloth(map);
        Assert.Equal(shape, Enumerable.Range(1, 4).Select(row => string.Concat(Enumerable.Range(1, 5).Select(
            x => cloth[(row * 24 + 12) * 7 * 24 + x * 24 + 12].Alpha > 0 ? 'X' : '.'))));
    }

    [Fact]
    public void HighlightedClothNeverCoversOtherPieces()
    {
        var (home, lifted) = (m_App.Host.Root.Add(new Camera()).Add(new Body()), new Body());
        home.Add(lifted);
        var cloth = new Tilemap(home, lifted);
        cloth.SetTile(new Vector2Int(0, 0), 1);
        cloth.SetTile(new Vector2Int(1, 0), 2);

        cloth.Highlight(true);
        Assert.Same(home, cloth.Parent);
        cloth.Highlight(true);
        Assert.Same(lifted, cloth.Parent);
        cloth.Highlight(false);
        Assert.Same(home, cloth.Parent);

        // The last cell breaks while it is highlighted. The next level needs the cloth again.
        cloth.SetTile(new Vector2Int(0, 0), 0);
        cloth.SetTile(new Vector2Int(1, 0), 0);
        cloth.Highlight(false);
        Assert.Same(home, cloth.Parent);
    }

    /// <summary>Pictures have numbers here: 10 and more for ruby, 20 and more for everything else.</summary>
    [Theory]
    [InlineData(Element.GIFT_BOX, 3, 22)]
    [InlineData(Element.RED_GIFT, 1, 10)]
    [InlineData(Element.RED, 1, 10)]
    [InlineData(Element.BLUE, 1, 20)]
    public void AFlatPieceShowsItsColourAndDamage(Element element, int value, int expected)
    {
        var piece = new ElementBoard(m_App.Host, element).Piece;
        piece.SetBreakValue(value);
        var view = new PieceSpriteView
        {
            m_ColoredBreakableSprites =
            [
                new(SpriteColor.YELLOW, Numbered(20)) { m_GoalSprite = Numbered(29)[0] },
                new(SpriteColor.RED, Numbered(10)),
            ],
        };
        view.CopyValues(piece);
        view.UpdateSprite(piece);
        view.UpdatePosition();

        Assert.Equal(expected, view.Picture!.Value.Area.Left);
        Assert.Equal(29, view.GetGoalSpriteByColor(SpriteColor.RED)!.Value.Area.Left);
        Assert.Equal((piece.m_TilePosition.x, piece.m_TilePosition.y), ((int)view.Position.X, (int)view.Position.Y));

        static SpritePicture[] Numbered(int first) =>
            [.. Enumerable.Range(first, 3).Select(left => new SpritePicture(TestPieces.Atlas.Sheet, SKRect.Create(left, 0, 1, 1)))];
    }

    private static List<PieceSprite> Pictures(PieceVisuals visual, Sprite sprite) =>
        visual.Owner.GetComponentsInChildren<PieceSprite>().FindAll(picture => picture.IsActive && picture.Sprite == sprite);

    /// <summary>Returns the pixels of a cloth at a quarter of its size.</summary>
    private static SKColor[] Cloth(Tilemap map)
    {
        var picture = map.GetComponentInChildren<SpriteBody>()!.Picture!.Value;
        using var pixels = new SKBitmap((int)picture.Area.Width / 4, (int)picture.Area.Height / 4);
        using var canvas = new SKCanvas(pixels);
        picture.Sheet.Draw(canvas, picture.Area, SKRect.Create(pixels.Width, pixels.Height));
        return pixels.Pixels;
    }
}
