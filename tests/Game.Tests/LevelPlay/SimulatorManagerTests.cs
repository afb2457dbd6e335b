/*
 * Plays levels on a stage shared by the tests of the class and compares what the rules decide with
 * what the screen shows. Two tests play numbered levels through the driver, taking the first of
 * the sorted hints for each move. The other two show a small drawn board, make either a visual or
 * the board throw, and check how far the damage spreads. Each test begins by putting its own level
 * on the stage.
 */
using Starveil.LevelVisuals;
using Starveil.Rules.Tests.Simulation;
using Starveil.Ui;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>The board decides what happens and the screen shows it. An error in one must not affect the other.</summary>
public sealed class SimulatorManagerTests(LevelStage stage) : IClassFixture<LevelStage>
{
    /// <summary>
    /// Records a state hash per tick while the level runs on screen, then rebuilds it from the
    /// replay's seed and difficulty, repeats the moves without visuals and compares the hashes.
    /// </summary>
    [Fact]
    public void ALevelPlaysTheSameWithAndWithoutAScreen()
    {
        stage.EnterLevel(1);
        var shown = stage.Simulator;
        var (hashes, hints) = (new Dictionary<long, ulong>(), new List<Board.PossibleMatchData>());
        // Sorting makes the choice of hints[0] independent of the order in which the board found
        // the moves.
        shown.m_Board.OnPossibleMovesGenerated += moves => hints = [.. moves.Order()];
        while (shown.GetMovesMade() < 6 && shown.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            stage.Settle();
            stage.Driver.ApplyBotAction(new GameAI.GameAction(hints[0], 0));
            for (var i = 0; i < 90; i++)
            {
                stage.Host.RunFrames();
                // The tick is the key: a frame without a tick only rewrites its entry, and of
                // several ticks in one frame only the last is recorded.
                hashes[shown.m_Board.m_CurrentTick] = shown.m_Board.GetStateHash();
            }
        }

        var replay = shown.GetReplayData();
        var unseen = GameUtils.GameLogic.BuildLevel(stage.Gameplay.GetCurrentLevel()!, replay.m_Seed, replay.m_Difficulty);
        var moves = new Queue<Board.ReplayData.ReplayMove>(replay.m_Moves);
        // Ends once each recorded tick has been reached and compared. Ticks without a recorded
        // hash are passed over.
        while (hashes.Count > 0)
        {
            // A move belongs before the tick that follows its number, so it is made before Tick.
            // The loop allows for several moves with the same number.
            while (moves.TryPeek(out var move) && move.m_Tick == unseen.m_Board.m_CurrentTick)
            {
                moves.Dequeue();
                var isClick = move.m_Type == Board.ReplayData.ReplayMove.MOVE_TYPE.CLICK;
                Assert.True(isClick ? unseen.Click(move.m_Pos1) : unseen.Switch(move.m_Pos1, move.m_Pos2));
            }
            unseen.Tick();
            if (hashes.Remove(unseen.m_Board.m_CurrentTick, out var hash)) Assert.Equal(hash, unseen.m_Board.GetStateHash());
        }
    }

    /// <summary>Levels that bring something new, played by the hints.</summary>
    [Theory]
    [InlineData(9)]
    [InlineData(24)]
    [InlineData(36)]
    [InlineData(54)]
    [InlineData(71)]
    [InlineData(100)]
    public void TheScreenStillMatchesTheBoardAtTheEndOfALevel(int level)
    {
        stage.EnterLevel(level);
        stage.Driver.UnsetHints();
        var (shown, hints) = (stage.Simulator, new List<Board.PossibleMatchData>());
        shown.m_Board.OnPossibleMovesGenerated += moves => hints = [.. moves.Order()];
        stage.Settle();
        while (shown.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            stage.Driver.ApplyBotAction(new GameAI.GameAction(hints[0], 0));
            stage.Settle();
        }
        // Only a level that ends without its goals goes on to the offers and the comparison below.
        if (shown.GoalsCompleted()) return;
        // The player declines more moves and another try. The board stands still behind both offers. The rail of a curtain falls for 15 seconds.
        for (var seconds = 0; seconds < 16; seconds++)
        {
            stage.Host.Advance(1);
            if (!stage.Popups.HasAnyPopup()) continue;
            stage.Popups.PopAllPopups();
            // The loop's increment makes this 1, so 15 more seconds without a popup must follow
            // the last one closed, which covers the fall of the curtain's rail.
            seconds = 0;
        }
        stage.AssertTheScreenShowsTheBoard();
    }

    /// <summary>
    /// Replaces the visual of one ruby with one that throws, then matches that ruby. Both failures
    /// must be reported, while the board still comes to rest and the screen agrees with it.
    /// </summary>
    [Fact]
    public void AFailingVisualAffectsNeitherTheBoardNorOtherVisuals()
    {
        using var faults = new Faults(stage.Host.World);
        var board = Show(ThreeRubies);
        var piece = board.GetPieceAt(0, 1, 2)!;
        var pools = stage.Driver.m_PoolManager;
        // The regular visual goes back first, because its entry in the driver is about to be
        // overwritten.
        pools.ReleasePiece(stage.Driver.GetPieceAt(piece.m_SimulationID), "test");
        var faulty = new FaultyVisuals().Build();
        faulty.SetLogicPiece(piece);
        stage.Driver.m_GamePieces[piece.m_SimulationID] = faulty;
        // The pool did not hand out this visual, so it is entered by hand among those the pool
        // expects back.
        pools.m_RemainingToRelease[piece.m_ExternalID].Add(faulty);

        Swap(1, 0, 1, 1);
        stage.Host.Advance(2);
        Assert.Contains(faults.Messages, message => message.Contains("cannot follow its piece"));
        Assert.Contains(faults.Messages, message => message.Contains("PerformOnMatchAnimation"));
        Assert.True(stage.Simulator.IsBoardStable());
        stage.AssertTheScreenShowsTheBoard();
    }

    /// <summary>
    /// An exception while ticking must stop the board, show a message, lead back to the home screen
    /// and leave the next level playable.
    /// </summary>
    [Fact]
    public void ThePlayerSeesAMessageAndCanPlayAgainAfterABoardError()
    {
        using var faults = new Faults(stage.Host.World);
        using var errors = new ErrorLog();
        var board = Show(ThreeRubies);
        // Thrown from the board's own event, the exception surfaces inside the simulator's tick,
        // just like an error in the rules.
        board.OnPieceEndFalling += _ => throw new InvalidOperationException("The board has come apart.");
        Swap(1, 0, 1, 1);
        stage.Host.Advance(1);
        var (broken, tick) = (stage.Simulator, board.m_CurrentTick);
        stage.Host.Advance(0.5);
        Assert.True(stage.Host.Shows(LocalizedTexts.LevelBroken));
        // Half a second later the tick is unchanged, so the broken board is no longer advanced.
        // The single log entry below shows that it is not retried every frame either.
        Assert.Equal(tick, board.m_CurrentTick);
        Assert.Equal(1, errors.Count("[SimulatorManager] Exception caught while ticking the simulator"));

        stage.Host.RunUntil(() => stage.Host.Shows("Home"));
        stage.Host.Advance(1);
        stage.Host.Tap("Play");
        // A different simulator object is the sign that a new level has replaced the broken one.
        stage.Host.RunUntil(() => stage.Simulator != broken);
        stage.Host.Advance(3);
        Assert.True(stage.Simulator.m_Board.m_CurrentTick > 0);
    }

    /// <summary>
    /// The last string is row 0. Swapping (1,0) with (1,1) lifts the r of "yrbgy" into "rgrbp",
    /// which becomes "rrrbp", a match of three. The goal of 99 keeps this match from winning the
    /// level.
    /// </summary>
    private static TestLevel ThreeRubies => new TestLevel(1, "gpbyg", "rgrbp", "yrbgy").Goal(Element.RED, 99);

    private Board Show(TestLevel level)
    {
        var simulator = stage.Show(level);
        stage.Driver.Run();
        stage.Host.RunFrames(5);
        return simulator.m_Board;
    }

    /// <summary>
    /// Asserts that the move is accepted, so a refused swap cannot pass for a quiet board.
    /// </summary>
    private void Swap(int x0, int y0, int x1, int y1) => Assert.True(stage.Simulator.Switch(new Vector2Int(x0, y0), new Vector2Int(x1, y1)));

    /// <summary>Fails at everything until it has gone back to its pool.</summary>
    private sealed class FaultyVisuals() : Piece3DVisuals(Sprite.RUBY)
    {
        private bool m_IsMended;

        public override void OnTPose()
        {
            // Set before the base call, so that an update made from within it would already
            // succeed.
            m_IsMended = true;
            base.OnTPose();
        }

        public override void UpdateState(bool force)
        {
            if (!m_IsMended) throw new NotSupportedException();
            base.UpdateState(force);
        }
    }

    /// <summary>Listens to the failures that the game survives.</summary>
    private sealed class Faults : IDisposable
    {
        private readonly World m_World;

        public Faults(World world) => (m_World = world).Faults.Reported += Add;

        public List<string> Messages { get; } = [];

        /// <summary>
        /// The world belongs to the shared stage and outlives the test, so the handler has to be
        /// removed.
        /// </summary>
        public void Dispose() => m_World.Faults.Reported -= Add;

        private void Add(string message, Exception? cause) => Messages.Add(message);
    }
}
