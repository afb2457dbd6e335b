namespace Starveil.Economy;

/// <summary>The steps of wealth or of likes, with what they bring.</summary>
public sealed class ProgressionDataDef
{
    public ProgressionDef m_Def { get; init; } = new();
}
