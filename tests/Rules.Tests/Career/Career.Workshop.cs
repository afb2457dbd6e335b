using Gift = Starveil.Rules.Global.ONE_TIME_REWARD_FLAG;

namespace Starveil.Rules.Tests;

/// <summary>What the player does between levels: claims, crafts, dresses up jewels and goes shopping.</summary>
internal sealed partial class Career
{
    private const int CoinsToKeep = 2000, LustreToKeep = 100;

    /// <summary>Gives likes to others, and has gallery entrances painted while there are tickets.</summary>
    private void BeSociable()
    {
        for (int i = 0; i < Global.MAX_DAILY_SOCIAL_POINTS_GIVEN && Player.m_Level >= Global.FRIENDS_UNLOCK_LEVEL; i++)
        {
            m_Server.Grant(Global.GIVE_SOCIAL_POINTS_REWARD_ID);
        }
        while (Player.m_Level >= Global.GALLERY_UNLOCK_LEVEL && Player.m_RealAITickets > 0)
        {
            Logic.AddCurrency(Global.CURRENCY_TYPE.AI_TICKETS, -1);
            m_Server.Grant(Global.GENERATE_GALLERY_REWARD_ID);
        }
    }

    private void ClaimEverything()
    {
        Logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY)?.ForEach(Note);
        foreach (var (_, _, id, type) in Player.GetAllEventsStateBase(includeOld: false))
        {
            while (ClaimStep(id, type) is { } reward)
            {
                Note(reward);
            }
        }

        while (Logic.CanClaimWealthProgressionReward())
        {
            var step = Logic.GetWealthProgressionRewards().First(step => step.m_Amount > Player.m_LastWealthRewardClaimed);
            m_Server.Grant(step);
            Player.m_LastWealthRewardClaimed = step.m_Amount;
        }
        for (int set = 0; set < Logic.GetTotalAmountOfJewelSets() && Player.m_Level >= Global.SET_PROGRESSION_UNLOCK_LEVEL; set++)
        {
            while (Logic.ClaimSetProgressionNextStar(Logic.m_LoadedJewelSets[set].m_Id, out _, out _))
            {
            }
        }
    }

    private PurchaseDef? ClaimStep(string id, EVENT_TYPE type) => type switch
    {
        EVENT_TYPE.SOLO_PROGRESSION => Logic.ClaimGenericStep(id).reward,
        EVENT_TYPE.PROGRESIVE_PURCHASES => Logic.ClaimProgressivePurchaseStep(id).reward,
        EVENT_TYPE.GLOBAL_RANKING => Logic.ClaimRankingTeamsVsStep(id).reward,
        EVENT_TYPE.BATTLEPASS => Enumerable.Range(0, Player.GetBattlePassEvent(id)!.m_Def!.m_MainProgression!.Count)
            .Select(step => Logic.ClaimBattlePassStep(id, mainProgression: true, step).reward).FirstOrDefault(reward => reward != null),
        _ => null,
    };

    /// <summary>Crafts what the diamonds are good for, then gives one finished jewel a new look.</summary>
    private void WorkAtTheBench()
    {
        while (Logic.JewelCanBeUpgraded(Player.m_CurrentJewel!))
        {
            var jewel = Player.m_CurrentJewel!;
            int step = Logic.GetJewelAvailableStepIds(jewel)
                .First(id => Logic.GetJewelDef(jewel.defId)!.m_StepDefs.Find(def => def.m_Id == id)!.m_Cost <= Player.m_RealHardCurrency);
            Assert.True(Logic.JewelTryCompleteStep(jewel, step, out _, out _, out _, out var reward, out _, out _));
            if (reward != null)
            {
                Note(reward);
                JewelsInOrder.Add(jewel.defId);
            }
            if (Player.m_Level >= Logic.LevelRequiredForNextJewel())
            {
                Logic.ProgressionJewelMoveToNext();
            }
        }

        while (Player.m_Level >= Global.CUSTOMIZATION_UNLOCK_LEVEL && Player.m_RealCustomizationCurrency > LustreToKeep && DressUpAJewel())
        {
        }
        if (m_Habits.Shops && Player.m_RealCustomizationCurrency < LustreToKeep && Player.m_RealSoftCurrency > CoinsToKeep && m_Random.Next(8) == 0)
        {
            Logic.PurchaseInGameItem("Lustre_Jar", save: true, trackAsEvent: true);
        }
    }

    private bool DressUpAJewel()
    {
        var wishes = from jewel in Player.GetFinishedJewels(forceOneJewel: false, addCollectibles: false)
                     from option in Logic.GetJewelDef(jewel.defId)!.m_CustomizationOptionDefs.Index()
                     from look in option.Item.m_Customizations.Index()
                     where !jewel.IsCustomizationUnlocked(option.Index, look.Index) && look.Item.m_Cost <= Player.m_RealCustomizationCurrency
                     orderby look.Item.m_Cost
                     select (Jewel: jewel.GetAssetId(), Look: new Dictionary<int, int?> { [option.Index] = look.Index });
        return wishes.Any(wish => Logic.JewelTryEquipCustomization(wish.Jewel, wish.Look, out _, out _, out _, out _, out _, out _));
    }

    private void TakeComfort()
    {
        switch (Player.m_Streak)
        {
            case -3: Take(Gift.LOSS_STREAK_3); break;
            case -5: Take(Gift.LOSS_STREAK_5); break;
        }
    }

    private void Take(Gift gift)
    {
        if (Logic.ClaimOneTimeReward(gift, out var reward))
        {
            Note(reward);
        }
    }

    private void Note(PurchaseDef? reward)
    {
        if (reward != null)
        {
            Granted.Add(reward.m_Id);
        }
    }
}
