namespace Starveil.Backend.Data;

/// <summary>The accounts of the platform, and the sign-ins on its pages that games are waiting for.</summary>
internal static class AccountsTables
{
    /// <summary>Adds an account; false if there already is one with this address.</summary>
    public static async Task<bool> AddAccount(this Work work, string id, string mail, string password) => await work.Execute(
        "INSERT INTO accounts (id, mail, password) VALUES (@id, @mail, @password) ON CONFLICT DO NOTHING", new { id, mail, password }) == 1;

    /// <summary>Returns the id and the password hash of an account.</summary>
    public static Task<AccountRow?> FindAccount(this Work work, string mail) =>
        work.Find<AccountRow>("SELECT id, password FROM accounts WHERE mail = @mail", new { mail });

    public static Task<string?> FindPlayerOfAccount(this Work work, string account) =>
        work.Find<string>("SELECT id FROM players WHERE velk = @account", new { account });

    public static Task AddAttempt(this Work work, string id, string key, long until) =>
        work.Execute("INSERT INTO attempts (id, key, status, until) VALUES (@id, @key, 'PENDING', @until)", new { id, key, until });

    public static Task<AttemptRow?> FindAttempt(this Work work, string id) =>
        work.Find<AttemptRow>("SELECT key, account, token, until FROM attempts WHERE id = @id", new { id });

    /// <summary>Completes a sign-in; false if it has expired or was already completed.</summary>
    /// <param name="token">The encrypted token for the game.</param>
    public static async Task<bool> SettleAttempt(this Work work, string id, string account, string token, long now) => await work.Execute(
        "UPDATE attempts SET status = 'SUCCESS', account = @account, token = @token WHERE id = @id AND account IS NULL AND until > @now",
        new { id, account, token, now }) == 1;

    public static Task ForgetAttempts(this Work work, long before) => work.Execute("DELETE FROM attempts WHERE until < @before", new { before });
}

internal sealed class AccountRow
{
    public string Id { get; init; } = "";
    public string Password { get; init; } = "";
}

internal sealed class AttemptRow
{
    public string Key { get; init; } = "";

    /// <summary>Null until the player has signed in.</summary>
    public string? Account { get; init; }

    /// <summary>The encrypted token for the game; null until the player has signed in.</summary>
    public string? Token { get; init; }

    public long Until { get; init; }
}
