namespace Starveil.LevelPlay;

/// <summary>
/// What the player's finger does on the cells of the board, as long as the gates for it are open. Each gate has an owner of its own who closes
/// it, so that none opens it for another.
/// </summary>
public sealed class SimulatorInputManager : Component
{
    private int m_PressedX, m_PressedY;
    private bool m_IsPressed;

    /// <summary>Nobody may do anything on the board while it is held: it falls into place, is being shown, or the level has ended.</summary>
    public Hold m_InputBlock { get; } = new();

    /// <summary>A power-up waits for its cell: taps go to it, and pieces cannot be switched or set off.</summary>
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

    /// <summary>A drag has come to a cell that nothing can enter.</summary>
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
