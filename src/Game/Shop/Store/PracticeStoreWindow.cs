using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>The window of the practice store. Like that of a real store, it is in front of the whole game, whatever the game is doing.</summary>
public sealed class PracticeStoreWindow : Element
{
    private const float SecondsToAppear = 0.16f;

    private readonly Label m_Product = new() { Style = TypeScale.Title, Color = Palette.Ink };
    private readonly Label m_Price = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly Label m_NoMoney = new() { Color = Palette.Ink, Margin = Space.S };
    private readonly Button m_Cancel = new() { Name = "StoreCancel", Tone = Palette.Calm };
    private readonly Button m_Buy = new() { Name = "StoreBuy" };
    private readonly PopupPaper m_Paper = new() { Width = 860 };

    public PracticeStoreWindow()
    {
        Active = false;
        m_Paper.Rows = [m_Product, m_Price, m_NoMoney];
        m_Paper.Foot = new PopupAnswers { Children = [m_Cancel, m_Buy] };
        Children = [new Artwork(canvas => canvas.Dim()) { Solid = true }, m_Paper];
    }

    /// <summary>Asks the player about a purchase, even while the game blocks input.</summary>
    public void Ask(ShopItem offer, Action<bool> onAnswer)
    {
        (m_Paper.Title, m_NoMoney.Text, m_Cancel.Text, m_Buy.Text) = (StoreTexts.Practice, StoreTexts.NoMoney, LocalizedTexts.Cancel, StoreTexts.Buy);
        (m_Product.Text, m_Price.Text) = (TextFormatter.Translate(offer.m_NameTID), TextFormatter.FormatPrice(offer.m_ShopItem));
        var answering = PersistentManagers.Instance.m_InputManager.LetAnswer();
        (m_Buy.OnClick, m_Cancel.OnClick, m_Paper.CloseButton.OnClick) = (() => Answer(true), () => Answer(false), () => Answer(false));
        PersistentManagers.Instance.m_AlertMessageManager.IsCovered = Active = true;
        this.FadeTo(1, SecondsToAppear).From(0f).Play();

        void Answer(bool isWanted)
        {
            PersistentManagers.Instance.m_AlertMessageManager.IsCovered = Active = false;
            answering.Dispose();
            onAnswer(isWanted);
        }
    }
}
