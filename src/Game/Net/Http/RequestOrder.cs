namespace Starveil.Net;

/// <summary>
/// What a request waits for before it is sent, so that the server knows who is asking and what the player has done before. Callers do not have to
/// think of it.
/// </summary>
internal static class RequestOrder
{
    /// <summary>Requests that can be sent before the player has signed in.</summary>
    private static readonly string[] ForStrangers = ["server/info", "auth/guest/", "auth/velk/login", "cloud/auth/", "api/oauth/"];

    /// <summary>Requests that say themselves what the player has done, or do not depend on it.</summary>
    private static readonly string[] Independent =
        ["auth/", "cloud/", "users/", "players/self/recover", "players/self/validate", "players/self/game-tracking"];

    private static PersistentManagers Managers => PersistentManagers.Instance;

    public static bool IsForStrangers(string path) => BeginsWithOneOf(ForStrangers, path);

    /// <summary>Waits until the request can be sent.</summary>
    /// <param name="refuse">Called with the reason if the request cannot be sent.</param>
    public static IEnumerator WaitFor(HttpMethod method, string path, Action<ResponseCode> refuse)
    {
        if (IsForStrangers(path)) yield break;
        var (code, cloud) = (ResponseCode.SUCCESS, Managers.m_CloudManager.m_CloudHandler);
        if (cloud.NeedsToken) yield return cloud.RequestToken(result => code = result);
        if (code != ResponseCode.SUCCESS) refuse(code);
        else if (DependsOnJournal(method, path)) yield return Managers.WaitForJournal();
    }

    /// <summary>
    /// Whether the server must first know what the player has done. Otherwise it could not charge coins that were just won, and a list of events
    /// would lack the last level.
    /// </summary>
    private static bool DependsOnJournal(HttpMethod method, string path) =>
        (method != HttpMethod.Get || IsAboutWhatWasDone(path)) && !BeginsWithOneOf(Independent, path);

    /// <summary>
    /// Whether the answer depends on the player's progress. That includes offers, because the steps of an event are sold one after another.
    /// </summary>
    private static bool IsAboutWhatWasDone(string path) => BeginsWithOneOf(["events", "shop/purchases/"], path);

    private static bool BeginsWithOneOf(string[] beginnings, string path) =>
        Array.Exists(beginnings, beginning => path.StartsWith(beginning, StringComparison.Ordinal));
}
