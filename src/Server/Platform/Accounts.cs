using System.Net.Mail;
using Microsoft.AspNetCore.Identity;

namespace Starveil.Backend.Platform;

/// <summary>The accounts of people who sign in with an e-mail address and a password.</summary>
internal sealed class Accounts(Database database)
{
    public const int SHORTEST_PASSWORD = 8;

    private const int LongestPassword = 200, LongestMail = 254;

    private static readonly PasswordHasher<string> Hasher = new();

    /// <summary>Checked for unknown addresses, so that the response time doesn't give away which addresses have an account.</summary>
    private static readonly Lazy<string> NobodysPassword = new(() => Hasher.HashPassword("", Ids.New()));

    /// <returns>The id of the new account, or the id of the text that says why there is none.</returns>
    public async Task<(string? Id, string? Problem)> SignUp(string mail, string password)
    {
        if (mail.Length > LongestMail || !MailAddress.TryCreate(mail, out var address)) return (null, "ERROR/TID_INVALID_EMAIL_FORMAT");
        if (password.Length is < SHORTEST_PASSWORD or > LongestPassword) return (null, "SERVER/PAGES/TID_PASSWORD_HINT");
        var id = Ids.New();
        var isNew = await database.Change(work => work.AddAccount(id, Normalize(address), Hasher.HashPassword(id, password)));
        return isNew ? (id, null) : (null, "SERVER/PAGES/TID_ADDRESS_TAKEN");
    }

    public async Task<(string? Id, string? Problem)> LogIn(string mail, string password)
    {
        var account = MailAddress.TryCreate(mail, out var address) ? await database.Read(work => work.FindAccount(Normalize(address))) : null;
        var isRight = password.Length <= LongestPassword
            && Hasher.VerifyHashedPassword("", account?.Password ?? NobodysPassword.Value, password) != PasswordVerificationResult.Failed;
        return account != null && isRight ? (account.Id, null) : (null, "SERVER/PAGES/TID_WRONG_PASSWORD");
    }

    private static string Normalize(MailAddress address) => address.Address.ToLowerInvariant();
}
