/*
 * A button for one language that marks the selected one and changes the game's language after a
 * confirmation. Setup fills it and receives the action that clears the mark elsewhere. A click
 * runs Choose, whose popup leads to ApplyLanguage, which saves the choice and reloads the game.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>
/// One language in the list. Its name is shown in the current language and in its own, for players who cannot read the current one.
/// </summary>
public sealed class LanguageButtonHandler : PressableButton
{
    /// <summary>
    /// The mark begins 96 from the right edge, so the right margin of 110 keeps the text clear of
    /// it.
    /// </summary>
    private readonly Label m_TextLanguage = new()
    {
        Style = TypeScale.Body with { Size = 40 },
        AlignX = Align.START,
        Margin = new Edges(34, 0, 110, 0),
    };
    private readonly Label m_OwnName = new() { Style = TypeScale.Label, AlignX = Align.END, Margin = new Edges(34, 0, 126, 0) };
    private int m_LanguageId;
    private bool m_IsSelected;
    private Action m_UnselectAll = () => { };

    public LanguageButtonHandler()
    {
        (Height, OnClick) = (110, Choose);
        Children = [m_TextLanguage, m_OwnName];
    }

    private static PersistentManagers Managers => PersistentManagers.Instance;

    public static string GetLanguageName(int id) => NameIn(language: null, id);

    /// <param name="unselectAll">Removes the mark from the language that has it.</param>
    public void Setup(int languageId, bool selected, Action unselectAll)
    {
        (Name, m_LanguageId, m_UnselectAll) = ($"Language {languageId}", languageId, unselectAll);
        m_TextLanguage.Text = GetLanguageName(languageId);
        // For the current language both labels would say the same, so the second stays empty.
        m_OwnName.Text = languageId == SettingsManager.GetLanguage() ? "" : NameIn(languageId, languageId);
        SetSelectedVisuals(selected);
    }

    /// <summary>
    /// Changes only the look, not the language. Paint reads m_IsSelected, hence the repaint.
    /// </summary>
    public void SetSelectedVisuals(bool selected)
    {
        m_IsSelected = selected;
        (m_TextLanguage.Color, m_OwnName.Color) = selected ? (Palette.Ivory, Palette.Mist) : (Palette.Ink, Palette.InkSoft);
        Repaint();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Translate(0, 4 * Sink);
        if (m_IsSelected) canvas.Plate(area, Radius.TILE, 5);
        else canvas.Card(area);
        var mark = SKRect.Create(area.Right - 96, area.MidY - 32, 64, 64);
        if (!m_IsSelected)
        {
            canvas.Inset(mark, 32);
            return;
        }
        canvas.Round(mark, 32, Palette.Go.Light, Palette.Go.Base);
        canvas.Icon(Icons.Check, mark.MidX, mark.MidY, 42, SKColors.White);
    }

    /// <summary>
    /// The check comes before the lookup in Languages.All, so an unsupported id gives "Undefined".
    /// A null language means the current one.
    /// </summary>
    private static string NameIn(int? language, int id) =>
        SettingsManager.LanguageIsSupported(id) ? TextFormatter.Translate($"LANGUAGES/TID_{Languages.All[id].Name}", language) : "Undefined";

    private void Choose()
    {
        // There is nothing to confirm or reload for the language already in use.
        if (m_LanguageId == SettingsManager.GetLanguage()) return;
        GameUtils.ShowConfirmationPopup(LocalizedTexts.AlertTitle, Texts.Fill(LocalizedTexts.LanguageChangedDesc, GetLanguageName(m_LanguageId)),
            ApplyLanguage, onCancel: null, showConfirm: true, showCancel: false);
    }

    private void ApplyLanguage()
    {
        Managers.m_SettingsManager.SetLanguageByID(m_LanguageId);
        Managers.Preferences.Save();
        // Clears the old mark before setting the new one; the other way round, this button could
        // lose its own.
        m_UnselectAll();
        SetSelectedVisuals(true);
        GameUtils.BlockInput(true);
        Managers.Reload();
    }
}
