namespace Starveil.Engine;

/// <summary>A number that can run to another one, written with the digit groups of the player's language.</summary>
public class Counter : Label
{
    private ValueTween? m_Run;

    public Counter() => Text = "0";

    /// <summary>Setting it shows the number at once.</summary>
    public long Value
    {
        get;
        set
        {
            m_Run?.Kill();
            Show(field = value);
        }
    }

    /// <summary>What is written around the number, as in "x{0}" or with a sprite.</summary>
    public string Format
    {
        get;
        set
        {
            field = value;
            Show(Value);
        }
    } = "{0}";

    /// <summary>Counts up or down to a number, which is its value from now on.</summary>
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
