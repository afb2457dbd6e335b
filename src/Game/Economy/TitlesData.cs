using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>The titles that players have in town, by the value of their collection.</summary>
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
