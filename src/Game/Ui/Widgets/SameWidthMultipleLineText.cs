namespace Starveil.Ui;

/// <summary>A short festive title, one word or two to a line, whose lines are all equally wide.</summary>
public sealed class SameWidthMultipleLineText : Label
{
    /// <summary>What it says by itself.</summary>
    public TextReference m_Text { get; init; } = TextReference.None;

    /// <summary>How high a line is, as a share of its letters.</summary>
    public float m_Spacing { get; init; } = 0.65f;

    /// <summary>Without a text it says its own again.</summary>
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
