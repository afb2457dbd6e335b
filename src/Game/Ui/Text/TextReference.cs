namespace Starveil.Ui;

/// <summary>A text of the content: the id under which translations know it, and the English that stands in the content files.</summary>
public sealed record TextReference(string Id, string English)
{
    public static readonly TextReference None = new("", "");

    /// <summary>The text in the current language.</summary>
    public override string ToString() => Localization.Find(Id) ?? English;
}
