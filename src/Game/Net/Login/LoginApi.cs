using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>Signs the player in with the game server and loads their document.</summary>
public static partial class LoginApi
{
    /// <summary>Signs in, as a guest if the player has no account, and starts their session. Calls back once.</summary>
    public static IEnumerator Login(CloudManager cloud, GameLogicManager rules, Action<ResponseCode, string> callback)
    {
        var (result, handler) = (new Result(), cloud.m_CloudHandler);
        if (!handler.CurrentUserIsAnonymous())
        {
            var renewal = ResponseCode.SUCCESS;
            yield return StartSession(rules, result);
            if (result.Code.IsPlayerRefused)
            {
                // Perhaps a proxy has refused the request. A server that knows the player signs them in again.
                yield return handler.RequestToken(code => renewal = code);
                if (renewal == ResponseCode.SUCCESS) yield return StartSession(rules, result);
                // The proxy still refuses it, so the server is away.
                if (result.Code.IsPlayerRefused) result.Take(renewal == ResponseCode.SUCCESS ? ResponseCode.SERVICE_UNAVAILABLE : renewal, "");
            }
            if (renewal != ResponseCode.UNAUTHORIZED)
            {
                callback(result.Code, result.Message);
                yield break;
            }
            // The server has forgotten the player, but it may know the device. If not, the game on the device becomes that of a new player.
            yield return Wait.Until(() => !PersistentManagers.IsInLevel);
            if (!new SavedGames(PersistentManagers.Instance).LeaveToGuest(handler))
            {
                callback(ResponseCode.INTERNAL_ERROR, "");
                yield break;
            }
        }

        yield return LoginAsGuest(result.Take, handler);
        var isNew = result.Code == ResponseCode.NOT_FOUND;
        if (isNew) yield return RegisterGuest(result.Take, handler);
        if (result.Code == ResponseCode.SUCCESS) yield return StartSession(rules, result);
        else Log.Error($"[LoginApi] The guest was not signed in: {result.Code} - {result.Message}");
        // New players have nothing online that they would have to wait for. The next login recognises their device.
        if (isNew && result.Code.IsAway && !File.Exists(JsonFileUtility.GetPlayerDataFilePath())) handler.LogoutUser();
        callback(result.Code, result.Message);
    }

    /// <summary>Tells the server that the player has accepted the changed licence agreement.</summary>
    public static IEnumerator AcceptEulaUpdate(Action<ResponseCode, string> callback) =>
        Tell(response => Server.PutWithBody(response, "", "users/self/eula"), callback);

    private static IEnumerator StartSession(GameLogicManager rules, Result result)
    {
        SessionResponse? session = null;
        yield return PlayerApi.StartSession((code, reply, message) =>
        {
            result.Take(code, message);
            session = reply;
        });
        if (session != null) ApplySession(rules, session);
        else Log.Error($"[LoginApi] No session was opened: {result.Message} {result.Code}");
    }

    private sealed class Result
    {
        public ResponseCode Code { get; private set; } = ResponseCode.UNDEFINED;
        public string Message { get; private set; } = "";

        public void Take(ResponseCode code, string message) => (Code, Message) = (code, message);
    }
}
