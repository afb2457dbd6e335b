using System.Data.Common;
using System.Diagnostics;
using System.Security.Claims;
using Microsoft.AspNetCore.Connections;
using Npgsql;

namespace Starveil.Backend.Http;

/// <summary>Surrounds every request: gives the rules the server's clock and log, turns exceptions into a status, and logs the request.</summary>
internal sealed class RequestFlow(RequestDelegate next, ILogger<RequestFlow> log, TimeProvider clock)
{
    public async Task Invoke(HttpContext context)
    {
        GameClock.Source = clock;
        RulesLog.OnWarning = warning => log.LogWarning("{Warning}", warning);
        var start = Stopwatch.GetTimestamp();
        try
        {
            await next(context);
        }
        catch (Refusal refusal)
        {
            Fail(context, refusal.Status);
        }
        catch (BadHttpRequestException mistake)
        {
            Fail(context, mistake.StatusCode);
        }
        catch (DbException mistake) when (mistake.SqlState == PostgresErrorCodes.CharacterNotInRepertoire)
        {
            // A text contains a null character, which PostgreSQL can't store and the game never sends.
            Fail(context, StatusCodes.Status400BadRequest);
        }
        catch (ConnectionResetException)
        {
            // The connection broke before the whole request had arrived.
            Fail(context, StatusCodes.Status400BadRequest);
        }
        catch (OperationCanceledException) when (context.RequestAborted.IsCancellationRequested)
        {
            // The client is gone, so there is nobody to reply to.
        }
        catch (Exception fault)
        {
            log.LogError(fault, "{Method} {Path} failed", context.Request.Method, context.Request.Path);
            Fail(context, StatusCodes.Status500InternalServerError);
        }
        // Never log queries, headers or bodies: they contain tokens, codes and addresses.
        log.LogInformation("{Method} {Path} {Status} {Milliseconds:0} ms {Player}", context.Request.Method, context.Request.Path,
            context.Response.StatusCode, Stopwatch.GetElapsedTime(start).TotalMilliseconds, context.User.FindFirstValue(ClaimTypes.NameIdentifier));
    }

    private static void Fail(HttpContext context, int status)
    {
        if (context.Response.HasStarted) context.Abort();
        else context.Response.StatusCode = status;
    }
}
