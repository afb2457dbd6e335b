using Starveil.Ui;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The requests that carry the player's whole document.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>
        /// Sends the server what was played without it, opens a session, and decides which document the game continues with. Calls back once; with
        /// <see cref="ResponseCode.RELOAD"/> if the game on the device belongs to another player than the one who is signed in.
        /// </summary>
        public static IEnumerator StartSession(Action<ResponseCode, SessionResponse?, string> callback) =>
            new SessionStart(PersistentManagers.Instance).Run(callback);

        /// <summary>Makes the server check what the player did.</summary>
        public static IEnumerator ValidatePlayerData(
            ValidateDataRequest request, Action<ResponseCode, ValidatePlayerDataResponse?, string> callback) =>
            Ask<ValidatePlayerDataResponse>(
                response => Server.PostWithBody(response, request, "players/self/validate"), callback, CredentialsRefusal, isNeeded: true);

        /// <summary>Makes the server check a document with everything that is still in its journal.</summary>
        public static IEnumerator ValidatePlayerDataDebug(PlayerData player, Action<ResponseCode, ValidatePlayerDataResponse?, string> callback)
        {
            var request = new PlayerApi.DebugValidatePlayerDataRequest { events = player.m_PendingEventsToValidate, playerData = player };
            return Ask<ValidatePlayerDataResponse>(
                response => Server.PostWithBody(response, request, "players/self/validateDebug"), callback, CredentialsRefusal);
        }

        /// <summary>Sends the server a whole document.</summary>
        public static IEnumerator UpdatePlayer(PlayerData player, Action<ResponseCode, string> callback)
        {
            return Tell(response => Server.PutWithBody(response, player, "players/self"), Take, CredentialsRefusal);

            void Take(ResponseCode code, string message)
            {
                callback(code, message);
                if (code == ResponseCode.SUCCESS) GameUtils.PlayerData.m_PreviousCollectionValue = null;
            }
        }

        /// <summary>Requests everything that the server has for the player and that the game has not taken yet, by id.</summary>
        public static IEnumerator GetPendingEvents(Action<ResponseCode, Dictionary<string, PlayerData.PendingServerEvents>?, string> callback) =>
            Ask<Dictionary<string, PlayerData.PendingServerEvents>>(
                response => Server.Get(response, "players/self/pending-events"), callback, CredentialsRefusal);

        internal static IEnumerator GetSession(Action<ResponseCode, SessionResponse?, string> callback)
        {
            var managers = PersistentManagers.Instance;
            Server.SetOneShotHeader("DeviceId", DeviceIdentity.UniqueId);
            Server.SetOneShotHeader("DeviceModel", DeviceIdentity.Model);
            Server.SetOneShotHeader("Language", Localization.CurrentCode);
            Server.SetOneShotHeader("OS", DeviceIdentity.OperatingSystem);
            var query = managers.m_PreviousSessionDuration is { } seconds ? $"?previousSessionDuration={seconds}" : "";
            return Ask<SessionResponse>(response => Server.Get(response, "players/self/session" + query), Take, CredentialsRefusal, isNeeded: true);

            void Take(ResponseCode code, SessionResponse? session, string message)
            {
                // The duration is only reported once.
                if (code == ResponseCode.SUCCESS) managers.m_PreviousSessionDuration = null;
                if (code == ResponseCode.SUCCESS && GameLogicManager.FindDamage(session!.player) is { } damage)
                {
                    Log.Error($"[PlayerApi] The server's document cannot be played: {damage}");
                    code = ResponseCode.INTERNAL_ERROR;
                }
                callback(code, session, message);
            }
        }

        /// <summary>
        /// Sends the server a saved game, with everything that it has missed. <see cref="ResponseCode.VERSION_MISMATCH"/> means that the server has
        /// left out what it could not read.
        /// </summary>
        internal static IEnumerator RecoverPlayerData(ValidateDataRequest request, Action<ResponseCode, string> callback) =>
            Tell(response => Server.PutWithBody(response, request, "players/self/recover"), callback, code => code switch
            {
                ResponseCode.SUCCESS or ResponseCode.VERSION_MISMATCH => (code, ""),
                ResponseCode.CONNECTION_ERROR => (code, ApiTexts.CheckConnection),
                _ => (code, ApiTexts.NotRestored),
            });
    }
}
