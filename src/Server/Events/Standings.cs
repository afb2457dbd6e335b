using static Starveil.Net.TeamApi;
using static Starveil.Rules.EventDefBase;
using Rival = Starveil.Net.EventsApi.Event.BotDefinition;

namespace Starveil.Backend.Events;

/// <summary>The points of a player or, in a contest of teams, of a team.</summary>
internal sealed record Standing(string Id, int Points);

/// <summary>Works out the standings of pools.</summary>
internal static class Standings
{
    /// <summary>
    /// Returns the players or teams of a contest, the leader first. The first call after the end makes the order final for everybody.
    /// </summary>
    public static async Task<(List<Standing> Order, bool IsFinal)> GetStandings(this Work work, Contest contest, DateTimeOffset now)
    {
        var pool = await work.FindPool(contest.PoolId);
        if (pool == null) return ([], true);
        if (pool.Result != null) return (MessageJson.FromJson<List<Standing>>(pool.Result), true);

        var (start, end) = (DateTimeOffset.FromUnixTimeMilliseconds(pool.Start), DateTimeOffset.FromUnixTimeMilliseconds(pool.Until));
        var places = await work.GetPlaces(pool.Id);
        var own = contest.Kind == POOL_TYPE.TEAMS
            ? [.. places.GroupBy(place => place.Team!).Select(team => new Standing(team.Key, (int)team.Sum(place => place.Points)))]
            : places.ConvertAll(place => new Standing(place.Player, (int)place.Points));
        var rivals = MessageJson.FromJson<List<Rival>>(pool.Rivals);
        // Players may have joined a rival team since then, so it competes with their points.
        rivals.RemoveAll(rival => own.Exists(any => any.Id == rival.name));
        // Each player who joins takes the place of the weakest rival. The pool of a single team has room for all.
        var free = contest.Kind == POOL_TYPE.COOP ? rivals.Count : contest.Size - own.Count;
        // The clock may have been set back since the pool was opened.
        var passed = now < start ? TimeSpan.Zero : (now < end ? now : end) - start;
        var strangers = rivals.Take(free).Select(rival => new Standing(rival.name, CountPoints(rival, passed)));
        var standings = own.Concat(strangers).OrderByDescending(any => any.Points).ToList();
        return now <= end
            ? (standings, false)
            : (MessageJson.FromJson<List<Standing>>(await work.SettlePool(pool.Id, MessageJson.ToJson(standings))), true);
    }

    public static async Task<PoolLeaderboardResponse> RankPlayers(this Work work, Contest contest, string? team, DateTimeOffset now)
    {
        var standings = contest.Kind == POOL_TYPE.TEAMS
            ? (await work.GetPlaces(contest.PoolId)).FindAll(place => place.Team == team)
                .ConvertAll(place => new Standing(place.Player, (int)place.Points))
            : (await work.GetStandings(contest, now)).Order;
        var profiles = (await work.GetProfiles(standings.ConvertAll(any => any.Id))).ToDictionary(profile => profile.uId!);
        standings.RemoveAll(any => !profiles.ContainsKey(any.Id));
        // The game shows the wealth in the profiles, so it has to match the standings.
        if (contest.RanksWealth) standings.ForEach(any => profiles[any.Id].colValue = any.Points);
        return new()
        {
            leaderboardProfiles = standings.ConvertAll(any => profiles[any.Id]),
            leaderboardPoints = standings.ConvertAll(any => any.Points),
        };
    }

    public static async Task<TeamPoolLeaderboardResponse> RankTeams(this Work work, Contest contest, DateTimeOffset now)
    {
        var (teams, points) = (new List<Team>(), new List<int>());
        foreach (var standing in (await work.GetStandings(contest, now)).Order)
        {
            // A team is deleted when its last player leaves.
            if (await work.FindTeam(standing.Id) is not { } team) continue;
            teams.Add(team);
            points.Add(standing.Points);
        }
        return new() { leaderboardTeams = teams, leaderboardPoints = points };
    }

    private static int CountPoints(Rival rival, TimeSpan passed) =>
        (int)(rival.startingPoints + (rival.flatPointsIncrease * passed.TotalHours) + (rival.proportionPointsIncrease * passed.TotalDays));
}
