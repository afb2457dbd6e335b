/*
 * Spends and collects between levels: PlayDay calls ClaimEverything and then WorkAtTheBench after
 * each level, so what was just claimed can be spent at once. Rewards go through Note into Claimed
 * and completed jewels into Finished, the two records that the tests read. The bench uses diamonds
 * for jewel steps first, then Lustre for looks, and coins for more Lustre last.
 */
namespace Starveil.Rules.Tests;

/// <summary>What the player does between levels: claims, crafts, dresses up jewels and buys Lustre when there are coins to spare.</summary>
internal sealed partial class Career
{
    /// <summary>
    /// Looks are bought above 100 Lustre, and a jar below 100 if there are more than 2000 coins; at
    /// exactly 100 neither happens. The limit is checked before a look is chosen, so 120 Lustre may
    /// go into a look for 110.
    /// </summary>
    private const int CoinsToKeep = 2000, LustreToKeep = 100;

    private void ClaimEverything()
    {
        Logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY)?.ForEach(Note);
        foreach (var (_, _, id, type) in Player.GetAllEventsStateBase(includeOld: false))
        {
            while (ClaimStep(id, type) is { } reward) Note(reward);
        }
        while (m_Server != null && Logic.CanClaimWealthProgressionReward()) m_Server.PayNextStepOfWealth();
        // The condition depends on the player's level and not on the set. Each set gets one
        // attempt per call, so a second star waits until after the next level.
        foreach (var set in Logic.m_LoadedJewelSets.Where(_ => Player.m_Level >= Global.SET_PROGRESSION_UNLOCK_LEVEL))
        {
            Logic.ClaimSetProgressionNextStar(set.m_Id, out _, out _);
        }
    }

    /// <summary>
    /// Claims at most one step and returns its reward; null ends the caller's loop. For a battle
    /// pass the steps are tried lazily from 0 on, so if 0 and 1 yield nothing and 2 pays, step 3 is
    /// not touched until the next call.
    /// </summary>
    private PurchaseDef? ClaimStep(string id, EVENT_TYPE type) => type switch
    {
        EVENT_TYPE.SOLO_PROGRESSION => Logic.ClaimGenericStep(id).reward,
        EVENT_TYPE.PROGRESIVE_PURCHASES => Logic.ClaimProgressivePurchaseStep(id).reward,
        EVENT_TYPE.GLOBAL_RANKING => Logic.ClaimRankingTeamsVsStep(id).reward,
        EVENT_TYPE.BATTLEPASS => Enumerable.Range(0, Player.GetBattlePassEvent(id)!.m_Def!.m_MainProgression!.Count)
            .Select(step => Logic.ClaimBattlePassStep(id, mainProgression: true, step).reward).FirstOrDefault(reward => reward != null),
        _ => null,
    };

    private void WorkAtTheBench()
    {
        while (Logic.JewelCanBeUpgraded(Player.m_CurrentJewel!))
        {
            var jewel = Player.m_CurrentJewel!;
            var steps = Logic.GetJewelDef(jewel.defId)!.m_StepDefs;
            // First throws if no open step is affordable, so this relies on JewelCanBeUpgraded
            // having promised one.
            int step = Logic.GetJewelAvailableStepIds(jewel).First(id => steps.Find(def => def.m_Id == id)!.m_Cost <= Player.m_RealHardCurrency);
            Assert.True(Logic.JewelTryCompleteStep(jewel, step, out _, out _, out _, out var chest, out _, out _));
            // A chest comes with the step that completes the jewel. Moving on changes the current
            // jewel, which is why the loop reads it anew each time.
            if (chest != null)
            {
                Note(chest);
                Finished.Add((jewel.defId, Day));
                Logic.ProgressionJewelMoveToNext();
            }
        }

        // The body is empty because DressUpAJewel does the buying in the condition, and its false
        // ends the loop.
        while (Player.m_Level >= Global.CUSTOMIZATION_UNLOCK_LEVEL && Player.m_RealCustomizationCurrency > LustreToKeep && DressUpAJewel())
        {
        }
        // The draw succeeds once in LevelsPerDay levels, so about once a day at any pace: with 8
        // levels the chance is 1 in 8 each time.
        if (Player.m_RealCustomizationCurrency < LustreToKeep && Player.m_RealSoftCurrency > CoinsToKeep && m_Random.Next(m_Habits.LevelsPerDay) == 0)
        {
            Assert.True(Logic.PurchaseInGameItem("Lustre_Jar", save: true, trackAsEvent: true));
        }
    }

    /// <summary>Gives a finished jewel the cheapest new look that is open.</summary>
    private bool DressUpAJewel()
    {
        var wishes = from jewel in Player.GetFinishedJewels(forceOneJewel: false, addCollectibles: false)
                     from option in Logic.GetJewelDef(jewel.defId)!.m_CustomizationOptionDefs.Index()
                     from look in option.Item.m_Customizations.Index()
                     where look.Item.m_Cost <= Player.m_RealCustomizationCurrency && !jewel.IsCustomizationUnlocked(option.Index, look.Index)
                     orderby look.Item.m_Cost
                     select (Jewel: jewel.GetAssetId(), Look: new Dictionary<int, int?> { [option.Index] = look.Index });
        // Any stops at the first look that is accepted and goes on to a dearer one after a
        // refusal. The sorting has read all jewels before the first attempt, so equipping cannot
        // disturb the query.
        return wishes.Any(wish => Logic.JewelTryEquipCustomization(wish.Jewel, wish.Look, out _, out _, out _, out _, out _, out _));
    }
}
