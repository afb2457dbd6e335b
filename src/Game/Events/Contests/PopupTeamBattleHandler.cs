/*
 * Fills the team battle popup from two independent requests, one for the teams and one for the
 * player's teammates. Setup shows the loading sign, and m_PendingLoads counts down as each request
 * succeeds or fails. Only when it reaches zero does the content appear, with the teams tab
 * selected. The player's own progress needs no request and is filled at once.
 */
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>A contest between teams: the ranking of the teams, the points of each teammate, and the player's own way to a reward.</summary>
[Popup(PopupType.EVENT_TEAM_BATTLE, PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupTeamBattleHandler : RankingPopupBase
{
    /// <summary>
    /// Requests of the current setup that have not ended yet. Each path through a load must call
    /// OnLoadFinished exactly once, or the loading sign stays or goes too early.
    /// </summary>
    private int m_PendingLoads;

    protected internal override void OnAfterClose()
    {
        m_TeamRanking.Cancel();
        m_PlayerRanking.Cancel();
    }

    protected override void Setup(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template)
    {
        SetupTexts();
        (m_ContainerLoading.Active, m_ContainerContent.Active) = (true, false);
        SetupProgress(joined);
        // Must be set before the loads begin, because each of them ends by counting down.
        m_PendingLoads = 2;
        var (pool, ownTeam) = (joined.m_State.m_PoolId ?? "", GameUtils.PlayerData.m_CurrentTeamId ?? "");
        m_TeamRanking.Load<TeamPoolLeaderboardResponse>(m_EventId, onReply => EventsApi.GetTeamPoolLeaderboard(m_EventId, pool, onReply), FillTeams,
            OnLoadFailed);
        if (ownTeam == "")
        {
            // Without a team there is nothing to ask for. Filling with an empty list clears rows
            // of an earlier showing, and the call below counts this load as done.
            m_PlayerRanking.Fill<object>([], (_, _, _) => false);
            m_PlayerRanking.ShowProblem(LocalizedTexts.NoTeam);
            OnLoadFinished();
        }
        else
        {
            m_PlayerRanking.Load(m_EventId, AskForRivals(joined), FillMembers, OnLoadFailed);
        }

        void FillTeams(TeamPoolLeaderboardResponse reply)
        {
            // Points are paired with teams before null teams are removed, so each team keeps its
            // own. Teams [A, null, C] with points [90, 70, 50] give A 90 and C 50. Zip drops what
            // is left over in the longer list.
            var teams = (reply.leaderboardTeams ?? []).Zip(reply.leaderboardPoints ?? []).Where(entry => entry.First != null).ToList();
            m_TeamRanking.Fill(teams, (row, index, entry) =>
            {
                // The place is the index plus 1, so it relies on the order of the reply. In the
                // example above, C takes place 2.
                row.SetupWithScore(template.m_EventCurrencyIcon, index + 1, entry.First, entry.Second, FindReward(joined, index + 1));
                return entry.First.id == ownTeam;
            });
            OnLoadFinished();
        }

        void FillMembers(PoolLeaderboardResponse reply)
        {
            var members = Standing.OfTeam(reply, ownTeam);
            m_PlayerRanking.Fill(members, (row, _, member) =>
            {
                row.SetupWithScore(template.m_EventCurrencyIcon, member.Position, member.Profile, member.Points, reward: null);
                return member.Profile.isPlayer;
            }, separateAt: Standing.FindFirstIdle(members));
            OnLoadFinished();
        }
    }

    private void OnLoadFailed(ResponseCode code, string message)
    {
        // A failed load still counts as finished, so one broken request does not hide the result
        // of the other.
        GameUtils.ShowErrorPopup(code, message);
        OnLoadFinished();
    }

    private void OnLoadFinished()
    {
        // With two loads, the first to end leaves 1 and returns; the second leaves 0 and shows the
        // content.
        if (--m_PendingLoads > 0) return;
        m_Tabs.Clear();
        m_Tabs.Select(m_TeamsButton);
        (m_ContainerLoading.Active, m_ContainerContent.Active) = (false, true);
        Explain(TutorialConfigMenus.TutorialTrigger.TEAM_BATTLE_OPEN);
    }

    /// <summary>Shows the player's progress towards their own next reward.</summary>
    private void SetupProgress(RankingEvent joined)
    {
        // The secondary rewards are the player's own steps, apart from the rewards for the team's
        // place.
        var (collected, needed, step, steps, reward) = joined.GetData(isSecondary: true);
        var isDone = step >= steps;
        m_PlayerAvatar.Setup(GameUtils.GetProfile());
        // Steps are counted from 0 but shown from 1. With 5 steps, step 2 reads as 3, and a
        // finished step 5 stays at 5 instead of 6.
        m_ProgressionTextHeader.Text = Texts.Fill(LocalizedTexts.MyJourney, TextFormatter.FormatNumber(Math.Min(step + 1, steps)),
            TextFormatter.FormatNumber(steps));
        (m_ProgressSlider.Active, m_ProgressRewardHandler.Active) = (!isDone, !isDone);
        m_TextCompleted.Active = m_SignCompleted.Active = isDone;
        if (isDone) return;
        // Without the cast, 30 of 40 would be divided as integers and give 0 instead of 0.75.
        m_ProgressSlider.Value = collected / (float)needed;
        m_ProgressSlider.Text = $"{TextFormatter.FormatNumber(collected)}/{TextFormatter.FormatNumber(needed)}";
        if (reward?.m_Items?.FirstOrDefault() is { } item) m_ProgressRewardHandler.Setup(item);
    }
}
