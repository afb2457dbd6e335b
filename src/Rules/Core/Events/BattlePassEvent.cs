namespace Starveil.Rules;

/// <summary>
/// The season's battle pass: points from levels open the steps of a free track and, once bought, of a premium track.
/// Points beyond the last free step turn into coins.
/// </summary>
public class BattlePassEvent : IEvent<BattlePassEvent.BattlePassDef, BattlePassEvent.BattlePassState>
{
    public class BattlePassDef : GameplayProgressiveEventDefBase
    {
        /// <summary>Coins of one bonus beyond the free track.</summary>
        public const int EXTRA_REWARD_AMOUNT = 100;
        public const int MAX_EXTRA_REWARD_AMOUNT = 5000;
        public const int PROGRESSION_PER_EXTRA_REWARD = 10;

        /// <summary>Whether the numbers of both tracks are the cost of each step, instead of running totals.</summary>
        public bool m_Stackable { get; set; }
        public string? m_PremiumPurchaseId { get; set; }
        public List<Level.Pair<PurchaseDef, int>>? m_MainProgression { get; set; }
        public List<Level.Pair<PurchaseDef, int>>? m_SecondaryProgression { get; set; }

        /// <summary>Travels with the definition; no rule reads it.</summary>
        public List<Level.Pair<PurchaseDef, int>>? m_Rewards { get; set; }
    }

    public class BattlePassState : EventStateBase
    {
        public int m_CurrentPoints { get; set; }
        public List<int> m_ClaimedStepsMain { get; set => field = value ?? []; } = [];
        public List<int> m_ClaimedStepsSecondary { get; set => field = value ?? []; } = [];
        public bool m_IsPremium { get; set; }
    }

    public BattlePassState m_State { get; set => field = value ?? new(); } = new();
    public BattlePassDef? m_Def { get; set; }

    public EVENT_TYPE GetEventType() => EVENT_TYPE.BATTLEPASS;

    public BattlePassState InitializeData(BattlePassDef evDef, DateTimeOffset startDate, DateTimeOffset endDate)
    {
        m_Def = evDef;
        return m_State = new BattlePassState { m_InscriptionDate = startDate, m_EndDate = endDate };
    }

    public void Setup(BattlePassDef? evDef) => m_Def = evDef ?? m_Def;

    public BattlePassState ProcessGameplayData(Simulator.GameplayStats data)
    {
        int amount = m_Def?.GetAmountProgressed(data) ?? 0;
        if (amount > 0) AdvanceEvent(amount);

        return m_State;
    }

    /// <summary>Makes the pass premium. The first premium step comes with the purchase, so it counts as claimed.</summary>
    public bool ApplyPurchase(string? purchaseDefId)
    {
        if (!IsPurchaseValid(purchaseDefId)) return false;

        m_State.m_IsPremium = true;
        m_State.m_ClaimedStepsSecondary.Add(0);
        return true;
    }

    public bool IsPurchaseValid(string? purchaseDefId) =>
        !m_State.m_IsPremium && purchaseDefId != null && purchaseDefId == m_Def?.m_PremiumPurchaseId;

    public void AdvanceEvent(int amount)
    {
        m_State.m_CurrentPoints += amount;
        m_State.m_Modified = true;
    }

    public BattlePassDef? GetEventDef() => m_Def;

    public BattlePassState GetEventState() => m_State;

    /// <summary>Claims a step of a track, in any order; null if it hasn't been reached, was already claimed, or the track isn't unlocked.</summary>
    public virtual PurchaseDef? ClaimStep(bool mainProgression, int index)
    {
        var track = OpenTrack(mainProgression);
        var claimed = GetClaimedSteps(mainProgression);
        if (track == null || index < 0 || index >= track.Count || claimed.Contains(index)
            || m_State.m_CurrentPoints < track.PointsToReach(index, m_Def!.m_Stackable))
        {
            return null;
        }

        m_State.m_Modified = true;
        claimed.Add(index);
        return track[index].f;
    }

    public List<PurchaseDef> ClaimAllAvaliableSteps() =>
    [
        .. from isMain in new[] { true, false }
        from step in Enumerable.Range(0, OpenTrack(isMain)?.Count ?? 0)
        select ClaimStep(isMain, step) into reward
        where reward != null
        select reward,
    ];

    public virtual List<int> GetClaimedSteps(bool mainProgression) =>
        mainProgression ? m_State.m_ClaimedStepsMain : m_State.m_ClaimedStepsSecondary;

    /// <summary>The last step reached, the size of the next one and the points that it still lacks.</summary>
    public virtual (int lastReached, int nextStep, int missing) GetMaxProgression(bool mainProgression)
    {
        if (!mainProgression && !m_State.m_IsPremium) return (-1, 0, 0);

        var track = OpenTrack(mainProgression);
        if (track == null) return (-1, -1, -1);

        int next = track.FirstUnreached(m_State.m_CurrentPoints, m_Def!.m_Stackable, out int missing);
        return (next - 1, next < track.Count ? track[next].s : 0, missing);
    }

    public string GetPurchaseDefId() => m_Def?.m_PremiumPurchaseId ?? "";

    /// <summary>The bonus coins earned so far, the points that one bonus takes and the points collected towards the next.</summary>
    public (int coins, int pointsPerBonus, int pointsTowardsNext) GetExtraRewardAmounts()
    {
        int extra = ExtraPoints();
        return (BonusCoins(extra), BattlePassDef.PROGRESSION_PER_EXTRA_REWARD, extra % BattlePassDef.PROGRESSION_PER_EXTRA_REWARD);
    }

    /// <summary>The bonus coins as a purchase, or null while there are none.</summary>
    public PurchaseDef? GetReward()
    {
        int coins = BonusCoins(ExtraPoints());
        return coins < 1
            ? null
            : new PurchaseDef
            {
                m_Id = "",
                m_Items =
                [
                    new PurchaseDef.Item
                    {
                        m_ItemType = Global.ITEM_TYPE.CURRENCY,
                        m_ItemId = (int)Global.CURRENCY_TYPE.SOFT,
                        m_Amount = coins,
                    },
                ],
                m_Source = new ShopSource { m_SourceType = Global.SOURCE_TYPE.EVENT, m_CurrencyType = Global.CURRENCY_TYPE.SOFT },
            };
    }

    /// <summary>Removes the points whose bonus has been paid.</summary>
    public void SpendExtraPoints() =>
        m_State.m_CurrentPoints -= ExtraPoints() / BattlePassDef.PROGRESSION_PER_EXTRA_REWARD * BattlePassDef.PROGRESSION_PER_EXTRA_REWARD;

    /// <summary>The rewards of reached steps that wait to be claimed, in track order.</summary>
    public List<PurchaseDef> GetUnclaimedRewards(bool mainProgression)
    {
        var rewards = new List<PurchaseDef>();
        if (OpenTrack(mainProgression) is { } track)
        {
            var claimed = GetClaimedSteps(mainProgression);
            int reached = track.FirstUnreached(m_State.m_CurrentPoints, m_Def!.m_Stackable, out _);
            for (int i = 0; i < reached; i++)
            {
                if (!claimed.Contains(i)) rewards.Add(track[i].f);
            }
        }

        return rewards;
    }

    public int GetUnclaimedRewardsAmount(bool isMainProgression) => GetUnclaimedRewards(isMainProgression).Count;

    // The premium track stays shut until it is bought.
    private List<Level.Pair<PurchaseDef, int>>? OpenTrack(bool mainProgression)
    {
        if (mainProgression) return m_Def?.m_MainProgression;

        return m_State.m_IsPremium ? m_Def?.m_SecondaryProgression : null;
    }

    private int ExtraPoints() => m_Def?.m_MainProgression is { } track
        ? Math.Max(0, m_State.m_CurrentPoints - track.PointsToFinish(m_Def.m_Stackable))
        : 0;

    private static int BonusCoins(int extraPoints) => Math.Min(
        BattlePassDef.MAX_EXTRA_REWARD_AMOUNT,
        extraPoints / BattlePassDef.PROGRESSION_PER_EXTRA_REWARD * BattlePassDef.EXTRA_REWARD_AMOUNT);
}
