namespace Starveil.Engine;

/// <summary>What tells how far something is. The theme paints it as a bar, in segments or as an arc.</summary>
public abstract class ProgressBase : Element
{
    /// <summary>0 to 1.</summary>
    public float Value { get; set => Repaint(ref field, Math.Clamp(value, 0, 1)); }

    public int Segments { get; set => Repaint(ref field, value); } = 1;

    /// <summary>Lets the shown value run to another.</summary>
    public ValueTween RunTo(float value, float seconds) => new(this, () => Value, shown => Value = shown, value, seconds);

    /// <summary>How full one of the segments is, from 0 to 1.</summary>
    protected float FillOf(int segment) => Math.Clamp(Value * Segments - segment, 0, 1);
}
