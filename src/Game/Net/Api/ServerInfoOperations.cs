using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ServerInfoRequests;

namespace Starveil.Net;

/// <summary>What the server tells everybody: whether this version of the game is still supported, and the news.</summary>
public static class ServerInfoOperations
{
    extension(ServerInfoRequests)
    {
        public static IEnumerator GetServerInfo(Action<ResponseCode, ServerInfoResponse?, string> callback)
        {
            Log.Info("Requesting server/info", toCrashReport: true);
            return Ask<ServerInfoResponse>(response => Server.Get(response, "server/info"), callback, isNeeded: true);
        }

        /// <summary>Requests the latest news in the player's language; null if there is none.</summary>
        public static IEnumerator GetNews(Action<ResponseCode, News?, string> callback) =>
            Ask<List<News>>(response => Server.Get(response, $"server/news?lang={Localization.CurrentCode}"),
                (code, news, message) => callback(code, news?.FirstOrDefault(), message));

        /// <summary>Whether a version is at least the required one. True if none is required.</summary>
        public static bool IsVersionAtLeast(string version, string? requiredVersion)
        {
            if (string.IsNullOrEmpty(requiredVersion)) return true;
            var (present, required) = (Numbers(version), Numbers(requiredVersion));
            var difference = present.Zip(required, (a, b) => a.CompareTo(b)).FirstOrDefault(order => order != 0);
            return difference > 0 || (difference == 0 && present.Length >= required.Length);

            // 1.4.2b counts as 1.4.2.
            static int[] Numbers(string text) =>
                [.. text.Split('.').Select(part => int.TryParse(string.Concat(part.TakeWhile(char.IsAsciiDigit)), out var number) ? number : 0)];
        }
    }
}
