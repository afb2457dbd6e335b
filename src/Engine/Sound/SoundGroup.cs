namespace Starveil.Engine;

/// <summary>Sounds that share a volume, such as the music or the effects.</summary>
public sealed class SoundGroup
{
    /// <summary>Volumes up to this, in decibels, are silent.</summary>
    public const float SILENT = -80;

    private float m_Gain = 1;

    /// <summary>The volume in decibels: 0 is full volume, about -10 sounds half as loud.</summary>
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
