using System.Numerics;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialConfigMenus;
using SaveButtonState = Starveil.Jewels.CustomizationPanelUIHandler.SaveButtonState;

namespace Starveil.Jewels;

/// <summary>Previews looks and saves them. The panel decides what is available; the rules have the last word.</summary>
public sealed partial class ViewerUIHandler
{
    /// <summary>Opens the panel for the jewel, if the player has unlocked looks.</summary>
    private void ShowCustomizationButtons()
    {
        if (GameUtils.PlayerData.m_Level < SetsController.UNLOCK_LEVEL)
        {
            GameUtils.ShowToast(Texts.Fill(LocalizedTexts.CustomizationLocked, SetsController.UNLOCK_LEVEL));
            return;
        }
        m_Status = ViewerMode.CUSTOMIZATION;
        m_ContainerCustomization.Active = true;
        PlaceBubbles();
        m_CustomizationPanel.OpenPanel(this);
        m_Jewel!.SetRotatorOnCustomizationOpen();
    }

    private void PlaceBubbles()
    {
        var options = m_Jewel!.m_CustomizationOptions;
        var area = BubbleArea with { Bottom = BubbleArea.Top + BubblePlaces.HeightFor(options.Count, BubbleArea.Height) };
        m_BubbleContainer.Margin = MarginOf(area);
        var scenery = Scene.m_JewelViewManager.m_Scenery;
        var places = BubblePlaces.Find(options.Count, area.Height, (option, place) =>
        {
            var label = new Vector2(area.MidX + place.X * area.Width / 2, area.MidY - place.Y * area.Height / 2);
            return scenery.Find(part => m_Jewel.IsOfOption(part, option), label) is { } spot ? Vector2.Distance(label, spot) : 0;
        });
        foreach (var (option, place) in options.Zip(places)) option.m_BubblePosition = place;
    }

    /// <summary>Previews one of an option's looks, or the default one.</summary>
    public void ShowCustomization(int option, int? choice) => m_Jewel?.SetJewelCustomization(option, choice);

    /// <summary>Returns an option to its saved look.</summary>
    public void ResetCustomization(int option) => m_Jewel?.SetJewelCustomization(option, m_JewelData!.GetJewelCustomizationData(option).equippedIdx);

    /// <summary>Saves looks, and pays for those that the player does not own yet.</summary>
    /// <param name="choices">The look for each option; null for the default one.</param>
    public (bool IsSaved, bool IsWorthMore) SaveCustomization(Dictionary<int, int?> choices)
    {
        if (!GameUtils.GameLogic.JewelTryEquipCustomization(m_JewelData!.GetAssetId(), choices,
            out var definition, out var data, out _, out var cost, out var before, out var now))
        {
            Log.Error("Failed to equip customization");
            SetWealthValue(isPlayer: true, m_CurrentWealthValue, extra: 0, animate: false, isCraft: false);
            GameUtils.ShowToast(LocalizedTexts.FailSaveChanges);
            return (false, false);
        }
        m_CustomizationsMade.Text = FormatCustomizationsMade(definition, data);
        SetWealthValue(isPlayer: true, now, extra: 0, animate: now != before, isCraft: false);
        GameUtils.TryLaunchMenusTutorial(TutorialTrigger.CUSTOMIZATION_BOUGHT, markDone: true);
        if (now == before) return (true, false);
        if (cost > 0) PersistentManagers.Instance.StartRoutine(m_CustomizationTracker.IncreaseAmountAnimated(-cost));
        m_CustomizationPanel.OnCustomizationBought();
        Menus.m_FullscreenWealthAnimHandler.Play(now - before);
        return (true, true);
    }

    /// <summary>Saves the room of the jewel.</summary>
    public bool SaveRoomCustomization(int room)
    {
        if (m_JewelData!.skyboxId == room || GameUtils.GameLogic.JewelTryEquipRoomCustomization(m_JewelData.GetAssetId(), room, out _, out _))
            return true;
        Log.Error("Failed to equip room customization");
        GameUtils.ShowToast(LocalizedTexts.FailSaveChanges);
        return false;
    }

    /// <summary>Asks the player whether to save what is only a preview. Returns false if there are no unsaved changes.</summary>
    public bool HandleUnsavedChanges(Action onSave, Action onDiscard)
    {
        var panel = m_CustomizationPanel;
        (string Title, string Subtitle, string Save) words;
        switch (panel.m_ButtonSaveCustomizationState)
        {
            case SaveButtonState.SELECT:
                words = (LocalizedTexts.UnsavedChangesSelectTitle, LocalizedTexts.UnsavedChangesSelectSubtitle, panel.SaveButtonText);
                break;
            case SaveButtonState.FREE:
                words = (LocalizedTexts.UnsavedChangesFreeTitle, LocalizedTexts.UnsavedChangesFreeSubtitle, LocalizedTexts.Unlock);
                break;
            case SaveButtonState.BUY:
                words = (LocalizedTexts.UnsavedChangesBuyTitle, LocalizedTexts.UnsavedChangesBuySubtitle, panel.SaveButtonText);
                break;
            default:
                return false;
        }
        m_ContainerCustomizationUnsavedChanges.Ask(words.Title, words.Subtitle, words.Save, onSave, onDiscard);
        return true;
    }

    /// <summary>Shows the looks of the part whose bubble was tapped.</summary>
    public void OnCustomizationBubbleClicked(int option)
    {
        if (!HandleUnsavedChanges(onSave: () => m_CustomizationPanel.OnSaveClicked(Turn), onDiscard: Turn)) Turn();

        void Turn() => m_CustomizationPanel.SetupJewelCustomizationPanel(option);
    }

    /// <summary>Returns to the plain view of the jewel after the panel has closed.</summary>
    public void OnCloseCustomization()
    {
        m_ContainerCustomization.Active = false;
        foreach (var bubble in m_CustomizationBubbles) bubble.Active = false;
        m_CustomizationPanel.m_ButtonSaveCustomizationState = SaveButtonState.SAVED;
        m_Status = ViewerMode.JEWEL;
    }
}
