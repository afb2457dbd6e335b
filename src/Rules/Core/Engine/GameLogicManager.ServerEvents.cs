using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules;

/// <summary>
/// The changes that the server sends to the player. Each is applied once and journaled with its id; one that can't be
/// applied yet waits in the document.
/// </summary>
public sealed partial class GameLogicManager
{
    /// <summary>
    /// The ids of the changes applied since the program started. A late response can still offer a change that is no longer in the journal.
    /// </summary>
    private readonly HashSet<string> m_AppliedServerEvents = [];

    // The events for which the server sends points one by one. Rankings are missing because the server keeps them itself.
    private static readonly EVENT_TYPE[] KindsWithServerPoints =
    [
        EVENT_TYPE.BATTLEPASS, EVENT_TYPE.SOLO_PROGRESSION, EVENT_TYPE.PROGRESIVE_PURCHASES, EVENT_TYPE.ENDLESS_LOOP,
    ];

    /// <summary>Applies one change of the server's; true when it was applied. Neither journals nor saves.</summary>
    public bool ProcessServerEvent(PlayerData.PendingServerEvents? value)
    {
        string? eventId = value?.m_StringData?.ElementAtOrDefault(0);
        switch (value?.m_Event)
        {
            case Change.SERVER_ITEM or Change.SERVER_REWARD:
                ProcessPurchase(value.m_PurchaseDef);
                return true;
            case Change.EVENT_REWARD or Change.EVENT_CLAIM:
                ProcessPurchase(value.m_PurchaseDef, eventId);
                return true;
            case Change.INCREASE_EVENT_POINTS when eventId != null && value.m_IntData is { Count: > 0 }:
                return AddEventPoints(eventId, value.m_IntData[0]);
            case Change.EVENT_PURCHASE when eventId != null:
                return ApplyEventPurchase(eventId, value.m_StringData!.ElementAtOrDefault(1), value.m_PurchaseDef);
            default:
                return false;
        }
    }

    /// <summary>Applies a change that came with a server's reply, and keeps it for later when that fails.</summary>
    public bool ProcessServerEventTracked(PlayerData.PendingServerEvents value)
    {
        string key = $"{value.m_Id}";
        if (IsServerEventApplied(key))
        {
            Player.m_PendingServerEventsToValidate.Remove(key);
            return false;
        }

        if (!ProcessServerEvent(value))
        {
            Player.m_PendingServerEventsToValidate.TryAdd(key, value);
            return false;
        }

        MarkAsApplied(key);
        Save();
        return true;
    }

    /// <summary>Applies the waiting change with an id.</summary>
    public bool ProcessServerEventTracked(string id) =>
        Player.m_PendingServerEventsToValidate.TryGetValue(id, out var held) && ProcessServerEventTracked(held);

    /// <summary>Applies every waiting change, without saving. Returns the ids of those that still wait; null when none waited.</summary>
    public List<string>? ProcessServerEvents()
    {
        if (Player.m_PendingServerEventsToValidate.Count == 0) return null;

        var failed = new List<string>();
        foreach (var (key, value) in Player.m_PendingServerEventsToValidate.ToArray())
        {
            // Marked before the next one is looked at: whatever happens there, this one isn't applied again.
            if (IsServerEventApplied(key)) Player.m_PendingServerEventsToValidate.Remove(key);
            else if (ProcessServerEvent(value)) MarkAsApplied(key);
            else failed.Add(key);
        }

        return failed;
    }

    /// <summary>Whether a change has been applied. The server offers it again until it has received the journal.</summary>
    public bool IsServerEventApplied(string id) => m_AppliedServerEvents.Contains(id) || HasJournaled(Kind.PROCESS_SERVER_EVENT, id);

    /// <summary>
    /// Copies from the server's document what others have done for the player while the game was offline, and what only the server decides. The
    /// player's own progress stays as it is here, because the game continues.
    /// </summary>
    /// <param name="servers">The player's document as the server has it.</param>
    public void CatchUp(PlayerData servers)
    {
        (Player.velkId, Player.friendCode) = (servers.velkId, servers.friendCode);
        (Player.banned, Player.bannedImages) = (servers.banned, servers.bannedImages);
        // A game that began without a server may not know it.
        if (!string.IsNullOrEmpty(servers.country)) Player.country = servers.country;
        (Player.friends, Player.m_FavouriteJewels, Player.m_GallerySlots) = (servers.friends, servers.m_FavouriteJewels, servers.m_GallerySlots);
        Player.m_Stats.m_SocialPoints = servers.m_Stats.m_SocialPoints;
        // The journal does not contain these. If the player asked their team for lives and then closed the game, it may not have been saved here.
        (Player.lastTeamLivesRequestTime, Player.lastTeamLikesRequestTime) = (servers.lastTeamLivesRequestTime, servers.lastTeamLikesRequestTime);
        (Player.m_LastSocialPointTime, Player.m_DailySocialPoints) = (servers.m_LastSocialPointTime, servers.m_DailySocialPoints);
        (Player.m_Stats.m_SocialPointsGiven, Player.m_Stats.m_HelpsMade) = (servers.m_Stats.m_SocialPointsGiven, servers.m_Stats.m_HelpsMade);
        (Player.m_LastWealthRewardClaimed, Player.m_LastSocialPointsRewardClaimed) =
            (servers.m_LastWealthRewardClaimed, servers.m_LastSocialPointsRewardClaimed);
        Player.m_AvatarVisuals.m_GalleryId = servers.m_AvatarVisuals.m_GalleryId;
        if (servers.m_Username != Player.m_Username) Player.SetName(servers.m_Username ?? "");
        Player.m_UsernameChanged = servers.m_UsernameChanged;
        if (servers.m_CurrentTeamId != Player.m_CurrentTeamId) RemoveTeam();
        (Player.m_CurrentTeamId, Player.m_CurrentTeamName) = (servers.m_CurrentTeamId, servers.m_CurrentTeamName);

        // Drops events and promised changes that this server doesn't know, because they came from another server.
        Player.LeaveEventsMissingIn(servers);
        foreach (var id in Player.m_PendingServerEventsToValidate.Keys.Except(servers.m_PendingServerEventsToValidate.Keys).ToArray())
            Player.m_PendingServerEventsToValidate.Remove(id);

        foreach (var (id, giver) in servers.m_StoredTries)
            if (!HasJournaled(Kind.USE_STORED_LIFES, id)) AddClaimableTries(id, giver);
        foreach (var jewel in servers.m_Jewels.Where(jewel => Player.GetJewelData(jewel.GetAssetId()) == null).ToArray())
        {
            // If the player has crafted the jewel, it may have been minted since, which gave it another id.
            var crafted = new AssetId { defId = jewel.defId, id = jewel.instanceId };
            if (servers.GetJewelData(crafted) == null && Player.GetJewelData(crafted) is { } own) own.collectibleData = jewel.collectibleData;
            else ReceiveJewel(jewel);
        }
        foreach (var gone in Player.m_Jewels.FindAll(own => own.IsCollectible() && servers.GetJewelData(own.GetAssetId()) == null))
            RemoveJewel(gone.GetAssetId());
    }

    /// <summary>The pieces that running events count, for level play to mark on the board.</summary>
    public HashSet<int> GetListOfPiecesFromEvents()
    {
        var now = Player.GetCurrentTimeOffset();
        IEnumerable<IEvent> counting =
        [
            .. Player.m_SubscribedBattlepass.Values.Where(pass => pass.GetMaxProgression(mainProgression: true) is not (0, _, 0)),
            .. Player.m_SubscribedEndlessLoop.Values,
            .. Player.m_SubscribedGenericEvents.Values.Where(tasks => tasks.GetNextClaimCost() != (-1, -1)),
        ];
        return
        [
            .. from record in counting
            where record.GetEventStateBase().IsRunning(now)
            let def = record.GetEventDefBase() as GameplayProgressiveEventDefBase
            where def is { CountsPieces: true }
            select def.m_PieceId,
        ];
    }

    /// <summary>Whether the journal contains an action that the server does not know yet.</summary>
    private bool HasJournaled(Kind kind, string id) =>
        Player.m_PendingEventsToValidate?.Exists(entry => entry.m_Event == kind && entry.m_Params is [var journaled, ..] && journaled == id) == true;

    private void MarkAsApplied(string id)
    {
        m_AppliedServerEvents.Add(id);
        Player.m_PendingServerEventsToValidate.Remove(id);
        // The change may bring extra moves, so a replay has to make it at the same tick of the board.
        if (m_CurrentGame == null) Journal(Kind.PROCESS_SERVER_EVENT, id);
        else Journal(Kind.PROCESS_SERVER_EVENT, id, Tick());
    }

    private bool AddEventPoints(string eventId, int points)
    {
        var record = Player.FindEvent(eventId, KindsWithServerPoints);
        if (record == null || record.GetEventStateBase().HasEnded(Player.GetCurrentTimeOffset())) return false;

        record.AdvanceEvent(points);
        return true;
    }

    // The player has paid, so a purchase confirmed after the event's end is honoured all the same.
    private bool ApplyEventPurchase(string eventId, string? purchaseId, PurchaseDef? granted)
    {
        var record = Player.FindEvent(eventId, EVENT_TYPE.PROGRESIVE_PURCHASES, EVENT_TYPE.BATTLEPASS);
        if (record == null || !record.ApplyPurchase(purchaseId)) return false;

        ProcessPurchase(granted, eventId);
        if (record is BattlePassEvent && Player.IsBattlePassRunning(eventId))
        {
            Player.m_MaxLives = Global.MAX_LIVES_BATTLEPASS;
            Player.m_MaxLivesEvent = eventId;
            Player.m_Tries = Global.MAX_LIVES_BATTLEPASS;
            Player.m_TimesTillNextTry.Clear();
        }

        return true;
    }
}
