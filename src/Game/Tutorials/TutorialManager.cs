namespace Starveil.Tutorials;

/// <summary>Runs the tutorials of the menus and of the levels.</summary>
public sealed partial class TutorialManager : Component
{
    /// <summary>Starts a tutorial of the menus.</summary>
    /// <param name="number">Its place in the base list, which also names its flag in the player's document.</param>
    /// <param name="config">What it shows: the entry of the base list, or what takes its place for the player's test group.</param>
    /// <param name="force">Also starts it when tutorials are switched off.</param>
    public void LaunchMenusTutorial(int number, TutorialConfigMenus config, bool force) { }

    /// <summary>The player has chosen the first entrance of their gallery.</summary>
    public void PredefinedGalleryChosen() { }

    /// <summary>The player has come through the entrance of a gallery.</summary>
    public void GalleryCutsceneFinished() { }
}
