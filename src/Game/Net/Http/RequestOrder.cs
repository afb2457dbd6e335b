namespace Starveil.Net;

/// <summary>
/// What a request waits for before it is sent, so that the server knows who asks and what the player has done before. No area has to think
/// of it.
/// </summary>
internal static class RequestOrder
{
    /// <summary>Whoever is not signed in yet can ask these.</summary>
    private static readonly string[] ForStrangers = ["server/info", "auth/guest/", "auth/velk/login", "cloud/auth/", "api/oauth/"];

    /// <summary>These say themselves what the player has done, or have nothing to do with it.</summary>
    private static readonly string[] Independent =
        ["auth/", "cloud/", "users/", "players/self/recover", "players/self/validate", "players/self/game-tracking"];

    private static PersistentManagers Managers => PersistentManagers.Instance;

    public static bool IsForStrangers(string path) => BeginsWithOneOf(ForStrangers, path);

    /// <summary>Waits until the request can be sent.</summary>
    /// <param name="refuse">Called with the reason when it cannot.</param>
    public static IEnumerator WaitFor(HttpMethod method, string path, Action<ResponseCode> refuse)
    {
        if (IsForStrangers(path)) yield break;
        var (code, cloud) = (ResponseCode.SUCCESS, Managers.m_CloudManager.m_CloudHandler);
        if (cloud.NeedsToken) yield return cloud.RequestToken(result => code = result);
        if (code != ResponseCode.SUCCESS) refuse(code);
        else if (DependsOnJournal(method, path)) yield return Managers.WaitForJournal();
    }

    /// <summary>Otherwise the server would not know of the coins that are being spent, and a list of events would lack the level just won.</summary>
    private static bool DependsOnJournal(HttpMethod method, string path) =>
        (method != HttpMethod.Get || IsAboutWhatWasDone(path)) && !BeginsWithOneOf(Independent, path);

    /// <summary>The steps of an event are sold one after the other, so an offer depends on it too.</summary>
    private static bool IsAboutWhatWasDone(string path) => BeginsWithOneOf(["events", "shop/purchases/"], path);

    private static bool BeginsWithOneOf(string[] beginnings, string path) =>
        Array.Exists(beginnings, beginning => path.StartsWith(beginning, StringComparison.Ordinal));
}
