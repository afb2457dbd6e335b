using System.Text.Json;

namespace Starveil.Rules;

public sealed partial class PlayerData
{
    /// <summary>
    /// One entry of the journal: something the player did, for the game server to check. Kinds and parameter texts are
    /// a contract with the server.
    /// </summary>
    public sealed class PendingEvents
    {
        public PLAYER_EVENTS m_Event { get; set; }
        public List<string?>? m_Params { get; set; }

        /// <summary>When it happened, in ticks.</summary>
        public long m_TimeStamp { get; set; } = GameClock.UtcNow.UtcTicks;

        /// <summary>The running level's statistics; only the newest entry of a level carries them.</summary>
        public Simulator.GameplayStats? m_GStats { get; set; }
    }

    public enum PLAYER_EVENTS
    {
        GAMEPLAY_START_LEVEL = 0,
        GAMEPLAY_END_LEVEL = 1,
        GAMEPLAY_USE_POWERUP = 2,
        GAMEPLAY_REJECT_ADD_MOVES = 3,
        GAMEPLAY_CLICK = 4,
        GAMEPLAY_SWITCH = 5,
        JEWELS_NEXT = 6,
        JEWELS_UPGRADE = 7,
        PURCHASE_PROCESS = 8,
        PROCESS_SERVER_EVENT = 9,
        SET_PROFILE = 10,
        MENUS_TUTORIAL = 11,
        DEPRECATED_CLAIM_EVENT_STEP = 12,
        CLAIM_EVENT_REWARD = 13,
        USE_STORED_LIFES = 14,
        JEWELS_CUSTOMIZATION_EQUIP = 15,
        JEWELS_ROOM_CUSTOMIZATION_EQUIP = 16,
        LUXE_INCREASE = 17,
        UNLOCK_WEALTH_REWARD = 18,
        UNLOCK_SET_NEXT_STAR = 19,
        CLAIM_STEP_BATTLEPASS = 20,
        CLAIM_STEP_PROGRESSIVE_PURCHASE = 21,
        CLAIM_STEP_GENERIC = 22,
        GAME_INTRO_FLAG = 23,
        START_SESSION = 24,
        DAILY_REWARD = 25,
        QUEST_REFRESH = 26,
        QUEST_CLAIM = 27,
        GAMEPLAY_ADD_MOVES = 28,
        CLAIM_ONE_TIME_REWARD = 29,
        CLAIM_TEAM_VS_STEP = 30,
    }

    /// <summary>One change that the game server sent.</summary>
    public sealed class PendingServerEvents
    {
        public long m_Id { get; set; }
        public SERVER_EVENTS m_Event { get; set; }

        /// <summary>What to grant.</summary>
        public PurchaseDef? m_PurchaseDef { get; set; }

        public List<int>? m_IntData { get; set; }
        public List<string>? m_StringData { get; set; }
        public AuxTrackingData? m_AuxTracking { get; set; }
    }

    public enum SERVER_EVENTS
    {
        SERVER_ITEM = 0,
        INCREASE_EVENT_POINTS = 1,
        DEPRECATED_INCREASE_EVENT_PROGRESS = 2,
        EVENT_REWARD = 3,
        EVENT_PURCHASE = 4,
        SERVER_REWARD = 5,
        EVENT_CLAIM = 6,
    }

    /// <summary>Data for the server's statistics. The game keeps it without reading it.</summary>
    public sealed class AuxTrackingData
    {
        public string? type { get; set; }
        public Dictionary<string, JsonElement>? parameters { get; set; }
    }
}
