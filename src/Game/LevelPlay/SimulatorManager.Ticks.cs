using Starveil.DevTools;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Moves the board on: one tick with every fixed step, unless somebody shows something that it has to wait for.</summary>
public sealed partial class SimulatorManager
{
    private Routine? m_TickRoutine;
    private IDisposable? m_Stopped;
    private bool m_BoardWasStable = true;

    /// <summary>What the matches since the board last came to rest are worth.</summary>
    private int m_PraiseScore;

    /// <summary>
    /// Whoever shows something that the board has to wait for holds this: with <c>using</c> in the routine, so that it also ends with the level.
    /// </summary>
    public Hold m_SimulationPause { get; } = new();

    public void Run()
    {
        m_TickRoutine?.Stop();
        m_TickRoutine = StartRoutine(RunTicks());
    }

    /// <summary>The player leaves the level: nothing happens on the board any more.</summary>
    public void StopSimulation() => m_Stopped ??= m_SimulationPause.Take("leaving the level");

    public void RestartSimulation()
    {
        m_Stopped?.Dispose();
        m_Stopped = null;
    }

    /// <summary>Nothing falls, breaks or flies, so that the player may leave or use a power-up.</summary>
    public bool IsBoardStable() => m_GameSimulator?.IsBoardStable() == true;

    private IEnumerator RunTicks()
    {
        if (m_GameSimulator is not { } simulator) yield break;
        var savedMoves = 0;
        // They are for this level only, also when the player leaves it before they are over.
        var replay = m_ReplayMoves;
        m_ReplayMoves = null;
        m_IsReplaying = replay != null;
        using var replayBlock = m_IsReplaying ? Input.m_InputBlock.Take("replay") : null;
        while (simulator.m_BoardState != Simulator.BOARD_STATE.GAME_FINISHED)
        {
            var isHeld = m_SimulationPause.IsHeld || m_IsReplaying && MakeReplayMove(replay!, simulator);
            if (!m_IsReplaying) replayBlock?.Dispose();
            if (!isHeld && !TryTick(simulator)) yield break;
            ShowHintWhenDue();
            // A win is saved with all that belongs to it, in the next moment.
            if (simulator.GetMovesMade() > savedMoves && simulator.IsBoardStable() && !simulator.WinConditionMet())
            {
                GameUtils.GameLogic.SaveMoveOnDevice();
                savedMoves = simulator.GetMovesMade();
            }
            yield return Wait.FixedStep;
        }
        Gameplay.m_GameManager.PlayGameFinishedAnimation();
    }

    private bool TryTick(Simulator simulator)
    {
        try
        {
            simulator.Tick();
        }
        catch (Exception cause)
        {
            EndByError(cause);
            return false;
        }
        Hud.UpdateCompletedGoals();
        if (!simulator.IsBoardStable())
        {
            m_BoardWasStable = false;
        }
        else if (!m_BoardWasStable && !simulator.GameIsOver())
        {
            Hud.PlayOpulent(m_PraiseScore);
            m_PraiseScore = 0;
            m_BoardWasStable = true;
        }
        return true;
    }

    /// <summary>The rules themselves have failed, so that this level cannot go on. The player is told and can leave.</summary>
    private void EndByError(Exception cause)
    {
        Log.Error($"[SimulatorManager] Exception caught while ticking the simulator: {cause}", withStackTrace: true);
        DebugManager.SaveReplay();
        StopSimulation();
        StartRoutine(LeaveLevel());

        IEnumerator LeaveLevel()
        {
            m_InputEnd ??= Input.m_InputBlock.Take("broken level");
            yield return Hud.ShowMessage(LocalizedTexts.LevelBroken, MessageAction.SHOW_AND_HIDE, 2.5f, TutorialStep.DialogueImage.ONDINE_UPSET);
            yield return Gameplay.m_GameManager.EndGameRoutine(levelWon: false);
        }
    }
}
