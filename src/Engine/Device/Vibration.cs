namespace Starveil.Engine;

public enum Haptic { LIGHT_IMPACT, MEDIUM_IMPACT, HEAVY_IMPACT, WARNING }

/// <summary>The device's vibration. A desktop has none, but simulates its duration, because other effects accompany it.</summary>
public sealed class Vibration(Clock clock)
{
    private double m_EndsAt = double.NegativeInfinity;

    /// <summary>Raised for every effect that would be felt.</summary>
    public event Action<Haptic>? Played;

    /// <summary>Whether the user wants vibration. If not, nothing plays.</summary>
    public bool Enabled { get; set; } = true;

    public bool IsPlaying => clock.RealTime < m_EndsAt;

    public void Play(Haptic effect)
    {
        if (!Enabled) return;
        m_EndsAt = clock.RealTime + effect switch
        {
            Haptic.LIGHT_IMPACT => 0.04,
            Haptic.MEDIUM_IMPACT => 0.08,
            Haptic.HEAVY_IMPACT => 0.16,
            _ => 0.3,
        };
        Played?.Invoke(effect);
    }

    public void Stop() => m_EndsAt = double.NegativeInfinity;
}
