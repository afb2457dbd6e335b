namespace Starveil.Engine;

/// <summary>A drawn curve: a number for every time.</summary>
public sealed class AnimationCurve
{
    public float Evaluate(float time) => throw new NotImplementedException();
}
