using System.Numerics;

namespace Starveil.Ui;

/// <summary>Makes a button that waits for the player throb: from when it is shown or, if triggered manually, from <see cref="Play"/> on.</summary>
public sealed class ButtonAnimation : Component
{
    private ValueTween? m_Punch;

    public Vector2 m_PunchScaleStrength { get; init; } = new(0.06f);
    public float m_PunchScaleDuration { get; init; } = 1.4f;
    public int m_PunchScaleVibrato { get; init; } = 3;
    public bool m_TriggerManually { get; init; }

    public void Play()
    {
        m_Punch ??= ((Element)Owner).ScaleTo(m_PunchScaleStrength, m_PunchScaleDuration).From(Vector2.One).Punch(m_PunchScaleVibrato).Loop(-1);
        m_Punch.Play();
    }

    /// <summary>Stops at once, and gives the button its own size again.</summary>
    public void Stop() => m_Punch?.Rewind();

    protected override void OnEnabled()
    {
        if (!m_TriggerManually) Play();
    }

    protected override void OnDisabled() => Stop();
}
