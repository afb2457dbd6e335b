using Starveil.Backend.Town;

namespace Starveil.Backend.Data;

/// <summary>Queries about townspeople. They are stored like players, and their teams like other teams; their ids have a prefix.</summary>
internal static class TownTables
{
    /// <summary>A condition for lists of players that leaves out townspeople.</summary>
    public const string PLAYERS_ONLY = $"players.id NOT LIKE '{Townsperson.PREFIX}%'";

    private static readonly List<string> People = TownContent.People.ConvertAll(person => person.Id);
    private static readonly List<string> Teams = TownContent.Teams.ConvertAll(team => team.Id);

    /// <summary>Returns when the town began; null if it has not yet.</summary>
    public static async Task<long?> FindTownBeginning(this Work work) =>
        (await work.ListAmong<long?>($"SELECT MIN(joined) FROM members WHERE team IN ({Work.AMONG})", Teams)).Single();

    /// <summary>Lets the town begin now if the clock was wrong when it began. Otherwise, it would stand still for years, or be years ahead.</summary>
    /// <param name="earliest">No right clock has shown an earlier time.</param>
    public static Task CorrectTownBeginning(this Work work, long earliest, long now) => work.ListAmong<string>(
        $"UPDATE members SET joined = @now WHERE team IN ({Work.AMONG}) AND (joined > @now OR joined < @earliest) RETURNING player",
        Teams, new { earliest, now });

    /// <summary>Sets how many lives a townsperson gave to teammates before the town began.</summary>
    public static Task SetHelps(this Work work, string person, int helps) =>
        work.Execute("UPDATE members SET helps = @helps WHERE player = @person", new { person, helps = (long)helps });

    public static Task PutTownsperson(this Work work, PlayerData person, long lastVisit)
    {
        var profile = new Profile(person, isPlayer: false);
        return work.Execute(
            """
            INSERT INTO players (id, seen, document, notes, profile, friend_code, country, level, wealth, likes, open_gallery, last_level)
            VALUES (@id, @lastVisit, '', '', @profile, @id, @country, @level, @wealth, @likes, @openGallery, @lastVisit)
            ON CONFLICT (id) DO UPDATE
              SET seen = @lastVisit, profile = @profile, level = @level, wealth = @wealth, open_gallery = @openGallery, last_level = @lastVisit
            """,
            new
            {
                person.id,
                lastVisit,
                person.country,
                level = (long)person.m_Level,
                wealth = (long)person.m_RealCollectionValue,
                likes = (long)person.m_Stats.m_SocialPoints,
                profile = MessageJson.ToJson(profile),
                openGallery = profile.HasOpenGallery() ? 1L : 0L,
            });
    }

    /// <summary>Takes what players have left for townspeople. Likes are counted; everything else is dropped.</summary>
    public static async Task TakeUpForTown(this Work work)
    {
        var left = await work.ListAmong<(string Player, string What)>(
            $"DELETE FROM waiting WHERE player IN ({Work.AMONG}) RETURNING player, what", People);
        var liked = left.Where(row => row.What == nameof(Happening.Like)).CountBy(row => row.Player);
        foreach (var likes in liked.OrderBy(likes => likes.Key, StringComparer.Ordinal))
            await work.Execute("UPDATE players SET likes = likes + @count WHERE id = @player", new { player = likes.Key, count = (long)likes.Value });
    }

    /// <summary>Returns the ids of the richest townspeople.</summary>
    /// <param name="country">Only those from this country; all if null.</param>
    public static Task<List<string>> ListRichestOfTown(this Work work, string? country, int most) => work.ListAmong<string>(
        $"""
        SELECT id FROM players WHERE id IN ({Work.AMONG}) {(country == null ? "" : "AND country = @country")}
        ORDER BY wealth DESC, level DESC, id LIMIT @most
        """,
        People, new { country, most });

    /// <summary>Returns the townspeople who could be in a team but are not.</summary>
    public static Task<List<string>> ListLoners(this Work work) => work.ListAmong<string>(
        $"""
        SELECT id FROM players WHERE id IN ({Work.AMONG}) AND level >= @level AND NOT EXISTS (SELECT 1 FROM members WHERE player = players.id)
        ORDER BY id
        """,
        People, new { level = (long)Global.TEAM_UNLOCK_LEVEL });

    /// <summary>
    /// Returns when a townsperson last said something in a team's chat. If none ever has, it is the time of the oldest line, but null for teams of
    /// the town: their chat starts with the days before the first player came.
    /// </summary>
    public static Task<long?> FindLastTalk(this Work work, string team) => work.Find<long?>(
        $"""
        SELECT COALESCE(
          MAX(CASE WHEN id LIKE '{Townsperson.PREFIX}%' THEN moved END), MIN(CASE WHEN team NOT LIKE '{Townsperson.PREFIX}%' THEN moved END))
        FROM lines WHERE team = @team
        """,
        new { team });

    public static async Task<bool> HasLine(this Work work, string team, string id) =>
        await work.Find<string>("SELECT id FROM lines WHERE team = @team AND id = @id", new { team, id }) != null;
}
