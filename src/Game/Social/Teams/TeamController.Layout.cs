using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Social;

public sealed partial class TeamController
{
    private const float HeaderTop = 40, HeaderHeight = 164, PeopleStand = 1210;

    private readonly SectionNotice m_ContainerLocked = new(Hang(3), Hang(0), Hang(4)), m_ContainerError = new(Hang(3), Hang(0), Hang(4));
    private readonly RadialLoading m_ContainerLoading = new() { Anchors = Anchors.Middle, Color = Palette.GoldLight };

    private readonly Element m_ContainerWelcome = new();
    private readonly Label m_WelcomeTitle = new()
    {
        Style = TypeScale.Title with { Size = 80 },
        Color = SKColors.White,
        Finish = FestiveText.Gold,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_WelcomeText = new() { Style = TypeScale.Body, Color = Palette.Ivory };
    private readonly Button m_JoinATeamButton = new()
    {
        Name = "JoinATeam",
        Style = TypeScale.Title,
        Height = 166,
        AlignY = Align.START,
        Margin = new Edges(230, 1440, 230, 0),
    };

    private readonly Element m_ContainerNoTeam = new() { Margin = new Edges(Space.MARGIN, 60, Space.MARGIN, BottomBar.HEIGHT + 50) };
    private readonly Label m_SheetTitle = new() { Style = TypeScale.Title with { Size = 80 }, Color = SKColors.White, Finish = FestiveText.Gold };
    private readonly ChoiceGroup m_Pages = new();
    private readonly Tab m_FindTab = new(), m_CreateTab = new();
    private readonly Column m_ContainerJoin = new() { Gap = Space.M };
    private readonly TextField m_InputFieldSearchTeam = new() { Name = "SearchTeam", Grow = 1, Height = 98 };
    private readonly RoundButton m_ButtonSearchTeam = new(Icons.Search, 98) { Name = "Search", Tone = Palette.Calm, AlignY = Align.CENTER };
    private readonly ScrollView m_ScrollRectTeamJoinable = new();
    private readonly Repeater<TeamJoinableEntryHandler> m_JoinableTeams;
    private readonly RadialLoading m_ListLoading = new() { Anchors = Anchors.Middle, Color = Palette.GoldDeep };
    private readonly Label m_NoTeams = new() { Style = TypeScale.Body with { Size = 42 }, Color = Palette.InkSoft, Margin = new Edges(60, 0) };
    private readonly Element m_ContainerCreate = new();
    private readonly Button m_CreateButton = new()
    {
        Name = "Create",
        Style = TypeScale.Heading with { Size = 56 },
        Height = 160,
        Margin = new Edges(140, 0),
        AlignY = Align.END,
    };
    private readonly TeamCreationHandler m_TeamCreationHandler;

    private readonly Element m_ContainerMyTeam = new();
    private readonly PictureElement m_TeamBanner = new()
    {
        Width = 178,
        Height = 214,
        Anchors = Anchors.TopLeft,
        Pivot = new Vector2(0.5f, 0),
        Position = new Vector2(112, -14),
    };
    private readonly Label m_TeamName = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.Ivory,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_TeamWealth = new()
    {
        Name = "TeamWealth",
        Style = TypeScale.Number with { Size = 36 },
        Color = Palette.GoldLight,
        AlignX = Align.START,
    };
    private readonly ShakeController m_WealthShake = new();
    private readonly RoundButton m_InfoButton = new(Icons.About, 104)
    {
        Name = "TeamInfoButton",
        Tone = Palette.Calm,
        Anchors = Anchors.MiddleRight,
        Pivot = new Vector2(1, 0.5f),
        Position = new Vector2(-32, 0),
    };
    private readonly Badge m_ExclamationNewRequests = new() { Text = "!", Position = new Vector2(-8, 8) };

    public TeamController()
    {
        Active = false;
        m_TeamCreationHandler = new TeamCreationHandler(m_CreateButton);
        LayOutWelcome();
        m_JoinableTeams = new(LayOutSheet(), () => new TeamJoinableEntryHandler());
        LayOutTeam();
        Children = [m_ContainerLocked, m_ContainerWelcome, m_ContainerNoTeam, m_ContainerMyTeam, m_ContainerLoading, m_ContainerError];
    }

    public ChatController m_ChatController { get; } = new();

    private void ShowOnly(Element view)
    {
        foreach (var child in Children) child.Active = child == view;
    }

    private void LayOutWelcome()
    {
        m_JoinATeamButton.OnClick = OnJoinATeamClicked;
        m_ContainerWelcome.Children =
        [
            Stand("CORVIN", 232, 810), Stand("MARIBEL", 850, 870), Stand("ONDINE", 446, 970),
            new Plate
            {
                Corner = 54,
                Height = 214,
                AlignY = Align.START,
                Margin = new Edges(Space.MARGIN, PeopleStand - 20, Space.MARGIN, 0),
                Children = [new Column { Justify = Justify.CENTER, Children = [m_WelcomeTitle, m_WelcomeText] }],
            },
            m_JoinATeamButton,
        ];
    }

    /// <summary>Returns the column for the list of teams.</summary>
    private Column LayOutSheet()
    {
        (m_ButtonSearchTeam.OnClick, m_InputFieldSearchTeam.OnSubmit) = (SearchTeam, _ => m_ButtonSearchTeam.Click());
        m_FindTab.Group = m_CreateTab.Group = m_Pages;
        m_Pages.OnChange = page =>
        {
            (m_ContainerJoin.Active, m_ContainerCreate.Active) = (page == m_FindTab, page == m_CreateTab);
            if (page == m_CreateTab) m_TeamCreationHandler.SetupCreate();
        };

        var teams = new Column { Gap = 16, Padding = new Edges(4, 4, 26, Space.S) };
        m_ScrollRectTeamJoinable.Children = [teams, new ScrollBar()];
        m_ContainerJoin.Children =
        [
            new Row { Gap = Space.S, Children = [m_InputFieldSearchTeam, m_ButtonSearchTeam] },
            new Element { Grow = 1, Children = [m_ScrollRectTeamJoinable, m_ListLoading, m_NoTeams] },
        ];
        m_ContainerCreate.Children = [m_TeamCreationHandler, m_CreateButton];
        m_ContainerNoTeam.Children =
        [
            new Panel
            {
                Margin = new Edges(0, 84, 0, 0),
                Padding = new Edges(Space.L, 100, Space.L, Space.M),
                Children =
                [
                    new Column
                    {
                        Gap = Space.M,
                        Children =
                        [
                            new Row { Gap = Space.S, Children = [m_FindTab, m_CreateTab] },
                            new Element { Grow = 1, Children = [m_ContainerJoin, m_ContainerCreate] },
                        ],
                    },
                ],
            },
            new Plate
            {
                Corner = 52,
                Height = 140,
                MinWidth = 480,
                AlignX = Align.CENTER,
                AlignY = Align.START,
                Padding = new Edges(70, 0),
                Children = [m_SheetTitle],
            },
        ];
        return teams;
    }

    private void LayOutTeam()
    {
        m_InfoButton.OnClick = OnInfoClicked;
        m_InfoButton.Add(m_ExclamationNewRequests);
        m_TeamWealth.AddComponent(m_WealthShake);
        m_ChatController.Margin = new Edges(0, HeaderTop + HeaderHeight - 50, 0, BottomBar.HEIGHT);
        m_ContainerMyTeam.Children =
        [
            m_ChatController,
            new Plate
            {
                Corner = 48,
                Height = HeaderHeight,
                AlignY = Align.START,
                Margin = new Edges(Space.MARGIN, HeaderTop, Space.MARGIN, 0),
                Padding = 0,
                Children =
                [
                    m_TeamBanner,
                    new Column { Gap = 4, Justify = Justify.CENTER, Margin = new Edges(228, 0, 160, 0), Children = [m_TeamName, m_TeamWealth] },
                    m_InfoButton,
                ],
            },
        ];
    }

    private static SpeakingFigure Stand(string pose, float x, float height) => new()
    {
        Pose = pose,
        Part = 0.86f,
        Width = 420,
        Height = height,
        Anchors = Anchors.TopLeft,
        Pivot = new Vector2(0.5f, 1),
        Position = new Vector2(x, PeopleStand),
    };

    private static PictureElement Hang(int banner) => new() { Picture = new FinePicture(TeamBanner.All[banner].Draw, edge: 440) };
}
