namespace Starveil.Engine;

/// <summary>
/// What a routine yields to wait. Null waits for the next frame, an <see cref="IEnumerator"/> runs inline, an <see cref="IWaitable"/>
/// or a <see cref="Task"/> is waited for. Whatever is over already costs no frame; a time always costs one at least.
/// A wait keeps no state, so one object can serve a loop.
/// </summary>
public sealed class Wait
{
    internal enum Kind { FIXED_STEP, SECONDS, REAL_SECONDS, UNTIL }

    /// <summary>The next fixed step, after the hooks of that step.</summary>
    public static readonly Wait FixedStep = new(Kind.FIXED_STEP);

    private Wait(Kind what, double seconds = 0, Func<bool>? condition = null) => (What, Duration, Condition) = (what, seconds, condition);

    internal Kind What { get; }
    internal double Duration { get; }
    internal Func<bool>? Condition { get; }

    /// <summary>Seconds of game time, which may run slower, faster or not at all.</summary>
    public static Wait Seconds(double seconds) => new(Kind.SECONDS, seconds);

    /// <summary>Seconds on the player's watch.</summary>
    public static Wait RealSeconds(double seconds) => new(Kind.REAL_SECONDS, seconds);

    /// <summary>Until the condition holds; it is asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.UNTIL, condition: condition);
}
