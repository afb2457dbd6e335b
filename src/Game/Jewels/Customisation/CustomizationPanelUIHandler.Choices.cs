/*
 * Fills the panel's row of choices, either with the looks of the current part or with rooms,
 * depending on m_CustomizationType. BuildChoiceButtons adds the buttons in sorted order but stores
 * them by choice index, so texts, handlers and the save state can share m_SelectedChoiceIdx. A tap
 * on an available choice updates the texts, moves the selection, previews the choice and then
 * works out the save state, but saves nothing. A tap on a locked choice goes to ShowErrorMessage
 * instead and leaves the selection alone.
 */
using System.Numerics;
using Starveil.Content;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;
using ButtonState = Starveil.Jewels.CustomizationMaterialButton.MaterialButtonState;
using Requirement = Starveil.Rules.JewelDef.CustomizationDef;
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Jewels;

/// <summary>
/// The choices: the looks of a part, or the rooms. Here, look 0 is the part's default and the others count from 1, while the player's document counts
/// the others from 0.
/// </summary>
public sealed partial class CustomizationPanelUIHandler
{
    /// <summary>
    /// Opens a colour tag that WithObstacle has to close.
    /// </summary>
    private const string Red = "<color=#AE1D20>";

    /// <summary>The buttons by the index of their choice, which is not their order in the list.</summary>
    private CustomizationMaterialButton[] m_ChoiceButtons = [];

    /// <summary>The index of the selected choice; -1 if the jewel is in a room that is not offered.</summary>
    private int m_SelectedChoiceIdx;

    private bool IsRoomPage => m_CustomizationType == CustomizationPanelType.ROOM;

    /// <summary>
    /// Accepts 0 up to and including the number of m_Customizations: index 3 reads
    /// m_Customizations[2]. An index of -1, which is possible for rooms, must not get here.
    /// </summary>
    private Jewel.Customization GetCustomization(int part, int index) =>
        index == 0 ? Options[part].m_DefaultCustomization : Options[part].m_Customizations[index - 1];

    /// <summary>
    /// Adding 1 to null stays null, so a part without a stored look gives 0, its default, while a
    /// stored 2 gives 3.
    /// </summary>
    private int GetEquippedIndex(int part) => Data.GetJewelCustomizationData(part).equippedIdx + 1 ?? 0;

    /// <summary>
    /// The room chosen for this jewel wins over the room of its set; -1 means that there is
    /// neither.
    /// </summary>
    private int GetRoomOfJewel() =>
        Data.skyboxId ?? Catalogue.GetJewelSetData(Catalogue.GetJewelDataDef(Data.defId)!.m_JewelDef.m_SetId)?.m_SkyboxDataDef?.m_Id ?? -1;

    /// <summary>
    /// Gives -1 if the jewel's room is not in m_Rooms. No button has that index, so none is shown
    /// as equipped.
    /// </summary>
    private int GetEquippedRoomIndex() => m_Rooms.FindIndex(room => room.m_Id == GetRoomOfJewel());

    private static bool IsRoomUnlocked(SkyboxDataDef room) => GameUtils.GameLogic.IsVisualElementUnlocked(VisualType.SKYBOX, room.m_Id);

    private static int GetWealthOf(SkyboxDataDef room) => Catalogue.GetRequiredWealth(Global.ITEM_TYPE.SKYBOX, room.m_Id);
    private static int GetLikesOf(SkyboxDataDef room) => Catalogue.GetRequiredSocialPoints(Global.ITEM_TYPE.SKYBOX, room.m_Id);

    /// <summary>
    /// The page, the current part and m_Rooms must be up to date before this call, because sorting
    /// and button setup read them.
    /// </summary>
    private void BuildChoiceButtons(int selected, int count)
    {
        m_Content.DestroyChildren();
        m_ChoiceButtons = new CustomizationMaterialButton[count];
        // Each sort yields every index below count once, so no slot stays empty. With the order 0,
        // 2, 1, the second button in the row is stored in slot 2.
        foreach (var index in IsRoomPage ? SortRooms(count) : SortLooks(count))
            m_ChoiceButtons[index] = m_Content.Add(new CustomizationMaterialButton());
        // Has to be set before UpdateButtons, which highlights the button at this index.
        m_SelectedChoiceIdx = selected;
        // Choice 1 is the first look after the default, and it exists only if count is at least 2.
        if (!IsRoomPage && m_CurrentPartIdx == PART_OF_LESSON && count > 1)
            m_ChoiceButtons[1].AddComponent(new TutorialHighlightHandler(HighlightedElement.CUSTOMIZATION_CHOICE));
        UpdateButtons();
        (m_ContentContainer.Active, m_NoContentContainer.Active) = (count > 0, count == 0);
        m_Scroll.Offset = Vector2.Zero;
        if (IsRoomPage) ShowRoomTexts(selected);
        else ShowChoiceTexts(selected);
    }

    /// <summary>The default look first, then what the player owns, then what they can get soonest.</summary>
    private IEnumerable<int> SortLooks(int count) =>
        from index in Enumerable.Range(0, count)
        let look = GetCustomization(m_CurrentPartIdx, index)
        let isNear = Requirement.MeetRequirementValue(GameUtils.PlayerData, look.m_UnlockValue)
        orderby index > 0, !IsLookUnlocked(index), !isNear,
            isNear ? look.m_Cost : look.m_UnlockValue, isNear ? look.m_UnlockValue : look.m_Cost, index
        select index;

    /// <summary>
    /// False sorts before true, so room 0 leads, then come unlocked rooms, then locked ones. Likes
    /// are compared before wealth: a room that needs 0 likes and 500 wealth precedes one that needs
    /// 10 likes and no wealth.
    /// </summary>
    private IEnumerable<int> SortRooms(int count) =>
        from index in Enumerable.Range(0, count)
        let room = m_Rooms[index]
        orderby index > 0, !IsRoomUnlocked(room), GetLikesOf(room), GetWealthOf(room), index
        select index;

    /// <summary>
    /// Converts to the numbering of the player's document: 0 becomes null and 3 becomes 2.
    /// </summary>
    private bool IsLookUnlocked(int index) => Data.IsCustomizationUnlocked(m_CurrentPartIdx, index == 0 ? null : index - 1);

    /// <summary>Updates the state of all buttons.</summary>
    private void UpdateButtons()
    {
        for (var index = 0; index < m_ChoiceButtons.Length; index++)
        {
            if (IsRoomPage) SetSkyboxButton(index);
            else SetJewelButton(index);
        }
        // Setup has just removed the highlight from every button, so it is put back here. For -1
        // the lookup gives null and nothing is marked.
        m_ChoiceButtons.ElementAtOrDefault(m_SelectedChoiceIdx)?.Highlight(true, animate: false);
    }

    private void SetJewelButton(int index)
    {
        var (kind, look) = (Options[m_CurrentPartIdx].m_Type, GetCustomization(m_CurrentPartIdx, index));
        // The first match wins. The price plays no part here: a look that is too expensive is
        // still UNLOCKABLE and can be previewed, and the cost is dealt with on saving.
        var state = index == GetEquippedIndex(m_CurrentPartIdx) ? ButtonState.EQUIPPED
            : IsLookUnlocked(index) ? ButtonState.UNLOCKED
            : FindObstacle(look) == null ? ButtonState.UNLOCKABLE : ButtonState.LOCKED;
        m_ChoiceButtons[index].Setup(index, JewelMaterialData.GetCustomizationName(kind, look),
            image => JewelMaterialData.GetCustomizationSprite(kind, look)?.ShowIn(image), state,
            OnJewelCustomizationButtonClicked, ShowCustomizationErrorMessage, JewelMaterialData.IsDiamond(kind, look));
    }

    private void SetSkyboxButton(int index)
    {
        var room = m_Rooms[index];
        // Rooms have no UNLOCKABLE state, since this panel offers no way to pay for one.
        var state = index == GetEquippedRoomIndex() ? ButtonState.EQUIPPED : IsRoomUnlocked(room) ? ButtonState.UNLOCKED : ButtonState.LOCKED;
        // The margin is -0.16 * 168, about -27, so the picture extends beyond the clipped area of
        // the button and loses its own frame.
        m_ChoiceButtons[index].Setup(index, $"{room.m_NameTID}",
            image => (image.Picture, image.Margin) = (room.m_Sprite, -CustomizationBubble.FRAME_OF_ROOM * CustomizationMaterialButton.SIZE),
            state, OnRoomCustomizationButtonClicked, ShowRoomErrorMessage);
    }

    /// <summary>Previews a look on the jewel.</summary>
    private void OnJewelCustomizationButtonClicked(int index)
    {
        ShowChoiceTexts(index);
        // Must come before UpdateJewelSaveState, which reads the look at m_SelectedChoiceIdx.
        ChangeSelection(index);
        m_Viewer.m_CustomizationBubbles[m_CurrentPartIdx]
            .Setup(m_CurrentPartIdx, Options[m_CurrentPartIdx], GetCustomization(m_CurrentPartIdx, index), selected: true);
        m_Viewer.ShowCustomization(m_CurrentPartIdx, index == 0 ? null : index - 1);
        UpdateJewelSaveState(justBought: false);
    }

    /// <summary>
    /// Follows the same order as for looks, but the view is given the room's id, not its index.
    /// </summary>
    private void OnRoomCustomizationButtonClicked(int index)
    {
        ShowRoomTexts(index);
        ChangeSelection(index);
        View.SetSkybox(m_Rooms[index].m_Id);
        m_RoomCustomization.SetRoomImage(m_Rooms[index]);
        UpdateRoomSaveState();
    }

    private void ChangeSelection(int index)
    {
        // The old button is unmarked first. If the same choice is tapped again, the reverse order
        // would leave it without a highlight.
        m_ChoiceButtons.ElementAtOrDefault(m_SelectedChoiceIdx)?.Highlight(false, animate: true);
        m_ChoiceButtons[index].Highlight(true, animate: true);
        m_SelectedChoiceIdx = index;
    }

    private void ShowCustomizationErrorMessage(int index)
    {
        var look = GetCustomization(m_CurrentPartIdx, index);
        ShowErrorMessage(JewelMaterialData.GetCustomizationName(Options[m_CurrentPartIdx].m_Type, look), FindObstacle(look));
    }

    private void ShowRoomErrorMessage(int index) => ShowErrorMessage($"{m_Rooms[index].m_NameTID}", FindObstacle(m_Rooms[index]));

    private static void ShowErrorMessage(string name, string? obstacle)
    {
        // A locked room that asks for neither wealth nor likes has no obstacle text, so no message
        // appears.
        if (obstacle != null) GameUtils.ShowToast(WithObstacle(name, obstacle));
    }

    private void ShowChoiceTexts(int index)
    {
        var (option, look) = (Options[m_CurrentPartIdx], GetCustomization(m_CurrentPartIdx, index));
        // Ownership is checked first because FindObstacle looks only at requirements, not at what
        // is owned. An obstacle hides the price: a look that needs more wealth and also costs too
        // much mentions only the wealth.
        var missing = IsLookUnlocked(index) ? null : FindObstacle(look) ?? FindShortage(look);
        m_TitleText.Text = $"{option.m_Name}";
        m_SubtitleText.Text = WithObstacle(JewelMaterialData.GetCustomizationName(option.m_Type, look), missing);
    }

    private void ShowRoomTexts(int index)
    {
        m_TitleText.Text = LocalizedTexts.Skybox;
        // The jewel may be in a room that is no longer offered.
        var room = m_Rooms.ElementAtOrDefault(index) ?? Catalogue.GetSkyboxData(GetRoomOfJewel());
        // The text stays empty if the jewel has no known room at all.
        m_SubtitleText.Text = room == null ? "" : WithObstacle($"{room.m_NameTID}", FindObstacle(room));
    }

    private static string WithObstacle(string name, string? obstacle) => obstacle == null ? name : $"{name} {Red}({obstacle})</color>";

    /// <summary>Says what the player has to reach to unlock a look; null if it is not locked.</summary>
    private string? FindObstacle(Jewel.Customization look) =>
        !Requirement.MeetRequirementValue(GameUtils.PlayerData, look.m_UnlockValue)
            ? Texts.Fill(LocalizedTexts.RequiresWealth, TextFormatter.FormatWealth(look.m_UnlockValue, withIcon: true))
            : !Requirement.MeetCustomizationsRequirement(Data, look.m_UnlocksNeeded)
                ? Texts.Fill(LocalizedTexts.RequiresCustomizations, TextFormatter.FormatNumber(look.m_UnlocksNeeded))
                : null;

    /// <summary>Says the price of a look if the player cannot pay it; otherwise null.</summary>
    private static string? FindShortage(Jewel.Customization look) => look.m_Cost <= GameUtils.PlayerData.GetCurrentCustomizationCurrency()
        ? null : Texts.Fill(LocalizedTexts.Requires, TextFormatter.FormatCustomizationCurrency(look.m_Cost, withIcon: true));

    /// <summary>
    /// Wealth comes first, so a room that requires both wealth and likes names only the wealth.
    /// </summary>
    private static string? FindObstacle(SkyboxDataDef room) => IsRoomUnlocked(room) ? null
        : GetWealthOf(room) > 0 ? Texts.Fill(LocalizedTexts.Requires, TextFormatter.FormatWealth(GetWealthOf(room), withIcon: true))
        : GetLikesOf(room) > 0 ? Texts.Fill(LocalizedTexts.Requires, TextFormatter.FormatLikes(GetLikesOf(room)))
        : null;
}
