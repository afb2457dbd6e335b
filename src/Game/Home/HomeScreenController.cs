using Starveil.Events;
using Starveil.Jewels;

namespace Starveil.Home;

/// <summary>
/// What the player sees at home: the jewel they are making, the buttons below it, the events beside it and their currencies above. Others decide
/// when it is shown and place its parts: the room, what stands in front of the jewel, and the panel above, which other screens use too.
/// </summary>
public sealed partial class HomeScreenController : Component
{
    private const int SecondsOfDelay = 300;

    private DateTimeOffset m_NextEventsRefreshTime;
    private JewelsManager m_JewelsManager = null!;
    private PlayerData? m_ShownPlayer;

    /// <summary>The buttons and events of live events, offers and daily tasks.</summary>
    public EventContainerManager m_EventContainerManager { get; } = new();

    /// <summary>The menus come up: after a level, at the start, or after a step of crafting.</summary>
    public void OnShowMenus(bool afterCraft)
    {
        SetupButtons();
        if (Hub.m_Initialized) RefreshEventsDisplay();
        var isDue = m_NextEventsRefreshTime < GameClock.UtcNow;
        if ((isDue || Hub.HasEventsToProcess()) && PersistentManagers.Instance.IsOnline())
        {
            // A level that begins meanwhile must not cut it short.
            PersistentManagers.Instance.StartRoutine(Hub.UpdateEvents(isDue, isSetup: false));
            m_NextEventsRefreshTime = FindNextRefresh();
        }
        if (!afterCraft) return;
        // The player comes from crafting, so nobody has to lead them there.
        m_CouldUpgradeAtLastCheck = m_JewelsManager.ActiveJewelCanBeUpgraded();
        m_FirstAutoCraftCheck = false;
    }

    protected override void OnCreated()
    {
        m_JewelsManager = PersistentManagers.Instance.m_JewelsManager;
        Owner.AddComponent(m_EventContainerManager);
        m_NextEventsRefreshTime = FindNextRefresh();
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

    /// <summary>Events change with the hour. Not all players ask in the same second.</summary>
    private DateTimeOffset FindNextRefresh() =>
        GameUtils.TruncateToHour(GameClock.UtcNow).AddHours(1).AddSeconds(World.Random.Next(SecondsOfDelay));
}
