/*
 * Builds and drives what the viewer shows for jewels that come with an owner profile: a title with
 * avatar, name and wealth, and a bar with the like count and button. BuildFriendUI wires the
 * elements, and ShowFriendUI, called by OnJewelLoaded for each jewel, keeps the owner in
 * m_FriendProfile and fills them in. A click goes through OnLikeClicked to the scene, whose answer
 * reaches OnLikeAnswered later, perhaps when another owner is on show. The answer is therefore
 * matched by uId against m_FriendProfile before it touches the interface.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Analytics;
using Starveil.Economy;
using Starveil.Net;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;
using SocialPointResult = Starveil.Net.PlayerApi.SocialPointResult;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Jewels;

/// <summary>What visitors see: the owner of the jewels, and a button to like them.</summary>
public sealed partial class ViewerUIHandler
{
    /// <summary>
    /// Left edge of the name and the wealth line, in canvas units. The receiver is placed 20
    /// further right, at the height of the wealth line (114), so that moving one means moving the
    /// other.
    /// </summary>
    private const float TextOfFriend = 186;

    private static SKRect LikesArea => new(Space.MARGIN, PanelArea.Bottom - 172, Canvas.WIDTH - Space.MARGIN, PanelArea.Bottom);

    private readonly AvatarView m_FriendAvatar = new(124) { Anchors = Anchors.Point(102 / Canvas.WIDTH, 92 / Canvas.HEIGHT) };

    private readonly Label m_FriendName = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.Ivory,
        Anchors = Anchors.Point(TextOfFriend / Canvas.WIDTH, 66 / Canvas.HEIGHT),
        Pivot = new Vector2(0, 0.5f),
        MaxWidth = 660,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly Label m_FriendData = new()
    {
        Style = TypeScale.Label,
        Color = Palette.GoldLight,
        Anchors = Anchors.Point(TextOfFriend / Canvas.WIDTH, 114 / Canvas.HEIGHT),
        Pivot = new Vector2(0, 0.5f),
    };

    private readonly Label m_FriendLikes = new()
    {
        Style = TypeScale.Title with { Size = 56 },
        Color = Palette.GoldLight,
        Grow = 1,
        AlignY = Align.CENTER,
    };

    private readonly Button m_ButtonLike = new() { Name = "Like", Glyph = Icons.Thumb, Style = TypeScale.Title with { Size = 60 }, Width = 430 };

    private readonly CurrencySpawner m_LikeSpawner = new(Rules.Global.CURRENCY_TYPE.WEALTH)
    {
        Anchors = Anchors.Point(0.6f, 0),
        Position = new Vector2(0, -110),
    };

    private readonly CurrencyReceiver m_LikeReceiver = new()
    {
        Width = 44,
        Height = 44,
        Anchors = Anchors.Point((TextOfFriend + 20) / Canvas.WIDTH, 114 / Canvas.HEIGHT),
    };

    private readonly Element m_ContainerFriendTitle = new() { Name = "Owner" };
    private readonly Element m_ContainerFriendBottom = new() { Name = "Likes", Margin = MarginOf(LikesArea) };
    /// <summary>
    /// Null while the player's own jewels are shown. FindMintStatus reads it too, so OnJewelLoaded
    /// has to call ShowFriendUI before RefreshCollectibleButtons, or the status would be worked out
    /// for the previous owner.
    /// </summary>
    private Profile? m_FriendProfile;

    private void BuildFriendUI()
    {
        m_FriendAvatar.OnTap = _ => OnAvatarClicked();
        m_ButtonLike.OnClick = OnLikeClicked;
        m_ButtonLike.AddComponent(new TutorialHighlightHandler(HighlightedElement.LIKE_JEWEL_BUTTON));
        m_ContainerFriendTitle.Children = [m_FriendAvatar, m_FriendName, m_FriendData, m_LikeReceiver];
        m_ContainerFriendBottom.Children =
        [
            new Plate { Corner = Radius.BUTTON, Solid = true },
            new Row { Margin = Space.S, Gap = Space.M, Children = [m_FriendLikes, m_ButtonLike] },
            m_LikeSpawner,
        ];
    }

    /// <summary>Shows the owner of the jewels; null if they are the player's own.</summary>
    private void ShowFriendUI(Profile? owner)
    {
        // Set before the early return, so that the title and likes of a previous owner disappear
        // when the player's own jewel is loaded.
        m_ContainerFriendTitle.Active = m_ContainerFriendBottom.Active = owner != null;
        m_FriendProfile = owner;
        if (owner == null) return;
        m_FriendAvatar.Setup(owner);
        m_FriendName.Text = TextFormatter.FormatProfileName(owner, useNamelessText: true);
        m_FriendData.Text = TextFormatter.FormatWealth(owner.colValue, withIcon: true);
        // A non-null owner can still be the player. The like button is hidden then, but the count
        // is still filled in below.
        m_ButtonLike.Active = !owner.isPlayer;
        UpdateLikes(owner);
    }

    private void UpdateLikes(Profile owner)
    {
        // The answer decides only the text and look of the button; the count comes from the
        // profile and is 0 without stats. After a like was given, the button reads Liked and looks
        // disabled. Other refusals keep the text Like but look disabled too, and a like under way
        // shows as busy whatever the answer is.
        var answer = PlayerApi.CanGiveSocialPoint(owner.uId ?? "");
        m_FriendLikes.Text = TextFormatter.FormatLikes(owner.stats?.m_SocialPoints ?? 0, basic: true);
        m_ButtonLike.Text = answer == SocialPointResult.ALREADY_GIVEN ? JewelTexts.Liked : JewelTexts.Like;
        // The button still takes clicks, to say why.
        m_ButtonLike.State = Scene.IsGivingLike(owner) ? ButtonState.BUSY
            : answer == SocialPointResult.SUCCESS ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
    }

    private void OnAvatarClicked() => PopupViewProfileHandler.Open(m_FriendProfile);

    private void OnLikeClicked()
    {
        // Kept in a local, because m_FriendProfile may have changed when the answer arrives.
        var owner = m_FriendProfile!;
        Scene.GiveLike(owner, wealth => OnLikeAnswered(owner, wealth));
        // Comes after GiveLike, so that the button's state takes the like just requested into
        // account.
        UpdateLikes(owner);
    }

    /// <param name="wealth">What the like has earned; null if the server has refused it.</param>
    private void OnLikeAnswered(Profile owner, int? wealth)
    {
        // Tracked before the owner is compared, so that a successful like is counted even if the
        // player has moved on.
        if (wealth != null)
            TrackingService.SendGameTracking(GameTrackingRequest.GalleryLiked(owner.uId ?? "", insideGallery: true, GallerySource.OTHER));
        // The player may be visiting another one by now.
        if (m_FriendProfile?.uId != owner.uId) return;
        // Only null counts as a refusal; a like that earned 0 is still celebrated. A hidden viewer
        // gets the plain update instead of the animation.
        if (wealth is { } earned && IsActive) StartRoutine(Celebrate(earned));
        else UpdateLikes(m_FriendProfile!);

        IEnumerator Celebrate(int earned)
        {
            // Replaces the state set by the last UpdateLikes until the currency has landed; the
            // count and text follow only then.
            m_ButtonLike.State = ButtonState.LOOKS_DISABLED;
            yield return Menus.m_AnimatedCoinsController.SpawnCurrencyToVisor(earned, spawnAmount: 1, m_LikeSpawner, m_LikeReceiver);
            // The flight takes several frames, in which the owner may change, hence the second
            // comparison. The sound plays either way.
            if (m_FriendProfile?.uId == owner.uId) UpdateLikes(m_FriendProfile!);
            AudioShortcuts.PlaySoundEffect(SoundEffectId.LUXE_INCREASE);
        }
    }
}
