namespace Starveil.Engine;

/// <summary>
/// Evens out the measured length of frames. A screen shows frames at even intervals, but the clock at the start of each frame jitters. With the
/// measured lengths, one frame would contain no fixed step and the next one two, and falling pieces would stutter.
/// </summary>
internal sealed class FramePacer
{
    private const double StepsPerSecond = 60;

    // If the measured time is further from a whole number of steps than this, the frame really was shorter or longer.
    private const double Jitter = 0.004;

    private double m_Untold;

    /// <summary>Returns the length to use for this frame. Later frames make up for the difference from the measured length.</summary>
    public double Even(double measuredSeconds)
    {
        m_Untold += measuredSeconds;
        var whole = Math.Round(m_Untold * StepsPerSecond) / StepsPerSecond;
        var told = whole > 0 && Math.Abs(m_Untold - whole) < Jitter ? whole : Math.Max(m_Untold, 0);
        m_Untold -= told;
        return told;
    }
}
