/*
 * Builds the elements of the pass popup and ties them together. The field initialisers and the
 * constructor create the parts, Layout arranges them once into a paper with three layers and the
 * introduction above it, and SetupTexts fills in what depends on the season each time Initialize
 * accepts a pass. The layers are shown by the click handlers and hidden together by HidePanels.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Events;

public sealed partial class PopupBattlePassHandler
{
    /// <summary>The icon of a key, for use in a text. Players earn keys by winning levels.</summary>
    public const string KEY_ICON = "<sprite name=font_icon_key>";

    private const float SecondsBeforeScroll = 0.15f, SecondsOfScroll = 0.5f;

    /// <summary>
    /// The fixed height matters: it leaves a definite remainder for the growing scroll view.
    /// Without it the paper would be as high as its rows.
    /// </summary>
    private readonly EventPaper m_Paper = new(new EventBanner { IsHeroHanging = true })
    {
        Width = 1020,
        Height = 1788,
        Position = new(0, 30),
        Gap = Space.S / 2,
        RoomAround = new Edges(Space.S, 0, Space.S, 0),
    };
    private readonly PassHeader m_Header = new();
    private readonly Label m_TextForEverybody = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.InkSoft,
        Grow = 1,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    /// <summary>
    /// Shares its place with m_ContainerActivated. SetupProgress shows at most one of them, and
    /// neither if the pass is not premium and may not be sold.
    /// </summary>
    private readonly Button m_ButtonActivate = new() { Name = "ActivatePass", Tone = Palette.Prize };
    private readonly Label m_TextActive = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.Ink,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly ActiveMark m_ContainerActivated = new();
    private readonly ScrollView m_ScrollRect = new() { Grow = 1 };
    private readonly Column m_ContainerSlots = new() { Gap = BattlepassSlotHandler.GAP, Padding = new Edges(Space.S, Space.S / 2, Space.S, Space.M) };
    /// <summary>
    /// One slot for each step, in order, so a slot's position in Shown is the index of its step.
    /// </summary>
    private readonly Repeater<BattlepassSlotHandler> m_Slots;
    private readonly BattlepassBonusHandler m_BonusSlot = new();
    private readonly PassPremium m_ContainerActivate = new();
    private readonly PassAbout m_ContainerInfo;
    private readonly PassKeys m_ContainerEarnSeasonPoints;
    private readonly PopupLayer m_ActivateLayer, m_InfoLayer, m_KeysLayer;
    private readonly PassWelcome m_ContainerFirstTime = new();

    /// <summary>
    /// These parts are created here and not in field initialisers because they need this instance
    /// or its methods.
    /// </summary>
    public PopupBattlePassHandler()
    {
        m_Slots = new(m_ContainerSlots, () => new BattlepassSlotHandler(this));
        m_ContainerInfo = new PassAbout(HidePanels);
        m_ContainerEarnSeasonPoints = new PassKeys(OnPlayClicked, HidePanels);
        (m_ActivateLayer, m_InfoLayer, m_KeysLayer) = (new(m_ContainerActivate), new(m_ContainerInfo), new(m_ContainerEarnSeasonPoints));
        m_ContainerActivate.CloseButton.OnClick = HidePanels;
        m_ButtonActivate.OnClick = OnActivateClicked;
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        // Giving the banner an action also makes its info button visible.
        m_Paper.Banner.OnInfo = OnInfoButtonClicked;
        // Scrolls with the steps but is not one of the repeater's slots, so it does not shift
        // their indexes.
        m_ContainerSlots.Add(m_BonusSlot);
        m_ContainerActivated.Children =
        [
            new Row
            {
                Gap = 12,
                Justify = Justify.CENTER,
                Children = [new Glyph(Icons.Check, 44) { Color = Palette.Go.Base, AlignY = Align.CENTER }, m_TextActive],
            },
        ];
        m_ScrollRect.Children = [m_ContainerSlots, new ScrollBar(), new EdgeFade(m_ScrollRect)];
        m_Paper.Rows =
        [
            m_Header,
            new Row
            {
                Height = 96,
                Margin = new Edges(Space.S, 0),
                Children =
                [
                    m_TextForEverybody,
                    new Element { Width = BattlepassSlotHandler.MIDDLE },
                    new Element { Grow = 1, Children = [m_ButtonActivate, m_ContainerActivated] },
                ],
            },
            m_ScrollRect,
        ];
        // Later children lie above earlier ones, so the introduction covers the paper and the
        // layers.
        return new Element { Children = [m_Paper, m_KeysLayer, m_InfoLayer, m_ActivateLayer, m_ContainerFirstTime] };
    }

    private void SetupTexts()
    {
        m_Paper.Banner.Setup(m_EventDataDef, "");
        // Has to follow the banner's Setup, which cancels a running jewel request and puts the
        // event's own picture back.
        m_Paper.Banner.ShowJewel(m_EventDataDef);
        m_Header.Key = m_EventDataDef.m_EventCurrencyIcon;
        (m_TextForEverybody.Text, m_ButtonActivate.Text, m_TextActive.Text) = (PassTexts.ForEverybody, PassTexts.Activate, PassTexts.Active);
    }

    /// <summary>
    /// Used by the sheets to close themselves, and to start clean in Initialize and after a
    /// purchase. It leaves the introduction alone.
    /// </summary>
    private void HidePanels() => m_ActivateLayer.Active = m_InfoLayer.Active = m_KeysLayer.Active = false;

    private void OnInfoButtonClicked()
    {
        // A sign-in may have removed the pass in the meantime.
        if (m_EventLogicLoaded is not { } pass) return;
        m_ContainerInfo.Setup(m_EventDataDef, pass.m_State.m_EndDate);
        m_InfoLayer.Show();
    }

    /// <summary>Replaces the button once the pass has been bought.</summary>
    private sealed class ActiveMark : Element
    {
        public ActiveMark() => Margin = new Edges(0, 8);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // A radius of half the height gives fully rounded ends at any width.
            canvas.Round(area, area.Height / 2, Palette.Prize.Light, Palette.Prize.Base);
            canvas.Outline(area, area.Height / 2, 3, Palette.GoldDeep);
        }
    }
}
