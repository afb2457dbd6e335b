/*
 * Lets a game open a sign-in attempt and poll for its outcome. The POST stores a pending row with
 * an id, a key and a deadline; the sign-in pages settle that row with a token encrypted with the
 * key. The GET only reads the row, so repeated polls change nothing.
 */
namespace Starveil.Backend.Platform;

/// <summary>The game asks here for a page on which its player can sign in, and then polls every second until they have.</summary>
internal static class AttemptRequests
{
    private static readonly TimeSpan AttemptHolds = TimeSpan.FromMinutes(10);

    public static void MapAttempts(this IEndpointRouteBuilder platform)
    {
        platform.MapPost("api/oauth/authentications", async (Database database) =>
        {
            var attempt = new AuthAttemptCreationResponse { id = Ids.New(), key = Ids.New(), status = AuthAttemptResponse.PENDING };
            // The deadline is an absolute time in Unix milliseconds, the unit that both the poll
            // and the sign-in pages compare with.
            await database.Change(work => work.AddAttempt(attempt.id, attempt.key, (GameClock.UtcNow + AttemptHolds).ToUnixTimeMilliseconds()));
            return Reply(attempt);
        });
        platform.MapGet("api/oauth/authentications/{id}", async (string id, Database database) =>
        {
            var attempt = await database.Read(work => work.FindAttempt(id)) ?? throw new Refusal(StatusCodes.Status404NotFound);
            var answer = new AuthAttemptResponse { id = id, status = AuthAttemptResponse.PENDING };
            // Expiry is tested first, so even a settled attempt stops handing out its token once
            // the ten minutes are over.
            if (attempt.Until < GameClock.UtcNow.ToUnixTimeMilliseconds()) answer.status = AuthAttemptResponse.EXPIRED;
            else if (attempt.Token is { } token) (answer.status, answer.authToken) = (AuthAttemptResponse.SUCCESS, token);
            return Reply(answer);
        });
    }

    private static VelkResponse<T> Reply<T>(T payload) =>
        new() { statusCode = StatusCodes.Status200OK, strStatusCode = "SUCCESS", payload = payload };
}
