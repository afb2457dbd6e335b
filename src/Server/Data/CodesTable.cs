namespace Starveil.Backend.Data;

/// <summary>The codes that were sent by e-mail, one for each player.</summary>
internal static class CodesTable
{
    public static Task SetCode(this Work work, string player, string hash, string mail, long tries, long until) => work.Execute(
        """
        INSERT INTO codes (player, hash, mail, tries, until) VALUES (@player, @hash, @mail, @tries, @until)
        ON CONFLICT (player) DO UPDATE SET hash = @hash, mail = @mail, tries = @tries, until = @until
        """,
        new { player, hash, mail, tries, until });

    public static Task<CodeRow?> GetCode(this Work work, string player) =>
        work.Find<CodeRow>("SELECT hash, mail, tries, until FROM codes WHERE player = @player", new { player });

    public static Task ForgetCodes(this Work work, long before) => work.Execute("DELETE FROM codes WHERE until < @before", new { before });

    public static Task SetTries(this Work work, string player, long tries) =>
        work.Execute("UPDATE codes SET tries = @tries WHERE player = @player", new { player, tries });
}

internal sealed class CodeRow
{
    public string Hash { get; init; } = "";

    /// <summary>A hash of the address.</summary>
    public string Mail { get; init; } = "";

    /// <summary>How many attempts are left; 0 once the code has been used.</summary>
    public long Tries { get; init; }

    public long Until { get; init; }
}
