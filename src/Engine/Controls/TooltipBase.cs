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

    /// <summary>
    /// Shows the box at a point of the canvas, which becomes its pivot. Without a given side it opens towards the middle of the screen.
    /// </summary>
    /// <param name="arrowShare">Where the arrow is along the width, as long as the box has room to be there.</param>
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
