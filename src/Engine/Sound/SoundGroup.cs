namespace Starveil.Engine;

/// <summary>Sounds that share a volume, such as the music or the effects.</summary>
public sealed class SoundGroup
{
    /// <summary>So quiet that nothing can be heard, in decibels.</summary>
    public const float SILENT = -80;

    private float m_Gain = 1;

    /// <summary>Full volume is 0, half as loud to the ear is about -10.</summary>
    public float Decibels
    {
        get;
        set
        {
            field = value;
            m_Gain = value <= SILENT ? 0 : MathF.Pow(10, value / 20);
        }
    }

    internal float Gain => m_Gain;
}
