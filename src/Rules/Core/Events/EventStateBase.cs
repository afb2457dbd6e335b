namespace Starveil.Rules;

/// <summary>A player's progress in a live event of any kind.</summary>
public class EventStateBase
{
    /// <summary>How far a device's clock may be behind that of the server, which sets the times of events.</summary>
    private static readonly TimeSpan SlowestClock = TimeSpan.FromDays(1);

    public DateTimeOffset m_InscriptionDate { get; set; }
    public DateTimeOffset m_EndDate { get; set; }

    /// <summary>A reward that the server put here for the player to claim.</summary>
    public PlayerData.PendingServerEvents? m_Reward { get; set; }

    /// <summary>Whether the event is over for the player.</summary>
    public bool m_Claimed { get; set; }

    /// <summary>Whether points or claims have changed. The server reads this.</summary>
    public bool m_Modified { get; set; }

    public virtual EventDefBase.POOL_TYPE GetPoolType() => EventDefBase.POOL_TYPE.UNDEFINED;

    /// <summary>An event still runs at its very end date.</summary>
    public bool HasEnded(DateTimeOffset now) => m_EndDate < now;

    /// <summary>
    /// Whether the event runs. Events that begin in the future are left out until then: either the clock was ahead when the player entered them, or
    /// it is behind now.
    /// </summary>
    public bool IsRunning(DateTimeOffset now) => m_InscriptionDate <= now + SlowestClock && !HasEnded(now);
}
