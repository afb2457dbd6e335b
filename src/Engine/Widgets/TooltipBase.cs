namespace Starveil.Engine;

/// <summary>
/// A box that explains something: it stands above or below a point of its canvas, towards the middle of the screen, and never leaves the screen.
/// The theme paints it with its arrow.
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

    /// <summary>Distance that it keeps from the sides of the screen.</summary>
    public float ScreenMargin { get; set; } = 24;

    /// <summary>It stands above what it explains, so its arrow is at the lower edge.</summary>
    public bool IsAbove { get; private set => Repaint(ref field, value); }

    /// <summary>Where the arrow points to, from the left edge of the box.</summary>
    public float ArrowX { get; private set => Repaint(ref field, value); }

    /// <summary>Shows the box at a point of the canvas. Without a given side it opens towards the middle of the screen.</summary>
    public void ShowAt(Vector2 canvasPosition, bool? above = null)
    {
        Active = true;
        IsAbove = above ?? canvasPosition.Y > Canvas.HEIGHT / 2;
        var left = Math.Clamp(canvasPosition.X - Size.X / 2, ScreenMargin, Math.Max(ScreenMargin, Canvas.WIDTH - ScreenMargin - Size.X));
        CanvasPosition = new Vector2(left, canvasPosition.Y - (IsAbove ? Size.Y : 0));
        ArrowX = canvasPosition.X - left;
    }

    public void Hide() => Active = false;
}
