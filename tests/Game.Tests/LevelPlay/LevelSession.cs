using Starveil.App;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>
/// The program without a window, in its first level or in another one. Instead of looking around at home, the player goes on at once.
/// </summary>
internal sealed class LevelSession : IDisposable
{
    /// <param name="staysHome">Whether the player stays at home at first. New players always begin in a level.</param>
    public LevelSession(int level = 1, Action<PlayerData>? prepare = null, bool staysHome = false)
    {
        StartManagers();
        Player.m_Level = level;
        prepare?.Invoke(Player);
        App.OpenMenus();
        App.CloseWhatWaitsAtHome();
        if (staysHome) return;
        if (level > 1) GameMenus.StartLevel();
        WaitForPlayer();
    }

    public TestApp App { get; } = new();

    public static GameMenusManager GameMenus => GameMenusManager.Instance;
    public static PlayerData Player => GameUtils.PlayerData;
    public static GameplayManagers Gameplay => GameplayManagers.Instance;
    public static GameManager Levels => Gameplay.m_GameManager;
    public static Simulator Running => Levels.m_SimulatorManager.m_GameSimulator!;

    public void Dispose() => App.Dispose();

    /// <summary>Closes the window and opens the program again, as far as the player's document.</summary>
    public void Reopen()
    {
        App.Restart(TimeSpan.FromMinutes(1));
        StartManagers();
    }

    /// <summary>Runs until the player can do something on the board.</summary>
    public void WaitForPlayer()
    {
        App.WaitFor(() => GameMenus.IsInGameplay);
        App.Host.RunUntil(CanMove);
    }

    /// <summary>Closes the picture of a won level and starts the next level.</summary>
    public void Continue()
    {
        Shown<Button>().Single(button => button.Text == LocalizedTexts.Continue).OnClick!();
        GoOn();
    }

    /// <summary>Waits until the player is home, and starts the next level.</summary>
    public void GoOn()
    {
        App.WaitFor(() => GameMenus.IsInMenus);
        App.CloseWhatWaitsAtHome();
        // The bench comes up by itself once the diamonds are enough for it.
        App.WaitFor(() => !App.Host.World.Input.IsBlocked);
        App.CloseWhatWaitsAtHome();
        GameMenus.StartLevel();
        WaitForPlayer();
    }

    /// <summary>The level is lost: the player goes "Home" or has another "Play".</summary>
    public void Answer(string button)
    {
        App.Host.RunUntil(() => App.Host.Shows("Home"));
        App.Host.Advance(1);
        App.Host.Tap(button);
        App.Host.RunUntil(() => !GameMenus.IsInGameplay);
    }

    /// <summary>Makes the move that a hint would show, and leaves the board to it.</summary>
    public static void Move() => Levels.m_SimulatorManager.ApplyBotAction(new GameAI.GameAction(Levels.m_SimulatorManager.m_PossibleMoves![0], 0));

    /// <summary>Makes moves until the level is decided.</summary>
    public void PlayToTheEnd()
    {
        while (Running.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            if (CanMove()) Move();
            App.Host.RunFrames();
        }
    }

    /// <summary>Leaves the player so many moves.</summary>
    public static void LeaveMoves(int left) => Running.m_Board.m_MovesMade = Running.GetMovesAllowed() - left;

    /// <summary>What stands on the screen, of one kind.</summary>
    public IEnumerable<T> Shown<T>() where T : SceneObject => Below(App.Host.Root).OfType<T>();

    private void StartManagers()
    {
        App.StartOffline();
        App.Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
    }

    public static bool CanMove() =>
        Running.IsBoardStable() && Levels.m_SimulatorManager.m_PossibleMoves != null && !Levels.m_SimulatorInputManager.m_InputBlock.IsHeld;

    private static IEnumerable<SceneObject> Below(SceneObject parent) =>
        parent.Active ? parent.Children.SelectMany(Below).Prepend(parent) : [];
}
