/*
 * Builds the players that tests start from. New returns one in the state ResetToDefault leaves,
 * and InFullUse fills that same player's collections, so that a test can see what a reset, for
 * example, keeps or drops. Each call makes a separate object that a test may change freely. Dates
 * come from GameClock, so a test that needs fixed times has to set its source before calling.
 */
namespace Starveil.Rules.Tests;

/// <summary>Players for tests.</summary>
internal static class TestPlayer
{
    /// <summary>A player who has just installed the game.</summary>
    public static PlayerData New()
    {
        var player = new PlayerData();
        player.ResetToDefault(0);
        return player;
    }

    /// <summary>A player whose document has something in every place.</summary>
    public static PlayerData InFullUse()
    {
        var player = New();
        player.friends["friend"] = GameClock.UtcNow;
        player.m_UserQuests["DAILY"] = new() { m_CurrentPoints = 5, m_Quests = new() { m_QStates = [new() { m_Id = "win", m_CurrentValue = 1 }] } };
        // The braces after steps add 1 and 2 to the list the jewel already has, so that list must
        // exist after construction; customization and collectibleData are assigned as new objects.
        player.m_Jewels.Add(new()
        {
            defId = 3,
            instanceId = "1",
            completionDate = GameClock.UtcNow,
            steps = { 1, 2 },
            customization = new() { ["0"] = new() { equippedIdx = 1, unlockedIdx = [1, 2] } },
            skyboxId = 4,
            collectibleData = new() { id = "abc", number = 17, supply = 100 },
        });
        player.m_UnlockedVisualElements.Add(new() { m_Id = 9, m_EventId = "pass", m_Type = PlayerData.VisualElement.VisualType.FRAME });
        player.m_StoredTries["638771"] = "friend";
        player.m_SetProgressionStars["0"] = 2;
        player.m_DailySocialPoints.Add(new() { m_OwnerId = "friend", m_Id = new() { defId = 1, id = "1" } });
        player.m_PlayerExtraWealth = 50;
        // AResetKeepsThePlayersIdentityAndPendingEvents expects this 300 as the recorded maximum,
        // so changing it here means changing it there.
        player.m_CollectionValue = 300;
        // The second parameter is null, so code that handles this player also meets a null entry
        // in the list.
        player.m_PendingEventsToValidate!.Add(new() { m_Event = PlayerData.PLAYER_EVENTS.PURCHASE_PROCESS, m_Params = ["Retry1", null] });
        // The key is the text form of m_Id; keep the two equal.
        player.m_PendingServerEventsToValidate["4"] = new()
        {
            m_Id = 4,
            m_Event = PlayerData.SERVER_EVENTS.SERVER_REWARD,
            m_PurchaseDef = new()
            {
                m_Id = "gift",
                m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, 100)],
                m_Source = new() { m_SourceType = Global.SOURCE_TYPE.REWARD, m_CurrencyType = Global.CURRENCY_TYPE.FREE },
            },
            m_StringData = ["pass"],
        };
        // One entry per kind of subscription lets the reset test tell those that are kept, such as
        // endless loops and rankings, from the battle pass, which is dropped.
        player.m_SubscribedBattlepass["pass"] = new() { m_Def = new() { m_MainProgression = [new(new PurchaseDef { m_Id = "step" }, 10)] } };
        player.m_SubscribedEndlessLoop["loop"] = new();
        player.m_SubscribedProgressivePurchase["offer"] = new();
        player.m_SubscribedGenericEvents["event"] = new();
        player.m_SubscribedRankingEvents["ranking"] = new();
        return player;
    }
}
