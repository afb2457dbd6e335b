using System.Text.Json;
using Microsoft.AspNetCore.Http.HttpResults;

namespace Starveil.Backend.Http;

/// <summary>Wraps the result of a request in the envelope that the game expects.</summary>
internal static class Envelope
{
    /// <summary>For the requests of the game server.</summary>
    public static async ValueTask<object?> OfServer(EndpointFilterInvocationContext context, EndpointFilterDelegate next) =>
        Wrap(await next(context), payload =>
            new StarveilResponse<object> { code = ResponseCode.SUCCESS, strStatusCode = "SUCCESS", payload = payload });

    /// <summary>For requests that reply in the format of the account platform.</summary>
    public static async ValueTask<object?> OfPlatform(EndpointFilterInvocationContext context, EndpointFilterDelegate next) =>
        Wrap(await next(context), payload =>
            new ResponseVelk<object> { statusCode = StatusCodes.Status200OK, strStatusCode = "SUCCESS", payload = payload });

    // A handler without a result sends an empty payload. Streams and pages are sent as they are.
    private static object Wrap<T>(object? result, Func<object?, T> wrap) => result switch
    {
        EmptyHttpResult => new Reply<T>(wrap(null)),
        IResult => result,
        _ => new Reply<T>(wrap(result)),
    };

    private sealed class Reply<T>(T envelope) : IResult
    {
        public Task ExecuteAsync(HttpContext context)
        {
            context.Response.ContentType = "application/json; charset=utf-8";
            return JsonSerializer.SerializeAsync(context.Response.Body, envelope, MessageJson.Writing, context.RequestAborted);
        }
    }
}
