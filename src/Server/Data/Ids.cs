using System.Security.Cryptography;

namespace Starveil.Backend.Data;

/// <summary>Ids are made by the program, so that both databases have the same.</summary>
public static class Ids
{
    /// <summary>Nothing that could be mistaken for something else when it is read out.</summary>
    private const string CodeLetters = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

    /// <summary>32 hexadecimal digits, which nobody can guess.</summary>
    public static string New() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    public static string NewFriendCode() => RandomNumberGenerator.GetString(CodeLetters, 8);
}
