/*
 * Checks how the board's simulation and its animations wait for each other, and that effects,
 * goals and gold panels end in the right state. The tests share one LevelStage, so each puts its
 * own level on it, either a small one through Show or a numbered one through EnterLevel. Most then
 * act through the simulator, advance the host by fractions of a second, and compare the driver's
 * visuals with the logical pieces. Both sides are linked by the simulation id of a piece. The
 * exact times matter, since many checks look at a moment in the middle of an animation.
 */
using System.Numerics;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Rules.Tests.Simulation;
using Starveil.Ui;
using static Starveil.LevelPlay.CollectionGoldPanel;
using static Starveil.LevelVisuals.ParticlesQualityHandler;
using Element = Starveil.Rules.Tests.Simulation.Element;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>What the board has to wait for, and what must not be visible too early.</summary>
public sealed class BoardAnimationsTests(LevelStage stage) : IClassFixture<LevelStage>
{
    [Fact]
    public void ABoosterAppearsAfterItsGemsHaveMerged()
    {
        // The rows are given from top to bottom, so y = 0 is "yrbgy". Switching (1,0) with (1,1)
        // turns the middle row from "rgrrp" into "rrrrp", and this match of four creates the
        // booster.
        var board = Show(new TestLevel(1, "gpbyg", "rgrrp", "yrbgy").Goal(Element.BLUE, 99));
        stage.Simulator.Switch(new Vector2Int(1, 0), new Vector2Int(1, 1));
        stage.Host.Advance(0.2);
        var booster = stage.Driver.m_GamePieces.Values.Single(visual => visual.GetLogicPiece() is Booster);
        // The booster's visual already exists after 0.2 seconds, but it must stay inactive while
        // the gems are still moving together. At 0.5 seconds it has to be visible.
        Assert.False(booster.Owner.IsActive);
        stage.Host.Advance(0.3);
        Assert.True(booster.Owner.IsActive);
        stage.Settle();
        stage.Host.Advance(1);
        stage.AssertTheScreenShowsTheBoard();
        Assert.Same(booster.GetLogicPiece(), Assert.Single(board.m_Board.OfType<Booster>()));
    }

    [Fact]
    public void AGoldenBoosterIsAnnouncedUnlessAnotherBoosterCreatesIt()
    {
        var board = Show(TestLevel.Field(3).Put(Element.DRONE, 4, 4).Goal(Element.BLUE, 99));
        var news = Texts.Fill(LocalizedTexts.GoldenBoosterCreated, LocalizedTexts.Drone);
        // Golden boosters that are on the board from the start aren't announced.
        stage.Host.Advance(0.3);
        // The level is changed on the logical piece only, so the driver has to be told to refresh
        // the cell before it can notice the golden booster.
        board.m_Board.OfType<Booster>().Single().SetBoosterLevel(1);
        stage.Driver.RefreshBoosterAt(4, 4);
        stage.Host.RunUntil(() => stage.Host.Shows(news), 1);
        // The announcement disappears when the player touches the board.
        stage.Host.Tap(stage.PlaceOf(1, 8));
        stage.Host.Advance(0.2);
        Assert.False(stage.Host.Shows(news));

        // A golden drone launches a second one, which isn't announced.
        Assert.True(board.Click(4, 4));
        // Looks ten times within a second, because a single check at the end would miss an
        // announcement that had come and gone.
        for (var i = 0; i < 10; i++)
        {
            stage.Host.Advance(0.1);
            Assert.False(stage.Host.Shows(news));
        }
    }

    [Fact]
    public void ALargeBlockerHitBySeveralRocketsBreaksWithoutErrors()
    {
        var board = Show(TestLevel.Field(3)
            .Put(Element.ROCKET_V, 4, 2).Put(Element.BOMB, 5, 2).Put(Element.CROWN, 4, 6, 2, ("Colours", "42354")).Goal(Element.CROWN, 9));
        // Opened only after the level is on the screen, so that it covers the move and the
        // animations that follow from it.
        using var errors = new ErrorLog();
        stage.Simulator.Switch(new Vector2Int(4, 2), new Vector2Int(5, 2));
        stage.Settle();
        stage.Host.Advance(2);
        Assert.DoesNotContain(board.m_Board.OfType<Block>(), piece => piece.m_ExternalID == (int)Element.CROWN);
        Assert.Equal("", errors.ToString());
    }

    [Fact]
    public void ThrownPiecesContinueFromTheCellWhereTheyLand()
    {
        stage.EnterLevel(25);
        stage.Settle();
        var board = stage.Simulator.m_Board;
        var thrown = new List<Piece>();
        // Subscribes after the level has been entered, since the event belongs to this level's
        // board. The list keeps the very piece objects, so their later positions can be followed.
        board.OnPieceScheduledToGenerate += (_, pieces, _, _) => thrown.AddRange(pieces);
        var bank = board.m_Board.OfType<Block>().First(piece => piece.m_ExternalID == (int)Element.PIGGY_BANK);
        // With a break value of 1, the single hit below is enough to make the bank throw its
        // pieces.
        bank.SetBreakValue(1);
        stage.Simulator.ApplyPowerUpAt(bank.m_TilePosition.x, bank.m_TilePosition.y, PowerUp.POWERUP_TYPE.SINGLE, Board.POWER_UP_USED_ID);

        var farthest = 0f;
        stage.Host.RunUntil(() => thrown.Count > 0);
        for (var frame = 0; frame < 90; frame++)
        {
            stage.Host.RunFrames();
            // A piece counts only once the board holds it in the cell that it names. While it is
            // still on its way, its picture may be anywhere.
            foreach (var piece in thrown.Where(piece => board.GetPieceAt(piece.m_TilePosition.x, piece.m_TilePosition.y, piece.m_Layer) == piece))
            {
                var place = stage.Driver.GetPieceAt(piece.m_SimulationID)!.GetTransform().Position;
                // Compares with the simulated position rather than the cell, because a piece that
                // has landed may go on falling between cells. The largest gap of all 90 frames is
                // kept, so one jump is enough to fail.
                farthest = Math.Max(farthest, Vector3.Distance(place, new Vector3((float)piece.m_Position.x, (float)piece.m_Position.y, 0)));
            }
        }
        Assert.InRange(farthest, 0, 0.1f);
    }

    [Fact]
    public void ThePiecesThatCompleteAGoalStillFlyToIt()
    {
        Show(new TestLevel(1, "gpbyg", "rgrrp", "yrbgy").Goal(Element.BLUE, 99));
        var panel = stage.Gameplay.m_UIManager.GetTargetCollectionPanel(stage.Simulator.m_Board.GetPieceAt(1, 0, 2)!)!;
        var goal = panel.m_LogicGoal!;
        // Leaves exactly four pieces to collect: with 99 still open, this adds 95. The panel is
        // then updated without animation to show that state.
        goal.Increment(goal.AmountLeft() - 4, increaseNeeded: false);
        panel.UpdatePanel(reset: true, 0, animate: false);
        // The board counts the pieces before the animation in which they merge.
        goal.Increment(4, increaseNeeded: false);
        stage.Simulator.Switch(new Vector2Int(1, 0), new Vector2Int(1, 1));
        // The goal itself is already complete here, but the panel has to go on accepting pieces
        // until the four have reached it. Two seconds later it must want no more.
        Assert.True(panel.WantsPieces);
        stage.Host.Advance(2);
        Assert.False(panel.WantsPieces);
    }

    [Fact]
    public void TheBoardWaitsForBoostersThatThePlayerBrings()
    {
        GameUtils.PlayerData.AddBooster((int)PreBooster.BOMB, 2);
        // The selection has to be made before the level is entered, and it is emptied straight
        // afterwards because this state is shared and would also affect levels entered later.
        GameUtils.PlayerLocalState.m_PreBoostersSelected = [PreBooster.BOMB];
        stage.EnterLevel(12);
        GameUtils.PlayerLocalState.m_PreBoostersSelected = [];
        var board = stage.Simulator.m_Board;
        stage.Host.RunUntil(() => stage.Driver.m_SimulationPause.IsHeld);
        // While the pause is held, the tick must stand still, however much time passes on the
        // screen.
        var tick = board.m_CurrentTick;
        stage.Host.Advance(0.5);
        Assert.Equal(tick, board.m_CurrentTick);

        stage.Host.RunUntil(() => board.m_CurrentTick > tick);
        var bomb = board.m_Board.OfType<Booster>().First(booster => booster.m_BoosterType == Booster.BOOSTER_TYPE.BOMB);
        // On the first tick after the pause, the bomb must already be visible, as the board could
        // use it from then on.
        Assert.True(stage.Driver.GetPieceAt(bomb.m_SimulationID)!.Owner.IsActive);
        stage.Host.Advance(2);
        stage.AssertTheScreenShowsTheBoard();
    }

    [Fact]
    public void AShuffledBoardWaitsUntilItsPiecesHaveChangedPlaces()
    {
        var board = Show(TestLevel.Field(5, 6, 6).Goal(Element.BLUE, 99));
        stage.Simulator.ApplyPowerUpAt(0, 0, PowerUp.POWERUP_TYPE.SHUFFLER, Board.POWER_UP_USED_ID);
        stage.Host.RunUntil(() => stage.Driver.m_SimulationPause.IsHeld);
        var tick = board.m_CurrentTick;
        // After 0.7 seconds the board is still paused, yet each piece is already drawn within
        // 0.001 of its new cell. The pause has to end within the following 0.3 seconds.
        stage.Host.Advance(0.7);
        Assert.Equal(tick, board.m_CurrentTick);
        Assert.All(board.m_Board.OfType<Block>(), piece =>
        {
            var place = stage.Driver.GetPieceAt(piece.m_SimulationID)!.GetTransform().Position;
            Assert.InRange(Vector3.Distance(new Vector3(piece.m_TilePosition.x, piece.m_TilePosition.y, 0), place), 0, 0.001f);
        });
        stage.Host.Advance(0.3);
        Assert.True(board.m_CurrentTick > tick);
    }

    [Fact]
    public void ALevelThatIsLeftInTheMiddleLeavesNothingBehind()
    {
        var board = Show(TestLevel.Field(3).Put(Element.BOMB, 4, 4).Put(Element.BOMB, 5, 4).Goal(Element.BLUE, 99));
        stage.Simulator.Switch(new Vector2Int(4, 4), new Vector2Int(5, 4));
        stage.Host.Advance(0.9);
        // Makes sure that the level really is left in the middle of the explosion; on a board at
        // rest the rest of the test would prove nothing.
        Assert.False(stage.Simulator.IsBoardStable());
        stage.EnterLevel(2);
        stage.Host.Advance(1);
        stage.AssertTheScreenShowsTheBoard();
        // The visuals that the pools still have to get back must be just those of the new level's
        // pieces. A higher sum would mean that the old level had kept some.
        Assert.Equal(stage.Driver.m_GamePieces.Count, stage.Driver.m_PoolManager.m_RemainingToRelease.Values.Sum(visuals => visuals.Count));
        // This is still the board of the level that was left, which must not tick any more.
        var tick = board.m_CurrentTick;
        stage.Host.Advance(0.5);
        Assert.Equal(tick, board.m_CurrentTick);
    }

    [Fact]
    public void ATrailCompletesEvenIfItEndsWhereItStarted()
    {
        Show(TestLevel.Field(1, 5, 5).Goal(Element.BLUE, 99));
        var target = stage.VisualAt(2, 2).GetTransform();
        var hasArrived = false;
        var effects = stage.Gameplay.m_GameplayEffectsManager;
        // Start and target are the same point, so there is no distance to cover. Both the callback
        // and the routine still have to finish, or whatever waits for the trail would wait
        // forever.
        var flight = effects.StartRoutine(effects.PlayConversionTrail(
            target.WorldPosition, target, 0.2f, GameplayEffectsManager.TrailType.DISCO, onComplete: () => hasArrived = true));
        stage.Host.Advance(0.3);
        Assert.True(hasArrived && flight.IsDone);
    }

    [Fact]
    public void EachSourceOfGoldHasItsLimit()
    {
        Show(TestLevel.Field(1, 5, 5).Goal(Element.BLUE, 99));
        var panel = stage.Driver.m_CollectionRewardPanel;
        // Boosters may bring 200 and coins nothing, so coins count as full from the start.
        // UNDEFINED has no entry and therefore no limit. The gains add up to 200 (150, then 50 of
        // the 100) + 0 + 1050 = 1250.
        panel.Setup(new() { [GoldSource.BOOSTERS] = 200, [GoldSource.COINS] = 0 });
        Assert.True(panel.IsSourceFull(GoldSource.COINS));
        (int, GoldSource)[] gains = [(150, GoldSource.BOOSTERS), (100, GoldSource.BOOSTERS), (1, GoldSource.COINS), (1050, GoldSource.UNDEFINED)];
        foreach (var (amount, source) in gains)
            panel.AddGoldWithAnimation(amount, source);
        Assert.True(panel.IsSourceFull(GoldSource.BOOSTERS));
        Assert.False(panel.IsSourceFull(GoldSource.UNDEFINED));
        Assert.Equal("1,250", panel.GetComponentInChildren<Label>()!.Text);
    }

    /// <summary>
    /// Each row is a limit: up to 45 effects nothing is reduced, and the next levels begin at 46,
    /// 91 and 136.
    /// </summary>
    [Theory]
    [InlineData(45, ParticleQualityLevel.DISABLED)]
    [InlineData(46, ParticleQualityLevel.MID)]
    [InlineData(91, ParticleQualityLevel.LOW)]
    [InlineData(136, ParticleQualityLevel.LOWEST)]
    public void ParticleQualityDropsWhileManyEffectsPlay(int amount, ParticleQualityLevel level)
    {
        Show(TestLevel.Field(1, 5, 5).Goal(Element.BLUE, 99));
        var driver = stage.Driver;
        // The effects expire at different times. The 500 that end at this very moment don't count,
        // so the total is the given amount; after 1.1 seconds only the single one is left and the
        // level returns to DISABLED.
        driver.AddParticlesPlaying(amount - 1, stage.Host.Clock.UtcNow.AddSeconds(1));
        driver.AddParticlesPlaying(1, stage.Host.Clock.UtcNow.AddSeconds(2));
        driver.AddParticlesPlaying(500, stage.Host.Clock.UtcNow);
        Assert.Equal(level, driver.m_CurrentParticlesLevel);
        stage.Host.Advance(1.1);
        Assert.Equal(ParticleQualityLevel.DISABLED, driver.m_CurrentParticlesLevel);
    }

    /// <summary>
    /// Returns the board once it has come to rest, so that a test's own move is the first thing to
    /// happen on it.
    /// </summary>
    private Board Show(TestLevel level)
    {
        var simulator = stage.Show(level);
        stage.Driver.Run();
        stage.Settle();
        return simulator.m_Board;
    }
}
