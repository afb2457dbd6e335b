namespace Starveil.Ui;

/// <summary>The texts that code shows by itself, in the current language.</summary>
public static class LocalizedTexts
{
    public static string Completed => "Completed";
    public static string Finished => "Finished";
}
