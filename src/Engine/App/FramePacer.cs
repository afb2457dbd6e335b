namespace Starveil.Engine;

/// <summary>
/// Evens out the measured length of frames. A screen shows its pictures at even distances, whatever the clock says when a frame begins; taken
/// as measured, one frame would hold no fixed step and the next one two, and falling pieces would stutter.
/// </summary>
internal sealed class FramePacer
{
    private const double StepsPerSecond = 60;

    // Further from whole steps than this, the frame really was shorter or longer.
    private const double Jitter = 0.004;

    private double m_Untold;

    /// <summary>The length to go on by. What it differs from the measured one is made up for in later frames.</summary>
    public double Even(double measuredSeconds)
    {
        m_Untold += measuredSeconds;
        var whole = Math.Round(m_Untold * StepsPerSecond) / StepsPerSecond;
        var told = whole > 0 && Math.Abs(m_Untold - whole) < Jitter ? whole : Math.Max(m_Untold, 0);
        m_Untold -= told;
        return told;
    }
}
