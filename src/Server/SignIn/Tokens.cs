using System.Security.Claims;
using Microsoft.AspNetCore.Authentication;
using Microsoft.AspNetCore.Authentication.BearerToken;
using Microsoft.AspNetCore.DataProtection;
using Microsoft.Extensions.Options;

namespace Starveil.Backend.SignIn;

/// <summary>
/// The tokens with which players prove who they are. They say so themselves, sealed with keys from the database, and are stored nowhere.
/// </summary>
public sealed class Tokens(IOptionsMonitor<BearerTokenOptions> options, IDataProtectionProvider protection, TimeProvider clock)
{
    /// <summary>The role of a registered player, and of somebody who may only register.</summary>
    public const string PLAYER = "player", NEWCOMER = "newcomer";

    private static readonly TimeSpan
        CustomHolds = TimeSpan.FromMinutes(5),
        AccountHolds = TimeSpan.FromMinutes(10),
        IdentityHolds = TimeSpan.FromHours(1),
        NewcomerHolds = TimeSpan.FromDays(1),
        RefreshHolds = TimeSpan.FromDays(400);

    private readonly TicketDataFormat
        m_Custom = new(protection.CreateProtector("Starveil.CustomToken")),
        m_Account = new(protection.CreateProtector("Starveil.AccountToken"));

    private BearerTokenOptions Options => options.Get(BearerTokenDefaults.AuthenticationScheme);

    /// <summary>For whoever has shown in another way who they are. It is exchanged for a sign-in at once.</summary>
    public string CreateCustom(string playerId) => m_Custom.Protect(Seal(playerId, PLAYER, CustomHolds));

    /// <summary>For whoever has signed in on a page of the account platform. The game gets it sealed.</summary>
    public string CreateAccount(string accountId) => m_Account.Protect(Seal(accountId, PLAYER, AccountHolds));

    public CloudUserResponse SignIn(string playerId, bool isNewcomer)
    {
        var (role, holds) = isNewcomer ? (NEWCOMER, NewcomerHolds) : (PLAYER, IdentityHolds);
        return new()
        {
            userId = playerId,
            isAnonymous = isNewcomer,
            idToken = Options.BearerTokenProtector.Protect(Seal(playerId, role, holds)),
            refreshToken = isNewcomer ? "" : Options.RefreshTokenProtector.Protect(Seal(playerId, role, RefreshHolds)),
            expiresIn = (int)holds.TotalSeconds,
        };
    }

    /// <summary>Whose token it is; null when it does not hold.</summary>
    public string? ReadCustom(string? token) => Read(m_Custom, token);

    /// <summary>The account's id; null when the token does not hold.</summary>
    public string? ReadAccount(string? token) => Read(m_Account, token);

    public string? ReadRefresh(string? token) => Read(Options.RefreshTokenProtector, token);

    private string? Read(ISecureDataFormat<AuthenticationTicket> format, string? token) =>
        format.Unprotect(token) is { } ticket && ticket.Properties.ExpiresUtc > clock.GetUtcNow()
            ? ticket.Principal.FindFirstValue(ClaimTypes.NameIdentifier)
            : null;

    private AuthenticationTicket Seal(string playerId, string role, TimeSpan holds) => new(
        new ClaimsPrincipal(new ClaimsIdentity(
            [new(ClaimTypes.NameIdentifier, playerId), new(ClaimTypes.Role, role)], BearerTokenDefaults.AuthenticationScheme)),
        new AuthenticationProperties { ExpiresUtc = clock.GetUtcNow() + holds },
        BearerTokenDefaults.AuthenticationScheme);
}
