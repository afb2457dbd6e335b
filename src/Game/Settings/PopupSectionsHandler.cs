/*
 * Fills the side menu and decides where its taps lead. Setup reads the profile and the account
 * state and writes them into the elements that Layout has placed. PopAndPushPopup replaces the
 * menu with the next popup, while PushPopup keeps it underneath. OnVelkIdClicked also clears the
 * reminder mark here and has the menus update theirs.
 */
using Starveil.Analytics;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Social;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

/// <summary>The side menu: who the player is, and where else they can go.</summary>
[Popup(PopupType.LATERAL_SECTIONS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupSectionsHandler : CustomPopupBehaviour
{
    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;

    public void OnSettingsClicked() => Popups.PopAndPushPopup(PopupType.SETTINGS);

    public void OnJoinUsClicked() => Popups.PopAndPushPopup(PopupType.JOIN_US);

    /// <summary>Opens in front of the side menu, which comes back afterwards.</summary>
    public void OnBoutiqueClicked() => Popups.PushPopup(PopupType.VISIT_MARKETPLACE);

    public void OnShopClicked() => ShopPopupHandler.OpenInPlace("shop_fromMenus");

    /// <summary>Opens the player's profile. Players without a name have to choose one first.</summary>
    public void OnAvatarClicked()
    {
        // OpenProfile goes along as a callback, so the tap can still lead on to the profile.
        if (string.IsNullOrEmpty(GameUtils.PlayerData.m_Username)) GameUtils.OpenChangeNamePopup(OpenProfile, fromTeam: false);
        else OpenProfile();
    }

    public void OnVelkIdClicked()
    {
        // Stored before SetupOptionsExclamation runs, so that the menus update their mark with the
        // click already counted.
        Managers.Preferences.Set(GameUtils.SAVE_PROGRESS_CLICKED_KEY, 1);
        Managers.Preferences.Save();
        m_SaveProgressExclamation.Active = false;
        MenusScreenManager.Instance.SetupOptionsExclamation();
        TrackingService.TrackVelkIdClick();
        // A linked player goes straight to the log-in page; others first see the popup that
        // explains accounts.
        if (GameUtils.PlayerLocalState.HasVelkId()) Managers.StartRoutine(LoginApi.ConnectPlatformAccount(VelkOAuthManager.OAuthUrlType.LOGIN));
        else OpenAccount();
    }

    /// <summary>Offers the player an account.</summary>
    public static void OpenAccount() => Popups.PopAndPushPopup(PopupType.SAVE_PROGRESS);

    protected internal override void Setup()
    {
        var profile = GameUtils.GetProfile();
        m_Avatar.Setup(profile);
        m_UsernameText.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_TeamText.Text = TextFormatter.FormatProfileTeam(profile, withIcon: true);
        // A profile without stats counts as zero likes.
        m_LikesText.Text = TextFormatter.FormatLikes(profile.stats?.m_SocialPoints ?? 0);
        var isLinked = GameUtils.PlayerLocalState.HasVelkId();
        m_VelkIdText.Text = isLinked ? LocalizedTexts.SignedinVelkid : LocalizedTexts.ConnectVelkid;
        m_VelkIdButton.Text = isLinked ? LocalizedTexts.ChangeAccount : LocalizedTexts.SaveProgress;
        m_VelkIdButton.Tone = isLinked ? Palette.Calm : Palette.Go;
        (m_Settings.Text, m_Shop.Text, m_Boutique.Text, m_JoinUs.Text) =
            (SettingsTexts.Settings, SettingsTexts.Shop, SettingsTexts.Boutique, SettingsTexts.JoinUs);
        m_JoinUs.Active = PopupJoinUsHandler.HasPages;
        m_OndineInstagramHandler.SetUp();
        // OnVelkIdClicked hides the mark at once; this brings it back only if GameUtils still
        // suggests saving.
        m_SaveProgressExclamation.Active = GameUtils.ShouldSuggestSaveProgress();
    }

    private static void OpenProfile() => PopupViewProfileHandler.OpenOwnInPlace();
}
