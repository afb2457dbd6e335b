using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The connection to the game server: which server is used, and whether it can be reached.</summary>
public sealed partial class PersistentManagers
{
    public enum BackendEnvironment { DEV = 0, STAGE = 1, DEMO = 2, PROD = 3 }

    public enum ConnectionState { UNDEFINED = 0, CONNECTED = 1, NOT_CONNECTED = 2 }

    private readonly LatestOnly m_WishForServer = new();

    /// <summary>The client for all requests to the game server.</summary>
    public static WebRequestClient m_SVRequestsManager { get; private set; } = new(baseUrl: null);

    /// <summary>The server in use. It may redirect the game to another one.</summary>
    public BackendEnvironment m_BackendPointingTo { get; private set; } = BackendEnvironment.PROD;

    /// <summary>Undefined until the first check has finished.</summary>
    public ConnectionState m_HasConnection { get; private set; }

    public bool IsOnline() => m_HasConnection == ConnectionState.CONNECTED;

    /// <summary>
    /// Postpones an action that needs the home server while that is still starting, in the first moments of the menus. True if the action has to
    /// wait. It then runs later, unless the player has moved on to something else.
    /// </summary>
    internal bool TryPostponeForHomeServer(Action act)
    {
        // There are no logins during a level.
        if (m_SVRequestsManager.HomeServer == null || m_HasConnection != ConnectionState.UNDEFINED || IsInLevel) return false;
        var (wish, place) = (m_WishForServer.Next(), FindPlace());
        StartRoutine(ActLater());
        return true;

        IEnumerator ActLater()
        {
            // The very first start of the server takes some seconds.
            using (m_WaitForLogin.Take(nameof(TryPostponeForHomeServer)))
                yield return Wait.Until(() => IsInLevel || (m_HasConnection != ConnectionState.UNDEFINED && !World.Input.SoftBlock.IsHeld));
            if (wish.IsLatest && !IsInLevel && !m_Reloading && FindPlace() == place) act();
        }

        (PopupHandler?, MenusScreenManager.MenuSection?) FindPlace() =>
            (m_PopupManager.GetCurrentPopup(), MenusScreenManager.Instance?.m_CurrentSection);
    }

    /// <summary>The address of a server, as listed in servers.txt; null if it has none.</summary>
    public static string? GetSVServerURL(BackendEnvironment environment)
    {
        foreach (var line in ContentFiles.ReadText("servers.txt").Split('\n', StringSplitOptions.TrimEntries))
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var name, var address] && name == $"{environment}") return address;
        return null;
    }

    /// <summary>The version of the program as the server knows it, such as GOOGLE_1.4.2, followed by the player's test group if wanted.</summary>
    public static string GetBuildVersion(bool withGroup) => $"GOOGLE_{GameUtils.GetVersionString(withGroup)}";

    /// <summary>Whether a build has this version of the program. Its test group does not matter.</summary>
    public static bool IsThisVersion(string build) => TextFormatter.SplitBuildVersion(build).PrefixAndVersion == GetBuildVersion(withGroup: false);

    /// <summary>
    /// Finds out whether the server can be reached, and whether it still accepts this version of the game. Without an address, this takes no time.
    /// </summary>
    internal IEnumerator CheckConnection()
    {
        for (var isToldOfError = false; m_HasConnection == ConnectionState.UNDEFINED;)
        {
            var (isReachable, info) = (false, (ServerInfoResponse?)null);
            yield return m_SVRequestsManager.CheckInternetByDns(found => isReachable = found);
            if (isReachable) yield return ServerInfoRequests.GetServerInfo((_, reply, _) => info = reply);
            // If the server's answer still makes no sense on the second try, it counts as unreachable, so that the player can play without it.
            if (!isReachable || info == null && isToldOfError)
            {
                m_HasConnection = ConnectionState.NOT_CONNECTED;
                yield break;
            }
            if (info == null)
            {
                yield return TellOfConnectionError();
                isToldOfError = true;
                continue;
            }
            // First, because the answer includes the page where the newest version can be downloaded.
            Follow(info);
            if (MayPlay(info)) m_HasConnection = ConnectionState.CONNECTED;
            else yield return TellOfNewVersion();
        }
    }

    /// <summary>
    /// Whether the server accepts this version. An outdated program has other rules, so the server would refuse what the player does.
    /// </summary>
    private static bool MayPlay(ServerInfoResponse info) =>
        ServerInfoRequests.IsVersionAtLeast(GameUtils.GetVersionString(withGroup: false), info.lastForcedVersion);

    /// <summary>
    /// Finds out the addresses of the home server's pages if it has not been needed before, for example while a new player reads the licence.
    /// </summary>
    internal IEnumerator AskHomeServerForPages()
    {
        if (m_SVRequestsManager is not { HomeServer: not null, m_BaseUrl: null }) yield break;
        yield return m_SVRequestsManager.CheckInternetByDns(_ => { });
        yield return ServerInfoRequests.GetServerInfo((_, info, _) => m_OrrinDataManager.SetURLs(info?.urls));
    }

    private void Follow(ServerInfoResponse? info)
    {
        if (info == null) return;
        m_OrrinDataManager.SetURLs(info.urls);
        m_OrrinDataManager.SetFlags(info.flags);
        OndineInstagramHandler.SetInstagramPostTime(info.instagramPostTime);
        m_NotificationManager.SetNotificationPullingIntervals(info.notificationPullingIntervalSeconds, info.notificationPullingFastIntervalSeconds);
        if (!string.IsNullOrEmpty(info.redirect)) Redirect(info.redirect);
    }

    /// <summary>Switches to another server. If this version does not know it, the game stays where it is.</summary>
    private void Redirect(string name)
    {
        if (Enum.TryParse(name, out BackendEnvironment other) && GetSVServerURL(other) is { } address)
            (m_BackendPointingTo, m_SVRequestsManager.m_BaseUrl) = (other, address);
        else Log.Error($"[PersistentManagers] The server redirects to the back end {name}, which has no address.");
    }
}
