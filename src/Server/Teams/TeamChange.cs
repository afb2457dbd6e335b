using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Backend.Teams;

/// <summary>A change to a team, as part of a change to one of its players. The team is locked until it ends.</summary>
internal sealed class TeamChange
{
    private const string Notices = "NOTIFICATIONS/TEAM/";

    private readonly PlayerChange m_Player;

    /// <summary>The timestamp from locking the team, for the first line; null once it has been used.</summary>
    private long? m_Moved;

    private TeamChange(PlayerChange player, Team team, long moved) => (m_Player, Team, m_Moved) = (player, team, moved);

    public Team Team { get; private set; }

    /// <summary>The player's role; null if they are not a member.</summary>
    public Role? PlayerRole => Team.members.GetValueOrDefault(m_Player.PlayerId)?.role;

    private Work Work => m_Player.Work;
    private long Now => m_Player.Now.ToUnixTimeMilliseconds();

    public static async Task<TeamChange> Begin(PlayerChange player, string teamId)
    {
        var moved = await player.Work.LockTeam(teamId, player.Now.ToUnixTimeMilliseconds()) ?? throw new Refusal(StatusCodes.Status404NotFound);
        return new(player, (await player.Work.FindTeam(teamId))!, moved);
    }

    /// <summary>Starts a change to the player's own team.</summary>
    public static async Task<TeamChange> BeginOwn(PlayerChange player)
    {
        player.RefuseBanned();
        var change = await player.Work.FindTeamOf(player.PlayerId) is { } id
            ? await Begin(player, id)
            : throw new Refusal(StatusCodes.Status403Forbidden);
        // Another member may have removed the player a moment ago.
        return change.PlayerRole != null ? change : throw new Refusal(StatusCodes.Status403Forbidden);
    }

    /// <summary>
    /// Adds a member without a notice in the chat, and withdraws their requests to join other teams. False if they are already in a team.
    /// </summary>
    public static async Task<bool> AddMember(PlayerChange change, string team, string player, Role role)
    {
        if (await change.Work.AddMember(team, player, role, change.Now.ToUnixTimeMilliseconds()) is not { } asked) return false;
        foreach (var other in asked) change.SignalChange(other, Change.MEMBER_REQUEST);
        return true;
    }

    public async Task Reload() => Team = (await Work.FindTeam(Team.id))!;

    public void SignalChange(Change change) => m_Player.SignalChange(Team.id, change);

    /// <summary>Adds a member; false if they are already in a team.</summary>
    public async Task<bool> Enter(string player, Role role = Role.MEMBER)
    {
        // If the team is full, a townsperson makes room. The one who leads it goes last.
        var guest = Team.members.Count < Global.TEAM_MAX_MEMBERS ? null
            : Team.members.Where(member => Townsperson.Is(member.Key))
                .OrderBy(member => member.Value.role).Select(member => member.Key).FirstOrDefault();
        var isLeaderless = guest != null && Team.members[guest].role == Role.LEADER;
        if (guest != null) await Work.RemoveMember(Team.id, guest);
        if (!await AddMember(m_Player, Team.id, player, role)) return false;
        await Note("TID_MEMBER_JOIN", player);
        SignalChange(Change.MEMBER_JOIN);
        if (!Townsperson.Is(player)) await Neighbours.ScheduleAnswer(m_Player, Occasion.WELCOME);
        await Reload();
        if (isLeaderless) await ChooseLeader();
        return true;
    }

    /// <summary>Removes a member and their requests. If no players are left, the team is deleted, unless it is one of the town's.</summary>
    public async Task Remove(string player, string notice, Change news)
    {
        var wasLeader = Team.members[player].role == Role.LEADER;
        await Work.RemoveMember(Team.id, player);
        await Work.RemoveRequests(Team.id, player, TeamEventType.REQUEST_LIVES, TeamEventType.REQUEST_LIKES);
        await Reload();
        if (!Townsperson.Is(Team.id) && Team.members.Keys.All(Townsperson.Is))
        {
            await Work.DeleteTeam(Team.id);
            return;
        }
        await Note(notice, player);
        SignalChange(news);
        if (wasLeader) await ChooseLeader();
    }

    public async Task SetRole(string player, Role role)
    {
        await Work.SetRole(player, role);
        if (role > Role.MEMBER) await Note(role == Role.LEADER ? "TID_ROLE_LEADER" : "TID_ROLE_COLEADER", player);
        SignalChange(Change.ROLE_CHANGE);
        await Reload();
    }

    /// <param name="number">The number that follows the names in a notice.</param>
    public async Task<TeamEvent> Say(TeamEventType type, string author, string? content, int number = 0)
    {
        var line = new TeamEvent
        {
            id = Ids.New(),
            creationTime = m_Player.Now,
            type = type,
            userId = author,
            teamId = Team.id,
            content = content,
            counter = number,
            memberIds = [],
        };
        await Write(line);
        return line;
    }

    public async Task Write(TeamEvent line)
    {
        line.updateTime = await NextTime();
        await Work.AddLine(line);
    }

    /// <summary>Records that a member has given a life for a request.</summary>
    public async Task TakeHelp(TeamEvent request, string helper)
    {
        request.counter++;
        request.memberIds!.Add(helper);
        request.updateTime = await NextTime();
        await Work.UpdateLine(request);
        await Work.CountHelp(helper, Now);
        SignalChange(Change.REQUESTS_CHANGE);
    }

    /// <summary>Makes the member with the highest role the leader. Players come before townspeople.</summary>
    private Task ChooseLeader()
    {
        var members = Team.members.OrderBy(member => Townsperson.Is(member.Key));
        return SetRole(members.ThenByDescending(member => member.Value.role).ThenBy(member => member.Value.joinTime).First().Key, Role.LEADER);
    }

    private Task Note(string notice, string player) => Say(TeamEventType.NOTIFICATION, player, Notices + notice);

    /// <summary>Returns a timestamp that no other line of the team has.</summary>
    private async Task<long> NextTime()
    {
        var time = m_Moved ?? (await Work.LockTeam(Team.id, Now))!.Value;
        m_Moved = null;
        return time;
    }
}
