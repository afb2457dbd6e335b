using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A rectangle on a canvas. It has a place in its parent, holds other elements, paints itself in its own coordinates and takes the pointer. A
/// plain element is an invisible frame whose children overlap; rows, columns, labels and widgets derive from this class.
/// </summary>
public partial class Element : SceneObject
{
    /// <summary>The canvas that shows it.</summary>
    public Canvas? Canvas
    {
        get
        {
            for (SceneObject? at = this; at != null; at = at.Parent)
                if (at is Canvas canvas) return canvas;
            return null;
        }
    }

    /// <summary>The text that the element shows, without tags. Tests find elements by it.</summary>
    public virtual string? ShownText => null;

    /// <summary>The opacity of the element with its children. At 0 they still take the pointer.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>If false, the element and its children still catch the pointer but do not react to it.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>If false, the element and its children let the pointer through to what is behind them.</summary>
    public bool BlocksTouches { get; set; } = true;

    /// <summary>Whether the element is active, and neither itself nor anything above it has faded out.</summary>
    public bool IsVisible => IsActive && Alpha * AlphaAbove > 0;

    /// <summary>Cuts off what the element and its children paint outside its area.</summary>
    public bool Clip { get; set; }

    /// <summary>The corner radius for <see cref="Clip"/>.</summary>
    public float ClipRadius { get; set; }
}
