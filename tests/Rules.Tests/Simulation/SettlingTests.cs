/*
 * Plays the scenes to their end and checks that no piece is left held or moving, that a recorded
 * game can be repeated tick by tick, and that a block hears of an action once. PlayWildly supplies
 * the disorderly input for the first two checks and can note the board's hash after each tick. The
 * replay builds the same scene from the same seed, feeds in the recorded moves at their ticks
 * through Repeat and compares the hashes. Each game has its own level and generators, so the seeds
 * of a scene can run in parallel.
 */
namespace Starveil.Rules.Tests.Simulation;

/// <summary>Whatever stands on a board and whatever the player does, the board comes to rest and leaves nothing held.</summary>
public class SettlingTests
{
    private const int GamesPerScene = 30;

    public static TheoryData<string> AllScenes => [.. Scenes.Names];

    /// <summary>
    /// Seeds run from 1 to 30. Even ones give the AI m_IsRandom and multiples of three get wild
    /// input first, so seed 6 has both and seed 5 neither.
    /// </summary>
    [Theory]
    [MemberData(nameof(AllScenes))]
    public void EveryGameEndsWithABoardAtRest(string scene) =>
        Parallel.For(1, GamesPerScene + 1, seed =>
        {
            var game = Scenes.Build(scene, seed).Start();
            var player = new GameAI(game, new GameAI.AISpecs { m_IsRandom = seed % 2 == 0 }, new Random(seed));
            if (seed % 3 == 0) PlayWildly(game, player, new Random(seed));
            player.Play();
            // The seeds run in no fixed order, so the message has to name the scene and seed for a
            // failure to be repeated.
            AssertAtRest(game.m_Board, $"{scene}, seed {seed}");
        });

    /// <summary>A player with many fingers: bursts of switches, taps and power-ups at any tick, on and off the board.</summary>
    private static void PlayWildly(Simulator game, GameAI player, Random random, List<ulong>? hashes = null)
    {
        var board = game.m_Board;
        // Ends after 1500 ticks at the latest; in the settling test the AI then plays what is left
        // of the game.
        for (var tick = 0; tick < 1500 && game.GetBoardState() == Simulator.BOARD_STATE.PLAYING; tick++)
        {
            game.Tick();
            // Taken after the tick and before the input, so a move shows up first in the next
            // hash. The replay keeps the same order.
            hashes?.Add(game.m_Board.GetStateHash());
            // About one tick in 25 brings a burst, which makes some 60 in a full run.
            if (random.Next(25) != 0) continue;
            for (var i = random.Next(40); i > 0; i--)
            {
                // The upper bound is exclusive, so on a board 9 wide x runs from -1 to 9, one cell
                // beyond either edge.
                var cell = new Vector2Int(random.Next(-1, board.m_BoardSizeX + 1), random.Next(-1, board.m_BoardSizeY + 1));
                // A quarter are taps, the others switches with the right or lower neighbour.
                // Refusals are expected here, so the result is dropped.
                _ = random.Next(4) == 0 ? game.Click(cell) : game.Switch(cell, cell + (random.Next(2) == 0 ? new Vector2Int(1, 0) : new(0, -1)));
            }
            var (x, y) = (random.Next(board.m_BoardSizeX), random.Next(board.m_BoardSizeY));
            var powerUp = (PowerUp.POWERUP_TYPE)random.Next(1, 6);
            // Unlike the switches, power-ups wait for a stable board. Where the drawn one doesn't
            // fit its cell, the AI makes a move instead.
            if (game.IsBoardStable() && game.CanApplyPowerUpAt(x, y, powerUp)) game.ApplyPowerUpAt(x, y, powerUp, Board.POWER_UP_USED_ID);
            else if (game.IsBoardStable()) player.Act();
        }
    }

    private static void AssertAtRest(Board board, string where)
    {
        for (var x = 0; x < board.m_BoardSizeX; x++)
        {
            for (var y = 0; y < board.m_BoardSizeY; y++)
            {
                // Starts at 1: pieces on layer 0 are not checked.
                for (var layer = 1; layer < board.m_BoardSizeZ; layer++)
                {
                    if (board.GetPieceAt(x, y, layer) is { } piece)
                    {
                        Assert.False(piece.m_IsBlocked || piece.m_DiscoBlocked || piece.IsAnimBlocked() || piece.IsMoving(),
                            $"{where}: piece {piece.m_ExternalID} at ({x}, {y}) is held");
                    }
                }
            }
        }
    }

    [Theory]
    [InlineData("boosters", 7)]
    [InlineData("golden boosters", 2)]
    [InlineData("a bit of everything", 3)]
    public void ARecordedGamePlaysBackToTheSameBoardInEveryTick(string scene, int seed)
    {
        var game = Scenes.Build(scene, seed).Start();
        var hashes = new List<ulong>();
        PlayWildly(game, new GameAI(game, default, new Random(seed)), new Random(seed), hashes);

        // Refused switches and taps are not in the record, and leave no trace on the board either.
        var replayed = Scenes.Build(scene, seed).Start();
        // A copy, so that taking moves out leaves the game's record whole.
        var moves = new Queue<Board.ReplayData.ReplayMove>(game.GetReplayData().m_Moves);
        // Without a recorded move the comparison would only show that two untouched boards agree.
        Assert.NotEmpty(moves);
        foreach (var hash in hashes)
        {
            while (moves.TryPeek(out var move) && move.m_Tick == replayed.m_Board.m_CurrentTick) Repeat(moves.Dequeue(), replayed);
            replayed.Tick();
            Assert.Equal(hash, replayed.m_Board.GetStateHash());
        }
    }

    /// <summary>
    /// Repeats one recorded move. Since the record holds accepted moves only, a refused switch or
    /// tap means that the two games have drifted apart.
    /// </summary>
    private static void Repeat(Board.ReplayData.ReplayMove move, Simulator game)
    {
        switch (move.m_Type)
        {
            case Board.ReplayData.ReplayMove.MOVE_TYPE.SWITCH:
                Assert.True(game.Switch(move.m_Pos1, move.m_Pos2));
                break;
            case Board.ReplayData.ReplayMove.MOVE_TYPE.CLICK:
                Assert.True(game.Click(move.m_Pos1));
                break;
            default:
                game.ApplyPowerUpAt(move.m_Pos1.x, move.m_Pos1.y, move.m_PowerUpType, Board.POWER_UP_USED_ID);
                break;
        }
    }

    /// <summary>
    /// The switch completes the bottom row of reds. The listener's extra event of 10 ticks keeps
    /// the board busy after its answer, and coming to rest again must not notify it a second time.
    /// The count also covers the first settling, which must bring no answer.
    /// </summary>
    [Fact]
    public void BlocksAreNotifiedOnceAfterAnAction()
    {
        var game = new TestLevel(1, "ybg", "gry", "rgr").Goal(Element.RED, 90).Start();
        var answers = 0;
        // Work after every answer, like a block that always makes a new piece.
        game.m_Board.m_BlockEvents.AddEvent(game.m_Board.GetPieceAt(2, 2, 2)!, Board.BlockEvents.EVENT_TRIGGER.ACTION_MADE, (_, _) =>
        {
            answers++;
            game.m_Board.m_CurrentBreakEvents.Add(new Board.BoardUpdateEvent { m_NeededTicks = 10 });
        });
        game.Settle();

        game.Switch(new(1, 1), new(1, 0));
        game.Settle();

        Assert.Equal(1, answers);
    }
}
