using Starveil.Content;
using Starveil.Ui;
using static Starveil.App.SettingsManager.BoolSetting;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

/// <summary>The settings of this device, and buttons for everything around the player's account.</summary>
[Popup(PopupType.SETTINGS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupSettingsHandler : CustomPopupBehaviour
{
    /// <summary>Whether the player has been sent to the settings of their device.</summary>
    private bool m_AwaitingSystemSettings;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;
    private static SettingsManager Settings => Managers.m_SettingsManager;
    private static ScheduleNotificationsManager Calls => Managers.m_ScheduleNotificationsManager;

    public static void OnLanguageClicked() => Popups.PopAndPushPopup(PopupType.LANGUAGE);

    public static void OpenLoginOptions() => Popups.PushPopup(PopupType.LOGIN_OPTIONS);

    public static void OpenAboutPopup() => Popups.PushPopup(PopupType.ABOUT);

    public static void OnSupportClicked()
    {
        if (GameUtils.DataManager.GetURL(UrlId.SUPPORT) is { } address) Managers.World.Device.OpenAddress(address);
        else GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
    }

    protected internal override void Setup()
    {
        m_MusicToggle.IsOn = Settings.GetBoolSetting(MUSIC);
        m_SFXToggle.IsOn = Settings.GetBoolSetting(SOUND);
        m_VibrationToggle.IsOn = Settings.GetBoolSetting(VIBRATION);
        m_HintsToggle.IsOn = Settings.GetBoolSetting(HINTS);
        m_NotificationsToggle.IsOn = Calls.NotificationsAreEnabled() && Calls.NotificationsAreEnabledOnDevice();
        var backend = Managers.m_BackendPointingTo;
        var prefix = backend switch
        {
            PersistentManagers.BackendEnvironment.PROD => "",
            PersistentManagers.BackendEnvironment.STAGE => "S_",
            _ => "D_",
        };
        m_UserIdText.Text = $"ID: {prefix}{GameUtils.GetUserId()}";
        m_VersionText.Text = $"v{GameUtils.GetVersionString(withGroup: true)}";
        SetTexts();
    }

    /// <summary>
    /// Called before the switch turns. If the device blocks notifications, the switch stays off, and the player is told what to do about it.
    /// </summary>
    private bool SetNotificationsSetting(bool value)
    {
        if (!value || Calls.NotificationsAreEnabledOnDevice())
        {
            Calls.SetNotificationsEnabled(value);
            return true;
        }
        ClickFeedback.Give();
        GameUtils.ShowConfirmationPopup(LocalizedTexts.NotificationsEnableTitle, LocalizedTexts.NotificationsEnableDesc,
            onConfirm: () => m_AwaitingSystemSettings = true, onCancel: null, showConfirm: true, showCancel: false, LocalizedTexts.Continue);
        return false;
    }

    protected override void OnAppFocus(bool hasFocus)
    {
        if (!hasFocus || !m_AwaitingSystemSettings) return;
        m_AwaitingSystemSettings = false;
        Calls.GetSettingsWithCallback(permission =>
        {
            // The player went there to allow notifications, so switch them on here, too.
            m_NotificationsToggle.IsOn = permission == NotificationPermission.AUTHORIZED;
            if (m_NotificationsToggle.IsOn) Calls.SetNotificationsEnabled(true);
        });
    }
}
