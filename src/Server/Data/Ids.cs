using System.Security.Cryptography;

namespace Starveil.Backend.Data;

/// <summary>Creates ids. The program does this, not the database, so that it works the same with both kinds of database.</summary>
public static class Ids
{
    /// <summary>The longest id that the server takes from players, in characters. Those that it creates have 32.</summary>
    public const int LONGEST = 64;

    /// <summary>Without characters that look alike, such as 0 and O.</summary>
    private const string CodeLetters = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

    /// <summary>Returns 32 random hexadecimal digits, which nobody can guess.</summary>
    public static string New() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    public static string NewFriendCode() => RandomNumberGenerator.GetString(CodeLetters, 8);
}
