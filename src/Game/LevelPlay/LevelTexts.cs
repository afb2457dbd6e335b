namespace Starveil.LevelPlay;

/// <summary>The words that stand on the screens of a level.</summary>
internal static class LevelTexts
{
    public static string Moves => "moves";
    public static string Move => "move";
    public static string PowerupMissing => "You have none left";

    /// <summary>Above the number, on the ribbon that opens a level.</summary>
    public static string Level => "Level";

    public static string Music => "Music";
    public static string Sound => "Sound";
    public static string LeaveLevel => "Leave level";

    public static string YouEarned => "You earned";
    public static string Lustre => "Lustre {0}";
    public static string Wealth => "Wealth ${0}";
    public static string ShareScore => "Look at my score in Starveil!";

    /// <summary>With the number of the round.</summary>
    public static string RoundNumber => "Round {0}";

    public static string LevelWon => "Level complete";
    public static string HardLevelWon => "Hard level complete";
    public static string SuperHardLevelWon => "Super hard level complete";
    public static string RoundWon => "Round complete";
    public static string HardRoundWon => "Hard round complete";
    public static string SuperHardRoundWon => "Super hard round complete";
}
