using System.Numerics;
using Starveil.Events;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>Offers the premium side of the running season, in the season's colours.</summary>
public sealed partial class ShopBattlepassHandler : Element
{
    private BattlePassEvent? m_BattlePass;
    private string m_EventId = "", m_SourceTag = "";
    private bool m_DestroyWhenUnavailable = true;
    private bool m_OpenActivationPopup;

    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>Offers the running season inside another popup, unless the player has already bought it.</summary>
    /// <param name="paper">The paper of the popup. It moves down to make room for the coin counter.</param>
    public void Offer(string source, PopupPaper paper)
    {
        var season = PersistentManagers.Instance.m_EventManager.GetActiveEventOfType(EVENT_TYPE.BATTLEPASS);
        Active = season != null;
        if (season != null && Initialize(source, position: -1, season, destroyWhenUnavailable: false, openActivationPopup: true)) Active = false;
        paper.Position = new Vector2(0, Active ? 60 : 0);
    }

    /// <summary>Shows the season, or nothing if the player cannot buy it.</summary>
    /// <param name="position">The position among the cards that appear one after another; negative to appear at once.</param>
    /// <param name="destroyWhenUnavailable">
    /// Whether to destroy the element if there is nothing to buy, instead of hiding it until the next time.
    /// </param>
    /// <param name="openActivationPopup">Whether the button opens a popup with the details of the pass, instead of buying it.</param>
    /// <returns>True if the player has already bought the pass.</returns>
    public bool Initialize(string source, int position, EventsApi.Event serverEvent, bool destroyWhenUnavailable, bool openActivationPopup)
    {
        m_DestroyWhenUnavailable = destroyWhenUnavailable;
        var now = GameClock.UtcNow;
        if (!serverEvent.available || GameUtils.PlayerData.m_Level < serverEvent.requiredLevel
            || serverEvent.startDate > now || serverEvent.endDate < now)
            return Refuse("Battlepass offer isn't accessible by player");
        (m_EventId, m_SourceTag, m_OpenActivationPopup) = (serverEvent.id, source, openActivationPopup);
        m_BattlePass = GameUtils.PlayerData.m_SubscribedBattlepass.GetValueOrDefault(serverEvent.id);
        if (m_BattlePass == null) return Refuse("Battlepass event logic is null");
        if (Rules.GetPurchaseDef(m_BattlePass.GetPurchaseDefId()) is not { } premium) return Refuse("Battlepass purchase def is null");
        var isPremium = m_BattlePass.m_State.m_IsPremium;
        if (!isPremium && !PurchaseManager.MaySell(premium.m_Id)) return Refuse("Battlepass isn't for sale");

        ShowSeason(GameUtils.DataManager.GetEventDataDef(m_BattlePass.m_Def?.m_TemplateId));
        m_TimerHandler.Setup(serverEvent.endDate, HideOrDestroy, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        if (isPremium) m_ContainerBuy.ShowBought();
        else m_ContainerBuy.ShowPrice(TextFormatter.FormatPrice(premium));
        m_Appearance.Begin(position);
        return isPremium;
    }

    private void OpenActivation() => PersistentManagers.Instance.m_PopupManager.PushPopup(PopupManager.PopupType.BATTLEPASS_ACTIVATION,
        onSetup: popup => popup.GetComponent<PopupBattlePassActivationHandler>()!.Setup(m_EventId, m_SourceTag, onActivated: null));

    private bool Refuse(string reason)
    {
        Log.Info(reason);
        HideOrDestroy();
        return false;
    }

    private void HideOrDestroy()
    {
        if (m_DestroyWhenUnavailable) Destroy();
        else Active = false;
    }

    private void OnBuyClicked()
    {
        if (Rules.GetPurchaseDef(m_BattlePass!.GetPurchaseDefId()) is not { } premium)
        {
            GameUtils.ShowToast(LocalizedTexts.Error);
            Log.Error("Couldn't buy battlepass: premium purchase null", withStackTrace: true);
            return;
        }
        if (m_OpenActivationPopup) OpenActivation();
        else MoneyPurchase.Buy(premium, m_SourceTag, m_EventId, ShowProblem, m_ContainerBuy.ShowBought);

        static void ShowProblem(string reason) => GameUtils.ShowErrorPopup(ResponseCode.UNKNOWN, reason);
    }
}
