/*
 * Builds the settings popup from five switches, six tiles and a line with the user id and the
 * version. Layout creates the rows and tiles together with functions that return their texts, and
 * Setup ends with SetTexts, which calls these functions. Four switches write their setting as soon
 * as they change, while the one for notifications asks SetNotificationsSetting first.
 */
using SkiaSharp;
using Starveil.LevelPlay;
using Starveil.Ui;
using static Starveil.App.SettingsManager.BoolSetting;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

public sealed partial class PopupSettingsHandler
{
    private readonly Toggle m_MusicToggle = new() { OnChange = on => Settings.SetBoolSetting(MUSIC, on) };
    private readonly Toggle m_SFXToggle = new() { OnChange = on => Settings.SetBoolSetting(SOUND, on) };
    private readonly Toggle m_VibrationToggle = new() { OnChange = on => Settings.SetBoolSetting(VIBRATION, on) };
    private readonly Toggle m_HintsToggle = new() { OnChange = on => Settings.SetBoolSetting(HINTS, on) };
    /// <summary>
    /// Has no OnChange, because the change may be refused. Layout sets Allows instead.
    /// </summary>
    private readonly Toggle m_NotificationsToggle = new();
    private readonly Label m_UserIdText = new() { IsLiteral = true, Style = TypeScale.Caption, Color = Palette.InkSoft, AlignX = Align.START };
    private readonly Label m_VersionText = new() { Style = TypeScale.Caption, Color = Palette.InkSoft, AlignX = Align.END };
    private readonly PopupPaper m_Paper = new() { Name = "Settings" };

    // Each with the function that returns its text in the current language.
    private readonly List<(ListRow Row, Func<string> Text)> m_Rows = [];
    private readonly List<(Tile Tile, Func<string> Text)> m_Tiles = [];

    protected internal override Element Layout(PopupHandler popup)
    {
        // A false answer leaves the switch as it was. Set here, since a field initializer can't
        // refer to an instance method.
        m_NotificationsToggle.Allows = SetNotificationsSetting;
        // Layout must run only once per instance, because a second call would append the same rows
        // and tiles again.
        m_Rows.AddRange(
        [
            (new(Icons.Music, m_MusicToggle), () => LevelTexts.Music), (new(Icons.Sound, m_SFXToggle), () => LevelTexts.Sound),
            (new(Icons.Vibration, m_VibrationToggle), () => SettingsTexts.Vibration), (new(Icons.Bulb, m_HintsToggle), () => SettingsTexts.Hints),
            (new(Icons.Bell, m_NotificationsToggle), () => SettingsTexts.Notifications),
        ]);
        // The language tile shows the name of the current language; the others show what they
        // open.
        m_Tiles.AddRange(
        [
            (new("Language", Icons.Globe, OnLanguageClicked), () => LanguageButtonHandler.GetLanguageName(SettingsManager.GetLanguage())),
            (new("Code", Icons.Code, OnRedeemCodeClicked), () => LocalizedTexts.ReedemTitle),
            (new("Parents", Icons.Shield, PopupParentalControlHandler.Open), () => SettingsTexts.Parents),
            (new("Account", Icons.Account, OpenLoginOptions), () => SettingsTexts.Account),
            (new("Support", Icons.Help, OnSupportClicked), () => SettingsTexts.Support),
            (new("About", Icons.About, OpenAboutPopup), () => SettingsTexts.About),
        ]);
        m_Paper.Rows =
        [
            new RowList([.. m_Rows.Select(row => row.Row)]),
            new Grid { Columns = 3, Gap = Space.S, Children = [.. m_Tiles.Select(tile => tile.Tile)] },
            new Element { Height = 60, Margin = new Edges(Space.S, 0, Space.S, 0), Children = [m_UserIdText, m_VersionText] },
        ];
        return m_Paper;
    }

    private void SetTexts()
    {
        m_Paper.Title = SettingsTexts.Settings;
        // Calling the functions here instead of storing strings lets the same rows and tiles take
        // on another language.
        foreach (var (row, text) in m_Rows) row.Text = text();
        foreach (var (tile, text) in m_Tiles) tile.Text = text();
    }

    /// <summary>A card with an icon and a name, which opens something.</summary>
    private sealed class Tile : PressableButton
    {
        private readonly SKPath m_Icon;
        private readonly Label m_Text = new() { Style = TypeScale.Label, Color = Palette.Ink, Overflow = TextOverflow.SHRINK, MaxLines = 1 };

        public Tile(string name, SKPath icon, Action onClick)
        {
            (Name, m_Icon, OnClick, Height) = (name, icon, onClick, 166);
            // The text gets the part below the icon, 166 - 96 - 12 = 58 high. The icon is 64 in
            // size around 62, so it ends at 94, just above the text.
            m_Text.Margin = new Edges(12, 96, 12, 12);
            Add(m_Text);
        }

        public string Text { get => m_Text.Text; set => m_Text.Text = value; }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // Moves what is painted after it, so card and icon go down together, by 5 when Sink is
            // 1.
            canvas.Translate(0, 5 * Sink);
            canvas.Card(area);
            canvas.Icon(m_Icon, area.MidX, area.Top + 62, 64, Palette.Mauve, Palette.Plum);
        }
    }
}
