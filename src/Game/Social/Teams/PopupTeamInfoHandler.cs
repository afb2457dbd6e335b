using Starveil.Net;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Social;

/// <summary>The details of a team, its members, and the requests to join it.</summary>
[Popup(PopupType.TEAM_INFO, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupTeamInfoHandler : CustomPopupBehaviour
{
    private const int FirstPage = 1;

    // The popup is used for every team, and a reply may arrive when it already shows another one.
    private readonly LatestOnly m_Loads = new();
    private TeamApi.Team m_Team = new();

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;

    /// <summary>The player's role in the team that is shown; null for visitors.</summary>
    internal Role? PlayerRole => m_Team.members.GetValueOrDefault(GameUtils.PlayerData.id)?.role;

    /// <summary>Shows a team above whatever is open.</summary>
    public static void Open(string teamId) =>
        Popups.PushPopup(PopupType.TEAM_INFO, onSetup: popup => popup.GetComponent<PopupTeamInfoHandler>()!.Setup(teamId));

    /// <summary>Shows a team in place of the popup that is open.</summary>
    public static void OpenInPlace(string teamId) =>
        Popups.PopAndPushPopup(PopupType.TEAM_INFO, onSetup: popup => popup.GetComponent<PopupTeamInfoHandler>()!.Setup(teamId));

    /// <summary>Shows the open popup again, if there is one, because the player has joined or left a team without doing anything.</summary>
    public static void Reload()
    {
        var popup = Popups.GetPopupFromType(PopupType.TEAM_INFO);
        if (popup != null && Popups.IsDisplayed(popup) && popup.GetComponent<PopupTeamInfoHandler>() is { } info) info.Setup(info.m_Team.id);
    }

    protected internal override void Setup() => SetupTexts();

    /// <summary>Updates the popup after a change in the team.</summary>
    internal void Setup(TeamApi.Team team) => Managers.StartRoutine(LoadTeam(team.id, team));

    private void Setup(string teamId) => Managers.StartRoutine(LoadTeam(teamId, loadedTeam: null));

    private IEnumerator LoadTeam(string teamId, TeamApi.Team? loadedTeam)
    {
        var load = m_Loads.Next();
        // After a change by the player, the old content stays until the new one is loaded.
        if (loadedTeam == null) ShowLoading();
        var (team, profiles, requests, problem) = (loadedTeam, new List<Profile>(), (SVPaginatedPayload<TeamApi.TeamRequest>?)null, "");
        if (team == null) yield return TeamApi.GetTeam(teamId, (_, reply, message) => (team, problem) = (reply, message));
        if (team != null && team.type == Global.TEAM_TYPE.CLOSED && team.members.GetValueOrDefault(GameUtils.PlayerData.id)?.role > Role.MEMBER)
        {
            yield return TeamApi.GetJoinRequests(FirstPage, (_, page, message) => (requests, problem) = (page, message));
            // The marks on the way to this popup must not promise more than the popup shows.
            if (problem == "" && team.id == GameUtils.PlayerData.m_CurrentTeamId) Managers.m_GameCachesManager.m_TeamRequestsManager.Set(requests);
        }
        if (team != null && problem == "")
            yield return PlayerApi.GetProfiles(team.members.Keys, (_, reply, message) => (profiles, problem) = (reply ?? [], message));
        if (!load.IsLatest) yield break;
        if (team == null || problem != "")
        {
            ShowProblem(problem);
            yield break;
        }
        GameUtils.DataManager.AddTeamMemberProfileList(profiles);
        var waiting = requests?.records ?? [];
        GameUtils.DataManager.AddTeamMemberProfileList(waiting.Select(request => request.profile).OfType<Profile>());
        profiles.Sort(LeaderboardController.ProfileSortComparison);
        m_Team = team;
        ShowTeam(waiting, profiles, isNew: loadedTeam == null);
    }

    private void OnJoinClicked()
    {
        var team = m_Team;
        GameUtils.ShowConfirmationPopup(LocalizedTexts.AlertTitle, Texts.Fill(LocalizedTexts.JoinConfirmation, BoldNameOf(team)), Join,
            onCancel: null, showConfirm: true, showCancel: false, LocalizedTexts.Join);

        void Join()
        {
            m_ButtonJoin.State = ButtonState.BUSY;
            Managers.StartRoutine(TeamApi.JoinTeam(team.id, (code, joined, message) =>
            {
                m_ButtonJoin.State = ButtonState.ENABLED;
                if (code != ResponseCode.SUCCESS)
                {
                    GameUtils.ShowErrorPopup(code, message);
                    Managers.StartRoutine(TeamMembership.Check());
                    return;
                }
                if (joined == null) GameUtils.ShowToast(LocalizedTexts.JoinRequestSent);
                Close(team);
            }));
        }
    }

    private void OnLeaveClicked()
    {
        var team = m_Team;
        var hasEvents = GameUtils.PlayerData.m_SubscribedRankingEvents.Values.Any(ranking =>
            ranking.m_State.m_PoolType is EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP && !ranking.m_State.m_Claimed);
        var question = Texts.Fill(LocalizedTexts.LeaveConfirmation, BoldNameOf(team)) + (hasEvents ? $" {TeamTexts.LeaveEndsEvents}" : "");
        Popups.PushPopup(PopupType.POPUP_LEAVE_TEAM, onSetup: popup =>
        {
            var handler = popup.GetComponent<PopupConfirmationWithImageHandler>()!;
            handler.Setup(LocalizedTexts.AlertTitle, question, Leave, onCancel: null, showConfirm: true, showCancel: false,
                LocalizedTexts.LeaveTeam, cancelText: null, closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true);
            handler.SetImage(GameUtils.GetTeamBannerSprite(team.logoId));
        });

        void Leave()
        {
            m_ButtonLeave.State = ButtonState.BUSY;
            Managers.StartRoutine(TeamApi.LeaveTeam((code, message) =>
            {
                m_ButtonLeave.State = ButtonState.ENABLED;
                GameUtils.ShowToast(code == ResponseCode.SUCCESS ? Texts.Fill(LocalizedTexts.YouHaveLeftTeam, BoldNameOf(team)) : message);
                if (code == ResponseCode.SUCCESS) Close(team);
                else Managers.StartRoutine(TeamMembership.Check());
            }));
        }
    }

    private void OnEditButtonClicked()
    {
        var id = m_Team.id;
        PopupEditTeamHandler.Open(m_Team, () => Setup(id));
    }

    /// <summary>Closes the popup, unless it already shows another team.</summary>
    private void Close(TeamApi.Team team)
    {
        if (m_Team == team && m_PopupHandler is { IsOpen: true }) Popups.PopPopup(m_PopupHandler);
    }

    private static string BoldNameOf(TeamApi.Team team) => $"<b>{Markup.Escape(team.name).ToUpperInvariant()}</b>";
}
