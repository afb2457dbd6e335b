namespace Starveil.Net;

/// <summary>What the server knows of the player when a session begins.</summary>
public sealed class SessionResponse
{
    /// <summary>The player's account, if there is one.</summary>
    public string? velkId { get; set; }

    public string? EULAUri { get; set; }

    /// <summary>The licence agreement has changed and has to be accepted again.</summary>
    public bool EULAUpdate { get; set; }

    public string? parentalControlPinHash { get; set; }
    public int socialPointsReceived { get; set; }
    public List<string>? socialPointUserIdsReceived { get; set; }
    public List<SocialPointsHistoryEntry>? jewelSocialPointsReceived { get; set; }
    public PendingMints? pendingMints { get; set; }
    public PlayerApi.GenerateImageResponse? pendingImageGeneration { get; set; }

    /// <summary>The player's document on the server. One that was never saved is only the server's beginning of one.</summary>
    public PlayerData? player { get; set; }

    public Global.ABTestingIDs suggestedAB { get; set; }
}

/// <summary>A document for the server, as an object or as its text, with the entries of the journal that it has not checked yet.</summary>
public sealed class ValidateDataRequest
{
    public PlayerData? playerData { get; set; }
    public string? playerDataString { get; set; }
    public List<PlayerData.PendingEvents>? eventsToValidate { get; set; }
    public bool validate { get; set; }
}

public sealed class ValidatePlayerDataResponse
{
    /// <summary>The document as it should be; null when the one that was sent is right.</summary>
    public PlayerData? playerData { get; set; }

    public bool hasErrors { get; set; }

    /// <summary>The clock of the device was moved.</summary>
    public bool clockTampering { get; set; }
}
