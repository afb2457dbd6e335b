namespace Starveil.Ui;

/// <summary>A short festive title, one word or two to a line, whose lines are all equally wide.</summary>
public sealed class SameWidthMultipleLineText : Label
{
    public SameWidthMultipleLineText() => Overflow = TextOverflow.SHRINK;

    /// <summary>The default text.</summary>
    public TextReference m_Text { get; init; } = TextReference.None;

    /// <summary>The height of a line, as a fraction of that of its letters.</summary>
    public float m_Spacing { get; init; } = 0.65f;

    /// <summary>Shows a text, or the default text if it is null or empty.</summary>
    public void SetText(string? text = null)
    {
        if (string.IsNullOrEmpty(text)) text = $"{m_Text}";
        if (text.Length > 0) Text = TextFormatter.EqualWidthLines(text, this, m_Spacing);
    }

    protected override void OnCreated()
    {
        if (Text.Length == 0) SetText();
    }
}
