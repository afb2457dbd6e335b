using System.Globalization;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>
/// The interface around a jewel in the viewer: its name and value, looks for the player's own jewels, and likes for those of others.
/// <see cref="JewelSceneManager"/> does the work of the buttons.
/// </summary>
public sealed partial class ViewerUIHandler : Element
{
    public enum ViewerMode { JEWEL = 0, CUSTOMIZATION = 1 }

    private const float SecondsOfInterface = 0.25f;

    private Jewel? m_Jewel;
    private JewelData? m_JewelData;

    /// <summary>Whether the player is choosing looks for the jewel or only viewing it.</summary>
    public ViewerMode m_Status { get; private set; }

    /// <summary>Whether the player is taking a photograph. Everything else is hidden then.</summary>
    public bool InScreenshotMode => m_PhotoMode.Active;

    /// <summary>The value of the jewel that was last shown.</summary>
    public int m_CurrentWealthValue { get; private set; }

    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    private static JewelSceneManager Scene => Menus.m_ViewerController;

    public JewelData? GetJewelData() => m_JewelData;
    public Jewel? GetJewel() => m_Jewel;

    /// <summary>Shows the texts and buttons for another jewel.</summary>
    /// <param name="owner">Null for the player's own jewels, which they may change.</param>
    /// <param name="index">The place of the jewel in the viewer's list, which has <paramref name="count"/> jewels.</param>
    public void OnJewelLoaded(Jewel jewel, JewelDataDef definition, JewelData data, Profile? owner, int index, int count)
    {
        (m_Jewel, m_JewelData, m_Status) = (jewel, data, ViewerMode.JEWEL);
        var isOwn = owner == null;
        SetJewelName(definition, GameUtils.DataManager.GetJewelSetData(definition.m_JewelDef.m_SetId));
        SetWealthValue(isOwn, GameLogicManager.GetJewelCurrentValue(definition.m_JewelDef, data), extra: 0, animate: false, isCraft: false);
        m_CustomizationsMade.Text = FormatCustomizationsMade(definition.m_JewelDef, data);
        m_BackButton.Text = count > 1
            ? string.Create(CultureInfo.CurrentCulture, $"{definition.m_LocalizedName} ({index + 1}/{count})")
            : $"{definition.m_LocalizedName}";
        m_ButtonCertificate.Anchors = isOwn
            ? Anchors.Point(92 / Canvas.WIDTH, 220 / Canvas.HEIGHT)
            : Anchors.Point(988 / Canvas.WIDTH, 92 / Canvas.HEIGHT);
        m_ButtonOptions.Active = m_ContainerPlayer.Active = m_CustomizationsMade.Active = isOwn;
        m_ContainerChangeJewelButtons.Active = !isOwn && count > 1;
        m_ContainerCustomization.Active = false;
        ShowFriendUI(owner);
        RefreshCollectibleButtons();
        if (isOwn) ShowCustomizationButtons();
    }

    /// <summary>How many of all looks are unlocked, such as 3/12.</summary>
    public static string SetupCustomizationsMade(JewelDef definition, JewelData data) =>
        $"{data.GetAmountOfCustomizationsUnlocked()}/{definition.m_CustomizationOptionDefs.Sum(option => option.m_Customizations.Length)}";

    /// <summary>How many looks are unlocked, after the icon for looks.</summary>
    public static string FormatCustomizationsMade(JewelDef definition, JewelData data) =>
        $"<sprite tint=1 name=font_icon_customization> {SetupCustomizationsMade(definition, data)}";

    public void SetJewelName(JewelDataDef jewel, JewelSetDataDef? set)
    {
        m_JewelNameLabel.Text = $"{jewel.m_LocalizedName}";
        m_SetNameLabel.Text = $"{set?.m_LocalizedName}";
        m_RarityTagHandler.SetUp(jewel.m_JewelDef.m_Rarity);
    }

    /// <summary>Shows what the jewel is worth.</summary>
    /// <param name="extra">The value that a previewed look would add.</param>
    public void SetWealthValue(bool isPlayer, int value, int extra, bool animate, bool isCraft)
    {
        m_CurrentWealthValue = value;
        m_PlayerWealth.Show(!isCraft);
        m_PlayerWealth.SetText(value, animate);
        m_PlayerWealth.ShowExtraWealth(isPlayer && extra > 0, extra);
    }

    /// <summary>Opens or closes the menu behind the three dots. It does not open during a lesson.</summary>
    public void ShowOptions(bool show)
    {
        if (!show) m_OptionsPanel.HideButtons();
        else if (!PersistentManagers.Instance.m_TutorialManager.InProgress) m_OptionsPanel.Toggle();
    }

    /// <summary>Lets the player choose another of their jewels.</summary>
    public void OnChooseJewelClicked()
    {
        m_PanelChooseJewel.Setup(JewelTexts.YourJewels.ToUpperInvariant(), JewelTexts.YourJewelsDescription, Scene.m_JewelList,
            index => Scene.JumpToIndexJewel(index));
        m_PanelChooseJewel.Show(true);
    }

    /// <summary>Opens the photo mode and hides everything else but the jewel.</summary>
    public void EnterScreenshotMode(Action onShutter, Action onShare, Action onPrintClosed, Action onClosed)
    {
        SetInterfaceShown(false);
        m_PhotoMode.Open(onShutter, onShare, onPrintClosed, onClosed);
    }

    public void ExitScreenshotMode()
    {
        m_PhotoMode.Active = false;
        SetInterfaceShown(true);
    }

    /// <summary>Shows or hides everything around the jewel.</summary>
    public void SetInterfaceShown(bool show)
    {
        m_ViewerCanvasGroup.Interactable = m_ViewerCanvasGroup.BlocksTouches = show;
        m_ViewerCanvasGroup.FadeTo(show ? 1 : 0, SecondsOfInterface).Play();
    }

    /// <summary>Closes everything together with the viewer, even a question or the camera: the jewel may have left the player meanwhile.</summary>
    public void OnClose()
    {
        m_Status = ViewerMode.JEWEL;
        ExitScreenshotMode();
        m_ViewerCanvasGroup.KillTweens(complete: true);
        m_OptionsPanel.Active = m_PanelChooseJewel.Active = m_ContainerCustomizationUnsavedChanges.Active = Active = false;
    }
}
