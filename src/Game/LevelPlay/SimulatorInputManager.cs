namespace Starveil.LevelPlay;

/// <summary>
/// Turns touches on the cells of the board into moves, unless they are blocked. Each reason for blocking has its own lease, so that none can lift
/// another's block.
/// </summary>
public sealed class SimulatorInputManager : Component
{
    private int m_PressedX, m_PressedY;
    private bool m_IsPressed;

    /// <summary>
    /// Blocks all input on the board while held: as long as pieces fall into place, the board is being shown, or the level has ended.
    /// </summary>
    public Hold m_InputBlock { get; } = new();

    /// <summary>While a power-up waits for a cell, taps go to it, and the player cannot move any pieces.</summary>
    private static PowerUpsManager PowerUps => GameplayManagers.Instance.m_PowerUpsManager;

    private static SimulatorManager Simulation => GameplayManagers.Instance.m_GameManager.m_SimulatorManager;

    public bool IsPlayerInputSwitchEnabled() => !m_InputBlock.IsHeld && !PowerUps.IsPowerUpActive;

    public void OnPointerDown(int x, int y)
    {
        if (!m_InputBlock.IsHeld) GameplayManagers.Instance.m_UIManager.LetGoOfBoard();
        if (!PersistentManagers.Instance.m_TutorialManager.IsCellSwitchable(x, y)) return;
        (m_PressedX, m_PressedY, m_IsPressed) = (x, y, true);
        Simulation.SelectPieceAt(x, y);
    }

    /// <summary>Handles a drag onto a cell that no piece can enter.</summary>
    public void OnPointerEnter(int x, int y)
    {
        if (!m_IsPressed || !IsPlayerInputSwitchEnabled()) return;
        m_IsPressed = false;
        Simulation.UnselectPieceAt(x, y);
        Simulation.UnselectPieceAt(m_PressedX, m_PressedY);
        if (Math.Abs(m_PressedX - x) + Math.Abs(m_PressedY - y) == 1) Simulation.PerformHitWallAnimation(m_PressedX, m_PressedY, x, y);
    }

    public void OnPointerUp()
    {
        m_IsPressed = false;
        Simulation.UnselectPieceAt(m_PressedX, m_PressedY);
    }

    public void OnPointerClick(int x, int y)
    {
        if (m_InputBlock.IsHeld) return;
        if (PowerUps.IsPowerUpActive) PowerUps.Click(x, y);
        else Simulation.Click(x, y);
    }
}
