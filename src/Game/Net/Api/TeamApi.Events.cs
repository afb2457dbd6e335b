namespace Starveil.Net;

/// <summary>What goes on in a team: its chat, and who wants to join.</summary>
public static partial class TeamApi
{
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
        /// <summary>The helps that complete a request for lives.</summary>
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

        /// <summary>The helps that the request has received.</summary>
        public int counter;

        public string? content;

        /// <summary>Who has already helped.</summary>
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
