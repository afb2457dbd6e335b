using System.Security.Claims;
using Microsoft.AspNetCore.Authentication;
using Microsoft.AspNetCore.Authentication.BearerToken;
using Microsoft.AspNetCore.DataProtection;
using Microsoft.Extensions.Options;

namespace Starveil.Backend.SignIn;

/// <summary>
/// Creates and reads the tokens with which players prove who they are. A token contains the id of its player, encrypted with a key from the database,
/// and is not stored anywhere.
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

    /// <summary>Creates a token for a player who has proved in another way who they are. The game exchanges it for a sign-in at once.</summary>
    public string CreateCustom(string playerId) => m_Custom.Protect(Seal(playerId, PLAYER, CustomHolds));

    /// <summary>Creates a token for an account that has signed in on a page of the account platform. The game gets it encrypted once more.</summary>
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

    /// <summary>Returns the id of the player; null if the token is invalid or has expired.</summary>
    public string? ReadCustom(string? token) => Read(m_Custom, token);

    /// <summary>Returns the id of the account; null if the token is invalid or has expired.</summary>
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
