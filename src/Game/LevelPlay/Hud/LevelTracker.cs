using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Shows the number of the next level, or of the round if an endless loop is running.</summary>
public sealed class LevelTracker : Label
{
    /// <summary>The text for a level, with a placeholder for its number. If null, the label keeps its text.</summary>
    public string? m_LevelText { get; init; }

    /// <summary>The text for a round of an endless loop, with a placeholder for its number.</summary>
    public string? m_EndlessText { get; init; }

    /// <summary>Whether to show only the number, as in a level.</summary>
    public bool m_Gameplay { get; init; }

    /// <summary>Whether to show the round instead of the player's level while an endless loop is running.</summary>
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
