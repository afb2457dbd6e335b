namespace Starveil.Rules.Tests;

public sealed class RulesContentTests : IDisposable
{
    private const string Economy = """
        {
          "Purchases": [
            { "m_Id": "Retry1", "m_Source": "CUSTOM SOFT 300", "m_Items": ["MOVES 5"] }, // Five more moves.
            { "m_Id": "WinLevel_N", "m_Source": "LEVEL FREE", "m_Items": ["SOFT 10", "CUSTOMIZATION 12"] },
            { "m_Id": "WinLevel_D", "m_Source": "LEVEL FREE", "m_Items": ["WEALTH 50"] },
            { "m_Id": "WinLevel_SD", "m_Source": "LEVEL FREE", "m_Items": ["WEALTH 100"] },
            { "m_Id": "WelcomeBackInitialReward", "m_Source": "REWARD FREE", "m_Items": ["INF_LIFES 30"] },
            { "m_Id": "WelcomeBackReward", "m_Source": "REWARD FREE", "m_Items": ["DISCO 1"] },
            { "m_Id": "DonateTeamLivesReward", "m_Source": "TEAM FREE", "m_Items": ["SOFT 10"] },
            { "m_Id": "GiveSocialPointReward", "m_Source": "REWARD FREE", "m_Items": ["WEALTH 100"] },
            { "m_Id": "GenerateGalleryReward", "m_Source": "REWARD FREE", "m_Items": ["WEALTH 1000"] },
            { "m_Id": "JewelReward", "m_Source": "JEWEL FREE", "m_Items": ["FRAME #1", "GOLDIFIER 2", "INF_BOMB 15"] },
          ],
          "DailyRewards": { "m_CyclicRewards": [{ "m_Items": ["SOFT 40"] }] },
          "OneTimeRewards": { "LOSS_STREAK_3": ["BOMB 1"] },
          "Wealth": { "m_Rewards": [{ "m_Amount": 1000, "m_Rewards": ["SOFT 30"] }, { "m_Amount": 2500, "m_Rewards": ["SOFT 40"] }] },
          "Tasks": {
            "DAILY": {
              "m_Quests": [
                { "m_Id": "win", "m_QuestType": "WIN_LEVELS", "m_Amount": 3, "m_Points": 10 },
                { "m_Id": "fuse", "m_QuestType": "FUSE_BOOSTERS", "m_Amount": 5, "m_Points": 10 },
                { "m_Id": "coins", "m_QuestType": "GAMEPLAY_COINS", "m_Amount": 150, "m_Points": 10 }
              ],
              "m_Reward": [[{ "m_Items": ["SOFT 60"] }, 20], [{ "m_Items": ["HARD 1"] }, 20]]
            }
          }
        }
        """;

    private const string Jewels = """
        {
          "Avatars": [{ "m_Id": 0, "m_UnlockType": "ALWAYS" }],
          "Frames": [{ "m_Id": 0, "m_UnlockType": "ALWAYS" }, { "m_Id": 1, "m_UnlockType": "PROGRESSION" }],
          "Themes": [{ "m_Id": 0, "m_UnlockType": "ALWAYS" }],
          "Rooms": [{ "m_Id": 20, "m_UnlockType": "ALWAYS", "m_SetEspecific": true }],
          "JewelSets": [
            {
              "m_Id": 0, "m_NextSetId": -1, "m_DefaultSkyboxId": 20,
              "m_SetCompletionData": [{ "m_RequirementType": "JEWELS_COMPLETED", "m_RequirementAmount": 1, "m_Rewards": ["JewelReward"] }],
              "m_JewelDefs": [
                {
                  "m_Id": 0, "m_BaseValue": 250, "m_IsProgression": true, "m_JewelCompletionReward": "JewelReward", "m_Type": "RING",
                  "m_StepDefs": [{ "m_Id": 0, "m_Cost": 1, "m_Value": 250 }, { "m_Id": 1, "m_Cost": 1, "m_Value": 250, "m_Deps": [0] }]
                }
              ]
            }
          ],
          "PieceMapping": { "sPM": [[1, { "edId": 1 }], [30, { "edId": 31, "bVal": 2, "extrPropList": [["Locked", "1"]] }]] },
          "Levels": [{ "d": { "LvlIdx": 1, "m": 13, "l": 2, "RefL": [1], "sBIDs": [{ "v": 1 }, { "z": 1, "v": 30 }], "g": [{ "ID": 31, "amount": 1 }] } }],
          "ProgressivePurchases": [{ "m_TemplateId": "stairs", "m_MainProgression": [[{ "m_Items": ["SOFT 5"] }, 1]] }]
        }
        """;

    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-content-").FullName;

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void An_engine_is_built_from_what_designers_write()
    {
        var engine = new GameLogicManager(Read(Economy, Jewels));

        var purchase = engine.m_LoadedPurchases["JewelReward"];
        Assert.Equal(
            [(Global.ITEM_TYPE.FRAME, 1, 1), (Global.ITEM_TYPE.GAMEPLAY_POWERUP, 5, 2), (Global.ITEM_TYPE.INF_GAMEPLAY_BOOSTER, 3, 15)],
            purchase.m_Items!.Select(item => (item.m_ItemType, item.m_ItemId, item.m_Amount)));
        var price = engine.m_LoadedPurchases["Retry1"].m_Source!;
        Assert.Equal((Global.SOURCE_TYPE.CUSTOM, Global.CURRENCY_TYPE.SOFT, 300f), (price.m_SourceType, price.m_CurrencyType, price.m_Price));

        Assert.Equal(40, engine.m_LoadedPlayerQuestGroup[QuestDef.QUEST_TIME.DAILY].GetTotalPointsNeeded());
        Assert.Equal(3, Assert.Single(engine.m_LoadedOneTimeRewards[(int)Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3]).m_ItemId);
        Assert.Equal([0], engine.m_LoadedJewels[0].m_StepDefs[1].m_Deps);
        Assert.Equal("1", engine.m_MappingContainer!.PM[30].extrProp!["Locked"]);
        Assert.Equal(30, engine.m_LoadedLevels[1].d.BIDs[0, 0, 1]);
        Assert.Equal(50, engine.m_LoadedPieces.Count);
    }

    [Theory]
    [InlineData("SOFT 300", "SOFTT 300", "economy.json, line 3, $.Purchases[0].m_Source: there is no price \"CUSTOM SOFTT 300\".")]
    [InlineData("\"MOVES 5\"", "\"DRONE 5\"", "there is no reward \"DRONE 5\".")]
    [InlineData("m_RequirementAmount", "m_Amount", "'m_Amount' could not be mapped")]
    [InlineData("FRAME #1", "FRAME #7", "Purchase JewelReward, m_Items: there is no FRAME 7.")]
    [InlineData("\"m_Id\": \"WinLevel_D\"", "\"m_Id\": \"WinLevel_N\"", "Purchase WinLevel_N, m_Id: 2 definitions share it.\nPurchase WinLevel_D, m_Id: the rules grant it, but there is none.")]
    [InlineData("\"m_JewelCompletionReward\": \"JewelReward\",", "", "Jewel 0, m_JewelCompletionReward: there is no purchase \"\".")]
    [InlineData("\"m_Deps\": [0]", "\"m_Deps\": [1]", "Jewel 0, step 1, m_Deps:")]
    [InlineData("\"m_NextSetId\": -1", "\"m_NextSetId\": 0", "Jewel set 0, m_NextSetId: set 0 is missing or comes twice.")]
    [InlineData("\"m_DefaultSkyboxId\": 20", "\"m_DefaultSkyboxId\": 2", "Jewel set 0, m_DefaultSkyboxId: there is no room 2.")]
    [InlineData("m_CyclicRewards", "m_InitialRewards", "Daily rewards, m_CyclicRewards:")]
    [InlineData("\"m_Amount\": 2500", "\"m_Amount\": 1000", "Wealth rewards, m_Amount: 1000 does not lie above the step before it.")]
    [InlineData("FUSE_BOOSTERS", "WIN_LEVELS", "Daily tasks, m_QuestType: a day draws tasks of 3 different types.")]
    [InlineData("[[{ \"m_Items\": [\"SOFT 5\"] }, 1]]", "[[{ \"m_Items\": [\"SOFT 5\"] }, 2]]", "Offer stairs, m_MainProgression: each slot must count 1")]
    [InlineData("\"l\": 2", "\"l\": 1", "Level 1, sBIDs: cell (0, 0, 1) lies outside the grid of 1 x 1 x 1.")]
    [InlineData("\"v\": 30", "\"v\": 33", "Level 1, sBIDs: no mapping knows the cell id 33.")]
    [InlineData("\"edId\": 31", "\"edId\": 131", "Level 1, PreIDs: there is no piece 131.")]
    public void What_would_fail_a_player_is_refused_by_name(string right, string wrong, string message)
    {
        Assert.Contains(right, Economy + Jewels);

        var error = Assert.Throws<ContentException>(() => Read(Economy.Replace(right, wrong), Jewels.Replace(right, wrong)));

        Assert.Contains(message, error.Message);
    }

    private ServerDatabase Read(string economy, string jewels)
    {
        var rules = Directory.CreateDirectory(Path.Combine(m_Folder, "rules")).FullName;
        File.WriteAllText(Path.Combine(rules, "economy.json"), economy);
        File.WriteAllText(Path.Combine(rules, "jewels.json"), jewels);

        var board = Directory.CreateDirectory(Path.Combine(m_Folder, "board")).FullName;
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "board")))
        {
            File.Copy(file, Path.Combine(board, Path.GetFileName(file)));
        }
        return RulesContent.Read(m_Folder);
    }
}
