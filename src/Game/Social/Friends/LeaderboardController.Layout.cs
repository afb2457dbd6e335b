/*
 * Creates the elements of the social screen and joins them into one tree: a notice, and a
 * container with the main tabs, the galleries, and the paper that friends and rankings share. The
 * constructor first makes the repeaters and connects the tabs and buttons, then lets each LayOut
 * method fill its own panel. Afterwards the loading and building methods of the class only fill
 * repeaters, set texts and switch elements on or off. SetupTexts is separate from the constructor,
 * so the labels and tabs stay without their texts until it is called.
 */
using System.Numerics;
using Starveil.Characters;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Settings;
using Starveil.Ui;

namespace Starveil.Social;

public sealed partial class LeaderboardController
{
    private const float SmallGap = 14;

    private readonly SectionNotice m_Notice = new(Show(3, 2), Show(0, 8), Show(7, 5));
    /// <summary>
    /// The bottom margin includes the height of the bottom bar, so that the content ends above it.
    /// </summary>
    private readonly Column m_ContainerUnlocked = new() { Gap = Space.S, Margin = new Edges(0, 48, 0, BottomBar.HEIGHT + 40) };

    private readonly ChoiceGroup m_Tabs = new();
    private readonly Tab m_ButtonGalleries = new() { Look = TabLook.VELVET }, m_ButtonFriends = new() { Look = TabLook.VELVET };
    private readonly Tab m_ButtonPlayers = new() { Look = TabLook.VELVET };
    private readonly Badge m_FriendsExclamation = News(), m_RequestsExclamation = News();

    private readonly Element m_PanelGalleries = new() { Grow = 1 };
    private readonly ScrollView m_VerticalScrollRect = new() { Clip = false };
    /// <summary>
    /// LoadGalleries hides this column as a whole while it waits, so both strips and their titles
    /// vanish and return together.
    /// </summary>
    private readonly Column m_GalleryStrips = new() { Gap = Space.S };
    private readonly Label m_TitlePopular = Heading(), m_TitleFriends = Heading();
    /// <summary>
    /// Only the friends' strip gets free places. It has as many as CountFreePlaces can return at
    /// most, which happens when no friend has a gallery to show.
    /// </summary>
    private readonly GalleryStrip m_PopularStrip = new(), m_FriendsStrip = new(PlacesForFriends);
    private readonly RadialLoading m_LoadingGalleries = Waiting(Palette.GoldLight);

    /// <summary>
    /// The common background of the friends and the rankings. The galleries lie outside it.
    /// </summary>
    private readonly Panel m_Paper = new() { Grow = 1, Padding = Space.M, Margin = new Edges(Space.MARGIN, 0) };

    private readonly Column m_PanelFriends = new() { Gap = 20 };
    private readonly ChoiceGroup m_FriendTabs = new();
    private readonly Tab m_ButtonFriendsList = new(), m_ButtonFriendsRequests = new();
    private readonly Column m_PageOfFriends = new() { Gap = 20, Grow = 1 };
    private readonly Element m_PageOfRequests = new() { Grow = 1 };
    private readonly Button m_InviteButton = Small(Icons.Share, Palette.Calm), m_AddButton = Small(Icons.AddPerson, Palette.Go);
    private readonly Card m_ContainerAccount = new() { Padding = new Edges(Space.S, 18) };
    private readonly Label m_AboutAccount = new()
    {
        Style = TypeScale.Label with { Weight = FontWeight.SEMI_BOLD },
        Color = Palette.Ink,
        AlignX = Align.START,
    };
    private readonly Button m_ConnectButton = Small(Icons.Outside, Palette.Info, grow: 2);
    private readonly ScrollView m_ListOfFriends = new(), m_ListOfRequests = new();
    /// <summary>
    /// Created once, like the places in the strip. BuildFriendsAndRequests switches on the first
    /// ones and hides the others.
    /// </summary>
    private readonly FreeFriendRow[] m_FreePlaces = [.. Enumerable.Range(0, PlacesForFriends).Select(_ => new FreeFriendRow())];
    /// <summary>
    /// The repeaters are assigned in the constructor, because they need the columns inside the
    /// scroll views, and a field initialiser cannot use other instance fields.
    /// </summary>
    private readonly Repeater<LeaderboardEntryHandler> m_Friends;
    private readonly Repeater<FriendRequestEntryHandler> m_Requests;
    private readonly RadialLoading m_LoadingFriends = Waiting(Palette.GoldDeep);
    private readonly Label m_ErrorFriends = Problem();
    private readonly Column m_ContainerNoRequests = new() { Gap = Space.M, Justify = Justify.CENTER, Margin = new Edges(90, 0) };
    private readonly Label m_NoRequests = new() { Style = TypeScale.Body, Color = Palette.InkSoft };
    private readonly Button m_CopyCodeButton = Small(Icons.Copy, Palette.Calm);

    private readonly Column m_PanelRankings = new() { Gap = 20 };
    private readonly ChoiceGroup m_RankingTabs = new(), m_Regions = new();
    private readonly Tab m_ButtonRankingPlayers = new(), m_ButtonTeams = new();
    private readonly Tab m_ButtonGlobal = new() { Look = TabLook.LINE, Height = 88 }, m_ButtonRegional = new() { Look = TabLook.LINE, Height = 88 };
    private readonly Row m_SearchTeam = new() { Gap = Space.S };
    /// <summary>
    /// Submitting this field clicks m_ButtonSearchTeam rather than calling SearchTeam, so that both
    /// ways of searching take the same path.
    /// </summary>
    private readonly TextField m_InputFieldSearchTeam = new() { Name = "SearchTeam", Grow = 1, Height = 104 };
    private readonly RoundButton m_ButtonSearchTeam = new(Icons.Search, 104) { Name = "Search", AlignY = Align.CENTER };
    private readonly ScrollView m_ListOfPlayers = new(), m_ListOfTeams = new();
    private readonly Repeater<LeaderboardEntryHandler> m_Players;
    private readonly Repeater<LeaderboardTeamEntryHandler> m_Teams;
    private readonly RadialLoading m_LoadingRankings = Waiting(Palette.GoldDeep);
    private readonly Label m_ErrorRankings = Problem(), m_ContainerNoTeamsFound = Problem();

    public LeaderboardController()
    {
        // The screen starts hidden and has to be activated before anything in it can be seen.
        Active = false;
        m_Friends = new(FillList(m_ListOfFriends), () => new LeaderboardEntryHandler());
        m_Requests = new(FillList(m_ListOfRequests), () => new FriendRequestEntryHandler());
        m_Players = new(FillList(m_ListOfPlayers), () => new LeaderboardEntryHandler());
        m_Teams = new(FillList(m_ListOfTeams), () => new LeaderboardTeamEntryHandler());
        // Children[0] is the column that FillList has put into the view, so this must come after
        // the creation of m_Friends. The free places thus scroll along with the friends.
        foreach (var place in m_FreePlaces) m_ListOfFriends.Children[0].Add(place);
        m_ButtonFriends.Add(m_FriendsExclamation);
        m_ButtonFriendsRequests.Add(m_RequestsExclamation);

        // The three groups of tabs are independent: a choice among the main tabs does not change
        // the one made among the friends' pages or the rankings.
        Group(m_Tabs, OnTabChanged, m_ButtonGalleries, m_ButtonFriends, m_ButtonPlayers);
        Group(m_FriendTabs, OnFriendsPageChanged, m_ButtonFriendsList, m_ButtonFriendsRequests);
        Group(m_RankingTabs, OnRankingChanged, m_ButtonRankingPlayers, m_ButtonTeams);
        // The chosen region is not passed on, so LoadRanking has to find it out from the tabs
        // itself.
        Group(m_Regions, _ => LoadRanking(), m_ButtonGlobal, m_ButtonRegional);
        (m_InviteButton.OnClick, m_AddButton.OnClick, m_CopyCodeButton.OnClick) =
            (PopupAddFriendHandler.Invite, PopupAddFriendHandler.Open, FriendCode.Copy);
        m_ConnectButton.OnClick = PopupSectionsHandler.OpenAccount;
        (m_ButtonSearchTeam.OnClick, m_InputFieldSearchTeam.OnSubmit) = (SearchTeam, _ => m_ButtonSearchTeam.Click());

        // Each of these three fills only its own panel and reads nothing from the others, so their
        // order does not matter.
        LayOutGalleries();
        LayOutFriends();
        LayOutRankings();
        m_Paper.Children = [m_PanelFriends, m_PanelRankings];
        // The galleries and the paper both have Grow = 1, so whichever is active takes the height
        // left below the tabs; if both were active, they would share it.
        m_ContainerUnlocked.Children =
        [
            new Row { Gap = SmallGap, Margin = new Edges(Space.MARGIN, 0), Children = [m_ButtonGalleries, m_ButtonFriends, m_ButtonPlayers] },
            m_PanelGalleries, m_Paper,
        ];
        Children = [m_Notice, m_ContainerUnlocked];
    }

    private void LayOutGalleries()
    {
        m_GalleryStrips.Children = [m_TitlePopular, m_PopularStrip, m_TitleFriends, m_FriendsStrip];
        m_VerticalScrollRect.Children = [m_GalleryStrips];
        // The loading sign stands beside the scroll view and not among the strips, because it must
        // stay visible while LoadGalleries hides them.
        m_PanelGalleries.Children = [m_VerticalScrollRect, m_LoadingGalleries];
    }

    private void LayOutFriends()
    {
        // Grows by 3 against 2 for the connect button, so the text gets about three fifths of the
        // free width.
        var about = new Element { Grow = 3, Children = [m_AboutAccount] };
        m_ContainerAccount.Children = [new Row { Gap = Space.S, Children = [about, m_ConnectButton] }];
        // The list and the error message share the last element, since BuildFriendsAndRequests
        // shows only one of them at a time.
        m_PageOfFriends.Children =
        [
            new FriendCode(), m_ContainerAccount,
            new Row { Gap = Space.S, Children = [m_InviteButton, m_AddButton] },
            new Element { Grow = 1, Children = [m_ListOfFriends, m_ErrorFriends] },
        ];
        m_ContainerNoRequests.Children =
        [
            new PictureElement { Picture = new PiecePicture(Sprite.LETTER_BOX), Width = 460, Height = 460, AlignX = Align.CENTER }, m_NoRequests,
            new Element { Margin = new Edges(120, 0), Children = [m_CopyCodeButton] },
        ];
        // These two take turns: the list is active if there is at least one request to show, the
        // other if there is none and nothing failed to load.
        m_PageOfRequests.Children = [m_ListOfRequests, m_ContainerNoRequests];
        // The loading sign belongs to neither page, so that it can be seen whichever of the two is
        // chosen.
        m_PanelFriends.Children =
        [
            new Row { Gap = SmallGap, Children = [m_ButtonFriendsList, m_ButtonFriendsRequests] },
            new Element { Grow = 1, Children = [m_PageOfFriends, m_PageOfRequests, m_LoadingFriends] },
        ];
    }

    private void LayOutRankings()
    {
        m_SearchTeam.Children = [m_InputFieldSearchTeam, m_ButtonSearchTeam];
        // The lists, the loading sign and both messages lie in one common area, so the code that
        // loads a ranking has to hide those that do not apply.
        m_PanelRankings.Children =
        [
            new Row { Gap = SmallGap, Children = [m_ButtonRankingPlayers, m_ButtonTeams] },
            new Row { Gap = SmallGap, Children = [m_ButtonGlobal, m_ButtonRegional] },
            m_SearchTeam,
            new Element { Grow = 1, Children = [m_ListOfPlayers, m_ListOfTeams, m_LoadingRankings, m_ErrorRankings, m_ContainerNoTeamsFound] },
        ];
    }

    /// <summary>
    /// Only assigns texts and changes no other state, so it can be repeated. The error labels are
    /// not set here: m_ErrorFriends, for example, gets the message of the failed cache when the
    /// lists are built.
    /// </summary>
    private void SetupTexts()
    {
        (m_ButtonGalleries.Text, m_ButtonFriends.Text, m_ButtonPlayers.Text) = (SocialTexts.Galleries, SocialTexts.Friends, SocialTexts.Ranking);
        (m_TitlePopular.Text, m_TitleFriends.Text) = (SocialTexts.PopularGalleries, SocialTexts.FriendsGalleries);
        (m_ButtonFriendsList.Text, m_ButtonFriendsRequests.Text, m_InviteButton.Text, m_AddButton.Text) =
            (SocialTexts.Friends, SocialTexts.Requests, SocialTexts.Invite, LocalizedTexts.MiscAdd);
        (m_AboutAccount.Text, m_ConnectButton.Text, m_NoRequests.Text, m_CopyCodeButton.Text) =
            (SocialTexts.AboutAccount, SocialTexts.Connect, SocialTexts.NoRequests, SocialTexts.CopyCode);
        (m_ButtonRankingPlayers.Text, m_ButtonTeams.Text, m_ButtonGlobal.Text) = (SocialTexts.Players, SocialTexts.Teams, SocialTexts.World);
        (m_InputFieldSearchTeam.Placeholder, m_ContainerNoTeamsFound.Text) = (SocialTexts.FindTeam, SocialTexts.NoTeamsFound);
    }

    /// <summary>
    /// The handler is set first, so it is in place before any tab joins the group.
    /// </summary>
    private static void Group(ChoiceGroup group, Action<ChoiceBase> onChange, params Tab[] tabs)
    {
        group.OnChange = onChange;
        foreach (var tab in tabs) tab.Group = group;
    }

    /// <summary>Adds the column for the rows to a scroll view, and returns it.</summary>
    private static Column FillList(ScrollView view)
    {
        // The right padding is 26 against 4 on the left, which keeps the rows clear of the scroll
        // bar.
        var rows = new Column { Gap = SmallGap, Padding = new Edges(4, 4, 26, Space.S) };
        // The column must stay the first child, because the constructor finds it again by that
        // index to add the free places.
        view.Children = [rows, new ScrollBar()];
        return rows;
    }

    /// <summary>
    /// This helper and those below are static because field initialisers call them, which cannot
    /// use instance methods. Each call makes a new element, as one element cannot stand in two
    /// places of the tree.
    /// </summary>
    private static Badge News() => new() { Text = "!", Position = new Vector2(-18, 8) };
    private static Label Heading() => new()
    {
        Style = TypeScale.Heading with { Size = 44 },
        Color = Palette.GoldLight,
        AlignX = Align.START,
        Margin = new Edges(Space.MARGIN + 8, 0),
    };
    private static RadialLoading Waiting(SkiaSharp.SKColor color) => new() { Anchors = Anchors.Middle, Color = color };
    /// <summary>
    /// Starts inactive, so that the message takes no part in the screen until there is something to
    /// report.
    /// </summary>
    private static Label Problem() => new() { Style = TypeScale.Body, Color = Palette.InkSoft, Margin = new Edges(60, 0), Active = false };

    /// <summary>
    /// The value of grow is the button's share of its row: Invite and Add both keep 1 and become
    /// equally wide.
    /// </summary>
    private static Button Small(SkiaSharp.SKPath glyph, Tone tone, float grow = 1) =>
        new() { Glyph = glyph, Tone = tone, Height = 112, Grow = grow, Style = TypeScale.Body with { Weight = FontWeight.BOLD } };

    /// <summary>
    /// Both numbers are indices and must exist in Avatars.All and AvatarFrames.All. The same pair
    /// is used for preparing and for painting, so a change has to be made in both lambdas. The
    /// avatar takes 0.8 of the width: in an area 200 wide it is painted 160 wide.
    /// </summary>
    private static PictureElement Show(int avatar, int frame) => new()
    {
        Picture = new PaintedPicture(
            (canvas, area) => canvas.Avatar(area.MidX, area.MidY, area.Width * 0.8f, Avatars.All[avatar], AvatarFrames.All[frame]),
            prepare: () => AvatarFrames.Prepare(Avatars.All[avatar], AvatarFrames.All[frame])),
    };
}
