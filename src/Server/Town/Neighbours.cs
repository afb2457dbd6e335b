using Starveil.Backend.Friends;
using Starveil.Backend.Teams;
using static Starveil.Net.TeamApi.TeamEvent;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;

namespace Starveil.Backend.Town;

/// <summary>
/// What townspeople do for a player. It is scheduled when the player asks for something, and happens later, whether the player is there or not.
/// </summary>
internal static class Neighbours
{
    private const int MostMakingUpATeam = 12, FewestMinutes = 5, MostMinutes = 60, FewestHelpers = 2, MostHelpers = 5;
    private static readonly TimeSpan BetweenVisits = TimeSpan.FromDays(3), BetweenNewMates = TimeSpan.FromHours(12);

    public static Task ScheduleFriendship(PlayerChange change, string other) => After(change, FewestMinutes, MostMinutes, Happening.TownAgrees, other);

    public static async Task AgreeToFriendship(PlayerChange change, string person)
    {
        var request = (await change.Work.GetFriendRequests(change.PlayerId)).Find(request => request.Receiver == person);
        if (request == null || await change.Work.CountFriends(change.PlayerId) >= Global.FRIENDS_MAX_AMOUNT) return;
        await FriendsRequests.Befriend(change, person);
        await change.Later(change.Now + BetweenVisits, Happening.TownVisits, person);
    }

    /// <summary>A friend looks at the gallery every few days, and likes it.</summary>
    public static async Task Visit(PlayerChange change, string person)
    {
        if (!await change.Work.AreFriends(change.PlayerId, person)) return;
        if (new Profile(change.Document, isPlayer: false).HasOpenGallery()) await Happenings.Apply(change, Happening.Like, person, change.Now);
        await change.Later(change.Now + BetweenVisits, Happening.TownVisits, person);
    }

    /// <summary>Schedules the answers to a player who has asked the team for lives or likes.</summary>
    public static async Task ScheduleHelp(PlayerChange change, TeamChange team, TeamEventType what)
    {
        var mates = MatesOf(team, $"{change.Now.Ticks}");
        if (what == TeamEventType.REQUEST_LIKES)
            foreach (var mate in mates) await After(change, 10, 12 * 60, Happening.Like, mate);
        else
            foreach (var mate in mates.Take(Random.Shared.Next(FewestHelpers, MostHelpers + 1)))
                await After(change, 3, 120, Happening.TownHelps, mate);
    }

    public static async Task Help(PlayerChange change, string person)
    {
        if (await FindTeam(change) is not { } team || !team.Team.members.ContainsKey(person)
            || await change.Work.FindRequest(team.Team.id, TeamEventType.REQUEST_LIVES, change.PlayerId) is not { counter: < MAX_COUNTER } request)
            return;
        await team.TakeHelp(request, person);
        var life = Ids.New();
        change.Rules.AddClaimableTries(life, person);
        change.Notify(change.PlayerId, Global.NOTIFICATION_TYPE.CLAIMABLE_TRY, life, person);
    }

    /// <summary>Schedules the answer to a player who has asked to join a closed team of the town.</summary>
    public static Task ScheduleAdmission(PlayerChange change, string team, string request) =>
        After(change, FewestMinutes, MostMinutes, Happening.TownLetsIn, $"{team} {request}");

    /// <param name="request">The ids of the team and of the player's request.</param>
    public static async Task LetIn(PlayerChange change, string request)
    {
        // The request is gone if the player has joined another team meanwhile.
        if (request.Split(' ') is not [var teamId, var id] || await change.Work.FindTeamRequest(teamId, id) == null) return;
        var team = await TeamChange.Begin(change, teamId);
        if (!team.Team.full && await team.Enter(change.PlayerId)) change.SignalChange(change.PlayerId, Notification.UserNotificationChange.TEAM_JOIN);
    }

    /// <summary>Schedules a few kind words for a player who has joined the team or helped somebody.</summary>
    public static Task ScheduleAnswer(PlayerChange change, Occasion occasion) =>
        After(change, FewestMinutes, MostMinutes, Happening.TownAnswers, $"{occasion}");

    public static async Task Answer(PlayerChange change, Occasion occasion)
    {
        if (await FindTeam(change) is not { } team) return;
        var speech = new TownSpeech(team.Team, await change.Work.GetProfiles([.. team.Team.members.Keys.Where(Townsperson.Is)]));
        if (speech.Answer(occasion, change.Now) is { } line && !await change.Work.HasLine(team.Team.id, line.id)) await team.Write(line);
    }

    /// <summary>Schedules the first new member for a player who has founded a team.</summary>
    public static Task ScheduleNewMembers(PlayerChange change) => After(change, FewestMinutes, MostMinutes, Happening.TownJoins, "");

    /// <summary>Adds a townsperson to the player's team if it is open, and schedules the next one until the team has enough members.</summary>
    public static async Task JoinTeam(PlayerChange change)
    {
        if (await FindTeam(change) is not { } team || team.Team.members.Count >= MostMakingUpATeam) return;
        if (await change.Work.ListLoners() is not { Count: > 0 } loners) return;
        if (team.Team.type == Global.TEAM_TYPE.OPEN) await team.Enter(loners[Random.Shared.Next(loners.Count)]);
        await change.Later(change.Now + BetweenNewMates, Happening.TownJoins, "");
    }

    private static List<string> MatesOf(TeamChange team, string seed) =>
        Chance.Shuffle(team.Team.members.Keys.Where(Townsperson.Is), mate => mate, seed);

    private static async Task<TeamChange?> FindTeam(PlayerChange change) =>
        !change.IsBanned && await change.Work.FindTeamOf(change.PlayerId) != null ? await TeamChange.BeginOwn(change) : null;

    private static Task After(PlayerChange change, int fewest, int most, Happening what, string data) =>
        change.Later(change.Now.AddMinutes(fewest + (Random.Shared.NextDouble() * (most - fewest))), what, data);
}
