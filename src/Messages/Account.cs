namespace Starveil.Net;

/// <summary>The server's reply to every sign-in: who is signed in, and with which tokens.</summary>
public sealed class CloudUserResponse
{
    public string userId { get; set; } = "";
    public bool isAnonymous { get; set; }

    /// <summary>The token that is sent with every request.</summary>
    public string idToken { get; set; } = "";

    /// <summary>The token that is exchanged for the next pair of tokens.</summary>
    public string refreshToken { get; set; } = "";

    /// <summary>How many seconds <see cref="idToken"/> is valid for.</summary>
    public int expiresIn { get; set; }
}

/// <summary>A token that is to be exchanged for a sign-in.</summary>
public sealed record CloudTokenRequest(string token);

/// <summary>A player without an account, whom the server recognises by their device.</summary>
public sealed class GuestRequest
{
    public string deviceId { get; set; } = "";
    public string build { get; set; } = "";
    public string country { get; set; } = "";

    /// <summary>When the player accepted the licence agreement. Only sent with a registration.</summary>
    public DateTimeOffset eulaDate { get; set; }
}

/// <summary>The token that the account platform has issued for the player's account.</summary>
public sealed record VelkAuthRequest(string? authToken);

public sealed class LoginResponseSV
{
    /// <summary>The token to sign in with.</summary>
    public string? authToken { get; set; }

    /// <summary>Whether the player has to accept the licence agreement first.</summary>
    public bool acceptEULA { get; set; }
}

/// <summary>Sets the parental PIN. The code proves that the e-mail with it has arrived.</summary>
public sealed record ActivateParentalControlRequest(string authCode, string pin);

public sealed record DeactivateParentalControlRequest(string pin);

public sealed record UsernameRequest(string username);
