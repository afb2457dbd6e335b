using Starveil.Simulation;

namespace Starveil.Backend.Everybody;

/// <summary>Requests to share a replay of a level, and to watch one.</summary>
internal static class ReplayRequests
{
    private const int MostOfAPlayer = 100;

    public static void MapReplays(this IEndpointRouteBuilder api)
    {
        api.MapPost("players/self/replay", async (Board.ReplayData replay, Caller caller, Database database) =>
        {
            var id = Ids.New();
            var now = GameClock.UtcNow.ToUnixTimeMilliseconds();
            await database.Change(work => work.AddReplay(id, caller.Id, MessageJson.ToJson(replay), now, MostOfAPlayer));
            return id;
        });
        api.MapGet("players/self/replay/{id}", async (string id, Database database) =>
            await database.Read(work => work.FindReplay(id)) is { } replay
                ? MessageJson.FromJson<Board.ReplayData>(replay)
                : throw new Refusal(StatusCodes.Status404NotFound));
    }
}
