using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Backend.Data;

/// <summary>The lines in the chats of the teams.</summary>
internal static class LinesTable
{
    private const int KeptLines = 200;

    /// <summary>Returns the lines of a team that have changed after <paramref name="since"/>, the newest first.</summary>
    /// <param name="types">Only lines of these types; all lines if empty.</param>
    public static async Task<List<TeamEvent>> GetLines(this Work work, string team, long since, int most, params TeamEventType[] types)
    {
        var which = types.Length == 0 ? "" : $"AND type IN ({string.Join(", ", types.Select(type => (int)type))})";
        return (await work.List<string>($"SELECT entry FROM lines WHERE team = @team AND moved > @since {which} ORDER BY moved DESC LIMIT @most",
            new { team, since, most }))
            .ConvertAll(MessageJson.FromJson<TeamEvent>);
    }

    /// <summary>Returns a member's open request of this type; null if there is none.</summary>
    public static async Task<TeamEvent?> FindRequest(this Work work, string team, TeamEventType type, string author) =>
        await work.Find<string>("SELECT entry FROM lines WHERE team = @team AND type = @type AND author = @author",
            new { team, type = (long)type, author }) is { } entry
            ? MessageJson.FromJson<TeamEvent>(entry)
            : null;

    public static async Task AddLine(this Work work, TeamEvent line)
    {
        await work.Execute("INSERT INTO lines (team, id, moved, type, author, entry) VALUES (@teamId, @id, @updateTime, @type, @userId, @entry)",
            new { line.teamId, line.id, line.updateTime, type = (long)line.type, line.userId, entry = MessageJson.ToJson(line) });
        await work.Execute(
            """
            DELETE FROM lines WHERE team = @team AND moved < (
              SELECT MIN(moved) FROM (SELECT moved FROM lines WHERE team = @team ORDER BY moved DESC LIMIT @KeptLines) AS kept)
            """,
            new { team = line.teamId, KeptLines });
    }

    public static Task UpdateLine(this Work work, TeamEvent line) =>
        work.Execute("UPDATE lines SET moved = @updateTime, entry = @entry WHERE team = @teamId AND id = @id",
        new { line.teamId, line.id, line.updateTime, entry = MessageJson.ToJson(line) });

    /// <summary>Deletes a member's requests, because the member has left or asks again.</summary>
    public static Task RemoveRequests(this Work work, string team, string author, params TeamEventType[] types) =>
        work.Execute($"DELETE FROM lines WHERE team = @team AND author = @author AND type IN ({string.Join(", ", types.Select(type => (int)type))})",
            new { team, author });
}
