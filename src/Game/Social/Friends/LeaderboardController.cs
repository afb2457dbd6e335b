using Starveil.Analytics;
using Starveil.Characters;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The section where players meet: galleries to visit, friends, and the rankings.</summary>
public sealed partial class LeaderboardController : Element
{
    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static GameCachesManager Caches => Managers.m_GameCachesManager;

    /// <summary>Sorts players by the value of their collection, then by their level, highest first.</summary>
    public static int ProfileSortComparison(Profile a, Profile b) => (b.colValue, b.level).CompareTo((a.colValue, a.level));

    public void Show()
    {
        Active = true;
        var isUnlocked = GameUtils.PlayerData.m_Level >= Global.FRIENDS_UNLOCK_LEVEL;
        (m_Notice.Active, m_ContainerUnlocked.Active) = (!isUnlocked, isUnlocked);
        if (!isUnlocked)
        {
            m_Notice.ShowLocked("ONDINE", MenuTexts.AboutSocial, Texts.Fill(LocalizedTexts.SocialLocked, Global.FRIENDS_UNLOCK_LEVEL));
            return;
        }
        SetupTexts();
        SetupNewFriendRequestExclamations();
        m_Tabs.Select(m_ButtonGalleries);
        StartRoutine(LoadGalleries());
    }

    public void Hide() => Active = false;

    protected override void OnEnabled()
    {
        Caches.OnFriendsChanged += OnFriendsChanged;
        // The player may return from a gallery whose owner is a friend now, or no longer.
        OnFriendsChanged();
    }

    protected override void OnDisabled()
    {
        // The managers may already be gone when the game closes.
        if (PersistentManagers.Instance is { } managers) managers.m_GameCachesManager.OnFriendsChanged -= OnFriendsChanged;
    }

    /// <summary>Shows the page of a tab. The tabs for friends and rankings start on their first page.</summary>
    private void OnTabChanged(ChoiceBase tab)
    {
        (m_PanelGalleries.Active, m_Paper.Active) = (tab == m_ButtonGalleries, tab != m_ButtonGalleries);
        (m_PanelFriends.Active, m_PanelRankings.Active) = (tab == m_ButtonFriends, tab == m_ButtonPlayers);
        if (tab == m_ButtonFriends)
        {
            TrackingService.SendGameTracking(GameTrackingRequest.FriendLeaderboardOpened());
            m_FriendTabs.Select(m_ButtonFriendsList);
            m_ContainerAccount.Active = !GameUtils.PlayerLocalState.HasVelkId();
            StartRoutine(LoadFriends());
        }
        else if (tab == m_ButtonPlayers)
        {
            ShowRankings();
        }
    }

    private void SetupNewFriendRequestExclamations() =>
        m_FriendsExclamation.Active = m_RequestsExclamation.Active = Caches.m_FriendRequestsManager.HasReceivedRequests();

    private void OnFriendsChanged()
    {
        SetupNewFriendRequestExclamations();
        if (m_PanelFriends.IsActive && !m_LoadingFriends.Active) BuildFriendsAndRequests();
    }
}
