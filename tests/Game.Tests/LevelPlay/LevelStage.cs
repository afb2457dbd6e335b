using System.Numerics;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Rules.Tests.Simulation;
using Starveil.Ui;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>
/// Everything that a level is played with, ready for one board after another. A small board of a test's own shows its events; the levels of the
/// game are there for what the player does.
/// </summary>
public sealed class LevelStage : IDisposable
{
    private readonly TestApp m_App = new();

    public LevelStage()
    {
        m_App.StartOffline();
        GameUtils.PlayerData.m_Level = 2;
        m_App.OpenMenus();
    }

    public HeadlessHost Host => m_App.Host;
    public GameplayManagers Gameplay => GameplayManagers.Instance;
    public SimulatorManager Driver => Gameplay.m_GameManager.m_SimulatorManager;
    public PopupManager Popups => m_App.Managers.m_PopupManager;
    public Simulator Simulator => Driver.m_GameSimulator!;

    public void Dispose() => m_App.Dispose();

    /// <summary>Puts a board on the screen without letting it move: <see cref="Run"/> does that.</summary>
    internal Simulator Show(TestLevel board)
    {
        EnterLevel(1);
        var simulator = board.Start();
        Driver.Setup(Gameplay.GetCurrentLevel()!, simulator, simulator.m_Board.m_Board);
        return simulator;
    }

    /// <summary>Starts a level of the game as the player does, and waits until they can play.</summary>
    public void EnterLevel(int number)
    {
        Popups.PopAllPopups();
        GameUtils.PlayerData.AddTries(Global.MAX_LIVES_DEFAULT);
        GameUtils.PlayerData.m_Level = number;
        var routine = GameMenusManager.Instance.StartRoutine(GameMenusManager.Instance.StartLevelRoutine());
        m_App.WaitFor(() => routine.IsDone);
    }

    /// <summary>Runs the board until it has come to rest.</summary>
    public void Settle()
    {
        Host.RunFrames(2);
        Host.RunUntil(() => Simulator.IsBoardStable());
    }

    /// <summary>Checks that every piece of a board at rest has its visual in the right place and state, and that there are no others.</summary>
    public void AssertTheScreenShowsTheBoard()
    {
        var pieces = Simulator.m_Board.m_Board.Cast<Piece?>().Where(piece => piece is not (null or Tile)).Distinct().ToList();
        Assert.All(pieces, piece =>
        {
            var visual = Driver.GetPieceAt(piece!.m_SimulationID);
            Assert.NotNull(visual);
            Assert.Same(piece, visual.GetLogicPiece());
            Assert.Equal((true, PieceVisualState.SIMULATING), (visual.Owner.IsActive, visual.GetCurrentState()));
            var (body, model) = (visual.GetTransform(), visual.GetAnimationTransform());
            if (piece is Booster or Block { m_BlockType: Block.BLOCK_TYPE.STANDARD })
                Assert.Equal(new Vector3((float)piece.m_Position.x, (float)piece.m_Position.y, 0), body.Position);
            Assert.Equal((Vector3.One, Vector3.One, 1f), (body.Scale, Vector3.Abs(model.Scale), body.Alpha * model.Alpha));
        });

        var game = Gameplay.m_GameManager;
        var shown = game.m_BoardLayerTransforms.Concat(game.m_HighlightLayerTransform).SelectMany(layer => layer.Children)
            .Select(body => body.GetComponent<PieceVisuals>()).Where(visual => visual?.GetLogicPiece() is not (null or Tile));
        Assert.Empty(shown.Except(pieces.Select(piece => Driver.GetPieceAt(piece!.m_SimulationID))));
    }

    public PieceVisuals VisualAt(int x, int y) => Driver.GetPieceAt(x, y, layer: 2)!;

    public Vector2 PlaceOf(int x, int y) => Gameplay.m_VisualizationManager.m_Camera.ToScreen(
        Vector3.Transform(new Vector3(x, y, 0), Gameplay.m_VisualizationManager.m_Board.PlaceInWorld));
}
