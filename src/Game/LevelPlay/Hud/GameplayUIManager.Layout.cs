/*
 * Builds the element tree of the level screen once, for the rest of the class to fill and animate.
 * Initializers create the elements, the constructor nests them into the HUD and feedback canvases
 * and builds the animations over them, and OnCreated attaches the canvases to Owner. Setup,
 * Initialize and the update methods then reuse the same elements for each level by changing text,
 * Active, Alpha or parent. The order inside the constructor matters, because panels take in
 * elements, and animations take in panels, that must exist by then.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;
using static Starveil.Simulation.PowerUp;

namespace Starveil.LevelPlay;

public sealed partial class GameplayUIManager
{
    /// <summary>The most goals that a level can have.</summary>
    public const int GOAL_PANELS = 4;

    private const float BarHeight = 188, PowerUpsHeight = 240;

    private readonly MovesCounter m_MovesCounter = new() { AlignX = Align.START, Margin = new Edges(20, 0, 0, 0), Position = new(0, -6) };
    /// <summary>
    /// Fills the number into a phrase, unlike m_RibbonNumber, where m_Gameplay leaves just the
    /// number. In an endless loop both count from one, so round 0 shows as 1.
    /// </summary>
    private readonly LevelTracker m_LevelTracker = new()
    {
        Style = TypeScale.Label,
        Color = Palette.InkSoft,
        Overflow = TextOverflow.SHRINK,
        m_LevelText = LocalizedTexts.Level,
        m_EndlessText = LevelTexts.RoundNumber,
    };

    /// <summary>
    /// SetupCollectionGoalLayout pairs panels with goals by index, so a fifth goal would get no
    /// panel. It deactivates the panels that have no visible goal to show.
    /// </summary>
    private readonly CollectionGoalPanel[] m_GoalPanels = [.. Enumerable.Range(0, GOAL_PANELS).Select(_ => new CollectionGoalPanel { Grow = 1 })];
    private readonly Row m_CollectionGoalLayout = new();
    private readonly Label m_ContainerBonusLevel = new()
    {
        Text = LocalizedTexts.BonusLevel,
        Style = TypeScale.Body,
        Color = Palette.InkSoft,
        Overflow = TextOverflow.SHRINK,
        AlignY = Align.END,
        Margin = new Edges(0, 0, 0, 18),
    };

    /// <summary>
    /// Holds the gold if the level shows no goals. Otherwise the gold sits in m_SecondRow, and this
    /// element marks the spot to which PlayGoldRewardsToCenter moves it after a win.
    /// </summary>
    private readonly Element m_GoldRoot = new() { Width = 200, Height = 64, Anchors = Anchors.Middle, Position = new(0, -22) };
    /// <summary>
    /// Stays transparent until PlayGoldRewardsToCenter fades it in, 0.5 seconds after the gold
    /// starts to move. ResetGoldRewards hides it again.
    /// </summary>
    private readonly Row m_CanvasGroupRewards = new()
    {
        Gap = Space.M,
        Justify = Justify.CENTER,
        Alpha = 0,
        AlignY = Align.END,
        Margin = new Edges(0, 0, 0, 14),
    };

    /// <summary>
    /// SetupEndOfMatchRewards deactivates a label if the reward for winning has no item of its
    /// currency.
    /// </summary>
    private readonly Label m_TextEndOfMatchCustomizationCurrency = RewardLabel(), m_TextEndOfMatchWealth = RewardLabel();
    private readonly Row m_SecondRow = new() { Height = 64, Gap = Space.M, Margin = new Edges(36, 0, 44, 0) };
    private readonly FeedbackIconsHandler m_GameplayFeedbackProgression = new() { Height = 54, Grow = 1 };

    private readonly PictureElement m_BackgroundImage = new Ground();
    private readonly Canvas m_HudCanvas = new() { Name = "Hud", Order = LevelLayers.HUD };
    private readonly Canvas m_FeedbackCanvas = new() { Name = "Feedback", Order = LevelLayers.MESSAGES, StaysPainted = true };
    private readonly Artwork m_5MovesLeftEffect = new(canvas => canvas.Alarm()) { Active = false, BlocksTouches = false };
    private readonly GameplayFeedbackHandler m_GameplayFeedbackHandler = new();
    private readonly LevelRibbon m_LevelRibbon = new(), m_WonRibbon = new();
    private readonly LevelTracker m_RibbonNumber = new()
    {
        Style = TypeScale.Display with { Size = 184 },
        Finish = FestiveText.Gold,
        Position = new Vector2(0, 28),
        m_Gameplay = true,
    };

    private readonly Label m_WonText = new()
    {
        Style = TypeScale.Display with { Size = 132 },
        Finish = FestiveText.Gold,
        Overflow = TextOverflow.SHRINK,
        Margin = new Edges(Space.MARGIN, Space.M),
    };

    private readonly AnimatedMessageHandler m_GameplayFeedbackMessage = new()
    {
        Height = 176,
        AlignY = Align.START,
        Margin = new Edges(Space.MARGIN, 420, Space.MARGIN, 0),
    };

    /// <summary>
    /// Built once and replayed, so they have to be rewound between levels: Initialize does it for
    /// m_ShowAnimation, Setup for the other two.
    /// </summary>
    private readonly Sequence m_ShowAnimation, m_FiveMovesLeftAnim, m_WonAnimation;
    private readonly MatchSettingsController m_SettingsController;

    public GameplayUIManager()
    {
        // The button must exist before the two things that take it in: the settings controller and
        // the top bar. Its click handler refers to the controller, which is assigned one step
        // later; that works because the field is read at the click, not here.
        m_ButtonOptions = new RoundButton(Icons.Gear) { Tone = Palette.Calm, OnClick = () => m_SettingsController!.ToggleSettings() };
        m_SettingsController = new MatchSettingsController(m_ButtonOptions);
        m_BoostersPanel = new Plate
        {
            Corner = 54,
            Height = PowerUpsHeight,
            Solid = true,
            Padding = new Edges(34, 32),
            Children = [new Row { Justify = Justify.BETWEEN, Children = [.. m_PowerUpControllers] }],
        };

        m_CollectionGoalLayout.Children = [.. m_GoalPanels];
        m_CanvasGroupRewards.Children = [m_TextEndOfMatchCustomizationCurrency, m_TextEndOfMatchWealth];
        m_SecondRow.Children = [m_GameplayFeedbackProgression];
        m_TopBar = Bar();
        var top = new Column { Gap = 34, Children = [m_TopBar, m_SecondRow] };
        m_HudCanvas.Children =
        [
            new Column { Justify = Justify.BETWEEN, Margin = new Edges(Space.MARGIN, 64, Space.MARGIN, 72), Children = [top, m_BoostersPanel] },
        ];
        m_FeedbackCanvas.Children =
            [m_ShuffleVFX, m_5MovesLeftEffect, m_GameplayFeedbackHandler, m_LevelRibbon, m_WonRibbon, m_GameplayFeedbackMessage];
        m_LevelRibbon.Children =
        [
            new Label { Text = LevelTexts.Level, Style = TypeScale.Heading, Color = Palette.GoldLight, Position = new Vector2(0, -88) },
            m_RibbonNumber,
        ];
        m_WonRibbon.Children = [m_WonText];

        m_FiveMovesLeftAnim = new Sequence(m_MovesCounter)
            .Append(m_MovesCounter.ScaleTo(1.1f, 0.15f).With(Ease.OUT_QUAD))
            .Append(m_MovesCounter.ScaleTo(1, 0.35f).With(Ease.OUT_BACK));
        // The bars and the ribbon start together at time 0. The bars need 0.32 seconds, the ribbon
        // 0.18 + 0.3 + 0.16 = 0.64, so Show waits for the ribbon. The starting offsets must exceed
        // the space that each block takes up from its screen edge: at the top 64 + 188 + 34 + 64 =
        // 350, below 400, and at the bottom 72 + 240 = 312, below 360. Raise them if the bars
        // grow.
        m_ShowAnimation = new Sequence(m_HudCanvas)
            .Append(top.MoveTo(Vector2.Zero, 0.32f).From(new Vector2(0, -400)).With(Ease.OUT_CUBIC))
            .Insert(0, m_BoostersPanel.MoveTo(Vector2.Zero, 0.32f).From(new Vector2(0, 360)).With(Ease.OUT_CUBIC))
            .Insert(0, m_LevelRibbon.Pass(stay: 0.3f));
        // Takes 0.18 + 1.4 + 0.16 = 1.74 seconds. AnnounceWin starts it without waiting for its
        // end.
        m_WonAnimation = m_WonRibbon.Pass(stay: 1.4f);
    }

    public ScreenSpaceFade m_Fader { get; } = new();
    public PowerUpInstructionsPanel m_PowerUpInstructionsPanel { get; } = new()
    {
        Height = 352,
        AlignY = Align.START,
        Margin = new Edges(28, 28, 28, 0),
    };

    /// <summary>
    /// Initializers run before the constructor body, which can therefore place these in
    /// m_BoostersPanel, in this order.
    /// </summary>
    public PowerUpController[] m_PowerUpControllers { get; } =
    [
        new(POWERUP_TYPE.SINGLE), new(POWERUP_TYPE.ROW), new(POWERUP_TYPE.COLUMN), new(POWERUP_TYPE.SHUFFLER), new(POWERUP_TYPE.GOLDIFIER),
    ];

    /// <summary>The panel with the power-ups.</summary>
    public Element m_BoostersPanel { get; }

    /// <summary>The bar with moves and goals.</summary>
    public Element m_TopBar { get; }

    /// <summary>Shows how close the player is to the next golden booster.</summary>
    public Element m_GoldenBoosterGauge => m_GameplayFeedbackProgression;

    /// <summary>Opens the settings.</summary>
    public ButtonBase m_ButtonOptions { get; }

    /// <summary>Covers the board while a power-up shuffles it.</summary>
    public Element m_ShuffleVFX { get; } = new Artwork(PaintShuffle) { Active = false, BlocksTouches = false };

    /// <summary>
    /// The constructor leaves Owner alone; the finished canvases are handed over here. The settings
    /// controller brings its own canvas, which stays inactive until the panel is opened.
    /// </summary>
    protected override void OnCreated()
    {
        Owner.Add(new Canvas { Name = "Background", Order = LevelLayers.BACKGROUND, Children = [m_BackgroundImage] });
        Owner.Add(m_HudCanvas);
        Owner.Add(m_Fader);
        Owner.Add(new Canvas { Name = "Instructions", Order = LevelLayers.LIFTED, Children = [m_PowerUpInstructionsPanel] });
        Owner.Add(m_FeedbackCanvas);
        Owner.Add(m_SettingsController);
    }

    private Element Bar() => new Paper
    {
        Height = BarHeight,
        Children =
        [
            new Element
            {
                // These four share one area, and Active and Alpha decide which of them is seen.
                // The right margin of 196 keeps them clear of the column with the settings button,
                // which takes 160 + 20 = 180; the left margin leaves room for the moves counter.
                Margin = new Edges(272, 0, 196, 0),
                Children = [m_CollectionGoalLayout, m_ContainerBonusLevel, m_GoldRoot, m_CanvasGroupRewards],
            },
            m_MovesCounter,
            new Column { Width = 160, AlignX = Align.END, Margin = new Edges(0, 24, 20, 14), Gap = 4, Children = [m_ButtonOptions, m_LevelTracker] },
        ],
    };

    /// <summary>
    /// Static because field initializers call it, and those cannot use instance members. The same
    /// holds for PaintShuffle.
    /// </summary>
    private static Label RewardLabel() => new() { Style = TypeScale.Number, Color = Palette.InkSoft };

    private static void PaintShuffle(SKCanvas canvas)
    {
        // Rays and glow share the centre (540, 960), so move them together.
        canvas.DarkCorners(0.5);
        canvas.Rays(540, 960, 900, Palette.Go.Light.Fade(0.35), 12);
        canvas.Glow(540, 960, 560, Palette.GoldLight.Fade(0.28));
    }

    /// <summary>The picture behind the board and its dimming, painted as one: two layers of this size would cost every frame twice as much.</summary>
    private sealed class Ground : PictureElement
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // Has to come before the picture, since whatever is drawn later on a canvas lies on
            // top.
            canvas.Quiet();
            base.Paint(canvas, area);
        }
    }

    /// <summary>The paper background of the top bar.</summary>
    private sealed class Paper : Element
    {
        public Paper() => Solid = true;

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area, 54);
    }

    /// <summary>A piece with "+1" that rises from the board.</summary>
    private sealed class PlusOne : Element
    {
        public PlusOne(IPicture picture)
        {
            (Width, Height, BlocksTouches) = (184, 88, false);
            Children =
            [
                new PictureElement { Picture = picture, Width = 76, Height = 76, AlignX = Align.START, Margin = new Edges(14, 0, 0, 0) },
                new Label { Text = "+1", Style = TypeScale.Heading, Color = Palette.Ivory, Margin = new Edges(80, 0, 0, 0) },
            ];
        }

        /// <summary>
        /// A corner radius of half the height, 88 / 2 = 44, makes both ends fully round.
        /// </summary>
        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Plate(area, area.Height / 2);
    }
}
