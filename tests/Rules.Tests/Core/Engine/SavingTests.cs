/*
 * Checks how the engine stores the player on disk and what it does to the player's data on
 * loading, on leaving a team and on a reset. SetPlayerData comes first in most tests, since it
 * sets the player, the path and whether to save locally; Save and LoadLocal then work with that
 * file and its backup. Each test has its own engine and its own temporary folder, which is deleted
 * afterwards. Tests without files pass an empty path and turn local saving off.
 */
using System.Text.Json;

namespace Starveil.Rules.Tests;

public sealed class SavingTests : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-saving-").FullName;
    private readonly GameLogicManager m_Engine = new();
    private readonly string m_Path;

    /// <summary>
    /// A field initializer cannot read another instance field, so the path is put together here.
    /// </summary>
    public SavingTests() => m_Path = Path.Combine(m_Folder, "local.dat");

    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public void ASavedDocumentIsLoadedAsItWas()
    {
        m_Engine.SetPlayerData(TestPlayer.InFullUse(), m_Path, null, saveLocal: true);

        m_Engine.Save();

        var text = m_Engine.LoadLocal(m_Path);
        // Save stamps the time into the live document before writing, so the comparison is made
        // with the document as it is after saving.
        Assert.Equal(m_Engine.Serialize(m_Engine.m_PlayerData), text);
        Assert.NotEqual(0, JsonSerializer.Deserialize<PlayerData>(text!, GameLogicManager.GetCachedSerializer())!.m_SaveTimeTicks);
    }

    /// <summary>
    /// An empty file, one that is cut off, one with a value of the wrong type, and one that is
    /// valid JSON but holds no document.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("""{"id":"local","m_Level":7""")]
    [InlineData("""{"m_Level":"seven"}""")]
    [InlineData("null")]
    public void AnUnreadableSaveIsSetAsideAndTheBackupLoaded(string damaged)
    {
        // Two saves are needed: the second one turns the first into the backup. That is why
        // "before" is expected, not "after", once the main file is damaged.
        m_Engine.SetPlayerData(TestPlayer.New(), m_Path, null, saveLocal: true);
        m_Engine.m_PlayerData!.m_Username = "before";
        m_Engine.Save();
        m_Engine.m_PlayerData!.m_Username = "after";
        m_Engine.Save();
        File.WriteAllText(m_Path, damaged);

        Assert.Contains("\"m_Username\":\"before\"", m_Engine.LoadLocal(m_Path));

        // The damaged text must survive unchanged under another name, so that nothing is lost for
        // good.
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(m_Folder, "*damaged*"))));
    }

    [Fact]
    public void AFailedSaveLeavesTheFileAsItWas()
    {
        m_Engine.SetPlayerData(TestPlayer.New(), m_Path, null, saveLocal: true);
        m_Engine.Save();
        var saved = File.ReadAllText(m_Path);

        m_Engine.m_PlayerData!.m_GameDifficulty = double.NaN; // No JSON can say that.

        // A document that cannot be serialized makes Save throw. A problem with the disk, as in
        // the next test, is only kept in m_SaveProblem.
        Assert.ThrowsAny<Exception>(m_Engine.Save);
        Assert.Equal(saved, m_Engine.LoadLocal(m_Path));
    }

    [Fact]
    public void AFailedSaveIsRetriedAfterTheNextMove()
    {
        m_Engine.SetPlayerData(TestPlayer.New(), m_Path, null, saveLocal: true);
        // A folder with the name of the new file blocks the writing, which makes the save fail on
        // any platform.
        var obstacle = Directory.CreateDirectory(m_Path + ".new");
        m_Engine.Save();
        Assert.NotNull(m_Engine.m_SaveProblem);

        obstacle.Delete();
        m_Engine.m_PlayerData!.m_Username = "after";
        // Saving after a move writes the whole document again, including changes made since the
        // failure, and clears the problem.
        m_Engine.SaveMoveOnDevice();

        Assert.Contains("\"m_Username\":\"after\"", m_Engine.LoadLocal(m_Path));
        Assert.Null(m_Engine.m_SaveProblem);
    }

    [Fact]
    public void ADeletedDocumentDoesNotComeBack()
    {
        m_Engine.SetPlayerData(TestPlayer.New(), m_Path, null, saveLocal: true);
        // The second save creates a backup. If DeleteLocal left that behind, LoadLocal would bring
        // the player back from it.
        m_Engine.Save();
        m_Engine.Save();

        m_Engine.DeleteLocal(m_Path);
        // Deleting what is already gone must not throw.
        m_Engine.DeleteLocal(m_Path);

        Assert.Null(m_Engine.LoadLocal(m_Path));
        Assert.Empty(Directory.GetFiles(m_Folder));
    }

    [Fact]
    public void SavingWritesNoFileWithoutLocalSavingOrAPlayer()
    {
        var handedOver = new List<PlayerData?>();
        var player = TestPlayer.New();

        // Without local saving the player still goes to the callback. In the second half there is
        // no player and no callback, so the list must hold exactly one entry.
        m_Engine.SetPlayerData(player, m_Path, handedOver.Add, saveLocal: false);
        m_Engine.Save();
        Assert.Empty(Directory.GetFiles(m_Folder));

        m_Engine.SetPlayerData(null, "", null, saveLocal: true);
        m_Engine.Save();
        Assert.Empty(Directory.GetFiles(m_Folder));
        Assert.Equal([player], handedOver);
    }

    [Fact]
    public void AnIncompleteDocumentIsCompletedOnLoading()
    {
        var player = JsonSerializer.Deserialize<PlayerData>(
            """{"id":"x","m_Level":9,"m_RealTries":3,"m_PowerUps":[7]}""", GameLogicManager.GetCachedSerializer())!;

        m_Engine.SetPlayerData(player, "", null, saveLocal: false);

        // Three of at most five tries leave two to refill, so two times are expected. The single
        // power-up keeps its 7 and the list is filled up with zeros to five.
        Assert.Equal((3, 5, 2), (player.GetCurrentTries(), player.m_MaxLives, player.m_TimesTillNextTry.Count));
        Assert.Equal([7, 0, 0, 0, 0], player.m_PowerUps);
        // Collections missing from the text must behave like empty ones, not throw.
        Assert.False(player.UseBooster(Booster.BOOSTER_TYPE_GENERIC.BOMB) || player.HasBuff(PlayerData.ACCOUNT_BUFFS.INF_LIFES));
        Assert.Equal("x", new Profile(player, isPlayer: true).uId);
        Assert.NotNull(player.m_PendingEventsToValidate);
    }

    [Fact]
    public void LeavingATeamClosesItsRunningEvents()
    {
        var player = TestPlayer.New();
        foreach (var pool in new[] { EventDefBase.POOL_TYPE.SINGLE, EventDefBase.POOL_TYPE.TEAMS, EventDefBase.POOL_TYPE.COOP })
        {
            player.m_SubscribedRankingEvents[$"{pool}"] = new()
            {
                m_State = { m_PoolType = pool, m_PoolId = "pool", m_EndDate = GameClock.UtcNow.AddDays(1) },
            };
        }
        // This one has no end date and so counts as over. It is a team event too, which shows that
        // the time matters as well as the pool type.
        player.m_SubscribedRankingEvents["over"] = new() { m_State = { m_PoolType = EventDefBase.POOL_TYPE.TEAMS, m_PoolId = "pool" } };
        m_Engine.SetPlayerData(player, "", null, saveLocal: false);
        m_Engine.SetTeam("t1", "Night Owls");
        Assert.Equal(("t1", "Night Owls"), (player.m_CurrentTeamId, player.m_CurrentTeamName));

        // Only running events that are played as a team are closed and returned. They lose their
        // pool and are marked as claimed; the single event and the one that is over keep theirs.
        Assert.Equal(["TEAMS", "COOP"], m_Engine.RemoveTeam());

        Assert.Null(player.m_CurrentTeamId);
        Assert.Equal(["pool", "", "", "pool"], player.m_SubscribedRankingEvents.Values.Select(ranking => ranking.m_State.m_PoolId));
        Assert.Equal([false, true, true, false], player.m_SubscribedRankingEvents.Values.Select(ranking => ranking.m_State.m_Claimed));
    }

    /// <summary>
    /// Below level 4 a win pays nothing, even though the catalogue has the purchase. From then on
    /// the difficulty selects the ending of the id, and a missing entry gives null, not another
    /// difficulty's reward.
    /// </summary>
    [Theory]
    [InlineData(3, Level.DIFFICULTY.NORMAL, null)]
    [InlineData(4, Level.DIFFICULTY.NORMAL, "WinLevel_N")]
    [InlineData(4, Level.DIFFICULTY.SUPER_DIFFICULT, "WinLevel_SD")]
    [InlineData(4, Level.DIFFICULTY.DIFFICULT, null)] // The catalogue has none.
    public void AWinPaysByDifficultyFromTheFourthLevelOn(int level, Level.DIFFICULTY difficulty, string? purchaseId)
    {
        m_Engine.AddShopItem(new() { m_Id = "WinLevel_N" });
        m_Engine.AddShopItem(new() { m_Id = "WinLevel_SD" });
        m_Engine.SetPlayerData(new PlayerData { m_Level = level }, "", null, saveLocal: false);

        Assert.Equal(purchaseId, m_Engine.GetWinPurchaseDef(difficulty)?.m_Id);
    }

    [Fact]
    public void AResetPlayerOwnsTheFirstJewelAndNothingElse()
    {
        // The first jewel comes from the registered sets, so the set has to be added before the
        // reset.
        m_Engine.AddJewelSet(new() { m_Id = 0, m_NextSetId = -1, m_JewelDefs = [new() { m_Id = 4, m_BaseValue = 120, m_IsProgression = true }] });
        m_Engine.SetPlayerData(TestPlayer.InFullUse(), "", null, saveLocal: false);

        m_Engine.ResetPlayer(skipIntro: true);

        var player = m_Engine.m_PlayerData!;
        // The wealth is just the base value of 120, so nothing of the previous player is left.
        // Skipping the intro sets its flag as if it had been seen.
        Assert.Equal((4, 120, true), (Assert.Single(player.m_Jewels).defId, player.GetTotalWealth(), player.GetGameIntroFlag()));
    }
}
