/*
 * Builds the collection screen and switches what it shows. The constructor creates the tree once:
 * a notice for the locked state, two lists of sets behind tabs, a marketplace plate above the
 * exclusive list and a scroll view for the copies of one jewel. The Show methods then fill in
 * texts and pictures and toggle Active. ShowTab and ShowSubCollection both act on the lists, so
 * the order in which they are called decides whether a list is visible.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Menus;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

public sealed partial class SetsController
{
    private const float TabsTop = 56, ListTop = 180, MarketplaceHeight = 180, HeightOfCopy = 500;

    private readonly PictureElement[] m_FirstJewels = [new(), new(), new()];
    private readonly SectionNotice m_Notice;

    private readonly ChoiceGroup m_Tabs = new();
    private readonly Tab m_EssentialTab, m_ExclusiveTab;
    private readonly Badge m_EssentialTabExclamation = CreateMark(), m_ExclusiveTabExclamation = CreateMark();
    private readonly Row m_ContainerHeader;

    private readonly CollectionScrollHandler m_EssentialScroll = new()
    {
        Name = "Essential sets",
        Margin = new Edges(0, ListTop, 0, BottomBar.HEIGHT),
    };

    /// <summary>
    /// Starts lower than the essential list, at 180 + 180 plus a gap, so that the marketplace plate
    /// fits above it.
    /// </summary>
    private readonly CollectionScrollHandler m_ExclusiveScroll = new()
    {
        Name = "Exclusive sets",
        Margin = new Edges(0, ListTop + MarketplaceHeight + Space.S, 0, BottomBar.HEIGHT),
    };

    private readonly AvatarView m_Trader = new(140) { AlignY = Align.CENTER };

    private readonly Label m_MarketplaceTitle = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.GoldLight,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly Label m_MarketplaceRemark = new()
    {
        Style = TypeScale.Label,
        Color = Palette.Mist,
        AlignX = Align.START,
        MaxLines = 2,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly Button m_MarketplaceUnlockedContainer = new()
    {
        Name = "Trade",
        Tone = Palette.Prize,
        Width = 250,
        Height = 112,
        AlignY = Align.CENTER,
    };

    private readonly Artwork m_MarketplaceLockedContainer = new(canvas => canvas.Icon(Icons.Lock, 50, 50, 72, Palette.Mist))
    {
        Width = 100,
        Height = 100,
        AlignY = Align.CENTER,
    };

    private readonly Element m_MarketplaceContainer;

    private readonly Grid m_SubCollectionContainerSlots = new()
    {
        Columns = 2,
        Gap = Space.M,
        CentersLastRow = true,
        Margin = new Edges(Space.MARGIN, 72, Space.MARGIN, Space.L),
    };

    private readonly ScrollView m_SubCollectionScrollRect;
    /// <summary>
    /// Menus is read when the bar is tapped, not while this object is being built.
    /// </summary>
    private readonly CloseBar m_CloseBar = new() { Active = false, OnClick = () => Menus.TryToCloseSection() };
    private readonly Element m_ContainerUnlocked;

    public SetsController()
    {
        // The Show methods change what is inside the screen but do not activate the screen itself.
        Active = false;
        // Needed before the notice is made, which takes the windows in the order 1, 0, 2, so that
        // jewel 0 comes second.
        var windows = m_FirstJewels.Select(jewel => new ShowWindow { Children = [jewel] }).ToArray();
        // The tabs are created here and not at their fields, because a field initializer cannot
        // refer to instance methods such as the click handlers.
        m_EssentialTab = new Tab { Look = TabLook.VELVET, Group = m_Tabs, OnClick = OnEssentialClicked, Children = [m_EssentialTabExclamation] };
        m_ExclusiveTab = new Tab { Look = TabLook.VELVET, Group = m_Tabs, OnClick = OnExclusiveClicked, Children = [m_ExclusiveTabExclamation] };
        m_ContainerHeader = new Row
        {
            Gap = Space.S,
            AlignY = Align.START,
            Margin = new Edges(Space.MARGIN, TabsTop, Space.MARGIN, 0),
            Children = [m_EssentialTab, m_ExclusiveTab],
        };
        m_MarketplaceUnlockedContainer.OnClick = OnTradeButtonClicked;
        m_MarketplaceContainer = new Plate
        {
            Corner = Radius.BUTTON,
            Height = MarketplaceHeight,
            AlignY = Align.START,
            Margin = new Edges(Space.MARGIN, ListTop, Space.MARGIN, 0),
            Children =
            [
                new Row
                {
                    Gap = Space.S,
                    Children =
                    [
                        m_Trader,
                        new Column { Grow = 1, Gap = 4, Justify = Justify.CENTER, Children = [m_MarketplaceTitle, m_MarketplaceRemark] },
                        m_MarketplaceUnlockedContainer, m_MarketplaceLockedContainer,
                    ],
                },
            ],
        };
        m_MarketplaceContainer.AddComponent(new TutorialHighlightHandler(HighlightedElement.SETS_MARKETPLACE_SECTION));
        m_SubCollectionScrollRect = new ScrollView
        {
            Active = false,
            Margin = new Edges(0, 0, 0, CloseBar.HEIGHT),
            Children = [m_SubCollectionContainerSlots],
        };
        m_ContainerUnlocked = new Element
        {
            Children = [m_EssentialScroll, m_ExclusiveScroll, m_MarketplaceContainer, m_ContainerHeader, m_SubCollectionScrollRect, m_CloseBar],
        };
        Children = [m_Notice = new SectionNotice(windows[1], windows[0], windows[2]), m_ContainerUnlocked];
    }

    private static Badge CreateMark() => new() { Text = "!", Tone = Palette.Go, Anchors = Anchors.TopRight, Position = new Vector2(-30, 4) };

    private void ShowLocked(bool isLevelReached)
    {
        // The index doubles as the jewel's id, so the windows show the jewels 0, 1 and 2. An id
        // without data is skipped and its picture stays as it was.
        for (var id = 0; id < m_FirstJewels.Length; id++) GameUtils.DataManager.GetJewelDataDef(id)?.m_JewelPreview.SetSmallImage(m_FirstJewels[id]);
        m_Notice.ShowLocked("ONDINE", MenuTexts.AboutCollection, Texts.Fill(LocalizedTexts.CollectionLocked, UNLOCK_LEVEL), isLevelReached);
    }

    private void ShowTab(SetsTab tab)
    {
        m_CurrentTab = tab;
        // Any value other than EXCLUSIVE selects the essential tab.
        m_Tabs.Select(tab == SetsTab.EXCLUSIVE ? m_ExclusiveTab : m_EssentialTab);
        (m_EssentialTab.Text, m_ExclusiveTab.Text) = (JewelTexts.Essential, JewelTexts.Exclusive);
        m_EssentialScroll.Active = tab == SetsTab.ESSENTIAL;
        // The marketplace plate belongs to the exclusive tab and has to appear and vanish with its
        // list, which leaves room for it.
        m_ExclusiveScroll.Active = m_MarketplaceContainer.Active = tab == SetsTab.EXCLUSIVE;
    }

    /// <summary>Shows the marketplace, which opens when the player owns their first exclusive jewel.</summary>
    private void ShowMarketplace(bool isOpen)
    {
        m_Trader.Setup(MadeUpFriends.CreateCorvin());
        (m_MarketplaceTitle.Text, m_MarketplaceUnlockedContainer.Text) = (JewelTexts.Marketplace, JewelTexts.Trade);
        // The same flag picks the remark, the trade button and the lock, so either the button or
        // the lock is active, but not both.
        m_MarketplaceRemark.Text = isOpen ? LocalizedTexts.OnMarketplaceOpen : JewelTexts.MarketplaceLocked;
        (m_MarketplaceUnlockedContainer.Active, m_MarketplaceLockedContainer.Active) = (isOpen, !isOpen);
    }

    /// <summary>Shows or hides the copies of one jewel. They take the whole screen, with a bar that leads back.</summary>
    private void ShowSubCollection(bool show)
    {
        m_SubCollectionScrollRect.Active = m_CloseBar.Active = show;
        // The bottom bar belongs to the menus, not to this screen. After a call with true, it
        // stays hidden until a call with false or other code brings it back.
        m_ContainerHeader.Active = Menus.m_BottomHomeBar.Active = !show;
        // Hiding the copies does not bring a list back: those switched off below stay off until
        // ShowTab activates one. m_CurrentTab is left alone here and still names the tab that was
        // open.
        if (!show) return;
        // Switches off both lists, whichever tab is open, so this does not depend on m_CurrentTab.
        m_EssentialScroll.Active = m_ExclusiveScroll.Active = m_MarketplaceContainer.Active = false;
        // The scroll view is shared by all jewels, so without this it would open at the place
        // where the last one was left.
        m_SubCollectionScrollRect.Offset = Vector2.Zero;
    }
}
