namespace Starveil.Engine;

/// <summary>Shows progress. The theme paints it as a bar, in segments or as an arc.</summary>
public abstract class ProgressBase : Element
{
    /// <summary>The progress from 0 to 1.</summary>
    public float Value { get; set => Repaint(ref field, Math.Clamp(value, 0, 1)); }

    public int Segments { get; set => Repaint(ref field, value); } = 1;

    /// <summary>Animates the value to another one.</summary>
    public ValueTween RunTo(float value, float seconds) => new(this, () => Value, shown => Value = shown, value, seconds);

    /// <summary>How full one of the segments is, from 0 to 1.</summary>
    protected float FillOf(int segment) => Math.Clamp(Value * Segments - segment, 0, 1);
}
