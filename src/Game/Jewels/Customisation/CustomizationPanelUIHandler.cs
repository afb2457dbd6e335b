using System.Numerics;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Jewels;

/// <summary>
/// The panel below one of the player's jewels, on which they choose its looks and its room. Choices are previewed at once and take effect when they
/// are saved.
/// </summary>
public sealed partial class CustomizationPanelUIHandler : Element
{
    /// <summary>The part with which the lesson explains looks: the stone of the first ring.</summary>
    public const int PART_OF_LESSON = 1;

    // At the bottom right.
    private static readonly Vector2 PlaceOfRoom = new(1, -1);

    private ViewerUIHandler m_Viewer = null!;
    private int m_CurrentPartIdx;
    private List<SkyboxDataDef> m_Rooms = [];

    public enum CustomizationPanelType { UNDEFINED = -1, JEWEL = 0, ROOM = 1 }

    /// <summary>The tab that is open.</summary>
    public CustomizationPanelType m_CustomizationType { get; private set; } = CustomizationPanelType.UNDEFINED;

    /// <summary>The bubble of the room, next to those of the jewel's parts.</summary>
    public CustomizationBubble m_RoomCustomization { get; } = new();

    private IReadOnlyList<Jewel.CustomizationOption> Options => m_Viewer.GetJewel()!.m_CustomizationOptions;
    private JewelData Data => m_Viewer.GetJewelData()!;
    private static JewelViewManager View => MenusScreenManager.Instance.m_ViewerController.m_JewelViewManager;
    private static OrrinDataManager Catalogue => GameUtils.DataManager;

    /// <summary>Opens the panel for the jewel that the viewer shows.</summary>
    public void OpenPanel(ViewerUIHandler viewer)
    {
        (m_Viewer, m_CustomizationType) = (viewer, CustomizationPanelType.UNDEFINED);
        (m_JewelTab.Text, m_RoomTab.Text, m_NoContentContainer.Text) = (LocalizedTexts.Jewelry, LocalizedTexts.Skybox, LocalizedTexts.NotImplemented);
        m_Rooms = ListRooms();
        m_RoomCustomization.Active = true;
        ShowSavedRoom();
        SwitchTab(Options.Any(option => option.m_Customizations.Count > 0) ? CustomizationPanelType.JEWEL : CustomizationPanelType.ROOM, ask: false);
    }

    /// <summary>Shows the looks of one part.</summary>
    public void SetupJewelCustomizationPanel(int partIdx)
    {
        if (IsRoomPage) SwitchTab(CustomizationPanelType.JEWEL, ask: false, partIdx);
        else ShowPart(partIdx);
    }

    public void OnJewelButtonClicked() => SwitchTab(CustomizationPanelType.JEWEL, ask: true);
    public void OnRoomButtonClicked() => SwitchTab(CustomizationPanelType.ROOM, ask: true);

    /// <summary>Closes the panel. The jewel returns to its saved looks.</summary>
    public void OnBackClicked()
    {
        if (m_CustomizationType == CustomizationPanelType.ROOM) ResetRoomPreview();
        else ResetJewelPreview();
        m_RoomCustomization.Active = false;
        m_Viewer.OnCloseCustomization();
    }

    private void SwitchTab(CustomizationPanelType tab, bool ask, int part = 0)
    {
        Log.Info($"Switching to customization tab: {tab}");
        if (tab != m_CustomizationType && !(ask && m_Viewer.HandleUnsavedChanges(onSave: () => OnSaveClicked(Switch), onDiscard: Switch))) Switch();
        // The old tab stays selected while the player is asked about unsaved changes.
        m_Tabs.Select(m_CustomizationType == CustomizationPanelType.ROOM ? m_RoomTab : m_JewelTab);

        void Switch()
        {
            m_CustomizationType = tab;
            m_Tabs.Select(tab == CustomizationPanelType.ROOM ? m_RoomTab : m_JewelTab);
            if (tab == CustomizationPanelType.ROOM)
            {
                ResetJewelPreview();
                ShowRooms();
            }
            else
            {
                m_RoomCustomization.SetupSelected(false);
                ResetRoomPreview();
                ShowPart(part);
            }
        }
    }

    private void ShowPart(int part)
    {
        m_CurrentPartIdx = part;
        ResetJewelPreview();
        SetupBubbles(selected: part);
        BuildChoiceButtons(GetEquippedIndex(part), Options[part].m_Customizations.Count + 1);
        UpdateJewelSaveState(justBought: false);
    }

    private void ShowRooms()
    {
        SetupBubbles(selected: -1);
        m_RoomCustomization.SetupSelected(true);
        BuildChoiceButtons(GetEquippedRoomIndex(), m_Rooms.Count);
        UpdateRoomSaveState();
    }

    /// <summary>Shows a bubble with the current look for each part that has a choice.</summary>
    private void SetupBubbles(int selected)
    {
        foreach (var (i, bubble) in m_Viewer.m_CustomizationBubbles.Index())
        {
            bubble.Active = Options.ElementAtOrDefault(i) is { m_Customizations.Count: > 0 };
            if (bubble.Active) bubble.Setup(i, Options[i], GetCustomization(i, GetEquippedIndex(i)), i == selected);
        }
    }

    /// <summary>The rooms that are offered for this jewel, and any others that the player owns.</summary>
    private List<SkyboxDataDef> ListRooms()
    {
        var rooms = Catalogue.GetVisibleSkyboxCollectionData(Catalogue.GetJewelDataDef(Data.defId)!.m_JewelDef.m_SetId);
        foreach (var own in GameUtils.PlayerData.m_UnlockedVisualElements)
        {
            // A room from another version of the game may be unknown here.
            if (own.m_Type == VisualType.SKYBOX && !rooms.Exists(room => room.m_Id == own.m_Id) && Catalogue.GetSkyboxData(own.m_Id) is { } room)
                rooms.Add(room);
        }
        return rooms;
    }

    private void ResetJewelPreview()
    {
        for (var option = 0; option < Options.Count; option++) m_Viewer.ResetCustomization(option);
        m_Viewer.SetWealthValue(isPlayer: true, m_Viewer.m_CurrentWealthValue, extra: 0, animate: false, isCraft: false);
    }

    private void ResetRoomPreview()
    {
        View.SetJewelEnvironment(JewelViewManager.JewelEnvironment.GALLERY);
        ShowSavedRoom();
    }

    private void ShowSavedRoom()
    {
        if (Catalogue.GetSkyboxData(GetRoomOfJewel()) is { } room) m_RoomCustomization.SetRoomImage(room);
    }
}
