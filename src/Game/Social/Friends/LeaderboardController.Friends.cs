/*
 * Loads the friends and the received requests and fills their two pages. LoadFriends refreshes the
 * caches and then calls BuildFriendsAndRequests, which reads only cached values; changing the page
 * merely switches between the two. During a tutorial nothing is fetched, and missing values are
 * not treated as an error.
 */
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The player's friends, and the requests of players who want to become friends.</summary>
public sealed partial class LeaderboardController
{
    private IEnumerator LoadFriends()
    {
        (m_LoadingFriends.Active, m_ErrorFriends.Active, m_ListOfFriends.Active, m_ListOfRequests.Active, m_ContainerNoRequests.Active) =
            (true, false, false, false, false);
        if (!Managers.m_TutorialManager.InProgress)
        {
            // The requests come first, because an update of the friends removes the requests of
            // those who are friends already, which does nothing while no requests are loaded.
            yield return Caches.m_FriendRequestsManager.Refresh(forceRefresh: false);
            yield return Caches.m_FriendsManager.Refresh(forceRefresh: false);
        }
        m_LoadingFriends.Active = false;
        BuildFriendsAndRequests();
        m_ListOfFriends.Offset = m_ListOfRequests.Offset = default;
    }

    private void OnFriendsPageChanged(ChoiceBase page)
    {
        m_PageOfFriends.Active = page == m_ButtonFriendsList;
        m_PageOfRequests.Active = page != m_ButtonFriendsList;
    }

    private void BuildFriendsAndRequests()
    {
        var (friends, asked) = (Caches.m_FriendsManager, Caches.m_FriendRequestsManager);
        var isMissing = !Managers.m_TutorialManager.InProgress && (friends.Value == null || asked.Value == null);
        m_ErrorFriends.Active = isMissing;
        // If both are missing, the message about the friends is shown.
        m_ErrorFriends.Text = friends.Value == null ? friends.LastMessage : asked.LastMessage;
        m_ListOfFriends.Active = !isMissing;

        // FriendRequestEntryHandler.Setup needs a profile, so requests without one are left out
        // and do not count below.
        var requests = (asked.Value?.friendRequestsReceived ?? []).FindAll(request => request.profile != null);
        m_ListOfRequests.Active = requests.Count > 0;
        m_ContainerNoRequests.Active = !isMissing && requests.Count == 0;
        m_Requests.Fill(requests, (row, _, request) => row.Setup(request));

        var profiles = GetFriendProfiles();
        // Places are counted from 0, ranks from 1.
        m_Friends.Fill(profiles, (row, place, profile) => row.Setup(place + 1, profile));
        // The player is among the profiles: with 3 of them 5 free rows are shown, with 7 or more
        // just one, and none at the friend limit.
        var free = CountFreePlaces(profiles.Count);
        for (var i = 0; i < m_FreePlaces.Length; i++) m_FreePlaces[i].Active = i < free;
    }
}
