/*
 * Builds the small world that the engine tests share: jewel sets, purchases, cosmetics and daily
 * rewards, then a fresh player on a fake clock. The constructor sets the clock first, registers
 * the content and attaches the player last, so a test can call operations at once. Tests then work
 * through Logic and Player and read Journal and Saves to see what was recorded. Many expected
 * values rest on the numbers here, so changing an amount changes sums in other tests.
 */
using Microsoft.Extensions.Time.Testing;
using static Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using Requirement = Starveil.Rules.JewelSetDef.SetCompletionData.REQUIREMENT;

namespace Starveil.Rules.Tests;

/// <summary>
/// A rules engine with a handful of content and a new player, on a clock that the test drives. Two of them on one clock are
/// the game and its server.
/// </summary>
internal sealed class TestGame
{
    /// <summary>
    /// The offset is zero, so midnight UTC comes exactly 12 hours later, which the daily reward
    /// test uses.
    /// </summary>
    public static readonly DateTimeOffset Noon = new(2031, 5, 20, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Pass this clock to a second TestGame to keep both on the same time.
    /// </summary>
    public FakeTimeProvider Clock { get; }
    public GameLogicManager Logic { get; } = new();
    /// <summary>
    /// Read from the engine at each access, so it follows when the engine is given another player.
    /// </summary>
    public PlayerData Player => Logic.m_PlayerData!;
    public int Saves { get; private set; }

    /// <summary>What the operations journaled: kind and parameters of each entry.</summary>
    public List<string> Journal => [.. Player.m_PendingEventsToValidate!.Select(Describe)];

    public TestGame(FakeTimeProvider? clock = null)
    {
        // The constructor replaces the engine's clock source. A second game made without a clock
        // would leave the first one's Clock without effect on the engine.
        GameClock.Source = Clock = clock ?? new FakeTimeProvider(Noon);

        Logic.AddJewelSet(new()
        {
            m_Id = 0,
            m_NextSetId = 5,
            m_DefaultSkyboxId = 1,
            m_JewelDefs = [Jewel(0, 100), Jewel(1, 200)],
            m_SetCompletionData =
            [
                new() { m_RequirementType = Requirement.JEWELS_COMPLETED, m_RequirementAmount = 1, m_Rewards = ["Coins", "Coins"] },
                new() { m_RequirementType = Requirement.TOTAL_WEALTH, m_RequirementAmount = 330, m_Rewards = ["Coins"] },
                new() { m_RequirementType = Requirement.JEWEL_WEALTH, m_RequirementAmount = 330, m_Rewards = ["Coins"] },
            ],
        });
        // Sets are chained by m_NextSetId and not by counting up: 0 leads to 5, and -1 ends the
        // chain. Set 100 below is in no chain.
        Logic.AddJewelSet(new() { m_Id = 5, m_NextSetId = -1, m_JewelDefs = [Jewel(2, 300)] });
        Logic.AddJewelSet(new() { m_Id = 100, m_NextSetId = -1, m_DefaultSkyboxId = 2, m_JewelDefs = [Jewel(50, 1000, isProgression: false)] });

        // The ids must match the texts used above and in Jewel, since sets name their rewards by
        // id. The first completion reward lists "Coins" twice, which makes 2 × 50 = 100.
        AddPurchase("JewelReward", 0, FREE, Currency(SOFT, 70));
        AddPurchase("Coins", 0, FREE, Currency(SOFT, 50));
        // The amounts 1 and 2 differ, so a total of 3 shows that each of the two was given once.
        AddPurchase("WelcomeBackInitialReward", 0, FREE, Currency(HARD, 1));
        AddPurchase("WelcomeBackReward", 0, FREE, Currency(HARD, 2));

        Logic.AddAvatar(new() { m_Id = 0, m_UnlockType = Global.UNLOCK_TYPE.ALWAYS });
        Logic.AddAvatar(new() { m_Id = 1, m_UnlockType = Global.UNLOCK_TYPE.REWARD });
        Logic.AddFrame(new() { m_Id = 0, m_UnlockType = Global.UNLOCK_TYPE.ALWAYS });
        Logic.AddFrame(new() { m_Id = 1, m_UnlockType = Global.UNLOCK_TYPE.TEMPORAL_EVENT });
        Logic.AddTheme(new() { m_Id = 0, m_UnlockType = Global.UNLOCK_TYPE.ALWAYS });
        Logic.AddSkybox(new() { m_Id = 0, m_UnlockType = Global.UNLOCK_TYPE.ALWAYS });
        Logic.AddSkybox(new() { m_Id = 1, m_UnlockType = Global.UNLOCK_TYPE.ALWAYS, m_SetEspecific = true });
        Logic.AddSkybox(new() { m_Id = 2, m_UnlockType = Global.UNLOCK_TYPE.ALWAYS, m_SetEspecific = true });

        // A single entry in the cycle, so each day's base reward is 50 coins.
        Logic.AddDailyRewards(new() { m_CyclicRewards = [new() { m_Items = [Currency(SOFT, 50)] }] });
        // Only index 3 holds a reward; the null entries check that gaps are accepted.
        Logic.AddOneTimeRewards([null, null, null, [Currency(SOFT, 30)]]);

        var player = new PlayerData();
        // The player must be filled before the engine gets it, as tests count on its starting
        // coins, lives and first jewel.
        player.ResetToDefault(firstJewelId: 0);
        // The callback writes nothing and only counts, so a test can tell how often the engine
        // asked for a save.
        Logic.SetPlayerData(player, "", _ => Saves++, saveLocal: false);
    }

    /// <summary>
    /// The item's id is the number of the currency, the same form that Track.Coins uses.
    /// </summary>
    public static Item Currency(Global.CURRENCY_TYPE type, int amount) => new(Global.ITEM_TYPE.CURRENCY, (int)type, amount);

    /// <summary>
    /// Null parameters become the word "null", so they can be told from empty ones, which show only
    /// as a doubled space.
    /// </summary>
    public static string Describe(PlayerData.PendingEvents entry) =>
        string.Join(" ", [$"{entry.m_Event}", .. (entry.m_Params ?? []).Select(text => text ?? "null")]);

    public void AddPurchase(string id, float price, Global.CURRENCY_TYPE currency, params Item[] items) =>
        Logic.AddShopItem(new() { m_Id = id, m_Items = [.. items], m_Source = new() { m_CurrencyType = currency, m_Price = price } });

    // Two steps of value 10 and 20, the second after the first; one part with three looks.
    private static JewelDef Jewel(int id, int value, bool isProgression = true) => new()
    {
        m_Id = id,
        m_BaseValue = value,
        m_IsProgression = isProgression,
        m_RequiredLevel = id * 10,
        m_JewelCompletionReward = "JewelReward",
        m_StepDefs = [new() { m_Id = 7, m_Value = 10, m_Cost = 1 }, new() { m_Id = 8, m_Value = 20, m_Cost = 2, m_Deps = [7] }],
        m_CustomizationOptionDefs =
        [
            new()
            {
                m_Customizations =
                [
                    new() { m_Cost = 40, m_Value = 5 },
                    new() { m_Cost = 60, m_Value = 6, m_UnlockValue = 500 },
                    new() { m_Cost = 10, m_Value = 7, m_UnlocksNeeded = 1 },
                ],
            },
        ],
    };
}
