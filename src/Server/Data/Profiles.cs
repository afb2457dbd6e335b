namespace Starveil.Backend.Data;

/// <summary>What players see of each other. Profiles have a column of their own, so that lists don't have to read whole documents.</summary>
internal static class Profiles
{
    /// <summary>Returns the profiles of these players in the same order. Unknown ids are left out.</summary>
    public static async Task<List<Profile>> GetProfiles(this Work work, IReadOnlyCollection<string> ids)
    {
        var rows = await work.ListAmong<Row>($"{Select} WHERE players.id IN ({Work.AMONG})", ids);
        var found = rows.ToDictionary(row => row.Id);
        return [.. ids.Distinct().Where(found.ContainsKey).Select(id => found[id].ToProfile())];
    }

    /// <summary>Returns the profiles that match a query. Banned players are left out.</summary>
    /// <param name="which">The rest of the query after the first condition, such as "AND level > @level ORDER BY wealth DESC LIMIT 100".</param>
    public static async Task<List<Profile>> ListProfiles(this Work work, string which, object? values = null) =>
        (await work.List<Row>($"{Select} WHERE players.banned = 0 {which}", values)).ConvertAll(row => row.ToProfile());

    private const string Select = """
        SELECT players.id, players.profile, teams.id AS TeamId, teams.name AS TeamName,
          players.likes + (SELECT COUNT(*) FROM waiting WHERE waiting.player = players.id AND waiting.what = 'Like') AS Likes
        FROM players LEFT JOIN members ON members.player = players.id LEFT JOIN teams ON teams.id = members.team
        """;

    private sealed class Row
    {
        public string Id { get; init; } = "";
        public string Profile { get; init; } = "";
        public long Likes { get; init; }
        public string? TeamId { get; init; }
        public string? TeamName { get; init; }

        public Profile ToProfile()
        {
            var profile = MessageJson.FromJson<Profile>(Profile);
            (profile.teamId, profile.teamName) = (TeamId, TeamName);
            profile.stats?.m_SocialPoints = (int)Likes;
            return profile;
        }
    }
}
