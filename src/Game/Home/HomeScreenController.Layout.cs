/*
 * Builds the element tree of the home screen and connects its taps. Field initializers make the
 * parts that need nothing from the instance; the constructor then attaches the handlers that do
 * and sorts the parts into two trees, m_ContainerContent and m_ContainerTopPanel, while m_Room
 * stays outside both. The five main buttons share one place in m_MainButtons, and the tree does
 * not decide between them: SetupButtons and EnableEndlessLoopButton do that later through Show.
 * Positions are fixed numbers on the canvas, so parts that are neighbours on screen depend on each
 * other's values.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Home;

public sealed partial class HomeScreenController
{
    private const float AvatarSize = 148, SettingsSize = 88, CounterHeight = 76, CountersTop = 48, ButtonsHeight = 172;

    /// <summary>
    /// Left, top, right and bottom on the canvas, which m_JewelPlate turns into margins from the
    /// four edges. The plate ends at 1360, and the row of buttons starts at 1428, so 68 units stay
    /// free between them.
    /// </summary>
    private static readonly SKRect PlateArea = new(250, 1216, 830, 1360);

    private readonly AvatarView m_Avatar = new(AvatarSize) { Anchors = Anchors.TopLeft, Pivot = Vector2.Zero, Position = new(28, 26) };
    private readonly RoundButton m_SettingsButton = new(Icons.Gear, SettingsSize)
    {
        Name = "Settings",
        Tone = Palette.Calm,
        Anchors = Anchors.TopRight,
        Pivot = new(1, 0),
        Position = new(-Space.MARGIN, 44),
        OnClick = () => MenusScreenManager.Instance.ShowSettingsPopup(),
    };

    /// <summary>
    /// This shade and the solid bar below take turns: ShowTopPanelFullBackground sets their Active
    /// flags to opposite values. The initial values must stay opposite, too, because they hold
    /// until its first call.
    /// </summary>
    private readonly Element m_ContainerTopPanelMainBackground = new Artwork(PaintShade) { BlocksTouches = false };
    private readonly Element m_ContainerTopPanelFullBackground = new Artwork(PaintBar) { Active = false, Solid = true };

    private readonly TasksButtonHandler m_BuildButtonHandler = new() { Name = "Craft" };
    /// <summary>
    /// These share one place with m_BuildButtonHandler, so two of them active at once would
    /// overlap.
    /// </summary>
    private readonly JewelButton m_NextJewelButton, m_FinishedChapterButton, m_NewChapterButton, m_EndlessRankingButton;
    /// <summary>
    /// Kept in a field because SetupButtons turns the pulse off when there is no next jewel; the
    /// pulse of m_NextJewelButton needs no such switch.
    /// </summary>
    private readonly ButtonAnimation m_NewChapterPulse = new();
    private readonly TimerHandler m_EndlessRankingButtonTimer = new() { Style = TypeScale.Label, Color = Palette.Ivory };
    /// <summary>
    /// Show goes through the children of this element and deactivates those other than the chosen
    /// one. A main button therefore has to be a child of it, and anything else put in here would be
    /// hidden by the next choice.
    /// </summary>
    private readonly Element m_MainButtons;

    /// <summary>The alcove, behind the jewel and so behind everything else in the menus.</summary>
    public HomeRoom m_Room { get; } = new();

    /// <summary>Everything below and beside the jewel.</summary>
    public Element m_ContainerContent { get; } = new() { Name = "Home" };

    /// <summary>The plate below the jewel's stand, visible while the jewel is in the alcove.</summary>
    public JewelPlate m_JewelPlate { get; } = new()
    {
        Margin = new Edges(PlateArea.Left, PlateArea.Top, Canvas.WIDTH - PlateArea.Right, Canvas.HEIGHT - PlateArea.Bottom),
    };

    public PlayButtonHandler m_PlayButtonHandler { get; } = new() { Grow = 1 };

    /// <summary>The large buttons below the jewel: what comes next for it, and play.</summary>
    public Row m_ButtonsContainer { get; } = new() { Name = "Buttons", Gap = Space.S, Height = ButtonsHeight };

    /// <summary>The player, their currencies and the settings.</summary>
    public Element m_ContainerTopPanel { get; } = new() { Name = "TopPanel", AlignY = Align.START, Height = 190 };

    /// <summary>The mark on the settings button, for something new behind it.</summary>
    public Element m_OptionsExclamation { get; } = new Badge { Text = "!", Anchors = Anchors.TopRight, Active = false };

    /// <summary>
    /// Handlers that call instance members are attached here, since a field initializer cannot
    /// refer to the instance. The lambdas read MenusScreenManager.Instance when tapped, so it need
    /// not exist yet while this runs.
    /// </summary>
    public HomeScreenController()
    {
        m_SettingsButton.Add(m_OptionsExclamation);
        m_BuildButtonHandler.OnClick = ShowUpgradePopup;
        m_NextJewelButton = new JewelButton { Name = "NextJewel", Text = HomeTexts.NextJewel, OnClick = ShowMoveToNextJewelPopup };
        m_FinishedChapterButton = new JewelButton { Name = "ChapterFinished", Text = HomeTexts.SetComplete, OnClick = ShowChapterCompletedPopup };
        m_NewChapterButton = new JewelButton { Name = "NewChapter", Text = HomeTexts.NextSet, OnClick = ShowNewChapterStartedPopup };
        m_EndlessRankingButton = new JewelButton { Name = "EndlessRanking", Text = HomeTexts.Ranking, OnClick = ShowEndlessLoopRanking };
        // As a child of the ranking button, the countdown appears and disappears with it and needs
        // no switching of its own.
        m_EndlessRankingButton.Add(new Plate { Anchors = Anchors.Top, Children = [m_EndlessRankingButtonTimer] });
        m_NextJewelButton.AddComponent(new ButtonAnimation());
        m_NextJewelButton.AddComponent(new TutorialHighlightHandler(HighlightedElement.NEXT_JEWEL_BUTTON));
        m_PlayButtonHandler.AddComponent(new TutorialHighlightHandler(HighlightedElement.PLAY_LEVEL_BUTTON));
        m_DiamondTracker.AddComponent(new TutorialHighlightHandler(HighlightedElement.DIAMOND_VISOR));
        m_CollectionValueTracker.AddComponent(new TutorialHighlightHandler(HighlightedElement.WEALTH)
        {
            Ground = TutorialHighlightHandler.LiftedGround.VELVET,
        });
        m_NewChapterButton.AddComponent(m_NewChapterPulse);
        m_Avatar.OnTap = _ => m_Avatar.OpenViewProfilePopup();
        m_GoldTracker.OnClick = () => MenusScreenManager.Instance.NavigateToShop();
        m_LivesTracker.OnClick = () => MenusScreenManager.Instance.OnLivesVisorClicked();
        m_DiamondTracker.OnClick = () => MenusScreenManager.Instance.ShowDiamondsPopup();
        (m_CollectionValueTracker.AlignX, m_CollectionValueTracker.AlignY, m_CollectionValueTracker.Margin) =
            (Align.START, Align.START, new Edges(200, 138, 0, 0));
        // The fixed width keeps the play button, which has Grow = 1, in the same place whichever
        // main button is shown.
        m_MainButtons = new Element
        {
            Width = 360,
            Children = [m_BuildButtonHandler, m_NextJewelButton, m_FinishedChapterButton, m_NewChapterButton, m_EndlessRankingButton],
        };
        m_ButtonsContainer.Children = [m_MainButtons, m_PlayButtonHandler];
        m_ContainerContent.Children =
        [
            new HomeLights(),
            m_JewelPlate,
            new Element
            {
                Margin = new Edges(Space.MARGIN, 1428, Space.MARGIN, 0),
                AlignY = Align.START,
                Height = ButtonsHeight,
                Children = [m_ButtonsContainer],
            },
            PlaceEvents(m_EventContainerManager.m_LeftContainer, Align.START), PlaceEvents(m_EventContainerManager.m_RightContainer, Align.END),
            m_EventContainerManager.m_TopContainer,
            m_GoldSpawner, m_DiamondSpawner, m_LivesSpawner, m_CustomizationSpawner,
        ];
        // The backgrounds come first so that they lie behind the avatar, the settings and the
        // counters. Customization has the same left edge and width as diamonds but sits 100 lower,
        // which makes a second row from 148 to 224.
        m_ContainerTopPanel.Children =
        [
            m_ContainerTopPanelMainBackground, m_ContainerTopPanelFullBackground, m_Avatar, m_SettingsButton,
            Place(m_GoldTracker, 194, 256), PlaceLives(m_LivesTracker), Place(m_DiamondTracker, 728, 212),
            Place(m_CustomizationTracker, 728, 212, CountersTop + 100),
            m_CollectionValueTracker,
        ];
    }

    /// <summary>Places a counter exactly where the home screen has its own, so that the counter of a popup covers that one.</summary>
    public static LivesTracker PlaceLives(LivesTracker counter)
    {
        // Covers 474 to 710, between gold, which ends at 450, and diamonds, which start at 728. A
        // popup that calls PlaceLives gets these same numbers, so the two counters stay aligned if
        // they change.
        Place(counter, 474, 236);
        return counter;
    }

    /// <summary>
    /// Takes the left and top edge but stores the centre, because Position refers to the middle of
    /// the counter here. Gold, with left 194 and width 256, gets 194 + 128 = 322 across and 48 + 38
    /// = 86 down.
    /// </summary>
    private static Element Place(Element counter, float left, float width, float top = CountersTop)
    {
        (counter.Width, counter.Height, counter.Anchors) = (width, CounterHeight, Anchors.TopLeft);
        counter.Position = new Vector2(left + width / 2, top + CounterHeight / 2);
        return counter;
    }

    /// <summary>
    /// Both columns get the same margins and start 328 from the top, so only the side differs
    /// between them.
    /// </summary>
    private static Column PlaceEvents(Column events, Align side)
    {
        (events.AlignX, events.AlignY, events.Margin, events.Gap) = (side, Align.START, new Edges(26, 328, 26, 0), 44);
        return events;
    }

    /// <summary>Keeps the counters legible in front of a bright room.</summary>
    private static void PaintShade(SKCanvas canvas) =>
        canvas.Round(new SKRect(0, 0, Canvas.WIDTH, 230), 0, Palette.Night.Fade(0.55), Palette.Night.Fade(0));

    /// <summary>
    /// The order matters: the shadow goes under the fill, and the gold line goes over it. The line
    /// straddles the lower edge of the bar, from 193 to 199.
    /// </summary>
    private static void PaintBar(SKCanvas canvas)
    {
        var bar = new SKRect(0, 0, Canvas.WIDTH, 196);
        canvas.Shadow(bar, 0, 8, 14, 0.6);
        canvas.Round(bar, 0, Palette.Plum, Palette.Velvet);
        canvas.Round(bar with { Top = bar.Bottom - 3, Bottom = bar.Bottom + 3 }, 0, Palette.GoldLight, Palette.GoldDeep);
    }
}
