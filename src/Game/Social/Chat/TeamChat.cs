using Starveil.Net;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>What a team has said: the newest entries, in the order in which they came about. The same entry may come any number of times.</summary>
public sealed class TeamChat
{
    private readonly List<TeamApi.TeamEvent> m_Entries = [];

    public IReadOnlyList<TeamApi.TeamEvent> Entries => m_Entries;

    /// <summary>Up to when the server has told what was said. A message that the player posts tells nothing of those before it.</summary>
    public long? MessagesUntil { get; private set; }

    /// <summary>Up to when the server has told what was asked for.</summary>
    public long? RequestsUntil { get; private set; }

    /// <summary>When anything last happened.</summary>
    public long LastUpdate => m_Entries.Select(entry => entry.updateTime).DefaultIfEmpty().Max();

    public static bool IsRequest(TeamApi.TeamEvent entry) => entry.type is TeamEventType.REQUEST_LIVES or TeamEventType.REQUEST_LIKES;

    /// <summary>The whole chat as the server has it.</summary>
    public void Load(IReadOnlyList<TeamApi.TeamEvent> entries)
    {
        m_Entries.Clear();
        TakeMessages(entries);
        TakeRequests(entries);
    }

    /// <summary>What was said since <see cref="MessagesUntil"/>.</summary>
    public void TakeMessages(IReadOnlyList<TeamApi.TeamEvent> news) => MessagesUntil = Take(news, MessagesUntil);

    /// <summary>The requests that have come or changed since <see cref="RequestsUntil"/>.</summary>
    public void TakeRequests(IReadOnlyList<TeamApi.TeamEvent> news) => RequestsUntil = Take(news, RequestsUntil);

    public void Add(TeamApi.TeamEvent entry)
    {
        // A member asks for the same thing once: the new request takes the place of the old one.
        var before = m_Entries.FindIndex(
            known => known.id == entry.id || (IsRequest(entry) && known.type == entry.type && known.userId == entry.userId));
        if (before >= 0)
        {
            // Replies can overtake each other.
            if (m_Entries[before].updateTime > entry.updateTime) return;
            m_Entries.RemoveAt(before);
        }
        m_Entries.Insert(m_Entries.FindLastIndex(known => Order(known).CompareTo(Order(entry)) <= 0) + 1, entry);
        if (m_Entries.Count > Global.TEAM_CHAT_MAX_SIZE) m_Entries.RemoveAt(0);
    }

    /// <summary>Whoever has left needs nothing any more, but what they said stays.</summary>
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
