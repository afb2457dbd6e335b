namespace Starveil.Rules;

/// <summary>
/// The changes that the server sends to the player. Each is applied once and journaled with its id; one that can't be
/// applied yet waits in the document.
/// </summary>
public sealed partial class GameLogicManager
{
    // The kinds whose points the server sends one by one. It keeps the ranking itself.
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
            case PlayerData.SERVER_EVENTS.SERVER_ITEM or PlayerData.SERVER_EVENTS.SERVER_REWARD:
                ProcessPurchase(value.m_PurchaseDef);
                return true;
            case PlayerData.SERVER_EVENTS.EVENT_REWARD or PlayerData.SERVER_EVENTS.EVENT_CLAIM:
                ProcessPurchase(value.m_PurchaseDef, eventId);
                return true;
            case PlayerData.SERVER_EVENTS.INCREASE_EVENT_POINTS when eventId != null && value.m_IntData is { Count: > 0 }:
                return AddEventPoints(eventId, value.m_IntData[0]);
            case PlayerData.SERVER_EVENTS.EVENT_PURCHASE when eventId != null:
                return ApplyEventPurchase(eventId, value.m_StringData!.ElementAtOrDefault(1), value.m_PurchaseDef);
            default:
                return false;
        }
    }

    /// <summary>Applies a change that came with a server's reply, and keeps it for later when that fails.</summary>
    public bool ProcessServerEventTracked(PlayerData.PendingServerEvents value)
    {
        string key = $"{value.m_Id}";
        if (!ProcessServerEvent(value))
        {
            Player.m_PendingServerEventsToValidate.TryAdd(key, value);
            return false;
        }

        Player.m_PendingServerEventsToValidate.Remove(key);
        JournalAndSave(PlayerData.PLAYER_EVENTS.PROCESS_SERVER_EVENT, key);
        return true;
    }

    /// <summary>Applies the waiting change with an id.</summary>
    public bool ProcessServerEventTracked(string id) =>
        Player.m_PendingServerEventsToValidate.TryGetValue(id, out var held) && ProcessServerEventTracked(held);

    /// <summary>Applies every waiting change and returns the ids of those that still wait; null when none waited. The caller saves.</summary>
    public List<string>? ProcessServerEvents()
    {
        if (Player.m_PendingServerEventsToValidate.Count == 0)
        {
            return null;
        }

        var failed = new List<string>();
        foreach (var (key, value) in Player.m_PendingServerEventsToValidate.ToArray())
        {
            if (ProcessServerEvent(value))
            {
                // Gone before the next one is looked at: whatever happens there, this one isn't applied again.
                Player.m_PendingServerEventsToValidate.Remove(key);
                Journal(PlayerData.PLAYER_EVENTS.PROCESS_SERVER_EVENT, key);
            }
            else
            {
                failed.Add(key);
            }
        }

        return failed;
    }

    /// <summary>The pieces that running events count, for level play to mark on the board.</summary>
    public HashSet<int> GetListOfPiecesFromEvents()
    {
        var now = Player.GetCurrentTimeOffset();
        return
        [
            .. Player.m_SubscribedBattlepass.Values.Where(pass => pass.GetMaxProgression(true) is not (0, _, 0)).SelectMany(pass => Counted(pass.m_Def, pass.m_State)),
            .. Player.m_SubscribedEndlessLoop.Values.SelectMany(loop => Counted(loop.m_Def, loop.m_State)),
            .. Player.m_SubscribedGenericEvents.Values.Where(e => e.GetNextClaimCost() != (-1, -1)).SelectMany(e => Counted(e.m_Def, e.m_State)),
        ];

        IEnumerable<int> Counted(GameplayProgressiveEventDefBase? def, EventStateBase state) =>
            def is { CountsPieces: true } && !state.HasEnded(now) ? [def.m_PieceId] : [];
    }

    private bool AddEventPoints(string eventId, int points)
    {
        var record = KindsWithServerPoints.Select(kind => Player.GetEvent(eventId, kind)).FirstOrDefault(found => found != null);
        if (record == null || record.GetEventStateBase().HasEnded(Player.GetCurrentTimeOffset()))
        {
            return false;
        }

        record.AdvanceEvent(points);
        return true;
    }

    // The player has paid, so a purchase confirmed after the event's end is honoured all the same.
    private bool ApplyEventPurchase(string eventId, string? purchaseId, PurchaseDef? granted)
    {
        IEvent? record = Player.GetEvent(eventId, EVENT_TYPE.PROGRESIVE_PURCHASES) ?? Player.GetEvent(eventId, EVENT_TYPE.BATTLEPASS);
        if (record == null || !record.ApplyPurchase(purchaseId))
        {
            return false;
        }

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
