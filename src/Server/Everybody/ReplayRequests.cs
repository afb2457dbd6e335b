using Starveil.Simulation;

namespace Starveil.Backend.Everybody;

/// <summary>Requests to share a replay of a level, and to watch one.</summary>
internal static class ReplayRequests
{
    private const int MostOfAPlayer = 100;

    /// <summary>In characters: about 500 moves. What is stored can be far longer than what was sent.</summary>
    private const int LongestReplay = 50_000;

    public static void MapReplays(this IEndpointRouteBuilder api)
    {
        api.MapPost("players/self/replay", async (Board.ReplayData replay, Caller caller, Database database) =>
        {
            var (id, text, now) = (Ids.New(), MessageJson.ToJson(replay), GameClock.UtcNow.ToUnixTimeMilliseconds());
            if (text.Length > LongestReplay) throw new Refusal(StatusCodes.Status400BadRequest);
            await database.Change(work => work.AddReplay(id, caller.Id, text, now, MostOfAPlayer));
            return id;
        });
        api.MapGet("players/self/replay/{id}", async (string id, Database database) =>
            await database.Read(work => work.FindReplay(id)) is { } replay
                ? MessageJson.FromJson<Board.ReplayData>(replay)
                : throw new Refusal(StatusCodes.Status404NotFound));
    }
}
