using Starveil.Net;

namespace Starveil.Events;

/// <summary>A player's place in the ranking of an event.</summary>
/// <param name="Position">Counted from 1.</param>
internal readonly record struct Standing(int Position, Profile Profile, int Points)
{
    /// <summary>Reads the ranking from a reply. Players without a profile keep their place but get no row.</summary>
    public static List<Standing> Of(PoolLeaderboardResponse reply) =>
    [
        .. from entry in Read(reply).Index()
           where entry.Item.Profile != null
           select new Standing(entry.Index + 1, entry.Item.Profile!, entry.Item.Points),
    ];

    /// <summary>Reads only the members of one team, and numbers them among themselves.</summary>
    public static List<Standing> OfTeam(PoolLeaderboardResponse reply, string? teamId) =>
    [
        .. Read(reply).Where(entry => entry.Profile?.teamId == teamId)
            .Select((entry, index) => new Standing(index + 1, entry.Profile!, entry.Points)),
    ];

    /// <summary>Returns the index of the first player without points; -1 if there is none.</summary>
    public static int FindFirstIdle(List<Standing> standings) => standings.FindIndex(standing => standing.Points == 0);

    private static IEnumerable<(Profile? Profile, int Points)> Read(PoolLeaderboardResponse reply) =>
        (reply.leaderboardProfiles ?? []).Zip(reply.leaderboardPoints ?? [], (profile, points) => ((Profile?)profile, points));
}
