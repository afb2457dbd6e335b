/*
 * Shows one player's gallery as a list entry and leads its clicks to the gallery, the profile or a
 * like. Setup stores the profile and source that later clicks use; until then visits, likes and
 * refreshes do nothing. RefreshLikeButton computes the like button afresh after Setup, on
 * enabling, after a like click and when the player data raises OnLikeGiven. A like runs through
 * the viewer controller, whose callback leads to OnLikeSucceeded, possibly after the slot has been
 * set up for someone else.
 */
using SkiaSharp;
using Starveil.Analytics;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>
/// The gallery of one player in a list: its entrance, whose it is, and a like. The picture opens the gallery, the portrait the profile.
/// </summary>
public sealed partial class GallerySlotHandler : PressableButton
{
    private Profile? m_Profile;
    private GallerySource m_Source;
    /// <summary>
    /// Held so that OnDestroyed unsubscribes from the very object OnCreated subscribed to, even if
    /// GameUtils.PlayerData has changed since.
    /// </summary>
    private PlayerData? m_Player;

    /// <summary>The place from which the player opens or likes a gallery.</summary>
    public enum GallerySource
    {
        /// <summary>The most popular galleries.</summary>
        POPULAR = 0,

        FRIEND = 1,

        /// <summary>A teammate has asked for likes in the chat.</summary>
        TEAM = 2,

        /// <summary>A profile, or the gallery itself.</summary>
        OTHER = 3,
    }

    /// <summary>Shows the gallery of a player. Returns true for the friend whose gallery is visited in the first lesson.</summary>
    public bool Setup(Profile profile, GallerySource source)
    {
        (m_Profile, m_Source) = (profile, source);
        m_FriendAvatar.Setup(profile);
        m_FriendName.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_FriendWealth.Text = TextFormatter.FormatWealth(profile.colValue, withIcon: true);
        ExternalImageLoader.SetProfileGalleryImage(profile, m_ImageGallery, isSmall: true);
        // A golden frame takes precedence, so the player's own slot gets the OWN rim only without
        // one.
        SetRim(profile.visuals?.GetFrameId() == GoldenFrame ? Rim.GOLDEN : profile.isPlayer ? Rim.OWN : Rim.USUAL);
        RefreshLikeButton();
        m_AnimationCoin.Rewind();
        // The return value ignores the source, whereas the highlight also needs FRIEND: with TEAM,
        // this friend gives true but no highlight.
        var isFirstToVisit = profile.uId == MadeUpFriends.CORVIN;
        m_TutorialHighlight.Enabled = isFirstToVisit && source == GallerySource.FRIEND;
        return isFirstToVisit;
    }

    protected override void OnCreated()
    {
        m_Player = GameUtils.PlayerData;
        m_Player.OnLikeGiven += RefreshLikeButton;
    }

    protected override void OnDestroyed() => m_Player!.OnLikeGiven -= RefreshLikeButton;

    protected override void OnEnabled() => RefreshLikeButton();

    protected override void OnDisabled() => m_AnimationCoin.Rewind();

    private void Visit()
    {
        if (m_Profile is { } profile) MenusScreenManager.Instance.ShowOtherPlayerJewels(profile, profile.favouriteJewels ?? [], m_Source);
    }

    private void OnLikeClick()
    {
        if (m_Profile is not { } profile || IsOwn(profile)) return;
        if (PersistentManagers.Instance.m_TutorialManager.InProgress)
        {
            Visit();
            return;
        }
        MenusScreenManager.Instance.m_ViewerController.GiveLike(profile, wealth =>
        {
            if (wealth is { } earned) OnLikeSucceeded(profile, earned);
        });
        // Lets the button show BUSY at once if the like is still under way.
        RefreshLikeButton();
    }

    private void OnProfileClicked()
    {
        if (PersistentManagers.Instance.m_TutorialManager.InProgress) Visit();
        else PopupViewProfileHandler.Open(m_Profile);
    }

    private void OnLikeSucceeded(Profile profile, int wealth)
    {
        if (m_Source == GallerySource.TEAM)
        {
            MenusScreenManager.Instance.m_TeamController.IncreaseTeamWealth(wealth);
            TrackingService.TrackTeamLikesHelp();
        }
        TrackingService.SendGameTracking(GameTrackingRequest.GalleryLiked(profile.uId ?? "", insideGallery: false, m_Source));
        // The wealth and tracking above count in any case; only the coin animation is skipped,
        // when the slot is gone, hidden or reused for another profile by now.
        if (IsDestroyed || m_Profile != profile || !IsActive) return;
        m_AnimatedCoinValue.Text = $"+{wealth}";
        m_AnimationCoin.Rewind();
        m_AnimationCoin.Play();
    }

    private void RefreshLikeButton()
    {
        if (m_Profile is not { } profile) return;
        m_ButtonLike.Text = TextFormatter.FormatNumber(profile.stats?.m_SocialPoints ?? 0);
        var canBeLiked = !IsOwn(profile) && PlayerApi.CanGiveSocialPoint(profile.uId ?? "") == PlayerApi.SocialPointResult.SUCCESS;
        // BUSY outranks the other states. Comparing with true makes a missing screen manager count
        // as not busy.
        m_ButtonLike.State = MenusScreenManager.Instance?.m_ViewerController.IsGivingLike(profile) == true ? ButtonState.BUSY
            : canBeLiked ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
    }

    private static bool IsOwn(Profile profile) => profile.isPlayer || profile.uId == GameUtils.PlayerData.id;
}
