using System.Security.Claims;
using Microsoft.Extensions.Primitives;

namespace Starveil.Backend.Http;

/// <summary>Who sends a request. A parameter of this type gives it to a handler.</summary>
/// <param name="Id">The player's.</param>
/// <param name="Build">The program, such as GOOGLE_1.4.2, without the test group that can stand behind it.</param>
public sealed record Caller(string Id, string Build)
{
    private const int LongestBuild = 64;

    public static ValueTask<Caller?> BindAsync(HttpContext context) => ValueTask.FromResult(
        context.User.FindFirstValue(ClaimTypes.NameIdentifier) is { } id ? new Caller(id, GetBuild(context.Request.Headers["Build"])) : null);

    /// <summary>The version has three numbers; what stands behind them is the group.</summary>
    private static string GetBuild(StringValues header)
    {
        var parts = $"{header}".Split('.');
        var build = string.Join('.', parts.Take(3));
        return build.Length <= LongestBuild ? build : throw new Refusal(StatusCodes.Status400BadRequest);
    }
}
