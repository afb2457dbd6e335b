/*
 * Plays boosters and their fusions on a visible board and compares the pictures with the rules,
 * both during the animations and after them. A BoosterShow builds the starting position and
 * triggers it; the shared PlayedBoard puts it on the screen and runs it. Begin therefore has to
 * come before Play, and the board must have come to rest before final states are compared.
 * DescribeSurroundings and DescribePieces turn what is shown into text, so that leftovers and
 * visuals that were not reset appear as a difference between two strings.
 */
using System.Numerics;
using System.Text;
using Starveil.LevelVisuals;
using Starveil.Rules.Tests.Simulation;
using static Starveil.Rules.Tests.Simulation.Element;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>Boosters and their fusions on the screen, from the real events of the board to their end.</summary>
public sealed class BoosterShowTests(PlayedBoard board) : IClassFixture<PlayedBoard>
{
    public static TheoryData<BoosterShow> Shows => [.. BoosterShow.All];

    /// <summary>
    /// Takes only the golden half, as each of these shows is interrupted at three different
    /// moments.
    /// </summary>
    public static TheoryData<BoosterShow> GoldenShows => [.. BoosterShow.All.Where(show => show.IsGolden)];

    [Theory, MemberData(nameof(Shows))]
    public void BoosterAnimationsEndAndLeaveNothingBehind(BoosterShow show)
    {
        using var errors = new ErrorLog();
        string? first = null;
        // The second round plays with visuals that the first has used and given back, so state
        // left in them would show up here.
        for (var round = 0; round < 2; round++)
        {
            board.Begin(show.Start());
            // The tick is noted because the board may already have run for a while. The unseen
            // game has to make its move on the same tick, or the two could not be expected to
            // agree.
            var (surroundings, start) = (DescribeSurroundings(), board.Simulator.m_Board.m_CurrentTick);
            Assert.True(show.Play(board.Simulator));
            board.RunToRest();

            // The same game without a screen has the same result.
            var unseen = show.Start();
            while (unseen.m_Board.m_CurrentTick < start) unseen.Tick();
            show.Play(unseen);
            while (unseen.m_Board.m_CurrentTick < board.Simulator.m_Board.m_CurrentTick) unseen.Tick();
            // Both games start from the same seed and have reached the same tick, so equal hashes
            // mean that the screen has not influenced the rules.
            Assert.Equal(unseen.m_Board.GetStateHash(), board.Simulator.m_Board.GetStateHash());

            Assert.False(board.IsDiscoHeard());
            // If either of these were still held, the board would stand still or ignore the
            // player.
            Assert.False(board.Driver.m_SimulationPause.IsHeld || board.Gameplay.m_GameManager.m_SimulatorInputManager.m_InputBlock.IsHeld);
            // The first run creates objects that all later ones reuse.
            if (round > 0) Assert.Equal(surroundings, DescribeSurroundings());
            var pieces = DescribePieces();
            // The first round stores its description and so compares it with itself; the second is
            // compared with the first.
            Assert.Equal(first ??= pieces, pieces);
        }
        Assert.Equal("", errors.ToString());
    }

    [Theory, MemberData(nameof(GoldenShows))]
    public void LeavingALevelDuringABoosterAnimationClearsTheBoard(BoosterShow show)
    {
        using var errors = new ErrorLog();
        board.Begin(show.Start());
        var fresh = DescribePieces();
        // Leaves at an early, a middle and a late moment, since different effects are under way at
        // each. Each turn plays the show that the turn before has set up.
        foreach (var seconds in (double[])[0.3, 0.8, 1.4])
        {
            show.Play(board.Simulator);
            board.Host.Advance(seconds);
            board.Driver.ClearBoard();
            // Gives routines that survived the clearing a second in which to cause errors or bring
            // something back.
            board.Host.Advance(1);
            Assert.False(board.IsDiscoHeard());
            // Without pieces on the board, no visual may still be waiting to be returned to its
            // pool.
            Assert.All(board.Driver.m_PoolManager.m_RemainingToRelease.Values, Assert.Empty);

            board.Begin(show.Start());
            Assert.Equal(fresh, DescribePieces());
        }
        Assert.Equal("", errors.ToString());
    }

    [Fact]
    public void ADroneReachesItsTargetEvenIfTheGemBecameABooster()
    {
        using var errors = new ErrorLog();
        var show = new BoosterShow(DRONE, FLOOR);
        board.Begin(show.Start());
        var rules = board.Simulator.m_Board;
        (Piece? gone, EffectDrone? flight) = (null, null);
        // Remembers the gem that the added bomb replaces. It is no longer on the board but still
        // knows its last cell.
        rules.OnPiecesConversion += (converted, _) => gone = converted[0].Old;
        rules.OnDroneTargetChanged += (_, effect, _) => flight = effect;
        board.Simulator.AddPreBoostersToBoard([Booster.BOOSTER_TYPE_GENERIC.BOMB], Board.PREBOOSTERS_ADDED_ID, first: false);
        board.RunToRest();

        show.Play(board.Simulator);
        board.Host.RunUntil(() => flight != null);
        var drone = board.Driver.GetPieceAt(flight!.GetSourcePiece1()!.m_SimulationID)!;
        // Raises the board's event by hand to send the flying drone to the gem that has gone. This
        // needs the effect of a real flight, which is why the test first waits for one.
        rules.OnDroneTargetChanged!(gone, flight, 5);
        board.Host.Advance(0.25);

        var place = drone.GetTransform().Position;
        // The drone has to come within half a cell of the gem's last place, although no piece with
        // that identity is left there.
        Assert.InRange(Vector2.Distance(new(place.X, place.Y), new(gone!.m_TilePosition.x, gone.m_TilePosition.y)), 0, 0.5f);
        Assert.Equal("", errors.ToString());
    }

    [Theory]
    [InlineData(ROCKET_V, FLOOR)]
    [InlineData(ROCKET_H, ROCKET_V)]
    [InlineData(ROCKET_H, BOMB)]
    public void RocketsAreShownAtTheCellsTheyHit(Element moved, Element met)
    {
        var show = new BoosterShow(moved, met);
        board.Begin(show.Start());
        var struck = new List<Piece>();
        board.Simulator.m_Board.OnPiecesBrokenNew += (pieces, _, trigger) =>
        {
            // Only blocks broken by a booster count, and the event may come without any pieces.
            if (trigger == Board.BREAK_TRIGGER.BOOSTER && pieces != null) struck.AddRange(pieces.OfType<Block>());
        };
        show.Play(board.Simulator);
        // A fusion goes off in the cell of the booster that was met, one to the right of the
        // middle; a single rocket starts in the middle itself.
        var (count, start) = (0, new Vector2(met == FLOOR ? BoosterShow.MIDDLE : BoosterShow.MIDDLE + 1, BoosterShow.MIDDLE));
        for (var frame = 0; frame < 60; frame++)
        {
            // Emptied before each frame, so that hits are compared with where the rockets are in
            // that same frame.
            struck.Clear();
            board.Host.RunFrames();
            var rockets = Bodies<FlyingRocket>().Where(rocket => rocket.IsActive).ToArray();
            foreach (var cell in struck.Select(piece => new Vector2(piece.m_TilePosition.x, piece.m_TilePosition.y)))
            {
                // Near their start, the board hits the cells before the rockets get there.
                if (Vector2.Distance(cell, start) < 2) continue;
                Assert.Contains(rockets, rocket => Vector2.Distance(new Vector2(rocket.Position.X, rocket.Position.Y), cell) < 1.2f);
                count++;
            }
        }
        // The lower limit matters: if no hits were compared at all, the loop above would pass
        // without having shown anything.
        Assert.InRange(count, 5, 81);
    }

    [Fact]
    public void ADroneDropsItsBombWhereTheBombExplodes()
    {
        var show = new BoosterShow(BOMB, DRONE);
        board.Begin(show.Start());
        EffectBase? blast = null;
        // Keeps the first explosion only, as later ones may follow from it.
        board.Simulator.m_Board.OnBombTriggered += (effect, _, _, _) => blast ??= effect;
        show.Play(board.Simulator);
        board.Host.RunUntil(() => blast != null, atMostSeconds: 3);
        // Gives the visuals two frames to take up the event. The drawn place must then equal the
        // start tile exactly, not just roughly.
        board.Host.RunFrames(2);
        var place = board.Driver.GetPieceAt(blast!.GetSourcePiece1()!.m_SimulationID)!.GetTransform().Position;
        Assert.Equal((blast.GetStartTile().x, blast.GetStartTile().y), (place.X, place.Y));
    }

    private IEnumerable<T> Bodies<T>() where T : Body => board.Gameplay.m_VisualizationManager.m_Board.GetComponentsInChildren<T>();

    /// <summary>Describes everything on the board except the pieces and the shared effects, which are created when they are first needed.</summary>
    private string DescribeSurroundings()
    {
        var shared = board.Gameplay.m_VisualizationManager.m_SharedEffects.GetComponentsInChildren<Body>().ToHashSet();
        // Pieces are left out because DescribePieces covers them, and inactive bodies because they
        // may be waiting for their next use.
        var own = Bodies<Body>().Where(body => body.IsActive && body.GetComponentInParents<PieceVisuals>() == null && !shared.Contains(body));
        return string.Join('\n', own.Select(body => $"{body.Parent!.Name}/{body.Name}"));
    }

    /// <summary>All pieces as they are shown, which must be as they are on the board.</summary>
    private string DescribePieces()
    {
        var text = new StringBuilder();
        foreach (var piece in board.Simulator.m_Board.m_Board)
        {
            if (piece is null or Tile) continue;
            var visual = board.Driver.GetPieceAt(piece.m_SimulationID)!;
            var (body, model) = (visual.GetTransform(), visual.GetAnimationTransform());
            text.Append($"{piece.m_ExternalID} {visual.GetCurrentState()} {body.Parent!.Name} {body.Position} {body.Scale} {body.Alpha} ");
            text.AppendLine($"{model.Position} {model.Rotation} {model.Scale}");
            // Describing is a check as well: each piece must be active and stand exactly on its
            // cell.
            Assert.Equal((piece.m_TilePosition.x, piece.m_TilePosition.y, true), (body.Position.X, body.Position.Y, body.IsActive));
        }
        // There is one line per piece, so an equal count shows that the driver has no visual
        // without a piece on the board.
        Assert.Equal(board.Driver.m_GamePieces.Count, text.ToString().Count(letter => letter == '\n'));
        return text.ToString();
    }
}
