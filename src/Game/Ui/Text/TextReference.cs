namespace Starveil.Ui;

/// <summary>A text of the content: its id for translations, and the English text from the content files.</summary>
public sealed record TextReference(string Id, string English)
{
    public static readonly TextReference None = new("", "");

    /// <summary>The text in the current language.</summary>
    public override string ToString() => Localization.Find(Id) ?? English;
}
