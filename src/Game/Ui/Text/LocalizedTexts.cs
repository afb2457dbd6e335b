namespace Starveil.Ui;

/// <summary>The texts that code shows by itself, in the current language.</summary>
public static class LocalizedTexts
{
    public static string Completed => "Completed";
    public static string Finished => "Finished";

    public static string GoalCollectJewelry => "Collect {0} jewels";
    public static string GoalCustomizations => "Unlock {0} new looks";
    public static string GoalJewelWealth => "Own a jewel worth {0}";
    public static string GoalTotalWealth => "Bring the set to {0}";
    public static string GoldenBoosterCreated => "A golden {0}!";
    public static string BoosterDrone => "drone";
    public static string BoosterRocket => "rocket";
    public static string BoosterBomb => "bomb";
    public static string BoosterDisco => "mirror ball";

    public static string LevelBroken => "Oh no, this level has come apart. Let's try another one.";
    public static string MaribelsHelp => "Here, a little something to start with!";
}
