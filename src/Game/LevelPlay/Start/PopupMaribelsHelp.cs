/*
 * Shows a title and one text on paper, with Layout placing the label and Setup filling in the
 * words; PopupPlayLevelHandler pushes it on top when the player taps the present, so closing it
 * needs no further handling here.
 */
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Explains the present for a streak of wins.</summary>
[Popup(PopupManager.PopupType.MARIBELS_HELP, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupMaribelsHelp : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Width = 860, Guest = new PopupGuest("MARIBEL") };
    private readonly Label m_Text = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_Text];
        return m_Paper;
    }

    protected internal override void Setup() => (m_Paper.Title, m_Text.Text) = (LevelTexts.MaribelsPresent, LevelTexts.MaribelsPresentHow);
}
