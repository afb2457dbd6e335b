namespace Starveil.Engine;

/// <summary>
/// What a routine yields to wait. It can also yield null for the next frame, an <see cref="IEnumerator"/> to run it inline, or an
/// <see cref="IWaitable"/> or a <see cref="Task"/> to wait for its end. What has already ended costs no frame; a time always takes at least
/// one. A wait has no state, so a loop can reuse it.
/// </summary>
public sealed class Wait
{
    internal enum Kind { FIXED_STEP, SECONDS, REAL_SECONDS, UNTIL }

    /// <summary>Waits for the next fixed step, and continues after the hooks of that step.</summary>
    public static readonly Wait FixedStep = new(Kind.FIXED_STEP);

    private Wait(Kind what, double seconds = 0, Func<bool>? condition = null) => (What, Duration, Condition) = (what, seconds, condition);

    internal Kind What { get; }
    internal double Duration { get; }
    internal Func<bool>? Condition { get; }

    /// <summary>Waits for seconds of game time, which may run slower, faster or not at all.</summary>
    public static Wait Seconds(double seconds) => new(Kind.SECONDS, seconds);

    /// <summary>Waits for seconds of real time.</summary>
    public static Wait RealSeconds(double seconds) => new(Kind.REAL_SECONDS, seconds);

    /// <summary>Waits until a condition is true, which is checked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.UNTIL, condition: condition);
}
