using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>Levels as they were played, for whoever looks into what happened there.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>Hands over the id by which the server knows the replay; an empty one when it was not kept.</summary>
        public static IEnumerator UploadReplay(Board.ReplayData replay, Action<ResponseCode, string, string> callback) =>
            Ask<string>(response => Server.PostWithBody(response, replay, "players/self/replay"),
                (code, id, message) => callback(code, id ?? "", message));

        public static IEnumerator GetReplay(string replayId, Action<ResponseCode, Board.ReplayData?, string> callback) =>
            Ask<Board.ReplayData>(response => Server.Get(response, $"players/self/replay/{Escape(replayId)}"), callback);
    }
}
