namespace Starveil.Engine;

public partial class Element
{
    /// <summary>Catches the pointer even where nobody listens, as a card does; frames and labels let it through.</summary>
    public bool Solid { get; set; }

    /// <summary>How far the finger may miss it.</summary>
    public Edges TouchMargin { get; set; }

    public Action<PointerEvent>? OnPress { get; set; }

    /// <summary>The press that began here has ended, wherever that was.</summary>
    public Action<PointerEvent>? OnRelease { get; set; }

    /// <summary>Pressed and released here, without a drag in between.</summary>
    public Action<PointerEvent>? OnTap { get; set; }

    public Action<PointerEvent>? OnEnter { get; set; }

    public Action<PointerEvent>? OnLeave { get; set; }

    /// <summary>The pressed pointer has moved far enough to be a drag. Without listeners here the drag goes to the next element above that has some.</summary>
    public Action<PointerEvent>? OnDragBegin { get; set; }

    public Action<PointerEvent>? OnDrag { get; set; }

    public Action<PointerEvent>? OnDragEnd { get; set; }
}
