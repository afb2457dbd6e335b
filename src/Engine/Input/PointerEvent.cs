namespace Starveil.Engine;

/// <summary>What a finger or the mouse does, on the logical screen. The same object is used again for the next event.</summary>
public sealed class PointerEvent
{
    public Vector2 Position { get; internal set; }

    /// <summary>Where the pointer went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far it has moved since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The element in front at the place of the press, which is not always the one that listens.</summary>
    public Element? Target { get; internal set; }
}
