/*
 * Splits a signal into low, band and high parts with two integrators whose state carries over
 * between samples, so each channel needs its own instance, fed in order.
 */
namespace Starveil.Audio.Synth;

/// <summary>A filter that may move while it sounds; after <see cref="Next"/> its three outputs can be read.</summary>
public struct Filter
{
    private double m_Speed, m_Damping, m_First, m_Second, m_Scale;

    public Filter(double hz, double q = 0.7) => Tune(hz, q);

    public double Low { get; private set; }
    public double Band { get; private set; }
    public double High { get; private set; }

    public void Tune(double hz, double q = 0.7)
    {
        // The clamp keeps the tangent positive and finite; the integrators are left alone, so
        // retuning mid-sound does not restart them.
        m_Speed = Math.Tan(Math.PI * Math.Clamp(hz, 10, Units.RATE * 0.45) / Units.RATE);
        m_Damping = m_Speed + 1 / q;
        m_Scale = 1 / (1 + m_Speed * m_Damping);
    }

    public void Next(double input)
    {
        High = (input - m_Damping * m_First - m_Second) * m_Scale;
        Band = m_Speed * High + m_First;
        Low = m_Speed * Band + m_Second;
        m_First = m_Speed * High + Band;
        m_Second = m_Speed * Band + Low;
    }
}
