using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>Recordings of levels, for developers who look into a problem.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>Uploads a replay. The callback gets its id on the server, or an empty one if the replay was not kept.</summary>
        public static IEnumerator UploadReplay(Board.ReplayData replay, Action<ResponseCode, string, string> callback) =>
            Ask<string>(response => Server.PostWithBody(response, replay, "players/self/replay"),
                (code, id, message) => callback(code, id ?? "", message));

        public static IEnumerator GetReplay(string replayId, Action<ResponseCode, Board.ReplayData?, string> callback) =>
            Ask<Board.ReplayData>(response => Server.Get(response, $"players/self/replay/{Escape(replayId)}"), callback);
    }
}
