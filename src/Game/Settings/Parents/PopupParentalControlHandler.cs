using Starveil.Net;
using Starveil.Ui;
using static Starveil.App.SettingsManager.BoolSetting;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

/// <summary>Lets parents switch off purchases and the chat. If there is no PIN yet, the first touch of a switch leads to setting one.</summary>
[Popup(PopupType.PARENTAL_CONTROL, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupParentalControlHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Name = "Parents", Width = 860 };
    private readonly Label m_Description = new() { Color = Palette.Ink, Margin = new Edges(Space.S, 0) };
    private readonly Toggle m_PurchasesToggle = new() { OnChange = on => Settings.SetBoolSetting(PURCHASES, on) };
    private readonly Toggle m_ChatToggle = new() { OnChange = on => Settings.SetBoolSetting(CHAT, on) };
    private readonly Button m_PinButton = new() { Name = "SetPin", OnClick = StartPinSetup };
    private readonly ListRow m_Purchases, m_Chat;

    /// <summary>
    /// Whether the PIN has just been entered or set. It is not enough that there is one, because it may have come while the popup was open.
    /// </summary>
    private bool m_PinIsSet;

    public PopupParentalControlHandler() =>
        (m_Purchases, m_Chat) = (new ListRow(Icons.Bag, m_PurchasesToggle), new ListRow(Icons.Club, m_ChatToggle));

    public static bool HasPin => !string.IsNullOrEmpty(GameUtils.PlayerLocalState.m_ParentalControlPinHash);

    private static SettingsManager Settings => PersistentManagers.Instance.m_SettingsManager;
    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    /// <summary>Opens the parental control in front of the open popup. If there is a PIN, it has to be entered first.</summary>
    public static void Open()
    {
        if (!HasPin)
        {
            Popups.PushPopup(PopupType.PARENTAL_CONTROL, onSetup: popup => popup.GetComponent<PopupParentalControlHandler>()!.Setup(pinIsSet: false));
            return;
        }
        Popups.PushPopup(PopupType.ENTER_PARENTAL_CONTROL_PIN, onSetup: popup => Guard(popup.GetComponent<PopupEnterPinHandler>()!));
    }

    /// <summary>Makes a PIN popup open the parental control, after the right PIN or a new one.</summary>
    public static void Guard(PopupEnterPinHandler prompt) =>
        prompt.Setup(PopupEnterPinHandler.PinPopupMode.DEFAULT, OpenUnlocked, OpenUnlocked, popOnSuccess: false);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_PurchasesToggle.Allows = m_ChatToggle.Allows = AllowChange;
        m_Paper.Rows = [m_Description, new RowList(m_Purchases, m_Chat)];
        m_Paper.Foot = new PopupAnswers { Children = [m_PinButton] };
        return m_Paper;
    }

    private void Setup(bool pinIsSet)
    {
        m_PinIsSet = pinIsSet;
        (m_Paper.Title, m_PinButton.Text) = (LocalizedTexts.ParentalControlTitle, LocalizedTexts.ParentalControlSetPin);
        m_Description.Text = pinIsSet ? SettingsTexts.ParentsWithPin : SettingsTexts.ParentsWithoutPin;
        (m_Purchases.Text, m_Chat.Text) = (SettingsTexts.Purchases, SettingsTexts.Chat);
        m_PurchasesToggle.IsOn = Settings.GetBoolSetting(PURCHASES);
        m_ChatToggle.IsOn = Settings.GetBoolSetting(CHAT);
        m_Paper.Foot!.Active = !pinIsSet;
    }

    private static void OpenUnlocked() =>
        Popups.PopAndPushPopup(PopupType.PARENTAL_CONTROL,
            onSetup: popup => popup.GetComponent<PopupParentalControlHandler>()!.Setup(pinIsSet: true));

    private bool AllowChange(bool value)
    {
        if (m_PinIsSet) return true;
        ClickFeedback.Give();
        StartPinSetup();
        return false;
    }

    private static void StartPinSetup() =>
        new EmailVerification(LocalizedTexts.AddEmailTitle, LocalizedTexts.AddEmailDesc, UserApi.RequestParentalControl, OnPinSet).Start();

    /// <summary>Allows everything, because a new PIN forbids nothing yet.</summary>
    private static void OnPinSet()
    {
        Settings.SetBoolSetting(PURCHASES, true);
        Settings.SetBoolSetting(CHAT, true);
        OpenUnlocked();
    }
}
