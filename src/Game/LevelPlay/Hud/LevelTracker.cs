using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Names the level that is next, or the round of a running endless loop.</summary>
public sealed class LevelTracker : Label
{
    /// <summary>With a place for the number of the level; null leaves the label as it is.</summary>
    public string? m_LevelText { get; init; }

    /// <summary>The text for a round of an endless loop, with a place for its number.</summary>
    public string? m_EndlessText { get; init; }

    /// <summary>In a level it shows the bare number.</summary>
    public bool m_Gameplay { get; init; }

    /// <summary>Counts the rounds of an endless loop instead of the player's levels while one runs.</summary>
    public bool m_ChecksEndless { get; init; } = true;

    public void UpdateLevel()
    {
        var (_, level, isEndless, round) = GameUtils.GameLogic.GetNextLevels();
        var (number, format) = m_ChecksEndless && isEndless ? (round + 1, m_EndlessText) : (level, m_LevelText);
        if (m_Gameplay) Text = $"{number}";
        else if (format != null) Text = Texts.Fill(format, number);
    }

    protected override void OnEnabled() => UpdateLevel();
}
