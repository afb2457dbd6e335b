using System.Security.Cryptography;
using System.Text;

namespace Starveil.Net;

/// <summary>What has changed for a player.</summary>
public sealed class Notification
{
    public string id { get; set; } = "";
    public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;

    /// <summary>The program that opened the player's latest session.</summary>
    public string? lastBuild { get; set; }

    /// <summary>The device of that session, as <see cref="HashDevice"/> returns it.</summary>
    public string? lastDeviceId { get; set; }

    /// <summary>
    /// When each kind of change last happened, by the names of <see cref="UserNotificationChange"/>. Only good for comparing: a later change has a
    /// higher number.
    /// </summary>
    public OrderedDictionary<string, long>? timestamps { get; set; }

    /// <summary>Events that the game handles once each, such as a jewel that the player has received.</summary>
    public List<NotificationInstance>? notifications { get; set; }

    /// <summary>Hashes the id of a device. The id itself works like a guest's password, so it is neither stored nor sent to anybody.</summary>
    public static string HashDevice(string deviceId) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(deviceId)));

    public enum UserNotificationChange
    {
        UNDEFINED = 0,
        FRIEND_REQUEST_CHANGE = 1,
        FRIEND_ADDED = 2,
        FRIEND_REMOVED = 3,
        TEAM_JOIN = 4,
        TEAM_KICK = 5,
    }

    /// <summary>A single event. Its time and type together identify it.</summary>
    public sealed class NotificationInstance
    {
        public Global.NOTIFICATION_TYPE type { get; set; }
        public long timestamp { get; set; }
        public string? id { get; set; }
        public string? payload { get; set; }
    }
}

/// <summary>What has changed for a team.</summary>
public sealed class TeamNotification
{
    public string id { get; set; } = "";
    public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;

    /// <summary>When each part of the team last changed, by the names of <see cref="TeamNotificationChange"/>.</summary>
    public OrderedDictionary<string, long>? timestamps { get; set; }

    public enum TeamNotificationChange
    {
        UNDEFINED = 0,
        TEAM_CHANGE = 1,
        MEMBER_JOIN = 2,
        MEMBER_LEAVE = 3,
        MEMBER_KICK = 4,
        MEMBER_REQUEST = 5,
        ROLE_CHANGE = 6,
        REQUESTS_CHANGE = 7,
        TEAM_MESSAGE = 8,
        REQUESTS_NEW = 9,
    }
}

/// <summary>Both documents in one reply, for clients that poll.</summary>
public sealed class NotificationsResponse
{
    public Notification? notification { get; set; }

    /// <summary>Null without a team.</summary>
    public TeamNotification? teamNotification { get; set; }
}
