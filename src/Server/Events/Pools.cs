using System.Numerics;
using Starveil.Backend.Town;
using static Starveil.Rules.EventDefBase;
using Rival = Starveil.Net.EventsApi.Event.BotDefinition;
using Run = Starveil.Rules.EventCalendar.Run;

namespace Starveil.Backend.Events;

/// <summary>Who competes with whom: players of the same strength, teams with teams, or the members of one team with each other.</summary>
internal static class Pools
{
    /// <summary>The least that a player is expected to reach: points a day, and wealth.</summary>
    private const int LeastHabit = 5, LeastWealth = 1500;

    /// <summary>How much a rival's wealth grows in a day, as a fraction of what the rival started with.</summary>
    private const float WealthGrowth = 0.006f;

    /// <summary>Gives a player who has just entered a contest their place in a pool.</summary>
    public static async Task TakePlace(PlayerChange change, Run run, Contest contest)
    {
        var work = change.Work;
        var team = contest.IsOfTeams ? await work.FindTeamOf(change.PlayerId) : null;
        if (contest.IsOfTeams && team == null) throw new Refusal(StatusCodes.Status403Forbidden);
        // Locks the team, so that two of its members can't open a pool each.
        if (team != null) await work.LockTeam(team, change.Now.ToUnixTimeMilliseconds());

        contest.PoolId = contest.Kind switch
        {
            POOL_TYPE.COOP => await Open($"{run.Id}-{team}"),
            POOL_TYPE.TEAMS => await work.FindPoolOfTeam(run.Id, team!) ?? await FindOrOpen(),
            _ => await FindOrOpen(),
        };
        await work.AddPlace(contest.PoolId, change.PlayerId, team);

        async Task<string> FindOrOpen()
        {
            var strength = BitOperations.Log2((uint)await GetStrength(change, contest, team));
            return await work.TakePlace(run.Id, strength) ?? await Open(Ids.New(), strength);
        }

        async Task<string> Open(string id, int strength = 0)
        {
            await work.AddPool(new()
            {
                Id = id,
                Event = run.Id,
                Strength = strength,
                Free = contest.Size - 1,
                Start = change.Now.ToUnixTimeMilliseconds(),
                Until = run.End.ToUnixTimeMilliseconds(),
                Rivals = MessageJson.ToJson(await MakeRivals(change, run, contest, team)),
            });
            return id;
        }
    }

    /// <summary>
    /// Returns what a player or team is likely to reach: their wealth, or the points a day that they made when the event last took place.
    /// </summary>
    private static async Task<int> GetStrength(PlayerChange change, Contest contest, string? team)
    {
        if (contest.RanksWealth) return Math.Max(LeastWealth, change.Document.GetTotalWealth());
        var template = contest.Definition.m_TemplateId!;
        var habit = contest.Kind == POOL_TYPE.TEAMS
            ? await change.Work.GetHabitOfTeam(team!, template)
            : await change.Work.GetHabit(change.PlayerId, template);
        return Math.Max(LeastHabit, (int)habit);
    }

    /// <summary>
    /// Creates the rivals. Their points follow the player's habits, not what the player does today: players who play as usual end up in the middle,
    /// and those who play more win.
    /// </summary>
    private static async Task<List<Rival>> MakeRivals(PlayerChange change, Run run, Contest contest, string? team)
    {
        var (strength, shares) = (await GetStrength(change, contest, team), GameContent.Definitions.m_Rivals[contest.Definition.m_TemplateId!]);
        return [.. (await FindRivals(change, run, contest, team)).Zip(shares, (id, share) => contest.RanksWealth
            ? new Rival
            {
                name = id,
                startingPoints = Math.Max(LeastWealth, (int)(strength * share)),
                proportionPointsIncrease = strength * share * WealthGrowth,
            }
            : new Rival { name = id, proportionPointsIncrease = strength * share })];
    }

    /// <summary>Returns the ids of the rivals, the strongest first: townspeople or, in a contest of teams, their teams.</summary>
    private static async Task<IEnumerable<string>> FindRivals(PlayerChange change, Run run, Contest contest, string? team)
    {
        if (contest.Kind == POOL_TYPE.TEAMS)
            return Chance.Shuffle(TownContent.Teams, any => any.Id, $"{team} {run.Id}").Select(any => any.Id).Where(id => id != team);

        var people = contest.Kind == POOL_TYPE.COOP ? (await change.Work.FindTeam(team!))!.members.Keys.Where(Townsperson.Is)
            : (contest.Ranking == null ? FacesOfWeek.Arrived : FacesOfWeek.ForContests(change.PlayerId, change.Now)).Select(person => person.Id);
        var profiles = (await change.Work.GetProfiles([.. people])).FindAll(profile => profile.level >= run.Level);
        // Contests for wealth use the other end of the list, so that two contests in a week have different rivals.
        var drawn = contest.RanksWealth ? profiles.Take(contest.Size - 1) : profiles.TakeLast(contest.Size - 1);
        return drawn.OrderByDescending(profile => profile.level).Select(profile => profile.uId!);
    }
}
