namespace Starveil.Rules;

public sealed partial class PlayerData
{
    /// <summary>What a player's profile counts.</summary>
    public sealed class Stats
    {
        /// <summary>Levels won without a loss right before.</summary>
        public int m_FistTimeWins { get; set; }

        /// <summary>Lives given to team mates.</summary>
        public int m_HelpsMade { get; set; }

        /// <summary>Lives received from team mates.</summary>
        public int m_HelpsReceived { get; set; }

        /// <summary>Jewels of the progression completed.</summary>
        public int m_Jewels { get; set; }

        public int m_JewelCustomizations { get; set; }

        /// <summary>Likes received.</summary>
        public int m_SocialPoints { get; set; }

        public int m_SocialPointsGiven { get; set; }
    }

    /// <summary>An advantage of the account while a purchase lasts.</summary>
    public sealed class AccountBuff
    {
        /// <summary>The purchase that granted it.</summary>
        public string? m_SourceId { get; set; }

        public ACCOUNT_BUFFS m_BuffId { get; set; }
    }

    public enum ACCOUNT_BUFFS
    {
        /// <summary>Lives are unlimited.</summary>
        INF_LIFES = 0,

        /// <summary>The win-streak gift is full whatever the streak.</summary>
        INF_MARIBEL = 1,

        /// <summary>The daily login reward is granted twice.</summary>
        DAILY_REWARD_X2 = 2,
    }

    /// <summary>An avatar, a theme, a frame or a room that the player has unlocked.</summary>
    public sealed class VisualElement
    {
        public int m_Id { get; set; }

        /// <summary>The event or the purchase that lends the element; null when it is the player's for good.</summary>
        public string? m_EventId { get; set; }

        public VisualType m_Type { get; set; }

        public enum VisualType
        {
            UNDEFINED = 0, AVATAR = 1, THEME = 2, FRAME = 3, SKYBOX = 4,
        }
    }

    /// <summary>A like given today.</summary>
    public sealed class SocialPoint
    {
        public string? m_OwnerId { get; set; }
        public AssetId? m_Id { get; set; }
    }

    /// <summary>How far the player is with the tasks of one period.</summary>
    public sealed class PlayerQuestsProgress
    {
        public int m_CurrentPoints { get; set; }

        /// <summary>The points up to which rewards were claimed.</summary>
        public int m_LastClaimedPoints { get; set; }

        public CurrentQuests? m_Quests { get; set; }
    }

    /// <summary>The tasks drawn for a period.</summary>
    public sealed class CurrentQuests
    {
        /// <summary>UTC midnight of the day they were drawn.</summary>
        public DateTimeOffset m_StartDate { get; set; }

        public List<QuestState> m_QStates { get; set; } = [];
    }

    public sealed class QuestState
    {
        public string m_Id { get; set; } = "";
        public int m_CurrentValue { get; set; }
    }
}
