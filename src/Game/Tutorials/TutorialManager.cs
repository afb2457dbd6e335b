using Starveil.LevelVisuals;

namespace Starveil.Tutorials;

/// <summary>Runs the tutorials of the menus and of the levels.</summary>
public sealed class TutorialManager : Component
{
    /// <summary>A tutorial of the menus or of a level runs.</summary>
    public bool InProgress => false;

    /// <summary>The running tutorial shows something as soon as there is a golden booster.</summary>
    public bool m_WaitingForGoldenBooster => false;

    /// <summary>Starts a tutorial of the menus.</summary>
    /// <param name="number">Its place in the base list, which also names its flag in the player's document.</param>
    /// <param name="config">What it shows: the entry of the base list, or what takes its place for the player's test group.</param>
    /// <param name="force">Also starts it when tutorials are switched off.</param>
    public void LaunchMenusTutorial(int number, TutorialConfigMenus config, bool force) { }

    /// <summary>Starts the tutorial of a level that has one.</summary>
    public void TryToLaunchGameplayTutorial(int level) { }

    /// <summary>Ends whatever runs.</summary>
    public void ForceTutorialEnd() { }

    /// <summary>A tutorial waits for the player or for the board to rest.</summary>
    public bool IsTutorialWaiting() => false;

    /// <summary>Whether the player may use what surrounds the board.</summary>
    public bool CanClickGameplayUIElements() => true;

    public bool IsCellSwitchable(int x, int y) => true;
    public bool IsSwitchAllowed(int x0, int y0, int x1, int y1) => true;
    public bool IsCellClickable(int x, int y) => true;
    public bool IsPowerUpAllowed(PowerUp.POWERUP_TYPE type) => true;
    public bool IsShuffleLegal() => true;

    /// <summary>The player has chosen the first entrance of their gallery.</summary>
    public void PredefinedGalleryChosen() { }

    /// <summary>The player has come through the entrance of a gallery.</summary>
    public void GalleryCutsceneFinished() { }

    public void SwitchDone() { }
    public void ClickDone() { }
    public void PowerUpUsed() { }

    /// <summary>Lets the running tutorial react to a piece that appears on the board.</summary>
    public void CheckGameplayTutorialPiece(PieceVisuals visual, Piece piece) { }

    public void SetGameplayTutorialCondition(TutorialConfigGameplay.TutorialCondition condition, bool isMet) { }
}
