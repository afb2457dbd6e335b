using System.Data.Common;
using System.Diagnostics;
using System.Security.Claims;
using Npgsql;

namespace Starveil.Backend.Http;

/// <summary>What surrounds every request: the server's clock and log for the rules, a status for every failure, and a line in the log.</summary>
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
            // No game writes a zero into a text, and PostgreSQL keeps none.
            Fail(context, StatusCodes.Status400BadRequest);
        }
        catch (OperationCanceledException) when (context.RequestAborted.IsCancellationRequested)
        {
            // Nobody waits for an answer any more.
        }
        catch (Exception fault)
        {
            log.LogError(fault, "{Method} {Path} failed", context.Request.Method, context.Request.Path);
            Fail(context, StatusCodes.Status500InternalServerError);
        }
        // Never queries, headers or bodies: they hold tokens, codes and addresses.
        log.LogInformation("{Method} {Path} {Status} {Milliseconds:0} ms {Player}", context.Request.Method, context.Request.Path,
            context.Response.StatusCode, Stopwatch.GetElapsedTime(start).TotalMilliseconds, context.User.FindFirstValue(ClaimTypes.NameIdentifier));
    }

    private static void Fail(HttpContext context, int status)
    {
        if (context.Response.HasStarted) context.Abort();
        else context.Response.StatusCode = status;
    }
}
