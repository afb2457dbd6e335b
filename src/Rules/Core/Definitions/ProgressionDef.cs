namespace Starveil.Rules;

/// <summary>A progression with rewards on the way: wealth or likes received.</summary>
public sealed class ProgressionDef
{
    /// <summary>The steps, in increasing order of their amount.</summary>
    public ProgressionData[] m_Rewards = [];

    public sealed class ProgressionData
    {
        public PurchaseDef.Item[] m_Rewards = [];

        /// <summary>The wealth or the likes at which the step is reached.</summary>
        public int m_Amount;
    }
}
