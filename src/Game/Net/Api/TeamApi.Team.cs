namespace Starveil.Net;

/// <summary>The teams of the game server.</summary>
public static partial class TeamApi
{
    /// <summary>A team as the server keeps it.</summary>
    public sealed class Team
    {
        /// <summary>How lively a team is. Worked out here, and never sent.</summary>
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

        /// <summary>By the id of the player.</summary>
        public Dictionary<string, TeamMember> members
        {
            get;
            set => field = value ?? []; // A reply can leave them out.
        } = [];

        /// <summary>Members score for a level and for a life given to others within the last week.</summary>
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
}
