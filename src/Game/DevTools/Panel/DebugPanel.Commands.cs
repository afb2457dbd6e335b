/*
 * Builds the panel's buttons in groups and carries out their commands. Three helpers create them:
 * Do makes an action, Change an action on the player's game that TakeOver then saves, and Switch a
 * toggle that reads its state from the place where it is kept. Most commands call straight into
 * the game's managers; longer ones have a method below. PlayByItself is no command but a single
 * step of automatic play, to be called repeatedly.
 */
using Starveil.Economy;
using Starveil.Jewels;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.DevTools.DebugManager.DebugCommand;
using static Starveil.Rules.EventDefBase;
using DebugCommand = Starveil.DevTools.DebugManager.DebugCommand;

namespace Starveil.DevTools;

/// <summary>What the commands do.</summary>
internal sealed partial class DebugPanel
{
    /// <summary>
    /// Limits ADD_LEVEL but not SET_LEVEL. From level 400, ADD_LEVEL goes back to 380.
    /// </summary>
    private const int LastLevel = 380;
    private const double HighestDifficulty = 2;

    /// <summary>
    /// m_JewelsRest is the opposite of what its switch shows, so that JEWEL_ROTATION starts as on.
    /// PlayByItself does not look at m_PlaysByItself; that is up to its caller.
    /// </summary>
    private bool m_JewelsRest, m_PlaysByItself;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static GameLogicManager Rules => GameUtils.GameLogic;
    private static PlayerData Player => GameUtils.PlayerData;
    /// <summary>
    /// Null if there is no menu screen or no active jewel. Commands for the jewel then do nothing
    /// to it.
    /// </summary>
    private static Jewel? ViewedJewel => MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel();
    private static SimulatorManager Board => GameplayManagers.Instance.m_GameManager.m_SimulatorManager;

    /// <summary>
    /// The strings are the initial arguments. Text that is not a number counts as 0, which
    /// SET_LEVEL raises to 1. A negative number is passed on, so ADD_LIKES can also subtract.
    /// </summary>
    private DebugButton[] PlayerCommands() =>
    [
        Change(ADD_LEVEL, _ => SetLevel(Math.Min(Player.m_Level + 1, LastLevel))),
        Change(DECREASE_LEVEL, _ => SetLevel(Math.Max(Player.m_Level - 1, 1))),
        Change(SET_LEVEL, button => SetLevel(Math.Max(button.WholeNumber, 1)), "24"),
        Change(ADD_COINS, button => Rules.AddCurrency(Global.CURRENCY_TYPE.SOFT, button.WholeNumber), "500"),
        Change(ADD_DIAMOND, button => Rules.AddCurrency(Global.CURRENCY_TYPE.HARD, button.WholeNumber), "10"),
        Change(ADD_WEALTH, button => Rules.AddCurrency(Global.CURRENCY_TYPE.WEALTH, button.WholeNumber), "1000"),
        Change(ADD_LIKES, button => Player.m_Stats.m_SocialPoints += button.WholeNumber, "5"),
        Change(ADD_BP_PROGRESS, button => AddBattlepassProgress(button.WholeNumber), "20"),
    ];

    /// <summary>
    /// The first five change the player's game and are saved. The others only affect how the jewel
    /// in the viewer moves or looks, so they do without TakeOver.
    /// </summary>
    private DebugButton[] JewelCommands() =>
    [
        Change(SET_JEWEL, button => Rules.SetCurrentJewel(button.WholeNumber), "3"),
        Change(SET_STEP, button => Rules.SetJewelStep(button.WholeNumber), "2"),
        Change(ADD_COMPLETED_JEWEL, button => Rules.AddCompletedJewel(button.WholeNumber), "1"),
        Change(FINISH_CURRENT_JEWEL, _ => Rules.FinishCurrentJewel()),
        Change(UNLOCK_ALL_JEWELS, _ => Rules.UnlockAllProgressionJewels()),
        Switch(JEWEL_ROTATION, () => !m_JewelsRest, RotateJewels),
        Do(JEWELS_RENDER_SCALE, StepJewelsRenderScale),
        Do(ROTATE_DOWNGRADE, button =>
        {
            if (ViewedJewel is not { } jewel) return;
            // Steps to the next mode and from the last back to the first. This relies on the modes
            // being numbered from 0 without gaps.
            var next = (Jewel.CompatibilityMode)(((int)jewel.m_CompatibiliotyOverride + 1) % Enum.GetValues<Jewel.CompatibilityMode>().Length);
            jewel.SetJewelSetting(next, isOverride: true);
            button.Text = $"Downgrade: {next}";
        }),
        Do(DISABLE_JEWEL_THINGS, _ => ViewedJewel?.CycleDebugView()),
    ];

    private DebugButton[] ScreenCommands() =>
    [
        Do(TRIGGER_TUTORIAL, button => LaunchTutorial(button.WholeNumber), "9"),
        Switch(SKIP_TUTORIALS, () => GameUtils.AreTutorialsSkipped, skip => GameUtils.AreTutorialsSkipped = skip),
        Do(WELCOME_BACK, _ =>
            Show(PopupManager.PopupType.WELCOME_WEALTH, popup => popup.GetComponent<PopupWelcomeWealthHandler>()!.SetupDebugTest())),
        Do(TRIGGER_COINS, _ => ShowWonLevel()),
        Do(CARD_MINIGAME, _ => Show(PopupManager.PopupType.CARDS_MINIGAME)),
    ];

    /// <summary>
    /// WIN_LEVEL and LOSE_LEVEL only set counts and do not end the level themselves. Goals are
    /// raised but never lowered: with 10 needed, 3 becomes 10 and 12 stays 12. Without a running
    /// game, neither does anything.
    /// </summary>
    private DebugButton[] LevelCommands()
    {
        // Declared first because SAVE_REPLAY writes the id of the saved replay into this button's
        // field. Its callback runs after a click, when the variable has long been set.
        DebugButton replay = null!;
        return
        [
            Do(WIN_LEVEL, _ => Rules.m_CurrentGame?.m_Board.m_Goals.ForEach(goal =>
                goal.m_CurrentAmount = Math.Max(goal.m_CurrentAmount, goal.m_NeededAmount))),
            Do(LOSE_LEVEL, _ => Rules.m_CurrentGame?.m_Board.m_MovesMade = Rules.m_CurrentGame.GetMovesAllowed()),
            Do(SET_DIFFICULTY, button => SetDifficulty(button), "1", closes: false),
            Do(SAVE_REPLAY, button => DebugManager.SaveReplay(id => (replay.Argument, button.Text) = (id, "REPLAY SAVED")), closes: false),
            replay = Do(START_REPLAY, button => StartReplay(button.Argument.Trim()), ""),
            Switch(LEVEL_EDITOR, () => m_LevelEditor.Active, ShowLevelEditor),
            Switch(AUTO_PLAY, () => m_PlaysByItself, play => m_PlaysByItself = play),
            Switch(DISABLE_VFX, () => DebugManager.m_DisableGameplayVFX, disable => DebugManager.m_DisableGameplayVFX = disable),
        ];
    }

    private DebugButton[] DeviceCommands() =>
    [
        Switch(FPS, () => m_FPSPanel.Active, show => m_FPSPanel.Active = show),
        Do(SET_FPS, button => World.Display.FrameRate = Math.Max(button.WholeNumber, 1), "60", closes: false),
        Switch(BLOOM, () => DebugManager.GetFlagState(BLOOM), on => DebugManager.SetButtonState(BLOOM, on)),
        Switch(REFLECTION_ENABLE, () => DebugManager.GetFlagState(REFLECTION_ENABLE), on => DebugManager.SetButtonState(REFLECTION_ENABLE, on)),
        Do(REFLEXES, button =>
        {
            // Counts 5, 4, 3, 2, 1 and then starts again at 5, so that at least one reflection
            // remains.
            DebugManager.MaxReflexes = DebugManager.MaxReflexes == 1 ? 5 : DebugManager.MaxReflexes - 1;
            button.Text = $"Reflexes: {DebugManager.MaxReflexes}";
        }, closes: false),
        Do(GC_COLLECT, _ => GC.Collect(), closes: false),
        Do(RESOURCES_UNLOAD, _ => Memory.ReleaseUnused(), closes: false),
        Do(CLEAR_POOLS, _ =>
        {
            GameplayManagers.Instance.m_GameplayEffectsManager.ClearPools();
            Board.m_PoolManager.ClearPools();
        }, closes: false),
        Switch(ONLINE_STATE, () => m_OnlineState.Active, show => m_OnlineState.Active = show),
    ];

    private DebugButton[] ResetCommands() =>
    [
        Do(RESET_PLAYER, _ => ResetPlayerData(skipIntro: true)),
        Do(RESET_PLAYER_FTUE, _ =>
        {
            // Otherwise tutorials skipped by an earlier SKIP_TUTORIALS would stay skipped in the
            // new game.
            GameUtils.AreTutorialsSkipped = false;
            ResetPlayerData(skipIntro: false);
        }),
        Do(LOGOUT, _ => SignOutAndQuit()),
        Do(FULL_RESET, _ =>
        {
            Rules.ResetPlayer(skipIntro: false);
            // This also forgets the choices for BLOOM and REFLECTION_ENABLE. They then count as
            // on, because GetFlagState falls back to 1.
            Managers.Preferences.Clear();
            SignOutAndQuit();
        }),
    ];

    /// <summary>
    /// The first two have no DebugCommand and use the overloads that take a string. START_REPLAY
    /// has a field of its own here, which SAVE_REPLAY does not fill.
    /// </summary>
    private DebugButton[] TestCommands() =>
    [
        Do("TAKE PICTURE", button => TakePicture(button.Argument is { Length: > 0 } name ? name : "default"), "home"),
        Switch("TEST CRASH REPORT", () => m_CrashTest.Active, test => m_CrashTest.Active = test),
        Do(START_REPLAY, button => StartReplay(button.Argument.Trim()), ""),
    ];

    private DebugButton Do(DebugCommand command, Action<DebugButton> run, string? argument = null, bool closes = true) =>
        Do($"{command}", run, argument, closes);

    /// <summary>Creates a button for an action.</summary>
    /// <param name="argument">The initial text of the button's field; null for no field.</param>
    private DebugButton Do(string command, Action<DebugButton> run, string? argument = null, bool closes = true)
    {
        var button = new DebugButton(command, argument, isOn: null);
        button.OnClick = () =>
        {
            // Closes first, so that a popup or tutorial started by the command comes after the
            // panel has been told to close.
            if (closes) Close();
            run(button);
        };
        return button;
    }

    /// <summary>Creates a button that changes the player's game. The server accepts the changed game without checking it.</summary>
    private DebugButton Change(DebugCommand command, Action<DebugButton> run, string? argument = null) => Do(command, button =>
    {
        // The change has to come before TakeOver, which saves the game as it is at that moment.
        // The panel stays open, so the command can be repeated.
        run(button);
        TakeOver();
    }, argument, closes: false);

    private static DebugButton Switch(DebugCommand command, Func<bool> isOn, Action<bool> turn) => Switch($"{command}", isOn, turn);

    private static DebugButton Switch(string command, Func<bool> isOn, Action<bool> turn)
    {
        var button = new DebugButton(command, argument: null, isOn);
        button.OnClick = () =>
        {
            // The state is asked for at each click instead of being kept in the button, so it is
            // right even if something else has changed it. Refresh asks again and thus shows what
            // turn really achieved.
            turn(!isOn());
            button.Refresh();
        };
        return button;
    }

    /// <summary>
    /// Makes the rest of the game accept changed player data. Call it after the change: it saves
    /// first, then has the validation skipped, and finally resets the jewels and updates the play
    /// button from the new state.
    /// </summary>
    private static void TakeOver()
    {
        Rules.Save();
        Managers.HandlePlayerDataValidation(forceNotValidate: true);
        Managers.m_JewelsManager.Reset();
        MenusScreenManager.Instance.UpdatePlayButtonInfo();
    }

    private void SetLevel(int level)
    {
        Rules.SetLevel(level);
        // Requests the level right away. The callback ignores the result.
        StartRoutine(GameUtils.DataManager.GetLevel(level, _ => { }));
    }

    private static void AddBattlepassProgress(int points)
    {
        // Events of other types are left out, and so is a pass for which the player has no entry.
        foreach (var pass in Managers.m_EventManager.GetActiveEvents().Where(active => active.type == EVENT_TYPE.BATTLEPASS))
            Player.GetBattlePassEvent(pass.id)?.AdvanceEvent(points);
    }

    private void RotateJewels(bool turn)
    {
        // Set even if no jewel is being viewed; only the rotator needs one.
        m_JewelsRest = !turn;
        if (turn) ViewedJewel?.m_Rotator.SetIdleMode();
        else ViewedJewel?.m_Rotator.SetStoppedMode();
    }

    private static void StepJewelsRenderScale(DebugButton button)
    {
        if (ViewedJewel is not { } jewel) return;
        // Rounding keeps the steps at exact tenths. Without it, a tiny remainder above 0 could be
        // left after 0.1, and ChangeJewelRenderScale would raise it to 0.1 again instead of the
        // scale returning to 1.
        var scale = MathF.Round(jewel.m_Rendering.Scale - 0.1f, 1);
        DebugManager.ChangeJewelRenderScale(scale > 0 ? scale : 1);
        // Reads the scale back from the jewel, so the text shows the value after clamping.
        button.Text = $"Jewels Render Scale: {jewel.m_Rendering.Scale:0.0}";
    }

    private static void LaunchTutorial(int number)
    {
        var tutorials = GameUtils.DataManager.GetTutorialData().m_MenusTutorials;
        // The number is an index into the list, starting at 0. Numbers outside the list are
        // ignored, while text that is not a number counts as 0 and launches the first tutorial.
        if (number >= 0 && number < tutorials.Count) Managers.m_TutorialManager.LaunchMenusTutorial(number, tutorials[number], force: true);
    }

    /// <summary>
    /// BakerScript destroys its owner when it is done, so it gets an object of its own. Attached to
    /// the panel's object, it would take the panel with it.
    /// </summary>
    private void TakePicture(string name) => Owner.Add(new SceneObject()).AddComponent(new BakerScript { FileName = name });

    /// <summary>
    /// The persistent managers run the routine, not the panel, which Do has closed by then.
    /// </summary>
    private static void Show(PopupManager.PopupType type, Action<PopupHandler>? onSetup = null) =>
        Managers.StartRoutine(Managers.m_PopupManager.Show(type, onSetup));

    /// <summary>Shows home as it is after a won level. Nothing is granted.</summary>
    private void ShowWonLevel()
    {
        // Pretends that a level was won by filling in the results of the last game. They have to
        // be in place before the routine below shows the menus.
        var local = GameUtils.PlayerLocalState;
        (local.m_WonLastGame, local.m_WealthLastGame) = (true, 0);
        (local.m_CoinsLastGame, local.m_CustomizationCurrencyLastGame) = (World!.Random.Next(5, 150), 100);
        GameMenusManager.Instance.StartRoutine(GameMenusManager.Instance.OnShowSceneMenus());
    }

    private void SetDifficulty(DebugButton button)
    {
        var difficulty = Math.Clamp(button.Number, 0, HighestDifficulty);
        // Writes the value that is really used back into the field, even if no game is running: 7
        // becomes 2, and text that is not a number becomes 0.
        button.Argument = $"{difficulty}";
        if (Rules.m_CurrentGame is not { } game) return;
        game.m_Board.m_DifficultySetup.m_CurrentDifficulty = difficulty;
        m_DifficultyText.Text = $"D:{difficulty}";
    }

    private void ShowLevelEditor(bool show)
    {
        m_LevelEditor.Active = show;
        // The editor needs the same place on the screen.
        if (show) Close();
    }

    /// <summary>
    /// The panel runs the request, but GameMenusManager runs the level. If no replay arrives, a
    /// toast shows the code and the message.
    /// </summary>
    private void StartReplay(string id) => StartRoutine(PlayerApi.GetReplay(id, (code, replay, message) =>
    {
        if (replay != null) GameMenusManager.Instance.StartRoutine(GameMenusManager.Instance.ReplayLevel(replay));
        else GameUtils.ShowToast($"Replay not found: {code} {message}");
    }));

    /// <summary>
    /// Resets and saves the data first, then clears what the menus still hold of the old game: its
    /// events, a running tutorial and open screens.
    /// </summary>
    private static void ResetPlayerData(bool skipIntro)
    {
        Rules.ResetPlayer(skipIntro);
        TakeOver();
        MenusScreenManager.Instance.m_HomeScreenController.ClearAllEvents();
        Managers.m_TutorialManager.ForceTutorialEnd();
        MenusScreenManager.Instance.CloseEverythingAndGoHome();
    }

    private static void SignOutAndQuit()
    {
        Managers.m_CloudManager.m_CloudHandler.LogoutUser();
        PersistentManagers.QuitApplication();
    }

    /// <summary>Makes the move that a hint would show, as soon as the board rests.</summary>
    private static void PlayByItself()
    {
        // IsInLevel comes first, because Board is reached through the gameplay managers. The
        // pattern takes the first possible move and also fails if the list is null or empty.
        if (!IsInLevel || Board.m_PossibleMoves is not [var move, ..] || !Board.IsBoardStable()) return;
        // Waits while input is blocked, as a player would have to. Each call makes one move at
        // most.
        if (GameplayManagers.Instance.m_GameManager.m_SimulatorInputManager.m_InputBlock.IsHeld) return;
        Board.ApplyBotAction(new GameAI.GameAction(move, 0));
    }
}
