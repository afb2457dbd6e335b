using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The words of events' buttons and popups.</summary>
internal static class EventTexts
{
    public static string Done => Get("TID_DONE");

    /// <summary>{0}: which one, of how many.</summary>
    public static string Task => Get("TID_TASK");

    public static string AllTasksDone => Get("TID_ALL_TASKS_DONE");

    // Headings over a ladder of rewards.
    public static string Step => Get("TID_STEP");
    public static string Reward => Get("TID_REWARD");

    private static string Get(string name) => TextFormatter.Translate($"EVENTS/SCREEN/{name}");
}
