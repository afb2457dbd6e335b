using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The root of an interface: one layer of the picture, with the logical screen as its area.</summary>
public sealed class Canvas : Element, ILayer
{
    /// <summary>The logical screen that everything is laid out on, whatever the window's size.</summary>
    public const float WIDTH = 1080, HEIGHT = 1920;

    private bool m_IsLayingOut;

    public int Order { get; set; }

    internal PaintedImage.Collection Images { get; } = new();

    /// <summary>Room that the device keeps for its own bars and notches. What must stay out of it lies in a <see cref="Engine.SafeArea"/>.</summary>
    public Edges SafeArea
    {
        get;
        set
        {
            field = value;
            foreach (var area in GetComponentsInChildren<SafeArea>()) area.Relayout();
        }
    }

    /// <summary>Settles all sizes and places at once instead of at the end of the frame.</summary>
    public void LayoutNow()
    {
        if (m_IsLayingOut) return;
        m_IsLayingOut = true;
        try
        {
            Settle(Vector2.Zero, new Vector2(WIDTH, HEIGHT));
        }
        finally
        {
            m_IsLayingOut = false;
        }
    }

    void ILayer.Layout() => LayoutNow();

    void ILayer.Draw(Frame frame)
    {
        Draw(frame.Canvas);
        Images.EndFrame();
    }

    SceneObject? ILayer.Pick(Vector2 position)
    {
        LayoutNow();
        return Pick(position);
    }

    protected override void OnEnabled() => World!.Layers.Add(this);

    protected override void OnDisabled()
    {
        World!.Layers.Remove(this);
        Images.Clear();
    }
}
