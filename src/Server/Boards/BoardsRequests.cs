
namespace Starveil.Backend.Boards;

/// <summary>What players see of each other: profiles, the most popular galleries, and who is the richest.</summary>
internal static class BoardsRequests
{
    private const int MostProfiles = 100, Places = 100, Popular = 30;

    public static void MapBoards(this IEndpointRouteBuilder api)
    {
        api.MapGet("players/{id}/profile", async (string id, Database database) =>
            (await database.Read(work => work.GetProfiles([id]))).FirstOrDefault() ?? throw new Refusal(StatusCodes.Status404NotFound));
        api.MapGet("players/profiles", (string[] userIds, Database database) => database.Read(work => work.GetProfiles([.. userIds.Take(MostProfiles)])));
        api.MapGet("players/populars", ListPopular);
        api.MapGet("players/self/friends/suggested", ListPopular);
        api.MapGet("leaderboards/players", (string? country, Database database) => database.Read(work => work.ListProfiles(
            $"{(country == null ? "" : "AND players.country = @country")} ORDER BY players.wealth DESC, players.level DESC, players.id LIMIT {Places}", new { country })));
    }

    private static Task<List<Profile>> ListPopular(Database database) =>
        database.Read(work => work.ListProfiles($"AND players.open_gallery = 1 ORDER BY players.likes DESC, players.id LIMIT {Popular}"));
}
