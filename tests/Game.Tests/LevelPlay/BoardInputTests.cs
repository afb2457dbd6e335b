/*
 * Plays the first level with a pointer and checks which gestures become moves, and how gems look
 * while they are touched, switched or falling. Each test calls Enter first, which loads the level
 * afresh into the shared stage and waits until it is at rest. Swipe turns two cells into a drag
 * between their places on the screen. The simulator's count of moves then tells whether a gesture
 * was accepted, and the visuals tell what the player saw.
 */
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>What the player's finger does with the first level, whose cells (4,6) and (4,5) make a match of three rubies.</summary>
public sealed class BoardInputTests(LevelStage stage) : IClassFixture<LevelStage>
{
    /// <summary>
    /// On the screen y grows downwards, whereas on the board it grows upwards: the cell below (4,6)
    /// is (4,5).
    /// </summary>
    private static readonly Vector2 Down = Vector2.UnitY;

    /// <summary>Distances are shares of the screen's width, in both directions.</summary>
    [Theory]
    [InlineData(0.06f, 0, false, true, "a short swipe counts when the finger goes up")]
    [InlineData(0.1f, 0, true, true, "a long one at once")]
    [InlineData(0.04f, 0, false, false, "a shorter one never")]
    [InlineData(0.115f, 29, true, true, "nobody swipes quite straight")]
    [InlineData(0.1f, 45, false, false, "but a diagonal leads nowhere")]
    public void OnlyLongEnoughAndFairlyStraightSwipesMakeAMove(float share, float degrees, bool atOnce, bool atEnd, string because)
    {
        Enter();
        var from = stage.PlaceOf(4, 6);
        // Rotation keeps the length, so a share of 0.1 is a tenth of the width at any angle. At 45
        // degrees neither direction prevails, and no move is made.
        var way = Vector2.Transform(Down, Matrix3x2.CreateRotation(degrees * MathF.PI / 180)) * share * Canvas.WIDTH;
        stage.Host.Press(from);
        for (var i = 1; i <= 4; i++) stage.Host.MovePointer(from + way * i / 4);
        Assert.True(stage.Simulator.GetMovesMade() == (atOnce ? 1 : 0), because);
        stage.Host.Release();
        // A swipe that counted at once must not count again when the finger goes up, so the number
        // stays at 1.
        Assert.True(stage.Simulator.GetMovesMade() == (atEnd ? 1 : 0), because);
    }

    [Fact]
    public void ADraggedPieceMovesInTheSameFrame()
    {
        Enter();
        var visual = stage.VisualAt(4, 6);
        var world = stage.Host.World;
        stage.Host.Press(stage.PlaceOf(4, 6));
        var before = visual.GetTransform().Position;
        // The visual must have followed by the time that the next call returns, without waiting
        // for the finger to go up.
        world.Input.Send(new InputEvent(InputKind.POINTER_MOVE, Position: stage.PlaceOf(4, 5)));
        stage.Host.RunFrames();
        Assert.NotEqual(before, visual.GetTransform().Position);
        stage.Host.Release();
    }

    [Fact]
    public void AnInvalidSwitchIsUndoneAndCostsNoMove()
    {
        Enter();
        var (visual, other) = (stage.VisualAt(2, 2), stage.VisualAt(2, 3));
        Swipe(2, 2, 2, 3);
        stage.Host.Advance(0.1);
        Assert.NotEqual(Vector3.Zero, visual.GetAnimationTransform().Position);
        // This switch would be valid, but it comes while the invalid one is still being undone, so
        // it is ignored. The same swipe counts half a second later.
        Swipe(4, 6, 4, 5);
        Assert.Equal(0, stage.Simulator.GetMovesMade());

        stage.Host.Advance(0.5);
        Assert.All(new[] { visual, other }, piece => Assert.InRange(piece.GetAnimationTransform().Position.Length(), 0, 0.001f));
        Swipe(4, 6, 4, 5);
        Assert.Equal(1, stage.Simulator.GetMovesMade());
    }

    [Fact]
    public void AGemThatFallsWhileTouchedDoesNotStaySelected()
    {
        Enter();
        Swipe(4, 6, 4, 5);
        // Held from before the fall, because afterwards (4,7) shows another gem. Letting go has to
        // take the glow from the gem that was touched, not from the one now in that cell.
        var gem = (StandardPiece3DVisuals)stage.VisualAt(4, 7);
        stage.Host.Press(stage.PlaceOf(4, 7));
        Assert.NotEqual(0, gem.m_Picture.Glow);
        stage.Settle();
        Assert.NotSame(gem, stage.VisualAt(4, 7));
        stage.Host.Release();
        Assert.Equal(0, gem.m_Picture.Glow);
    }

    [Fact]
    public void SwitchingGemsAreNeverHiddenByTheirOwnShadows()
    {
        Enter();
        PieceVisuals[] passing = [stage.VisualAt(2, 2), stage.VisualAt(2, 3)];
        Swipe(2, 2, 2, 3);
        for (var frame = 0; frame < 20; frame++)
        {
            stage.Host.RunFrames();
            // A greater Z lies nearer to the viewer, so no active shadow may have a greater one
            // than its own gem in any of the 20 frames.
            Assert.DoesNotContain(passing, gem =>
                gem.GetShadowObject() is { IsActive: true } shadow && shadow.WorldPosition.Z > gem.GetAnimationTransform().WorldPosition.Z);
        }
    }

    [Fact]
    public void WhileAPieceMovesItCannotBeSwitchedAgain()
    {
        Enter();
        Swipe(4, 6, 4, 5);
        // Starts from a cell that is still taking part in the first switch, so it must not count
        // as a second move.
        Swipe(4, 6, 3, 6);
        Assert.Equal(1, stage.Simulator.GetMovesMade());
        Assert.Equal(PieceVisualState.UNDER_ANIMATION_CONTROL, stage.VisualAt(4, 6).GetCurrentState());
    }

    private void Enter()
    {
        stage.EnterLevel(1);
        stage.Settle();
        stage.Host.Advance(1);
    }

    /// <summary>
    /// Drag takes a start and a distance rather than an end point, hence the subtraction.
    /// </summary>
    private void Swipe(int x0, int y0, int x1, int y1) => stage.Host.Drag(stage.PlaceOf(x0, y0), stage.PlaceOf(x1, y1) - stage.PlaceOf(x0, y0));
}
