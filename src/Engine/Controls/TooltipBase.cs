namespace Starveil.Engine;

/// <summary>
/// A box that explains something. It appears above or below a point of its canvas and always stays on the screen. The
/// theme paints it with its arrow.
/// </summary>
public abstract class TooltipBase : Element
{
    protected TooltipBase()
    {
        Floating = true;
        Anchors = Anchors.TopLeft;
        Pivot = Vector2.Zero;
        BlocksTouches = false;
        Active = false;
    }

    /// <summary>The least distance between the box and the sides of the screen.</summary>
    public float ScreenMargin { get; set; } = 24;

    /// <summary>Whether the box is above what it explains, with the arrow at its lower edge.</summary>
    public bool IsAbove { get; private set => Repaint(ref field, value); }

    /// <summary>Where the arrow points to, from the left edge of the box.</summary>
    public float ArrowX { get; private set => Repaint(ref field, value); }

    /// <summary>Shows the box with its arrow at a point of the canvas. If no side is given, it opens towards the middle of the screen.</summary>
    /// <param name="arrowShare">Where along the box's width the arrow should be. It moves if the box would leave the screen otherwise.</param>
    public void ShowAt(Vector2 canvasPosition, bool? above = null, float arrowShare = 0.5f)
    {
        Active = true;
        IsAbove = above ?? canvasPosition.Y > Canvas.HEIGHT / 2;
        var width = Size.X;
        var left = Math.Clamp(canvasPosition.X - width * arrowShare, ScreenMargin, Math.Max(ScreenMargin, Canvas.WIDTH - ScreenMargin - width));
        ArrowX = canvasPosition.X - left;
        Pivot = new Vector2(ArrowX / width, IsAbove ? 1 : 0);
        CanvasPosition = canvasPosition;
    }

    public void Hide() => Active = false;
}
