/*
 * Checks what players are given over time: daily rewards, progressions, gifts, tasks and the steps
 * of events. CheckRewards and CheckEvents are the two entries, and both rely on the constructor's
 * id sets. The helpers pass every list of items to CheckItems and add their own rule about the
 * numbers of the steps. CheckProgression wants amounts that rise, while CheckTrack holds each
 * number against a minimum that the caller picks.
 */
namespace Starveil.Rules;

public sealed partial class ContentCheck
{
    private void CheckRewards()
    {
        var daily = m_Content.m_DailyRewards;
        CheckDays(daily?.m_InitialRewards ?? []);
        CheckDays(daily?.m_CyclicRewards ?? []);
        // The pattern fails if the daily rewards are null, or if their list is null or empty, so
        // one report covers all three cases.
        if (daily is not { m_CyclicRewards.Count: > 0 })
        {
            Report("Daily rewards", nameof(DailyRewardsDef.m_CyclicRewards), "there must be rewards to repeat after the first ones");
        }

        CheckProgression("Wealth rewards", m_Content.m_WealthProgression);
        CheckProgression("Rewards for likes", m_Content.m_SocialPointsProgression);
        // OfType leaves out null entries, so a gift that is not defined counts as no mistake.
        foreach (var gift in m_Content.m_OneTimeRewards.OfType<List<PurchaseDef.Item>>()) CheckItems(gift, "Gift", "m_Items", gift);
        CheckTasks();
    }

    /// <summary>
    /// A day's list of items is itself the key for finding the line, so a message names a place
    /// only if m_Lines holds that list.
    /// </summary>
    private void CheckDays(List<DailyRewardsDef.DailyReward> days) =>
        days.ForEach(day => CheckItems(day.m_Items, "Daily reward", nameof(day.m_Items), day.m_Items));

    private void CheckTasks()
    {
        // The groups are joined first, so a task id must be unique across them and not just within
        // its own group.
        CheckUnique("Task", m_Content.m_PlayerQuestsGroups.SelectMany(group => group.s.m_Quests), quest => quest.m_Id);
        var daysTasks = m_Content.m_PlayerQuestsGroups.Find(group => group.f == QuestDef.QUEST_TIME.DAILY).s?.m_Quests ?? [];
        // Types are counted, not tasks: five daily tasks of two types count as 2.
        if (daysTasks.DistinctBy(quest => quest.m_QuestType).Count() < Global.DAILY_QUESTS_AMOUNT)
        {
            Report("Daily tasks", nameof(QuestDef.m_QuestType), $"a day draws tasks of {Global.DAILY_QUESTS_AMOUNT} different types");
        }
        foreach (var group in m_Content.m_PlayerQuestsGroups.Select(group => group.s))
        {
            CheckTrack("Tasks", nameof(group.m_Reward), group.m_Reward, leastNumber: 1);
            foreach (var quest in group.m_Quests.Where(quest => quest.m_Amount < 1 || quest.m_Points < 1))
            {
                Report(quest, $"Task {quest.m_Id}", nameof(quest.m_Amount), "there must be something to do, and points for it");
            }
        }
    }

    private void CheckProgression(string name, ProgressionDef? progression)
    {
        // Starting from 0 means that the first step must have an amount of at least 1.
        int reached = 0;
        foreach (var step in progression?.m_Rewards ?? [])
        {
            CheckItems(step, name, nameof(step.m_Rewards), step.m_Rewards);
            if (step.m_Amount <= reached)
            {
                Report(step, name, nameof(step.m_Amount), $"{step.m_Amount} is not more than the step before it");
            }
            // The amount is taken over even after a report, so each step is compared with its
            // direct neighbour: of 10, 5, 7 only the 5 is reported.
            reached = step.m_Amount;
        }
    }

    /// <summary>
    /// Checks the items and the number of each step by itself, without comparing it to the step
    /// before. A null track has no steps and passes.
    /// </summary>
    private void CheckTrack(string name, string field, List<Level.Pair<PurchaseDef, int>>? track, int leastNumber)
    {
        foreach (var step in track ?? [])
        {
            CheckItems(step.f, name, field, step.f.m_Items);
            if (step.s < leastNumber) Report(step.f, name, field, $"{step.s} is too little for a step");
        }
    }

    private void CheckEvents()
    {
        CheckUnique("Event", m_Content.GetEventDefs(), def => def.m_TemplateId!);
        foreach (var pass in m_Content.m_BattlePassEvents)
        {
            // A battle pass may have steps that are reached from the start.
            CheckTrack($"Battle pass {pass.m_TemplateId}", nameof(pass.m_MainProgression), pass.m_MainProgression, leastNumber: 0);
            CheckTrack($"Battle pass {pass.m_TemplateId}", nameof(pass.m_SecondaryProgression), pass.m_SecondaryProgression, leastNumber: 0);
        }
        foreach (var tasks in m_Content.m_GenericEvents)
        {
            CheckTrack($"Event {tasks.m_TemplateId}", nameof(tasks.m_MainProgression), tasks.m_MainProgression, leastNumber: 1);
        }
        foreach (var ranking in m_Content.m_RankingEvents)
        {
            CheckTrack($"Ranking {ranking.m_TemplateId}", nameof(ranking.m_Rewards), ranking.m_Rewards, leastNumber: 1);
            CheckTrack($"Ranking {ranking.m_TemplateId}", nameof(ranking.m_SecondaryRewards), ranking.m_SecondaryRewards, leastNumber: 1);
        }
        foreach (var offer in m_Content.m_ProgressivePurchaseEvents)
        {
            CheckTrack($"Offer {offer.m_TemplateId}", nameof(offer.m_MainProgression), offer.m_MainProgression, leastNumber: 1);
        }
        foreach (var loop in m_Content.m_EndlessLoopEvents)
        {
            CheckTrack($"Endless loop {loop.m_TemplateId}", nameof(loop.m_Rewards), loop.m_Rewards, leastNumber: 1);
            // A null m_LastLevel means that no levels are loaded here, so a loop without levels
            // can't be judged yet and is let through.
            if (m_LastLevel != null && loop.m_Levels is not { Count: > 0 })
            {
                Report(loop, $"Endless loop {loop.m_TemplateId}", nameof(loop.m_Levels), "it needs levels that exist");
            }
        }
    }
}
