/*
 * Checks one report about a player, packs its parts into a JSON record and stores that with the
 * current time.
 */
using Microsoft.AspNetCore.Mvc;
using Microsoft.AspNetCore.Mvc.ModelBinding;

namespace Starveil.Backend.Everybody;

/// <summary>Lets players report what others show or say. The operator finds the reports in the table "reports".</summary>
internal static class ReportRequests
{
    private const int LongestWord = 1000;

    public static void MapReports(this IEndpointRouteBuilder api) => api.MapPost("users/{id}/report", async (
        string id, string? generationId, string? name, string? chatMsgId, [FromBody(EmptyBodyBehavior = EmptyBodyBehavior.Allow)] string? message,
        Caller caller, Database database) =>
    {
        // A part that is null passes, because comparing null with a number gives false. A text of
        // exactly 1000 characters passes too, while 1001 is refused before the database is asked.
        if (new[] { id, generationId, name, chatMsgId, message }.Any(word => word?.Length > LongestWord))
            throw new Refusal(StatusCodes.Status400BadRequest);
        if (!await database.Read(work => work.PlayerExists(id))) throw new Refusal(StatusCodes.Status404NotFound);
        // The reporter is taken from the caller and not from the request's parameters. Optional
        // parts that weren't sent are null here.
        var record = MessageJson.ToJson(new Dictionary<string, string?>
        {
            ["reporter"] = caller.Id,
            ["reported"] = id,
            ["generationId"] = generationId,
            ["name"] = name,
            ["chatMsgId"] = chatMsgId,
            ["message"] = message,
        });
        await database.Change(work => work.AddReport(record, GameClock.UtcNow.ToUnixTimeMilliseconds()));
    }).RequireRateLimiting(Limits.REPORTS);
}
