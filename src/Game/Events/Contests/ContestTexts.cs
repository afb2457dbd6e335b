/*
 * Translates a key under one common prefix whenever a text is read, and keeps no copy here.
 */
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The words that stand on contests.</summary>
internal static class ContestTexts
{
    public static string Crew => Get("TID_CREW");
    public static string EveryStepDone => Get("TID_EVERY_STEP_DONE");

    private static string Get(string name) => TextFormatter.Translate($"EVENTS/SCREEN/{name}");
}
