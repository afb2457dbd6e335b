namespace Starveil.Engine;

/// <summary>The behaviour of sliders: the value follows the finger. The theme paints the track, which the padding keeps off the sides.</summary>
public abstract class SliderBase : Element
{
    public float Min { get; set => Repaint(ref field, value); }

    public float Max { get; set => Repaint(ref field, value); } = 1;

    /// <summary>The distance between two possible values; 0 allows any value.</summary>
    public float Step { get; set; }

    /// <summary>The chosen value. Setting it does not call <see cref="OnChange"/>.</summary>
    public float Value { get; set => Repaint(ref field, value); }

    /// <summary>Called when the player has changed the value.</summary>
    public Action<float>? OnChange { get; set; }

    /// <summary>The position of the value between <see cref="Min"/> and <see cref="Max"/>, from 0 to 1.</summary>
    public float Share => Max > Min ? Math.Clamp((Value - Min) / (Max - Min), 0, 1) : 0;

    protected internal override bool ListensTo(PointerKind kind) =>
        kind is PointerKind.PRESS or PointerKind.DRAG || base.ListensTo(kind);

    protected internal override void Take(PointerKind kind, PointerEvent pointer)
    {
        if (kind is PointerKind.PRESS or PointerKind.DRAG) Follow(FromCanvas(pointer.Position).X);
        base.Take(kind, pointer);
    }

    private void Follow(float x)
    {
        var share = Math.Clamp((x - Padding.Left) / Math.Max(1, Size.X - Padding.Horizontal), 0, 1);
        var value = Min + share * (Max - Min);
        if (Step > 0) value = Math.Clamp(Min + MathF.Round((value - Min) / Step) * Step, Min, Max);
        if (value == Value) return;
        Value = value;
        OnChange?.Invoke(value);
    }
}
