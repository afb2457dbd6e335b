using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Saves the choice that was only a preview. If the jewel also exists outside the game, the server has to accept the choice first.</summary>
public sealed partial class CustomizationPanelUIHandler
{
    /// <summary>Why the choice cannot be saved; empty if it can.</summary>
    private string m_RefusalText = "";

    /// <summary>What saving would do with the selected look or room. BUY, FREE and SELECT mean that there is an unsaved change.</summary>
    public enum SaveButtonState { PURCHASED = 0, LOCKED = 1, BUY = 2, FREE = 3, SELECT = 4, SAVED = 5 }

    public SaveButtonState m_ButtonSaveCustomizationState { get; set; }

    /// <summary>What the save button says now.</summary>
    public string SaveButtonText => m_SaveButton.Text;

    private Jewel.Customization SelectedLook => GetCustomization(m_CurrentPartIdx, m_SelectedChoiceIdx);

    /// <param name="onSaved">Called after the choice has been saved.</param>
    public void OnSaveClicked(Action? onSaved = null)
    {
        if (m_RefusalText.Length > 0) GameUtils.ShowToast(m_RefusalText);
        else if (!IsRoomPage && !IsLookUnlocked(m_SelectedChoiceIdx) && FindShortage(SelectedLook) != null)
            ShopPopupHandler.Open(PopupManager.PopupType.SHOP_CUSTOMIZATION_CURRENCY, "shop_fromCustomizations",
                LocalizedTexts.NotEnoughCustomizationCurrency);
        else
            // Runs on the managers, because the server's answer counts even if the panel has been closed.
            PersistentManagers.Instance.StartRoutine(SaveRoutine(onSaved));
    }

    /// <summary>Celebrates the look that was just paid for.</summary>
    public void OnCustomizationBought() => (IsRoomPage ? m_RoomCustomization : m_Viewer.m_CustomizationBubbles[m_CurrentPartIdx]).OnBoughtAnimation();

    private void UpdateJewelSaveState(bool justBought)
    {
        var (look, isUnlocked) = (SelectedLook, IsLookUnlocked(m_SelectedChoiceIdx));
        var price = Texts.Fill(LocalizedTexts.BuyCustomization, TextFormatter.FormatCustomizationCurrency(look.m_Cost, withIcon: true));
        if (justBought) SetSaveState(SaveButtonState.PURCHASED, LocalizedTexts.Purchased, LocalizedTexts.NoChanges);
        else if (isUnlocked) SetUnlockedState(m_SelectedChoiceIdx == GetEquippedIndex(m_CurrentPartIdx), LocalizedTexts.Select);
        else if (FindObstacle(look) is { } obstacle) SetSaveState(SaveButtonState.LOCKED, LocalizedTexts.Locked, obstacle);
        // A look that the player cannot pay for does not count as an unsaved change.
        else if (FindShortage(look) != null) SetSaveState(SaveButtonState.PURCHASED, price);
        else if (look.m_Cost < 1) SetSaveState(SaveButtonState.FREE, LocalizedTexts.Free);
        else SetSaveState(SaveButtonState.BUY, price);
        m_Viewer.SetWealthValue(isPlayer: true, m_Viewer.m_CurrentWealthValue, extra: isUnlocked ? 0 : look.m_Value, animate: false, isCraft: false);
    }

    private void UpdateRoomSaveState()
    {
        var room = m_Rooms.ElementAtOrDefault(m_SelectedChoiceIdx);
        if (room != null && FindObstacle(room) is { } obstacle) SetSaveState(SaveButtonState.LOCKED, LocalizedTexts.Locked, obstacle);
        else SetUnlockedState(room == null || room.m_Id == GetRoomOfJewel(), LocalizedTexts.Save);
    }

    private void SetUnlockedState(bool isWorn, string select)
    {
        if (isWorn) SetSaveState(SaveButtonState.SAVED, LocalizedTexts.Saved, LocalizedTexts.NoChanges);
        else SetSaveState(SaveButtonState.SELECT, select);
    }

    private void SetSaveState(SaveButtonState state, string text, string refusal = "")
    {
        (m_ButtonSaveCustomizationState, m_SaveButton.Text, m_RefusalText) = (state, text, refusal);
        m_SaveButton.State = refusal.Length == 0 ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
    }

    private IEnumerator SaveRoutine(Action? onSaved)
    {
        Log.Info("Saving customization");
        var jewel = Data;
        int? room = IsRoomPage ? m_Rooms[m_SelectedChoiceIdx].m_Id : null;
        Dictionary<int, int?> looks = new() { [m_CurrentPartIdx] = m_SelectedChoiceIdx == 0 ? null : m_SelectedChoiceIdx - 1 };
        if (jewel.IsCollectible())
        {
            var isAccepted = false;
            yield return AskServer(jewel.GetAssetId(), room == null ? looks : null, room ?? -1, () => isAccepted = true);
            if (!isAccepted) yield break;
        }

        // The viewer may show another jewel by now.
        var isStillShown = Data == jewel;
        var (isSaved, isWorthMore) = !isStillShown ? default
            : room is { } id ? (m_Viewer.SaveRoomCustomization(id), false)
            : m_Viewer.SaveCustomization(looks);
        if (!isSaved && jewel.IsCollectible())
        {
            // The server has accepted what the rules refuse. The server is right, so everything is loaded again.
            PersistentManagers.Instance.Reload();
            yield break;
        }
        if (!isSaved && room == null) ResetJewelPreview();
        else if (!isSaved) ResetRoomPreview();
        else if (room == null) UpdateJewelSaveState(justBought: isWorthMore);
        else UpdateRoomSaveState();
        UpdateButtons();
        if (isSaved) onSaved?.Invoke();
    }

    /// <summary>Asks the server to accept the choice. Until it answers, only the viewer is blocked.</summary>
    private IEnumerator AskServer(AssetId jewel, Dictionary<int, int?>? looks, int room, Action onAccepted)
    {
        m_Viewer.Interactable = false;
        m_SaveButton.State = ButtonState.BUSY;
        try
        {
            yield return PlayerApi.CustomizeJewel(jewel, looks, room, (code, _, message) =>
            {
                if (code == ResponseCode.SUCCESS)
                {
                    onAccepted();
                    return;
                }
                Log.Error(message, withStackTrace: true);
                GameUtils.ShowToast(LocalizedTexts.FailSaveChanges);
            });
        }
        finally
        {
            m_Viewer.Interactable = true;
            m_SaveButton.State = ButtonState.ENABLED;
        }
    }
}
