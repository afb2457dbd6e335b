using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The game server that is played on, and whether it can be reached.</summary>
public sealed partial class PersistentManagers
{
    public enum BackendEnvironment { DEV = 0, STAGE = 1, DEMO = 2, PROD = 3 }

    public enum ConnectionState { UNDEFINED = 0, CONNECTED = 1, NOT_CONNECTED = 2 }

    private readonly LatestOnly m_WishForServer = new();

    /// <summary>The one way to the game server.</summary>
    public static WebRequestClient m_SVRequestsManager { get; private set; } = new(baseUrl: null);

    /// <summary>It may send the program to another one.</summary>
    public BackendEnvironment m_BackendPointingTo { get; private set; } = BackendEnvironment.PROD;

    /// <summary>Undefined until the first answer.</summary>
    public ConnectionState m_HasConnection { get; private set; }

    public bool IsOnline() => m_HasConnection == ConnectionState.CONNECTED;

    /// <summary>
    /// In the first moment of the menus the server at home is still on its way. True when something that needs it has to wait for that; it is done
    /// then, unless the player has begun something else.
    /// </summary>
    internal bool WaitsForHomeServer(Action act)
    {
        // Nobody is signed in during a level.
        if (m_SVRequestsManager.HomeServer == null || m_HasConnection != ConnectionState.UNDEFINED || IsInLevel) return false;
        var (wish, place) = (m_WishForServer.Next(), FindPlace());
        StartRoutine(ActLater());
        return true;

        IEnumerator ActLater()
        {
            // The very first start of the server takes some seconds.
            using (m_WaitForLogin.Take(nameof(WaitsForHomeServer)))
                yield return Wait.Until(() => IsInLevel || (m_HasConnection != ConnectionState.UNDEFINED && !World.Input.SoftBlock.IsHeld));
            if (wish.IsLatest && !IsInLevel && !m_Reloading && FindPlace() == place) act();
        }

        (PopupHandler?, MenusScreenManager.MenuSection?) FindPlace() =>
            (m_PopupManager.GetCurrentPopup(), MenusScreenManager.Instance?.m_CurrentSection);
    }

    /// <summary>The address of a server, from the file that names them; null when it has none.</summary>
    public static string? GetSVServerURL(BackendEnvironment environment)
    {
        foreach (var line in ContentFiles.ReadText("servers.txt").Split('\n', StringSplitOptions.TrimEntries))
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var name, var address] && name == $"{environment}") return address;
        return null;
    }

    /// <summary>The program as the server knows it, such as GOOGLE_1.4.2, and behind it the player's test group if they are in one.</summary>
    public static string GetBuildVersion(bool withGroup) => $"GOOGLE_{GameUtils.GetVersionString(withGroup)}";

    /// <summary>Whether a build is of this version of the program, whatever test group is named behind it.</summary>
    public static bool IsThisVersion(string build) => TextFormatter.SplitBuildVersion(build).PrefixAndVersion == GetBuildVersion(withGroup: false);

    /// <summary>
    /// Finds out whether there is a server, and what it says about this version of the game. Without an address that takes no time.
    /// </summary>
    internal IEnumerator CheckConnection()
    {
        for (var isToldOfError = false; m_HasConnection == ConnectionState.UNDEFINED;)
        {
            var (isReachable, info) = (false, (ServerInfoResponse?)null);
            yield return m_SVRequestsManager.CheckInternetByDns(found => isReachable = found);
            if (isReachable) yield return ServerInfoRequests.GetServerInfo((_, reply, _) => info = reply);
            // A server that still says nothing sensible when the player tries again is as good as none, and they can play without it.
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
            // Among what it says is the page of the newest version.
            Follow(info);
            if (MayPlay(info)) m_HasConnection = ConnectionState.CONNECTED;
            else yield return TellOfNewVersion();
        }
    }

    /// <summary>A program that is too old plays by other rules than the server, which would refuse what the player does.</summary>
    private static bool MayPlay(ServerInfoResponse info) =>
        ServerInfoRequests.IsVersionAtLeast(GameUtils.GetVersionString(withGroup: false), info.lastForcedVersion);

    private void Follow(ServerInfoResponse? info)
    {
        if (info == null) return;
        m_OrrinDataManager.SetURLs(info.urls);
        m_OrrinDataManager.SetFlags(info.flags);
        OndineInstagramHandler.SetInstagramPostTime(info.instagramPostTime);
        m_NotificationManager.SetNotificationPullingIntervals(info.notificationPullingIntervalSeconds, info.notificationPullingFastIntervalSeconds);
        if (!string.IsNullOrEmpty(info.redirect)) Redirect(info.redirect);
    }

    /// <summary>A server that this version does not know is no reason to stop.</summary>
    private void Redirect(string name)
    {
        if (Enum.TryParse(name, out BackendEnvironment other) && GetSVServerURL(other) is { } address)
            (m_BackendPointingTo, m_SVRequestsManager.m_BaseUrl) = (other, address);
        else Log.Error($"[PersistentManagers] The server sends us to {name}, which has no address.");
    }
}
