namespace Starveil.LevelPlay;

/// <summary>
/// The layers of a level from back to front. The panels around the board are behind it, so that pieces can fly over them to their goals. The fade
/// fits between the board and whatever is lifted in front of it.
/// </summary>
internal static class LevelLayers
{
    public const int BACKGROUND = 0, HUD = 4, FADE_CATCHER = 6;

    // The board itself is at 10.
    public const int FADE_FRONT = 20, LIFTED = 24, MESSAGES = 30, LESSON = 32, SETTINGS = 34, SETTINGS_BUTTON = 35, SKIP = 38, END_OF_LEVEL = 40;
}
