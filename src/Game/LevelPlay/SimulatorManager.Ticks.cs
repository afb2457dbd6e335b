using Starveil.DevTools;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Advances the board by one tick in every fixed step, unless something that it has to wait for is being shown.</summary>
public sealed partial class SimulatorManager
{
    private Routine? m_TickRoutine;
    private IDisposable? m_Stopped;
    private bool m_BoardWasStable = true;

    /// <summary>The points for all matches since the board last came to rest.</summary>
    private int m_PraiseScore;

    /// <summary>
    /// Pauses the board while held. Take it with <c>using</c> in a routine that shows something the board has to wait for, so that the pause also
    /// ends with the level.
    /// </summary>
    public Hold m_SimulationPause { get; } = new();

    public void Run()
    {
        m_TickRoutine?.Stop();
        m_TickRoutine = StartRoutine(RunTicks());
    }

    /// <summary>Stops the board because the player is leaving the level.</summary>
    public void StopSimulation() => m_Stopped ??= m_SimulationPause.Take("leaving the level");

    public void RestartSimulation()
    {
        m_Stopped?.Dispose();
        m_Stopped = null;
    }

    /// <summary>Whether nothing falls, breaks or flies on the board. Only then may the player leave or use a power-up.</summary>
    public bool IsBoardStable() => m_GameSimulator?.IsBoardStable() == true;

    private IEnumerator RunTicks()
    {
        if (m_GameSimulator is not { } simulator) yield break;
        var savedMoves = 0;
        // Recorded moves are only for this level, even if the player leaves before they are over.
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
            // A win is not saved here: GameManager does that a moment later, with the boosters for leftover moves.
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

    /// <summary>Ends a level that cannot continue because the rules have thrown an exception. The player gets a message and leaves.</summary>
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
