/*
 * Lays out the shop popup and fills its shelves with cards. The constructor builds the counters,
 * the list and the message for an empty shop, and Layout puts them on the paper. At each opening
 * Setup calls ShowTexts, then ShowNoItems to choose between list and message, then FillShelves
 * with the sorted entries. Setup leaves the list transparent until Reveal shows it, started by
 * Setup itself if the popup is active and otherwise by OnEnabled. m_ShopType decides the title and
 * the shelves.
 */
using Starveil.Content;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Home;
using Starveil.LevelVisuals;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Shop;

public partial class ShopPopupHandler
{
    private const float Width = 1008, MostHeight = 1530, RimOfPaper = EventBanner.RIM_OF_PAPER, CardGap = 20;

    private readonly ShopType m_ShopType;
    private readonly PopupPaper m_Paper = new() { Width = Width, Gap = 12 };
    private readonly Row m_ContainerHeader = new() { Gap = Space.L, Justify = Justify.CENTER };
    /// <summary>
    /// The scroll view's side margins add the rim and this padding takes it off again, so together
    /// they come to Space.M - Space.L, whatever the rim is.
    /// </summary>
    private readonly Column m_ContainerSlots = new() { Gap = 32, Padding = new Edges(Space.M - RimOfPaper, 32, Space.M - RimOfPaper, Space.L) };
    private readonly ScrollView m_ScrollView;
    private readonly Column m_NoItemsAvaliable;
    private readonly Label m_TextEmpty = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly Label m_TextEmptyDesc = new() { Color = Palette.InkSoft };

    /// <summary>The counters of the shop, to which bought currencies fly.</summary>
    private readonly Dictionary<Currency, HomeScreenController.FlyingCurrencyData> m_FlyingCurrenciesData = [];

    protected ShopPopupHandler(ShopType type, params IEnumerable<Currency> counters)
    {
        m_ShopType = type;
        foreach (var currency in counters)
        {
            var counter = new CurrencyTracker(currency) { Name = $"{currency}", CanAdd = false, Width = 230, OnClick = null };
            // Every card gets this same dictionary, so what it sells can fly to the counters
            // created here. A currency that is not passed to the constructor has no entry.
            m_FlyingCurrenciesData[currency] = new(counter,
                new CurrencySpawner(currency) { m_OriginRadius = 30, Anchors = Anchors.Middle, Floating = true }, counter.m_Receiver);
            m_ContainerHeader.Children = [counter, m_FlyingCurrenciesData[currency].m_Spawner];
        }
        m_ScrollView = new ScrollView
        {
            MaxHeight = MostHeight,
            // The list extends to the edge of the paper.
            Margin = new Edges(RimOfPaper - Space.L, 0, RimOfPaper - Space.L, RimOfPaper - Space.L),
            ClipRadius = Radius.PANEL - RimOfPaper,
            Children = [m_ContainerSlots],
        };
        // Added afterwards because the fade needs the finished scroll view; inside its own
        // initializer, m_ScrollView would still be null.
        m_ScrollView.Add(new EdgeFade(m_ScrollView));
        m_NoItemsAvaliable = new Column
        {
            Gap = Space.S,
            Margin = new Edges(0, Space.M),
            Children =
            [
                new PictureElement { Picture = new PiecePicture(Sprite.CASKET), Width = 230, Height = 230, AlignX = Align.CENTER },
                m_TextEmpty, m_TextEmptyDesc,
            ],
        };
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_ContainerHeader, m_ScrollView, m_NoItemsAvaliable];
        return m_Paper;
    }

    /// <summary>
    /// Starts the reveal that Setup could not start itself. An alpha of 0 is the sign that cards
    /// were added but not yet shown.
    /// </summary>
    protected override void OnEnabled()
    {
        // The shelves were filled while the popup was still inactive.
        if (m_ScrollView.Alpha == 0) StartRoutine(Reveal());
    }

    /// <summary>Shows the list from its top, once its layout is complete.</summary>
    private IEnumerator Reveal()
    {
        m_ScrollView.Alpha = 0;
        // The new cards need a frame to be laid out. Before that, a normalized position would not
        // relate to the final height of the list.
        yield return null;
        m_ScrollView.NormalizedPosition = new(0, 1);
        yield return Wait.Seconds(0.1f);
        m_ScrollView.Alpha = 1;
    }

    private void ShowTexts()
    {
        m_Paper.Title = m_ShopType switch
        {
            ShopType.AI_TICKETS => NameOf(Currency.AI_TICKETS),
            ShopType.CUSTOMIZATION => NameOf(Currency.CUSTOMIZATION),
            _ => ShopTexts.Shop,
        };
        (m_TextEmpty.Text, m_TextEmptyDesc.Text) = (ShopTexts.Empty, ShopTexts.EmptyDesc);
    }

    /// <summary>
    /// The list and the message are never active together. The counters go with the list.
    /// </summary>
    private void ShowNoItems(bool isEmpty) =>
        (m_NoItemsAvaliable.Active, m_ScrollView.Active, m_ContainerHeader.Active) = (isEmpty, !isEmpty, !isEmpty);

    /// <summary>
    /// Only adds to m_ContainerSlots, so Setup has to destroy the old children first. The entries
    /// must already be sorted, since their order is kept.
    /// </summary>
    private void FillShelves(List<ShopOfferEntry> entries)
    {
        // Passes and cards share one count, so they appear in a single sequence from top to
        // bottom. With two passes, the first card gets position 3, even if a pass turns out to be
        // unavailable and destroys its tile.
        var position = 1;
        var visible = entries.FindAll(ShopShelf.IsVisible);
        switch (m_ShopType)
        {
            case ShopType.DEFAULT:
                var events = PersistentManagers.Instance.m_EventManager.GetActiveEvents();
                foreach (var pass in events.FindAll(active => active.type == EVENT_TYPE.BATTLEPASS))
                {
                    var tile = new ShopBattlepassHandler();
                    m_ContainerSlots.Add(tile);
                    tile.Initialize(m_SourceTag, position++, pass, destroyWhenUnavailable: true, openActivationPopup: false);
                }
                // Each round takes the longest run of neighbours with the same slot type and gives
                // it a heading. Types in the order coins, coins, bundle move from through 0, 2 and
                // 3, which makes two sections. A type that is not kept together by the sorting
                // would get its heading twice. A run has at least one entry, so the loop ends.
                for (var from = 0; from < visible.Count;)
                {
                    var type = ShopShelf.GetSlotType(visible[from]);
                    var section = visible.Skip(from).TakeWhile(entry => ShopShelf.GetSlotType(entry) == type).ToList();
                    // The first entry decides for its whole section. The flag matters only for
                    // types without a heading of their own, and a missing source counts as not for
                    // coins.
                    AddHeader(type, isForCoins: section[0].m_PurchaseDef.m_Source?.m_CurrencyType == Currency.SOFT);
                    AddCards(section, ref position);
                    from += section.Count;
                }
                break;
            case ShopType.AI_TICKETS:
                AddCards(visible.FindAll(IsOf(ShopSlotType.AI_TICKETS)), ref position);
                break;
            case ShopType.CUSTOMIZATION:
                AddHeader(ShopSlotType.CUSTOMIZATION_CURRENCY);
                AddCards(visible.FindAll(IsOf(ShopSlotType.CUSTOMIZATION_CURRENCY)), ref position);
                // This shop can open without a connection. It then shows Lustre but no shelf of
                // coins.
                if (!PersistentManagers.Instance.IsOnline()) break;
                AddHeader(ShopSlotType.COINS);
                AddCards(visible.FindAll(IsOf(ShopSlotType.COINS)), ref position);
                break;
        }

        static Predicate<ShopOfferEntry> IsOf(ShopSlotType type) => entry => ShopShelf.GetSlotType(entry) == type;
    }

    /// <param name="isForCoins">Whether the entries are sold for coins. Bundles for coins and for money have different headings.</param>
    private void AddHeader(ShopSlotType type, bool isForCoins = false) => m_ContainerSlots.Add(new SectionTitle
    {
        Text = type switch
        {
            ShopSlotType.COINS => NameOf(Currency.SOFT),
            ShopSlotType.AI_TICKETS => NameOf(Currency.AI_TICKETS),
            ShopSlotType.CUSTOMIZATION_CURRENCY => NameOf(Currency.CUSTOMIZATION),
            _ => isForCoins ? ShopTexts.ForTheBench : ShopTexts.Boxes,
        },
    });

    /// <summary>Adds the cards: bundles one below the other, single kinds of items side by side.</summary>
    private void AddCards(List<ShopOfferEntry> entries, ref int position)
    {
        // The grid that small cards are currently added to. A wide card resets it, so that small
        // cards after it start a new grid below and the order of the entries is kept.
        Grid? shelf = null;
        foreach (var entry in entries)
        {
            var isSmall = IsSmall(entry);
            var card = isSmall ? ShopOfferHandler.CreateSmall() : ShopOfferHandler.CreateWide();
            card.Name = entry.m_PurchaseDef.m_Id;
            card.Initialize(m_SourceTag, position++, entry, onEnd: card.Destroy, m_FlyingCurrenciesData);
            if (!isSmall)
            {
                shelf = null;
                m_ContainerSlots.Add(card);
                continue;
            }
            // The columns depend on all small cards among the entries, not just those of this
            // grid. Four make two rows of two, where three columns would leave one card alone;
            // five make a row of three and a centred row of two.
            shelf ??= m_ContainerSlots.Add(new Grid { Gap = CardGap, Columns = entries.Count(IsSmall) is 2 or 4 ? 2 : 3, CentersLastRow = true });
            shelf.Add(card);
        }

        // Counts kinds, not items: three boosters of one item type are small, while coins with
        // Lustre are two kinds and get a wide card.
        static bool IsSmall(ShopOfferEntry entry) => ShopOfferPanelHandler.Group(entry.m_PurchaseDef.m_Items!).Count == 1;
    }

    /// <summary>
    /// A currency is named like any other item, with its enum value as the item id, just as
    /// purchases store it.
    /// </summary>
    private static string NameOf(Currency currency) => TextFormatter.GetItemTypeName(Global.ITEM_TYPE.CURRENCY, (int)currency);
}

/// <summary>The shop for players who have run out of tickets for painted entrances.</summary>
[Popup(PopupManager.PopupType.SHOP_AI_TICKETS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class TicketShopPopupHandler() : ShopPopupHandler(ShopType.AI_TICKETS, Currency.SOFT, Currency.AI_TICKETS);

/// <summary>The shop for Lustre, which also sells the coins to buy it with.</summary>
[Popup(PopupManager.PopupType.SHOP_CUSTOMIZATION_CURRENCY, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class LustreShopPopupHandler() : ShopPopupHandler(ShopType.CUSTOMIZATION, Currency.SOFT, Currency.CUSTOMIZATION);
