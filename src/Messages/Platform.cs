namespace Starveil.Net;

/// <summary>The envelope of the account platform's own service.</summary>
public sealed class VelkResponse<T> : IEnvelope<T>
{
    public int statusCode { get; set; }
    public string? strStatusCode { get; set; }
    public T? payload { get; set; }
    public string? message { get; set; }
}

/// <summary>A player is about to sign in on the platform's page.</summary>
public sealed class AuthAttemptCreationResponse
{
    public string? id { get; set; }

    /// <summary>Decrypts what the platform hands over in the end. Nobody else has it.</summary>
    public string? key { get; set; }

    /// <summary>How far it is, in the words of <see cref="AuthAttemptResponse"/>.</summary>
    public string? status { get; set; }
}

/// <summary>How far the player is.</summary>
public sealed class AuthAttemptResponse
{
    public const string PENDING = "PENDING", SUCCESS = "SUCCESS", EXPIRED = "EXPIRED";

    public string? id { get; set; }
    public string? status { get; set; }

    /// <summary>Names the account, encrypted; once the player has signed in.</summary>
    public string? authToken { get; set; }
}
