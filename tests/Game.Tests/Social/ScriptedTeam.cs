/*
 * Plays the server's side of one team, with its state held in memory. Serve registers handlers
 * that read this state at each request, so a test changes the team or its events and the game sees
 * the result when it next asks. New and changed events take their time from Tell, which also
 * writes it to the notification that the game fetches. The game can then request the events after
 * the last time it knows, and Since picks them out.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Social;
using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using TeamChange = Starveil.Net.TeamNotification.TeamNotificationChange;

namespace Starveil.Game.Tests;

/// <summary>A team on the scripted server, whose members write, ask for things, help, come and go as the test says.</summary>
internal sealed partial class ScriptedTeam
{
    private readonly ScriptedServer m_Server;
    /// <summary>
    /// The notification handler sends this same object each time, so a timestamp written by Tell is
    /// part of the next answer.
    /// </summary>
    private readonly TeamNotification m_News = new() { timestamps = [] };
    /// <summary>
    /// Kept in the order of adding. Help renews the time of an entry in place, so this is not
    /// always the order of update times, and Latest has to sort.
    /// </summary>
    private readonly List<TeamEvent> m_Events = [];
    /// <summary>
    /// The last time given out, which the next one must exceed.
    /// </summary>
    private long m_Time;

    /// <summary>
    /// Needs at least one member, because the first one becomes the leader. Serve comes last, as
    /// its routes contain the team's id.
    /// </summary>
    public ScriptedTeam(ScriptedServer server, string id, params string[] members)
    {
        (m_Server, Team.id, Team.name, Team.wealth, Team.logoId) = (server, id, "The Night Shift", 668_300, 3);
        foreach (var member in members) Team.members[member] = new();
        Team.members[members[0]].role = Global.TEAM_ROLE.LEADER;
        Serve();
    }

    /// <summary>Answers everything as the game server does.</summary>
    public void Serve()
    {
        var (server, id) = (m_Server, Team.id);
        // The short and the detailed form share a route, so the rest of the path decides which one
        // is sent.
        server.On($"GET teams/{id}", request => Answer.Ok(request.Path.Contains("detailed") ? Details : Team));
        server.On("GET teams", request => Answer.Ok(request.Path.Contains("detailed") ? Details : Team));
        server.On("GET teams/current/messages", request => Answer.Ok(Since(request, isRequest: false)));
        server.On("GET teams/current/events", request => Answer.Ok(Since(request, isRequest: true)));
        // The player of the game is "ada" on this server, so whatever the game posts is entered
        // under that id.
        server.On("POST teams/current/messages", request => Answer.Ok(Say("ada", request.Read<SendTeamMessageRequest>().content)));
        server.On("POST teams/current/events/self/request-lives", _ => Answer.Ok(Ask("ada", TeamEventType.REQUEST_LIVES)));
        // A profile is made up for each id in the request, whether or not it belongs to a member.
        server.On("GET players/profiles", request => Answer.Ok(Ids().Matches(request.Path).Select(match => Player(match.Groups[1].Value))));
        // Membership is looked up at each request. Removing "ada" from the members is therefore
        // enough for the profile to report no team.
        server.On("GET players/ada/profile", _ => Answer.Ok(new Profile { uId = "ada", teamId = Team.members.ContainsKey("ada") ? Team.id : null }));
        server.On("GET notifications/self",
            _ => Answer.Ok(new NotificationsResponse { notification = new() { timestamps = [] }, teamNotification = m_News }));
    }

    public Team Team { get; } = new();

    /// <summary>What was said, oldest first.</summary>
    public IEnumerable<string?> Messages => m_Events.Where(entry => entry.type == TeamEventType.MESSAGE).Select(entry => entry.content);

    /// <summary>
    /// Unlike the two event routes, the chat here mixes messages, notes and requests.
    /// </summary>
    private DetailedTeamResponse Details => new() { team = Team, members = [.. Team.members.Keys.Select(Player)], chat = [.. Latest(m_Events)] };

    /// <summary>
    /// Everything is derived from the id, so the same id gives the same profile each time. For
    /// example, "wren" has four letters and gets level 64, a colValue of 103,600 and frame 4.
    /// </summary>
    public static Profile Player(string id) => new()
    {
        uId = id,
        name = id,
        level = 60 + id.Length,
        colValue = 100_000 + id.Length * 900,
        visuals = new() { m_ImageId = id.Sum(letter => letter) % 12, m_FrameId = id.Length % 6, m_GalleryId = $"premade_{id.Length}" },
        stats = new() { m_SocialPoints = 318 },
    };

    public TeamEvent Say(string who, string what) =>
        Add(new() { type = TeamEventType.MESSAGE, userId = who, content = what }, TeamChange.TEAM_MESSAGE);

    public TeamEvent Ask(string who, TeamEventType what)
    {
        // A member has at most one open request of a type, so a new one replaces the old. Help
        // relies on this when it looks for a single request.
        m_Events.RemoveAll(entry => entry.type == what && entry.userId == who);
        return Add(new() { type = what, userId = who, memberIds = [] }, TeamChange.REQUESTS_NEW);
    }

    /// <summary>
    /// The change is announced as MEMBER_JOIN whatever type is passed.
    /// </summary>
    public void Note(string who, string what, TeamEventType type = TeamEventType.NOTIFICATION, int counter = 0) =>
        Add(new() { type = type, userId = who, content = $"NOTIFICATIONS/TEAM/{what}", counter = counter }, TeamChange.MEMBER_JOIN);

    /// <summary>
    /// Throws unless the asker has exactly one open request for lives. The request keeps its id but
    /// gets a new update time, so Since sends it again to a game that already has it.
    /// </summary>
    public TeamEvent Help(string helper, string asker)
    {
        var request = m_Events.Single(entry => entry.type == TeamEventType.REQUEST_LIVES && entry.userId == asker);
        request.memberIds!.Add(helper);
        (request.counter, request.updateTime) = (request.counter + 1, Tell(TeamChange.REQUESTS_CHANGE));
        return request;
    }

    public void Leave(string who)
    {
        Team.members.Remove(who);
        // Only the requests go with the member; earlier messages stay in the chat.
        m_Events.RemoveAll(entry => entry.userId == who && TeamChat.IsRequest(entry));
        Add(new() { type = TeamEventType.NOTIFICATION, userId = who, content = "NOTIFICATIONS/TEAM/TID_MEMBER_LEAVE" }, TeamChange.MEMBER_LEAVE);
    }

    private TeamEvent Add(TeamEvent entry, TeamChange change)
    {
        // The time must be set first, since the id and creation time are made from it. Times are
        // not repeated, so ids are unique within the team: time 5000 gives "e5000".
        entry.updateTime = Tell(change);
        (entry.id, entry.teamId, entry.creationTime) = ($"e{entry.updateTime}", Team.id, DateTimeOffset.FromUnixTimeMilliseconds(entry.updateTime));
        m_Events.Add(entry);
        return entry;
    }

    /// <summary>
    /// Times grow strictly even if the clock stands still. After 1000, a clock at 1000 gives 1001,
    /// and a clock at 5000 gives 5000. Otherwise two events could share an id, or Since could skip
    /// the second one.
    /// </summary>
    private long Tell(TeamChange change) =>
        m_News.timestamps![$"{change}"] = m_Time = Math.Max(m_Time + 1, GameClock.UtcNow.ToUnixTimeMilliseconds());

    private IEnumerable<TeamEvent> Since(ScriptedServer.Request request, bool isRequest)
    {
        // Takes what follows the first equals sign, which must be a plain number. Without one, the
        // time is 0 and all events qualify. An event at exactly the given time is left out, as the
        // game has it already.
        var since = long.Parse(request.Path.Split('=').ElementAtOrDefault(1) ?? "0", CultureInfo.InvariantCulture);
        return Latest(m_Events.Where(entry => entry.updateTime > since && TeamChat.IsRequest(entry) == isRequest));
    }

    private static IEnumerable<TeamEvent> Latest(IEnumerable<TeamEvent> events) => events.OrderByDescending(entry => entry.updateTime).Take(50);

    /// <summary>
    /// Finds one id per parameter, so "userIds=otto&amp;userIds=sol" gives two ids. A list joined
    /// by commas would count as a single id.
    /// </summary>
    [GeneratedRegex("userIds=([^&]+)")]
    private static partial Regex Ids();
}
