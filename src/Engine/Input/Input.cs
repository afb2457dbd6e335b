namespace Starveil.Engine;

/// <summary>
/// The player's input with pointer and keys. The host queues the events of the device. Each frame begins by delivering them in order, to what
/// is under the pointer and to the text field that has the focus.
/// </summary>
public sealed partial class Input
{
    private readonly LayerList m_Layers;
    private readonly FaultLog m_Faults;
    private readonly Queue<InputEvent> m_Waiting = [];
    private readonly HashSet<Key> m_HeldKeys = [];
    private readonly HashSet<int> m_HeldPointers = [];
    private bool m_WasPointerPressed;
    private bool m_WasKeyPressed;

    internal Input(LayerList layers, FaultLog faults)
    {
        (m_Layers, m_Faults) = (layers, faults);
        SoftBlock.Changed += CancelPress;
        HardBlock.Changed += CancelPress;
    }

    /// <summary>While this is held, nothing on the screen reacts to pointer or keys. A press that has already begun ends without a tap.</summary>
    public Hold SoftBlock { get; } = new();

    /// <summary>
    /// While this is held, nothing reacts to pointer or keys, and the properties below report nothing as pressed. So not
    /// even a cutscene can be skipped.
    /// </summary>
    public Hold HardBlock { get; } = new();

    public bool IsBlocked => SoftBlock.IsHeld || HardBlock.IsHeld;

    /// <summary>The position on the logical screen.</summary>
    public Vector2 PointerPosition { get; private set; }

    /// <summary>Whether the screen or a mouse button was pressed in this frame, no matter where.</summary>
    public bool WasPointerPressed => m_WasPointerPressed && !HardBlock.IsHeld;

    /// <summary>Whether the screen, a mouse button or a key was pressed in this frame.</summary>
    public bool WasAnythingPressed => WasPointerPressed || m_WasKeyPressed && !HardBlock.IsHeld;

    public bool IsPointerHeld => m_HeldPointers.Count > 0 && !HardBlock.IsHeld;

    public bool IsAnythingHeld => IsPointerHeld || m_HeldKeys.Count > 0 && !HardBlock.IsHeld;

    /// <summary>Queues an event, to be delivered in the next frame.</summary>
    public void Send(InputEvent what) => m_Waiting.Enqueue(what);

    /// <summary>The text field that gets the player's typing. It loses the focus when the player presses elsewhere.</summary>
    public TextFieldBase? Focus
    {
        get => field is { IsActive: true } ? field : null;
        set
        {
            if (value == field) return;
            var before = field;
            field = value;
            before?.FocusChanged(false);
            value?.FocusChanged(true);
        }
    }

    public bool IsHeld(Key key) => m_HeldKeys.Contains(key) && !HardBlock.IsHeld;

    /// <summary>Delivers everything that happened since the last frame.</summary>
    internal void Update()
    {
        m_WasPointerPressed = m_WasKeyPressed = false;
        while (m_Waiting.TryDequeue(out var what))
        {
            try
            {
                Deliver(what);
            }
            catch (Exception cause)
            {
                m_Faults.Report($"A handler failed for the input {what.Kind}", cause);
            }
        }
        UpdateHover();
    }

    private void Deliver(InputEvent what)
    {
        switch (what.Kind)
        {
            case InputKind.POINTER_DOWN:
                m_WasPointerPressed |= m_HeldPointers.Add(what.Pointer);
                if (what.Pointer == 0) Press(what.Position);
                break;
            case InputKind.POINTER_MOVE:
                if (what.Pointer == 0) Move(what.Position);
                break;
            case InputKind.POINTER_UP:
                m_HeldPointers.Remove(what.Pointer);
                if (what.Pointer == 0) Release(what.Position);
                break;
            case InputKind.SCROLL:
                Turn(what.Position, what.Scroll);
                break;
            case InputKind.KEY_DOWN:
                m_WasKeyPressed |= m_HeldKeys.Add(what.Key);
                if (!IsBlocked) Focus?.TakeKey(what.Key);
                break;
            case InputKind.KEY_UP:
                m_HeldKeys.Remove(what.Key);
                break;
            case InputKind.TEXT:
                m_WasKeyPressed = true;
                if (!IsBlocked) Focus?.TakeText(what.Text);
                break;
        }
    }
}
