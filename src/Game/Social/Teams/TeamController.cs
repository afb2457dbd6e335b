using Starveil.Menus;
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The section for teams. Players without a team can find or create one here; the others see their team and its chat.</summary>
public sealed partial class TeamController : Element
{
    private const int FirstPage = 1;
    private const float SecondsOfCounting = 0.5f;

    // Search results and suggestions share one list, so only the reply to the latest request counts.
    private readonly LatestOnly m_Searches = new();
    private ValueTween? m_WealthCount;
    private Routine? m_Load;

    // Whether the player has joined or left a team while this was hidden.
    private bool m_IsOutdated;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>The player's team as last reported by the server; null if there is none or it has not been loaded yet.</summary>
    public TeamApi.Team? m_CurrentTeam { get; private set; }

    public void Show()
    {
        m_IsOutdated = false;
        Active = true;
        var player = GameUtils.PlayerData;
        if (player.m_Level < Global.TEAM_UNLOCK_LEVEL)
        {
            ShowOnly(m_ContainerLocked);
            m_ContainerLocked.ShowLocked("MARIBEL", MenuTexts.AboutClubs, Texts.Fill(LocalizedTexts.ClubsLocked, Global.TEAM_UNLOCK_LEVEL));
        }
        else if (string.IsNullOrEmpty(player.m_CurrentTeamId))
        {
            ShowWelcome();
        }
        else if (m_ChatController.IsLoaded)
        {
            ShowTeam(isFresh: false);
        }
        else
        {
            ShowOnly(m_ContainerLoading);
            m_Load?.Stop();
            m_Load = StartRoutine(LoadTeam());
        }
    }

    public void Hide() => Active = false;

    /// <summary>Clears the previous team after the player has joined or left one.</summary>
    public void OnTeamChanged()
    {
        m_CurrentTeam = null;
        m_ChatController.Reset();
        if (IsActive) Show();
        else m_IsOutdated = true;
    }

    /// <summary>The player returns from a gallery, for example, where they can open the popup of their team.</summary>
    protected override void OnEnabled()
    {
        if (m_IsOutdated) Show();
    }

    /// <summary>Shows the current state of the team.</summary>
    public void SetCurrentTeam(TeamApi.Team team)
    {
        m_CurrentTeam = team;
        m_TeamBanner.Picture = GameUtils.GetTeamBannerSprite(team.logoId);
        m_TeamName.Text = Markup.Escape(team.name);
        m_WealthCount?.Kill();
        ShowWealth(team.wealth);
    }

    /// <summary>Shows a mark if there are requests to join.</summary>
    public void SetupJoinRequestExclamations() =>
        m_ExclamationNewRequests.Active = Managers.m_GameCachesManager.m_TeamRequestsManager.HasPendingRequests();

    /// <summary>Counts up the team's wealth after the player has liked a teammate's gallery.</summary>
    public void IncreaseTeamWealth(int amount)
    {
        if (m_CurrentTeam is not { } team) return;
        var before = team.wealth;
        team.wealth += amount;
        m_WealthCount?.Kill();
        m_WealthCount = ValueTween.Number(this, before, team.wealth, SecondsOfCounting, shown => ShowWealth((int)shown));
        m_WealthCount.Finished += m_WealthShake.Shake;
        m_WealthCount.Play();
    }

    private void ShowWealth(int wealth) => m_TeamWealth.Text = TextFormatter.FormatWealth(wealth, withIcon: true);

    private IEnumerator LoadTeam()
    {
        string? problem = null;
        yield return m_ChatController.LoadChatData(message => problem = message);
        if (problem != null)
        {
            ShowOnly(m_ContainerError);
            m_ContainerError.ShowAway("ONDINE_UPSET", problem, MenusScreenManager.MenuSection.CLUBS);
            yield break;
        }
        ShowTeam(isFresh: true);
    }

    private void ShowTeam(bool isFresh)
    {
        ShowOnly(m_ContainerMyTeam);
        SetupJoinRequestExclamations();
        m_ChatController.InstantiateChat(isFresh);
        // The chat can also arrive when the player has lost patience, or while it is only being painted.
        if (MenusScreenManager.Instance.IsChosen(MenusScreenManager.MenuSection.CLUBS))
            GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.TEAM_CHAT_OPEN, markDone: true);
    }

    private void ShowWelcome()
    {
        ShowOnly(m_ContainerWelcome);
        (m_WelcomeTitle.Text, m_WelcomeText.Text, m_JoinATeamButton.Text) = (TeamTexts.Welcome, TeamTexts.WelcomeDesc, TeamTexts.JoinATeam);
    }

    /// <summary>Shows the teams that the player can join. Players without a name have to choose one first.</summary>
    private void OnJoinATeamClicked()
    {
        if (string.IsNullOrEmpty(GameUtils.PlayerData.m_Username)) GameUtils.OpenChangeNamePopup(ShowJoin, fromTeam: true);
        else ShowJoin();
    }

    private void ShowJoin()
    {
        ShowOnly(m_ContainerNoTeam);
        (m_FindTab.Text, m_CreateTab.Text, m_InputFieldSearchTeam.Placeholder) = (TeamTexts.Find, LocalizedTexts.Create, TeamTexts.Search);
        m_SheetTitle.Text = TeamTexts.Teams;
        m_InputFieldSearchTeam.Text = "";
        m_Pages.Clear();
        m_Pages.Select(m_FindTab);
        SearchTeam();
    }

    /// <summary>Searches for teams by name. If no name has been entered, it lists teams that suit the player.</summary>
    private void SearchTeam()
    {
        var (name, player) = (m_InputFieldSearchTeam.Text, GameUtils.PlayerData);
        if (name.Length > 0 && TeamApi.ValidateTeamName(name) is { } complaint)
        {
            GameUtils.ShowToast(complaint);
            return;
        }
        var search = m_Searches.Next();
        (m_ListLoading.Active, m_ScrollRectTeamJoinable.Active, m_NoTeams.Active) = (true, false, false);
        m_ButtonSearchTeam.State = ButtonState.BUSY;
        StartRoutine(name.Length > 0
            ? TeamApi.SearchTeams(name, FirstPage, (code, page, message) => ShowTeams(search, code, page?.records, message, TeamTexts.NoTeamsFound))
            : TeamApi.ListTeams(player.m_Level, player.country ?? "", FirstPage,
                (code, page, message) => ShowTeams(search, code, page?.records, message, TeamTexts.NoTeamsAvailable)));
    }

    /// <param name="nothing">The text to show if there are no teams.</param>
    private void ShowTeams(LatestOnly.Ticket search, ResponseCode code, List<TeamApi.Team>? teams, string message, string nothing)
    {
        if (!search.IsLatest) return;
        m_ButtonSearchTeam.State = ButtonState.ENABLED;
        m_ListLoading.Active = false;
        m_ScrollRectTeamJoinable.Active = teams is { Count: > 0 };
        m_ScrollRectTeamJoinable.Offset = default;
        (m_NoTeams.Active, m_NoTeams.Text) = (!m_ScrollRectTeamJoinable.Active, code == ResponseCode.SUCCESS ? nothing : message);
        m_JoinableTeams.Fill(teams ?? [], (row, place, team) => row.Setup(place + 1, team));
    }

    private void OnInfoClicked()
    {
        if (m_CurrentTeam != null) PopupTeamInfoHandler.Open(m_CurrentTeam.id);
    }
}
