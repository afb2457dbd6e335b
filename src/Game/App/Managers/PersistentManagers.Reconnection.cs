using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Logs in behind the game: after a start without a connection, as soon as there is one, and when the server knows the player no more.
/// </summary>
public sealed partial class PersistentManagers
{
    private const int SecondsBetweenChecks = 10, MostSecondsBetweenLogins = 300, OrderOfIcon = 780;

    /// <summary>Turns in a corner during a login.</summary>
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

    /// <summary>Somebody waits for the login, which the icon shows.</summary>
    private readonly Hold m_WaitForLogin = new();

    private Routine? m_Reconnection;

    private IEnumerator ReconnectLoop()
    {
        // A start that has waited for no server leaves it to us to ask for the first time, once it is over.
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

    /// <summary>The server does not know the player who is signed in any more. A login that is under way sees to that itself.</summary>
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
            // Not earlier: screens would ask a server that does not know who asks.
            m_HasConnection = code is ResponseCode.SUCCESS or ResponseCode.RELOAD or ResponseCode.RECOVER_FAILED
                ? ConnectionState.CONNECTED
                : ConnectionState.NOT_CONNECTED;
            switch (code)
            {
                case ResponseCode.SUCCESS:
                    OnSignedIn();
                    StartRoutine(InitializePurchasesAndEvents());
                    yield break;

                // The server is away or not itself, which need not trouble whoever plays without it.
                case ResponseCode.NOT_FOUND or ResponseCode.UNDEFINED or ResponseCode.HANDLED_ERROR:
                case var _ when code.IsAway:
                    break;

                // The game goes on without the server.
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
        // The one at home is there within a moment.
        using var wait = m_SVRequestsManager.HomeServer == null ? m_WaitForLogin.Take(nameof(LogInBehindGame)) : null;
        yield return LoginApi.Login(m_CloudManager, m_OrrinDataManager.m_GameLogicManager, callback);
    }

    private void ShowWaitForLogin()
    {
        if (!m_RecoverConnectionIcon.IsDestroyed) m_RecoverConnectionIcon.Active = m_WaitForLogin.IsHeld;
    }
}
