namespace Starveil.LevelVisuals;

/// <summary>
/// The board's place on the screen. Whatever belongs to the board hangs below <see cref="m_Board"/>, where the cell (x, y) is at (x, y, 0) and
/// z comes towards the player.
/// </summary>
public sealed class VisualizationManager : Component
{
    public static int maxBoardWidth => 9;
    public static int maxBoardHeight => 11;

    /// <summary>The level's board: its cells from the leftmost to the rightmost and from the lowest to the highest.</summary>
    public static float boardWidth { get; private set; }
    public static float boardHeight { get; private set; }
    public static float boardMinX { get; private set; }
    public static float boardMinY { get; private set; }

    public VisualizationConstants m_Constants { get; } = new();
    public Camera m_Camera { get; } = new() { Name = "BoardCamera", Order = 10 };
    public VirtualCamera m_VirtualCamera { get; } = new();
    public Body m_Board { get; } = new() { Name = "Board" };

    public Body GetBoardTransform() => m_Board;

    /// <summary>Fits the picture to a level.</summary>
    public void Initialize(Level level) => throw new NotImplementedException();

    /// <summary>Hides what is above the columns, or not.</summary>
    public void SetMasksActive(bool active) => throw new NotImplementedException();

    /// <summary>For ordinary hits. Shakes that follow each other add up, up to a limit.</summary>
    public void SmallShakeBoard() => throw new NotImplementedException();

    /// <summary>For explosions; it cuts a small shake short.</summary>
    public void BigShakeBoard() => throw new NotImplementedException();
}
