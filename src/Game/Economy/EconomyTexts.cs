using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>The words on counters and rewards.</summary>
public static class EconomyTexts
{
    /// <summary>The number of compliments that visitors can make.</summary>
    public const int COMPLIMENTS = 5;

    /// <summary>Beside the lives, when none is missing.</summary>
    public static string Max => Get("TID_MAX");

    public static string CollectionValue => Get("TID_COLLECTION_VALUE");

    // Buttons under rewards.
    public static string Collect => Get("TID_COLLECT");
    public static string Next => Get("TID_NEXT");

    public static string AllTasksDone => TextFormatter.Translate("EVENTS/SCREEN/TID_ALL_TASKS_DONE");
    public static string TasksTomorrow => Get("TID_TASKS_TOMORROW");

    /// <summary>What a visitor says about the player's collection.</summary>
    public static string Compliment(int index) => TextFormatter.Translate($"MENUS/VISITORS/TID_COMPLIMENT_{index + 1}");

    private static string Get(string name) => TextFormatter.Translate($"REWARDS/SCREEN/{name}");
}
