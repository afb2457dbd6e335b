using static Starveil.Rules.PurchaseDef;

namespace Starveil.Events;

/// <summary>News that came while the player was not at home, and is shown when they are.</summary>
/// <param name="m_Id">The id of the event or of the reward.</param>
/// <param name="m_Data">The details, which match the kind.</param>
public sealed record PendingEventUpdate(string m_Id, PendingUpdateKind m_Kind, IPendingUpdate m_Data);

public enum PendingUpdateKind { EVENT = 0, REWARD = 1 }

public interface IPendingUpdate;

public sealed record EventUpdateData(string m_EventId, EventUpdateType m_UpdateType, EVENT_TYPE m_EventType, bool m_OpenPopup) : IPendingUpdate;

public enum EventUpdateType
{
    /// <summary>The player takes part from now on.</summary>
    NEW = 0,

    /// <summary>Its popup is to be shown again.</summary>
    POPUP_ONLY = 1,
    ENDED = 2,
}

/// <param name="m_SourceId">The event or the server's change that the reward comes from.</param>
public sealed record RewardUpdateData(IReadOnlyList<Item> m_Items, string m_Title, string m_Subtitle, RewardUpdateSource m_Source, string? m_SourceId)
    : IPendingUpdate;

public enum RewardUpdateSource
{
    /// <summary>Won in an event, and still to be claimed.</summary>
    EVENT = 0,

    /// <summary>Sent by the server, and still to be granted.</summary>
    SERVER_EVENT = 1,

    /// <summary>The player has it already.</summary>
    CLAIMED_REWARD = 2,
}
