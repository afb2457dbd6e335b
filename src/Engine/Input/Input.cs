namespace Starveil.Engine;

/// <summary>
/// What the player does with pointer and keys. The host sends what the device tells; each frame begins with delivering it, in order, to what
/// lies under the pointer and to the field that is being written in.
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

    /// <summary>While it is held, nothing on the screen reacts to pointer and keys. A press that is under way ends without a tap.</summary>
    public Hold SoftBlock { get; } = new();

    /// <summary>
    /// While it is held, nothing reacts to pointer and keys, and whoever asks what is pressed is told nothing: not even a scene can be skipped.
    /// </summary>
    public Hold HardBlock { get; } = new();

    public bool IsBlocked => SoftBlock.IsHeld || HardBlock.IsHeld;

    /// <summary>On the logical screen.</summary>
    public Vector2 PointerPosition { get; private set; }

    /// <summary>The screen or a mouse button was pressed in this frame, wherever that was.</summary>
    public bool WasPointerPressed => m_WasPointerPressed && !HardBlock.IsHeld;

    /// <summary>The screen, a mouse button or a key was pressed in this frame.</summary>
    public bool WasAnythingPressed => WasPointerPressed || m_WasKeyPressed && !HardBlock.IsHeld;

    public bool IsPointerHeld => m_HeldPointers.Count > 0 && !HardBlock.IsHeld;

    public bool IsAnythingHeld => IsPointerHeld || m_HeldKeys.Count > 0 && !HardBlock.IsHeld;

    /// <summary>Hands over something that the player did, to be delivered with the next frame.</summary>
    public void Send(InputEvent what) => m_Waiting.Enqueue(what);

    /// <summary>The field that is being written in. It loses that when the player presses elsewhere.</summary>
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
                m_Faults.Report($"Something failed when the player did {what.Kind}", cause);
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
