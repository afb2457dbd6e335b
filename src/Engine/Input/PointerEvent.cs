namespace Starveil.Engine;

/// <summary>What a finger or the mouse does, on the logical screen. The same object is used again for the next event.</summary>
public sealed class PointerEvent
{
    public Vector2 Position { get; internal set; }

    /// <summary>Where the pointer went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far it has moved since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Notches of the wheel, to the right and down.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>What lay in front at the place of the press. The listener may be something above it.</summary>
    public SceneObject? Target { get; internal set; }

    internal bool IsResolved { get; set; }

    /// <summary>Tells that the drag has done what it was for, so that letting go is no tap.</summary>
    public void Resolve() => IsResolved = true;
}
