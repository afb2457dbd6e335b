using System.Diagnostics.CodeAnalysis;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules;

/// <summary>Claims of rewards that are earned: steps of live events, one-time gifts and the stars of jewel sets.</summary>
public sealed partial class GameLogicManager
{
    private static readonly EVENT_TYPE[] KindsByClaimOrder =
    [
        EVENT_TYPE.ENDLESS_LOOP,
        EVENT_TYPE.BATTLEPASS,
        EVENT_TYPE.SOLO_PROGRESSION,
        EVENT_TYPE.PROGRESIVE_PURCHASES,
        EVENT_TYPE.GLOBAL_RANKING,
    ];

    /// <summary>Returns the event that the server has put a reward into; null if the player does not take part in it.</summary>
    public IEvent? FindEventOfReward(string serverEventId) => Player.FindEvent(serverEventId, KindsByClaimOrder);

    /// <summary>Claims the reward that the server put into an event. One that can't be applied now stays there.</summary>
    public (bool claimed, PlayerData.PendingServerEvents? reward, EventStateBase? state, EventDefBase? def) ClaimReward(
        string serverEventId)
    {
        if (FindEventOfReward(serverEventId) is not { } found) return (false, null, null, null);

        var state = found.GetEventStateBase();
        var reward = state.m_Reward;
        bool claimed = ProcessServerEvent(reward);
        if (claimed)
        {
            state.m_Reward = null;
            m_AppliedServerEvents.Add($"{reward!.m_Id}");
            JournalAndSave(Kind.CLAIM_EVENT_REWARD, serverEventId);
        }

        return (claimed, reward, state, found.GetEventDefBase());
    }

    /// <summary>Grants a gift that each player gets at most once.</summary>
    public bool ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG id, [NotNullWhen(true)] out PurchaseDef? reward)
    {
        reward = null;
        var items = m_LoadedOneTimeRewards.ElementAtOrDefault((int)id);
        if (items is not { Count: > 0 } || Player.HasClaimedOneTimeReward(id)) return false;

        reward = new PurchaseDef
        {
            m_Id = $"{id}",
            m_Items = items,
            m_Source = new ShopSource { m_SourceType = Global.SOURCE_TYPE.ONE_TIME_REWARD, m_CurrencyType = Global.CURRENCY_TYPE.FREE },
        };
        ProcessPurchase(reward);
        Player.MarkOneTimeReward(id);
        JournalAndSave(Kind.CLAIM_ONE_TIME_REWARD, $"{id}");
        return true;
    }

    /// <summary>Claims a step of a battle pass, on the free or the premium track.</summary>
    public (bool claimed, PurchaseDef? reward, BattlePassEvent? pass) ClaimBattlePassStep(
        string serverEventId,
        bool mainProgression,
        int stepIndex)
    {
        var pass = Player.GetBattlePassEvent(serverEventId);
        var reward = IsOpen(pass) ? pass.ClaimStep(mainProgression, stepIndex) : null;
        return GrantStep(reward, Kind.CLAIM_STEP_BATTLEPASS, serverEventId, $"{mainProgression}", $"{stepIndex}")
            ? (true, reward, pass)
            : (false, null, null);
    }

    /// <summary>Claims the next step of a points event.</summary>
    public (bool claimed, PurchaseDef? reward, GenericEvent? claimedEvent) ClaimGenericStep(string serverEventId)
    {
        var found = Player.GetGenericEvent(serverEventId);
        var reward = IsOpen(found) ? found.ClaimStep() : null;
        return GrantStep(reward, Kind.CLAIM_STEP_GENERIC, serverEventId) ? (true, reward, found) : (false, null, null);
    }

    /// <summary>Claims the next open slot of a progressive offer.</summary>
    public (bool claimed, PurchaseDef? reward, ProgressivePurchaseEvent? offer) ClaimProgressivePurchaseStep(string serverEventId)
    {
        var offer = Player.GetProgressivePurchaseEvent(serverEventId);
        var reward = IsOpen(offer) ? offer.ClaimStep() : null;
        return GrantStep(reward, Kind.CLAIM_STEP_PROGRESSIVE_PURCHASE, serverEventId)
            ? (true, reward, offer)
            : (false, null, null);
    }

    /// <summary>Claims the next step that the player has reached in a battle of teams.</summary>
    /// <param name="mayHaveLeft">
    /// True when a server replays the claim. The server may already know that the player was removed from the team, but the game did not when the
    /// player claimed.
    /// </param>
    public (bool claimed, PurchaseDef? reward, RankingEvent? ranking) ClaimRankingTeamsVsStep(string serverEventId, bool mayHaveLeft = false)
    {
        var ranking = Player.GetRankingEvent(serverEventId);
        bool hasLeft = ranking is { m_State: { m_PoolId: "" } state } && !state.HasEnded(Player.GetCurrentTimeOffset());
        bool isTeamBattle = (IsOpen(ranking) || mayHaveLeft && hasLeft) && ranking!.m_State.m_PoolType == EventDefBase.POOL_TYPE.TEAMS;
        var reward = isTeamBattle ? ranking!.ClaimProgressionBasedRewardNext(isSecondary: true) : null;
        return GrantStep(reward, Kind.CLAIM_TEAM_VS_STEP, serverEventId) ? (true, reward, ranking) : (false, null, null);
    }

    /// <summary>
    /// Claims a step that the player had claimed before the game knew that the server had closed the event. The server has added the step to the
    /// reward that waits in the event, so this takes it out again.
    /// </summary>
    /// <param name="isMain">The track of a battle pass, and <paramref name="index"/> the step. Other events are claimed in order.</param>
    internal bool ClaimStepOfClosedEvent(string serverEventId, bool isMain = true, int index = 0)
    {
        var found = FindEventOfReward(serverEventId);
        var state = found?.GetEventStateBase();
        if (state is not { m_Claimed: true, m_Reward.m_PurchaseDef: { m_Items: { } waiting } reward }) return false;

        var step = found switch
        {
            BattlePassEvent pass => (isMain ? pass.m_Def?.m_MainProgression : pass.m_Def?.m_SecondaryProgression)?.ElementAtOrDefault(index).f,
            GenericEvent tasks => FirstWaiting(tasks.m_Def?.m_MainProgression, tasks.m_State.m_LastClaimedSlot),
            ProgressivePurchaseEvent offer => FirstWaiting(offer.m_Def?.m_MainProgression, offer.m_State.m_LastClaimedSlot),
            _ => null,
        };
        if (step == null) return false;

        List<PurchaseDef.Item> rest = [.. waiting];
        foreach (var item in step.m_Items ?? [])
        {
            int place = rest.FindIndex(
                other => (other.m_ItemType, other.m_ItemId, other.m_Amount) == (item.m_ItemType, item.m_ItemId, item.m_Amount));
            if (place < 0) return false;

            rest.RemoveAt(place);
        }

        reward.m_Items = rest;
        if (rest.Count == 0) state.m_Reward = null;
        ProcessPurchase(step, serverEventId);
        return true;

        // The first step in the reward, which consists of the last steps before the end.
        PurchaseDef? FirstWaiting(List<Level.Pair<PurchaseDef, int>>? track, int end)
        {
            int items = waiting.Count;
            while (items > 0 && end > 0) items -= track?[--end].f.m_Items?.Count ?? items;
            return track?.ElementAtOrDefault(end).f;
        }
    }

    /// <summary>Claims a jewel set's next star.</summary>
    /// <param name="star">The star's index, or the number of stars when all are claimed.</param>
    public bool ClaimSetProgressionNextStar(int setId, out int star, [NotNullWhen(true)] out PurchaseDef? purchaseDef)
    {
        purchaseDef = null;
        star = Player.GetSetProgressionStars(setId);
        if (GetJewelSetDef(setId) is not { } set || NextStar(set) is not { } next || !IsStarEarned(set, next)) return false;

        var items = new List<PurchaseDef.Item>();
        foreach (string rewardId in next.m_Rewards)
        {
            if (GetPurchaseDef(rewardId) is not { } reward)
            {
                RulesLog.Warning($"Star {star} of jewel set {setId} names the purchase {rewardId}, which the catalogue lacks.");
                return false;
            }

            items.AddRange(reward.m_Items ?? []);
        }

        purchaseDef = new PurchaseDef
        {
            m_Items = items,
            m_Source = new ShopSource { m_SourceType = Global.SOURCE_TYPE.SET_PROGRESSION, m_CurrencyType = Global.CURRENCY_TYPE.FREE },
        };
        ProcessPurchase(purchaseDef);
        Player.m_SetProgressionStars[$"{setId}"] = star + 1;
        JournalAndSave(Kind.UNLOCK_SET_NEXT_STAR, $"{setId}");
        return true;
    }

    // Once an event is over, the server grants all steps that are left. Only progressive offers can still be claimed then, because the player may
    // have bought a slot at the last moment.
    private bool IsOpen([NotNullWhen(true)] IEvent? record) => record?.GetEventStateBase() is { m_Claimed: false } state
        && (record is ProgressivePurchaseEvent || !state.HasEnded(Player.GetCurrentTimeOffset()));

    // The event has already recorded the step as claimed. The event's id is the first parameter in the journal.
    private bool GrantStep(PurchaseDef? reward, Kind kind, string serverEventId, params string[] parameters)
    {
        if (reward == null) return false;

        ProcessPurchase(reward, serverEventId);
        JournalAndSave(kind, [serverEventId, .. parameters]);
        return true;
    }
}
