namespace Starveil.Rules;

/// <summary>The player's whole persistent state.</summary>
public sealed partial class PlayerData
{
    public int m_RealMaxCollectionValue { get; set; }
}
