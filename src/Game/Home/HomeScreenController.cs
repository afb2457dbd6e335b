using Starveil.Events;
using Starveil.Jewels;

namespace Starveil.Home;

/// <summary>
/// The home screen: the jewel that the player is making, the buttons below it, the events beside it and the currencies at the top. The menus place
/// its parts and decide when they are visible, because other screens use the top panel, too.
/// </summary>
public sealed partial class HomeScreenController : Component
{
    private const int SecondsOfDelay = 300;

    private DateTimeOffset m_NextEventsRefreshTime;
    private JewelsManager m_JewelsManager = null!;
    private PlayerData? m_ShownPlayer;

    /// <summary>Also true if the next refresh is further away than it can have been planned, because the clock was set back since.</summary>
    private bool AreEventsDue => (m_NextEventsRefreshTime - GameClock.UtcNow).TotalHours is < 0 or > 2;

    /// <summary>The buttons of live events, offers and daily tasks.</summary>
    public EventContainerManager m_EventContainerManager { get; } = new();

    /// <summary>Refreshes everything because the menus appear: after a level, at the start, or after a step of crafting.</summary>
    public void OnShowMenus(bool afterCraft)
    {
        SetupButtons();
        if (Hub.m_Initialized) RefreshEventsDisplay();
        if (AreEventsDue || Hub.HasEventsToProcess()) UpdateEvents();
        if (!afterCraft) return;
        // The player comes from the bench, so it does not have to open by itself.
        m_CouldUpgradeAtLastCheck = m_JewelsManager.ActiveJewelCanBeUpgraded();
        m_FirstAutoCraftCheck = false;
    }

    protected override void OnCreated()
    {
        m_JewelsManager = PersistentManagers.Instance.m_JewelsManager;
        Owner.AddComponent(m_EventContainerManager);
        m_NextEventsRefreshTime = FindNextRefresh();
    }

    /// <summary>Lets new events begin even if the player stays in the menus.</summary>
    protected override void OnUpdate()
    {
        if (AreEventsDue) UpdateEvents();
    }

    protected override void OnEnabled()
    {
        m_JewelsManager.m_OnActiveJewelChanged += OnActiveJewelChanged;
        m_ShownPlayer = GameUtils.PlayerData;
        m_ShownPlayer.OnProfileDataChanged += m_Avatar.Setup;
        m_Avatar.Setup(GameUtils.GetProfile());
    }

    protected override void OnDisabled()
    {
        m_JewelsManager.m_OnActiveJewelChanged -= OnActiveJewelChanged;
        m_ShownPlayer!.OnProfileDataChanged -= m_Avatar.Setup;
    }

    private void UpdateEvents()
    {
        if (!PersistentManagers.Instance.IsOnline()) return;
        // Runs on the managers, because a level that begins meanwhile must not stop it.
        PersistentManagers.Instance.StartRoutine(Hub.UpdateEvents(AreEventsDue, isSetup: false));
        m_NextEventsRefreshTime = FindNextRefresh();
    }

    /// <summary>Events change on the hour. The delay is random, so that not all players ask the server in the same second.</summary>
    private DateTimeOffset FindNextRefresh() =>
        GameUtils.TruncateToHour(GameClock.UtcNow).AddHours(1).AddSeconds(World.Random.Next(SecondsOfDelay));
}
