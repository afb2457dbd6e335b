using Starveil.Menus;
using JewelEnvironment = Starveil.Jewels.JewelViewManager.JewelEnvironment;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Jewels;

/// <summary>The viewer, in which the player browses finished jewels, their own or those of another player.</summary>
public sealed partial class JewelSceneManager
{
    private readonly Hold m_Navigation = new();
    private int m_JewelListIndex;

    /// <summary>The owner of the jewels; null if they are the player's own.</summary>
    private Profile? m_JewelListOwner;

    /// <summary>The jewels that can be browsed.</summary>
    public IReadOnlyList<JewelData> m_JewelList { get; private set; } = [];

    /// <summary>Opens the viewer on one of the player's own jewels.</summary>
    public IEnumerator LoadJewelList(JewelData jewel, IReadOnlyList<JewelData> jewels) =>
        OpenList(null, jewels, Math.Max(jewels.ToList().FindIndex(other => other.IsEqual(jewel)), 0));

    /// <summary>Opens the viewer on the first jewel of another player.</summary>
    public IEnumerator LoadOtherPlayerJewels(Profile owner, IReadOnlyList<JewelData> jewels) => OpenList(owner, jewels, 0);

    public void ShowNextJewel() => Leaf(1);
    public void ShowPreviousJewel() => Leaf(-1);

    /// <summary>Shows a jewel of the list.</summary>
    public void JumpToIndexJewel(int index)
    {
        m_JewelListIndex = index;
        // A navigation that is already running notices the new index by itself.
        if (!m_Navigation.IsHeld) StartRoutine(Navigate());
    }

    /// <summary>Closes the viewer. Returns false if the player was choosing looks.</summary>
    public bool CloseViewer(bool triggerOnClose, Action? afterClose)
    {
        var wasCustomizing = m_ViewerHandler.m_Status == ViewerUIHandler.ViewerMode.CUSTOMIZATION;
        if (wasCustomizing) m_ViewerHandler.m_CustomizationPanel.OnBackClicked();
        if (m_ComingFromSection == MenuSection.UNDEFINED) Close();
        else StartRoutine(InTheDark(Close));
        return !wasCustomizing;

        void Close()
        {
            var section = m_ComingFromSection;
            m_ComingFromSection = MenuSection.UNDEFINED;
            m_ViewerHandler.OnClose();
            ForgetPhoto();
            m_JewelViewManager.m_Place = JewelScenery.Alcove;
            if (section is not (MenuSection.UNDEFINED or MenuSection.CLUBS or MenuSection.SOCIAL)) Menus.SetSection(section, force: true);
            if (triggerOnClose)
            {
                var onClose = m_OnClose;
                m_OnClose = null;
                onClose?.Invoke();
            }
            afterClose?.Invoke();
        }
    }

    private IEnumerator OpenList(Profile? owner, IReadOnlyList<JewelData> jewels, int index)
    {
        (m_JewelListOwner, m_JewelList, m_JewelListIndex) = (owner, jewels, index);
        // Once for the whole list. Otherwise every jewel would begin with a quality that the device has already proved too slow for.
        PerformanceManager.Instance?.ResetQuality();
        yield return LoadListJewel();
    }

    /// <summary>Shows the next finished jewel in one direction, and continues with the other end of the list.</summary>
    private void Leaf(int direction)
    {
        for (var i = 1; i <= m_JewelList.Count; i++)
        {
            var index = (m_JewelListIndex + direction * i + m_JewelList.Count * i) % m_JewelList.Count;
            if (!m_JewelList[index].IsCompleted()) continue;
            JumpToIndexJewel(index);
            return;
        }
    }

    private IEnumerator Navigate()
    {
        using var navigation = m_Navigation.Take(nameof(Navigate));
        GameUtils.BlockInput(true);
        yield return GameMenusManager.Instance.PerformFade(Load(), duringFade: null, SecondsOfFade);

        IEnumerator Load()
        {
            int shown;
            do
            {
                shown = m_JewelListIndex;
                yield return LoadListJewel();
            } while (shown != m_JewelListIndex);
        }
    }

    private IEnumerator InTheDark(Action change)
    {
        GameUtils.BlockInput(true);
        yield return GameMenusManager.Instance.PerformFade(change, duringFade: null, SecondsOfFade, waitTime: 0);
    }

    /// <summary>Shows the selected jewel of the list, with the texts and buttons around it.</summary>
    private IEnumerator LoadListJewel()
    {
        var (data, owner) = (m_JewelList[m_JewelListIndex], m_JewelListOwner);
        m_JewelViewManager.m_Place = PlaceInViewer;
        yield return Load(data, craftPose: owner == null);
        if (GetActiveJewel() is not { } jewel || m_JewelViewManager.GetJewelData() != data) yield break;
        m_ViewerHandler.OnJewelLoaded(jewel, m_JewelViewManager.GetJewelDataDef()!, data, owner, m_JewelListIndex, m_JewelList.Count);
        if (owner != null) jewel.ShowAround();
    }

    /// <summary>The place of the jewel in the viewer, which leaves room for the panels around it.</summary>
    private JewelScenery.Spot PlaceInViewer => m_JewelListOwner == null ? JewelScenery.Dressing : JewelScenery.Visit;
}
