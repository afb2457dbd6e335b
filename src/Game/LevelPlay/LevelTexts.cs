/*
 * Gives the screens of a level their translated texts. Each property passes a fixed name to Get,
 * which looks it up again at every read, so a label that was given a text keeps it until someone
 * assigns it anew. NextLevel and Won also ask the game logic whether an endless loop is running,
 * so their result depends on the moment of the call.
 */
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The texts on the screens of a level.</summary>
internal static class LevelTexts
{
    public static string EveryLevelWon => Get("TID_EVERY_LEVEL_WON");
    /// <summary>
    /// MovesCounter shows this for every number except exactly 1, so 0 takes this form too.
    /// </summary>
    public static string Moves => Get("TID_MOVES");
    public static string Move => Get("TID_MOVE");

    /// <summary>The word above the number on the ribbon that opens a level.</summary>
    public static string Level => Get("TID_LEVEL");

    public static string Music => Get("TID_MUSIC");
    public static string Sound => Get("TID_SOUND");
    /// <summary>
    /// The heading of the TiltSettings panel; the four texts after it name its rows.
    /// </summary>
    public static string Tilt => Get("TID_TILT");
    public static string TiltSensitivity => Get("TID_TILT_SENSITIVITY");
    public static string TiltSmoothing => Get("TID_TILT_SMOOTHING");
    public static string TiltRest => Get("TID_TILT_REST");
    public static string TiltLeastMovement => Get("TID_TILT_LEAST");
    public static string LeaveLevel => Get("TID_LEAVE_LEVEL");

    public static string OutOfMoves => Get("TID_OUT_OF_MOVES");

    /// <summary>Has a placeholder for the number of moves.</summary>
    public static string KeepPlaying => Get("TID_KEEP_PLAYING");
    public static string KeepPlayingWithRocket => Get("TID_KEEP_PLAYING_ROCKET");
    public static string KeepPlayingWithRocketAndBomb => Get("TID_KEEP_PLAYING_BOTH");

    public static string LosingLife => Get("TID_LOSING_LIFE");
    public static string LosingNoLife => Get("TID_LOSING_NO_LIFE");
    public static string LosingPresent => Get("TID_LOSING_PRESENT");
    public static string SeeBoard => Get("TID_SEE_BOARD");
    public static string BackToOffer => Get("TID_BACK_TO_OFFER");
    public static string Stay => Get("TID_STAY");

    public static string YouEarned => Get("TID_YOU_EARNED");
    public static string Lustre => Get("TID_LUSTRE");
    public static string Wealth => Get("TID_WEALTH");
    public static string ShareScore => Get("TID_SHARE_SCORE");

    /// <summary>Has a placeholder for the number of the round.</summary>
    public static string RoundNumber => Get("TID_ROUND_NUMBER");

    public static string LeavingCosts => Get("TID_LEAVING_COSTS");
    public static string Goals => Get("TID_GOALS");
    public static string TakeAlong => Get("TID_TAKE_ALONG");
    public static string ForAWin => Get("TID_FOR_A_WIN");
    public static string Play => Get("TID_PLAY");
    public static string NotYet => Get("TID_NOT_YET");
    public static string MaribelsPresent => Get("TID_MARIBELS_PRESENT");
    public static string MaribelsPresentHow => Get("TID_MARIBELS_PRESENT_HOW");
    /// <summary>
    /// The title of PopupGoldenBoosterInfoHandler; the explanation below that title comes from
    /// whoever opens the popup.
    /// </summary>
    public static string GoldenBooster => Get("TID_GOLDEN_BOOSTER");
    public static string NewTrays => Get("TID_NEW_TRAYS");
    public static string Fetch => Get("TID_FETCH");
    public static string Fetching => Get("TID_FETCHING");

    /// <summary>The name of the next level, or of the next round if an endless loop is running.</summary>
    public static string NextLevel()
    {
        // Asked once, so that the flag and the number shown with it come from the same answer.
        var next = GameUtils.GameLogic.GetNextLevels();
        // The progression counts from zero, so 0 is shown as round 1 and 4 as round 5. The level
        // number is shown unchanged. Both patterns come from LocalizedTexts and not from Get.
        return next.inEndlessLoop
            ? Texts.Fill(LocalizedTexts.LevelEndless, next.endlessLoopProgression + 1)
            : Texts.Fill(LocalizedTexts.Level, next.playerLevel);
    }

    /// <summary>The headline for a won level, or for a won round of an endless loop.</summary>
    public static string Won(Rules.Level.DIFFICULTY difficulty) => Get((difficulty, GameUtils.GameLogic.GetNextLevels().inEndlessLoop) switch
    {
        (Rules.Level.DIFFICULTY.SUPER_DIFFICULT, false) => "TID_SUPER_HARD_LEVEL_WON",
        (Rules.Level.DIFFICULTY.DIFFICULT, false) => "TID_HARD_LEVEL_WON",
        (_, false) => "TID_LEVEL_WON",
        (Rules.Level.DIFFICULTY.SUPER_DIFFICULT, true) => "TID_SUPER_HARD_ROUND_WON",
        (Rules.Level.DIFFICULTY.DIFFICULT, true) => "TID_HARD_ROUND_WON",
        (_, true) => "TID_ROUND_WON",
    });

    /// <summary>
    /// Puts the group in front of the name, so TID_MOVE is looked up as GAMEPLAY/SCREEN/TID_MOVE.
    /// The names are plain strings that have to match the translation keys exactly, and building
    /// the program does not check them. Won comes through here as well, with a name picked by
    /// difficulty and loop; a difficulty without its own case gets the plain level or round
    /// headline.
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"GAMEPLAY/SCREEN/{name}");
}
