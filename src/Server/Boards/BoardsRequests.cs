namespace Starveil.Backend.Boards;

/// <summary>What players see of each other: profiles, the most popular galleries and the richest players.</summary>
internal static class BoardsRequests
{
    private const int MostProfiles = 100, Places = 100, Popular = 30;

    public static void MapBoards(this IEndpointRouteBuilder api)
    {
        api.MapGet("players/{id}/profile", async (string id, Database database) =>
            (await database.Read(work => work.GetProfiles([id]))).FirstOrDefault() ?? throw new Refusal(StatusCodes.Status404NotFound));
        api.MapGet("players/profiles", (string[] userIds, Database database) =>
            database.Read(work => work.GetProfiles([.. userIds.Take(MostProfiles)])));
        api.MapGet("players/populars", ListPopular);
        api.MapGet("players/self/friends/suggested", ListPopular);
        api.MapGet("leaderboards/players", (string? country, Database database) => database.Read(work => ListRichest(work, country)));
    }

    /// <summary>Returns other players with an open gallery, the best liked first, and then townspeople who are different every week.</summary>
    private static Task<List<Profile>> ListPopular(Caller caller, Database database) => database.Read(async work =>
    {
        const string Order = "ORDER BY players.likes DESC, players.id LIMIT @most";
        var players = await work.ListProfiles($"AND {TownTables.PLAYERS_ONLY} AND players.id <> @reader AND players.open_gallery = 1 {Order}",
            new { reader = caller.Id, most = Popular });
        var faces = await work.GetProfiles([.. FacesOfWeek.ForFriendship(caller.Id, GameClock.UtcNow).Select(person => person.Id)]);
        return players.Concat(faces.Where(face => face.HasOpenGallery())).Take(Popular).ToList();
    });

    private static async Task<List<Profile>> ListRichest(Work work, string? country)
    {
        const string Order = "ORDER BY players.wealth DESC, players.level DESC, players.id LIMIT @places";
        var where = country == null ? "" : "AND players.country = @country";
        var players = await work.ListProfiles($"AND {TownTables.PLAYERS_ONLY} {where} {Order}", new { country, places = Places });
        // Townspeople only fill the places that players leave free.
        var town = await work.GetProfiles(await work.ListRichestOfTown(country, Places - players.Count));
        return [.. players.Concat(town).OrderByDescending(profile => profile.colValue).ThenByDescending(profile => profile.level)];
    }
}
