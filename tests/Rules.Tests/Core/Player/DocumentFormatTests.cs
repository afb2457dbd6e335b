/*
 * Pins down the JSON form of the player document and of the data stored with it. Write goes
 * through GameLogicManager.Serialize, as the game does, and Read uses the options from
 * GetCachedSerializer, so the two sides are tested together. The tests cover the names and order
 * of keys, the form of single values, reading with keys moved, missing or unknown, and types that
 * are stored in a reduced form. A failure here means that documents already stored, or the servers
 * that read them, may no longer fit the code.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starveil.Rules.Tests;

/// <summary>The document is stored and sent to servers: its form must not drift.</summary>
public class DocumentFormatTests
{
    /// <summary>
    /// The top-level keys in the order in which they are written, separated by any white space. A
    /// new, renamed or moved member of PlayerData makes the comparison fail until this list is
    /// changed as well.
    /// </summary>
    private const string Keys = """
        id velkId banned creationTime friendCode friends lastBuild lastLoginTime lastLevelTime lastTeamLivesRequestTime
        lastTeamLikesRequestTime permanentEventsSubscribed polCollectibles bannedImages welcomeBackCount abSelection
        dailyRewardAmount dailyRewardTime m_OneTimeRewards m_UserQuests country m_SaveTimeTicks m_StartSessionTime
        m_FriendId m_Username m_UsernameLower m_Level m_Seed m_Stats m_AccountBuffs m_Streak m_Playing
        m_DoubleDiscoCount m_GameDifficulty m_HardLevelsOffset m_AvatarVisuals m_UsernameChanged m_CurrentTeamId
        m_CurrentTeamName m_UnlockedVisualElements m_GallerySlots m_RealSoftCurrency m_RealHardCurrency
        m_RealCustomizationCurrency m_RealAITickets m_RealTries m_StoredTries m_MaxLives m_MaxLivesEvent m_PreBoosters
        m_PowerUps m_TimesTillNextTry m_InfPreBoostersTimes m_InfLifesTime m_Jewels m_CurrentJewel m_PlayerExtraWealth
        m_RealPlayerExtraWealth m_RealCollectionValue m_RealMaxCollectionValue m_PreviousCollectionValue
        m_RealCollectionValueUpdateTime m_LastWealthRewardClaimed m_LastSocialPointsRewardClaimed m_FavouriteJewels
        m_LastSocialPointTime m_DailySocialPoints m_SetProgressionStars m_SubscribedBattlepass m_SubscribedEndlessLoop
        m_SubscribedProgressivePurchase m_SubscribedGenericEvents m_SubscribedRankingEvents m_MenusTutorialFlags
        m_LastLuxeIncreaseSeen m_PendingEventsToValidate m_PendingServerEventsToValidate
        """;

    private static readonly JsonSerializerOptions Format = GameLogicManager.GetCachedSerializer();

    [Fact]
    public void TheKeysOfADocumentAndTheirOrderStayTheSame()
    {
        var keys = JsonNode.Parse(Write(new PlayerData()))!.AsObject().Select(member => member.Key);

        // A null separator splits at white space, line breaks included, and the empty entries left
        // by the line breaks are dropped. Assert.Equal compares the sequences position by
        // position, so order counts.
        Assert.Equal(Keys.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries), keys);
    }

    [Fact]
    public void ValuesAreWrittenAsServersReadThem()
    {
        // A second has 10,000,000 ticks, so 5267860 ticks are 0.526786 seconds, written without
        // the seventh digit, which is zero. Enums are written as numbers, null members are kept,
        // and "ë" and "<" stay unescaped, unlike with the default encoder of System.Text.Json.
        var player = new PlayerData
        {
            creationTime = new DateTimeOffset(2025, 3, 7, 13, 35, 29, TimeSpan.Zero).AddTicks(5267860),
            abSelection = Global.ABTestingIDs.B,
            m_Username = "Zoë <3",
            m_AccountBuffs = [new() { m_SourceId = "pass", m_BuffId = PlayerData.ACCOUNT_BUFFS.DAILY_REWARD_X2 }],
            m_SetProgressionStars = { ["12"] = 3 },
            m_CurrentJewel = new() { defId = 7, id = "2" },
        };

        var text = Write(player);

        foreach (var part in new[]
        {
            "\"creationTime\":\"2025-03-07T13:35:29.526786+00:00\"",
            "\"dailyRewardTime\":\"0001-01-01T00:00:00+00:00\"",
            "\"abSelection\":2",
            "\"banned\":null",
            "\"m_Username\":\"Zoë <3\"",
            "\"m_AccountBuffs\":[{\"m_SourceId\":\"pass\",\"m_BuffId\":2}]",
            "\"m_SetProgressionStars\":{\"12\":3}",
            "\"m_CurrentJewel\":{\"defId\":7,\"id\":\"2\",\"collectible\":false}",
        })
        {
            Assert.Contains(part, text);
        }
    }

    [Fact]
    public void JewelPropertiesAreWrittenBeforeInheritedProperties()
    {
        var jewel = new JewelData
        {
            defId = 7,
            instanceId = "2",
            steps = { 4 },
            customization = new() { ["0"] = new() { equippedIdx = 1, unlockedIdx = [1] } },
        };

        // The whole text is compared, because the order matters: defId, instanceId and
        // collectibleData are inherited and come last.
        Assert.Equal("""{"completionDate":null,"steps":[4],"customization":{"0":{"equippedIdx":1,"unlockedIdx":[1]}}"""
            + ""","socialPoints":0,"skyboxId":null,"defId":7,"instanceId":"2","collectibleData":null}""", Write(jewel));
    }

    [Fact]
    public void ADocumentSurvivesARoundTripInAnyKeyOrder()
    {
        var player = TestPlayer.InFullUse();

        var text = Write(player);

        // Texts are compared instead of objects, so a value lost or changed in reading shows up as
        // a difference. This works only for members that the test player fills with something
        // other than their default.
        Assert.Equal(text, Write(Read(text)));
        Assert.Equal(text, Write(Read(Reordered(text))));
    }

    [Fact]
    public void MissingKeysAreReadAsZeroOrNull()
    {
        // The key "unheardOf" belongs to no member and must be skipped together with its nested
        // value, so that a document with additional keys can still be read.
        var player = Read("""{"m_Level":3,"unheardOf":{"a":[1]},"m_Jewels":[{"defId":5}]}""");

        Assert.Equal((3, 0, 0, 0.0), (player.m_Level, player.m_Seed, player.m_MaxLives, player.m_GameDifficulty));
        Assert.Null(player.m_PreBoosters);
        Assert.Null(player.m_Stats);
        Assert.Null(player.m_PreviousCollectionValue);
        Assert.Equal(default, player.creationTime);
        // A JewelData made in code starts with a list of steps, as the jewel test above adds to it
        // without creating one. After reading a document without that key it is null, so code that
        // uses read data must expect null.
        Assert.Null(player.m_Jewels[0].steps);
    }

    [Fact]
    public void LevelStatisticsStoreGoalsByPieceId()
    {
        // The target is a real block with id 31, but only its id is stored. Reading has to make a
        // piece from that id again, which the last assertion checks.
        var target = (Block)new PieceDef { m_PieceType = Piece.TYPE.BLOCK }.GetPiece(31)!;
        var stats = new Simulator.GameplayStats
        {
            m_BrokenPieces = { [31] = 2 },
            m_FusionsMade = [(Booster.BOOSTER_TYPE_GENERIC.ROCKET, Booster.BOOSTER_TYPE_GENERIC.BOMB)],
            m_Goals = [new Goal { m_Target = target, m_NeededAmount = 4 }],
        };

        var text = Write(stats);

        Assert.Contains("\"m_BrokenPieces\":{\"31\":2}", text);
        // A tuple is stored by its field names Item1 and Item2, and the boosters as their numbers:
        // ROCKET is 2 and BOMB is 3.
        Assert.Contains("\"m_FusionsMade\":[{\"Item1\":2,\"Item2\":3}]", text);
        Assert.Contains("\"m_Target\":{\"m_ExternalID\":31}", text);
        Assert.Equal(31, JsonSerializer.Deserialize<Simulator.GameplayStats>(text, Format)!.m_Goals[0].m_Target.m_ExternalID);
    }

    private static string Write<T>(T value) => new GameLogicManager().Serialize(value);
    private static PlayerData Read(string text) => JsonSerializer.Deserialize<PlayerData>(text, Format)!;

    /// <summary>The document as it comes from a writer that keeps no order of keys.</summary>
    private static string Reordered(string text)
    {
        // A JsonNode can have only one parent, so each value is cloned before it goes into the new
        // object. Only the top level is reversed; nested objects keep their order.
        var members = JsonNode.Parse(text)!.AsObject().Reverse().Select(member => KeyValuePair.Create(member.Key, member.Value?.DeepClone()));
        return new JsonObject(members).ToJsonString();
    }
}
