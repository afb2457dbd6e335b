using System.Security.Claims;
using Microsoft.Extensions.Primitives;

namespace Starveil.Backend.Http;

/// <summary>The player who sends a request. Handlers get it as a parameter of this type.</summary>
/// <param name="Id">The id of the player.</param>
/// <param name="Build">The build of the game, such as GOOGLE_1.4.2, without the test group that can follow it.</param>
public sealed record Caller(string Id, string Build)
{
    private const int LongestBuild = 64;

    public static ValueTask<Caller?> BindAsync(HttpContext context) => ValueTask.FromResult(
        context.User.FindFirstValue(ClaimTypes.NameIdentifier) is { } id ? new Caller(id, GetBuild(context.Request.Headers["Build"])) : null);

    /// <summary>The version has three numbers; a fourth one is the test group.</summary>
    private static string GetBuild(StringValues header)
    {
        var parts = $"{header}".Split('.');
        var build = string.Join('.', parts.Take(3));
        return build.Length <= LongestBuild ? build : throw new Refusal(StatusCodes.Status400BadRequest);
    }
}
