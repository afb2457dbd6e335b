using Starveil.Net;
using Starveil.Ui;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Social;

public sealed partial class PopupTeamInfoHandler
{
    private const float ContentHeight = 1330;

    private readonly PopupPaper m_Paper = new() { Name = "TeamInfo", Width = 1008 };
    private readonly Column m_ContainerContent = new() { Gap = Space.S };
    private readonly PictureElement m_TeamBanner = new() { Width = 208, Height = 250 };
    private readonly Label m_TeamWealth = Line(TypeScale.Heading, Palette.Ink);
    private readonly Label m_TeamDescription = Line(TypeScale.Body with { Size = 33 }, Palette.Ink);
    private readonly Label m_TeamCreation = Line(TypeScale.Label with { Size = 28, Weight = FontWeight.SEMI_BOLD }, Palette.InkSoft);
    private readonly Label m_TeamCapacity = Fact(), m_TeamType = Fact(), m_TeamLevelRequired = Fact(), m_TeamActivity = Fact();
    private readonly ScrollView m_ScrollRectTeamMembers = new() { Grow = 1 };
    private readonly Column m_ContainerTeamMemberSlots = new() { Gap = 14, Padding = new Edges(4, 4, 26, Space.S) };
    private readonly Repeater<TeamMemberEntryHandler> m_Members;
    private readonly List<TeamJoinRequestHandler> m_JoinRequests = [];
    private readonly TeamMemberButtonsHandler m_TeamMemberButtons = new();
    private readonly RadialLoading m_ContainerLoading = new() { Anchors = Anchors.Middle, Color = Palette.GoldShade };
    private readonly Label m_TextLoadingError = new() { Style = TypeScale.Body, Color = Palette.InkSoft, Margin = Space.L };
    private readonly Button m_ButtonJoin = new() { Name = "Join" }, m_ButtonLeave = new() { Name = "Leave", Tone = Palette.Calm };
    private readonly Button m_ButtonEdit = new() { Name = "Edit", Tone = Palette.Calm };

    public PopupTeamInfoHandler() => m_Members = new(m_ContainerTeamMemberSlots, () => new TeamMemberEntryHandler(this, m_TeamMemberButtons));

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_ButtonJoin.OnClick, m_ButtonLeave.OnClick, m_ButtonEdit.OnClick) = (OnJoinClicked, OnLeaveClicked, OnEditButtonClicked);
        m_ScrollRectTeamMembers.Children = [m_ContainerTeamMemberSlots, new ScrollBar()];
        m_ContainerContent.Children =
        [
            new Row
            {
                Gap = Space.M,
                Children =
                [
                    m_TeamBanner,
                    new Column { Gap = 6, Grow = 1, Justify = Justify.CENTER, Children = [m_TeamWealth, m_TeamDescription, m_TeamCreation] },
                ],
            },
            new Hollow
            {
                Padding = new Edges(Space.M, 16),
                Children = [new Grid { Columns = 2, Gap = 4, Children = [m_TeamCapacity, m_TeamActivity, m_TeamType, m_TeamLevelRequired] }],
            },
            m_ScrollRectTeamMembers,
        ];
        m_Paper.Rows = [new Element { Height = ContentHeight, Children = [m_ContainerContent, m_ContainerLoading, m_TextLoadingError] }];
        m_Paper.Foot = new PopupAnswers { Children = [m_ButtonLeave, m_ButtonEdit, m_ButtonJoin] };
        return new Element { Children = [m_Paper, m_TeamMemberButtons] };
    }

    private void SetupTexts() => (m_ButtonJoin.Text, m_ButtonLeave.Text, m_ButtonEdit.Text) = (LocalizedTexts.Join, TeamTexts.Leave, TeamTexts.Edit);

    private void ShowLoading()
    {
        if (!m_ContainerContent.Active || m_Team.id == "") m_Paper.Title = TeamTexts.Teams;
        (m_ContainerLoading.Active, m_ContainerContent.Active, m_TextLoadingError.Active) = (true, false, false);
        m_ButtonJoin.Active = m_ButtonLeave.Active = m_ButtonEdit.Active = false;
        m_TeamMemberButtons.Close();
    }

    private void ShowProblem(string message)
    {
        (m_ContainerLoading.Active, m_TextLoadingError.Active) = (false, true);
        m_TextLoadingError.Text = message;
    }

    private void ShowTeam(List<TeamApi.TeamRequest> requests, List<Profile> profiles, bool isNew)
    {
        (m_ContainerLoading.Active, m_ContainerContent.Active) = (false, true);
        m_Paper.Title = Markup.Escape(m_Team.name);
        m_TeamBanner.Picture = GameUtils.GetTeamBannerSprite(m_Team.logoId);
        m_TeamWealth.Text = TextFormatter.FormatWealth(m_Team.wealth, withIcon: true);
        (m_TeamDescription.Text, m_TeamDescription.Active) = (Markup.Escape(m_Team.description), m_Team.description.Length > 0);
        m_TeamCreation.Text = $"{LocalizedTexts.Creation} {m_Team.creationTime.ToLocalTime():d}";
        m_TeamCapacity.Text = TextFormatter.FormatFact(LocalizedTexts.Capacity, TextFormatter.FormatTeamMembers(m_Team));
        m_TeamActivity.Text = TextFormatter.FormatTeamActivity(m_Team.GetActivity());
        m_TeamType.Text = TextFormatter.FormatFact(LocalizedTexts.Type, $"<color=#8C8C8C>{TextFormatter.GetTeamTypeName(m_Team.type)}");
        m_TeamLevelRequired.Text = TextFormatter.FormatFact(LocalizedTexts.RequiredLevel, $"<color=#8C8C8C>{m_Team.requiredLevel}");

        m_JoinRequests.ForEach(row => row.Destroy());
        m_JoinRequests.Clear();
        // A member who cannot be looked up has no row.
        m_Members.Fill(profiles.FindAll(profile => profile.uId != null && m_Team.members.ContainsKey(profile.uId)),
            (row, place, profile) => row.Setup(place + 1, profile, m_Team.members[profile.uId!], appears: isNew));
        foreach (var request in requests.Where(request => request.profile != null))
        {
            var row = new TeamJoinRequestHandler(request.id, request.profile!, Setup);
            m_JoinRequests.Add(row);
            row.SetParent(m_ContainerTeamMemberSlots, m_JoinRequests.Count - 1);
        }
        if (isNew) m_ScrollRectTeamMembers.Offset = default;
        SetupActionButtons();
    }

    private void SetupActionButtons()
    {
        var player = GameUtils.PlayerData;
        m_ButtonJoin.Active = string.IsNullOrEmpty(player.m_CurrentTeamId) && player.m_Level >= Global.TEAM_UNLOCK_LEVEL;
        m_ButtonLeave.Active = PlayerRole != null;
        m_ButtonEdit.Active = PlayerRole > Role.MEMBER;
        m_ButtonJoin.State = m_ButtonLeave.State = ButtonState.ENABLED;
    }

    private static Label Line(TextStyle style, SkiaSharp.SKColor color) => new()
    {
        Style = style,
        Color = color,
        AlignX = Align.START,
        Overflow = TextOverflow.SHRINK,
    };
    private static Label Fact() => new()
    {
        Style = TypeScale.Body with { Size = 32 },
        Color = Palette.InkSoft,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
}
