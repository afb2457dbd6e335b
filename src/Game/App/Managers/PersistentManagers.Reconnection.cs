using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>After a start without a connection, logs in behind the game as soon as there is one.</summary>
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
        Children = [new RadialLoading { Width = 60, Height = 60, Anchors = Anchors.TopRight, Position = new(-Space.M - 30, 200), Color = Palette.Ivory }],
    };

    private Routine? m_Reconnection;

    private IEnumerator ReconnectLoop()
    {
        while (!IsOnline())
        {
            yield return Wait.Seconds(SecondsBetweenChecks);
            yield return m_SVRequestsManager.CheckInternetByDns(SetConnectionFromCheck);
        }
        yield return RecoverConnection();
    }

    private IEnumerator RecoverConnection()
    {
        using var pause = m_ValidationPause.Take(nameof(RecoverConnection));
        for (var seconds = SecondsBetweenChecks; ; seconds = Math.Min(2 * seconds, MostSecondsBetweenLogins))
        {
            var (code, message, isDiscarded) = (ResponseCode.UNDEFINED, "", false);
            yield return Wait.Until(() => !IsInLevel);
            yield return LogInBehindGame((result, text) => (code, message) = (result, text));
            switch (code)
            {
                case ResponseCode.SUCCESS:
                    OnSignedIn();
                    StartRoutine(InitializePurchasesAndEvents());
                    yield break;

                // The server is away or not itself, which need not trouble whoever plays without it.
                case ResponseCode.CONNECTION_ERROR or ResponseCode.NOT_FOUND or ResponseCode.TOO_MANY_REQUESTS or ResponseCode.SERVICE_UNAVAILABLE
                    or ResponseCode.UNDEFINED or ResponseCode.INTERNAL_ERROR:
                    break;

                // The game goes on without the server.
                case ResponseCode.PRECONDITION_FAILED:
                    m_HasConnection = ConnectionState.NOT_CONNECTED;
                    yield return TellOfError(LocalizedTexts.LocalVersionMissmatch, LocalizedTexts.LocalDataOutdated, "TID_LOCAL_DATA_OUTDATED", onClose: QuitApplication);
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
        m_RecoverConnectionIcon.Active = true;
        try
        {
            yield return LoginApi.Login(m_CloudManager, m_OrrinDataManager.m_GameLogicManager, callback);
        }
        finally
        {
            if (!m_RecoverConnectionIcon.IsDestroyed) m_RecoverConnectionIcon.Active = false;
        }
    }
}
