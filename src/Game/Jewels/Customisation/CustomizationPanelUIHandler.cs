using Starveil.Menus;

namespace Starveil.Jewels;

/// <summary>The paper below a jewel of the player's, on which looks and rooms are chosen.</summary>
public sealed class CustomizationPanelUIHandler : Element
{
    public enum CustomizationPanelType { UNDEFINED = -1, JEWEL = 0, ROOM = 1 }

    /// <summary>What saving the selected look or room would mean.</summary>
    public enum SaveButtonState { PURCHASED = 0, LOCKED = 1, BUY = 2, FREE = 3, SELECT = 4, SAVED = 5 }

    /// <summary>The page that is open.</summary>
    public CustomizationPanelType m_CustomizationType { get; private set; } = CustomizationPanelType.UNDEFINED;

    public SaveButtonState m_ButtonSaveCustomizationState { get; set; }

    /// <summary>What the save button says now.</summary>
    public string SaveButtonText => "";

    /// <summary>Stands among the bubbles of the jewel's parts.</summary>
    public CustomizationBubble m_RoomCustomization { get; } = new();

    /// <summary>Begins with the jewel that the viewer shows.</summary>
    public void OpenPanel(ViewerUIHandler viewer) { }

    /// <summary>Shows the looks of one part.</summary>
    /// <param name="ask">The player is asked first when something would be lost.</param>
    public void SetupJewelCustomizationPanel(int partIdx, bool ask) { }

    public void OnJewelButtonClicked() { }
    public void OnRoomButtonClicked() { }
    public void OnSaveClicked() { }

    /// <summary>Drops a room that was only tried.</summary>
    public void DiscardRoomPendingChanges() { }

    /// <summary>Leaves customisation: the jewel wears what is saved.</summary>
    public void OnBackClicked() => MenusScreenManager.Instance.m_ViewerController.m_ViewerHandler.OnCloseCustomization();

    /// <summary>The look that was just paid for is celebrated.</summary>
    public void OnCustomizationBought() { }
}
