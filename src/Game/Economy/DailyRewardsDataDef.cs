namespace Starveil.Economy;

/// <summary>The rewards of the daily login.</summary>
public sealed record DailyRewardsDataDef(DailyRewardsDef Rewards)
{
    public DailyRewardsDef GetDailyRewardsDef() => Rewards;
}
