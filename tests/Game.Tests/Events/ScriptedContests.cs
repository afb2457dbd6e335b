/*
 * Builds contests from the rules content and lets a test put the player into them, or have the
 * scripted server do so. Announce makes the event, Enter turns it into the server's answer to
 * joining, and Join stores that answer in the player's data without any request. ServePlayers and
 * ServeTeams script the rankings that the game asks for afterwards; their paths contain the same
 * pool id that Enter writes into the event's state.
 */
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Events;

/// <summary>
/// The game's own contests on the scripted server, with rivals, teams and mates as the test wants them. The player is "ada" in team "t".
/// </summary>
internal sealed class ScriptedContests(ScriptedServer server)
{
    public const string TEAM = "t";

    /// <summary>
    /// Enter and the leaderboard paths must agree on this id, or a request for the ranking would
    /// find no scripted answer.
    /// </summary>
    private const string Pool = "pool";

    /// <summary>
    /// Shared by all tests of the process, and Announce changes the loop definitions in it.
    /// </summary>
    private static readonly ServerDatabase Rules = RulesContent.ReadForPlayers(ContentFiles.Folder);

    /// <summary>
    /// Places beyond the twelfth start again from the first name, because the index is taken modulo
    /// the length.
    /// </summary>
    private static readonly string[] Names =
    [
        "GoldenArjan", "Ada Quill", "ThimbleRose", "LanternLou", "Bas Tarrow", "MothHour",
        "FreckledFinn", "HalfPastNils", "SaltAndAmina", "PearlKnot", "Cleo Wharf", "Otto Brim",
    ];

    private static readonly string[] Teams =
    [
        "Velvet Hammers", "The Good Tongs", "Salt and Solder", "Low Tide Club", "The Night Shift", "Lamp Black", "Third Landing", "Loose Change",
    ];

    /// <summary>Announces an event that goes on for some time.</summary>
    public static EventsApi.Event Announce(string template, TimeSpan left, int number = 1)
    {
        var announced = new EventsApi.Event
        {
            id = $"{template}-{number}",
            startDate = GameClock.UtcNow.AddDays(-1),
            endDate = GameClock.UtcNow + left,
            autoActivate = false,
        };
        // A template is looked up in both lists, and the definition that isn't found stays null.
        // Enter and the type below depend on that to tell a loop from a ranking.
        announced.rankingEventDef = Rules.m_RankingEvents.Find(def => def.m_TemplateId == template);
        announced.endlessLoopDef = Rules.m_EndlessLoopEvents.Find(def => def.m_TemplateId == template);
        // Levels 61 to 100. This writes to the shared definition, so each announcement also undoes
        // the levels that a test has set on it before; for a ranking nothing is assigned.
        announced.endlessLoopDef?.m_Levels = [.. Enumerable.Range(61, 40)];
        announced.type = announced.endlessLoopDef != null ? EVENT_TYPE.ENDLESS_LOOP : EVENT_TYPE.GLOBAL_RANKING;
        return announced;
    }

    /// <summary>What the server answers when the player joins an event.</summary>
    public static SubscribeToEventResponse Enter(EventsApi.Event announced, int points = 0)
    {
        var reply = new SubscribeToEventResponse { eventType = announced.type };
        if (announced.endlessLoopDef is { } loop)
        {
            // The braces after m_State fill the state that the new event already has, whereas the
            // ranking below gets a new state object.
            reply.endlessLoopEvent = new() { m_Def = loop, m_State = { m_EndDate = announced.endDate, m_PoolId = Pool } };
            // A loop gets its progress by being advanced, a ranking by having its points written
            // into the state.
            reply.endlessLoopEvent.AdvanceEvent(points);
        }
        else
        {
            reply.rankingEvent = new() { m_Def = announced.rankingEventDef };
            reply.rankingEvent.m_State = new()
            {
                m_EndDate = announced.endDate,
                m_PoolId = Pool,
                m_Progression = points,
                m_PoolType = announced.rankingEventDef!.m_RankingSubtype,
            };
        }
        return reply;
    }

    /// <summary>The player takes part already.</summary>
    public static string Join(PlayerData player, string template, TimeSpan left, int points = 0, int number = 1)
    {
        var announced = Announce(template, left, number);
        var entered = Enter(announced, points);
        // Enter fills exactly one of the two events, so a missing loop means that there is a
        // ranking.
        if (entered.endlessLoopEvent is { } loop) player.m_SubscribedEndlessLoop[announced.id] = loop;
        else player.m_SubscribedRankingEvents[announced.id] = entered.rankingEvent!;
        return announced.id;
    }

    /// <summary>Opens the popup of an event, as its button does.</summary>
    public static IEnumerator Open(PopupManager popups, string eventId, PopupManager.PopupType popup, EVENT_TYPE type = EVENT_TYPE.GLOBAL_RANKING) =>
        popups.Show(popup, shown => shown.GetComponent<EventPopupBase>()!.Initialize(eventId, type));

    /// <param name="points">From the first place down.</param>
    /// <param name="ownPlace">From 1 on; 0 when the player is not among them.</param>
    public void ServePlayers(string eventId, int[] points, int ownPlace, string teamId = "") =>
        server.On($"GET events/leaderboard/{eventId}/{Pool}", Answer.Ok(RankPlayers(points, ownPlace, teamId)));

    /// <summary>
    /// Places count from 1, so the team at index ownPlace - 1 gets the player's team id. Values
    /// fall with the place: the third team, at index 2, has 18 members and a wealth of 1,682,600.
    /// More than 21 teams would ask for a negative number of members, which throws.
    /// </summary>
    public void ServeTeams(string eventId, int[] points, int ownPlace, int[] members, int ownPlaceInTeam)
    {
        var teams = points.Select((_, i) => new TeamApi.Team
        {
            id = i + 1 == ownPlace ? TEAM : $"o{i}",
            name = Teams[i % Teams.Length],
            logoId = i,
            wealth = 1_960_000 - i * 138_700,
            members = Enumerable.Range(0, 20 - i).ToDictionary(member => $"{member}", _ => new TeamApi.TeamMember()),
        });
        // Both rankings share one route: a path with "teamId" asks for the members of the player's
        // team, any other for the teams.
        server.On($"GET events/leaderboard/{eventId}/{Pool}", request => request.Path.Contains("teamId")
            ? Answer.Ok(RankPlayers(members, ownPlaceInTeam, TEAM))
            : Answer.Ok(new TeamPoolLeaderboardResponse { leaderboardTeams = [.. teams], leaderboardPoints = [.. points] }));
    }

    /// <summary>
    /// With ownPlace 0 no row becomes the player's, since i + 1 starts at 1. The other values
    /// follow from the index, so they are the same in every run: the third row has level 196, image
    /// 17 and frame 2.
    /// </summary>
    public static PoolLeaderboardResponse RankPlayers(int[] points, int ownPlace, string teamId) => new()
    {
        leaderboardPoints = [.. points],
        leaderboardProfiles = [.. points.Select((_, i) => new Profile
        {
            uId = i + 1 == ownPlace ? "ada" : $"rival{i}",
            name = i + 1 == ownPlace ? "Inès" : Names[i % Names.Length],
            level = 214 - i * 9,
            colValue = 166_985 - i * 7_140,
            teamId = teamId == "" ? $"o{i}" : teamId,
            teamName = teamId == "" ? Teams[i % Teams.Length] : "Salt and Solder",
            visuals = new() { m_ImageId = (i * 7 + 3) % 18, m_FrameId = i % 8 },
        })],
    };
}
