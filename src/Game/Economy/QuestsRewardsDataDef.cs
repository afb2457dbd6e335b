namespace Starveil.Economy;

/// <summary>The rewards for the tasks of a period.</summary>
public sealed class QuestsRewardsDataDef
{
    /// <summary>The steps in order, each with the points that it takes after the one before.</summary>
    public List<Level.Pair<PurchaseDef, int>> logicProgression { get; init; } = [];
}
