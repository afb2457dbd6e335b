namespace Starveil.Rules;

public sealed partial class ContentCheck
{
    private void CheckRewards()
    {
        if (m_Content.m_DailyRewards is not { m_CyclicRewards.Count: > 0 } daily)
        {
            Report("Daily rewards", nameof(DailyRewardsDef.m_CyclicRewards), "they must go on when the first ones are used up");
        }
        else
        {
            CheckItems("Daily rewards", nameof(daily.m_InitialRewards), daily.m_InitialRewards.SelectMany(day => day.m_Items ?? []));
            CheckItems("Daily rewards", nameof(daily.m_CyclicRewards), daily.m_CyclicRewards.SelectMany(day => day.m_Items ?? []));
        }

        CheckProgression("Wealth rewards", m_Content.m_WealthProgression);
        CheckProgression("Rewards for likes", m_Content.m_SocialPointsProgression);
        CheckItems("One-time rewards", "m_Items", m_Content.m_OneTimeRewards.SelectMany(items => items ?? []));

        CheckUnique("Task group", m_Content.m_PlayerQuestsGroups.Select(group => group.f));
        var daysTasks = m_Content.m_PlayerQuestsGroups.Find(group => group.f == QuestDef.QUEST_TIME.DAILY).s?.m_Quests ?? [];
        if (daysTasks.DistinctBy(quest => quest.m_QuestType).Count() < Global.DAILY_QUESTS_AMOUNT)
        {
            Report("Daily tasks", nameof(QuestDef.m_QuestType), $"a day draws tasks of {Global.DAILY_QUESTS_AMOUNT} different types");
        }
        foreach (var group in m_Content.m_PlayerQuestsGroups.Select(group => group.s))
        {
            CheckUnique("Task", group.m_Quests.Select(quest => quest.m_Id));
            CheckTrack("Tasks", nameof(group.m_Reward), group.m_Reward);
            foreach (var quest in group.m_Quests.Where(quest => quest.m_Amount < 1))
            {
                Report($"Task {quest.m_Id}", nameof(quest.m_Amount), "there must be something to do");
            }
        }
    }

    private void CheckProgression(string name, ProgressionDef? progression)
    {
        var steps = progression?.m_Rewards ?? [];
        CheckItems(name, nameof(ProgressionDef.m_Rewards), steps.SelectMany(step => step.m_Rewards));
        for (var i = 1; i < steps.Length; i++)
        {
            if (steps[i].m_Amount <= steps[i - 1].m_Amount)
            {
                Report(name, nameof(ProgressionDef.ProgressionData.m_Amount), $"{steps[i].m_Amount} does not lie above the step before it");
            }
        }
    }

    private void CheckTrack(string definition, string field, List<Level.Pair<PurchaseDef, int>>? track)
    {
        foreach (var step in track ?? [])
        {
            CheckItems(definition, field, step.f.m_Items ?? []);
            if (step.s < 1)
            {
                Report(definition, field, $"a step can not cost {step.s}");
            }
        }
    }

    private void CheckEvents()
    {
        foreach (var pass in m_Content.m_BattlePassEvents)
        {
            CheckTrack($"Battle pass {pass.m_TemplateId}", nameof(pass.m_MainProgression), pass.m_MainProgression);
            CheckTrack($"Battle pass {pass.m_TemplateId}", nameof(pass.m_SecondaryProgression), pass.m_SecondaryProgression);
            if (!m_Purchases.Contains(pass.m_PremiumPurchaseId ?? ""))
            {
                Report($"Battle pass {pass.m_TemplateId}", nameof(pass.m_PremiumPurchaseId), $"there is no purchase \"{pass.m_PremiumPurchaseId}\"");
            }
        }
        foreach (var offer in m_Content.m_ProgressivePurchaseEvents)
        {
            CheckTrack($"Offer {offer.m_TemplateId}", nameof(offer.m_MainProgression), offer.m_MainProgression);
            if (offer.m_MainProgression?.Exists(slot => slot.s != 1) == true)
            {
                Report($"Offer {offer.m_TemplateId}", nameof(offer.m_MainProgression), "each slot must count 1, because slots open one by one");
            }
        }
        foreach (var loop in m_Content.m_EndlessLoopEvents)
        {
            CheckTrack($"Endless loop {loop.m_TemplateId}", nameof(loop.m_Rewards), loop.m_Rewards);
            var levels = m_Content.m_Levels.Select(container => container.d.LvlIdx);
            if (loop.m_Levels is not { Count: > 0 } || loop.m_Levels.Except(levels).Any())
            {
                Report($"Endless loop {loop.m_TemplateId}", nameof(loop.m_Levels), "it needs levels that exist");
            }
        }
    }
}
