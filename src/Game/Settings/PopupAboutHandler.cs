/*
 * Shows a description of the game, a PagesLabel and the version on one paper. Layout only arranges
 * the fields. Setup fills them, so the words are those of the language in use when it runs.
 */
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>What the game is, and which version of it.</summary>
[Popup(PopupManager.PopupType.ABOUT, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupAboutHandler : CustomPopupBehaviour
{
    private readonly Label m_Words = new() { Color = Palette.Ink, Margin = Space.S };
    private readonly Label m_Version = new() { Style = TypeScale.Label, Color = Palette.InkSoft };
    private readonly PagesLabel m_Pages = new();
    private readonly PopupPaper m_Paper = new() { Width = 860, Title = "Starveil", Guest = new PopupGuest("ONDINE") };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_Words, m_Pages, m_Version];
        return m_Paper;
    }

    protected internal override void Setup()
    {
        (m_Words.Text, m_Version.Text) = (SettingsTexts.AboutDesc, $"v{GameUtils.GetVersionString(withGroup: true)}");
        m_Pages.SetUp();
    }
}
