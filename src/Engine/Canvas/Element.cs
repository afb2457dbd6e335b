using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A rectangle on a canvas. It finds its place in its parent, holds other elements, paints itself in coordinates of its own and takes the
/// pointer. By itself it is an invisible frame whose children lie over each other; rows, columns, labels and widgets derive from it.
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

    /// <summary>The words that it shows, without tags. Tests find it by them.</summary>
    public virtual string? ShownText => null;

    /// <summary>Opacity, which the children share. What has faded out still takes the pointer.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Off, it and its children still catch the pointer but do nothing with it.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off, it and its children let the pointer through to what lies behind.</summary>
    public bool BlocksTouches { get; set; } = true;

    /// <summary>Active, on a canvas, and not faded out by itself or anything above.</summary>
    public bool IsVisible => IsActive && Alpha * AlphaAbove > 0;

    /// <summary>Cuts off what the element and its children paint outside its area.</summary>
    public bool Clip { get; set; }

    /// <summary>Roundness of the corners when it clips.</summary>
    public float ClipRadius { get; set; }
}
