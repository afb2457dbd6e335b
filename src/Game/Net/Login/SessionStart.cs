using System.Text.Json.Nodes;
using Starveil.Ui;

namespace Starveil.Net;

/// <summary>
/// Brings together what the device and the server know of a player who has just signed in. The server gets what was played without it, and
/// in the end both have the same document. Nothing leaves the device before the server has it.
/// </summary>
internal sealed class SessionStart(PersistentManagers managers)
{
    private readonly GameLogicManager m_Rules = managers.m_OrrinDataManager.m_GameLogicManager;
    private ResponseCode m_Code = ResponseCode.UNDEFINED;
    private string m_Message = "";
    private SessionResponse? m_Session;

    /// <summary>The document that is being played.</summary>
    private PlayerData? Played => m_Rules.m_PlayerData;

    /// <summary>Where the game of somebody without an account is saved.</summary>
    private static string DevicePath => JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID);

    public IEnumerator Run(Action<ResponseCode, SessionResponse?, string> callback)
    {
        yield return Synchronise();
        if (m_Code == ResponseCode.SUCCESS && m_Session!.EULAUpdate) yield return managers.ShowEULA(sendRequest: true);
        callback(m_Code, m_Code == ResponseCode.SUCCESS ? m_Session : null, m_Message);
    }

    private IEnumerator Synchronise()
    {
        yield return WaitWhileLevelIsPlayed();
        m_Rules.SaveOnDevice();
        var isGuestOfDevice = Played?.id == PlayerData.LOCAL_ID;
        var saved = isGuestOfDevice ? null : m_Rules.LoadLocal(JsonFileUtility.GetPlayerDataFilePath());
        if (saved != null)
        {
            yield return Upload(saved);
            if (m_Code != ResponseCode.SUCCESS) yield break;
        }
        yield return OpenSession(saved == null);
        if (m_Code != ResponseCode.SUCCESS) yield break;

        if (saved == null && m_Session!.player!.m_SaveTimeTicks == 0)
        {
            // The game has gone on while the server was asked.
            yield return WaitWhileLevelIsPlayed();
            m_Rules.SaveOnDevice();
            if (m_Rules.LoadLocal(DevicePath) is { } guest)
            {
                yield return HandOver(guest, isGuestOfDevice);
                yield break;
            }
        }
        if (Played is not { } played || managers.m_Reloading) yield break;
        // What is played goes on, unless the player who has signed in turns out to be somebody else.
        if (played.id != m_Session!.player!.id) yield return ForgetPlayer();
        else m_Session.player = played;
    }

    /// <summary>Opens the session for the build that has written the device's game, so that the server can refuse what it cannot read.</summary>
    private IEnumerator OpenSession(bool mayBringDeviceGame)
    {
        if (mayBringDeviceGame && m_Rules.LoadLocal(DevicePath) is { } guest)
        {
            SetBuildOf(JsonNode.Parse(guest)!);
            yield return PlayerApi.GetSession(Take);
            if (m_Code != ResponseCode.PRECONDITION_FAILED) yield break;
            DiscardDeviceGame();
        }
        yield return PlayerApi.GetSession(Take);
    }

    /// <summary>The server has nothing of this player yet: what he did without an account becomes his.</summary>
    private IEnumerator HandOver(string guest, bool isPlayed)
    {
        var document = JsonNode.Parse(guest)!;
        document["id"] = GameUtils.GetUserId();
        yield return Upload(document.ToJsonString());
        if (m_Code != ResponseCode.SUCCESS) yield break;

        var path = JsonFileUtility.GetPlayerDataFilePath();
        if (isPlayed && Played is { } played)
        {
            managers.m_LastPlayerId = played.id = m_Session!.player!.id;
            m_Session.player = played;
            m_Rules.m_PlayerDataPath = path;
            m_Rules.SaveOnDevice();
            if (m_Rules.m_SaveProblem == null) m_Rules.DeleteLocal(DevicePath);
        }
        else
        {
            SafeFile.Write(path, document.ToJsonString());
            m_Rules.DeleteLocal(DevicePath);
            yield return PlayerApi.GetSession(Take);
        }
    }

    private IEnumerator Upload(string text)
    {
        var document = JsonNode.Parse(text)!;
        SetBuildOf(document);
        yield return PlayerApi.RecoverPlayerData(
            new ValidateDataRequest { playerDataString = text, validate = managers.m_ValidateData }, (code, message) => (m_Code, m_Message) = (code, message));
        if (m_Code == ResponseCode.CONNECTION_ERROR) yield break;
        ForgetJournal(document);
        if (m_Code != ResponseCode.SUCCESS) m_Code = ResponseCode.RECOVER_FAILED;
    }

    /// <summary>The server has judged these entries. What was done while it did so is still to be sent.</summary>
    private void ForgetJournal(JsonNode document)
    {
        if (Played?.m_PendingEventsToValidate is not { } journal || document[nameof(PlayerData.m_PendingEventsToValidate)] is not JsonArray sent) return;
        var known = journal.Zip(sent).TakeWhile(pair =>
            pair.First.m_TimeStamp == (long?)pair.Second?[nameof(PlayerData.PendingEvents.m_TimeStamp)]).Count();
        journal.RemoveRange(0, known);
    }

    /// <summary>The device has played somebody else. He is saved no more, and whoever hears of it takes him off the screen and logs in anew.</summary>
    private IEnumerator ForgetPlayer()
    {
        yield return WaitWhileLevelIsPlayed();
        DiscardDeviceGame();
        m_Rules.m_PlayerDataPath = "";
        (m_Code, m_Message) = (ResponseCode.RELOAD, "");
    }

    private static void DiscardDeviceGame()
    {
        if (SafeFile.SetAside(DevicePath) is { } aside) Log.Info($"[SessionStart] The game of this device was put aside as {aside}", toCrashReport: true);
    }

    /// <summary>Documents are neither changed under a running level nor saved in the middle of one.</summary>
    private static Wait WaitWhileLevelIsPlayed() => Wait.Until(() => !PersistentManagers.IsInLevel);

    private static void SetBuildOf(JsonNode document)
    {
        if ((string?)document[nameof(PlayerData.lastBuild)] is { Length: > 0 } build) PersistentManagers.m_SVRequestsManager.SetOneShotHeader("Build", build);
    }

    private void Take(ResponseCode code, SessionResponse? session, string message) => (m_Code, m_Session, m_Message) = (code, session, "");
}
