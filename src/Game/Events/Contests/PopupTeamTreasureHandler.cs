/*
 * Shows what a team has collected towards a shared treasure, which chests that opens, and what
 * each member added. Setup only prepares the banner and starts the request; the rest happens in
 * Fill when the reply arrives. Fill derives one capped total of points from the reply and passes
 * it to both the bar and the chests, so the two agree. The panel stays hidden until then if it
 * would show the progress of another event.
 */
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>A treasure that a team raises together: the team's progress, the chests on the way, and the points of each member.</summary>
[Popup(PopupType.EVENT_TEAM_TREASURE, PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupTeamTreasureHandler : RankingPopupBase
{
    protected internal override void OnAfterClose() => m_Ranking.Cancel();

    protected override void Setup(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template)
    {
        // The base class has already put the description on the banner; this replaces it with an
        // empty text.
        m_Paper.Banner.Setup(template, "");
        var teamId = GameUtils.PlayerData.m_CurrentTeamId ?? "";
        // The progress of another event is not known before the server has answered.
        if (m_ShownEventId != m_EventId) m_ContainerTreasure.Active = false;
        // Updated only after the comparison above. Opening the same event again keeps the old
        // progress on screen until the new reply replaces it.
        m_ShownEventId = m_EventId;
        m_Ranking.Load(m_EventId, AskForRivals(joined), Fill, GameUtils.ShowErrorPopup);

        void Fill(PoolLeaderboardResponse reply)
        {
            var members = Standing.OfTeam(reply, teamId);
            m_Ranking.Fill(members, (row, _, member) =>
            {
                // The reward depends on the member's position in the team's list, and is separate
                // from the chests.
                row.SetupWithScore(template.m_EventCurrencyIcon, member.Position, member.Profile, member.Points, FindReward(joined, member.Position));
                return member.Profile.isPlayer;
            }, separateAt: Standing.FindFirstIdle(members));

            // Includes the points of members who have left the team.
            var goal = definition.GetTotalAmountOfPointsForSecondaryRewards();
            // Capped at the goal, so 130 points towards 100 read as 100/100 and the bar does not
            // overrun.
            var points = Math.Min((reply.leaderboardPoints ?? []).Sum(), goal);
            m_ContainerTreasure.Active = true;
            SetupTeamProgress(points, goal, [.. (definition.m_SecondaryRewards ?? []).Select(chest => chest.s)]);
            SetupRewardSlots(points, joined, definition, template);
            // Waits for the reply, since the tutorial points at the bar, which may be hidden
            // before.
            Explain(TutorialConfigMenus.TutorialTrigger.TEAM_TREASURE_OPEN);
        }
    }

    private void SetupTeamProgress(int points, int goal, IReadOnlyList<int> steps)
    {
        // Team names are free text, so they are escaped to keep them from being read as markup.
        m_TeamNameText.Text = Markup.Escape(GameUtils.PlayerData.m_CurrentTeamName ?? "");
        // The team arrives through a callback, so the banner picture may be set later than the
        // texts.
        GameUtils.GetCurrentTeam(team => m_TeamImage.Picture = GameUtils.GetTeamBannerSprite(team.logoId));
        m_TeamProgressText.Text = $"{TextFormatter.FormatNumber(points)}/{TextFormatter.FormatNumber(goal)}";
        m_TeamProgressSlider.Segments = steps.Count;
        // Segments have equal width though their points differ, so points divided by goal would
        // not match the chests. The steps are passed along to allow for that.
        m_TeamProgressSlider.Value = GameUtils.SegmentedProgress(points, steps);
        // At a value of 0 the boat is placed at 0.04; from there on it follows the bar.
        m_TeamProgressIcon.Anchors = Anchors.Point(Math.Max(m_TeamProgressSlider.Value, m_SliderIconMinimumValue), 0.5f);
    }

    private void SetupRewardSlots(int points, RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template)
    {
        var (chests, threshold) = (definition.m_SecondaryRewards ?? [], 0);
        // The threshold is a running sum, so the chests must be visited in order. Adding 10, 20
        // and 30 in turn gives thresholds of 10, 30 and 60.
        m_RewardSlots.Fill(chests, (slot, index, chest) =>
        {
            // Each chest is at the end of its segment of the bar.
            var place = (index + 1f) / chests.Count;
            // Equal left and right anchors pin the slot to one point across the full height. Four
            // chests stand at 0.25, 0.5, 0.75 and 1.
            slot.Anchors = new Anchors(place, 0, place, 1);
            threshold += chest.s;
            // Claimed comes first, because the points still reach the threshold after a chest has
            // been claimed. With thresholds of 10, 30 and 60 and 30 points, the second chest can
            // be claimed and the third is locked.
            var state = joined.m_State.m_ClaimedProgressivesSecondary.Contains(index) ? TeamTreasureRewardHandler.TreasureRewardState.CLAIMED
                : points >= threshold ? TeamTreasureRewardHandler.TreasureRewardState.CLAIMEABLE
                : TeamTreasureRewardHandler.TreasureRewardState.LOCKED;
            slot.Setup(template, m_EventId, index, threshold, state, chest.f.m_Items ?? []);
        });
    }
}
