namespace Starveil.Backend.Data;

/// <summary>Requests to join closed teams.</summary>
internal static class TeamRequestsTable
{
    /// <summary>Adds a request; false if the player has already asked this team.</summary>
    public static async Task<bool> AddTeamRequest(this Work work, TeamRequestRow request) => await work.Execute(
        "INSERT INTO team_requests (id, team, player, at, words) VALUES (@Id, @Team, @Player, @At, @Words) ON CONFLICT DO NOTHING", request) == 1;

    public static Task<List<TeamRequestRow>> GetTeamRequests(this Work work, string team, int from, int most) => work.List<TeamRequestRow>(
        "SELECT id, team, player, at, words FROM team_requests WHERE team = @team ORDER BY at, id LIMIT @most OFFSET @from",
        new { team, from, most });

    public static Task<long> CountTeamRequests(this Work work, string team) =>
        work.Find<long>("SELECT COUNT(*) FROM team_requests WHERE team = @team", new { team });

    /// <summary>Returns a request; null if it has already been answered.</summary>
    public static Task<TeamRequestRow?> FindTeamRequest(this Work work, string team, string id) =>
        work.Find<TeamRequestRow>("SELECT id, team, player, at, words FROM team_requests WHERE team = @team AND id = @id", new { team, id });

    public static Task RemoveTeamRequest(this Work work, string id) => work.Execute("DELETE FROM team_requests WHERE id = @id", new { id });

    /// <summary>Withdraws all requests of a player. Returns the teams that had one.</summary>
    public static Task<List<string>> RemoveTeamRequestsOf(this Work work, string player) =>
        work.List<string>("DELETE FROM team_requests WHERE player = @player RETURNING team", new { player });

    /// <summary>Deletes all requests to a team, because an open team needs none.</summary>
    public static Task RemoveTeamRequestsTo(this Work work, string team) =>
        work.Execute("DELETE FROM team_requests WHERE team = @team", new { team });
}

internal sealed class TeamRequestRow
{
    public string Id { get; init; } = "";
    public string Team { get; init; } = "";
    public string Player { get; init; } = "";
    public long At { get; init; }
    public string? Words { get; init; }
}
