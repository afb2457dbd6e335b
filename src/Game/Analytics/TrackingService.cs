using System.Globalization;

namespace Starveil.Analytics;

/// <summary>
/// Reports what players do in the game. The game's own server gets records, and services that measure games get events, but only about players on the
/// public server.
/// </summary>
public static partial class TrackingService
{
    private const string Gold = "gold", SeasonPass = "SeasonPass";

    private static PersistentManagers Managers => PersistentManagers.Instance;

    private static bool IsPublic => Managers.m_BackendPointingTo == PersistentManagers.BackendEnvironment.PROD;

    private static string Build => PersistentManagers.GetBuildVersion(withGroup: true);

    /// <summary>Called when a player's document has been loaded.</summary>
    public static void OnPlayerDataAdopted(DateTimeOffset creationTime)
    {
        TrackLoginDay(creationTime);
        Managers.m_TrackingQueue.Load();
    }

    /// <summary>Queues a record for the game's own server.</summary>
    public static void SendGameTracking(GameTrackingRequest record) => Managers.m_TrackingQueue.Add(record);

    /// <summary>Tells the services who is playing from now on.</summary>
    public static void SetUserId(string id)
    {
        Managers.m_EventLog.Add("analytics", "set_user_id", ("id", id));
        Managers.m_TallyoManager.SetCustomerID(id);
    }

    /// <summary>Called when the start is over and the player can play.</summary>
    public static void TrackGameOpen() => LogTallyoEvent("af_game_open", ("af_param_1", Build));

    /// <summary>Called when the player gets somewhere for the first time.</summary>
    public static void TrackCheckpoint(string id)
    {
        SendGameTracking(GameTrackingRequest.Checkpoint(id));
        LogCloudEvent(id);
    }

    public static void TrackLevelStart(int level)
    {
        LogCloudEvent("level_start", ("level", level));
        TrackCheckpoint($"LEVEL_{level}_START");
    }

    /// <summary>Called for each step of a jewel that the player makes.</summary>
    public static void TrackJewelCraft(int jewelId, int step, int cost)
    {
        LogCloudEvent("jewel_craft", ("jewelId", jewelId), ("step", step), ("cost", cost));
        TrackCheckpoint($"CRAFT_JEWEL_{jewelId}_STEP_{step}");
    }

    /// <summary>Called when the chest of a finished jewel appears.</summary>
    public static void TrackChestOpenStart(int jewelId) => LogCloudEvent("chest_open_start", ("item_id", jewelId));

    /// <summary>Called when everything in the chest has been collected.</summary>
    public static void TrackChestOpenEnd(int jewelId) => LogCloudEvent("chest_open_end", ("item_id", jewelId));

    /// <param name="source">What the coins were spent on.</param>
    public static void TrackSoftCurrencyChange(int amount, string? source)
    {
        if (amount < 0) LogCloudEvent("spend_virtual_currency", ("virtual_currency_name", Gold), ("value", -amount), ("item_name", source ?? ""));
        else LogCloudEvent("earn_virtual_currency", ("virtual_currency_name", Gold), ("value", amount));
    }

    /// <summary>Called when the server has confirmed a payment.</summary>
    /// <param name="price">The price in digits, as the store gives it.</param>
    /// <param name="currency">The code of the currency, such as EUR.</param>
    /// <param name="receipt">The store's record of the payment.</param>
    public static void TrackPurchase(string transactionId, string purchaseId, string price, string currency, string receipt)
    {
        var value = double.TryParse(price, NumberStyles.Any, CultureInfo.InvariantCulture, out var parsed) ? parsed : 0;
        var revenue = value.ToString(CultureInfo.InvariantCulture);
        LogCloudEvent("purchase", ("transaction_id", transactionId), ("value", value), ("currency", currency),
            ("item_id", purchaseId), ("item_name", purchaseId), ("quantity", 1));
        LogTallyoEvent("af_purchase", ("af_param_1", Build), ("af_revenue", revenue), ("af_currency", currency), ("af_quantity", 1),
            ("af_content_id", purchaseId), ("af_customer_user_id", GameUtils.GetUserId()));
        if (purchaseId == SeasonPass) TrackSimpleEvent("purchase_season_pass");
        if (IsPublic) SendGameTracking(GameTrackingRequest.PurchaseDebug(Build, GameUtils.GetUserId(), purchaseId, price, revenue, receipt));
    }

    public static void TrackTeamJoin() => TrackSimpleEvent("team_join");

    /// <summary>Called when the player has asked the team for lives.</summary>
    public static void TrackTeamLivesRequest() => TrackSimpleEvent("team_lives_request");
    public static void TrackTeamLikesAsk() => TrackSimpleEvent("team_likes_ask");

    /// <summary>Called when the player has given a life to a teammate.</summary>
    public static void TrackTeamLivesHelp() => TrackSimpleEvent("team_lives_help");

    /// <summary>Called when the player has liked the gallery of a teammate who asked for it.</summary>
    public static void TrackTeamLikesHelp() => TrackSimpleEvent("team_likes_help");
    public static void TrackTeamChatTalk() => TrackSimpleEvent("team_chat_talk");

    /// <summary>Called when the player gives a like, before the server has confirmed it.</summary>
    public static void TrackLikePlayer() => TrackSimpleEvent("like_player", isForAttribution: true);

    /// <summary>Called when the player shares their gallery.</summary>
    public static void TrackGalleryShare() => TrackSimpleEvent("gallery_share");

    /// <summary>Called when an entrance is being painted from the player's own words.</summary>
    public static void TrackGalleryAiCreate() => TrackSimpleEvent("gallery_ai_create");

    /// <summary>Called when the tutorial begins that shows the player what they have unlocked.</summary>
    public static void TrackUnlockGallery() => TrackSimpleEvent("unlock_gallery");
    public static void TrackUnlockSocial() => TrackSimpleEvent("unlock_social");
    public static void TrackUnlockTeam() => TrackSimpleEvent("unlock_team");

    /// <summary>Called when the player goes to the store to rate the game.</summary>
    public static void TrackRateApp() => TrackSimpleEvent("rate_app");

    /// <summary>Called when the player wants to sign in with an account, or to get one.</summary>
    public static void TrackVelkIdClick() => TrackSimpleEvent("velk_id_click");

    /// <summary>Called when the player has signed in with an existing account.</summary>
    public static void TrackVelkIdLogin() => TrackSimpleEvent("velk_id_login", isForAttribution: true);

    /// <summary>Called when the player's game has been saved with an account.</summary>
    public static void TrackVelkIdLink() => TrackSimpleEvent("velk_id_link", isForAttribution: true);

    private static void TrackSimpleEvent(string name, bool isForAttribution = false)
    {
        LogCloudEvent(name);
        if (isForAttribution) LogTallyoEvent($"af_{name}", ("af_customer_user_id", GameUtils.GetUserId()));
    }

    private static void LogCloudEvent(string name, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        if (IsPublic) Managers.m_EventLog.Add("analytics", name, parameters);
    }

    private static void LogTallyoEvent(string name, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        if (IsPublic) Managers.m_EventLog.Add("attribution", name, parameters);
    }
}
