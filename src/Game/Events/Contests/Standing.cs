using Starveil.Net;

namespace Starveil.Events;

/// <summary>A player's place in the ranking of an event.</summary>
/// <param name="Position">From 1 on.</param>
internal readonly record struct Standing(int Position, Profile Profile, int Points)
{
    /// <summary>Reads what the server tells. Whoever it knows nothing about keeps a place, but has no row.</summary>
    public static List<Standing> Of(PoolLeaderboardResponse reply) =>
    [
        .. from entry in Read(reply).Index()
           where entry.Item.Profile != null
           select new Standing(entry.Index + 1, entry.Item.Profile!, entry.Item.Points),
    ];

    /// <summary>Only the members of a team, who have places of their own.</summary>
    public static List<Standing> OfTeam(PoolLeaderboardResponse reply, string? teamId) =>
    [
        .. Read(reply).Where(entry => entry.Profile?.teamId == teamId)
            .Select((entry, index) => new Standing(index + 1, entry.Profile!, entry.Points)),
    ];

    /// <summary>Where the first row stands whose player has no points yet; -1 without one.</summary>
    public static int FindFirstIdle(List<Standing> standings) => standings.FindIndex(standing => standing.Points == 0);

    private static IEnumerable<(Profile? Profile, int Points)> Read(PoolLeaderboardResponse reply) =>
        (reply.leaderboardProfiles ?? []).Zip(reply.leaderboardPoints ?? [], (profile, points) => ((Profile?)profile, points));
}
