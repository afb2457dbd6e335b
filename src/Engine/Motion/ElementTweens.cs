namespace Starveil.Engine;

/// <summary>The everyday motions of elements.</summary>
public static class ElementTweens
{
    public static ValueTween FadeTo(this Element element, float alpha, float seconds) =>
        new(element, () => element.Alpha, value => element.Alpha = value, alpha, seconds);

    /// <summary>Away from the place that the layout gives it; zero is back home.</summary>
    public static ValueTween MoveTo(this Element element, Vector2 position, float seconds) =>
        new(element, () => element.Position, value => element.Position = value, position, seconds);

    public static ValueTween MoveBy(this Element element, Vector2 offset, float seconds) => element.MoveTo(offset, seconds).Relative();

    /// <summary>To a place on the screen, wherever the element hangs.</summary>
    public static ValueTween MoveOnCanvasTo(this Element element, Vector2 position, float seconds) =>
        new(element, () => element.CanvasPosition, value => element.CanvasPosition = value, position, seconds);

    public static ValueTween ScaleTo(this Element element, Vector2 scale, float seconds) =>
        new(element, () => element.Scale, value => element.Scale = value, scale, seconds);

    public static ValueTween ScaleTo(this Element element, float scale, float seconds) => element.ScaleTo(new Vector2(scale), seconds);

    /// <summary>By an amount on top of its scale, for <see cref="ValueTween.Punch"/> above all.</summary>
    public static ValueTween ScaleBy(this Element element, Vector2 amount, float seconds) => element.ScaleTo(amount, seconds).Relative();

    public static ValueTween TurnTo(this Element element, float degrees, float seconds) =>
        new(element, () => element.Rotation, value => element.Rotation = value, degrees, seconds);

    public static ValueTween TurnBy(this Element element, float degrees, float seconds) => element.TurnTo(degrees, seconds).Relative();

    /// <summary>To a fixed width and height.</summary>
    public static ValueTween ResizeTo(this Element element, Vector2 size, float seconds) =>
        new(element, () => element.Size, value => (element.Width, element.Height) = (value.X, value.Y), size, seconds);
}
