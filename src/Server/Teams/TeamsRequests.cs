using Starveil.Backend.Events;
using static Starveil.Net.TeamApi;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Backend.Teams;

/// <summary>Requests to find, found, edit, join and leave a team.</summary>
internal static class TeamsRequests
{
    private const int PageSize = 20, Places = 100, LinesOfChat = 50, LongestWords = 200;

    public static void MapTeams(this IEndpointRouteBuilder api)
    {
        api.MapPost("teams", (CreateTeamRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Found(change, request)));
        api.MapPut("teams", (UpdateTeamRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Edit(change, request)));
        api.MapGet("teams", async (bool? detailed, Caller caller, Database database, TownTalk talk) =>
        {
            var id = await database.Read(work => work.FindTeamOf(caller.Id)) ?? throw new Refusal(StatusCodes.Status403Forbidden);
            return await Describe(id, detailed, caller, database, talk);
        });
        api.MapGet("teams/{id}", (string id, bool? detailed, Caller caller, Database database, TownTalk talk) =>
            Describe(id, detailed, caller, database, talk));
        api.MapGet("teams/search", (string name, int? page, Database database) => database.Read(work => Search(work, name, page ?? 1)));
        api.MapGet("teams/list", (int level, string? location, int? page, Database database) =>
            database.Read(work => List(work, level, location ?? "", page ?? 1)));
        api.MapPost("teams/{id}/join", (string id, JoinTeamRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Join(change, id, request.msg)));
        api.MapPost("teams/current/leave", (Caller caller, PlayerStore players) => players.Change(caller.Id, async change =>
        {
            var team = await TeamChange.BeginOwn(change);
            await EventEnds.LeaveTeam(change, change.Now);
            await team.Remove(caller.Id, "TID_MEMBER_LEAVE", Change.MEMBER_LEAVE);
        }));
        api.MapGet("leaderboards/teams", (string? country, Database database) => database.Read(work => ListRichest(work, country)));
    }

    public static SVPaginatedPayload<T> Page<T>(List<T> records, int page, long total) => new() { records = records, page = page, total = total };

    /// <summary>How many records come before a page, counted from 1.</summary>
    public static int Before(int page) => (Math.Clamp(page, 1, 10_000) - 1) * PageSize;

    /// <summary>Returns the requests to join a team. Only its leaders may see them.</summary>
    public static async Task<SVPaginatedPayload<TeamRequest>> ListJoinRequests(Work work, string team, int page)
    {
        var requests = await work.GetTeamRequests(team, Before(page), PageSize);
        var players = (await work.GetProfiles(requests.ConvertAll(request => request.Player))).ToDictionary(profile => profile.uId!);
        return Page(requests.ConvertAll(request => new TeamRequest
        {
            id = request.Id,
            creationTime = DateTimeOffset.FromUnixTimeMilliseconds(request.At),
            teamId = request.Team,
            msg = request.Words,
            profile = players.GetValueOrDefault(request.Player),
        }), page, await work.CountTeamRequests(team));
    }

    private static async Task<Team> Found(PlayerChange change, CreateTeamRequest request)
    {
        change.RefuseBanned();
        var player = change.Document;
        if (player.m_Level < Global.TEAM_UNLOCK_LEVEL || request.name is not { } name || !TeamWords.IsName(name))
            throw new Refusal(StatusCodes.Status400BadRequest);
        Check(request.description, request.requiredLevel, request.type);
        if (player.GetCurrentSoftCurrency() < Global.TEAM_CREATION_PRICE || await change.Work.FindTeamOf(player.id) != null)
            throw new Refusal(StatusCodes.Status403Forbidden);

        change.Rules.AddCurrency(Global.CURRENCY_TYPE.SOFT, -Global.TEAM_CREATION_PRICE);
        var id = Ids.New();
        await change.Work.AddTeam(new()
        {
            id = id,
            creationTime = change.Now,
            name = name,
            description = request.description,
            logoId = request.logoId,
            type = request.type,
            requiredLevel = request.requiredLevel,
            location = player.country ?? "",
        });
        // Add the leader directly: a team that was just founded doesn't announce that somebody has joined.
        if (!await TeamChange.AddMember(change, id, player.id, Role.LEADER)) throw new Refusal(StatusCodes.Status403Forbidden);
        await Neighbours.ScheduleNewMembers(change);
        return (await change.Work.FindTeam(id))!;
    }

    private static async Task<Team> Edit(PlayerChange change, UpdateTeamRequest request)
    {
        var team = await TeamChange.BeginOwn(change);
        if (team.PlayerRole < Role.SUB_LEADER) throw new Refusal(StatusCodes.Status403Forbidden);
        Check(request.description, request.requiredLevel, request.teamType);
        (team.Team.description, team.Team.logoId) = (request.description, request.logoId);
        (team.Team.type, team.Team.requiredLevel) = (request.teamType, request.requiredLevel);
        await change.Work.UpdateTeam(team.Team);
        team.SignalChange(Change.TEAM_CHANGE);
        if (request.teamType == Global.TEAM_TYPE.OPEN)
        {
            await change.Work.RemoveTeamRequestsTo(team.Team.id);
            team.SignalChange(Change.MEMBER_REQUEST);
        }
        return team.Team;
    }

    private static void Check(string? description, int requiredLevel, Global.TEAM_TYPE type)
    {
        if (description == null || !TeamWords.IsDescription(description) || requiredLevel < 0 || !Enum.IsDefined(type))
            throw new Refusal(StatusCodes.Status400BadRequest);
    }

    private static async Task<object> Describe(string id, bool? detailed, Caller caller, Database database, TownTalk talk)
    {
        if (detailed == true) await talk.CatchUp(id);
        return await database.Read(work => Describe(work, id, caller.Id, detailed == true));
    }

    /// <summary>Returns a team, with its members if details are wanted. Members also get the chat, and leaders the requests to join.</summary>
    private static async Task<object> Describe(Work work, string id, string player, bool isDetailed)
    {
        var team = await work.FindTeam(id) ?? throw new Refusal(StatusCodes.Status404NotFound);
        if (!isDetailed) return team;
        var role = team.members.GetValueOrDefault(player)?.role;
        return new DetailedTeamResponse
        {
            team = team,
            members = await work.GetProfiles(team.members.Keys),
            chat = role == null ? null : await work.GetLines(id, 0, LinesOfChat),
            teamRequests = role > Role.MEMBER ? await ListJoinRequests(work, id, 1) : null,
        };
    }

    private static async Task<SVPaginatedPayload<Team>> Search(Work work, string name, int page)
    {
        // No name contains the wildcards of the database, so a search for them finds nothing.
        if (!TeamWords.HasLettersOfNames(name)) return Page<Team>([], page, 0);
        var values = new { name = $"{name.ToLowerInvariant()}%", before = Before(page) };
        var teams = await work.ListTeams($"WHERE name_lower LIKE @name ORDER BY wealth DESC, id LIMIT {PageSize} OFFSET @before", values);
        return Page(teams, page, await work.CountTeams("name_lower LIKE @name", values));
    }

    /// <summary>Returns the richest teams. Teams of the town only fill the places that others leave free.</summary>
    private static async Task<List<Team>> ListRichest(Work work, string? country)
    {
        var where = country == null ? "" : "AND country = @country";
        const string Order = "ORDER BY wealth DESC, id LIMIT @places";
        var founded = await work.ListTeams($"WHERE {TownTables.FOUNDED_ONLY} {where} {Order}", new { country, places = Places });
        var town = await work.ListTeams($"WHERE {TownTables.OF_TOWN_ONLY} {where} {Order}", new { country, places = Places - founded.Count });
        return [.. founded.Concat(town).OrderByDescending(team => team.wealth)];
    }

    /// <summary>
    /// Returns teams with room for a player of this level: first those of the player's country, then all others, and last those of the town. In each
    /// part, teams from the player's country come first, then those from countries with the same language, then the rest. The richest teams come
    /// first among equals.
    /// </summary>
    private static async Task<SVPaginatedPayload<Team>> List(Work work, int level, string country, int page)
    {
        const string Players = $"SELECT COUNT(*) FROM members WHERE team = teams.id AND player NOT LIKE '{Townsperson.PREFIX}%'";
        const string Fits = $"required_level <= @level AND ({Players}) < @most";
        const string Order = "CASE WHEN country = @country THEN 0 WHEN @kin LIKE '%' || country || '%' THEN 1 ELSE 2 END, wealth DESC, id";
        var (before, total, teams) = ((long)Before(page), 0L, new List<Team>());
        var language = TownContent.GetLanguage(country);
        var kin = string.Join(' ', TownContent.Teams.FindAll(team => team.Language == language).Select(team => team.Country));
        var values = new { level, country, kin, most = Global.TEAM_MAX_MEMBERS };
        const string Founded = TownTables.FOUNDED_ONLY;
        string[] parts = [$"{Founded} AND country = @country", $"{Founded} AND country <> @country", TownTables.OF_TOWN_ONLY];
        foreach (var which in parts)
        {
            var count = await work.CountTeams($"{which} AND {Fits}", values);
            if (before < total + count && teams.Count < PageSize)
                teams.AddRange(await work.ListTeams(
                    $"WHERE {which} AND {Fits} ORDER BY {Order} LIMIT {PageSize - teams.Count} OFFSET {Math.Max(0, before - total)}", values));
            total += count;
        }
        return Page(teams, page, total);
    }

    /// <summary>Joins a team. If the team is closed, only sends it a request, and returns null.</summary>
    private static async Task<Team?> Join(PlayerChange change, string id, string? words)
    {
        change.RefuseBanned();
        var player = change.Document;
        if (await change.Work.FindTeamOf(player.id) != null) throw new Refusal(StatusCodes.Status403Forbidden);
        var team = await TeamChange.Begin(change, id);
        if (team.Team.full || player.m_Level < Math.Max(team.Team.requiredLevel, Global.TEAM_UNLOCK_LEVEL) || words is { Length: > LongestWords })
            throw new Refusal(StatusCodes.Status400BadRequest);
        if (team.Team.type == Global.TEAM_TYPE.OPEN)
            return await team.Enter(player.id) ? team.Team : throw new Refusal(StatusCodes.Status403Forbidden);

        var request = new TeamRequestRow { Id = Ids.New(), Team = id, Player = player.id, At = change.Now.ToUnixTimeMilliseconds(), Words = words };
        if (!await change.Work.AddTeamRequest(request)) throw new Refusal(StatusCodes.Status400BadRequest);
        team.SignalChange(Change.MEMBER_REQUEST);
        if (Townsperson.Is(id)) await Neighbours.ScheduleAdmission(change, id, request.Id);
        return null;
    }
}
