/*
 * Builds the bench's elements and wires its taps. They are created once with the popup, and Layout
 * stacks them in four layers: a backdrop, a strip with the two trackers, the content with the tags
 * and the Craft button, and a layer for flying diamonds. Refresh and ShowSteps later fill these
 * same elements with the state of the active jewel. A tap on a tag or on the Craft button goes to
 * EnqueueOrTryCompleteStepAndPerformAnimation, which tries to pay for the step or queues the tap.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.LevelVisuals;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

public sealed partial class PopupUpgradeTaskJewelHandler
{
    // The most steps of a jewel that can be open at a time.
    private const int Tags = 6;

    private static readonly ParticleStyle Glitter = new()
    {
        Rate = 60,
        Duration = 1.2f,
        Area = new(400, 20),
        Size = new(10, 34),
        Speed = new(5, 60),
        Life = new(0.4f, 1.1f),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), SKColors.White, Palette.Gold.WithAlpha(0)],
    };

    private readonly DragSurface m_Backdrop = new() { OnTap = _ => Managers.m_PopupManager.OnBackgroundClicked() };
    /// <summary>
    /// Two elements, because CountWealth shows the strip alone while the content is still hidden.
    /// </summary>
    private readonly Element m_Content = new(), m_TopStrip = new() { BlocksTouches = false };

    private readonly CollectionValueTracker m_CollectionValueTracker = new()
    {
        Anchors = Anchors.TopLeft,
        Pivot = Vector2.Zero,
        Position = new(Space.MARGIN, 64),
    };

    /// <summary>
    /// Untracked before a step is paid for and tracked again when the diamond has landed. The
    /// flight starts from this tracker's receiver.
    /// </summary>
    private readonly CurrencyTracker m_DiamondTracker = new(Global.CURRENCY_TYPE.HARD)
    {
        Anchors = Anchors.TopLeft,
        Pivot = Vector2.Zero,
        Position = new(716, 48),
        Width = 220,
        Height = 76,
        CanAdd = false,
    };

    // A controller of its own, because that of the menus is hidden together with them.
    private readonly AnimatedCoinsController m_Flights = new();
    private readonly CurrencySpawner m_DiamondSpawner = new(Global.CURRENCY_TYPE.HARD) { m_IdleTime = 0.15f };

    private readonly Label m_JewelNameLabel = new()
    {
        Style = TypeScale.Title,
        Finish = FestiveText.Gold,
        Overflow = TextOverflow.SHRINK,
        MaxLines = 1,
        Anchors = Anchors.Point(0.5f, 218 / Canvas.HEIGHT),
        MaxWidth = 960,
    };

    private readonly Label m_TextJewelValue = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.GoldLight,
        Overflow = TextOverflow.SHRINK,
        MaxLines = 1,
    };

    /// <summary>
    /// The views are reused: ShowSteps gives each step to the first inactive one. With seven steps
    /// open, the seventh finds none free and is left out with an error in the log.
    /// </summary>
    private readonly List<JewelStepView> m_StepViews = [.. Enumerable.Range(0, Tags).Select(_ => new JewelStepView())];
    private readonly ProgressBar m_ProgressSlider = new() { Tone = Palette.Prize, Height = 60 };
    private readonly ParticleElement m_ParticlesSlider = new(Glitter);

    /// <summary>
    /// With this pivot, a quarter of the chest, 37.5 of its 150, sticks out past the right end of
    /// the bar. The 70 of padding on the bar's row leaves room for it. SpawnChest starts the big
    /// chest from this position.
    /// </summary>
    private readonly PictureElement m_ChestIcon = new()
    {
        Picture = new PiecePicture(Sprite.CASKET),
        Anchors = Anchors.MiddleRight,
        Pivot = new(0.75f, 0.5f),
        Width = 150,
        Height = 150,
        BlocksTouches = false,
    };

    private readonly Button m_CraftButton = new() { Name = "Craft", Tone = Palette.Craft, Width = 580, Height = 168, Style = TypeScale.Title };

    private readonly CurrencyReceiver m_CraftButtonCurrencyReceiver = new()
    {
        Anchors = Anchors.Middle,
        Width = 80,
        Height = 80,
        BlocksTouches = false,
    };

    protected internal override Element Layout(PopupHandler popup)
    {
        // No dark background: the player is here to see the jewel behind the popup.
        popup.m_ShowBackground = false;
        m_ProgressSlider.Children = [m_ParticlesSlider, m_ChestIcon];
        // The receiver must be a child of the button, because PerformAnimation shakes the
        // receiver's parent when the diamond lands.
        m_CraftButton.Add(m_CraftButtonCurrencyReceiver);
        m_CraftButton.OnClick = TryCompleteNextStep;
        m_CraftButton.AddComponent(new TutorialHighlightHandler(HighlightedElement.STEP_BUTTON));
        // PerformAnimation expects a ShakeController on whatever was tapped and would throw
        // without one.
        foreach (var button in (Element[])[m_CraftButton, .. m_StepViews])
            button.AddComponent(new ShakeController { m_ShakeAmplitude = 1.07f, m_ShakeDuration = 0.25f });
        // Step and cost are read at the tap, not here, since a view gets other steps in the course
        // of its life.
        foreach (var view in m_StepViews)
            view.OnClick = () => EnqueueOrTryCompleteStepAndPerformAnimation(view.GetStepId(), view.m_CurrencyReceiver, view.m_Cost);
        m_Content.Children =
        [
            m_JewelNameLabel,
            new Plate
            {
                Anchors = Anchors.Point(0.5f, 300 / Canvas.HEIGHT),
                Width = 320,
                Height = 76,
                Padding = Space.S / 2,
                Children = [m_TextJewelValue],
            },
            new JewelThreads(m_StepViews, (tag, part) => part.Step == m_StepViews[tag].GetStepId()),
            .. m_StepViews,
            new Panel
            {
                Margin = new Edges(Space.MARGIN, 1476, Space.MARGIN, Space.MARGIN),
                Children =
                [
                    new Column
                    {
                        Gap = Space.S,
                        Justify = Justify.CENTER,
                        Children = [new Element { Height = 120, Padding = new Edges(0, 0, 70, 0), Children = [m_ProgressSlider] }, m_CraftButton],
                    },
                ],
            },
            new CloseButton { Anchors = Anchors.Point(1000 / Canvas.WIDTH, 86 / Canvas.HEIGHT) },
        ];
        m_TopStrip.Children = [m_CollectionValueTracker, m_DiamondTracker];
        // Last of the layers, so that a diamond flies above the tags and buttons, and it lets
        // touches through to them.
        var sky = new Element { BlocksTouches = false };
        sky.AddComponent(m_Flights);
        return new Element { Children = [m_Backdrop, m_TopStrip, m_Content, sky] };
    }
}
