namespace Starveil.Backend.Data;

/// <summary>What players see of each other. The profiles stand ready in a column, so that no document is read for a list.</summary>
internal static class Profiles
{
    /// <summary>Those with these ids, in the same order and without unknown ones.</summary>
    public static async Task<List<Profile>> GetProfiles(this Work work, IReadOnlyCollection<string> ids)
    {
        var rows = await work.ListAmong<Row>($"{Select} WHERE players.id IN ({Work.AMONG})", ids);
        var found = rows.ToDictionary(row => row.Id);
        return [.. ids.Distinct().Where(found.ContainsKey).Select(id => found[id].ToProfile())];
    }

    /// <summary>Those that a board or a list picks. Nobody who is banned is on one.</summary>
    /// <param name="which">
    /// Goes on with conditions of its own, an order and a limit, such as "AND level > @level ORDER BY wealth DESC LIMIT 100".
    /// </param>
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
