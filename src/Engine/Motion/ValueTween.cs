using System.Numerics;

namespace Starveil.Engine;

/// <summary>
/// Changes one value of up to four numbers. Whoever owns a property offers the tween for it as an extension method, for example
/// <c>public static ValueTween FadeTo(this Element element, float alpha, float seconds)</c>.
/// </summary>
public sealed class ValueTween : Tween
{
    /// <summary>To a target, from wherever the value is when its time comes.</summary>
    public ValueTween(SceneObject owner, Func<Vector4> get, Action<Vector4> set, Vector4 target, float seconds) : base(owner) =>
        throw new NotImplementedException();

    /// <inheritdoc cref="ValueTween(SceneObject, Func{Vector4}, Action{Vector4}, Vector4, float)"/>
    public ValueTween(SceneObject owner, Func<float> get, Action<float> set, float target, float seconds) : base(owner) =>
        throw new NotImplementedException();

    public override float Duration => throw new NotImplementedException();

    /// <summary>Starts from a given value.</summary>
    public ValueTween From(Vector4 value) => throw new NotImplementedException();

    /// <inheritdoc cref="From(Vector4)"/>
    public ValueTween From(float value) => throw new NotImplementedException();

    /// <summary>Takes the target as an offset from the value at the start.</summary>
    public ValueTween Relative() => throw new NotImplementedException();

    /// <summary>Takes the target as an offset that adds up with other tweens that move the same value at the same time.</summary>
    public ValueTween Additive() => throw new NotImplementedException();

    /// <summary>Takes as long as the way needs at a speed, in units a second.</summary>
    public ValueTween AtSpeed(float speed) => throw new NotImplementedException();

    /// <summary>The ease, with the overshoot of the BACK eases. Without one it is OUT_QUAD.</summary>
    public ValueTween With(Ease ease, float overshoot = 1.70158f) => throw new NotImplementedException();

    /// <summary>A curve over the normalised time, for all axes or one for each.</summary>
    public ValueTween With(params AnimationCurve[] curves) => throw new NotImplementedException();
}
