namespace Starveil.Net;

/// <summary>The service that knows who the player is and gives him something to prove it with.</summary>
public interface ICloudAuthentication
{
    /// <summary>Whoever is signed in.</summary>
    CloudUser? CurrentUser { get; }

    /// <summary>Finds out who is still signed in from the last time.</summary>
    void Load();

    /// <summary>Signs somebody in of whom nothing is known.</summary>
    Task SignInAnonymously();

    /// <summary>Signs in whoever the game server has given the token to.</summary>
    Task SignInWithToken(string token);

    void SignOut();
}

/// <param name="Token">What proves it to the game server; null when it does not hold any more.</param>
public sealed record CloudUser(string Id, bool IsAnonymous, string? Token);
