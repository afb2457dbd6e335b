namespace Starveil.Rules;

public sealed partial class ContentCheck
{
    private void CheckSets()
    {
        CheckUnique("Jewel set", m_Content.m_JewelSets.Select(set => set.m_Id));
        CheckUnique("Jewel", m_Content.m_JewelSets.SelectMany(set => set.m_JewelDefs).Select(jewel => jewel.m_Id));
        CheckChain();
        foreach (var set in m_Content.m_JewelSets)
        {
            var name = $"Jewel set {set.m_Id}";
            if (!m_Known[Global.ITEM_TYPE.SKYBOX].Contains(set.m_DefaultSkyboxId))
            {
                Report(name, nameof(set.m_DefaultSkyboxId), $"there is no room {set.m_DefaultSkyboxId}");
            }
            foreach (var reward in set.m_SetCompletionData.SelectMany(star => star.m_Rewards ?? []).Except(m_Purchases))
            {
                Report(name, nameof(set.m_SetCompletionData), $"there is no purchase {reward}");
            }
            set.m_JewelDefs.ForEach(CheckJewel);
        }
    }

    /// <summary>The sets follow one another from the first to the last, without turning back.</summary>
    private void CheckChain()
    {
        var sets = m_Content.m_JewelSets.DistinctBy(set => set.m_Id).ToDictionary(set => set.m_Id);
        var (id, from) = (Global.STARTING_JEWEL_SET_ID, "The progression");
        while (id != -1)
        {
            if (!sets.Remove(id, out var set))
            {
                Report(from, nameof(JewelSetDef.m_NextSetId), $"set {id} is missing or comes twice");
                return;
            }
            (id, from) = (set.m_NextSetId, $"Jewel set {set.m_Id}");
        }
    }

    private void CheckJewel(JewelDef jewel)
    {
        var name = $"Jewel {jewel.m_Id}";
        if (!m_Purchases.Contains(jewel.m_JewelCompletionReward))
        {
            Report(name, nameof(jewel.m_JewelCompletionReward), $"there is no purchase \"{jewel.m_JewelCompletionReward}\"");
        }
        if (jewel.m_IsProgression && jewel.m_StepDefs.Count == 0)
        {
            Report(name, nameof(jewel.m_StepDefs), "a jewel of the progression needs steps");
        }

        CheckUnique($"{name}, step", jewel.m_StepDefs.Select(step => step.m_Id));
        var done = new HashSet<int>();
        while (jewel.m_StepDefs.Find(step => !done.Contains(step.m_Id) && step.m_Deps.TrueForAll(done.Contains)) is { } next)
        {
            done.Add(next.m_Id);
        }
        foreach (var step in jewel.m_StepDefs.Where(step => !done.Contains(step.m_Id)))
        {
            Report($"{name}, step {step.m_Id}", nameof(step.m_Deps), "the steps it waits for can not all be done before it");
        }
    }
}
