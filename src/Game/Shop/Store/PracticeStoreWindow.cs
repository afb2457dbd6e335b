/*
 * Shows the player a practice purchase with its price and purse, and passes the yes or no to a
 * callback. Ask starts a coroutine that first gets the purse from the server, then fills the
 * labels and calls Show, which wires the buttons and reveals the window. Nothing is charged here.
 * The same labels and buttons serve each purchase, so one question must be answered before the
 * next is asked.
 */
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.ShopApi;

namespace Starveil.Shop;

/// <summary>The window of the practice store. Like that of a real store, it is in front of the whole game, whatever the game is doing.</summary>
public sealed class PracticeStoreWindow : Element
{
    private const float SecondsToAppear = 0.16f;

    private readonly Label m_Product = new() { Style = TypeScale.Title, Color = Palette.Ink };
    private readonly Label m_Price = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly Label m_Purse = new() { Color = Palette.Ink };
    private readonly Label m_Note = new() { Color = Palette.Ink, Margin = Space.S };
    private readonly Button m_Cancel = new() { Name = "StoreCancel", Tone = Palette.Calm };
    private readonly Button m_Buy = new() { Name = "StoreBuy" };
    private readonly PopupPaper m_Paper = new() { Width = 860 };

    public PracticeStoreWindow()
    {
        Active = false;
        m_Paper.Rows = [m_Product, m_Price, m_Purse, m_Note];
        m_Paper.Foot = new PopupAnswers { Children = [m_Cancel, m_Buy] };
        Children = [new Artwork(canvas => canvas.Dim()) { Solid = true }, m_Paper];
    }

    /// <summary>
    /// Asks the player about a purchase, even while the game blocks input. If the player's purse can't pay for it, the window only says so.
    /// </summary>
    public void Ask(ShopItem offer, Action<bool> onAnswer) => PersistentManagers.Instance.StartRoutine(AskForPurse(offer, onAnswer));

    private IEnumerator AskForPurse(ShopItem offer, Action<bool> onAnswer)
    {
        PurseResponse? purse = null;
        yield return ShopApi.GetPurse((_, reply, _) => purse = reply);
        // Compares whole cents, rounded because a float price times 100 can miss the integer: 4.99
        // becomes 499, so 498 cents are too few. Without a purse the comparison with null is
        // false, which also hides the buy button.
        var canPay = purse?.cents >= Math.Round(offer.m_ShopItem.m_Source!.m_Price * 100);
        m_Purse.Active = purse != null;
        m_Purse.Text = Texts.Fill(StoreTexts.Purse, TextFormatter.FormatMoney((purse?.cents ?? 0) / 100f));
        m_Note.Text = purse == null ? StoreTexts.NoAnswer : canPay ? StoreTexts.NoMoney : StoreTexts.PurseTooSmall;
        m_Cancel.Text = canPay ? LocalizedTexts.Cancel : StoreTexts.Back;
        m_Buy.Active = canPay;
        Show(offer, onAnswer);
    }

    private void Show(ShopItem offer, Action<bool> onAnswer)
    {
        (m_Paper.Title, m_Buy.Text) = (StoreTexts.Practice, StoreTexts.Buy);
        (m_Product.Text, m_Price.Text) = (TextFormatter.Translate(offer.m_NameTID), TextFormatter.FormatPrice(offer.m_ShopItem));
        // Held while the window is open; Answer disposes it.
        var answering = PersistentManagers.Instance.m_InputManager.LetAnswer();
        (m_Buy.OnClick, m_Cancel.OnClick, m_Paper.CloseButton.OnClick) = (() => Answer(true), () => Answer(false), () => Answer(false));
        PersistentManagers.Instance.m_AlertMessageManager.IsCovered = Active = true;
        this.FadeTo(1, SecondsToAppear).From(0f).Play();

        // Each button ends here, so onAnswer gets its reply. The window is hidden and the input
        // handle released first, so the callback runs with the window already closed.
        void Answer(bool isWanted)
        {
            PersistentManagers.Instance.m_AlertMessageManager.IsCovered = Active = false;
            answering.Dispose();
            onAnswer(isWanted);
        }
    }
}
