using System.Text.Json;

namespace Starveil.Backend.Everybody;

/// <summary>
/// Stores the usage records that the game collects, for the operator. The request always succeeds, because the game would otherwise send the same
/// records forever.
/// </summary>
internal static class TrackingRequests
{
    /// <summary>Twice as many as the game sends at once. Each record costs the database as much as a whole request.</summary>
    private const int MostEntries = 1000;

    private const int LongestBatch = 4 * 1024 * 1024;

    public static void MapTracking(this IEndpointRouteBuilder api) => api.MapPost("players/self/game-tracking", async (
        HttpRequest request, Caller caller, Database database, ILogger<Batch> log) =>
    {
        if (await Read(request) is not { } batch)
        {
            log.LogWarning("Trackings of {Player} make no sense and are dropped", caller.Id);
            return;
        }
        await database.Change(async work =>
        {
            foreach (var entry in batch.trackings!.OfType<Entry>().Take(MostEntries))
                await work.AddTracking(caller.Id, entry.timestamp.UtcTicks, entry.build ?? "", entry.type, MessageJson.ToJson(entry.parameters));
        });
    }).WithMetadata(new BodyLimit(null));

    private static async Task<Batch?> Read(HttpRequest request)
    {
        using var body = new MemoryStream();
        var buffer = new byte[16 * 1024];
        while (await request.Body.ReadAsync(buffer) is > 0 and var length)
            if (body.Length < LongestBatch) body.Write(buffer, 0, length);
        try
        {
            var batch = body.Length < LongestBatch
                ? JsonSerializer.Deserialize<Batch>(body.GetBuffer().AsSpan(0, (int)body.Length), MessageJson.Reading)
                : null;
            return batch is { trackings: not null } ? batch : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    internal sealed class Batch
    {
        public List<Entry>? trackings { get; set; }
    }

    internal sealed class Entry
    {
        public DateTimeOffset timestamp { get; set; }
        public string? build { get; set; }
        public long type { get; set; }
        public Dictionary<string, string>? parameters { get; set; }
    }
}
