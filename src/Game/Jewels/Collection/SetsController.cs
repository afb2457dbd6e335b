using System.Numerics;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>
/// The section with the player's jewels, grouped in sets: one tab for those that everybody crafts, one for those that are hard to get. It opens with
/// the first finished jewel.
/// </summary>
public sealed partial class SetsController : Element
{
    public const int UNLOCK_LEVEL = 4;

    private readonly List<SetProgressionSlot> m_EssentialSlots = [], m_ExclusiveSlots = [];

    private SetsTab m_CurrentTab = SetsTab.ESSENTIAL;
    private JewelDef? m_FocusJewel;
    private bool m_OwnsExclusiveJewel;

    private enum SetsTab { ESSENTIAL = 1, EXCLUSIVE = 2 }

    /// <summary>The marks on jewels that the player has not looked at yet.</summary>
    public JewelNotificationsHandler m_JewelNotificationsHandler { get; } = new();

    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    private static bool IsUnlocked => GameUtils.PlayerData.m_Level >= UNLOCK_LEVEL && GameUtils.PlayerData.HasOpenGallery();

    /// <summary>Builds the lists during the loading screen, so that the section opens without a delay.</summary>
    public void Initialize()
    {
        if (IsUnlocked) BuildSets();
    }

    public void Show()
    {
        Active = true;
        (m_ContainerUnlocked.Active, m_Notice.Active) = (IsUnlocked, !IsUnlocked);
        if (IsUnlocked) Refresh();
        else ShowLocked(isLevelReached: GameUtils.PlayerData.m_Level >= UNLOCK_LEVEL);
    }

    public void Hide()
    {
        CloseSubCollection();
        Active = false;
    }

    /// <summary>Refreshes the section because the player has won or lost a jewel, or one has received its serial number.</summary>
    public void OnJewelMinted()
    {
        if (IsActive && m_ContainerUnlocked.Active) Refresh();
    }

    /// <summary>Makes the section scroll to this jewel when it is next shown.</summary>
    public void OnJewelClicked(JewelDef jewel) => m_FocusJewel = jewel;

    /// <summary>Leaves the copies of a jewel if they are shown, otherwise the section.</summary>
    public void OnCloseClicked()
    {
        if (!m_SubCollectionScrollRect.Active)
        {
            Menus.SetSection(MenusScreenManager.MenuSection.HOME);
            return;
        }
        CloseSubCollection();
        OnExclusiveClicked();
    }

    /// <summary>Marks the tabs that have new jewels.</summary>
    public void SetupExclamations() =>
        (m_EssentialTabExclamation.Active, m_ExclusiveTabExclamation.Active) = m_JewelNotificationsHandler.HasAnyPendingTabNotification();

    /// <summary>Shows each copy that the player has of a jewel.</summary>
    public void SetupSubCollection(IReadOnlyList<JewelData> copies)
    {
        var jewel = GameUtils.DataManager.GetJewelDataDef(copies[0].defId)!;
        m_SubCollectionContainerSlots.DestroyChildren();
        foreach (var copy in copies)
        {
            var slot = m_SubCollectionContainerSlots.Add(new SetProgressionJewelSlotView { Height = HeightOfCopy });
            slot.SetupUnlocked(jewel, copy, GameLogicManager.GetJewelCurrentValue(jewel.m_JewelDef, copy));
        }
        m_CloseBar.Text = $"{jewel.m_LocalizedName}";
        ShowSubCollection(true);
    }

    private void Refresh()
    {
        CloseSubCollection();
        // The list scrolls to the jewel that was viewed last, or else to the one on the bench.
        var current = GameUtils.GameLogic.GetProgressionJewel().def;
        BuildSets();
        ShowMarketplace(m_OwnsExclusiveJewel);
        m_EssentialScroll.SetCenterElement(FindSlot(m_EssentialSlots, current));
        if (m_CurrentTab == SetsTab.EXCLUSIVE) OnExclusiveClicked();
        else OnEssentialClicked();
        if (m_CurrentTab == SetsTab.EXCLUSIVE) m_ExclusiveScroll.HandleScrollResize(FindSlot(m_ExclusiveSlots, m_FocusJewel));
        else m_EssentialScroll.HandleScrollResize(FindSlot(m_EssentialSlots, m_FocusJewel ?? current));
        m_FocusJewel = null;
        SetupExclamations();
    }

    private void BuildSets()
    {
        BuildSets(m_EssentialScroll, m_EssentialSlots, ListProgressionSets());
        m_OwnsExclusiveJewel |= BuildSets(m_ExclusiveScroll, m_ExclusiveSlots, GameUtils.DataManager.GetExclusiveSets());
    }

    /// <returns>Whether the player owns any of the jewels.</returns>
    private static bool BuildSets(CollectionScrollHandler list, List<SetProgressionSlot> slots, IEnumerable<JewelSetDataDef> sets)
    {
        var ownsAny = false;
        foreach (var (i, set) in sets.Index())
        {
            if (i == slots.Count) slots.Add(list.GetSlotsContainerTransform().Add(new SetProgressionSlot()));
            ownsAny |= slots[i].Setup(i + 1, set, GameUtils.PlayerData.GetSetProgressionStars(set.m_JewelSetDef.m_Id));
        }
        return ownsAny;
    }

    /// <summary>Lists the sets of the progression. Each one names the next.</summary>
    private static IEnumerable<JewelSetDataDef> ListProgressionSets()
    {
        var data = GameUtils.DataManager;
        var set = data.GetJewelSetData(0);
        for (var left = data.GetProgressionSets().Count; left > 0 && set != null; left--)
        {
            yield return set;
            set = data.GetJewelSetData(set.m_JewelSetDef.m_NextSetId);
        }
    }

    private static SetProgressionJewelSlotView? FindSlot(List<SetProgressionSlot> slots, JewelDef? jewel) =>
        jewel == null ? null : slots.SelectMany(slot => slot.m_JewelSlots).FirstOrDefault(slot => slot.CheckJewel(jewel.m_Id));

    private void OnEssentialClicked() => ShowTab(SetsTab.ESSENTIAL);

    private void OnExclusiveClicked()
    {
        ShowTab(SetsTab.EXCLUSIVE);
        if (m_OwnsExclusiveJewel && Menus.IsChosen(MenusScreenManager.MenuSection.COLLECTION))
            GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.EXCLUSIVE_SECTION_OPEN, markDone: true);
    }

    private void OnTradeButtonClicked()
    {
        if (GameUtils.PlayerLocalState.HasVelkId()) GameUtils.OpenUrlCounted(UrlId.VELK_MARKET, GameUtils.DataManager.GetURL(UrlId.VELK_MARKET));
        else PersistentManagers.Instance.StartRoutine(LoginApi.ConnectPlatformAccount(VelkOAuthManager.OAuthUrlType.REGISTER));
    }

    private void CloseSubCollection()
    {
        if (!m_SubCollectionScrollRect.Active) return;
        m_SubCollectionContainerSlots.DestroyChildren();
        ShowSubCollection(false);
    }
}
