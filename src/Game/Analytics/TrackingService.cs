namespace Starveil.Analytics;

/// <summary>Tells the makers of the game what players do in it.</summary>
public static class TrackingService
{
    /// <summary>The player can begin.</summary>
    public static void TrackGameOpen() { }

    /// <summary>From now on it is this player.</summary>
    public static void SetUserId(string id) { }

    /// <summary>Called once a minute with the seconds since the session began.</summary>
    public static void TrackSessionDuration(int seconds) { }

    public static void TrackLevelStart(int level) { }

    /// <summary>A player's document has become the one that is played.</summary>
    public static void OnPlayerDataAdopted(DateTimeOffset creationTime) { }

    /// <param name="source">What the coins were spent on, or where they came from.</param>
    public static void TrackSoftCurrencyChange(int amount, string? source) { }

    /// <summary>Called for each step of a jewel that the player makes.</summary>
    public static void TrackJewelCraft(int jewelId, int step, int cost) { }

    /// <summary>The chest of a finished jewel appears.</summary>
    public static void TrackChestOpenStart(int jewelId) { }

    /// <summary>Everything in it has been collected.</summary>
    public static void TrackChestOpenEnd(int jewelId) { }

    public static void TrackTeamJoin() { }

    /// <summary>The player has asked the team for lives, or for likes.</summary>
    public static void TrackTeamLivesRequest() { }
    public static void TrackTeamLikesAsk() { }

    /// <summary>The player has given a life to a teammate.</summary>
    public static void TrackTeamLivesHelp() { }

    /// <summary>The player has liked the gallery of a teammate who asked for it.</summary>
    public static void TrackTeamLikesHelp() { }
    public static void TrackTeamChatTalk() { }

    /// <summary>A like is on its way.</summary>
    public static void TrackLikePlayer() { }

    /// <summary>An entrance of a gallery is being painted after the player's words.</summary>
    public static void TrackGalleryAiCreate() { }

    /// <summary>The player shows their gallery around.</summary>
    public static void TrackGalleryShare() { }

    /// <summary>The player has come back by an account.</summary>
    public static void TrackVelkIdLogin() { }

    /// <summary>The game is saved with an account from now on.</summary>
    public static void TrackVelkIdLink() { }

    /// <summary>Called when the player gets somewhere for the first time.</summary>
    public static void TrackCheckpoint(string name) { }

    /// <summary>Hands a record over that goes to the game's own server.</summary>
    public static void SendGameTracking(GameTrackingRequest record) { }
}
