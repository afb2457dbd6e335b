using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Logs in while the game is running: after a start without a connection, as soon as there is one, and when the server no longer knows the player.
/// </summary>
public sealed partial class PersistentManagers
{
    private const int SecondsBetweenChecks = 10, MostSecondsBetweenLogins = 300, OrderOfIcon = 780;

    /// <summary>The spinner in a corner during a login.</summary>
    private readonly Canvas m_RecoverConnectionIcon = new()
    {
        Name = "Reconnecting",
        Order = OrderOfIcon,
        Active = false,
        BlocksTouches = false,
        Children =
        [
            new RadialLoading { Width = 60, Height = 60, Anchors = Anchors.TopRight, Position = new(-Space.M - 30, 200), Color = Palette.Ivory },
        ],
    };

    /// <summary>Held by everything that waits for the login. The icon is visible while it is held.</summary>
    private readonly Hold m_WaitForLogin = new();

    private Routine? m_Reconnection;

    private IEnumerator ReconnectLoop()
    {
        // If the start did not wait for a server, the first check comes here, once the start is over.
        if (m_HasConnection == ConnectionState.UNDEFINED) yield return Wait.Until(() => m_SceneController.IsShown);
        for (var isReachable = false; !isReachable;)
        {
            if (m_HasConnection == ConnectionState.NOT_CONNECTED) yield return Wait.Seconds(SecondsBetweenChecks);
            yield return m_SVRequestsManager.CheckInternetByDns(found => isReachable = found);
            if (!isReachable) m_HasConnection = ConnectionState.NOT_CONNECTED;
        }
        ServerInfoResponse? info = null;
        yield return ServerInfoRequests.GetServerInfo((_, reply, _) => info = reply);
        Follow(info);
        if (info != null && !MayPlay(info))
        {
            yield return Wait.Until(() => !IsInLevel);
            yield return TellOfNewVersion();
            yield break;
        }
        yield return RecoverConnection();
    }

    /// <summary>Called when the server no longer knows the player who is signed in. A login that is in progress handles that itself.</summary>
    internal void OnSignInLost()
    {
        if (m_ValidationEnabled) m_Reconnection = StartRoutine(RecoverConnection());
    }

    private IEnumerator RecoverConnection()
    {
        using var pause = m_ValidationPause.Take(nameof(RecoverConnection));
        for (var seconds = SecondsBetweenChecks; ; seconds = Math.Min(2 * seconds, MostSecondsBetweenLogins))
        {
            var (code, message, isDiscarded) = (ResponseCode.UNDEFINED, "", false);
            yield return Wait.Until(() => !IsInLevel && !IsValidating());
            yield return LogInBehindGame((result, text) => (code, message) = (result, text));
            // Not earlier: as soon as there is a connection, screens send requests, and the server must know who sends them.
            m_HasConnection = code is ResponseCode.SUCCESS or ResponseCode.RELOAD or ResponseCode.RECOVER_FAILED
                ? ConnectionState.CONNECTED
                : ConnectionState.NOT_CONNECTED;
            switch (code)
            {
                case ResponseCode.SUCCESS:
                    OnSignedIn();
                    StartRoutine(InitializePurchasesAndEvents());
                    yield break;

                // The server is away or failing. The game works without it, so the player is not told.
                case ResponseCode.NOT_FOUND or ResponseCode.UNDEFINED or ResponseCode.HANDLED_ERROR:
                case var _ when code.IsAway:
                    break;

                // This version is too old for the server. The game continues without it.
                case ResponseCode.PRECONDITION_FAILED:
                    yield return TellOfError(
                        LocalizedTexts.LocalVersionMissmatch, LocalizedTexts.LocalDataOutdated, "TID_LOCAL_DATA_OUTDATED", onClose: QuitApplication);
                    yield break;

                case ResponseCode.RELOAD:
                    StartRoutine(ReloadPlayer(ForgetPlayer));
                    yield break;

                case ResponseCode.RECOVER_FAILED:
                    yield return AskForProgress(discard: () => isDiscarded = true);
                    if (!isDiscarded) break;
                    StartRoutine(ReloadPlayer(DiscardProgress));
                    yield break;

                default:
                    yield return RetryOrTell("RECOVER_ERROR", message);
                    break;
            }
            yield return Wait.Seconds(seconds);
        }
    }

    private IEnumerator LogInBehindGame(Action<ResponseCode, string> callback)
    {
        // The home server answers within a moment, too fast for an icon.
        using var wait = m_SVRequestsManager.HomeServer == null ? m_WaitForLogin.Take(nameof(LogInBehindGame)) : null;
        yield return LoginApi.Login(m_CloudManager, m_OrrinDataManager.m_GameLogicManager, callback);
    }

    private void ShowWaitForLogin()
    {
        if (!m_RecoverConnectionIcon.IsDestroyed) m_RecoverConnectionIcon.Active = m_WaitForLogin.IsHeld;
    }
}
