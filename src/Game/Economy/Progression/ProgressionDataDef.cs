namespace Starveil.Economy;

/// <summary>The steps of wealth or likes, with their rewards.</summary>
public sealed class ProgressionDataDef
{
    public ProgressionDef m_Def { get; init; } = new();
}
