/*
 * Builds the window in which the player looks after the entrance and the featured jewels of a
 * gallery: the home screen, the first choice of an entrance, the wish for a new one, the wait, the
 * result and the photo mode. Field initialisers make the elements that stand alone. The
 * constructor then makes the buttons, lets the Create methods gather them into screens, and builds
 * the animations last, from finished elements. The screens are stacked in m_ContainerUnlocked, so
 * their order there decides what covers what. The fields are kept because methods such as
 * SetupFeaturedJewels fill and move these same elements later.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Gallery;

public sealed partial class GalleryCreatorManager
{
    /// <summary>
    /// The home screen shows the entrance through an opening 1230 units high. The picture itself is
    /// as tall as the canvas and is pushed up by 290, so its part from 290 to 290 + 1230 = 1520 can
    /// be seen. PaintVelvet ends its fade at the same EntranceHeight, so the two move together.
    /// </summary>
    private const float EntranceHeight = 1230, SkyLeftOut = 290, SlotWidth = 196, SlotHeight = 290, HeightOfWords = 210, SecondsOfIntro = 0.25f;

    /// <summary>
    /// Both are canvas coordinates, which Within turns into margins. Shelf starts at 1186, 44 above
    /// the lower edge of the entrance, and so overlaps it. Painting holds the unfinished as well as
    /// the finished picture, so the frame stays in place between waiting and result. The glow,
    /// texts and buttons around it have fixed numbers of their own and must be moved along with it.
    /// </summary>
    private static readonly SKRect Shelf = new(Space.MARGIN, 1186, Canvas.WIDTH - Space.MARGIN, 1650), Painting = new(116, 216, 964, 1414);

    private readonly SectionNotice m_ContainerLocked = new(Show("porthole"), Show("veil"), Show("harbour"));
    private readonly Element m_ContainerUnlocked = new();
    private readonly Element m_ContainerHome, m_ContainerEntranceAI, m_ContainerEntrancePremade, m_ContainerWaiting, m_ContainerResult;

    // Home.
    private readonly PictureElement m_ImageEntrance = new() { Height = Canvas.HEIGHT, AlignY = Align.START, Position = new(0, -SkyLeftOut) };

    /// <summary>
    /// A field initialiser cannot refer to the instance, so OnLikesClicked has to be static. A
    /// handler that needs the manager must be attached in the constructor.
    /// </summary>
    private readonly LikesButton m_ButtonLikes = new()
    {
        Name = "Likes",
        Width = 384,
        Height = 104,
        Anchors = Anchors.TopLeft,
        Pivot = Vector2.Zero,
        Position = new(Space.MARGIN, 48),
        OnClick = OnLikesClicked,
    };

    private readonly Button m_ButtonEditEntrance;
    /// <summary>
    /// The index of a slot is also the position of its jewel in the list of favourites:
    /// SetupFeaturedJewels fills the slots by index, and MoveJewelToAnotherSlot passes an index on
    /// as the new position. The order of this array must therefore match the order on the screen.
    /// </summary>
    private readonly GalleryFeaturedJewelHandler[] m_FeaturedJewels =
        [.. Enumerable.Range(0, Global.MAX_FAVOURITE_JEWELS).Select(_ => new GalleryFeaturedJewelHandler { Grow = 1 })];

    private readonly ChooseJewelHandler m_ChooseJewelHandler = new();
    private readonly Sequence m_AnimationShowHome;

    // The first visit.
    private readonly GalleryCreatorButtonHandler[] m_PredefinedButtons =
        [.. Enumerable.Range(0, 6).Select(_ => new GalleryCreatorButtonHandler { Height = 590 })];
    private readonly Button m_ButtonAcceptPredefined;

    // The wish for a new entrance.
    private readonly TextField m_PromptInput = new()
    {
        Name = "Wish",
        Height = 250,
        IsMultiline = true,
        Limit = 150,
        Style = TypeScale.Body with { Size = 40 },
    };

    private readonly Button m_ButtonGenerate;
    private readonly Row m_AIGallerySlots = new() { Gap = 18 };
    private readonly ScrollView m_ScrollRectAIGallerySlots;
    private readonly Element m_ContainerPromptGallerySlots;
    private readonly Sequence m_ShowInputAnimation;

    // The new picture.
    private readonly Label m_TextWish = new() { Color = Palette.Mist };
    private readonly RollingTextFader m_WishFader = new() { m_BetweenCharsDelay = 0.04f };
    private readonly PictureElement m_ImageResult = new();
    private readonly Button m_ButtonResultBack, m_ButtonResultSave, m_ButtonResultAccept;
    private readonly Element m_ContainerOndine, m_ContainerSaveConfirmation;
    /// <summary>
    /// Centred on a row 210 high, an avatar of 246 reaches 18 beyond it above and below.
    /// </summary>
    private readonly AvatarView m_Ondine = new(HeightOfWords + 36) { Anchors = Anchors.MiddleLeft, Pivot = new(0, 0.5f) };
    private readonly Row m_GallerySlotsSaveConfirmation = new() { Gap = 18 };
    private readonly ScrollView m_ScrollRectGallerySlotsSaveConfirmation;
    private readonly Sequence m_ShowSaveConfirmationAnimation;

    /// <summary>On the corner of the picture, while the server is busy with it.</summary>
    private readonly CloseButton m_ButtonLeave = new() { Anchors = Anchors.TopLeft, Position = new(Painting.Right, Painting.Top) };

    // Photo mode.
    private readonly Element m_ContainerPhotoMode, m_CanvasGroupPhotoModeUI;
    private readonly PictureElement m_ImagePhotoMode = new();

    private readonly RoundButton m_ContainerShare = new(Icons.Share, 104)
    {
        Name = "Share",
        Tone = Palette.Calm,
        Anchors = Anchors.TopRight,
        Position = new(-92, 104),
    };

    private readonly Label m_TextLikes = new() { Style = TypeScale.Number, Color = Palette.GoldLight, Margin = new Edges(Space.M, Space.S) };

    /// <summary>
    /// The order matters, because a Create method reads the fields at the moment it runs. The
    /// buttons must exist before the screens that list them, and m_ContainerOndine before
    /// CreateResult; otherwise null would end up among the children.
    /// </summary>
    public GalleryCreatorManager()
    {
        Active = false;
        m_ButtonEditEntrance = new Button
        {
            Text = GalleryTexts.Change,
            Glyph = Icons.Pencil,
            Style = TypeScale.Body with { Weight = FontWeight.BOLD },
            OnClick = OnEditClicked,
        };
        m_ButtonAcceptPredefined = new Button { Text = GalleryTexts.Open, Style = TypeScale.Title, OnClick = OnConfirmPredefinedGallery };
        m_ButtonGenerate = new Button { Name = "Paint", Style = TypeScale.Title with { Size = 60 }, OnClick = OnCreatePromptClicked };
        m_ButtonResultBack = new Button { Text = GalleryTexts.Discard, Glyph = Icons.Cross, Tone = Palette.Calm, Grow = 2 };
        m_ButtonResultSave = new Button { Text = GalleryTexts.Keep, Style = TypeScale.Title, Grow = 3 };
        m_ButtonResultAccept = new Button { Text = LocalizedTexts.Replace };
        (m_ButtonLeave.OnClick, m_ContainerShare.OnClick) = (Leave, OnShareClicked);
        m_PromptInput.Placeholder = GalleryTexts.DescribeHint;
        m_PromptInput.OnChange = OnPromptChanged;

        // The shelf is handed out as well, because only the intro animation needs it once the
        // screen is built.
        m_ContainerHome = CreateHome(out var shelf);
        m_ContainerEntrancePremade = CreateFirstVisit();
        m_ContainerPromptGallerySlots = new Column
        {
            Gap = Space.S,
            Children = [new SectionTitle { Text = GalleryTexts.YourPictures }, m_ScrollRectAIGallerySlots = CreateSlots(m_AIGallerySlots)],
        };
        var prompt = new PopupPaper
        {
            Title = GalleryTexts.NewEntrance,
            Gap = Space.S,
            Rows = [new Label { Text = GalleryTexts.DescribeDoor, Color = Palette.InkSoft }, m_PromptInput, m_ContainerPromptGallerySlots],
            Foot = new Element { Width = 580, Height = 132, Children = [m_ButtonGenerate] },
        };
        // Closing the paper leads back to the home screen and leaves the text in m_PromptInput
        // untouched here.
        prompt.CloseButton.OnClick = () => SetScreen(CreatorScreen.HOME);
        m_ContainerEntranceAI = new Element
        {
            Children =
            [
                new Artwork(canvas => canvas.Dim()) { Solid = true }, prompt,
                new CurrencyTracker(Global.CURRENCY_TYPE.AI_TICKETS)
                {
                    Width = 244,
                    Height = 84,
                    Anchors = Anchors.TopRight,
                    Position = new(-158, 90),
                    OnClick = OnAITicketsButtonClicked,
                },
            ],
        };
        m_TextWish.AddComponent(m_WishFader);
        m_ContainerWaiting = CreateWaiting();
        m_ContainerOndine = CreateWordsOfOndine();
        m_ContainerResult = CreateResult();
        var replace = new PopupPaper
        {
            Title = GalleryTexts.WhichGoes,
            Rows =
            [
                m_ScrollRectGallerySlotsSaveConfirmation = CreateSlots(m_GallerySlotsSaveConfirmation),
                new Label { Text = GalleryTexts.WhichGoesDesc, Style = TypeScale.Label, Color = Palette.Craft.Base },
            ],
            Foot = new Element { Width = 580, Height = 132, Children = [m_ButtonResultAccept] },
        };
        m_ContainerSaveConfirmation = new Element { Active = false, Children = [new Artwork(canvas => canvas.Dim()) { Solid = true }, replace] };
        // Only the question is hidden. The result stays below it, so the player can still keep or
        // discard the picture.
        replace.CloseButton.OnClick = () => m_ContainerSaveConfirmation.Active = false;
        // Added after CreateResult has set the children, so it comes last and covers the whole
        // result, buttons included.
        m_ContainerResult.Add(m_ContainerSaveConfirmation);
        m_CanvasGroupPhotoModeUI = CreatePhotoControls();
        // The controls are a single element above the picture, so they can be switched without
        // touching the picture itself.
        m_ContainerPhotoMode = new Element
        {
            Active = false,
            Solid = true,
            Children = [m_ImagePhotoMode, m_CanvasGroupPhotoModeUI],
            OnTap = _ => TogglePhotoModeUI(),
        };

        // Later children lie on top. The leave button follows the waiting and result screens
        // because it sits on the corner of their picture. The dragged jewel comes after the home
        // screen so that it passes over the slots, and the photo mode is last so that it covers
        // everything else.
        m_ContainerUnlocked.Children =
        [
            m_ContainerHome, m_ContainerEntranceAI, m_ContainerEntrancePremade, m_ContainerWaiting, m_ContainerResult,
            m_ButtonLeave, m_DraggableJewelSlot, m_ChooseJewelHandler,
            m_ContainerPhotoMode,
        ];
        Children = [m_ContainerLocked, m_ContainerUnlocked];
        // The position is an offset from the place that the margins give, so zero is where the
        // shelf rests. It starts 90 lower and rises within a quarter of a second.
        m_AnimationShowHome = new Sequence(this).Append(shelf.MoveTo(Vector2.Zero, SecondsOfIntro).From(new Vector2(0, 90)).With(Ease.OUT_CUBIC));
        m_ShowInputAnimation = ComeUp(prompt);
        m_ShowSaveConfirmationAnimation = ComeUp(replace);
    }

    /// <summary>The jewel that is being dragged.</summary>
    public GalleryFeaturedJewelHandler m_DraggableJewelSlot { get; } = new() { Active = false, BlocksTouches = false, Anchors = Anchors.TopLeft };

    /// <summary>Shown while an entrance is loading.</summary>
    public IPicture m_SpriteGalleryLoading { get; } = new PaintedPicture((canvas, area) => PaintBareWall(canvas, area, degrees: 0));

    /// <summary>Shown in place of an entrance that could not be loaded.</summary>
    public IPicture m_SpriteGalleryError { get; } = new PaintedPicture((canvas, area) => PaintBareWall(canvas, area, degrees: 12));

    /// <summary>
    /// Returns the home screen, and through the out parameter the shelf inside it. The shelf must
    /// be assigned before the returned element is built, because it is one of its children.
    /// </summary>
    private Element CreateHome(out Element shelf)
    {
        // The shelf is 1650 - 1186 = 464 high. A margin of 98 above keeps the slots clear of the
        // two labels, and with 32 below, 464 - 98 - 32 = 334 remains for the jewels.
        var featured = new Row { Gap = 18, Margin = new Edges(32, 98, 32, 32), Children = [.. m_FeaturedJewels] };
        featured.AddComponent(new TutorialHighlightHandler(HighlightedElement.GALLERY_SECTION_FEATURED)
        {
            Ground = TutorialHighlightHandler.LiftedGround.VELVET,
        });
        // The highlight belongs to the slot and not to a jewel, so it stays on the first place
        // when the jewels are reordered.
        m_FeaturedJewels[0].AddComponent(new TutorialHighlightHandler(HighlightedElement.GALLERY_SECTION_FEATURED_FIRST_SLOT));
        var photo = new RoundButton(Icons.Photo, 104)
        {
            Name = "Photo",
            Tone = Palette.Calm,
            Anchors = Anchors.TopRight,
            Position = new(-92, 100),
            OnClick = OnSeeEntranceClicked,
        };
        shelf = new Element
        {
            Margin = Within(Shelf),
            Children =
            [
                new Plate { Corner = 54 },
                new Label
                {
                    Text = LocalizedTexts.FeaturedJewelry,
                    Style = TypeScale.Heading with { Size = 42 },
                    Color = Palette.GoldLight,
                    AlignX = Align.START,
                    AlignY = Align.START,
                    Margin = new Edges(40, 22, 0, 0),
                },
                new Label
                {
                    Text = GalleryTexts.DragToOrder,
                    Style = TypeScale.Caption,
                    Color = Palette.Mist,
                    AlignX = Align.END,
                    AlignY = Align.START,
                    Margin = new Edges(0, 36, 40, 0),
                },
                featured,
            ],
        };
        // The picture is taller than its opening, so without Clip it would run on below the
        // entrance. The velvet has to follow it to fade its lower edge, and lets touches through
        // because it spans the whole screen.
        return new Element
        {
            Children =
            [
                new Element { Height = EntranceHeight, AlignY = Align.START, Clip = true, Children = [m_ImageEntrance] },
                new Artwork(PaintVelvet) { BlocksTouches = false },
                m_ButtonLikes, photo,
                new Element { Margin = new Edges(680, 1040, Space.MARGIN, 0), Height = 112, AlignY = Align.START, Children = [m_ButtonEditEntrance] },
                shelf,
            ],
        };
    }

    /// <summary>
    /// Six buttons in three columns make two rows. With the gap they take 590 + 24 + 590 = 1204, so
    /// the grid ends at 196 + 1204 = 1400 and leaves room for the button below.
    /// </summary>
    private Element CreateFirstVisit() => new()
    {
        Solid = true,
        Children =
        [
            new Artwork(canvas => canvas.Quiet()),
            Headline(GalleryTexts.ChooseEntrance),
            new Grid
            {
                Columns = 3,
                Gap = 24,
                Margin = new Edges(Space.MARGIN, 196, Space.MARGIN, 0),
                AlignY = Align.START,
                Children = [.. m_PredefinedButtons],
            },
            new Element { Width = 580, Height = 154, Anchors = Anchors.Top, Position = new(0, 1526), Children = [m_ButtonAcceptPredefined] },
        ],
    };

    /// <summary>
    /// The glow is centred on 540, the middle between the sides of Painting at 116 and 964, and
    /// comes before the frame so that it shines from behind. The texts start at 1460, below the
    /// frame's end at 1414.
    /// </summary>
    private Element CreateWaiting() => new()
    {
        Solid = true,
        Children =
        [
            new Artwork(canvas =>
            {
                canvas.Quiet();
                canvas.Glow(540, 780, 760, Palette.Candle.Fade(0.5));
            }),
            new PictureFrame { Margin = Within(Painting), Children = [new UnfinishedPainting()] },
            new Column
            {
                Margin = new Edges(110, 1460, 110, 0),
                Gap = Space.S,
                AlignY = Align.START,
                Children =
                [
                    new Label { Text = GalleryTexts.BeingPainted, Style = TypeScale.Title, Finish = FestiveText.Gold, Color = SKColors.White },
                    m_TextWish,
                ],
            },
        ],
    };

    /// <summary>
    /// Rays and glow come before the frame and the glints after it, so the picture shines from
    /// behind and sparkles in front. The buttons end at 1456 + 150 = 1606, above the words of
    /// Ondine, which start at 1660.
    /// </summary>
    private Element CreateResult() => new()
    {
        Solid = true,
        Children =
        [
            new Artwork(canvas => canvas.Quiet()),
            new TurningRays(1200, Palette.Candle.Fade(0.4)) { Anchors = Anchors.TopLeft, Position = new(540, 780), BlocksTouches = false },
            new Artwork(canvas => canvas.Glow(540, 780, 760, Palette.GoldLight.Fade(0.6))),
            Headline(GalleryTexts.YourNewEntrance),
            new PictureFrame { Margin = Within(Painting), Children = [m_ImageResult] },
            new Artwork(canvas => canvas.Glints(new SKRect(60, 190, 1020, 1400), 30, 11)) { BlocksTouches = false },
            new Row
            {
                Gap = Space.S,
                Height = 150,
                AlignY = Align.START,
                Margin = new Edges(110, 1456, 110, 0),
                Children = [m_ButtonResultBack, m_ButtonResultSave],
            },
            m_ContainerOndine,
        ],
    };

    private Element CreateWordsOfOndine() => new()
    {
        Height = HeightOfWords,
        AlignY = Align.START,
        Margin = new Edges(Space.MARGIN, 1660, Space.MARGIN, 0),
        Children =
        [
            new Panel
            {
                // The panel starts at 105, behind the middle of the avatar. Its padding adds
                // 157.5, so the text begins at 262.5, just past the avatar's 246.
                Margin = new Edges(HeightOfWords / 2, 0, 0, 0),
                Padding = new Edges(HeightOfWords * 0.75f, Space.S, Space.M, Space.S),
                Children = [new Label { Text = GalleryTexts.OndineLikesIt, Color = Palette.Ink }],
            },
            m_Ondine,
        ],
    };

    private Element CreatePhotoControls() => new()
    {
        Children =
        [
            new Artwork(canvas => canvas.Round(new SKRect(0, 0, Canvas.WIDTH, 240), 0, Palette.Night.Fade(0.5), Palette.Night.Fade(0))),
            new RoundButton(Icons.Cross, 104)
            {
                Name = "ClosePhoto",
                Tone = Palette.Calm,
                Anchors = Anchors.TopLeft,
                Position = new(92, 104),
                OnClick = ClosePhotoMode,
            },
            m_ContainerShare,
            new Plate { Anchors = Anchors.Bottom, Position = new(0, -118), Children = [m_TextLikes] },
        ],
    };

    /// <summary>
    /// Each call needs a row of its own, because the row becomes a child of the new view. The
    /// height is that of a slot and 40 to spare, 330 in all.
    /// </summary>
    private static ScrollView CreateSlots(Row slots) => new() { ScrollsX = true, ScrollsY = false, Height = SlotHeight + 40, Children = [slots] };

    /// <summary>
    /// The text shrinks instead of wrapping, so a long translation still fits. The line ends at 50
    /// + 120 = 170, above the grid at 196 and the painting at 216.
    /// </summary>
    private static Label Headline(string text) => new()
    {
        Text = text,
        Style = TypeScale.Title with { Size = 80 },
        Finish = FestiveText.Gold,
        Color = SKColors.White,
        Height = 120,
        AlignY = Align.START,
        Margin = new Edges(Space.MARGIN, 50, Space.MARGIN, 0),
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    /// <summary>
    /// Turns a rectangle on the canvas into distances from the four edges. Painting, for example,
    /// gets 116 on the left, 216 above, and the canvas width less 964 on the right. This holds only
    /// inside a parent that fills the canvas, because margins count from the parent's edges.
    /// </summary>
    private static Edges Within(SKRect area) => new(area.Left, area.Top, Canvas.WIDTH - area.Right, Canvas.HEIGHT - area.Bottom);

    /// <summary>
    /// Join runs the fade together with the growth; with Append it would start only after it.
    /// OUT_BACK goes slightly beyond full size before it settles.
    /// </summary>
    private static Sequence ComeUp(Element paper) => new Sequence(paper)
        .Append(paper.ScaleTo(1, SecondsOfIntro).From(new Vector2(0.85f)).With(Ease.OUT_BACK))
        .Join(paper.FadeTo(1, SecondsOfIntro).From(0f));

    /// <summary>
    /// The room is looked up when the picture is painted, not when the element is made. The scene
    /// must match one in Room.All exactly, because the result is used without a check for null.
    /// </summary>
    private static PictureElement Show(string scene) => new()
    {
        Picture = new FinePicture((canvas, area) => canvas.RoomPicture(Room.All.Find(room => room.Scene == scene)!, area), edge: 440),
    };

    /// <summary>Fades the entrance into the velvet on which the jewels lie.</summary>
    private static void PaintVelvet(SKCanvas canvas)
    {
        canvas.Round(new SKRect(0, 0, Canvas.WIDTH, 260), 0, Palette.Night.Fade(0.55), Palette.Night.Fade(0));
        // The fade ends in the same plum with which the next area begins, and that area starts 2
        // units earlier, so no seam shows between them. From 260 to 960 nothing is painted, and
        // the entrance stays clear.
        canvas.Round(new SKRect(0, 960, Canvas.WIDTH, EntranceHeight), 0, Palette.Night.Fade(0), Palette.Plum);
        canvas.Round(new SKRect(0, EntranceHeight - 2, Canvas.WIDTH, Canvas.HEIGHT), 0, Palette.Plum, Palette.Night);
    }

    /// <summary>A wall with an empty frame, which hangs crooked if the picture could not be loaded.</summary>
    private static void PaintBareWall(SKCanvas canvas, SKRect area, float degrees)
    {
        canvas.Round(area, 0, Palette.Mauve, Palette.Velvet, Palette.Plum);
        // Half the side of the square frame is 24% of the shorter side, and its centre lies at 36%
        // of the height. In an area of 1000 by 2000 from the origin, half is 240 and the middle
        // 720, so the frame spans 260 to 740 across and 480 to 960 down.
        var (half, middle) = (MathF.Min(area.Width, area.Height) * 0.24f, area.Top + area.Height * 0.36f);
        canvas.Save();
        // Turns about the middle of the frame's upper edge, as if it hung from a nail there. The
        // wall is already painted and stays straight, and Restore keeps the turn from reaching
        // whatever is drawn next on this canvas.
        canvas.RotateDegrees(degrees, area.MidX, middle - half);
        var frame = new SKRect(area.MidX - half, middle - half, area.MidX + half, middle + half);
        canvas.Outline(frame, half * 0.14f, half * 0.12f, Palette.GoldLight, Palette.GoldDeep);
        canvas.Restore();
    }
}
