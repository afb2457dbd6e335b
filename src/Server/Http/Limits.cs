using System.Security.Claims;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.RateLimiting;

namespace Starveil.Backend.Http;

/// <summary>
/// Rate limits, for public servers only. Each process counts separately. Requests that need a limit of their own name it with
/// <c>RequireRateLimiting</c>.
/// </summary>
internal static class Limits
{
    public const string
        CHAT = "chat", FRIEND_REQUESTS = "friend requests", REPORTS = "reports", MAIL = "mail", DOCUMENTS = "documents", RECORDS = "records",
        PAINTING = "painting", CODES = "codes";

    private const int AtOnce = 100, ASecond = 2, SignInsAMinute = 30;

    private const int MailsAnHour = 3;

    private const int WaitingDocuments = 3;

    public static void Set(RateLimiterOptions options)
    {
        options.RejectionStatusCode = StatusCodes.Status429TooManyRequests;
        options.GlobalLimiter = PartitionedRateLimiter.Create<HttpContext, string>(context => PlayerOf(context) is { } player
            ? RateLimitPartition.GetTokenBucketLimiter(player, _ => new()
            {
                TokenLimit = AtOnce,
                TokensPerPeriod = ASecond,
                ReplenishmentPeriod = TimeSpan.FromSeconds(1),
                QueueLimit = 0,
            })
            : context.Request.Method == HttpMethods.Post
                ? Window($"{context.Connection.RemoteIpAddress}", SignInsAMinute, TimeSpan.FromMinutes(1))
                : RateLimitPartition.GetNoLimiter(""));
        AddForPlayers(options, CHAT, 60, TimeSpan.FromMinutes(1));
        AddForPlayers(options, FRIEND_REQUESTS, 30, TimeSpan.FromHours(1));
        AddForPlayers(options, REPORTS, 30, TimeSpan.FromHours(1));
        AddForPlayers(options, MAIL, MailsAnHour, TimeSpan.FromHours(1));
        AddForPlayers(options, CODES, 20, TimeSpan.FromHours(1));
        options.AddPolicy(DOCUMENTS, context => Queue(PlayerOf(context) ?? "", atOnce: 1, WaitingDocuments));
        options.AddPolicy(RECORDS, context => Queue(PlayerOf(context) ?? "", atOnce: 1, WaitingDocuments));
        // A game that has waited too long asks again, while its first request is still being painted.
        options.AddPolicy(PAINTING, context => Queue(PlayerOf(context) ?? "", atOnce: 1, waiting: 1));
    }

    /// <summary>Limits e-mails by receiver. Otherwise, one person with many accounts could flood a stranger.</summary>
    public static PartitionedRateLimiter<string> ForReceivers() => PartitionedRateLimiter.Create<string, string>(address =>
        Window(address.ToLowerInvariant(), MailsAnHour, TimeSpan.FromHours(1)));

    /// <summary>Returns the id of the player who sends a request; null if nobody is signed in.</summary>
    public static string? PlayerOf(HttpContext context) => context.User.FindFirstValue(ClaimTypes.NameIdentifier);

    private static RateLimitPartition<string> Queue(string whose, int atOnce, int waiting) =>
        RateLimitPartition.GetConcurrencyLimiter(whose, _ => new() { PermitLimit = atOnce, QueueLimit = waiting });

    private static void AddForPlayers(RateLimiterOptions options, string name, int most, TimeSpan within) =>
        options.AddPolicy(name, context => Window(PlayerOf(context) ?? "", most, within));

    private static RateLimitPartition<string> Window(string whose, int most, TimeSpan within) =>
        RateLimitPartition.GetFixedWindowLimiter(whose, _ => new() { PermitLimit = most, Window = within, QueueLimit = 0 });
}
