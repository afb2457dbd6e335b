/*
 * Lists one button per entry of Languages.All, where the position in that list serves as the
 * language's id. Layout places the buttons, and Setup gives them their ids, marks the current
 * language and hands over UnselectAllLanguages. The close button replaces the popup with the
 * settings.
 */
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

/// <summary>The languages of the game. Choosing another one reloads the menus.</summary>
[Popup(PopupType.LANGUAGE, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupLanguageHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Name = "Languages", Width = 860 };
    private readonly ScrollView m_ScrollRect = new() { Height = 1140 };
    private readonly LanguageButtonHandler[] m_LanguageButtons = [.. Languages.All.Select(_ => new LanguageButtonHandler())];

    protected internal override Element Layout(PopupHandler popup)
    {
        Localization.ReadAhead();
        m_ScrollRect.Children = [new Column { Gap = 16, Padding = new Edges(6, 6, 6, 16), Children = [.. m_LanguageButtons] }];
        m_Paper.Rows = [m_ScrollRect];
        m_Paper.CloseButton.OnClick = () => PersistentManagers.Instance.m_PopupManager.PopAndPushPopup(PopupType.SETTINGS);
        return m_Paper;
    }

    protected internal override void Setup()
    {
        m_Paper.Title = SettingsTexts.Language;
        m_ScrollRect.Offset = default;
        for (var id = 0; id < m_LanguageButtons.Length; id++)
            m_LanguageButtons[id].Setup(id, id == SettingsManager.GetLanguage(), UnselectAllLanguages);
    }

    /// <summary>
    /// Clears the marks of all the buttons at once, so that a button can then mark itself without
    /// knowing the others.
    /// </summary>
    private void UnselectAllLanguages()
    {
        foreach (var button in m_LanguageButtons) button.SetSelectedVisuals(false);
    }
}
