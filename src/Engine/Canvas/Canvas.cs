using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The root of a user interface: one layer of the screen, as large as the logical screen.</summary>
public sealed class Canvas : Element, ILayer
{
    /// <summary>The size of the logical screen, on which everything is laid out whatever the size of the window.</summary>
    public const float WIDTH = 1080, HEIGHT = 1920;

    private bool m_IsLayingOut;

    public int Order { get; set; }

    /// <summary>Whether hidden elements keep their cached images. For elements that appear suddenly and repeatedly, and take long to paint.</summary>
    public bool StaysPainted { get => Images.KeepHidden; set => Images.KeepHidden = value; }

    internal PaintedImage.Collection Images { get; } = new();

    /// <summary>The edges that the device covers with bars and notches. Put what must avoid them into a <see cref="Engine.SafeArea"/>.</summary>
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
    /// Shows hidden elements for one frame, so that their images are cached and they appear without delay later. Call this while something
    /// covers the screen, for elements of a canvas that <see cref="StaysPainted"/>.
    /// </summary>
    public static IEnumerator Rehearse(params IReadOnlyList<Element> hidden)
    {
        foreach (var element in hidden) element.Active = true;
        yield return null;
        foreach (var element in hidden) element.Active = false;
    }

    /// <summary>Computes all sizes and positions now instead of at the end of the frame.</summary>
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
