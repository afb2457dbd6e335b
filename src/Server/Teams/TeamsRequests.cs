/*
 * Maps the HTTP routes for teams and carries them out. Routes that alter something run inside
 * players.Change, which hands them a PlayerChange for the caller, while routes that only look run
 * inside database.Read with a Work. Refusals are thrown as a Refusal with a status code, so the
 * checks stand before the writes they guard wherever possible. Lists are made in two steps:
 * queries collect ids in their final order, then GetPage loads the teams of one page. What
 * townspeople do in response is left to Neighbours, which schedules it for later.
 */
using Starveil.Backend.Events;
using static Starveil.Net.TeamApi;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Backend.Teams;

/// <summary>Requests to find, found, edit, join and leave a team.</summary>
internal static class TeamsRequests
{
    /// <summary>
    /// LongestWords is compared with string.Length, so it counts UTF-16 units: a message of 200
    /// still passes, one of 201 doesn't.
    /// </summary>
    private const int PageSize = 20, Places = 100, LinesOfChat = 50, LongestWords = 200;

    /// <summary>How many teams a list or a search has at most, on all pages together.</summary>
    private const int MostListed = 200;

    public static void MapTeams(this IEndpointRouteBuilder api)
    {
        api.MapPost("teams", (CreateTeamRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Found(change, request)));
        api.MapPut("teams", (UpdateTeamRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Edit(change, request)));
        api.MapGet("teams", async (bool? detailed, Caller caller, Database database, TownTalk talk) =>
        {
            // Finding the team is a read of its own, because Describe may have to bring the chat
            // up to date before it opens the read that returns the team. A caller without a team
            // gets 403, not an empty reply.
            var id = await database.Read(work => work.FindTeamOf(caller.Id)) ?? throw new Refusal(StatusCodes.Status403Forbidden);
            return await Describe(id, detailed, caller, database, talk);
        });
        api.MapGet("teams/{id}", (string id, bool? detailed, Caller caller, Database database, TownTalk talk) =>
            Describe(id, detailed, caller, database, talk));
        // The fixed word wins over the {id} of the route above, so this path doesn't look for a
        // team with the id "search". The same holds for "list".
        api.MapGet("teams/search", (string name, int? page, Database database) => database.Read(work => Search(work, name, page ?? 1)));
        api.MapGet("teams/list", (int level, string? location, int? page, Database database) =>
            database.Read(work => List(work, level, location ?? "", page ?? 1)));
        api.MapPost("teams/{id}/join", (string id, JoinTeamRequest request, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Join(change, id, request.msg)));
        api.MapPost("teams/current/leave", (Caller caller, PlayerStore players) => players.Change(caller.Id, async change =>
        {
            var team = await TeamChange.BeginOwn(change);
            // This runs before Remove, while the player still belongs to the team.
            await EventEnds.LeaveTeam(change, change.Now);
            await team.Remove(caller.Id, "TID_MEMBER_LEAVE", Change.MEMBER_LEAVE);
        }));
        api.MapGet("leaderboards/teams", (string? country, Database database) => database.Read(work => ListRichest(work, country)));
    }

    /// <summary>
    /// Expects records that are already cut to one page, and a total over all pages. The page
    /// number is passed on as it was asked for, even where Before has clamped it: page 0 shows the
    /// first records but is still reported as 0.
    /// </summary>
    public static SVPaginatedPayload<T> Page<T>(List<T> records, int page, long total) => new() { records = records, page = page, total = total };

    /// <summary>How many records come before a page, counted from 1.</summary>
    public static int Before(int page) => (Math.Clamp(page, 1, 10_000) - 1) * PageSize;

    /// <summary>Returns the requests to join a team. Only its leaders may see them.</summary>
    public static async Task<SVPaginatedPayload<TeamRequest>> ListJoinRequests(Work work, string team, int page)
    {
        // The role of the caller isn't checked here, so whoever calls this must do it first, as
        // Describe does.
        var requests = await work.GetTeamRequests(team, Before(page), PageSize);
        // Profiles are fetched together and matched by id. A request whose player has no profile
        // among them stays in the list with a null profile.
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

    /// <summary>
    /// Checks the player and the request, takes the price, then stores the team and its leader.
    /// Being too poor gives 403, while a low level, a bad name or an existing team gives 400.
    /// </summary>
    private static async Task<Team> Found(PlayerChange change, CreateTeamRequest request)
    {
        change.RefuseBanned();
        var player = change.Document;
        // The lookup in the database comes last, so it is only made if the cheaper tests have
        // passed.
        if (player.m_Level < Global.TEAM_UNLOCK_LEVEL || request.name is not { } name || !TeamWords.IsName(name)
            || await change.Work.FindTeamOf(player.id) != null) throw new Refusal(StatusCodes.Status400BadRequest);
        Check(request.description, request.requiredLevel, request.type);
        if (player.GetCurrentSoftCurrency() < Global.TEAM_CREATION_PRICE) throw new Refusal(StatusCodes.Status403Forbidden);

        // The price is paid by adding a negative amount, which is why the balance is compared with
        // it just before.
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
        if (!await TeamChange.AddMember(change, id, player.id, Role.LEADER)) throw new Refusal(StatusCodes.Status400BadRequest);
        // The first townsperson may come after 5 to 60 minutes, and each visit schedules the next
        // until the team is big enough.
        await Neighbours.ScheduleNewMembers(change);
        // Loaded again, because the object given to AddTeam was built without members, and the
        // reply should include the leader.
        return (await change.Work.FindTeam(id))!;
    }

    private static async Task<Team> Edit(PlayerChange change, UpdateTeamRequest request)
    {
        var team = await TeamChange.BeginOwn(change);
        // Relies on the roles being ordered by rank, with MEMBER below SUB_LEADER, so leaders and
        // subleaders pass.
        if (team.PlayerRole < Role.SUB_LEADER) throw new Refusal(StatusCodes.Status403Forbidden);
        Check(request.description, request.requiredLevel, request.teamType);
        (team.Team.description, team.Team.logoId) = (request.description, request.logoId);
        (team.Team.type, team.Team.requiredLevel) = (request.teamType, request.requiredLevel);
        await change.Work.UpdateTeam(team.Team);
        team.SignalChange(Change.TEAM_CHANGE);
        // Nobody needs permission to enter an open team, so waiting requests lose their purpose.
        // They are dropped, not granted: those who asked must join again. This happens at each
        // edit that leaves the team open, even if it was open before.
        if (request.teamType == Global.TEAM_TYPE.OPEN)
        {
            await change.Work.RemoveTeamRequestsTo(team.Team.id);
            team.SignalChange(Change.MEMBER_REQUEST);
        }
        return team.Team;
    }

    /// <summary>
    /// Holds the rules that founding and editing share. A required level of 0 is allowed, and
    /// IsDefined turns away numbers that name no team type, which an enum variable can otherwise
    /// hold.
    /// </summary>
    private static void Check(string? description, int requiredLevel, Global.TEAM_TYPE type)
    {
        if (description == null || !TeamWords.IsDescription(description) || requiredLevel < 0 || !Enum.IsDefined(type))
            throw new Refusal(StatusCodes.Status400BadRequest);
    }

    private static async Task<object> Describe(string id, bool? detailed, Caller caller, Database database, TownTalk talk)
    {
        // Must come before the read, so that the chat lines read below include what CatchUp adds.
        // Without details no chat is returned, and the step is skipped.
        if (detailed == true) await talk.CatchUp(id);
        return await database.Read(work => Describe(work, id, caller.Id, detailed == true));
    }

    /// <summary>Returns a team, with its members if details are wanted. Members also get the chat, and leaders the requests to join.</summary>
    private static async Task<object> Describe(Work work, string id, string player, bool isDetailed)
    {
        var team = await work.FindTeam(id) ?? throw new Refusal(StatusCodes.Status404NotFound);
        if (!isDetailed) return team;
        // Null for somebody outside the team. Comparing null with MEMBER gives false, so an
        // outsider gets neither the chat nor the requests, and a plain member gets only the chat.
        var role = team.members.GetValueOrDefault(player)?.role;
        return new DetailedTeamResponse
        {
            team = team,
            members = await work.GetProfiles(team.members.Keys),
            chat = role == null ? null : await work.GetLines(id, 0, LinesOfChat),
            teamRequests = role > Role.MEMBER ? await ListJoinRequests(work, id, 1) : null,
        };
    }

    /// <summary>
    /// At most 200 ids come back, so the total never exceeds 200 and the last page that can hold
    /// anything is page 10.
    /// </summary>
    private static async Task<SVPaginatedPayload<Team>> Search(Work work, string name, int page) =>
        await GetPage(work, await work.FindTeamsByName(name.ToLowerInvariant(), MostListed), page);

    /// <summary>Returns the richest teams. Teams of the town only fill the places that others leave free.</summary>
    private static async Task<List<Team>> ListRichest(Work work, string? country)
    {
        // Without a country the list covers the whole world. If 70 teams are found, up to 30 of
        // the town are added, and then all are sorted together, so a team of the town can still
        // rank above one that players founded. At equal wealth the founded team stays ahead, as
        // the sort is stable.
        var founded = await work.GetTeams(await work.ListRichestTeams(country, Places));
        if (founded.Count == Places) return founded;
        var town = await GetTownTeams(work, team => country == null || team.Country == country);
        return [.. founded.Concat(town.Take(Places - founded.Count)).OrderByDescending(team => team.wealth)];
    }

    /// <summary>
    /// Returns teams with room for a player of this level: first those of the player's country, then those from countries with the same language,
    /// then all others, and last those of the town, in the same order. The richest teams come first among equals.
    /// </summary>
    private static async Task<SVPaginatedPayload<Team>> List(Work work, int level, string country, int page)
    {
        var language = TownContent.GetLanguage(country);
        // Kin are countries that have a team of the town with this language. They come from the
        // teams, not from the language table, so a country without such a team counts among the
        // others.
        var kin = TownContent.Teams.FindAll(team => team.Language == language && team.Country != country).Select(team => team.Country).ToHashSet();
        List<string> found = [];
        // The three searches can't overlap: own country, kin, then everything outside both. Each
        // asks only for what is still missing, so after 150 teams from the first, the second may
        // return 50.
        foreach (var (countries, areIn) in new (string[], bool)[] { ([country], true), ([.. kin], true), ([country, .. kin], false) })
            if (found.Count < MostListed) found.AddRange(await work.ListOpenTeams(level, countries, areIn, MostListed - found.Count));
        if (found.Count < MostListed)
        {
            var town = (await GetTownTeams(work, _ => true)).Where(team => !team.full && team.requiredLevel <= level);
            // GetTownTeams has sorted by wealth already, and OrderBy is stable, so the richest
            // stay first within each of the three groups.
            found.AddRange(town.OrderBy(team => team.location == country ? 0 : kin.Contains(team.location) ? 1 : 2).Select(team => team.id));
        }
        return await GetPage(work, found, page);
    }

    /// <summary>Returns teams of the town, the richest first.</summary>
    private static async Task<IEnumerable<Team>> GetTownTeams(Work work, Predicate<TownTeam> which) =>
        (await work.GetTeams(TownContent.Teams.FindAll(which).ConvertAll(team => team.Id))).OrderByDescending(team => team.wealth);

    /// <summary>
    /// Cuts the page out of the ids before loading, so only its teams are read. With 45 ids, page 3
    /// skips 40 and loads 5, and page 4 is empty; the total is 45 on both.
    /// </summary>
    private static async Task<SVPaginatedPayload<Team>> GetPage(Work work, List<string> found, int page) =>
        Page(await work.GetTeams([.. found.Skip(Before(page)).Take(PageSize)]), page, found.Count);

    /// <summary>Joins a team. If the team is closed, only sends it a request, and returns null.</summary>
    private static async Task<Team?> Join(PlayerChange change, string id, string? words)
    {
        change.RefuseBanned();
        var player = change.Document;
        if (await change.Work.FindTeamOf(player.id) != null) throw new Refusal(StatusCodes.Status403Forbidden);
        var team = await TeamChange.Begin(change, id);
        // The unlock level is the lowest bound: a team that requires level 0 still refuses players
        // below it. Missing words are fine, since the pattern only matches text.
        if (team.Team.full || player.m_Level < Math.Max(team.Team.requiredLevel, Global.TEAM_UNLOCK_LEVEL) || words is { Length: > LongestWords })
            throw new Refusal(StatusCodes.Status400BadRequest);
        // An open team is entered at once, and the words are not used.
        if (team.Team.type == Global.TEAM_TYPE.OPEN)
            return await team.Enter(player.id) ? team.Team : throw new Refusal(StatusCodes.Status403Forbidden);

        var request = new TeamRequestRow { Id = Ids.New(), Team = id, Player = player.id, At = change.Now.ToUnixTimeMilliseconds(), Words = words };
        if (!await change.Work.AddTeamRequest(request)) throw new Refusal(StatusCodes.Status400BadRequest);
        team.SignalChange(Change.MEMBER_REQUEST);
        // Teams of the town have ids of the same kind as townspeople, so this test recognises
        // them. The request's id goes along, so that LetIn can drop the admission if the request
        // is gone by then.
        if (Townsperson.Is(id)) await Neighbours.ScheduleAdmission(change, id, request.Id);
        return null;
    }
}
