namespace Starveil.Net;

/// <summary>The player's account in the cloud.</summary>
public static class CloudManager
{
    /// <summary>The id of whoever is signed in, else "local".</summary>
    public static string GetUserID() => "local";
}
