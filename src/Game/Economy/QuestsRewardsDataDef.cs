namespace Starveil.Economy;

/// <summary>What the tasks of a period bring.</summary>
public sealed class QuestsRewardsDataDef
{
    /// <summary>The steps in order, each with the points that it takes after the one before.</summary>
    public List<Level.Pair<PurchaseDef, int>> logicProgression { get; init; } = [];
}
