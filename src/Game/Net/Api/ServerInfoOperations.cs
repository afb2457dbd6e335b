using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ServerInfoRequests;

namespace Starveil.Net;

/// <summary>What the server says to everybody: about this version of the game, and its news.</summary>
public static class ServerInfoOperations
{
    extension(ServerInfoRequests)
    {
        public static IEnumerator GetServerInfo(Action<ResponseCode, ServerInfoResponse?, string> callback)
        {
            Log.Info("Requesting server/info", toCrashReport: true);
            return Ask<ServerInfoResponse>(response => Server.Get(response, "server/info"), callback, isNeeded: true);
        }

        /// <summary>The newest news in the player's language; null when there are none.</summary>
        public static IEnumerator GetNews(Action<ResponseCode, News?, string> callback) =>
            Ask<List<News>>(response => Server.Get(response, $"server/news?lang={Localization.CurrentCode}"),
                (code, news, message) => callback(code, news?.FirstOrDefault(), message));

        /// <summary>The version is the required one or a later one. Without a requirement every version is.</summary>
        public static bool IsVersionAtLeast(string version, string? requiredVersion)
        {
            if (string.IsNullOrEmpty(requiredVersion)) return true;
            var (present, required) = (Numbers(version), Numbers(requiredVersion));
            var difference = present.Zip(required, (a, b) => a.CompareTo(b)).FirstOrDefault(order => order != 0);
            return difference > 0 || (difference == 0 && present.Length >= required.Length);

            // 1.4.2b is 1.4.2 as far as this goes.
            static int[] Numbers(string text) =>
                [.. text.Split('.').Select(part => int.TryParse(string.Concat(part.TakeWhile(char.IsAsciiDigit)), out var number) ? number : 0)];
        }
    }
}
