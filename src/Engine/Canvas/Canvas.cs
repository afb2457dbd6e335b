using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The root of an interface: one layer of the picture, with the logical screen as its area.</summary>
public sealed class Canvas : Element, ILayer
{
    /// <summary>The logical screen that everything is laid out on, whatever the window's size.</summary>
    public const float WIDTH = 1080, HEIGHT = 1920;

    private bool m_IsLayingOut;

    public int Order { get; set; }

    /// <summary>Hidden parts keep their pictures: for a canvas of things that come up suddenly, take long to paint, and come again.</summary>
    public bool StaysPainted { get => Images.KeepHidden; set => Images.KeepHidden = value; }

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

    /// <summary>
    /// Shows hidden parts for one frame, while something covers the screen, so that no frame has to wait for them when they come up. Their canvas
    /// <see cref="StaysPainted"/>.
    /// </summary>
    public static IEnumerator Rehearse(params IReadOnlyList<Element> hidden)
    {
        foreach (var element in hidden) element.Active = true;
        yield return null;
        foreach (var element in hidden) element.Active = false;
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
        if (!StaysPainted) Images.Clear();
    }

    protected override void OnDestroyed() => Images.Clear();
}
