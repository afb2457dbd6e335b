namespace Starveil.Net;

/// <summary>What the server tells everybody. The game adds the methods that ask for it.</summary>
public static class ServerInfoRequests
{
    public sealed class News
    {
        public string? id { get; set; }
        public DateTimeOffset creationTime { get; set; }
        public TextContent? message { get; set; }
    }

    public sealed class TextContent
    {
        public string? title { get; set; }
        public string? subTitle { get; set; }
        public string? message { get; set; }
    }
}

/// <summary>What the server says about this version of the game.</summary>
public sealed class ServerInfoResponse
{
    /// <summary>Pages that the game links to, by the names of their kinds.</summary>
    public Dictionary<string, string>? urls { get; set; }

    /// <summary>Parts of the game that can be switched off, by their names.</summary>
    public Dictionary<string, bool>? flags { get; set; }

    /// <summary>The name of another server that the game should switch to.</summary>
    public string? redirect { get; set; }

    /// <summary>The oldest version that may still play.</summary>
    public string? lastForcedVersion { get; set; }

    /// <summary>When Ondine last posted a sketch.</summary>
    public DateTimeOffset? instagramPostTime { get; set; }

    /// <summary>How often the game should poll for news about the player.</summary>
    public int? notificationPullingIntervalSeconds { get; set; }

    /// <summary>How often the game should poll while the player waits for other players.</summary>
    public int? notificationPullingFastIntervalSeconds { get; set; }
}
