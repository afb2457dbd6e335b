namespace Starveil.Engine;

/// <summary>An event of a finger or the mouse, on the logical screen. The same object is reused for the next event.</summary>
public sealed class PointerEvent
{
    public Vector2 Position { get; internal set; }

    /// <summary>Where the pointer went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far it has moved since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Notches of the wheel, to the right and down.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>The frontmost object where the pointer was pressed. The listener may be one of its parents.</summary>
    public SceneObject? Target { get; internal set; }

    internal bool IsResolved { get; set; }

    /// <summary>Marks the drag as done, so that letting go does not count as a tap.</summary>
    public void Resolve() => IsResolved = true;
}
