using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>What the town calls a jeweller, by the wealth of their collection.</summary>
public sealed class TitlesData
{
    /// <summary>By wealth, ascending.</summary>
    public TitleConfig[] m_Titles { get; init; } = [];

    public sealed class TitleConfig
    {
        public int m_Wealth { get; init; }
        public TextReference m_Tid { get; init; } = TextReference.None;
    }
}
