using System.Net.Sockets;
using System.Security.Claims;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Authorization;
using Microsoft.AspNetCore.RateLimiting;
using Starveil.Backend.SignIn;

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

    private const int AtOnce = 100, ASecond = 2;

    /// <summary>Enough for a school class that plays for the first time: each game sends four requests to sign up.</summary>
    private const int SignInsAMinute = 120;

    private const int MailsAnHour = 3, PicturesAnHour = 30;

    private const int WaitingDocuments = 3;

    /// <summary>The number of passwords that can be tried for an account within ten minutes: from the same address, and altogether.</summary>
    private const int TriesFromAddress = 10, TriesForAccount = 60;

    public static void Set(RateLimiterOptions options)
    {
        options.RejectionStatusCode = StatusCodes.Status429TooManyRequests;
        options.GlobalLimiter = PartitionedRateLimiter.Create<HttpContext, string>(context => IsForPlayers(context) && PlayerOf(context) is { } player
            ? RateLimitPartition.GetTokenBucketLimiter(player, _ => new()
            {
                TokenLimit = AtOnce,
                TokensPerPeriod = ASecond,
                ReplenishmentPeriod = TimeSpan.FromSeconds(1),
                QueueLimit = 0,
            })
            : context.Request.Method == HttpMethods.Post
                ? Window(AddressOf(context), SignInsAMinute, TimeSpan.FromMinutes(1))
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

    /// <summary>Limits painted pictures by address. Each guest gets some for free, and they stay in the database.</summary>
    public static PartitionedRateLimiter<string> ForPainting() =>
        PartitionedRateLimiter.Create<string, string>(address => Window(address, PicturesAnHour, TimeSpan.FromHours(1)));

    /// <summary>
    /// Limits how often a password can be guessed. Most tries must come from different addresses, so a stranger can't lock a player out.
    /// </summary>
    public static PartitionedRateLimiter<(string Mail, string Address)> ForPasswords() => PartitionedRateLimiter.CreateChained(
        PartitionedRateLimiter.Create<(string Mail, string Address), (string, string)>(from =>
            RateLimitPartition.GetFixedWindowLimiter(from, _ => Within(TriesFromAddress, TimeSpan.FromMinutes(10)))),
        PartitionedRateLimiter.Create<(string Mail, string Address), string>(from => Window(from.Mail, TriesForAccount, TimeSpan.FromMinutes(10))));

    /// <summary>Returns the id of the player who sends a request; null if nobody is signed in.</summary>
    public static string? PlayerOf(HttpContext context) => context.User.FindFirstValue(ClaimTypes.NameIdentifier);

    /// <summary>Returns the sender's address. Of an IPv6 address, only the first half counts: a connection has all the others.</summary>
    public static string AddressOf(HttpContext context) =>
        context.Connection.RemoteIpAddress is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false } address
            ? Convert.ToHexString(address.GetAddressBytes().AsSpan(0, 8))
            : $"{context.Connection.RemoteIpAddress?.MapToIPv4()}";

    private static RateLimitPartition<string> Queue(string whose, int atOnce, int waiting) =>
        RateLimitPartition.GetConcurrencyLimiter(whose, _ => new() { PermitLimit = atOnce, QueueLimit = waiting });

    private static void AddForPlayers(RateLimiterOptions options, string name, int most, TimeSpan within) =>
        options.AddPolicy(name, context => Window(PlayerOf(context) ?? "", most, within));

    private static RateLimitPartition<string> Window(string whose, int most, TimeSpan within) =>
        RateLimitPartition.GetFixedWindowLimiter(whose, _ => Within(most, within));

    private static FixedWindowRateLimiterOptions Within(int most, TimeSpan time) => new() { PermitLimit = most, Window = time, QueueLimit = 0 };

    /// <summary>
    /// Whether only players can send a request. What people send to become players counts for their address, because a token for that is free.
    /// </summary>
    private static bool IsForPlayers(HttpContext context) => context.Request.Method != HttpMethods.Post
        || context.GetEndpoint()?.Metadata.GetOrderedMetadata<IAuthorizeData>().Any(needed => needed.Policy == Tokens.PLAYER) == true;
}
