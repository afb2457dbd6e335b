namespace Starveil.Engine;

/// <summary>The motions of elements. Each goes from where the element is when the motion starts.</summary>
public static class ElementTweens
{
    public static ValueTween FadeTo(this Element element, float alpha, float seconds) =>
        new(element, () => element.Alpha, value => element.Alpha = value, alpha, seconds);

    /// <summary>To a distance from the place that the layout gives it; zero brings it home.</summary>
    public static ValueTween MoveTo(this Element element, Vector2 position, float seconds) =>
        new(element, () => element.Position, value => element.Position = value, position, seconds);

    /// <summary>To a point of the canvas.</summary>
    public static ValueTween MoveOverCanvasTo(this Element element, Vector2 canvasPosition, float seconds) =>
        new(element, () => element.CanvasPosition, value => element.CanvasPosition = value, canvasPosition, seconds);

    public static ValueTween ScaleTo(this Element element, float scale, float seconds) => element.ScaleTo(new Vector2(scale), seconds);

    public static ValueTween ScaleTo(this Element element, Vector2 scale, float seconds) =>
        new(element, () => element.Scale, value => element.Scale = value, scale, seconds);

    public static ValueTween TurnTo(this Element element, float degrees, float seconds) =>
        new(element, () => element.Rotation, value => element.Rotation = value, degrees, seconds);
}
