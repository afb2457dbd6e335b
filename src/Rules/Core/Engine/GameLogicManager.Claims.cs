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

    /// <summary>
    /// Whether a server replays what the player did. It may have closed an event, or removed the player from their team, before the game knew. What
    /// the player has claimed until then counts.
    /// </summary>
    internal bool m_IsReplay { get; set; }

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
    public (bool claimed, PurchaseDef? reward, RankingEvent? ranking) ClaimRankingTeamsVsStep(string serverEventId)
    {
        var ranking = Player.GetRankingEvent(serverEventId);
        bool isTeamBattle = IsOpen(ranking) && ranking.m_State.m_PoolType == EventDefBase.POOL_TYPE.TEAMS;
        var reward = isTeamBattle ? ranking!.ClaimProgressionBasedRewardNext(isSecondary: true) : null;
        return GrantStep(reward, Kind.CLAIM_TEAM_VS_STEP, serverEventId) ? (true, reward, ranking) : (false, null, null);
    }

    /// <summary>
    /// Claims a step that the server has already added to the reward in the event, because it had closed the event before the game knew. The step is
    /// taken out of the reward, so the player gets the same altogether.
    /// </summary>
    /// <param name="isMain">The track of a battle pass, and <paramref name="index"/> the step. Other events are claimed in order.</param>
    /// <returns>False if there is no such reward, or the step is not part of it.</returns>
    internal bool ClaimStepOfReward(string serverEventId, bool isMain = true, int index = 0)
    {
        var found = FindEventOfReward(serverEventId);
        var state = found?.GetEventStateBase();
        if (state is not { m_Claimed: true, m_Reward: { m_PurchaseDef: { m_Items: { } waiting } reward } given }) return false;

        var step = found switch
        {
            BattlePassEvent pass when pass.GetClaimedSteps(isMain).Contains(index) =>
                (isMain ? pass.m_Def?.m_MainProgression : pass.m_Def?.m_SecondaryProgression)?.ElementAtOrDefault(index).f,
            GenericEvent tasks => FirstWaiting(tasks.m_Def?.m_MainProgression, tasks.m_State.m_LastClaimedSlot),
            ProgressivePurchaseEvent offer => FirstWaiting(offer.m_Def?.m_MainProgression, offer.m_State.m_LastClaimedSlot),
            RankingEvent { m_State.m_PoolType: EventDefBase.POOL_TYPE.TEAMS } battle => FirstWaiting(
                battle.m_Def?.m_SecondaryRewards, battle.m_State.m_ClaimedProgressivesSecondary.Count,
                prize: given.m_IntData is [var place] ? battle.GetPositionBasedReward(place, isSecondary: false) : null),
            _ => null,
        };
        if (step == null) return false;

        List<PurchaseDef.Item> rest = [.. waiting];
        foreach (var item in step.m_Items ?? [])
        {
            int position = rest.FindIndex(
                other => (other.m_ItemType, other.m_ItemId, other.m_Amount) == (item.m_ItemType, item.m_ItemId, item.m_Amount));
            if (position < 0) return false;

            rest.RemoveAt(position);
        }

        reward.m_Items = rest;
        if (rest.Count == 0) state.m_Reward = null;
        ProcessPurchase(step, serverEventId);
        return true;

        // The reward consists of the prize, if it is a contest, and of the last steps that are marked as claimed.
        PurchaseDef? FirstWaiting(List<Level.Pair<PurchaseDef, int>>? track, int claimed, PurchaseDef? prize = null)
        {
            var (items, first) = (waiting.Count - (prize?.m_Items?.Count ?? 0), claimed);
            while (items > 0 && first > 0) items -= track?[--first].f.m_Items?.Count ?? items;
            return first < claimed ? track?[first].f : null;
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
    private bool IsOpen([NotNullWhen(true)] IEvent? record) => record?.GetEventStateBase() is { } state && (!state.m_Claimed || m_IsReplay)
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
