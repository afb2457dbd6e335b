using System.Numerics;

namespace Starveil.Ui;

/// <summary>Makes an element swell for a moment, because the amount that it shows has just grown.</summary>
public sealed class ShakeController : Component
{
    private static readonly AnimationCurve ThereAndBack = AnimationCurve.Through((0, 0), (0.3f, 1), (0.6f, -0.25f), (0.8f, 0.1f), (1, 0));

    private ValueTween? m_ShakeTween;

    /// <summary>The scale at which the element is largest.</summary>
    public float m_ShakeAmplitude { get; init; } = 1.18f;

    public float m_ShakeDuration { get; init; } = 0.35f;

    /// <summary>Starts again if it is already running.</summary>
    public void Shake()
    {
        m_ShakeTween ??= ((Element)Owner).ScaleTo(m_ShakeAmplitude, m_ShakeDuration).From(Vector2.One).With(ThereAndBack);
        m_ShakeTween.Rewind();
        m_ShakeTween.Play();
    }

    protected override void OnDisabled() => m_ShakeTween?.Rewind();
}
