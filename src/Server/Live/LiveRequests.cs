/*
 * Maps the routes through which a game reads its live documents, and checks ownership before
 * LiveDocuments builds or streams them. A player's id is compared with the caller's, a team's id
 * with the team that the database has for the caller.
 */
namespace Starveil.Backend.Live;

/// <summary>
/// Requests for live documents: as a stream, once, or both at once for clients that poll. Players can only see their own and their team's.
/// </summary>
internal static class LiveRequests
{
    private const string OfPlayer = "notifications/{id}", OfTeam = "teams/{id}/team_events/--notifications--";

    public static void MapLiveDocuments(this IEndpointRouteBuilder api)
    {
        api.MapGet("cloud/listen/" + OfPlayer, async (string id, Caller caller, LiveDocuments documents, CancellationToken gone) =>
        {
            RequireOwn(id, caller.Id);
            // Runs before the stream starts, so an unknown player still gets a 404, and the first
            // document already carries the current build.
            await documents.Welcome(caller);
            return TypedResults.ServerSentEvents(documents.ListenToPlayer(caller, gone));
        });
        api.MapGet("cloud/listen/" + OfTeam, async (string id, Caller caller, LiveDocuments documents, CancellationToken gone) =>
        {
            // Guards only the start: ListenToTeam checks the membership again before each document
            // and ends the stream once the player has left.
            RequireOwn(id, await documents.GetTeamId(caller.Id));
            return TypedResults.ServerSentEvents(documents.ListenToTeam(caller, id, gone));
        });
        api.MapGet("cloud/documents/" + OfPlayer, (string id, Caller caller, LiveDocuments documents) =>
        {
            RequireOwn(id, caller.Id);
            return documents.GetOfPlayer(id);
        });
        api.MapGet("cloud/documents/" + OfTeam, async (string id, Caller caller, LiveDocuments documents) =>
        {
            RequireOwn(id, await documents.GetTeamId(caller.Id));
            return await documents.GetOfTeam(id);
        });
        api.MapGet("notifications/self", async (Caller caller, LiveDocuments documents) =>
        {
            await documents.Welcome(caller);
            // A player without a team gets null as the team's part, not a refusal.
            return new NotificationsResponse
            {
                notification = await documents.GetOfPlayer(caller.Id),
                teamNotification = await documents.GetTeamId(caller.Id) is { } team ? await documents.GetOfTeam(team) : null,
            };
        });
    }

    private static void RequireOwn(string id, string? own)
    {
        // A caller without a team has null here, which equals no id from a route, so they get 403.
        if (id != own) throw new Refusal(StatusCodes.Status403Forbidden);
    }
}
