namespace Starveil.LevelPlay;

/// <summary>
/// The layers of a level from back to front. What surrounds the board lies behind it, so that pieces fly over the panels that they go to, and the
/// fade can lie between the board and what is lifted from it.
/// </summary>
internal static class LevelLayers
{
    public const int BACKGROUND = 0, HUD = 4, FADE_CATCHER = 6;

    // The board itself is at 10.
    public const int FADE_FRONT = 20, LIFTED = 24, MESSAGES = 30, LESSON = 32, SETTINGS = 34, SETTINGS_BUTTON = 35, SKIP = 38, END_OF_LEVEL = 40;
}
