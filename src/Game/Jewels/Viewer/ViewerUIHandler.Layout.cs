/*
 * Builds the element tree of the viewer. Field initialisers create the elements and place most of
 * them as fractions of the canvas; the constructor then connects the clicks, adds the highlights
 * for the tutorial and nests everything. The interface and the photo mode become siblings, so the
 * one can be hidden while the other is shown. The viewer starts inactive, and the content of most
 * elements is set later by the other methods of the class.
 */
using SkiaSharp;
using Starveil.Economy;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

public sealed partial class ViewerUIHandler
{
    private const float ButtonSize = 104;

    // The largest number of options that a jewel has.
    private const int Bubbles = 7;

    /// <summary>The area for the bubbles around the jewel, between its name and the panel.</summary>
    private static readonly SKRect BubbleArea = new(50, 402, 1030, 1110);

    /// <summary>
    /// Starts at 1150, which leaves 40 below the bubbles, and ends Space.S above the close bar.
    /// </summary>
    private static readonly SKRect PanelArea = new(Space.MARGIN, 1150, Canvas.WIDTH - Space.MARGIN, Canvas.HEIGHT - CloseBar.HEIGHT - Space.S);

    /// <summary>
    /// A long name shrinks to fit one line of 740, which keeps it clear of the options button,
    /// whose left edge is at 988 - 52 = 936.
    /// </summary>
    private readonly Label m_JewelNameLabel = new()
    {
        Style = TypeScale.Title,
        Finish = FestiveText.Gold,
        Overflow = TextOverflow.SHRINK,
        MaxLines = 1,
        MaxWidth = 740,
        Anchors = Anchors.Point(0.5f, 204 / Canvas.HEIGHT),
    };

    private readonly Label m_SetNameLabel = new()
    {
        Style = TypeScale.Label,
        Color = Palette.GoldLight,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.Point(0.5f, 264 / Canvas.HEIGHT),
    };

    private readonly RarityTagHandler m_RarityTagHandler = new() { AlignY = Align.CENTER };
    private readonly CollectibleTagHandler m_CollectibleTagHandler = new() { AlignY = Align.CENTER };
    private readonly ViewerWealthDisplayHandler m_PlayerWealth = new();
    private readonly Tag m_CustomizationsMade = new() { Tone = Palette.Calm, AlignY = Align.CENTER };
    private readonly RoundButton m_ButtonCertificate = new(Icons.Certificate, ButtonSize) { Name = "Certificate", Tone = Palette.Calm };

    private readonly RoundButton m_ButtonOptions = new(Icons.Dots, ButtonSize)
    {
        Name = "Options",
        Tone = Palette.Calm,
        Anchors = Anchors.Point(988 / Canvas.WIDTH, 220 / Canvas.HEIGHT),
    };

    private readonly CloseBar m_BackButton = new();

    /// <summary>The player's balance for looks.</summary>
    private readonly CurrencyTracker m_CustomizationTracker = new(Global.CURRENCY_TYPE.CUSTOMIZATION)
    {
        Anchors = Anchors.TopRight,
        Pivot = new(1, 0),
        Position = new(-Space.MARGIN, 48),
        Width = 276,
    };

    /// <summary>The player's balance for looks, and the total value of their jewels.</summary>
    private readonly Element m_ContainerPlayer = new() { Name = "Player" };

    /// <summary>The buttons for the previous and the next jewel.</summary>
    private readonly Element m_ContainerChangeJewelButtons = new() { Name = "Others" };

    /// <summary>The panel and the bubbles around the jewel.</summary>
    private readonly Element m_ContainerCustomization = new() { Name = "Customization" };

    private readonly UnsavedChangesPrompt m_ContainerCustomizationUnsavedChanges = new();

    /// <summary>
    /// A field initialiser cannot refer to its own instance, so these entries reach the viewer
    /// through Scene, and only when they are chosen.
    /// </summary>
    private readonly ViewerOptionsController m_OptionsPanel = new(
        ("Photo", Icons.Photo, () => JewelTexts.TakePhoto, () => Scene.EnterScreenshotMode()),
        ("Choose", Icons.Gem, () => JewelTexts.ChooseJewel, () => Scene.m_ViewerHandler.OnChooseJewelClicked()),
        ("Making", Icons.Play, () => JewelTexts.SeeItMade, () => Scene.OnVideoButtonClicked()),
        ("Statistics", Icons.Chart, () => JewelTexts.Statistics, () => Scene.OnStatsButtonClicked()));

    private readonly ChooseJewelHandler m_PanelChooseJewel = new();

    /// <summary>Everything that is hidden in photo mode.</summary>
    private readonly Element m_ViewerCanvasGroup = new() { Name = "Interface" };

    /// <summary>What the player sees while taking a photograph.</summary>
    public PhotoMode m_PhotoMode { get; } = new();

    public CustomizationPanelUIHandler m_CustomizationPanel { get; } = new() { Margin = MarginOf(PanelArea) };

    /// <summary>One for each option of the jewel. The panel sets them up.</summary>
    public IReadOnlyList<CustomizationBubble> m_CustomizationBubbles { get; } =
        [.. Enumerable.Range(0, Bubbles).Select(_ => new CustomizationBubble())];

    /// <summary>
    /// Has no margin yet. PlaceBubbles sets it whenever the customization opens, because the height
    /// depends on the number of options.
    /// </summary>
    private readonly Element m_BubbleContainer = new();

    /// <summary>Fades in the buttons around the jewel.</summary>
    public Sequence m_AdditionalUiIntro { get; }

    public ViewerUIHandler()
    {
        (Name, Active) = ("Viewer", false);
        m_BackButton.OnClick = () => Menus.CloseViewer();
        m_ButtonCertificate.OnClick = () => Scene.OpenCertificateVisorPopup();
        m_ButtonOptions.OnClick = () => ShowOptions(true);
        BuildFriendUI();
        BuildMarketplace();
        // Only this bubble can be highlighted by the tutorial. PART_OF_LESSON has to stay below
        // the value of Bubbles, or the constructor throws.
        m_CustomizationBubbles[CustomizationPanelUIHandler.PART_OF_LESSON]
            .AddComponent(new TutorialHighlightHandler(HighlightedElement.CUSTOMIZATION_BUBBLE));
        m_PlayerWealth.AddComponent(new TutorialHighlightHandler(HighlightedElement.VIEWER_JEWEL_VALUE));
        // Each tracker hangs from its corner of the screen by the same corner of its own: the
        // default pivot is (0, 0), the top left, and m_CustomizationTracker uses (1, 0).
        m_ContainerPlayer.Children =
        [
            new CollectionValueTracker { Anchors = Anchors.TopLeft, Pivot = default, Position = new(Space.MARGIN, 64) },
            m_CustomizationTracker,
        ];
        // These lie outside m_ContainerCustomization, so they can be shown and hidden
        // independently of the bubbles and the panel.
        m_ContainerChangeJewelButtons.Children =
        [
            new RoundButton(Icons.Previous, 112)
            {
                Name = "Previous",
                Tone = Palette.Calm,
                Anchors = Anchors.Point(84 / Canvas.WIDTH, 900 / Canvas.HEIGHT),
                OnClick = () => Scene.ShowPreviousJewel(),
            },
            new RoundButton(Icons.Next, 112)
            {
                Name = "Next",
                Tone = Palette.Calm,
                Anchors = Anchors.Point(996 / Canvas.WIDTH, 900 / Canvas.HEIGHT),
                OnClick = () => Scene.ShowNextJewel(),
            },
        ];
        // The control for the room belongs to the panel but is placed among the bubbles, so it
        // shares their area and its margin.
        m_BubbleContainer.Children = [.. m_CustomizationBubbles, m_CustomizationPanel.m_RoomCustomization];
        // The threads come first and so run behind the bubbles and the panel. Their test looks up
        // PartIndex at each call, because the panel can assign another part to a bubble. Without a
        // jewel, the comparison with true turns null into false, and no part matches.
        m_ContainerCustomization.Children =
        [
            new JewelThreads(m_CustomizationBubbles, (bubble, part) => m_Jewel?.IsOfOption(part, m_CustomizationBubbles[bubble].PartIndex) == true),
            m_BubbleContainer,
            m_CustomizationPanel,
        ];
        // The order is from back to front: the shade lies behind the texts, the menu and the
        // chooser cover the buttons, and the prompt about unsaved changes covers them all. A new
        // element that must not cover the prompt belongs before it.
        m_ViewerCanvasGroup.Children =
        [
            // Keeps the texts legible in front of a bright room.
            new Artwork(canvas =>
                canvas.Round(new SKRect(0, 0, Canvas.WIDTH, 420), 0, Palette.Night.Fade(0.62), Palette.Night.Fade(0.42), Palette.Night.Fade(0)))
            {
                // The shade covers the top 420 of the canvas, where taps must still reach what is
                // behind it.
                BlocksTouches = false,
            },
            m_ContainerCustomization,
            m_JewelNameLabel, m_SetNameLabel,
            new Row
            {
                Anchors = Anchors.Point(0.5f, 330 / Canvas.HEIGHT),
                Gap = 16,
                Children = [m_RarityTagHandler, m_PlayerWealth, m_CustomizationsMade, m_CollectibleTagHandler],
            },
            m_ContainerPlayer, m_ContainerFriendTitle, m_ContainerFriendBottom, m_CollectibleContainer, m_ButtonCertificate, m_ButtonOptions,
            m_ContainerChangeJewelButtons, m_BackButton, m_OptionsPanel, m_PanelChooseJewel, m_ContainerCustomizationUnsavedChanges,
        ];
        // The photo mode is not inside m_ViewerCanvasGroup, since hiding the group would hide it
        // too.
        Children = [m_ViewerCanvasGroup, m_PhotoMode];
        // Fades the whole viewer, including the photo mode, from 0 to 1 in 0.25 s. It is only
        // built here; whoever opens the viewer has to play it.
        m_AdditionalUiIntro = new Sequence(this).Append(this.FadeTo(1, 0.25f).From(0f));
    }

    /// <summary>
    /// Turns a rectangle on the canvas into distances from its four edges. For PanelArea, the right
    /// one is WIDTH - (WIDTH - MARGIN) = MARGIN, and the bottom one is CloseBar.HEIGHT + Space.S.
    /// </summary>
    private static Edges MarginOf(SKRect area) => new(area.Left, area.Top, Canvas.WIDTH - area.Right, Canvas.HEIGHT - area.Bottom);
}
