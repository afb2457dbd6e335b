/*
 * Installs the player's document in the game rules after a login and ties tracking, request
 * headers and notifications to it. ApplySession passes the document to AdoptPlayerData first, then
 * copies the rest of the reply into the local state. AdoptPlayerData compares the id with
 * m_LastPlayerId: a different id starts a session, while the same id only saves.
 */
using Starveil.Analytics;
using Starveil.Events;
using Starveil.Ui;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>Takes over the document that comes with a login.</summary>
public static partial class LoginApi
{
    /// <summary>Makes this the document that is played.</summary>
    /// <param name="suggestedGroup">The test group for a player who is new in this run. If null, they keep their own.</param>
    public static void AdoptPlayerData(GameLogicManager rules, PlayerData player, Global.ABTestingIDs? suggestedGroup = null)
    {
        var managers = PersistentManagers.Instance;
        var isNewPlayer = managers.m_LastPlayerId != player.id;
        if (isNewPlayer) player.abSelection = suggestedGroup ?? player.abSelection;
        managers.m_LastPlayerId = player.id;

        var path = JsonFileUtility.GetDataPath(player.id);
        // If a document is loaded and no reload is running, that document stays and only its path
        // changes. The code below therefore works on rules.m_PlayerData, which need not be the
        // argument.
        if (rules.m_PlayerData == null || managers.m_Reloading) rules.SetPlayerData(player, path, managers.OnSaveCallback, saveLocal: true);
        else rules.m_PlayerDataPath = path;

        var adopted = rules.m_PlayerData!;
        // Removing the handler first keeps a single subscription. Otherwise, adopting the same
        // document twice would track each change twice.
        adopted.OnSoftCurrencyChangedTracking -= TrackingService.TrackSoftCurrencyChange;
        adopted.OnSoftCurrencyChangedTracking += TrackingService.TrackSoftCurrencyChange;
        var build = PersistentManagers.GetBuildVersion(withGroup: true);
        Server.SetHeader("Build", build);
        TrackingService.OnPlayerDataAdopted(adopted.creationTime);

        if (isNewPlayer) StartSession(managers, rules, build);
        else rules.Save();
        managers.m_ScheduleNotificationsManager.SchedulePlayerNotificationsOnLogin();
    }

    private static void ApplySession(GameLogicManager rules, SessionResponse session)
    {
        // The session must contain a player, because the player's id is read at once.
        AdoptPlayerData(rules, session.player!, session.suggestedAB);
        var state = rules.m_PlayerLocalState;
        state.m_VelkId = session.velkId;
        state.m_ParentalControlPinHash = session.parentalControlPinHash;
        state.m_PendingMints = session.pendingMints;
        state.m_PendingSocialPoints = session.jewelSocialPointsReceived;
        // Without a pending generation, this and the next field become null, which clears values
        // from an earlier session.
        state.m_PendingGalleryUrl = session.pendingImageGeneration?.imageUrl;
        state.m_PendingGalleryGenerationId = session.pendingImageGeneration?.generationId;
    }

    /// <summary>Starts a session. Players who were away for a long time get a reward.</summary>
    private static void StartSession(PersistentManagers managers, GameLogicManager rules, string build)
    {
        rules.StartSession(build, DeviceIdentity.UniqueId, DeviceIdentity.Model, Localization.CurrentCode, DeviceIdentity.OperatingSystem,
            managers.m_PreviousSessionDuration, rules.m_PlayerData!.abSelection, out var reward);
        // No reward, or one without an item list, ends here; an empty list would still be passed
        // on.
        if (reward is not { m_Items: { } items }) return;
        managers.m_EventManager.AddPendingUpdateReward(reward.m_Id, LocalizedTexts.WelcomeBackTitle, LocalizedTexts.WelcomeBackDesc, items,
            RewardUpdateSource.CLAIMED_REWARD, sourceId: null);
    }
}
