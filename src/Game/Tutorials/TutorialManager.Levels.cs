/*
 * Runs a level's lesson as a coroutine beside the game's own input handling.
 * TryToLaunchGameplayTutorial picks the tutorial and starts Teach, which waits for a board at
 * rest, shows the current step through Guide or GuideToPowerUp, and moves on once Step has
 * changed. Input code asks the Is... methods what is allowed, and reports through SwitchDone,
 * ClickDone and PowerUpUsed, which advance m_CurrentStepIndex by way of FinishStep. The coroutines
 * therefore compare Step with the step they began with after a wait. The index, speech, hand and
 * lifted element are shared with the lessons of the menus.
 */
using System.Numerics;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Menus;
using static Starveil.Simulation.PowerUp;
using static Starveil.Tutorials.GameplayTutorialStep;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>
/// The lessons of levels. Each step applies as soon as the previous one is done, so that a quick player cannot skip it. It is shown as soon as the
/// board is at rest.
/// </summary>
public sealed partial class TutorialManager
{
    /// <summary>
    /// The hand waits longer on step 0, so that there is time to read first: 1.2 seconds there, 0.5
    /// on later steps.
    /// </summary>
    private const float SecondsBeforeFirstHand = 1.2f, SecondsBeforeHand = 0.5f;

    /// <summary>
    /// What Highlight has lit, kept so that HideStep can put out exactly these pieces.
    /// </summary>
    private readonly List<PieceVisuals> m_HighlightedPieces = [];

    /// <summary>
    /// While this is null, Step and ForcedStep are null too, so the input checks below allow
    /// everything.
    /// </summary>
    private TutorialConfigGameplay? m_CurrentGameplayTutorial;
    /// <summary>
    /// m_HasPieceAppeared stays true from the report of a matching piece until the step ends or the
    /// piece turns out to be gone. m_IsStepShown tells HideStep whether there is anything to undo.
    /// </summary>
    private bool m_HasPieceAppeared, m_IsStepShown;

    /// <summary>
    /// A step that waits for a piece does not count as in progress until it is shown, since the
    /// piece may take many moves to appear.
    /// </summary>
    private bool IsLevelTutorialInProgress => Step is { } step && (m_IsStepShown || step.m_ShowWhenPieceAppears == PieceAppearanceTrigger.FALSE);

    /// <summary>Whether the running tutorial waits for a golden booster.</summary>
    public bool m_WaitingForGoldenBooster => Step?.m_ShowWhenPieceAppears == PieceAppearanceTrigger.GOLDEN_BOOSTER;

    private static GameplayManagers Gameplay => GameplayManagers.Instance;
    private static GameplayUIManager Hud => Gameplay.m_UIManager;
    private static SimulatorManager Simulation => Gameplay.m_GameManager.m_SimulatorManager;

    /// <summary>
    /// Null without a tutorial and also past the last step, which is what ends the loop in Teach.
    /// </summary>
    private GameplayTutorialStep? Step => m_CurrentGameplayTutorial?.m_Steps.ElementAtOrDefault(m_CurrentStepIndex);

    /// <summary>The step that the player must do now; null if they can do anything.</summary>
    private GameplayTutorialStep? ForcedStep => Step is { IsForced: true } step ? step : null;

    /// <summary>Whether the player can make a move, and nothing covers the board.</summary>
    private static bool IsBoardReady => GameMenusManager.Instance is { IsInGameplay: true } && Simulation.m_PossibleMoves != null
        && Simulation.m_GameSimulator!.IsBoardStable() && !Gameplay.m_GameManager.m_SimulatorInputManager.m_InputBlock.IsHeld && Hud.IsBoardClear
        && PersistentManagers.Instance.m_PopupManager.GetCurrentPopup() == null;

    /// <summary>
    /// A missing simulator counts as over, too.
    /// </summary>
    private static bool IsLevelOver => Simulation.m_GameSimulator is not { } game
        || game.GetBoardState() is not (Simulator.BOARD_STATE.PLAYING or Simulator.BOARD_STATE.WAIT_MOVES);

    /// <summary>Starts the tutorial of a level, if it has one.</summary>
    public void TryToLaunchGameplayTutorial(int level)
    {
        // This comes before the checks, so an earlier lesson ends even if the new level has none.
        ForceTutorialEnd();
        if (GameUtils.AreTutorialsSkipped || GameUtils.GameLogic.GetNextLevels().inEndlessLoop) return;
        if (GameUtils.FindGameplayTutorial(level) is not { m_Steps.Count: > 0 } tutorial || !CheckGameplayTutorialCondition(tutorial)) return;
        TrackLevel("START", tutorial);
        (m_CurrentGameplayTutorial, m_CurrentStepIndex, m_HasPieceAppeared) = (tutorial, 0, false);
        StartRoutine(Teach());
    }

    /// <summary>Whether the player may use what surrounds the board.</summary>
    public bool CanClickGameplayUIElements() => !InProgress;

    /// <summary>
    /// A forced step that asks for a tap or a power-up blocks switches in all cells.
    /// </summary>
    public bool IsCellSwitchable(int x, int y) =>
        ForcedStep is not { } step || step.m_ForceSwitch && step.m_ForcedCells.Contains(new Vector2Int(x, y));

    /// <summary>
    /// The direction matters: with forced cells (3, 4) and (4, 4), a switch from (3, 4) to (4, 4)
    /// passes, but the one from (4, 4) to (3, 4) is refused.
    /// </summary>
    public bool IsSwitchAllowed(int x0, int y0, int x1, int y1) => ForcedStep is not { } step
        || step.m_ForceSwitch && step.m_ForcedCells[0] == new Vector2Int(x0, y0) && step.m_ForcedCells[1] == new Vector2Int(x1, y1);

    /// <summary>
    /// UNDEFINED means that the step forces no power-up, so only its first cell can be tapped, and
    /// only if it asks for a tap. The shuffler has no target cell. Other power-ups must be active
    /// before their cells accept a tap.
    /// </summary>
    public bool IsCellClickable(int x, int y) => ForcedStep is not { } step || step.m_ForcedPowerUp switch
    {
        POWERUP_TYPE.UNDEFINED => step.m_ForceClickCell && step.m_ForcedCells[0] == new Vector2Int(x, y),
        POWERUP_TYPE.SHUFFLER => false,
        _ => Gameplay.m_PowerUpsManager.IsPowerUpActive && CellsOf(step).Contains(new Vector2Int(x, y)),
    };

    /// <summary>
    /// A forced step without a power-up holds UNDEFINED here, so it refuses the real ones.
    /// </summary>
    public bool IsPowerUpAllowed(POWERUP_TYPE type) => ForcedStep is not { } step || step.m_ForcedPowerUp == type;
    public bool IsShuffleLegal() => IsPowerUpAllowed(POWERUP_TYPE.SHUFFLER);

    public void SwitchDone()
    {
        // This advances the step at once, possibly before it was shown. Teach and Guide notice
        // when their waits see that Step has changed.
        if (ForcedStep is { m_ForceSwitch: true }) FinishStep();
    }

    public void ClickDone()
    {
        if (ForcedStep is { m_ForceClickCell: true }) FinishStep();
    }

    public void PowerUpUsed()
    {
        if (ForcedStep is { m_ForcePowerUpUse: true }) FinishStep();
    }

    /// <summary>Tells the running tutorial about a piece that appears on the board.</summary>
    public void CheckGameplayTutorialPiece(Piece piece) => m_HasPieceAppeared |= Step?.IsAbout(piece) == true;

    /// <summary>
    /// CheckGameplayTutorialCondition builds the same key and compares with 1, so the key and the
    /// values must be changed in both places.
    /// </summary>
    public void SetGameplayTutorialCondition(TutorialConfigGameplay.TutorialCondition condition, bool isMet) =>
        PersistentManagers.Instance.Preferences.Set($"GameplayTutorialCondition_{condition}", isMet ? 1 : 0);

    /// <summary>
    /// The comparison runs from left to right: the stored value is first turned into met or not
    /// met, and that is compared with the wanted value. A stored 0 thus starts a tutorial whose
    /// m_ConditionValue is false.
    /// </summary>
    private static bool CheckGameplayTutorialCondition(TutorialConfigGameplay tutorial) =>
        tutorial.m_Condition == TutorialConfigGameplay.TutorialCondition.NONE
        || PersistentManagers.Instance.Preferences.GetInt($"GameplayTutorialCondition_{tutorial.m_Condition}") == 1 == tutorial.m_ConditionValue;

    private IEnumerator Teach()
    {
        while (Step is { } step)
        {
            // A change of step also ends the wait, because the player may make the forced move
            // before the board is ready to show it.
            yield return Wait.Until(() => Step != step
                || IsBoardReady && (m_HasPieceAppeared || step.m_ShowWhenPieceAppears == PieceAppearanceTrigger.FALSE));
            if (Step != step) continue;
            // Leaving the loop here goes to the cleanup below, but tracks no END.
            if (IsLevelOver) break;
            if (step.m_ShowWhenPieceAppears != PieceAppearanceTrigger.FALSE && !FindPieces(step).Any())
            {
                // The piece was gone before the board came to rest.
                m_HasPieceAppeared = false;
                // The step stays current, so the loop waits for the next matching piece.
                continue;
            }
            if (!IsPossible(step))
            {
                // There is something else in the cell, perhaps a present. The player must not be asked for a move that is impossible.
                Log.Warning($"[TutorialManager] Level {m_CurrentGameplayTutorial!.m_Level} cannot show step {m_CurrentStepIndex}.");
                // The tutorial ends rather than skipping the step, and clearing it below frees the
                // player's input.
                break;
            }
            // Tracked only when the step is about to be shown, so steps that were done early leave
            // no entry.
            TrackLevel($"STEP_{m_CurrentStepIndex}", m_CurrentGameplayTutorial!);
            if (step.m_ForcePowerUpUse) yield return GuideToPowerUp(step);
            else yield return Guide(step);
        }
        // Does nothing if the last step has already been hidden by FinishStep.
        HideStep();
        m_CurrentGameplayTutorial = null;
    }

    private IEnumerator Guide(GameplayTutorialStep step)
    {
        ShowStep(step);
        // A forced switch also lights the pieces that it will match, so that the player sees why
        // the move works. Other steps light the pieces they are about.
        Highlight(step.IsForced ? step.m_ForcedCells.Concat(FindPartners(step)) : FindPieces(step).Select(piece => piece.m_TilePosition));
        if (!step.IsForced)
        {
            // An unforced step has no move that could finish it, so any press does. The end of the
            // level also releases it, and Teach then stops at its own check.
            yield return Wait.Until(() => World.Input.WasAnythingPressed || IsLevelOver);
            FinishStep();
            yield break;
        }
        var handAt = World.Clock.Time + (m_CurrentStepIndex == 0 ? SecondsBeforeFirstHand : SecondsBeforeHand);
        yield return Wait.Until(() => Step != step || World.Clock.Time > handAt);
        // A player who made the move in time does not get to see the hand.
        if (Step != step) yield break;
        if (step.m_ForceSwitch) m_TutorialHand.ShowHandDragging(PlaceOf(step.m_ForcedCells[0]), PlaceOf(step.m_ForcedCells[1]));
        else m_TutorialHand.ShowHandClickingTarget(PlaceOf(step.m_ForcedCells[0]));
        // Keeps Teach from going on while the hand repeats its gesture; the step changes from
        // outside this coroutine.
        yield return Wait.Until(() => Step != step);
    }

    /// <summary>
    /// Points at the button of a power-up, and then at where to use it. If the player puts the power-up away, it points at the button again.
    /// </summary>
    private IEnumerator GuideToPowerUp(GameplayTutorialStep step)
    {
        var powerUps = Gameplay.m_PowerUpsManager;
        // Not null here, because Teach calls this only after IsPossible has found the button.
        var button = FindButton(step)!;
        while (Step == step)
        {
            ShowStep(step);
            // Must follow ShowStep, which assigns m_LiftedElement itself and would overwrite the
            // button's lift.
            m_LiftedElement = button.Lift(LevelLayers.LIFTED);
            m_TutorialHand.ShowHandClickingTarget(button.ToCanvas(button.Size / 2));
            yield return Wait.Until(() => Step != step || powerUps.IsPowerUpActive);
            if (Step != step) yield break;

            m_Speech.Hide();
            // The button goes back to its layer before the target cells light up, so that
            // attention moves to the board.
            LetGoOfElement();
            Highlight(CellsOf(step));
            // Without a forced cell, the hand taps at the middle of the screen.
            m_TutorialHand.ShowHandClickingTarget(
                step.m_ForcedCells.Count > 0 ? PlaceOf(step.m_ForcedCells[0]) : new Vector2(Canvas.WIDTH, Canvas.HEIGHT) / 2);
            yield return Wait.Until(() => Step != step || !powerUps.IsPowerUpActive);
            // The same step is still running, so the power-up was put away unused. Hiding
            // everything here lets the next round start again at the button.
            if (Step == step) HideStep();
        }
    }

    private void ShowStep(GameplayTutorialStep step)
    {
        m_IsStepShown = true;
        m_LiftedElement = step.m_HighlightedElement switch
        {
            HighlightedElement.GAMEPLAY_GOAL => Hud.m_TopBar.Lift(LevelLayers.LIFTED),
            HighlightedElement.BOOSTER_UPGRADE_VISOR => Hud.m_GoldenBoosterGauge.Lift(LevelLayers.LIFTED),
            _ => null,
        };
        Hud.m_Fader.ShowNonBlockingTutorialFade(step.m_ForcedPowerUp, withShuffleButton: false);
        m_Lesson.Order = LevelLayers.LESSON;
        Speak(step);
    }

    private void HideStep()
    {
        // A step can be finished before it was shown, and then there is nothing to take back.
        if (!m_IsStepShown) return;
        m_IsStepShown = false;
        m_Speech.Hide();
        m_TutorialHand.Hide();
        LetGoOfElement();
        // The move that ends a step may have destroyed some of the lit pieces.
        foreach (var visual in m_HighlightedPieces)
            if (!visual.IsDestroyed) visual.Highlight(false);
        m_HighlightedPieces.Clear();
        Hud.m_Fader.HideTutorialFade();
    }

    private void FinishStep()
    {
        HideStep();
        m_CurrentStepIndex++;
        // A piece reported during the old step must not count for the next one.
        m_HasPieceAppeared = false;
        if (Step != null) return;
        // Reached only after the last step, so END marks a tutorial that was completed.
        TrackLevel("END", m_CurrentGameplayTutorial!);
        m_CurrentGameplayTutorial = null;
    }

    /// <summary>Lifts everything in these cells above the dimmed board.</summary>
    private void Highlight(IEnumerable<Vector2Int> cells)
    {
        // A set, since the forced cells and the partners can overlap.
        var lit = cells.ToHashSet();
        foreach (var visual in Simulation.m_GamePieces.Values)
        {
            // Tiles stay dimmed, even in the chosen cells.
            if (visual.GetLogicPiece() is not { } piece || piece is Tile || !lit.Contains(piece.m_TilePosition)) continue;
            visual.Highlight(true);
            m_HighlightedPieces.Add(visual);
        }
    }

    /// <summary>
    /// Tells whether the player can really do what the step asks, given the board as it is now.
    /// Forced steps without a power-up need at least one forced cell.
    /// </summary>
    private static bool IsPossible(GameplayTutorialStep step)
    {
        if (step.m_ForcePowerUpUse)
        {
            var target = step.m_ForcedCells.FirstOrDefault();
            return FindButton(step) != null && GameUtils.GameLogic.CanApplyPowerUpInBoard(target.x, target.y, step.m_ForcedPowerUp);
        }
        if (!step.IsForced) return true;
        var (from, board) = (step.m_ForcedCells[0], Simulation.m_GameSimulator!.m_Board);
        // A booster in the first cell is enough. Otherwise the switch must be among the possible
        // moves; for a step that asks for a tap, FindPartners is empty, so only a booster will do.
        return board.GetSwitchTopPieceAt(from.x, from.y) is Booster || FindPartners(step).Any();
    }

    /// <summary>The cells of the pieces that will match after the switch that is shown.</summary>
    private static IEnumerable<Vector2Int> FindPartners(GameplayTutorialStep step) =>
        from move in Simulation.m_PossibleMoves!
        where step.m_ForceSwitch && move.m_Piece1.m_TilePosition == step.m_ForcedCells[0] && move.m_Piece2.m_TilePosition == step.m_ForcedCells[1]
        from piece in move.m_MatchPieces
        select piece.m_TilePosition;

    /// <summary>The button of the power-up that the step is about, if it is open to the player.</summary>
    private static PowerUpController? FindButton(GameplayTutorialStep step) =>
        Gameplay.m_PowerUpsManager.GetPowerUpControllers()
            .FirstOrDefault(button => button.m_PowerUpType == step.m_ForcedPowerUp && !button.m_IsLocked);

    /// <summary>
    /// OfType also drops visuals that have no logic piece.
    /// </summary>
    private static IEnumerable<Piece> FindPieces(GameplayTutorialStep step) =>
        Simulation.m_GamePieces.Values.Select(visual => visual.GetLogicPiece()).OfType<Piece>().Where(step.IsAbout);

    /// <summary>Where the power-up of a step may be used: anywhere in the row or column that it clears.</summary>
    private static IEnumerable<Vector2Int> CellsOf(GameplayTutorialStep step)
    {
        // The size of the board in cells. A ROW step with forced cell (4, 6) accepts (0, 6) to (8,
        // 6), and a COLUMN step accepts (4, 0) to (4, 10).
        const int columns = 9, rows = 11;
        return step.m_ForcedPowerUp switch
        {
            POWERUP_TYPE.ROW => Enumerable.Range(0, columns).Select(x => new Vector2Int(x, step.m_ForcedCells[0].y)),
            POWERUP_TYPE.COLUMN => Enumerable.Range(0, rows).Select(y => new Vector2Int(step.m_ForcedCells[0].x, y)),
            _ => step.m_ForcedCells,
        };
    }

    private static void TrackLevel(string moment, TutorialConfigGameplay tutorial) => Track($"GAMEPLAY_TUTORIAL_{tutorial.m_Level}", moment);

    /// <summary>
    /// Takes the cell as a point in the board's own space, one unit per cell, moves it into the
    /// world and projects it with the board's camera, so the hand follows the board's placement.
    /// </summary>
    private static Vector2 PlaceOf(Vector2Int cell)
    {
        var board = Gameplay.m_VisualizationManager;
        return board.m_Camera.ToScreen(Vector3.Transform(new Vector3(cell.x, cell.y, 0), board.m_Board.PlaceInWorld));
    }
}
