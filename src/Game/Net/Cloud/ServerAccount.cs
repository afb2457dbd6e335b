using System.Buffers.Text;
using System.Text.Json;

namespace Starveil.Net;

/// <summary>
/// Takes the game server's own word for who the player is: the token that it issues names him, and proves it when it is shown again.
/// The last one is kept, so that the player's saved game is found without a connection, too.
/// </summary>
public sealed class ServerAccount(DataFolder folder) : ICloudAuthentication
{
    private const int LongestId = 128;

    private readonly string m_Path = folder.PathOf("account.token");

    public CloudUser? CurrentUser { get; private set; }

    public void Load() => CurrentUser = SafeFile.Read(m_Path, Read, (message, cause) => Log.Error($"[ServerAccount] {message}: {cause.Message}"));

    /// <summary>The server asks nothing of strangers but that they can be told apart.</summary>
    public Task SignInAnonymously()
    {
        var id = $"{Guid.NewGuid():N}";
        CurrentUser = new CloudUser(id, IsAnonymous: true, id);
        return Task.CompletedTask;
    }

    public Task SignInWithToken(string token)
    {
        CurrentUser = Read(token);
        SafeFile.Write(m_Path, token);
        return Task.CompletedTask;
    }

    public void SignOut()
    {
        CurrentUser = null;
        SafeFile.Delete(m_Path);
    }

    /// <summary>The middle one of a token's three parts says whom it belongs to and how long it holds.</summary>
    private static CloudUser Read(string token)
    {
        if (token.Split('.') is not [_, var claims, _]) throw new FormatException("This is no token.");
        using var document = JsonDocument.Parse(Base64Url.DecodeFromChars(claims));
        var id = document.RootElement.GetProperty("uid").GetString();
        // The id becomes the name of a file.
        if (id is not { Length: > 0 and <= LongestId } || id == PlayerData.LOCAL_ID || !id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_'))
            throw new FormatException("The token names nobody.");
        var holds = !document.RootElement.TryGetProperty("exp", out var end) || end.GetInt64() > GameClock.UtcNow.ToUnixTimeSeconds();
        return new CloudUser(id, IsAnonymous: false, holds ? token : null);
    }
}
