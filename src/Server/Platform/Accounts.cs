using System.Net.Mail;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Identity;

namespace Starveil.Backend.Platform;

/// <summary>The accounts of people who sign in with an e-mail address and a password.</summary>
internal sealed class Accounts(Database database, ServerSettings settings) : IDisposable
{
    public const int SHORTEST_PASSWORD = 8;

    private const int LongestPassword = 200, LongestMail = 254;

    private static readonly PasswordHasher<string> Hasher = new();

    /// <summary>Checked for unknown addresses, so that the response time doesn't give away which addresses have an account.</summary>
    private static readonly Lazy<string> NobodysPassword = new(() => Hasher.HashPassword("", Ids.New()));

    private readonly PartitionedRateLimiter<(string Mail, string Address)> m_Tries = Limits.ForPasswords();

    public void Dispose() => m_Tries.Dispose();

    /// <returns>The id of the new account, or the id of the text that says why there is none.</returns>
    public async Task<(string? Id, string? Problem)> SignUp(string mail, string password)
    {
        if (mail.Length > LongestMail || !MailAddress.TryCreate(mail, out var address)) return (null, "ERROR/TID_INVALID_EMAIL_FORMAT");
        if (password.Length is < SHORTEST_PASSWORD or > LongestPassword) return (null, "SERVER/PAGES/TID_PASSWORD_HINT");
        // Hashing takes long, so it happens before the transaction.
        var id = Ids.New();
        var hash = Hasher.HashPassword(id, password);
        var isNew = await database.Change(work => work.AddAccount(id, Normalize(address), hash));
        return isNew ? (id, null) : (null, "SERVER/PAGES/TID_ADDRESS_TAKEN");
    }

    /// <param name="from">The address from which the request was sent.</param>
    public async Task<(string? Id, string? Problem)> LogIn(string mail, string password, string from)
    {
        if (mail.Length > LongestMail || !MailAddress.TryCreate(mail, out var address) || password.Length > LongestPassword)
            return (null, "SERVER/PAGES/TID_WRONG_PASSWORD");
        if (settings.HasLimits && !m_Tries.AttemptAcquire((Normalize(address), from)).IsAcquired) return (null, "ERROR/TID_TOO_FAST");
        var account = await database.Read(work => work.FindAccount(Normalize(address)));
        var isRight = Hasher.VerifyHashedPassword("", account?.Password ?? NobodysPassword.Value, password) != PasswordVerificationResult.Failed;
        return account != null && isRight ? (account.Id, null) : (null, "SERVER/PAGES/TID_WRONG_PASSWORD");
    }

    private static string Normalize(MailAddress address) => address.Address.ToLowerInvariant();
}
