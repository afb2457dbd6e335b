/*
 * Builds the purchase offer for a pass and starts the purchase when its button is tapped. Setup
 * has to succeed first: it checks that the pass can be sold, stores what the purchase needs and
 * fills two rows of rewards. The first premium step makes up the row of things received at once,
 * the remaining steps the row below. The tap hands the stored values to MoneyPurchase, whose
 * callbacks drive the button's state and tell the owner about success.
 */
using Starveil.Economy;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Events;

/// <summary>Offers the premium side of a season pass: the rewards that come at once, those on the way, and the button with the price.</summary>
public sealed class PassPremium : Element
{
    /// <summary>
    /// Filters only the later rewards; the first step is shown without this choice.
    /// </summary>
    private static readonly ItemType[] WorthTelling = [ItemType.CURRENCY, ItemType.AVATAR, ItemType.THEME, ItemType.GALLERY_SLOT];

    private readonly EventPaper m_Paper = new(new EventBanner { IsHeroHanging = true, MinHeight = 440 }) { Gap = Space.S };
    private readonly Label m_AtOnce = Heading(), m_OnTheWay = Heading();
    private readonly Row m_RewardsAtOnce = new() { Justify = Justify.CENTER, Gap = Space.L }, m_RewardsOnTheWay = new() { Justify = Justify.BETWEEN };
    private readonly Button m_ButtonActivate = new() { Name = "BuyPass", Width = 620, Height = 166, Style = TypeScale.Title with { Size = 62 } };

    private string m_EventId = "", m_Source = "";
    /// <summary>
    /// Kept from Setup until the tap, so that the purchase made is the one whose price is on the
    /// button.
    /// </summary>
    private PurchaseDef m_Purchase = new();
    private Action? m_OnActivated;

    public PassPremium()
    {
        m_ButtonActivate.OnClick = OnPurchaseClicked;
        m_Paper.Rows = [m_AtOnce, new Hollow { Height = 212, Children = [m_RewardsAtOnce] }, m_OnTheWay, m_RewardsOnTheWay];
        m_Paper.Foot = m_ButtonActivate;
        Children = [m_Paper];
    }

    /// <summary>
    /// The owner attaches its own close action here, as the constructor sets none.
    /// </summary>
    public CloseButton CloseButton => m_Paper.CloseButton;

    /// <summary>Sets up the offer; false if the player has no such pass or it is not for sale.</summary>
    /// <param name="source">The screen that makes the offer, for the server's records.</param>
    /// <param name="onActivated">Called when the player has bought the pass and received it.</param>
    public bool Setup(string serverEventId, string source, Action onActivated)
    {
        var pass = GameUtils.PlayerData.GetBattlePassEvent(serverEventId);
        // Everything is checked before anything changes, so a false result leaves the earlier
        // offer as it was. The list pattern needs at least one premium step; with exactly one, the
        // lower row stays empty.
        if (pass?.m_Def is not { m_SecondaryProgression: [var first, .. var others] } definition
            || GameUtils.GameLogic.GetPurchaseDef(pass.GetPurchaseDefId()) is not { } purchase || !PurchaseManager.MaySell(purchase.m_Id)
            || GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId) is not { } template) return false;

        (m_EventId, m_Source, m_Purchase, m_OnActivated) = (serverEventId, source, purchase, onActivated);
        m_Paper.Banner.Setup(template, PassTexts.AboutPass);
        m_Paper.Banner.ShowJewel(template);
        (m_AtOnce.Text, m_OnTheWay.Text) = (PassTexts.AtOnce, PassTexts.OnTheWay);
        m_ButtonActivate.Text = Texts.Fill(PassTexts.ActivateFor, TextFormatter.FormatPrice(purchase));
        // Clears a busy state that an earlier purchase may have left on the button.
        m_ButtonActivate.State = ButtonState.ENABLED;
        Fill(m_RewardsAtOnce, GameUtils.WithoutLostMoves(first.f.m_Items ?? []), 140);
        // Puts the items of all later steps into one list, drops the kinds not worth telling and
        // merges the rest. A step without items adds nothing.
        Fill(m_RewardsOnTheWay,
            GameUtils.MergeItems(others.SelectMany(step => step.f.m_Items ?? []).Where(item => WorthTelling.Contains(item.m_ItemType))), 112);
        return true;
    }

    private static Label Heading() => new() { Style = TypeScale.Body with { Weight = FontWeight.BOLD }, Color = Palette.InkSoft };

    private static void Fill(Row row, IEnumerable<PurchaseDef.Item> items, float size)
    {
        // Old rewards are removed first, or a second Setup would add its items behind them.
        row.DestroyChildren();
        foreach (var item in items) row.Add(new RewardHandler(size) { m_ShowAmountAsNew = false, AlignY = Align.CENTER }).Setup(item);
    }

    /// <summary>
    /// The purchase, source and event are read at the tap, but the success callback only when it is
    /// called. The button is busy between start and end.
    /// </summary>
    private void OnPurchaseClicked() => MoneyPurchase.Buy(m_Purchase, m_Source, m_EventId,
        reason => GameUtils.ShowErrorPopup(ResponseCode.UNKNOWN, reason), () => m_OnActivated?.Invoke(),
        onStart: () => m_ButtonActivate.State = ButtonState.BUSY, onEnd: () => m_ButtonActivate.State = ButtonState.ENABLED);
}
