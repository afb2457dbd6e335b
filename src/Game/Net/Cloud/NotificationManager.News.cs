/*
 * Applies the news that OnNotificationChange and OnTeamNotificationChange have found by comparing
 * two versions of a document. OnUserChange and OnTeamChange get just the kind of change, so they
 * start requests for the current data or update the state and the menus directly. OnInstance gets
 * a whole entry and picks a handler by its type, which usually reads the details from the JSON
 * payload. Handlers change the player's state first and then tell the menus, which may not exist
 * at that moment, hence the null-conditional calls.
 */
using System.Globalization;
using Starveil.Events;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Social;
using Starveil.Ui;
using Instance = Starveil.Net.Notification.NotificationInstance;
using Kind = Starveil.Rules.Global.NOTIFICATION_TYPE;
using TeamChange = Starveil.Net.TeamNotification.TeamNotificationChange;
using UserChange = Starveil.Net.Notification.UserNotificationChange;

namespace Starveil.Net;

/// <summary>Handles each kind of notification.</summary>
public sealed partial class NotificationManager
{
    private const string Marketplace = "VELK";
    /// <summary>
    /// The wait doubles after each failed try up to the limit: 10, 20, 40, 80, 160, then 300
    /// seconds, because 320 is capped.
    /// </summary>
    private const int SecondsBeforeNextTry = 10, MostSecondsBeforeNextTry = 300;

    private static GameCachesManager Caches => Managers.m_GameCachesManager;

    private void OnUserChange(UserChange change)
    {
        switch (change)
        {
            // The routine is started and not awaited, so further changes are handled before the
            // answer arrives. ForceRefresh ignores the age of the cached list, which would
            // otherwise count as fresh for minutes.
            case UserChange.FRIEND_REQUEST_CHANGE: Managers.StartRoutine(Caches.m_FriendRequestsManager.ForceRefresh()); break;
            case UserChange.FRIEND_ADDED or UserChange.FRIEND_REMOVED: Managers.StartRoutine(Caches.m_FriendsManager.ForceRefresh()); break;
            case UserChange.TEAM_JOIN: Managers.StartRoutine(EnterTeam()); break;
            case UserChange.TEAM_KICK: OnTeamKick(); break;
            default: Log.Warning($"[NotificationManager] Unsupported notification type: {change}"); break;
        }
    }

    private static void OnTeamChange(TeamChange change)
    {
        // The player's role decides whether they may answer requests to join.
        if (change is TeamChange.MEMBER_REQUEST or TeamChange.ROLE_CHANGE) Managers.StartRoutine(Caches.m_TeamRequestsManager.ForceRefresh());

        // Null while there are no menus. The chat is then left alone, but the caches above and
        // below are still refreshed.
        var chat = MenusScreenManager.Instance?.m_TeamController.m_ChatController;
        switch (change)
        {
            case TeamChange.ROLE_CHANGE or TeamChange.TEAM_MESSAGE: chat?.RefreshNewChatEntries(); break;
            case TeamChange.TEAM_CHANGE or TeamChange.MEMBER_JOIN or TeamChange.MEMBER_LEAVE or TeamChange.MEMBER_KICK: chat?.OnTeamChanged(); break;
            case TeamChange.REQUESTS_NEW or TeamChange.REQUESTS_CHANGE: chat?.RefreshRequests(); break;
        }

        // A team message counts as news only if the player has the chat setting on; the chat
        // itself has been refreshed either way.
        if (IsNews(change)) Caches.m_LastTeamMessageSeenManager.Refresh();
    }

    /// <summary>Whether the chat should point out that there is something new.</summary>
    private static bool IsNews(TeamChange change) => change switch
    {
        TeamChange.MEMBER_JOIN or TeamChange.MEMBER_LEAVE or TeamChange.MEMBER_KICK or TeamChange.ROLE_CHANGE or TeamChange.REQUESTS_NEW => true,
        TeamChange.TEAM_MESSAGE => Managers.m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.CHAT),
        _ => false,
    };

    /// <summary>
    /// The player has been let into a team. Asks until the server answers, because this notification doesn't come again. The next login brings the
    /// team, too.
    /// </summary>
    private static IEnumerator EnterTeam()
    {
        var result = ResponseCode.UNDEFINED;
        for (var seconds = SecondsBeforeNextTry; ; seconds = Math.Min(2 * seconds, MostSecondsBeforeNextTry))
        {
            yield return TeamApi.GetCurrentTeam((code, team, message) =>
            {
                // Kept outside the callback, because the loop decides after the request whether to
                // try again.
                result = code;
                if (team != null) OnTeamJoined(team);
                // They may already have left it again.
                else if (code != ResponseCode.FORBIDDEN)
                    Log.Error($"[NotificationManager] The team that the player has joined could not be loaded: {code} {message}");
            });
            // Only an answer that counts as away is worth another try. Success, a refusal or a
            // lost connection ends the routine.
            if (!result.IsAway || !Managers.IsOnline()) yield break;
            yield return Wait.Seconds(seconds);
        }
    }

    private static void OnTeamJoined(TeamApi.Team team)
    {
        TeamMembership.Enter(team);
        PopupTeamInfoHandler.Reload();
        GameUtils.ShowToast(Texts.Fill(LocalizedTexts.JoinedMsg, team.name));
    }

    /// <summary>
    /// Needs no request, unlike joining, because leaving takes no data from the server.
    /// </summary>
    private static void OnTeamKick()
    {
        GameUtils.ShowToast(LocalizedTexts.KickedMsg);
        TeamMembership.Leave();
        PopupTeamInfoHandler.Reload();
    }

    /// <summary>
    /// An exception from here, such as one for a malformed payload, is caught by
    /// OnNotificationChange for this entry alone. The entry is not repeated, so whatever a handler
    /// did before the exception remains.
    /// </summary>
    private static void OnInstance(Instance entry)
    {
        Log.Info($"[NotificationManager] Notification received: {entry.type} of {entry.timestamp}");
        switch (entry.type)
        {
            case Kind.ADD_JEWEL: OnJewelReceived(Read<JewelData>(entry)); break;
            case Kind.REMOVE_JEWEL: OnJewelSold(Read<JewelData>(entry)); break;
            case Kind.MINT_JEWEL: OnJewelMinted(entry.id ?? "", Read<JewelData>(entry)); break;
            case Kind.MINT_CANCELLED: OnMintCancelled(entry.id ?? ""); break;
            // The payload is handed over as text instead of being parsed here, and the result is
            // saved at once.
            case Kind.CLAIMABLE_TRY:
                Rules.AddClaimableTries(entry.id ?? "", entry.payload ?? "");
                Rules.Save();
                break;
            case Kind.PURCHASE:
                // For a purchase, the id names where it comes from. Other sources are ignored
                // without a warning.
                if (entry.id == Marketplace) OnPurchase(Read<PlayerData.PendingServerEvents>(entry));
                break;
            default: Log.Warning($"[NotificationManager] Unsupported notification type: {entry.type}"); break;
        }
    }

    private static void OnJewelReceived(JewelData jewel)
    {
        // If the game logic does not accept the jewel, there is neither a mark in the sets nor a
        // toast.
        if (!Rules.ReceiveJewel(jewel)) return;
        if (GameUtils.DataManager.GetJewelDataDef(jewel.defId)?.m_JewelDef is { } definition)
            MenusScreenManager.Instance?.m_SetsController.m_JewelNotificationsHandler.AddPendingNotification(definition.m_SetId, definition.m_Id);
        Tell(JewelTexts.Received, jewel);
    }

    private static void OnJewelSold(JewelData jewel)
    {
        Rules.RemoveJewel(jewel.GetAssetId());
        // Null tells the viewer that there is no jewel to show under this id any more.
        MenusScreenManager.Instance?.m_ViewerController.ReloadJewel(jewel.GetAssetId(), null);
        Tell(JewelTexts.Sold, jewel);
    }

    /// <summary>A jewel that the player made in the game has become a collectible of the marketplace.</summary>
    private static void OnJewelMinted(string requestId, JewelData minted)
    {
        // Only the collectible data is taken from the message. The player's own jewel is changed
        // in place and keeps everything else; if they do not have it, the message is ignored.
        var own = GameUtils.PlayerData.GetJewelData(new AssetId { defId = minted.defId, id = minted.instanceId });
        if (own == null) return;
        own.collectibleData = minted.collectibleData;
        Rules.m_PlayerLocalState.m_PendingMints?.RemovePendingMint(Global.COLLECTIBLE_TYPE.JEWELS, requestId);
        MenusScreenManager.Instance?.m_ViewerController.ReloadJewel(own.GetAssetId(), own);
        Tell(JewelTexts.Owned, own);
    }

    private static void OnMintCancelled(string mintId)
    {
        Rules.m_PlayerLocalState.m_PendingMints?.RemovePendingMint(mintId);
        var viewer = MenusScreenManager.Instance?.m_ViewerController.m_ViewerHandler;
        // The pattern also fails when there is no viewer, so the buttons are refreshed only while
        // a jewel is being customized.
        if (viewer is { m_Status: ViewerUIHandler.ViewerMode.CUSTOMIZATION }) viewer.RefreshCollectibleButtons();
    }

    /// <summary>Shows a purchase from the marketplace as a reward at home.</summary>
    private static void OnPurchase(PlayerData.PendingServerEvents purchase)
    {
        // The same text is the key of the pending event and the id given to the reward, so both
        // must be built alike in every culture. An id of 42 gives "42" and "Purchase_42".
        var id = purchase.m_Id.ToString(CultureInfo.InvariantCulture);
        // Stored before the reward is announced. If the id is already there, the earlier purchase
        // stays.
        GameUtils.PlayerData.m_PendingServerEventsToValidate.TryAdd(id, purchase);
        Managers.m_EventManager.AddPendingUpdateReward($"Purchase_{id}", LocalizedTexts.TitleMarketplace, LocalizedTexts.SubtitleMarketplace,
            purchase.m_PurchaseDef?.m_Items ?? [], RewardUpdateSource.SERVER_EVENT, id);
    }

    private static T Read<T>(Instance entry) => MessageJson.FromJson<T>(entry.payload ?? "");

    private static void Tell(string text, JewelData jewel)
    {
        // Without a definition there is no name to show, so the toast is left out.
        if (GameUtils.DataManager.GetJewelDataDef(jewel.defId) is { } definition)
            GameUtils.ShowToast(Texts.Fill(text, $"{definition.m_LocalizedName}"));
        // Runs for received and sold jewels as well as minted ones, even if no toast was shown.
        MenusScreenManager.Instance?.m_SetsController.OnJewelMinted();
    }
}
