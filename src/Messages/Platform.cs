namespace Starveil.Net;

/// <summary>The envelope of the account platform's own service.</summary>
public sealed class VelkResponse<T> : IEnvelope<T>
{
    public int statusCode { get; set; }
    public string? strStatusCode { get; set; }
    public T? payload { get; set; }
    public string? message { get; set; }
}

/// <summary>A sign-in that was opened for the player on the platform's page.</summary>
public sealed class AuthAttemptCreationResponse
{
    public string? id { get; set; }

    /// <summary>The key that decrypts <see cref="AuthAttemptResponse.authToken"/>. Only this game gets it.</summary>
    public string? key { get; set; }

    /// <summary>How far the sign-in is: one of the constants of <see cref="AuthAttemptResponse"/>.</summary>
    public string? status { get; set; }
}

/// <summary>How far the player's sign-in on the platform's page is.</summary>
public sealed class AuthAttemptResponse
{
    public const string PENDING = "PENDING", SUCCESS = "SUCCESS", EXPIRED = "EXPIRED";

    public string? id { get; set; }
    public string? status { get; set; }

    /// <summary>The encrypted token of the account; null until the player has signed in.</summary>
    public string? authToken { get; set; }
}
