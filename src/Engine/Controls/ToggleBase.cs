namespace Starveil.Engine;

/// <summary>
/// The behaviour of switches: a tap, or a drag of the knob towards the other side, turns the switch unless <see cref="Allows"/> refuses. The
/// theme's class paints it, with the knob at <see cref="KnobPlace"/>.
/// </summary>
public abstract class ToggleBase : Element
{
    private ValueTween? m_Slide;

    /// <summary>The state. Setting it shows the new state at once and does not call <see cref="OnChange"/>.</summary>
    public bool IsOn
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            m_Slide?.Kill();
            KnobPlace = value ? 1 : 0;
        }
    }

    /// <summary>Called with the new state before the player turns the switch. If it returns false, the switch stays as it is.</summary>
    public Func<bool, bool>? Allows { get; set; }

    /// <summary>Called when the player has turned the switch.</summary>
    public Action<bool>? OnChange { get; set; }

    /// <summary>The part of the switch's width that a drag must cover to turn it.</summary>
    public float DragShare { get; set; } = 0.25f;

    public float SlideSeconds { get; set; } = 0.2f;

    /// <summary>The position of the knob, from 0 (off) to 1 (on).</summary>
    protected float KnobPlace { get; private set => Repaint(ref field, value); }

    protected internal override bool ListensTo(PointerKind kind) =>
        kind is PointerKind.TAP or PointerKind.DRAG || base.ListensTo(kind);

    protected internal override void Take(PointerKind kind, PointerEvent pointer)
    {
        if (kind == PointerKind.TAP) Switch();
        if (kind == PointerKind.DRAG && !pointer.IsResolved)
        {
            var way = (pointer.Position.X - pointer.PressPosition.X) * (IsOn ? -1 : 1);
            if (way > DragShare * Size.X)
            {
                pointer.Resolve();
                Switch();
            }
        }
        base.Take(kind, pointer);
    }

    /// <summary>Called when the player has turned the switch. The theme overrides this to add sound and vibration.</summary>
    protected virtual void Switched() => OnChange?.Invoke(IsOn);

    /// <summary>Turns the switch for the player. The state changes at once, and the knob slides after it.</summary>
    private void Switch()
    {
        if (Allows?.Invoke(!IsOn) == false || m_Slide is { IsPlaying: true }) return;
        var from = KnobPlace;
        IsOn = !IsOn;
        var to = KnobPlace;
        m_Slide = ValueTween.Number(this, from, to, SlideSeconds, place => KnobPlace = place);
        m_Slide.Play();
        Switched();
    }
}
