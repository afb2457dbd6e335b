using System.Text;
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

    /// <summary>In characters. Receipts of stores are the longest parameters.</summary>
    private const int LongestParameter = 4000;

    /// <summary>What a player can store within a day: about 1,200 records. A player who wins a hundred levels sends 300.</summary>
    private const int BytesADay = 250_000;

    /// <summary>What a row takes on the disk besides its texts.</summary>
    private const int BytesOfRow = 150;

    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    public static void MapTracking(this IEndpointRouteBuilder api) => api.MapPost("players/self/game-tracking", async (
        HttpRequest request, Caller caller, Database database, ILogger<Batch> log) =>
    {
        if (await Read(request) is not { } batch)
        {
            log.LogWarning("Dropped invalid tracking records of {Player}", caller.Id);
            return;
        }
        var now = GameClock.UtcNow;
        // Records are deleted by their age, so those from the future would stay forever.
        var records = batch.trackings!.OfType<Entry>().Where(entry => entry.timestamp < now + Day).Take(MostEntries)
            .Select(entry => (Entry: entry, Build: Cut(entry.build ?? ""), Parameters: MessageJson.ToJson(Cut(entry.parameters)))).ToList();
        await database.Change(async work =>
        {
            var (sent, dayAgo) = (records.Sum(SizeOf), (now - Day).ToUnixTimeMilliseconds());
            var left = BytesADay - await work.CountTracked(caller.Id, sent, now.ToUnixTimeMilliseconds(), dayAgo);
            foreach (var record in records)
            {
                if ((left -= SizeOf(record)) < 0) break;
                await work.AddTracking(caller.Id, record.Entry.timestamp.UtcTicks, record.Build, record.Entry.type, record.Parameters);
            }
        });
    }).WithMetadata(new BodyLimit(null)).RequireRateLimiting(Limits.RECORDS);

    private static long SizeOf((Entry Entry, string Build, string Parameters) record) =>
        BytesOfRow + Encoding.UTF8.GetByteCount(record.Build) + Encoding.UTF8.GetByteCount(record.Parameters);

    private static Dictionary<string, string>? Cut(Dictionary<string, string>? parameters) =>
        parameters?.ToDictionary(parameter => parameter.Key, parameter => Cut(parameter.Value));

    /// <summary>Shortens a text that is too long. JSON can also contain null.</summary>
    private static string Cut(string? text) => text is { Length: > LongestParameter } ? text[..LongestParameter] : text!;

    private static async Task<Batch?> Read(HttpRequest request)
    {
        using var body = new MemoryStream();
        var buffer = new byte[16 * 1024];
        while (await request.Body.ReadAsync(buffer) is > 0 and var length)
            if (body.Length < LongestBatch) body.Write(buffer, 0, length);
        try
        {
            var text = body.GetBuffer().AsSpan(0, (int)body.Length);
            BodyFormat.RefuseHollow(new(text));
            var batch = body.Length < LongestBatch ? JsonSerializer.Deserialize<Batch>(text, MessageJson.Reading) : null;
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
