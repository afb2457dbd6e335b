using System.Text.Json.Nodes;

namespace Starveil.Net;

/// <summary>
/// Reconciles what the device and the server know of a player who has just signed in. The server gets what was played without it, and in the end both
/// have the same document. Nothing is deleted from the device before the server has it, and a connection that breaks at any point costs nothing: the
/// next login continues from there.
/// </summary>
internal sealed class SessionStart(PersistentManagers managers)
{
    /// <summary>The game that is on the device. One that is being played takes precedence over one that is only saved.</summary>
    private enum Game
    {
        NONE,
        SAVED_BY_GUEST,
        SAVED_BY_PLAYER,
        PLAYED_BY_GUEST,
        PLAYED_BY_PLAYER,

        /// <summary>The player has got further elsewhere, such as on another device.</summary>
        PLAYED_BEHIND,

        PLAYED_BY_OTHER,
    }

    private enum Outcome
    {
        /// <summary>Play the server's document.</summary>
        TAKE_SERVERS,

        /// <summary>Continue the game on the device. The server knows all of it, and may add gifts.</summary>
        PLAY_ON,

        /// <summary>Turn the game without an account into the player's, and sign in again with it.</summary>
        HAND_OVER,

        /// <summary>Remove the game from the screen, because it cannot continue, and log in again.</summary>
        RELOAD,

        /// <summary>Fail, because the server has accepted a game, but says that it has none.</summary>
        DISTRUST,
    }

    private readonly GameLogicManager m_Rules = managers.m_OrrinDataManager.m_GameLogicManager;
    private readonly SavedGames m_Games = new(managers);
    private ResponseCode m_Code = ResponseCode.UNDEFINED;
    private string m_Message = "";
    private SessionResponse? m_Session;

    /// <summary>The game without an account, as JSON, while it can still become the player's.</summary>
    private string? m_GuestsGame;

    private bool m_IsUploaded;

    /// <summary>Whether the server could not read what was uploaded, and continues with an older game.</summary>
    private bool m_IsUnread;

    /// <summary>The document that is being played; null during a reload.</summary>
    private PlayerData? Played => managers.m_Reloading ? null : m_Rules.m_PlayerData;

    public IEnumerator Run(Action<ResponseCode, SessionResponse?, string> callback)
    {
        var outcome = Outcome.HAND_OVER;
        while (outcome == Outcome.HAND_OVER && m_Code is ResponseCode.UNDEFINED or ResponseCode.SUCCESS)
        {
            yield return Exchange();
            if (m_Code != ResponseCode.SUCCESS) break;
            var game = FindGame();
            outcome = Decide(game, isOnServer: m_Session!.player!.m_SaveTimeTicks != 0);
            Log.Info($"[SessionStart] {game}: {outcome}", toCrashReport: true);
            Follow(outcome);
        }
        if (m_Code == ResponseCode.SUCCESS && m_Session!.EULAUpdate) yield return managers.ShowEULA(sendRequest: true);
        callback(m_Code, m_Code == ResponseCode.SUCCESS ? m_Session : null, m_Message);
    }

    private static Outcome Decide(Game game, bool isOnServer) => (game, isOnServer) switch
    {
        (Game.NONE, _) => Outcome.TAKE_SERVERS,
        (Game.SAVED_BY_GUEST, false) => Outcome.HAND_OVER,
        (Game.SAVED_BY_GUEST, true) => Outcome.TAKE_SERVERS,
        (Game.SAVED_BY_PLAYER, false) => Outcome.DISTRUST,
        (Game.SAVED_BY_PLAYER, true) => Outcome.TAKE_SERVERS,
        (Game.PLAYED_BY_GUEST, false) => Outcome.HAND_OVER,
        (Game.PLAYED_BY_GUEST, true) => Outcome.RELOAD,
        (Game.PLAYED_BY_PLAYER, _) => Outcome.PLAY_ON,
        _ => Outcome.RELOAD,
    };

    private Game FindGame() => Played switch
    {
        { id: PlayerData.LOCAL_ID } => Game.PLAYED_BY_GUEST,
        { } played when played.id != m_Session!.player!.id => Game.PLAYED_BY_OTHER,
        { } played => played.m_Level < m_Session!.player!.m_Level ? Game.PLAYED_BEHIND : Game.PLAYED_BY_PLAYER,
        null when m_IsUploaded => Game.SAVED_BY_PLAYER,
        null when m_GuestsGame != null => Game.SAVED_BY_GUEST,
        null => Game.NONE,
    };

    private void Follow(Outcome outcome)
    {
        switch (outcome)
        {
            case Outcome.HAND_OVER when !m_Games.GiveToPlayer():
                // If the player stayed signed in, a start without a connection would not find the game.
                managers.m_CloudManager.m_CloudHandler.LogoutUser();
                m_Code = ResponseCode.INTERNAL_ERROR;
                break;

            case Outcome.TAKE_SERVERS:
                if (m_IsUnread) m_Games.SetPlayersAside();
                m_Games.SetGuestsAside();
                break;

            case Outcome.PLAY_ON:
                if (m_Session!.player!.m_SaveTimeTicks != 0) m_Rules.CatchUp(m_Session.player);
                m_Session.player = Played;
                break;

            case Outcome.RELOAD:
                // Save what was done during the request. After that, this game must not be saved any more.
                m_Rules.SaveOnDevice();
                m_Rules.m_PlayerDataPath = "";
                m_Games.SetGuestsAside();
                m_Code = ResponseCode.RELOAD;
                break;

            case Outcome.DISTRUST:
                m_Code = ResponseCode.INTERNAL_ERROR;
                break;
        }
    }

    /// <summary>Sends the server what was played without it, and opens a session.</summary>
    private IEnumerator Exchange()
    {
        yield return WaitWhileLevelIsPlayed();
        m_Rules.SaveOnDevice();
        if (m_Games.LoadPlayers() is { } game)
        {
            yield return Upload(game);
            if (m_Code == ResponseCode.SUCCESS) yield return PlayerApi.GetSession(Take);
        }
        else
        {
            yield return OpenSessionOfGuest();
        }
        // The player may have begun a level during the request.
        yield return WaitWhileLevelIsPlayed();
    }

    /// <summary>
    /// Opens the session for the build that has written the game on the device, so that the server can refuse a game that it cannot read.
    /// </summary>
    private IEnumerator OpenSessionOfGuest()
    {
        m_GuestsGame = m_Games.LoadGuests();
        if (m_GuestsGame != null) SetBuildOf(m_GuestsGame);
        yield return PlayerApi.GetSession(Take);
        if (m_GuestsGame == null || m_Code != ResponseCode.PRECONDITION_FAILED) yield break;
        // Either that game is too old or this program is. Ask again for this program.
        yield return PlayerApi.GetSession(Take);
        if (m_Code != ResponseCode.SUCCESS) yield break;
        m_Games.SetGuestsAside();
        m_GuestsGame = null;
    }

    private IEnumerator Upload(string game)
    {
        SetBuildOf(game);
        var journal = m_Rules.m_PlayerData?.id == GameUtils.GetUserId() ? m_Rules.m_PlayerData.m_PendingEventsToValidate : null;
        var sent = journal?.Count ?? 0;
        var request = new ValidateDataRequest { playerDataString = game, validate = managers.m_ValidateData };
        yield return PlayerApi.RecoverPlayerData(request, (code, message) => (m_Code, m_Message) = (code, message));
        if (m_Code.IsAway || m_Code.IsPlayerRefused) yield break;

        // The server has checked these entries. Those that were added meanwhile are still to be sent.
        if (journal != null) managers.NoteConfirmation(journal.GetRange(0, sent));
        journal?.RemoveRange(0, sent);
        m_IsUploaded = true;
        m_IsUnread = m_Code == ResponseCode.VERSION_MISMATCH;
        m_Code = m_IsUnread || m_Code == ResponseCode.SUCCESS ? ResponseCode.SUCCESS : ResponseCode.RECOVER_FAILED;
    }

    /// <summary>A document must not be replaced during a level, or saved in the middle of one.</summary>
    private static Wait WaitWhileLevelIsPlayed() => Wait.Until(() => !PersistentManagers.IsInLevel);

    private static void SetBuildOf(string game)
    {
        if ((string?)JsonNode.Parse(game)![nameof(PlayerData.lastBuild)] is { Length: > 0 } build)
            PersistentManagers.m_SVRequestsManager.SetOneShotHeader("Build", build);
    }

    private void Take(ResponseCode code, SessionResponse? session, string message) => (m_Code, m_Session, m_Message) = (code, session, "");
}
