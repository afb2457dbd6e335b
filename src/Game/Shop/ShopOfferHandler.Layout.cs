/*
 * Builds an offer card in one of three forms and puts the items of a purchase into it. Each
 * factory method passes the private constructor a window, panels or both, then arranges the shared
 * fields around them. Initialize later fills those fields, calling ShowContents with the items
 * grouped by kind and Show for the tag. The window takes the first kind and the panels the rest,
 * or all kinds if the form has no window.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Shop;

public sealed partial class ShopOfferHandler
{
    private const float Inner = 14, WindowWidth = 262, ButtonWidth = 216, ButtonHeight = 108, PictureSize = 212;

    /// <summary>Bright enough for dark letters.</summary>
    private static readonly Tone LightGold = new(Palette.GoldLight, Palette.Prize.Light, Palette.Prize.Base);

    private readonly Label m_TextName = new() { Color = Palette.Ink, Flow = new TextFlow { MaxLines = 1, Overflow = TextOverflow.SHRINK } };
    private readonly TimerHandler m_TimerHandler = new()
    {
        Style = TypeScale.Label,
        Color = Palette.Info.Base,
        Flow = new TextFlow { Wraps = false },
    };
    private readonly Tag m_ContainerBanner = new() { Style = TypeScale.Label with { Size = 28 }, BlocksTouches = false };

    // The main content of an offer is in a window: its coins, or else the first kind of item.
    private readonly PictureElement m_ImageCoins = new()
    {
        Width = PictureSize,
        Height = PictureSize,
        Anchors = Anchors.Middle,
        Position = new(0, -22),
    };
    private readonly Label m_TextCoins = new()
    {
        Style = TypeScale.Heading,
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.Bottom,
        Position = new(0, -36),
        Flow = new TextFlow { Wraps = false },
    };

    private readonly ShopOfferPanelHandler m_ThingsInWindow = new(TypeScale.Heading, SKColors.White)
    {
        IsScattered = true,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.Bottom,
        Pivot = new Vector2(0.5f, 1),
        Position = new(0, -4),
    };
    private readonly CardAppearance m_Appearance;
    /// <summary>
    /// Null only in the large form, which sets no main kind apart. m_Panels is null only in the
    /// small form, whose single kind fills the window.
    /// </summary>
    private readonly ShowWindow? m_Window;
    private readonly OfferContents? m_Panels;

    private ShopOfferHandler(float sizeOfPrice, ShowWindow? window, OfferContents? panels)
    {
        m_Appearance = AddComponent(new CardAppearance());
        m_ContainerButtonBuy = new PriceButton(TypeScale.Button with { Size = sizeOfPrice }, isOnPaper: window != null);
        m_ContainerButtonBuy.Button.OnClick = OnClick;
        (m_Window, m_Panels) = (window, panels);
        // All three share the window, and ShowInWindow activates either the picture with its
        // amount or the panel. Without a window they stay out of the element tree.
        if (window != null) window.Children = [m_ImageCoins, m_TextCoins, m_ThingsInWindow];
    }

    public PriceButton m_ContainerButtonBuy { get; }

    /// <summary>Creates a card as wide as the list, for several kinds of items.</summary>
    public static ShopOfferHandler CreateWide()
    {
        // The title row and the panels start to the right of the window, at 14 + 262 = 276 plus a
        // gap of Space.S. The tag is at 14 + 262 / 2 = 145, over the middle of the window.
        const float height = 292, left = Inner + WindowWidth + Space.S;
        var card = new ShopOfferHandler(sizeOfPrice: 40,
            new ShowWindow { Corner = Radius.TILE, Width = WindowWidth, AlignX = Align.START, Margin = Inner },
            new OfferContents(sizeOfThing: 104, room: 344) { AlignX = Align.START, AlignY = Align.END, Margin = new Edges(left, 0, 0, 28) })
        { Height = height };
        (card.m_TextName.Style, card.m_TextName.AlignX, card.m_TextName.Grow) = (TypeScale.Heading with { Size = 40 }, Align.START, 1);
        (card.m_ContainerButtonBuy.Width, card.m_ContainerButtonBuy.Height) = (ButtonWidth, ButtonHeight);
        (card.m_ContainerButtonBuy.AlignX, card.m_ContainerButtonBuy.AlignY, card.m_ContainerButtonBuy.Margin) =
            (Align.END, Align.END, new Edges(0, 0, Space.S, 40));
        (card.m_ContainerBanner.Anchors, card.m_ContainerBanner.Position) = (Anchors.TopLeft, new Vector2(Inner + WindowWidth / 2, 0));
        card.Children =
        [
            new Card(), card.m_Window!,
            new Row
            {
                Gap = Space.S,
                Height = 60,
                AlignY = Align.START,
                Margin = new Edges(left, 26, Space.S, 0),
                Children = [card.m_TextName, card.m_TimerHandler],
            },
            card.m_Panels!, card.m_ContainerButtonBuy, card.m_ContainerBanner,
        ];
        return card;
    }

    /// <summary>Creates a small card for a single kind of item. Several of these fit side by side.</summary>
    public static ShopOfferHandler CreateSmall()
    {
        var card = new ShopOfferHandler(sizeOfPrice: 40, new ShowWindow { Corner = Radius.TILE, Height = 246 }, panels: null);
        (card.m_TextName.Style, card.m_TextName.Color, card.m_TextName.Height) = (TypeScale.Caption with { Size = 27 }, Palette.InkSoft, 66);
        // Two lines at 27 × 1.1 need about 59 of the label's height of 66, and a longer name
        // shrinks. The fixed height keeps the elements below in place whether a name takes one
        // line or two.
        card.m_TextName.Flow = new TextFlow { MaxLines = 2, LineHeight = 1.1f, Overflow = TextOverflow.SHRINK };
        (card.m_ContainerButtonBuy.Height, card.m_ContainerButtonBuy.Margin) =
            (ButtonHeight, new Edges(Space.S - Inner, 0, Space.S - Inner, Space.S - Inner));
        (card.m_ContainerBanner.Anchors, card.m_ContainerBanner.Position) = (Anchors.Top, new Vector2(0, 2));
        // The column is inset by Inner, and the button's margins of Space.S - Inner turn that into
        // Space.S from the card's edge at the sides and bottom.
        card.Children =
        [
            new Card(),
            new Column { Margin = Inner, Children = [card.m_Window!, card.m_TextName, card.m_TimerHandler, card.m_ContainerButtonBuy] },
            card.m_ContainerBanner,
        ];
        return card;
    }

    /// <summary>Creates the content of a popup. The price button is not included: add it as the popup's foot.</summary>
    public static ShopOfferHandler CreateLarge()
    {
        var card = new ShopOfferHandler(sizeOfPrice: 76, window: null, new OfferContents(sizeOfThing: 138, room: 800, Justify.CENTER));
        // The name and the tag are not part of this form. Initialize still writes to them, without
        // a visible effect.
        card.Children = [new Column { Gap = Space.S, Children = [card.m_TimerHandler, card.m_Panels!] }];
        return card;
    }

    /// <param name="kinds">The items by kind, with the main kind first.</param>
    private void ShowContents(List<List<Item>> kinds)
    {
        if (m_Window != null && kinds is [var main, ..]) ShowInWindow(main);
        // The kind in the window is skipped, so that no item appears twice: of coins, boosters and
        // lives, only the last two get panels.
        m_Panels?.Show(m_Window == null ? kinds : kinds[1..]);
    }

    private void ShowInWindow(List<Item> things)
    {
        // Only a single currency item gets the large picture. Two amounts of the same currency are
        // one kind but two items, so they go to the panel.
        var isCurrency = things is [{ m_ItemType: ItemType.CURRENCY }];
        (m_ImageCoins.Active, m_TextCoins.Active, m_ThingsInWindow.Active) = (isCurrency, isCurrency, !isCurrency);
        if (!isCurrency)
        {
            // Setup reduces the size for several items: two get 128 × 0.86, about 110, and three
            // or more 128 × 0.74, about 95.
            m_ThingsInWindow.Setup(things, things.Count == 1 ? 150 : 128);
            return;
        }
        m_TextCoins.Text = ShopOfferPanelHandler.AmountOf(things);
        var (currency, amount) = ((Currency)things[0].m_ItemId, things[0].m_Amount);
        // The picture of coins depends on their amount. If the lookup gives null, m_ImageCoins
        // keeps what it had.
        if (currency == Currency.SOFT) GameUtils.DataManager.GetGenericAssets()?.GetGoldImage(amount)?.ShowIn(m_ImageCoins);
        else m_ImageCoins.Picture = Fan.Of(currency, amount);
    }

    /// <summary>Says on a tag what is special about an offer.</summary>
    public static void Show(PurchaseFlag flag, Tag banner)
    {
        // NONE only hides the tag; the switch still gives it the last case's text. Any flag
        // without a case of its own gets that text too, so a new flag needs a case here.
        banner.Active = flag != PurchaseFlag.NONE;
        (banner.Text, banner.Tone, banner.Color) = flag switch
        {
            PurchaseFlag.POPULAR => (LocalizedTexts.FlagPopular, Palette.Calm, SKColors.White),
            PurchaseFlag.BEST_VALUE => (LocalizedTexts.FlagBestValue, LightGold, Palette.Ink),
            _ => (LocalizedTexts.FlagOneTime, Palette.Info, SKColors.White),
        };
    }
}
