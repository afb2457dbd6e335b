using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Starveil.Engine;

public sealed partial class ValueTween
{
    /// <inheritdoc cref="ValueTween(SceneObject, Func{Vector4}, Action{Vector4}, Vector4, float)"/>
    public ValueTween(SceneObject owner, Func<float> get, Action<float> set, float target, float seconds)
        : this(owner, () => Pack(get()), value => set(value.X), Pack(target), seconds) { }

    /// <inheritdoc cref="ValueTween(SceneObject, Func{Vector4}, Action{Vector4}, Vector4, float)"/>
    public ValueTween(SceneObject owner, Func<Vector2> get, Action<Vector2> set, Vector2 target, float seconds)
        : this(owner, () => Pack(get()), value => set(new Vector2(value.X, value.Y)), Pack(target), seconds) { }

    /// <inheritdoc cref="ValueTween(SceneObject, Func{Vector4}, Action{Vector4}, Vector4, float)"/>
    public ValueTween(SceneObject owner, Func<Vector3> get, Action<Vector3> set, Vector3 target, float seconds)
        : this(owner, () => Pack(get()), value => set(new Vector3(value.X, value.Y, value.Z)), Pack(target), seconds) { }

    /// <inheritdoc cref="ValueTween(SceneObject, Func{Vector4}, Action{Vector4}, Vector4, float)"/>
    [OverloadResolutionPriority(-1)] // so that a whole number counts as a number, although it also converts to a colour
    public ValueTween(SceneObject owner, Func<SKColor> get, Action<SKColor> set, SKColor target, float seconds)
        : this(owner, () => Pack(get()), value => set(Color(value)), Pack(target), seconds) { }

    /// <summary>Passes a number to an action, while it runs from one value to another.</summary>
    public static ValueTween Number(SceneObject owner, float from, float to, float seconds, Action<float> set) =>
        new ValueTween(owner, () => from, set, to, seconds).From(from);

    /// <inheritdoc cref="From(Vector4)"/>
    public ValueTween From(float value) => From(Pack(value));

    /// <inheritdoc cref="From(Vector4)"/>
    public ValueTween From(Vector2 value) => From(Pack(value));

    /// <inheritdoc cref="From(Vector4)"/>
    public ValueTween From(Vector3 value) => From(Pack(value));

    /// <inheritdoc cref="From(Vector4)"/>
    [OverloadResolutionPriority(-1)]
    public ValueTween From(SKColor value) => From(Pack(value));

    private static Vector4 Pack(float value) => new(value, 0, 0, 0);
    private static Vector4 Pack(Vector2 value) => new(value, 0, 0);
    private static Vector4 Pack(Vector3 value) => new(value, 0);
    private static Vector4 Pack(SKColor value) => new(value.Red, value.Green, value.Blue, value.Alpha);

    private static SKColor Color(Vector4 value)
    {
        // Overshooting eases leave the range.
        var whole = Vector4.Clamp(value + new Vector4(0.5f), Vector4.Zero, new Vector4(255));
        return new SKColor((byte)whole.X, (byte)whole.Y, (byte)whole.Z, (byte)whole.W);
    }
}
