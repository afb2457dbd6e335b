namespace Starveil.Engine;

/// <summary>Tweens for elements. Each starts from the state that the element is in when the tween begins.</summary>
public static class ElementTweens
{
    public static ValueTween FadeTo(this Element element, float alpha, float seconds) =>
        new(element, () => element.Alpha, value => element.Alpha = value, alpha, seconds);

    /// <summary>Moves the element to an offset from its place in the layout; zero moves it back there.</summary>
    public static ValueTween MoveTo(this Element element, Vector2 position, float seconds) =>
        new(element, () => element.Position, value => element.Position = value, position, seconds);

    /// <summary>Moves the element's pivot to a point on the canvas.</summary>
    public static ValueTween MoveOverCanvasTo(this Element element, Vector2 canvasPosition, float seconds) =>
        new(element, () => element.CanvasPosition, value => element.CanvasPosition = value, canvasPosition, seconds);

    public static ValueTween ScaleTo(this Element element, float scale, float seconds) => element.ScaleTo(new Vector2(scale), seconds);

    public static ValueTween ScaleTo(this Element element, Vector2 scale, float seconds) =>
        new(element, () => element.Scale, value => element.Scale = value, scale, seconds);

    public static ValueTween TurnTo(this Element element, float degrees, float seconds) =>
        new(element, () => element.Rotation, value => element.Rotation = value, degrees, seconds);
}
