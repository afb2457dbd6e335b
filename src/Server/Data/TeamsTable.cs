using static Starveil.Net.TeamApi;

namespace Starveil.Backend.Data;

/// <summary>The teams with their members.</summary>
internal static class TeamsTable
{
    private const string
        Select = "SELECT id, created, name, description, logo, type, required_level AS RequiredLevel, country, wealth, taken FROM teams",
        FoundedOnly = $"id NOT LIKE '{Townsperson.PREFIX}%'",
        LastLetter = "\U0010FFFF";

    /// <summary>
    /// Advances the team's timestamp, which always grows, and locks the team until the transaction ends. Null if there is no such team.
    /// </summary>
    public static Task<long?> LockTeam(this Work work, string team, long now) => work.Find<long?>(
        "UPDATE teams SET moved = CASE WHEN moved >= @now THEN moved + 1 ELSE @now END WHERE id = @team RETURNING moved", new { team, now });

    public static Task<string?> FindTeamOf(this Work work, string player) =>
        work.Find<string>("SELECT team FROM members WHERE player = @player", new { player });

    /// <summary>Returns the id and name of the player's team; nulls if the player has none.</summary>
    public static Task<(string? Id, string? Name)> FindTeamName(this Work work, string player) => work.Find<(string?, string?)>(
        "SELECT teams.id, teams.name FROM members JOIN teams ON teams.id = members.team WHERE members.player = @player", new { player });

    public static async Task<Team?> FindTeam(this Work work, string id)
    {
        if (await work.Find<TeamRow>($"{Select} WHERE id = @id", new { id }) is not { } team) return null;
        var members = await work.List<MemberRow>(
            """
            SELECT members.player, team, role, joined, helps, helped, players.seen, players.last_level AS LastLevel
            FROM members JOIN players ON players.id = members.player WHERE team = @id ORDER BY joined, members.player
            """,
            new { id });
        return team.ToTeam(members);
    }

    /// <summary>
    /// Returns these teams in the same order, without the times at which members last played: reading those would take thousands of rows.
    /// </summary>
    public static async Task<List<Team>> GetTeams(this Work work, IReadOnlyCollection<string> ids)
    {
        var teams = (await work.ListAmong<TeamRow>($"{Select} WHERE id IN ({Work.AMONG})", ids)).ToDictionary(team => team.Id);
        var members = (await work.ListAmong<MemberRow>(
            $"SELECT player, team, role, joined, helps, helped FROM members WHERE team IN ({Work.AMONG}) ORDER BY joined, player", ids))
            .ToLookup(member => member.Team);
        return [.. ids.Where(teams.ContainsKey).Select(id => teams[id].ToTeam(members[id]))];
    }

    /// <summary>Returns the ids of the richest teams that players have founded.</summary>
    /// <param name="country">Only teams from this country; all teams if null.</param>
    public static Task<List<string>> ListRichestTeams(this Work work, string? country, int most) => work.List<string>(
        $"SELECT id FROM teams WHERE {FoundedOnly} {(country == null ? "" : "AND country = @country")} ORDER BY wealth DESC, id LIMIT @most",
        new { country, most });

    /// <summary>Returns the ids of teams that players have founded and that have room for a player of this level, the richest first.</summary>
    /// <param name="areIn">Whether the teams must be from one of the countries, or from none of them.</param>
    public static Task<List<string>> ListOpenTeams(this Work work, int level, IReadOnlyCollection<string> countries, bool areIn, int most) =>
        work.ListAmong<string>(
            $"""
            SELECT id FROM teams WHERE {FoundedOnly} AND country {(areIn ? "IN" : "NOT IN")} ({Work.AMONG})
              AND required_level <= @level AND taken < {Global.TEAM_MAX_MEMBERS} ORDER BY wealth DESC, id LIMIT @most
            """,
            countries, new { level, most });

    /// <summary>Returns the ids of teams whose names start like this, the richest first.</summary>
    public static Task<List<string>> FindTeamsByName(this Work work, string start, int most) => work.List<string>(
        """
        SELECT id FROM teams WHERE name_lower COLLATE "binary" >= @start AND name_lower COLLATE "binary" < @end ORDER BY wealth DESC, id LIMIT @most
        """,
        new { start, end = start + LastLetter, most });

    public static Task AddTeam(this Work work, Team team) => work.Execute(
        """
        INSERT INTO teams (id, created, name, name_lower, description, logo, type, required_level, country, wealth, moved)
        VALUES (@Id, @Created, @Name, @NameLower, @Description, @Logo, @Type, @RequiredLevel, @Country, 0, @Created)
        """,
        new TeamRow(team));

    public static Task UpdateTeam(this Work work, Team team) => work.Execute(
        "UPDATE teams SET description = @Description, logo = @Logo, type = @Type, required_level = @RequiredLevel WHERE id = @Id", new TeamRow(team));

    /// <summary>Deletes a team with its members, chat and requests to join.</summary>
    public static async Task DeleteTeam(this Work work, string team)
    {
        foreach (var table in new[] { "lines", "team_requests", "members" })
            await work.Execute($"DELETE FROM {table} WHERE team = @team", new { team });
        await work.Execute("DELETE FROM teams WHERE id = @team", new { team });
    }

    /// <summary>
    /// Adds a member, and withdraws their requests to join any team. Returns the teams that they had asked; null if the player is already in a team.
    /// </summary>
    public static async Task<List<string>?> AddMember(this Work work, string team, string player, Global.TEAM_ROLE role, long now)
    {
        if (await work.Execute("INSERT INTO members (player, team, role, joined) VALUES (@player, @team, @role, @now) ON CONFLICT DO NOTHING",
                new { player, team, role = (long)role, now }) == 0) return null;
        await work.CountMembers(team);
        return await work.RemoveTeamRequestsOf(player);
    }

    public static Task SetRole(this Work work, string player, Global.TEAM_ROLE role) =>
        work.Execute("UPDATE members SET role = @role WHERE player = @player", new { player, role = (long)role });

    public static Task CountHelp(this Work work, string player, long now) =>
        work.Execute("UPDATE members SET helps = helps + 1, helped = @now WHERE player = @player", new { player, now });

    public static async Task RemoveMember(this Work work, string team, string player)
    {
        await work.Execute("DELETE FROM members WHERE player = @player AND team = @team", new { player, team });
        await work.CountMembers(team);
    }

    /// <summary>Applies a change of a player's wealth to the wealth of their team.</summary>
    public static Task MoveWealthOfTeam(this Work work, string player, long difference) =>
        work.Execute("UPDATE teams SET wealth = wealth + @difference WHERE id = (SELECT team FROM members WHERE player = @player)",
            new { player, difference });

    /// <summary>Counts again how rich the members of a team are, and how many of them are players.</summary>
    public static Task CountMembers(this Work work, string team) => work.Execute(
        $"""
        UPDATE teams SET (wealth, taken) = (
          SELECT COALESCE(SUM(players.wealth), 0), COUNT(CASE WHEN members.player NOT LIKE '{Townsperson.PREFIX}%' THEN 1 END)
          FROM members JOIN players ON players.id = members.player WHERE members.team = @team)
        WHERE id = @team
        """,
        new { team });

    private sealed class TeamRow
    {
        public TeamRow() { }

        public TeamRow(Team team)
        {
            (Id, Created, Name, NameLower) = (team.id, team.creationTime.ToUnixTimeMilliseconds(), team.name, team.name.ToLowerInvariant());
            (Description, Logo, Type, RequiredLevel, Country) = (team.description, team.logoId, (long)team.type, team.requiredLevel, team.location);
        }

        public string Id { get; init; } = "";
        public long Created { get; init; }
        public string Name { get; init; } = "";
        public string NameLower { get; init; } = "";
        public string Description { get; init; } = "";
        public long Logo { get; init; }
        public long Type { get; init; }
        public long RequiredLevel { get; init; }
        public string Country { get; init; } = "";
        public long Wealth { get; init; }

        /// <summary>How many members are players.</summary>
        public long Taken { get; init; }

        public Team ToTeam(IEnumerable<MemberRow> members) => new()
        {
            id = Id,
            creationTime = DateTimeOffset.FromUnixTimeMilliseconds(Created),
            name = Name,
            nameLower = Name.ToLowerInvariant(),
            description = Description,
            logoId = (int)Logo,
            type = (Global.TEAM_TYPE)Type,
            requiredLevel = (int)RequiredLevel,
            location = Country,
            wealth = (int)Math.Min(Wealth, int.MaxValue),
            wealthUpdateTime = GameClock.UtcNow,
            full = Taken >= Global.TEAM_MAX_MEMBERS,
            members = members.ToDictionary(member => member.Player, member => member.ToMember()),
        };
    }

    private sealed class MemberRow
    {
        public string Player { get; init; } = "";
        public string Team { get; init; } = "";
        public long Role { get; init; }
        public long Joined { get; init; }
        public long Helps { get; init; }
        public long Helped { get; init; }
        public long Seen { get; init; }
        public long LastLevel { get; init; }

        public TeamMember ToMember() => new()
        {
            role = (Global.TEAM_ROLE)Role,
            joinTime = DateTimeOffset.FromUnixTimeMilliseconds(Joined),
            helps = (int)Helps,
            lastLoginTime = DateTimeOffset.FromUnixTimeMilliseconds(Seen),
            lastLevelTime = DateTimeOffset.FromUnixTimeMilliseconds(LastLevel),
            lastDonationTime = DateTimeOffset.FromUnixTimeMilliseconds(Helped),
        };
    }
}
