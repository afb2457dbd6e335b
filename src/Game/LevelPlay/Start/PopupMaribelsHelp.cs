using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>A popup in which a character only says something.</summary>
public abstract class PopupSpeech(string who, Func<string> title, Func<string> text) : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Width = 860, Guest = new PopupGuest(who) };
    private readonly Label m_Text = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_Text];
        return m_Paper;
    }

    protected internal override void Setup() => (m_Paper.Title, m_Text.Text) = (title(), text());
}

/// <summary>Explains the present for a streak of wins.</summary>
[Popup(PopupManager.PopupType.MARIBELS_HELP, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupMaribelsHelp() : PopupSpeech("MARIBEL", () => LevelTexts.MaribelsPresent, () => LevelTexts.MaribelsPresentHow);

/// <summary>Tells the player that they have won every level that there is.</summary>
[Popup(PopupManager.PopupType.MORE_LEVELS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupMoreLevels() : PopupSpeech("ONDINE", () => LocalizedTexts.LevelsCompleted, () => LevelTexts.EveryLevelWon);
