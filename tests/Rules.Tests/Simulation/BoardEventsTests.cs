/*
 * Plays random switches and checks that piece events alone are enough to follow the board. The set
 * of known ids starts as a snapshot, grows with the three creation events and shrinks with the
 * break event; at the end it must equal the ids on the board. The seed drives the level, the
 * boosters and the switches, so each case can be repeated.
 */
using static Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Rules.Tests.Simulation;

public class BoardEventsTests
{
    private static readonly Element[] Boosters = [BOMB, ROCKET_H, ROCKET_V, DISCO, DRONE];

    /// <summary>A listener that only hears of pieces coming and going knows the board in the end, whatever the player does meanwhile.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void ListenersAreNotifiedOfEveryNewAndBrokenPiece(int seed)
    {
        var random = new Random(seed);
        var level = TestLevel.Field(seed).Put(BIRD_HOUSE, 4, 5).Put(GIFT_BOX, 1, 1, 3).Put(VASE, 7, 3, 2).Goal(SONGBIRD, 200).Drop(PIGGY_BANK, 5, 2);
        foreach (var row in (int[])[0, 2, 4, 6, 8])
        {
            // Columns 2 and 3 hold boosters side by side, so a switch can also combine two of
            // them.
            level.Put(Boosters[random.Next(5)], 2, row).Put(Boosters[random.Next(5)], 3, row).Put(Boosters[random.Next(5)], 7, row);
        }
        var game = level.Start();
        var board = game.m_Board;
        // Taken before the handlers are attached, since pieces placed by Start are not announced
        // to them.
        var known = Pieces(board);
        board.OnPiecesCreated += (pieces, _) => known.UnionWith(pieces.Select(piece => piece.m_SimulationID));
        board.OnBoosterCreated += (booster, _, _, _, _, _) => known.Add(booster.m_SimulationID);
        board.OnPieceConvertedByDisco += (booster, _, _) => known.Add(booster.m_SimulationID);
        board.OnPiecesBrokenNew += (pieces, _, _) => known.ExceptWith((pieces ?? []).Select(piece => piece.m_SimulationID));

        for (var tick = 0; tick < 3000; tick++)
        {
            game.Tick();
            // Switching stops halfway, and the remaining 1500 ticks let the board come to rest,
            // without which the comparison would catch pieces in transit.
            if (tick < 1500)
            {
                // The column stays below 8 so that the right-hand neighbour is at most column 8.
                var cell = new Vector2Int(random.Next(8), random.Next(9));
                game.Switch(cell, new Vector2Int(cell.x + 1, cell.y));
            }
        }

        Assert.True(game.IsBoardStable());
        Assert.Equal(Pieces(board).Order(), known.Order());
    }

    /// <summary>
    /// A piece that fills several cells shows up once, as the set drops repeated ids; tiles are
    /// left out.
    /// </summary>
    private static HashSet<long> Pieces(Board board) =>
        [.. board.m_Board.Cast<Piece?>().Where(piece => piece is not (null or Tile)).Select(piece => piece!.m_SimulationID)];
}
