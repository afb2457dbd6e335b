using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The words of events' buttons and popups.</summary>
internal static class EventTexts
{
    public static string Done => Get("TID_DONE");
    public static string Crew => Get("TID_CREW");
    public static string EveryStepDone => Get("TID_EVERY_STEP_DONE");

    /// <summary>Returns the heading over the rewards of a contest: the player's place.</summary>
    /// <param name="position">Counted from 1.</param>
    public static string Place(int position) => position switch
    {
        1 => Get("TID_FIRST_PLACE"),
        2 => Get("TID_SECOND_PLACE"),
        3 => Get("TID_THIRD_PLACE"),
        _ => Texts.Fill(Get("TID_PLACE"), position),
    };

    /// <summary>{0} stands for the task's number and the total, such as 2/5.</summary>
    public static string Task => Get("TID_TASK");

    public static string AllTasksDone => Get("TID_ALL_TASKS_DONE");

    // Headings over a ladder of rewards.
    public static string Step => Get("TID_STEP");
    public static string Reward => Get("TID_REWARD");

    // The game of cards. {0}: a number, {1}: the icon of coins.
    public static string PickThree => Get("TID_PICK_THREE");
    public static string YouWon => Get("TID_YOU_WON");

    private static string Get(string name) => TextFormatter.Translate($"EVENTS/SCREEN/{name}");
}
