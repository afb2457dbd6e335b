namespace Starveil.Engine;

public enum ButtonState
{
    ENABLED,
    DISABLED,

    /// <summary>Cannot be clicked, because what the last click started is still running.</summary>
    BUSY,

    /// <summary>Looks disabled but can be clicked, for example to say why.</summary>
    LOOKS_DISABLED,
}

/// <summary>The behaviour of buttons. The theme's classes derive from it and add the looks.</summary>
public abstract class ButtonBase : Element
{
    private bool m_IsHeld;
    private bool m_IsPointed;

    public ButtonState State { get; set => Repaint(ref field, value); }

    public Action? OnClick { get; set; }

    public bool IsClickable => State is ButtonState.ENABLED or ButtonState.LOOKS_DISABLED;

    /// <summary>Whether the button is held down, with the pointer still on it.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>Does the same as a tap, if the button can be clicked.</summary>
    public void Click()
    {
        if (IsClickable) Clicked();
    }

    protected internal override bool ListensTo(PointerKind kind) =>
        kind is PointerKind.PRESS or PointerKind.RELEASE or PointerKind.TAP or PointerKind.ENTER or PointerKind.LEAVE || base.ListensTo(kind);

    protected internal override void Take(PointerKind kind, PointerEvent pointer)
    {
        switch (kind)
        {
            case PointerKind.PRESS: (m_IsHeld, m_IsPointed) = (true, true); break;
            case PointerKind.RELEASE: m_IsHeld = false; break;
            case PointerKind.ENTER: m_IsPointed = true; break;
            case PointerKind.LEAVE: m_IsPointed = false; break;
            case PointerKind.TAP: Click(); break;
        }
        base.Take(kind, pointer);
        var isPressed = m_IsHeld && m_IsPointed && IsClickable;
        if (isPressed == IsPressed) return;
        IsPressed = isPressed;
        PressChanged();
    }

    /// <summary>Called on every click. The theme overrides this to add sound and vibration.</summary>
    protected virtual void Clicked() => OnClick?.Invoke();

    /// <summary>Called when <see cref="IsPressed"/> has changed.</summary>
    protected virtual void PressChanged() => Repaint();
}
