namespace Starveil.Net;

/// <summary>The messages about teams. The game adds the methods that send them.</summary>
public static class TeamApi
{
    /// <summary>A team as the server stores it.</summary>
    public sealed class Team
    {
        /// <summary>How active a team is. The game computes it; it is never sent.</summary>
        public enum TeamActivity { LOW, MEDIUM, HIGH }

        public string id = "";
        public DateTimeOffset creationTime = GameClock.UtcNow;
        public int logoId;
        public string name = "";
        public string nameLower = "";
        public string description = "";
        public Global.TEAM_TYPE type;
        public int requiredLevel;
        public string location = "";
        public int wealth;
        public DateTimeOffset wealthUpdateTime;
        public bool full;

        /// <summary>The members, by player id.</summary>
        public Dictionary<string, TeamMember> members
        {
            get;
            set => field = value ?? []; // Some replies leave them out.
        } = [];

        /// <summary>
        /// Averages over the members: a point for a level played and a point for a life given to a teammate, both within the last week.
        /// </summary>
        public TeamActivity GetActivity()
        {
            if (members.Count == 0) return TeamActivity.LOW;
            var weekAgo = GameClock.UtcNow.AddDays(-7);
            return members.Values.Average(member => Score(member.lastLevelTime) + Score(member.lastDonationTime)) switch
            {
                >= 1.5 => TeamActivity.HIGH,
                >= 0.5 => TeamActivity.MEDIUM,
                _ => TeamActivity.LOW,
            };

            int Score(DateTimeOffset time) => time >= weekAgo ? 1 : 0;
        }
    }

    public sealed class TeamMember
    {
        public Global.TEAM_ROLE role;
        public DateTimeOffset joinTime = GameClock.UtcNow;
        public int helps;
        public DateTimeOffset lastLoginTime = GameClock.UtcNow;
        public DateTimeOffset lastLevelTime = GameClock.UtcNow;
        public DateTimeOffset lastDonationTime = GameClock.UtcNow;
    }

    /// <summary>The request of a player to join a team.</summary>
    public sealed class TeamRequest
    {
        public string id = "";
        public DateTimeOffset creationTime = GameClock.UtcNow;
        public string teamId = "";
        public string? msg;
        public Profile? profile;
    }

    /// <summary>One entry of a team's chat.</summary>
    public sealed class TeamEvent
    {
        /// <summary>How many lives fulfil a request.</summary>
        public const int MAX_COUNTER = 5;

        public enum TeamEventType
        {
            UNDEFINED = 0,
            REQUEST_LIVES = 1,
            MESSAGE = 2,
            NOTIFICATION = 3,
            REQUEST_LIKES = 4,
            NOTIFICATION_ACHIEVEMENT = 5,
        }

        public string id = "";
        public DateTimeOffset creationTime = GameClock.UtcNow;

        /// <summary>In milliseconds of Unix time.</summary>
        public long updateTime = GameClock.UtcNow.ToUnixTimeMilliseconds();

        public TeamEventType type;
        public string userId = "";
        public string teamId = "";

        /// <summary>How many lives the request has received. In a notice: the number in its text.</summary>
        public int counter;

        public string? content;

        /// <summary>The ids of the members who have already helped. In a notice: the players that it names.</summary>
        public List<string>? memberIds;
    }
}

/// <summary>A team with the profiles of its members, its latest chat and the first requests to join it.</summary>
public sealed class DetailedTeamResponse
{
    public TeamApi.Team? team { get; set; }
    public List<Profile>? members { get; set; }
    public List<TeamApi.TeamEvent>? chat { get; set; }
    public SVPaginatedPayload<TeamApi.TeamRequest>? teamRequests { get; set; }
}

public sealed class CreateTeamRequest
{
    public int logoId { get; set; }
    public string name { get; set; } = "";
    public string description { get; set; } = "";
    public Global.TEAM_TYPE type { get; set; }
    public int requiredLevel { get; set; }
}

/// <summary>Changes a team. Its name stays.</summary>
public sealed class UpdateTeamRequest
{
    public int logoId { get; set; }
    public string description { get; set; } = "";
    public int requiredLevel { get; set; }
    public Global.TEAM_TYPE teamType { get; set; }
}

public sealed record JoinTeamRequest(string? msg);

public sealed record SendTeamMessageRequest(string content);

/// <summary>The request for lives after a player has helped, and the reward for that player.</summary>
public sealed class DonateTeamLivesResponse
{
    public TeamApi.TeamEvent? teamEvent { get; set; }
    public PlayerData.PendingServerEvents? serverEvent { get; set; }
}
