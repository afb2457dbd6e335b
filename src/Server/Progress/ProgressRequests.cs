using System.Text;
using System.Text.Json;
using Starveil.Backend.Jewels;
using Starveil.Backend.Players;
using Starveil.Backend.Teams;

namespace Starveil.Backend.Progress;

/// <summary>Requests that upload what a player did.</summary>
internal static class ProgressRequests
{
    public static void MapProgress(this IEndpointRouteBuilder server)
    {
        var api = server.MapGroup("").WithMetadata(BodyLimit.OfDocuments).RequireRateLimiting(Limits.DOCUMENTS);
        api.MapPost("players/self/validate", Validate);
        api.MapPost("players/self/validateDebug", (
            PlayerApi.DebugValidatePlayerDataRequest request, Caller caller, PlayerStore players, ServerSettings settings,
            ILogger<JournalCheck> log, CancellationToken gone) =>
            Validate(new() { playerData = request.playerData, eventsToValidate = request.events, validate = true },
                caller, players, settings, log, gone));
        api.MapPut("players/self/recover", Recover);
        api.MapPut("players/self", (
            PlayerData game, Caller caller, PlayerStore players, ServerSettings settings, ILogger<JournalCheck> log, CancellationToken gone) =>
            Bring(game, isBelieved: false, caller, players, settings, log, gone));
    }

    private static Task<ValidatePlayerDataResponse> Validate(
        ValidateDataRequest request, Caller caller, PlayerStore players, ServerSettings settings, ILogger<JournalCheck> log, CancellationToken gone) =>
        Change(players, caller, request.eventsToValidate, gone, async change =>
        {
            var reached = Milestones.Of(change.Rules);
            var verdict = new JournalCheck(change, settings, log)
                .Check(request.playerData, request.eventsToValidate ?? [], isBelieved: !request.validate);
            if (verdict == Verdict.ACCEPTED)
            {
                await Milestones.Tell(change, reached);
                Deeds.Reward(change);
            }
            return verdict == Verdict.ACCEPTED
                ? new ValidatePlayerDataResponse()
                : new() { playerData = await change.GetDocumentToSend(), hasErrors = true, clockTampering = verdict == Verdict.CLOCK };
        });

    private static Task Recover(
        ValidateDataRequest request, Caller caller, PlayerStore players, ServerSettings settings, ILogger<JournalCheck> log, CancellationToken gone) =>
        Bring(Read(request.playerDataString), !request.validate, caller, players, settings, log, gone);

    private static async Task Bring(PlayerData game, bool isBelieved, Caller caller, PlayerStore players, ServerSettings settings,
        ILogger<JournalCheck> log, CancellationToken gone)
    {
        var playedUntil = 0L;
        try
        {
            await Change(players, caller, game.m_PendingEventsToValidate, gone, async change =>
            {
                if (change.Document.m_SaveTimeTicks == 0)
                {
                    if (settings.IsClosed) throw new Refusal(StatusCodes.Status409Conflict);
                    await Takeover.Apply(change, game);
                    return true;
                }
                var check = new JournalCheck(change, settings, log) { IsAllOrNothing = true };
                var verdict = check.Check(game, game.m_PendingEventsToValidate ?? [], isBelieved);
                playedUntil = change.Notes.PlayedUntil;
                return verdict == Verdict.ACCEPTED ? true : throw new Refusal(StatusCodes.Status409Conflict);
            });
        }
        catch (Refusal) when (playedUntil > 0)
        {
            // The refusal has rolled back everything, even the time that the check has counted.
            await players.Change(caller.Id, change => { change.Notes.PlayedUntil = Math.Max(change.Notes.PlayedUntil, playedUntil); });
            throw;
        }
    }

    private static Task<T> Change<T>(
        PlayerStore players, Caller caller, List<PlayerData.PendingEvents>? journal, CancellationToken gone, Func<PlayerChange, Task<T>> act)
    {
        // Most starts of the game have nothing to upload, and should not have to wait for a free core.
        if (journal is not { Count: > 0 }) return players.Change(caller.Id, act);

        // Load the levels first: it takes a while, and the player must not be locked meanwhile.
        _ = GameContent.Definitions;
        return players.ChangeAtLength(caller.Id, act, gone);
    }

    private static PlayerData Read(string? text)
    {
        try
        {
            BodyFormat.RefuseHollow(new(Encoding.UTF8.GetBytes(text ?? "")));
            return MessageJson.FromJson<PlayerData>(text ?? "");
        }
        catch (JsonException)
        {
            throw new Refusal(StatusCodes.Status400BadRequest);
        }
    }
}
