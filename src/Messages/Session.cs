namespace Starveil.Net;

/// <summary>What the server knows of the player when a session begins.</summary>
public sealed class SessionResponse
{
    /// <summary>The player's account, if there is one.</summary>
    public string? velkId { get; set; }

    public string? EULAUri { get; set; }

    /// <summary>Whether the licence agreement has changed and has to be accepted again.</summary>
    public bool EULAUpdate { get; set; }

    public string? parentalControlPinHash { get; set; }
    public int socialPointsReceived { get; set; }
    public List<string>? socialPointUserIdsReceived { get; set; }
    public List<SocialPointsHistoryEntry>? jewelSocialPointsReceived { get; set; }
    public PendingMints? pendingMints { get; set; }
    public PlayerApi.GenerateImageResponse? pendingImageGeneration { get; set; }

    /// <summary>The player's document on the server. If the game has never saved there, it is the one that every new player starts with.</summary>
    public PlayerData? player { get; set; }

    public Global.ABTestingIDs suggestedAB { get; set; }
}

/// <summary>The player's document, as an object or as text, with the journal entries that the server has not checked yet.</summary>
public sealed class ValidateDataRequest
{
    public PlayerData? playerData { get; set; }
    public string? playerDataString { get; set; }
    public List<PlayerData.PendingEvents>? eventsToValidate { get; set; }
    public bool validate { get; set; }
}

public sealed class ValidatePlayerDataResponse
{
    /// <summary>The correct document; null if the one that was sent is correct.</summary>
    public PlayerData? playerData { get; set; }

    public bool hasErrors { get; set; }

    /// <summary>Whether the device's clock was changed.</summary>
    public bool clockTampering { get; set; }
}
