namespace Starveil.Engine;

/// <summary>A number that can count up or down to another one, formatted for the player's language.</summary>
public class Counter : Label
{
    private ValueTween? m_Run;

    public Counter() => Text = "0";

    /// <summary>The number. Setting it shows the new number at once, unlike <see cref="RunTo"/>.</summary>
    public long Value
    {
        get;
        set
        {
            m_Run?.Kill();
            Show(field = value);
        }
    }

    /// <summary>The text around the number, such as "x{0}". It may contain sprites.</summary>
    public string Format
    {
        get;
        set
        {
            field = value;
            Show(Value);
        }
    } = "{0}";

    /// <summary>Counts up or down to a number, which <see cref="Value"/> returns from now on.</summary>
    public ValueTween RunTo(long value, float seconds)
    {
        var from = Value;
        Value = value;
        m_Run = ValueTween.Number(this, 0, 1, seconds, share => Show(from + (long)Math.Round((value - from) * (double)share)));
        m_Run.Play();
        return m_Run;
    }

    private void Show(long number) => Text = Texts.Fill(Format, number);
}
