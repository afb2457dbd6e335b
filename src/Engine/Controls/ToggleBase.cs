namespace Starveil.Engine;

/// <summary>
/// What a switch does: a tap or a drag of its knob towards the other side turns it, unless somebody refuses. The theme derives its looks from
/// it and paints the knob where <see cref="KnobPlace"/> says.
/// </summary>
public abstract class ToggleBase : Element
{
    private ValueTween? m_Slide;

    /// <summary>Setting it shows the new state at once and tells nobody.</summary>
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

    /// <summary>Asked with the new state before the player's every switch; false refuses it.</summary>
    public Func<bool, bool>? Allows { get; set; }

    /// <summary>The player has switched it.</summary>
    public Action<bool>? OnChange { get; set; }

    /// <summary>The part of its width that a drag must cover to switch it.</summary>
    public float DragShare { get; set; } = 0.25f;

    public float SlideSeconds { get; set; } = 0.2f;

    /// <summary>0 at the off side, 1 at the on side.</summary>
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

    /// <summary>The player has switched it. The theme adds what that is to sound and feel like.</summary>
    protected virtual void Switched() => OnChange?.Invoke(IsOn);

    /// <summary>The player's switch. The state changes at once, the knob follows.</summary>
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
