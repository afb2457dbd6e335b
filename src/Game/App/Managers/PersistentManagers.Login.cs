using Starveil.Analytics;
using Starveil.Content;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Brings the player's document into the rules engine: from the server, or without a connection from the device.</summary>
public sealed partial class PersistentManagers
{
    /// <summary>The id of the document that was played last in this run. Another document begins a new session.</summary>
    public string m_LastPlayerId { get; set; } = "";

    /// <summary>Logs the player in. Ends when their document is loaded, or when the program is about to close.</summary>
    public IEnumerator Login()
    {
        yield return WaitForSavedGames();
        if (!GameUtils.IsLicenceAccepted)
        {
            yield return ShowEULA(sendRequest: false);
            m_LoadingScreenManager.ShowWelcome();
        }
        m_AnalyticsManager.Initialize();
        yield return IsOnline() ? OnlineLogin() : OfflineStart();
    }

    /// <summary>Shows the licence agreement until it is accepted.</summary>
    /// <param name="sendRequest">True if the agreement has changed. The server is then told that the player has accepted it again.</param>
    public IEnumerator ShowEULA(bool sendRequest)
    {
        using var answering = m_InputManager.LetAnswer();
        PopupAcceptEulaHandler? agreement = null;
        while (agreement is not { m_Accepted: true })
        {
            yield return m_PopupManager.Show(PopupManager.PopupType.ACCEPT_EULA, popup =>
            {
                agreement = popup.GetComponent<PopupAcceptEulaHandler>()!;
                agreement.Setup(sendRequest);
            });
            yield return null;
        }
    }

    /// <summary>Continues with the document on the device, or creates a new one.</summary>
    public IEnumerator OfflineStart()
    {
        // After an interrupted first login, the player is signed in, but their progress is still in the file for players without an account.
        var owner = File.Exists(JsonFileUtility.GetPlayerDataFilePath()) || !File.Exists(JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID))
            ? GameUtils.GetUserId()
            : PlayerData.LOCAL_ID;
        var reading = ReadSave(JsonFileUtility.GetDataPath(owner));
        yield return reading;
        yield return Wait.Until(m_OrrinDataManager.IsDataCollectionLoaded);
        var (player, isDamaged) = reading.Result;
        player?.id = owner;
        // The home server has a copy of everything, but the start has not waited for it.
        if (isDamaged) yield return CheckConnection();
        if (IsOnline())
        {
            yield return OnlineLogin();
            yield break;
        }
        if (isDamaged) yield return TellOfDamage(isAnythingLeft: player != null);

        if (player == null && m_CloudManager.m_CloudHandler is { } cloud && cloud.IsUserLoaded() && !cloud.CurrentUserIsAnonymous())
        {
            yield return TryAgainOnline(LocalizedTexts.DataFoundRemotely, LocalizedTexts.ConnectToRecvoer, "TID_CONNECT_TO_RECVOER");
        }
        // A remote server has to convert documents from other versions. If there is none, the rules fill in what is new.
        else if (player != null && m_SVRequestsManager is { m_BaseUrl: not null, HomeServer: null } && !IsThisVersion(player.lastBuild ?? ""))
        {
            yield return TryAgainOnline(LocalizedTexts.LocalVersionMissmatch, LocalizedTexts.LocalDataOutdated, "TID_LOCAL_DATA_OUTDATED");
        }
        else
        {
            player ??= CreatePlayer();
            LoginApi.AdoptPlayerData(m_OrrinDataManager.m_GameLogicManager, player);
        }
    }

    /// <summary>Reads the file in the background while the catalogue loads, which takes as long.</summary>
    private static Task<(PlayerData? Player, bool IsDamaged)> ReadSave(string path) => Task.Run(() =>
    {
        var isDamaged = false;
        var player = SafeFile.Read(path, GameLogicManager.ParseDocument, (message, cause) =>
        {
            isDamaged = true;
            Log.Error($"[PersistentManagers] {message}: {cause.Message}");
        });
        return (player, isDamaged);
    });

    /// <summary>For problems that only the server can solve. The player can try again as often as they like, or quit.</summary>
    private IEnumerator TryAgainOnline(string title, string message, string source)
    {
        yield return TellOfError(title, message, source, onClose: QuitApplication);
        yield return m_SVRequestsManager.CheckInternetByDns(SetConnectionFromCheck);
        yield return Login();
    }

    private void SetConnectionFromCheck(bool reachable) => m_HasConnection = reachable ? ConnectionState.CONNECTED : ConnectionState.NOT_CONNECTED;

    private PlayerData CreatePlayer()
    {
        var (player, rules) = (new PlayerData(), m_OrrinDataManager.m_GameLogicManager);
        player.ResetToDefault(rules.GetFirstJewelId());
        // The first jewel has a value even before the player works on it.
        player.m_RealCollectionValue = rules.GetJewelDef(rules.GetFirstJewelId())!.m_BaseValue;
        (player.abSelection, player.lastBuild) = m_OrrinDataManager.GetPlayerABValue(GetBuildVersion(withGroup: true));
        player.country = DeviceIdentity.Country;
        return player;
    }

    private IEnumerator OnlineLogin()
    {
        yield return Wait.Until(m_OrrinDataManager.IsDataCollectionLoaded);
        for (var isToldOfError = false; !IsQuitting;)
        {
            var (code, message) = (ResponseCode.UNDEFINED, "");
            yield return LoginApi.Login(m_CloudManager, m_OrrinDataManager.m_GameLogicManager, (result, text) => (code, message) = (result, text));
            switch (code)
            {
                case ResponseCode.SUCCESS:
                    OnSignedIn();
                    if (DeepLinkHandler.GetDeepLinkReferralParam() is { Length: > 0 } referral) StartRoutine(UserApi.SetReferralCode(referral));
                    yield break;

                case ResponseCode.CONNECTION_ERROR when !isToldOfError:
                    yield return TellOfConnectionError();
                    isToldOfError = true;
                    break;

                case ResponseCode.PRECONDITION_FAILED:
                    yield return TellOfNewVersion();
                    yield break;

                case ResponseCode.RECOVER_FAILED:
                    yield return AskForProgress(discard: DiscardProgress);
                    break;

                case ResponseCode.RELOAD:
                    ForgetPlayer();
                    break;

                // The server is away, or has failed again after the player was told. They can't do anything about it, so they play without it.
                case ResponseCode.HANDLED_ERROR:
                case var _ when code.IsAway || isToldOfError:
                    m_HasConnection = ConnectionState.NOT_CONNECTED;
                    yield return OfflineStart();
                    yield break;

                default:
                    yield return RetryOrTell("LOGIN_ERROR", message);
                    isToldOfError = m_Retries.GetValueOrDefault("LOGIN_ERROR") > SilentRetries;
                    break;
            }
        }
    }

    /// <summary>Requests everything else about the player from the server, and begins to listen for its notifications.</summary>
    private void OnSignedIn()
    {
        ClearRetries();
        TrackingService.SetUserId(GameUtils.GetUserId());
        if (GameUtils.PlayerData is { } player) ExternalImageLoader.ClearDiskCache(player);
        StartRoutine(m_GameCachesManager.Initialize());
        m_NotificationManager.OnLogin();
    }

    /// <summary>Unloads the document, so that the next login loads another one. No scene may be left that shows it.</summary>
    private void ForgetPlayer() => m_OrrinDataManager.m_GameLogicManager.SetPlayerData(null, "", OnSave: null, saveLocal: true);

    /// <summary>
    /// Continues with the progress on the server. The progress on the device is only set aside, whether or not the player has an account.
    /// </summary>
    private void DiscardProgress()
    {
        ForgetPlayer();
        var aside = SafeFile.SetAside(JsonFileUtility.GetPlayerDataFilePath()) ?? SafeFile.SetAside(JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID));
        Log.Info($"[PersistentManagers] The player's progress was set aside as {aside}", toCrashReport: true);
    }
}
