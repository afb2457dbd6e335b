namespace Starveil.Ui;

/// <summary>Makes the letters of its label vanish one after another, like writing in the sand.</summary>
public sealed class RollingTextFader : Component
{
    private const int Opaque = 255;

    /// <summary>How many letters are fading at the same time.</summary>
    public int m_RolloverCharacterSpread { get; init; } = 10;

    /// <summary>Seconds until the next letter begins to fade.</summary>
    public float m_BetweenCharsDelay { get; init; } = 0.05f;

    private Label Label => (Label)Owner;

    /// <summary>Ends when the last letter has gone. The text is complete again then, so the caller should hide the label.</summary>
    public IEnumerator FadeOff()
    {
        // The last fade may have been interrupted.
        Label.ResetCharacterColors();
        var step = Math.Max(1, Opaque / m_RolloverCharacterSpread);
        // Spaces are invisible anyway, so there is nothing to fade.
        var alphas = Label.PlainText.Select(character => char.IsWhiteSpace(character) ? 0 : Label.Color.Alpha).ToArray();
        for (var (first, last) = (0, 0); first < alphas.Length; last = Math.Min(last + 1, alphas.Length - 1))
        {
            for (var i = first; i <= last; i++)
            {
                alphas[i] = Math.Max(0, alphas[i] - step);
                Label.SetCharacterColor(i, Label.Color.WithAlpha((byte)alphas[i]));
            }
            while (first < alphas.Length && alphas[first] == 0) first++;
            if (first < alphas.Length) yield return Wait.Seconds(m_BetweenCharsDelay);
        }
        Label.ResetCharacterColors();
    }
}
