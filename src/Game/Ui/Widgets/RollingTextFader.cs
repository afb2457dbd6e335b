namespace Starveil.Ui;

/// <summary>Put on a label, it lets the letters vanish one after the other, like a trace in the sand.</summary>
public sealed class RollingTextFader : Component
{
    private const int Opaque = 255;

    /// <summary>Over how many letters the fading stretches at any moment.</summary>
    public int m_RolloverCharacterSpread { get; init; } = 10;

    /// <summary>Seconds until the next letter begins.</summary>
    public float m_BetweenCharsDelay { get; init; } = 0.05f;

    private Label Label => (Label)Owner;

    /// <summary>Ends when the last letter is gone; the text is whole again then, for whoever hides the label and shows it later.</summary>
    public IEnumerator FadeOff()
    {
        var step = Math.Max(1, Opaque / m_RolloverCharacterSpread);
        // What is invisible by itself, such as a space, is gone already.
        var alphas = Label.PlainText.Select(character => char.IsWhiteSpace(character) ? 0 : Label.Color.Alpha).ToArray();
        for (var (first, last) = (0, 0); first < alphas.Length; last = Math.Min(last + 1, alphas.Length - 1))
        {
            for (var i = first; i <= last; i++)
            {
                alphas[i] = Math.Max(0, alphas[i] - step);
                Label.SetCharacterColor(i, Label.Color.WithAlpha((byte)alphas[i]));
            }
            while (first < alphas.Length && alphas[first] == 0) first++;
            if (first == alphas.Length) Label.ResetCharacterColors();
            yield return Wait.Seconds(m_BetweenCharsDelay);
        }
    }
}
