/*
 * Fills a popup with one player's profile and reacts to its buttons. The static openers push the
 * popup and pass a profile to Setup(Profile), which stores it in m_Profile and fills the figures,
 * looks, gallery and friendship buttons from there. Two subscriptions keep it current: changes
 * among friends refresh the friendship buttons while it is enabled, and the player's own document
 * refreshes the looks. OnDisabled ends both, so Setup(Profile) has to run again at the next
 * showing to follow the document.
 */
using System.Globalization;
using Starveil.Content;
using Starveil.Gallery;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Social;

/// <summary>The public profile of a player, with buttons for becoming friends, visiting their gallery and reporting it.</summary>
[Popup(PopupType.PROFILE_VIEW, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupViewProfileHandler : CustomPopupBehaviour
{
    /// <summary>
    /// Starts as an empty profile, so that code running before the first Setup(Profile) does not
    /// meet null.
    /// </summary>
    private Profile m_Profile = new();

    // The player's document while their own profile is shown, to follow its changes.
    private PlayerData? m_Followed;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;

    private string ShownName => TextFormatter.FormatProfileName(m_Profile, useNamelessText: true);

    /// <summary>Shows a player's profile in front of any other popup.</summary>
    public static void Open(Profile? profile)
    {
        if (profile != null)
            Popups.PushPopup(PopupType.PROFILE_VIEW, onSetup: popup => popup.GetComponent<PopupViewProfileHandler>()!.Setup(profile));
    }

    /// <summary>Shows the player's own profile in place of the popup that is open.</summary>
    public static void OpenOwnInPlace() =>
        Popups.PopAndPushPopup(PopupType.PROFILE_VIEW,
            onSetup: popup => popup.GetComponent<PopupViewProfileHandler>()!.Setup(GameUtils.GetProfile()));

    /// <summary>Called by the opener at every showing.</summary>
    public void Setup(Profile profile)
    {
        // In lists that the server sends to everybody, the player's own profile is not marked as such.
        m_Profile = profile.isPlayer || profile.uId == GameUtils.PlayerData.id ? GameUtils.GetProfile() : profile;
        // For another player this passes null, which also releases the own document if it was
        // still followed.
        Follow(m_Profile.isPlayer ? GameUtils.PlayerData : null);
        // A profile without statistics gets a fresh Stats object, so the rows below show its
        // initial values.
        var stats = m_Profile.stats ?? new PlayerData.Stats();
        // In a format string the slash stands for the culture's date separator. The invariant
        // culture keeps it a slash on every device.
        m_PlayingSince.Value = m_Profile.startDate.ToString("MM/yyyy", CultureInfo.InvariantCulture);
        m_Level.Value = $"{m_Profile.level}";
        m_CollectionValue.Value = TextFormatter.FormatWealth(m_Profile.colValue);
        m_Likes.Value = TextFormatter.FormatNumber(stats.m_SocialPoints);
        m_PiecesCompleted.Value = TextFormatter.FormatNumber(stats.m_Jewels);
        m_FirstTryWins.Value = TextFormatter.FormatNumber(stats.m_FistTimeWins);
        m_JewelCustomizations.Value = TextFormatter.FormatNumber(stats.m_JewelCustomizations);
        m_HelpsMade.Value = TextFormatter.FormatNumber(stats.m_HelpsMade);
        m_HelpsReceived.Value = TextFormatter.FormatNumber(stats.m_HelpsReceived);
        m_TeamName.Text = TextFormatter.FormatProfileTeam(m_Profile, withIcon: true);
        SetupLooks();
        SetupGallery();
        SetupFriendshipStatus();
        if (m_Profile.isPlayer) GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.PROFILE_OPEN, markDone: true);
    }

    /// <summary>
    /// Only the texts that do not depend on a profile belong here, because no profile is passed to
    /// this overload.
    /// </summary>
    protected internal override void Setup() => SetupTexts();

    protected override void OnEnabled() => Caches.OnFriendsChanged += SetupFriendshipStatus;

    protected override void OnDisabled()
    {
        // The managers may already be gone when the game closes.
        if (PersistentManagers.Instance is { } managers) managers.m_GameCachesManager.OnFriendsChanged -= SetupFriendshipStatus;
        Follow(null);
    }

    private void SetupLooks()
    {
        m_Paper.Title = ShownName;
        m_Avatar.Setup(m_Profile);
        m_Theme.Setup(m_Profile);
        // Ink is computed from the theme's main colour, so it must be read after m_Theme.Setup.
        // Channels that add up to more than 480 give dark text, others light text.
        m_TeamName.Color = m_PlayingSince.Ink = m_Theme.Ink;
        m_AvatarEdit.Active = m_Profile.isPlayer;
    }

    private void SetupGallery()
    {
        m_ContainerGallery.Active = m_Profile.HasOpenGallery();
        if (!m_ContainerGallery.Active) return;
        ExternalImageLoader.SetProfileGalleryImage(m_Profile, m_ImageGallery, isSmall: true);
        // Only painted entrances can be reported. The ones that everybody can choose are known to be harmless.
        m_ButtonReportGallery.Active = !m_Profile.isPlayer && m_Profile.visuals?.HasGeneratedGalleryEquipped() == true;
    }

    private void Follow(PlayerData? player)
    {
        // The old document is released before the new one is taken, so the handler hangs on one
        // document at most.
        if (m_Followed == player) return;
        if (m_Followed != null) m_Followed.OnProfileDataChanged -= OnProfileDataChanged;
        if (player != null) player.OnProfileDataChanged += OnProfileDataChanged;
        m_Followed = player;
    }

    private void OnProfileDataChanged(Profile changed)
    {
        // Later clicks use the new profile too. Only the looks are redrawn; the figures stay as
        // Setup(Profile) wrote them.
        m_Profile = changed;
        SetupLooks();
    }

    private void OnTeamClicked()
    {
        // The pattern fails for a null or empty id, so a tap does nothing for a player without a
        // team.
        if (m_Profile.teamId is { Length: > 0 } team) PopupTeamInfoHandler.OpenInPlace(team);
    }

    private void OnVisitGalleryClicked()
    {
        // Held in a local, because the next line closes this popup while the profile is still
        // needed.
        var profile = m_Profile;
        Popups.PopAllPopups();
        MenusScreenManager.Instance.ShowOtherPlayerJewels(profile, profile.favouriteJewels ?? [], GallerySlotHandler.GallerySource.OTHER);
    }

    private void OnReportEntranceClicked()
    {
        // The local functions below capture this local, so the report concerns the profile that
        // was shown at the tap, even if m_Profile is replaced while the question is open.
        var profile = m_Profile;
        var question = Popups.PushPopup(PopupType.CONFIRMATION);
        question?.GetComponent<PopupConfirmationHandler>()!.Setup(
            LocalizedTexts.ReportGallery, LocalizedTexts.ReportGalleryDesc, Report, onCancel: null, showConfirm: true, showCancel: false,
            confirmText: null, cancelText: null, closeOnConfirm: false, busyOnConfirm: true, closeOnCancel: true);

        void Report() => Managers.StartRoutine(UserApi.ReportUser(profile.uId ?? "", profile.visuals?.m_GalleryId, null, null, null, OnReported));

        void OnReported(ResponseCode code, string message)
        {
            // The question was told not to close on confirmation, so it is closed here when the
            // answer arrives, after success and failure alike. Only a failure shows a message.
            if (question.IsOpen) Popups.PopPopup(question, skipAnimation: true);
            if (code != ResponseCode.SUCCESS) GameUtils.ShowToast(message);
        }
    }
}
