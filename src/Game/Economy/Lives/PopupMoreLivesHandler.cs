using Starveil.App;
using Starveil.Menus;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Economy;

/// <summary>The popup for a player without lives. They can take lives from their team, buy a refill, or wait.</summary>
[Popup(PopupType.MORE_LIVES, PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupMoreLivesHandler : CustomPopupBehaviour
{
    private const string Source = "shop_fromLivesRefill";

    private PurchaseDef? m_LivesPurchase;

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;
    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>Whether the popup belongs to a level that has just ended, whose board is still behind it.</summary>
    private static bool IsInLevel => GameMenusManager.Instance is { IsInGameplay: true };

    protected internal override void Setup()
    {
        m_LivesPurchase = Rules.GetPurchaseDef("Lives");
        var stored = GameUtils.PlayerData.m_StoredTries.Count;
        m_ButtonFreeLives.Active = !IsInLevel || stored > 0;
        m_FreeLivesExclamation.Active = stored > 0;
        m_ButtonPaidLives.Active = m_LivesPurchase != null && (IsInLevel || GameUtils.PlayerData.GetCurrentTries() < 1);
        m_VisorLives.Active = !IsInLevel;
        m_VisorGold.Active = IsInLevel;
        // After a level, the only way to continue is through the popup of the lost level.
        m_PopupHandler.m_BackgroundClosesPopup = !IsInLevel;
        ShowTexts(stored);
        m_ShopBattlepassHandler.Offer($"{Source}BP", m_Paper);
        Rules.OnMovesAdded -= LeaveAfterPurchase;
        Rules.OnMovesAdded += LeaveAfterPurchase;
    }

    /// <summary>Unsubscribes however the popup was closed.</summary>
    protected override void OnDisabled()
    {
        // The rules may already be gone when the game closes.
        if (Rules is { } rules) rules.OnMovesAdded -= LeaveAfterPurchase;
    }

    private void OnRefillClicked()
    {
        if (!Rules.PurchaseInGameItem(m_LivesPurchase!.m_Id, save: true, trackAsEvent: true))
        {
            ShopPopupHandler.Open(PopupType.SHOP, Source, LocalizedTexts.NotEnoughCoins);
            return;
        }
        GameUtils.ShowToast(LocalizedTexts.LivesRefilled);
        if (IsInLevel) ClosePopup();
        else Popups.PopAndPushPopup(PopupType.LEVEL_PLAY);
    }

    /// <summary>
    /// Closes the popup after the purchase of a season pass, which includes moves and unlimited lives. Waits until everything in front of this popup
    /// has closed.
    /// </summary>
    private void LeaveAfterPurchase()
    {
        Rules.OnMovesAdded -= LeaveAfterPurchase;
        StartRoutine(Leave());

        IEnumerator Leave()
        {
            yield return Wait.Until(() => Popups.GetCurrentPopup() == m_PopupHandler && !Popups.m_IsInTransition);
            ClosePopup();
        }
    }

    private void ClosePopup()
    {
        if (IsInLevel) PersistentManagers.Instance.StartRoutine(Popups.PopAllAndPush(PopupType.LEVEL_FAILED));
        else Popups.PopPopup();
    }
}
