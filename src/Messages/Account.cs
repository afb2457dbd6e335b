namespace Starveil.Net;

/// <summary>Who is signed in, as the server answers every sign-in.</summary>
public sealed class CloudUserResponse
{
    public string userId { get; set; } = "";
    public bool isAnonymous { get; set; }

    /// <summary>Goes with every request.</summary>
    public string idToken { get; set; } = "";

    /// <summary>Gets the next pair of tokens, once.</summary>
    public string refreshToken { get; set; } = "";

    /// <summary>How many seconds the identity token holds.</summary>
    public int expiresIn { get; set; }
}

/// <summary>A token that is to be exchanged for a sign-in.</summary>
public sealed record CloudTokenRequest(string token);

/// <summary>A player without an account, whom the server knows by the device.</summary>
public sealed class GuestRequest
{
    public string deviceId { get; set; } = "";
    public string build { get; set; } = "";
    public string country { get; set; } = "";

    /// <summary>When the player has accepted the licence agreement. Only a registration tells it.</summary>
    public DateTimeOffset eulaDate { get; set; }
}

/// <summary>What the account platform has handed over for a player with an account.</summary>
public sealed record VelkAuthRequest(string? authToken);

public sealed class LoginResponseSV
{
    /// <summary>Signs the player in.</summary>
    public string? authToken { get; set; }

    /// <summary>The licence agreement has to be accepted first.</summary>
    public bool acceptEULA { get; set; }
}

/// <summary>Asks for a PIN, with the code that was mailed.</summary>
public sealed record ActivateParentalControlRequest(string authCode, string pin);

public sealed record DeactivateParentalControlRequest(string pin);

public sealed record UsernameRequest(string username);
