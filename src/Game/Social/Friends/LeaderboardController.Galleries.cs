using Starveil.Gallery;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Gallery.GallerySlotHandler;

namespace Starveil.Social;

/// <summary>Galleries to visit: the popular ones above, those of friends below.</summary>
public sealed partial class LeaderboardController
{
    private const int PlacesForFriends = 8;
    private const float SecondsBeforeScroll = 0.15f, SecondsOfScroll = 0.35f;

    /// <summary>The gallery that the lesson about visits leads to.</summary>
    internal GallerySlotHandler? m_TutorialFriendGallery { get; private set; }

    /// <summary>Scrolls to the friends' galleries for a lesson: down the page, then along the strip to the first one to visit.</summary>
    public IEnumerator HandleTutorialScroll()
    {
        yield return Wait.Seconds(SecondsBeforeScroll);
        yield return m_VerticalScrollRect.ScrollTo(m_VerticalScrollRect.MaxOffset, SecondsOfScroll);
        if (m_TutorialFriendGallery is { } gallery) yield return m_FriendsStrip.CenterOn(gallery, SecondsOfScroll);
    }

    private IEnumerator LoadGalleries()
    {
        m_GalleryStrips.Active = false;
        m_LoadingGalleries.Active = true;
        // If the section is shown only to be painted in advance, it is hidden again by now, and nothing has to be loaded.
        yield return null;
        yield return null;
        List<Profile> popular = [];
        // A lesson only needs the characters of the game, so nothing has to be loaded.
        if (!Managers.m_TutorialManager.InProgress)
        {
            yield return Caches.m_FriendsManager.Refresh(forceRefresh: false);
            m_FriendsStrip.ShowProblem(Caches.m_FriendsManager.Value == null ? Caches.m_FriendsManager.LastMessage : null);
            yield return PlayerApi.GetPopularPlayers((code, players, message) =>
            {
                m_PopularStrip.ShowProblem(
                    code == ResponseCode.SUCCESS ? null : code == ResponseCode.CONNECTION_ERROR ? SocialTexts.GalleriesOffline : message);
                popular.AddRange(players ?? []);
            });
        }
        popular.Sort(ProfileSortComparison);
        GameUtils.AddSampleFriends(popular);
        m_LoadingGalleries.Active = false;
        BuildGalleries(popular);
    }

    private void BuildGalleries(List<Profile> popular)
    {
        m_GalleryStrips.Active = true;
        m_VerticalScrollRect.Offset = m_PopularStrip.Offset = m_FriendsStrip.Offset = default;
        m_PopularStrip.Cards.Fill(popular, (card, _, profile) => card.Setup(profile, GallerySource.POPULAR));

        m_TutorialFriendGallery = null;
        var friends = GetFriendProfiles().FindAll(profile => profile.favouriteJewels is { Count: > 0 });
        m_FriendsStrip.Cards.Fill(friends, (card, _, profile) =>
        {
            if (card.Setup(profile, GallerySource.FRIEND)) m_TutorialFriendGallery = card;
        });
        m_FriendsStrip.ShowFreePlaces(CountFreePlaces(friends.Count));
    }

    /// <summary>Returns the friends and the player, with the most valuable collection first.</summary>
    private static List<Profile> GetFriendProfiles()
    {
        List<Profile> profiles = [.. Caches.m_FriendsManager.Value ?? []];
        if (Caches.m_FriendsManager.Value == null) GameUtils.AddBuiltInFriends(profiles);
        profiles.Add(GameUtils.GetProfile());
        profiles.Sort(ProfileSortComparison);
        return profiles;
    }

    /// <summary>
    /// Returns how many free places to show: enough to fill up a short list, or one after a long list. There are none if the player has reached the
    /// limit.
    /// </summary>
    private static int CountFreePlaces(int taken) => FriendLimits.IsReached ? 0 : Math.Max(PlacesForFriends - taken, 1);
}
