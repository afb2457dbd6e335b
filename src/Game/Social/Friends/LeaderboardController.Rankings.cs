/*
 * Loads and shows one ranking at a time, of players or teams. ShowRankings resets both choices; a
 * newly chosen tab passes through OnRankingChanged to LoadRanking, which clears the page, takes a
 * ticket from m_RankingRequests and starts a request. The reply ends in ShowPlayers or ShowTeams,
 * where EndRanking drops it if its ticket is no longer the latest. A team search draws its ticket
 * from the same source, so searches and rankings replace each other.
 */
using Starveil.Analytics;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The rankings of players and teams, in the world or in the player's country.</summary>
public sealed partial class LeaderboardController
{
    private const int LongestRanking = 100, FirstPage = 1;

    // A reply for a previous ranking is ignored once the player has chosen another one.
    private readonly LatestOnly m_RankingRequests = new();

    /// <summary>The ranking that was opened last, for tracking, which does not count the same one again.</summary>
    private ChoiceBase? m_LastRanking;

    private bool IsRegional => m_Regions.Selected == m_ButtonRegional;
    private bool IsShowingTeams => m_RankingTabs.Selected == m_ButtonTeams;

    private void ShowRankings()
    {
        Log.Info($"Country code: {GameUtils.PlayerData.country}");
        m_ButtonRegional.Text = Texts.Fill(LocalizedTexts.Regional, GameUtils.PlayerData.country);
        // Not every device knows its country.
        m_ButtonGlobal.Active = m_ButtonRegional.Active = !string.IsNullOrEmpty(GameUtils.PlayerData.country);
        // With no tab selected, LoadRanking returns at once, so choosing the region next cannot
        // load a list that the choice of the players tab would replace straight away.
        m_RankingTabs.Clear();
        m_Regions.Select(m_ButtonGlobal);
        m_RankingTabs.Select(m_ButtonRankingPlayers);
    }

    private void OnRankingChanged(ChoiceBase ranking)
    {
        m_InputFieldSearchTeam.Text = "";
        var opened = IsShowingTeams ? GameTrackingRequest.TeamLeaderboardOpened() : GameTrackingRequest.WorldLeaderboardOpened();
        // The same ranking is only not tracked again; its list is still loaded anew.
        if (ranking != m_LastRanking) TrackingService.SendGameTracking(opened);
        m_LastRanking = ranking;
        LoadRanking();
    }

    private void LoadRanking()
    {
        if (m_RankingTabs.Selected == null) return;
        var country = IsRegional ? GameUtils.PlayerData.country ?? "" : "";
        BeginRanking();
        var request = m_RankingRequests.Next();
        StartRoutine(IsShowingTeams
            ? LeaderboardRequests.GetTeamsLeaderboardInRegion(country, (code, teams, message) => ShowTeams(request, code, teams, message))
            : LeaderboardRequests.GetPlayersLeaderboardInRegion(country, (code, players, message) => ShowPlayers(request, code, players, message)));
    }

    private void BeginRanking()
    {
        (m_SearchTeam.Active, m_LoadingRankings.Active) = (IsShowingTeams, true);
        m_ErrorRankings.Active = m_ContainerNoTeamsFound.Active = m_ListOfPlayers.Active = m_ListOfTeams.Active = false;
        // Ends the busy state of a search that this load replaces. SearchTeam must therefore set
        // the button to busy after calling this method, not before.
        m_ButtonSearchTeam.State = ButtonState.ENABLED;
    }

    /// <summary>Ends the loading of a ranking. False if the request has failed, or if a newer one has replaced it.</summary>
    private bool EndRanking(LatestOnly.Ticket request, ResponseCode code, string message)
    {
        // A late reply must not touch the page, because the loading sign now belongs to the newer
        // request.
        if (!request.IsLatest) return false;
        m_LoadingRankings.Active = false;
        (m_ErrorRankings.Active, m_ErrorRankings.Text) = (code != ResponseCode.SUCCESS, message);
        return code == ResponseCode.SUCCESS;
    }

    private void ShowPlayers(LatestOnly.Ticket request, ResponseCode code, List<Profile>? players, string message)
    {
        if (!EndRanking(request, code, message)) return;
        m_ListOfPlayers.Active = true;
        m_ListOfPlayers.Offset = default;
        // The row index counts from zero, so the first player gets place 1. Of 130 players, the
        // first 100 are shown; a missing list leaves no rows.
        m_Players.Fill((players ?? []).Take(LongestRanking).ToList(), (row, place, player) => row.Setup(place + 1, player));
    }

    private void ShowTeams(LatestOnly.Ticket request, ResponseCode code, List<TeamApi.Team>? teams, string message)
    {
        // Comes before the check, which also returns on an error, so that the player can search
        // again after a failure.
        m_ButtonSearchTeam.State = ButtonState.ENABLED;
        if (!EndRanking(request, code, message)) return;
        m_ContainerNoTeamsFound.Active = teams is not { Count: > 0 };
        m_ListOfTeams.Active = true;
        m_ListOfTeams.Offset = default;
        m_Teams.Fill((teams ?? []).Take(LongestRanking).ToList(), (row, place, team) => row.Setup(place + 1, team));
    }

    /// <summary>
    /// An empty name brings back the chosen ranking, and an invalid one shows a message while the
    /// current list stays. The teams found are numbered from 1 in the order of the reply.
    /// </summary>
    private void SearchTeam()
    {
        var name = m_InputFieldSearchTeam.Text;
        if (name.Length == 0)
        {
            LoadRanking();
        }
        else if (TeamApi.ValidateTeamName(name) is { } complaint)
        {
            GameUtils.ShowToast(complaint);
        }
        else
        {
            BeginRanking();
            m_ButtonSearchTeam.State = ButtonState.BUSY;
            var request = m_RankingRequests.Next();
            StartRoutine(TeamApi.SearchTeams(name, FirstPage, (code, page, message) => ShowTeams(request, code, page?.records, message)));
        }
    }
}
