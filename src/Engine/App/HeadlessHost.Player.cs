using System.Text;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Acts as the player: finds elements by name or text, taps, drags, types, and takes pictures of the screen.</summary>
public sealed partial class HeadlessHost
{
    private const float StepOfDrag = 40;

    /// <summary>The active element with this name or, if there is none, with exactly this text.</summary>
    public Element this[string nameOrText] => Get<Element>(nameOrText);

    /// <summary>Finds an active object by its name, or by the text that it or an element inside it shows, such as a button by its label.</summary>
    public T Get<T>(string nameOrText) where T : SceneObject => Find<T>(nameOrText)
        ?? throw new InvalidOperationException(
            $"Nothing active of type {typeof(T).Name} is called or shows \"{nameOrText}\". There is:\n{Describe()}");

    public T? Find<T>(string nameOrText) where T : SceneObject
    {
        var active = Root.GetComponentsInChildren<SceneObject>().Where(found => found.IsActive).ToArray();
        return active.OfType<T>().FirstOrDefault(found => found.Name == nameOrText)
            ?? active.OfType<Element>().Where(shown => shown.ShownText == nameOrText)
                .Select(shown => shown.GetComponentInParents<T>()).FirstOrDefault(found => found != null);
    }

    /// <summary>Whether an element with this name or text is visible.</summary>
    public bool Shows(string nameOrText) => Find<Element>(nameOrText) is { IsVisible: true };

    /// <summary>Lists all active objects with their names, areas and texts, one per line.</summary>
    public string Describe()
    {
        var text = new StringBuilder();
        Describe(Root, 0, text);
        return text.ToString();
    }

    public void Tap(string nameOrText) => Tap(this[nameOrText]);

    /// <summary>Taps the middle of an element, after scrolling to it if necessary. Throws if the touch would not reach the element.</summary>
    public void Tap(Element element) => Tap(TouchPointOf(element));

    public void Tap(Vector2 position)
    {
        Press(position);
        Release();
    }

    public void Press(string nameOrText) => Press(TouchPointOf(this[nameOrText]));

    public void Press(Vector2 position) => Send(new InputEvent(InputKind.POINTER_DOWN, Position: position));

    public void MovePointer(Vector2 position) => Send(new InputEvent(InputKind.POINTER_MOVE, Position: position));

    public void Release() => Send(new InputEvent(InputKind.POINTER_UP, Position: World.Input.PointerPosition));

    /// <summary>Drags the middle of an element by a distance.</summary>
    public void Drag(string nameOrText, Vector2 by) => Drag(TouchPointOf(this[nameOrText]), by);

    public void Drag(Vector2 from, Vector2 by)
    {
        Press(from);
        var steps = (int)MathF.Ceiling(by.Length() / StepOfDrag);
        for (var i = 1; i <= steps; i++) MovePointer(from + by * i / steps);
        Release();
    }

    /// <summary>Types into the text field that has the focus.</summary>
    public void Type(string text)
    {
        foreach (var letter in text.EnumerateRunes()) World.Input.Send(new InputEvent(InputKind.TEXT, Text: letter));
        RunFrames();
    }

    public void Press(Key key)
    {
        Send(new InputEvent(InputKind.KEY_DOWN, Key: key));
        Send(new InputEvent(InputKind.KEY_UP, Key: key));
    }

    /// <summary>Returns a picture of all layers except those that need a window.</summary>
    public SKImage TakePicture(float scale = 1) => Artwork.Render(canvas =>
    {
        World.Layers.Draw(new Frame(canvas));
        ThrowFault();
    }, scale);

    private static void Describe(SceneObject at, int depth, StringBuilder text)
    {
        if (!at.IsActive) return;
        text.Append(' ', depth * 2).Append(at);
        if (at is Element element) text.Append($" {element.CanvasArea} {element.ShownText}");
        text.AppendLine();
        foreach (var child in at.Children) Describe(child, depth + 1, text);
    }

    /// <summary>Returns the middle of an element, after scrolling to it if necessary. Throws if a touch there would not reach the element.</summary>
    private Vector2 TouchPointOf(Element element)
    {
        for (var at = element.Parent; at != null; at = at.Parent)
            if (at is ScrollView list && !list.CanvasArea.Contains(element.CanvasArea)) list.Offset = list.OffsetOf(element);

        var area = element.CanvasArea;
        var point = new Vector2(area.MidX, area.MidY);
        var hit = World.Input.At(point);
        if (hit != null && (element.IsOrHolds(hit) || hit.IsOrHolds(element))) return point;
        throw new InvalidOperationException(hit == null
            ? $"{element} at {area} cannot be tapped: it is off the screen, lets touches through, or has no handler."
            : $"{element} at {area} is covered by {hit}.");
    }

    private void Send(InputEvent what)
    {
        World.Input.Send(what);
        RunFrames();
    }
}
