using Starveil.Net;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>The newest entries of a team's chat, in the order in which they were created. The same entry can be added any number of times.</summary>
public sealed class TeamChat
{
    private readonly List<TeamApi.TeamEvent> m_Entries = [];

    public IReadOnlyList<TeamApi.TeamEvent> Entries => m_Entries;

    /// <summary>
    /// The time up to which the server has sent messages. The player's own messages do not change it, because there may be others before them.
    /// </summary>
    public long? MessagesUntil { get; private set; }

    /// <summary>The time up to which the server has sent requests.</summary>
    public long? RequestsUntil { get; private set; }

    /// <summary>When the newest entry was created.</summary>
    public DateTimeOffset LastTime => m_Entries is [.., var newest] ? newest.creationTime : default;

    public static bool IsRequest(TeamApi.TeamEvent entry) => entry.type is TeamEventType.REQUEST_LIVES or TeamEventType.REQUEST_LIKES;

    /// <summary>Replaces the whole chat with that of the server.</summary>
    public void Load(IReadOnlyList<TeamApi.TeamEvent> entries)
    {
        m_Entries.Clear();
        TakeMessages(entries);
        TakeRequests(entries);
    }

    /// <summary>Adds the messages since <see cref="MessagesUntil"/>.</summary>
    public void TakeMessages(IReadOnlyList<TeamApi.TeamEvent> news) => MessagesUntil = Take(news, MessagesUntil);

    /// <summary>Adds the requests that are new or have changed since <see cref="RequestsUntil"/>.</summary>
    public void TakeRequests(IReadOnlyList<TeamApi.TeamEvent> news) => RequestsUntil = Take(news, RequestsUntil);

    public void Add(TeamApi.TeamEvent entry)
    {
        // A member has only one request of each type: a new one replaces the old one.
        var before = m_Entries.FindIndex(
            known => known.id == entry.id || (IsRequest(entry) && known.type == entry.type && known.userId == entry.userId));
        if (before >= 0)
        {
            // Replies can overtake each other.
            if (m_Entries[before].updateTime > entry.updateTime) return;
            m_Entries.RemoveAt(before);
        }
        else if (entry.type == TeamEventType.UNDEFINED || !Enum.IsDefined(entry.type))
        {
            // It has no row. Perhaps the server is newer than the game.
            Log.Error($"[TeamChat] Receiving chat entry of unsupported type {entry.type}");
        }
        m_Entries.Insert(m_Entries.FindLastIndex(known => Order(known).CompareTo(Order(entry)) <= 0) + 1, entry);
        if (m_Entries.Count > Global.TEAM_CHAT_MAX_SIZE) m_Entries.RemoveAt(0);
    }

    /// <summary>Removes the requests of members who have left the team. What they have written stays.</summary>
    public void KeepRequestsOf(IReadOnlyDictionary<string, TeamApi.TeamMember> members) =>
        m_Entries.RemoveAll(entry => IsRequest(entry) && !members.ContainsKey(entry.userId));

    private static (DateTimeOffset, long) Order(TeamApi.TeamEvent entry) => (entry.creationTime, entry.updateTime);

    private long? Take(IReadOnlyList<TeamApi.TeamEvent> news, long? until)
    {
        foreach (var entry in news)
        {
            Add(entry);
            until = Math.Max(until ?? 0, entry.updateTime);
        }
        return until;
    }
}
