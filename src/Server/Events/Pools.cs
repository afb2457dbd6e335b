using System.Numerics;
using Starveil.Backend.Town;
using static Starveil.Rules.EventDefBase;
using Rival = Starveil.Net.EventsApi.Event.BotDefinition;
using Run = Starveil.Rules.EventCalendar.Run;

namespace Starveil.Backend.Events;

/// <summary>Who competes with whom: players of the same strength, teams with teams, or the members of one team with each other.</summary>
internal static class Pools
{
    /// <summary>Nobody is taken for weaker than this: points a day, and wealth.</summary>
    private const int LeastHabit = 5, LeastWealth = 1500;

    /// <summary>By which part of its beginning a rival's wealth grows in a day.</summary>
    private const float WealthGrowth = 0.006f;

    /// <summary>Gives a player who has just entered a contest their place in a pool.</summary>
    public static async Task TakePlace(PlayerChange change, Run run, Contest contest)
    {
        var work = change.Work;
        var team = contest.IsOfTeams ? await work.FindTeamOf(change.PlayerId) : null;
        if (contest.IsOfTeams && team == null) throw new Refusal(StatusCodes.Status403Forbidden);
        // Two members of a team must not open a pool each.
        if (team != null) await work.MoveTeam(team, change.Now.ToUnixTimeMilliseconds());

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
            return await work.TakePlace(run.Id, strength, contest.Size) ?? await Open(Ids.New(), strength);
        }

        async Task<string> Open(string id, int strength = 0)
        {
            await work.AddPool(new()
            {
                Id = id,
                Event = run.Id,
                Strength = strength,
                Start = change.Now.ToUnixTimeMilliseconds(),
                Until = run.End.ToUnixTimeMilliseconds(),
                Rivals = MessageJson.ToJson(await MakeRivals(change, run, contest, team)),
            });
            return id;
        }
    }

    /// <summary>What somebody is likely to reach: what they own, or what they made a day when the event took place last.</summary>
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
    /// They follow what the player is used to, not what they do today: who plays as always ends in the middle, and who plays more wins.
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

    /// <summary>The ids of townspeople or, for a contest of teams, of their teams, the strongest first.</summary>
    private static async Task<IEnumerable<string>> FindRivals(PlayerChange change, Run run, Contest contest, string? team)
    {
        if (contest.Kind == POOL_TYPE.TEAMS)
            return Chance.Shuffle(TownContent.Teams, any => any.Id, $"{team} {run.Id}").Select(any => any.Id).Where(id => id != team);

        var people = contest.Kind == POOL_TYPE.COOP ? (await change.Work.FindTeam(team!))!.members.Keys.Where(Townsperson.Is)
            : (contest.Ranking == null ? FacesOfWeek.Arrived : FacesOfWeek.ForContests(change.PlayerId, change.Now)).Select(person => person.Id);
        var profiles = (await change.Work.GetProfiles([.. people])).FindAll(profile => profile.level >= run.Level);
        // Two contests in a week show other faces.
        var drawn = contest.RanksWealth ? profiles.Take(contest.Size - 1) : profiles.TakeLast(contest.Size - 1);
        return drawn.OrderByDescending(profile => profile.level).Select(profile => profile.uId!);
    }
}
