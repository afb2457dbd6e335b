using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The words of events' buttons and popups.</summary>
internal static class EventTexts
{
    public static string Done => Get("TID_DONE");

    private static string Get(string name) => TextFormatter.Translate($"EVENTS/SCREEN/{name}");
}
