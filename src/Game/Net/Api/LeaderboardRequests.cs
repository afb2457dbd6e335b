using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The richest players and teams, of the world or of one country.</summary>
public static class LeaderboardRequests
{
    public static IEnumerator GetPlayersLeaderboard(Action<ResponseCode, List<Profile>?, string> callback) =>
        GetPlayersLeaderboardInRegion("", callback);

    public static IEnumerator GetPlayersLeaderboardInRegion(string country, Action<ResponseCode, List<Profile>?, string> callback)
    {
        Log.Info("GetPlayerLeaderboardRequest - leaderboards/players", toCrashReport: true);
        return Ask<List<Profile>>(response => Server.Get(response, "leaderboards/players" + In(country)), callback, onSuccess: BringUpToDate);
    }

    public static IEnumerator GetTeamsLeaderboard(Action<ResponseCode, List<TeamApi.Team>?, string> callback) =>
        GetTeamsLeaderboardInRegion("", callback);

    public static IEnumerator GetTeamsLeaderboardInRegion(string country, Action<ResponseCode, List<TeamApi.Team>?, string> callback)
    {
        Log.Info("GetTeamLeaderboardRequest - leaderboards/teams", toCrashReport: true);
        return Ask<List<TeamApi.Team>>(response => Server.Get(response, "leaderboards/teams" + In(country)), callback);
    }

    private static string In(string country) => country == "" ? "" : $"?country={Escape(country)}";

    /// <summary>
    /// Replaces the player's own entry and sorts the list again, because the device knows their wealth better than the server does.
    /// </summary>
    private static void BringUpToDate(List<Profile>? players)
    {
        var own = players?.FindIndex(profile => profile?.uId == GameUtils.PlayerData.id) ?? -1;
        if (own < 0) return;
        players![own] = GameUtils.GetProfile();
        players.Sort((a, b) => (b?.colValue ?? 0, b?.level ?? 0).CompareTo((a?.colValue ?? 0, a?.level ?? 0)));
    }
}
