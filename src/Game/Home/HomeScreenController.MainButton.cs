using Starveil.Content;
using Starveil.Events;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Home;

/// <summary>The button under the jewel, which leads to whatever comes next for it.</summary>
public sealed partial class HomeScreenController
{
    private const int FirstLevelOfAutoCraft = 3;

    private bool m_FirstAutoCraftCheck = true;
    private bool m_CouldUpgradeAtLastCheck;

    /// <summary>The buttons of the bottom bar.</summary>
    public IReadOnlyList<MenuNavigationButtonHandler> m_HomebarButtons => MenusScreenManager.Instance?.m_BottomHomeBar.m_Buttons ?? [];

    /// <summary>Whether the set of the active jewel is complete and the player has not looked at it yet.</summary>
    public bool m_ShowChapterFinishedButton { get; set; }

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    /// <summary>Chooses the button by the state of the active jewel.</summary>
    public void SetupButtons()
    {
        SetupHomeMenusButtons();
        m_JewelPlate.UpdateValue();
        m_Room.Light(m_JewelsManager.GetActiveJewelShare());
        var next = m_JewelsManager.GetNextProgressionJewelDef();
        Show(m_JewelsManager.ActiveJewelHasMoreSteps() ? m_BuildButtonHandler
            : next?.m_JewelDef.m_SetId == m_JewelsManager.m_ActiveJewelDef.m_JewelDef.m_SetId ? m_NextJewelButton
            : m_ShowChapterFinishedButton ? m_FinishedChapterButton
            : m_NewChapterButton);
        m_BuildButtonHandler.UpdateValue();
        m_NewChapterButton.IsEnabled = m_NewChapterButton.IsHighlighted = next != null;
        m_NewChapterPulse.Enabled = next != null;
    }

    /// <summary>Refreshes the marks on the buttons of the bottom bar.</summary>
    public void SetupHomeMenusButtons()
    {
        foreach (var button in m_HomebarButtons) button.Setup();
    }

    public void OnActiveJewelChanged() => SetupButtons();

    /// <summary>Replaces the main button with the ranking of an endless loop, until the loop ends.</summary>
    public void EnableEndlessLoopButton(DateTimeOffset endTime)
    {
        Show(m_EndlessRankingButton);
        m_EndlessRankingButtonTimer.Setup(endTime, OnEnd, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);

        void OnEnd()
        {
            SetupButtons();
            MenusScreenManager.Instance.UpdatePlayButtonInfo();
        }
    }

    public static void ShowEndlessLoopRanking() => PopupEndlessLoopHandler.Open();

    /// <summary>Presents the next jewel of the set, or says which level it needs.</summary>
    public void ShowMoveToNextJewelPopup()
    {
        if (GameUtils.GameLogic.CanUnlockNextJewel()) ShowChapter(m_JewelsManager.GetNextProgressionJewelDef()!, MoveToNextJewel);
        else GameUtils.ShowToast(Texts.Fill(JewelTexts.LevelForNextJewel, $"{GameUtils.GameLogic.LevelRequiredForNextJewel()}"));
    }

    public void ShowNewChapterStartedPopup() => ShowChapter(m_JewelsManager.GetNextProgressionJewelDef()!, MoveToNextJewel);

    public void ShowChapterCompletedPopup() => ShowChapter(m_JewelsManager.m_ActiveJewelDef, () =>
    {
        m_ShowChapterFinishedButton = false;
        SetupButtons();
    });

    /// <summary>Opens the bench once whenever the player becomes able to pay for a step.</summary>
    /// <returns>Whether the bench opens.</returns>
    public bool UpdateAndCheckAutoCraft()
    {
        var onlyLook = m_FirstAutoCraftCheck || GameUtils.PlayerData.m_Level < FirstLevelOfAutoCraft;
        if (!onlyLook && m_CouldUpgradeAtLastCheck) return false;
        m_FirstAutoCraftCheck = false;
        m_CouldUpgradeAtLastCheck = m_JewelsManager.ActiveJewelCanBeUpgraded();
        if (onlyLook || !m_CouldUpgradeAtLastCheck) return false;
        OpenCrafting();
        return true;
    }

    /// <summary>Opens the bench, or says how many diamonds are missing. Does nothing if the jewel is finished.</summary>
    public void ShowUpgradePopup()
    {
        if (!m_JewelsManager.ActiveJewelHasMoreSteps()) return;
        if (m_JewelsManager.ActiveJewelCanBeUpgraded())
        {
            OpenCrafting();
            return;
        }
        var missing = m_JewelsManager.GetActiveJewelUpgradeCost() - GameUtils.PlayerData.GetCurrentHardCurrency();
        Open(PopupType.DIAMONDS, popup => popup.GetComponent<PopupNotEnoughDiamonds>()!.SetNotEnoughDiamonds(missing));
    }

    private static void OpenCrafting() => MenusScreenManager.Instance.m_ViewerController.OnCraftButtonClicked(fromGallery: false);

    private void ShowChapter(JewelDataDef jewel, Action onConfirm) =>
        Open(PopupType.CHAPTER, popup => popup.GetComponent<PopupSetProgression>()!.Setup(jewel, onConfirm));

    /// <summary>Opens a popup after a tap. A second tap while it is opening is ignored, not queued.</summary>
    private void Open(PopupType type, Action<PopupHandler> onSetup) =>
        StartRoutine(Popups.LoadOnDemandPopup(type, () => Popups.PushPopup(type, onSetup: onSetup)));

    private void MoveToNextJewel()
    {
        m_JewelsManager.ActiveJewelTryMoveToNext();
        m_CouldUpgradeAtLastCheck = false;
    }

    private void Show(Element button)
    {
        foreach (var other in m_MainButtons.Children) other.Active = other == button;
    }
}
