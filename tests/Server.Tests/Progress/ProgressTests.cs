/*
 * Lets a machine play against a test server, and checks which uploads the server accepts and what
 * it stores then. Validate and Upload send batches of the journal, while Recover hands over the
 * whole document at once. Between these steps, a test forges the document, changes a clock or
 * drops a response, and then compares the server's document with the game's. A batch stays in the
 * journal until Upload or the test removes it, so leaving it there and sending it again plays a
 * lost response. The settings IsClosed and IsAtHome change what the server accepts.
 */
using System.Net;
using System.Text.Json.Nodes;
using Starveil.Backend.Progress;
using VisualElement = Starveil.Rules.PlayerData.VisualElement;
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Backend.Tests.Progress;

public sealed class ProgressTests
{
    /// <summary>Every second response is lost, and now and then the game is closed before it can try again.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task GameAndServerStayInSyncDespiteLostResponses(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var played = 0;
        // Each seed is a new player with at most 100 levels, and the levels of all players count
        // towards the limit. So SQLite needs at least ten players for its 1000 levels, and
        // Postgres gets by with one if the content has 50 levels.
        for (var (seed, longest) = (0, kind == DatabaseKind.SQLITE ? 1000 : 50); played < longest; seed++)
        {
            var (game, answers) = (await PlayedGame.Begin(server, seed), 0);
            for (var level = 1; level <= 100 && game.HasLevel && played < longest; level++, played++)
            {
                game.PlayLevel();
                // After every tenth level, the game hands itself over twice with the same journal,
                // as if the first response was lost. The second time must be accepted without
                // counting anything double. Only then is the journal cleared, which leaves nothing
                // for the upload below.
                for (var tries = level % 10 == 0 ? 2 : 0; tries > 0; tries--)
                {
                    Assert.Equal(HttpStatusCode.OK, await game.Recover());
                    if (tries == 1) game.Journal.Clear();
                }
                // The second, fourth and sixth response are lost, and so on. Upload keeps a batch
                // whose response is lost and sends it again, and that next response has an odd
                // number and arrives. So no batch is sent more than twice here.
                await game.Upload(loses: () => ++answers % 2 == 0);
            }
            await game.AssertServerHasTheSame();
        }
    }

    /// <summary>
    /// Forged journals are covered by the tests of the rules. Here, the game's own data is forged, and the server returns the right document.
    /// </summary>
    [Fact]
    public async Task AForgedDocumentIsRefusedAndTheServersDocumentReturned()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        game.PlayLevel();
        await game.Upload();
        var honest = MessageJson.ToJson(game.Document);

        foreach (var (what, forge) in new Dictionary<string, Action<PlayerData>>
        {
            ["coins"] = player => player.m_RealSoftCurrency++,
            ["diamonds"] = player => player.m_RealHardCurrency++,
            ["Lustre"] = player => player.m_RealCustomizationCurrency++,
            ["tickets"] = player => player.m_RealAITickets++,
            ["boosters"] = player => player.m_PreBoosters[2]++,
            ["tools"] = player => player.m_PowerUps[4]++,
            ["a level"] = player => player.m_Level++,
        })
        {
            // Each case starts from a fresh copy, because the forging changes the document in
            // place and would otherwise add up from case to case.
            game.Install(MessageJson.FromJson<PlayerData>(honest));
            game.Rules.SetLastLuxeIncreaseSeen(1);
            // This goes past the rules, so nothing in the journal explains the additional amount.
            forge(game.Document);

            // The player has uploaded before, so the server has a document of its own to compare
            // with, and handing over the whole game is no way around the validation.
            Assert.Equal(HttpStatusCode.Conflict, await game.Recover());
            var verdict = await game.Validate();
            Assert.True(verdict is { hasErrors: true, clockTampering: false }, what);
            // The refusal must carry the honest balances, since the game continues with the
            // document that it gets here.
            Assert.Equal(Balances.Of(MessageJson.FromJson<PlayerData>(honest)), Balances.Of(verdict.playerData!));
            // The response was lost.
            Assert.True((await game.Validate()).hasErrors);

            game.Journal.Clear();
            // Device and server share this clock, so what the next case does gets a later time
            // than the refused entries.
            server.Clock.Advance(TimeSpan.FromSeconds(1));
        }
        game.Install(MessageJson.FromJson<PlayerData>(honest));
        game.PlayLevel();
        await game.Upload();
    }

    /// <summary>Each version can store more about a player than the one before it.</summary>
    [Fact]
    public async Task PlayersFromAnEarlierServerVersionCanContinue()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        game.PlayLevel();
        await game.Upload();
        // Removes three values from the stored notes and keeps the rest, so that the next upload
        // finds a player without them. The function json_remove belongs to SQLite, and so the test
        // runs only there.
        await server.Read(work => work.Execute(
            "UPDATE players SET notes = json_remove(notes, '$.EarlierUploads', '$.PlayedUntil', '$.Upload.FirstHash') WHERE id = @id",
            new { game.Document.id }));

        game.PlayLevel();
        await game.Upload();
        await game.AssertServerHasTheSame();
    }

    [Fact]
    public async Task AClockThatIsSetAheadIsReportedAsTampering()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        game.PlayLevel();
        await game.Upload();

        // The device gets a clock of its own, a day ahead and standing still, while the server's
        // clock remains as it is. The entry that follows is stamped with tomorrow's time.
        game.Clock = new FakeTimeProvider(server.Clock.GetUtcNow().AddDays(1));
        game.Rules.SetGameIntroFlag(true);
        Assert.True(await game.Validate() is { hasErrors: true, clockTampering: true });

        // The server must not use the wrong time as the start for later entries.
        game.Journal.Clear();
        // The refused entry has to be gone from the journal by now, or the next batch would begin
        // with tomorrow's time again.
        game.Clock = server.Clock;
        game.PlayLevel();
        await game.Upload();
    }

    [Fact]
    public async Task AnOutdatedBalanceIsAcceptedUntilTheGameKnowsTheNewOne()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        // From here on, the server has 100 coins less than the game believes. The first upload
        // still shows the old amount and is accepted, and so is the second, which shows the new
        // one.
        await server.Change(game.Document.id, change => change.Document.m_RealSoftCurrency -= 100);

        game.Rules.SetGameIntroFlag(true);
        await game.Upload();
        game.Document.m_RealSoftCurrency -= 100;
        server.Clock.Advance(TimeSpan.FromSeconds(1));
        game.Rules.SetGameIntroFlag(true);
        await game.Upload();

        // The game knows the new amount from now on.
        game.Document.m_RealSoftCurrency += 100;
        server.Clock.Advance(TimeSpan.FromSeconds(1));
        game.Rules.SetGameIntroFlag(true);
        // The same old amount that was accepted at first is an error now, because the game has
        // already shown the lower one.
        Assert.True((await game.Validate()).hasErrors);
    }

    [Fact]
    public async Task AGameFromAnotherServerIsTakenOverWithoutServerData()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var (first, other) = (await PlayedGame.Begin(server), await PlayedGame.Begin(server));
        // None of these levels is uploaded, so the server knows only the beginning of this
        // player's game when it is handed over.
        for (var i = 0; i < 5; i++) first.PlayLevel();
        first.StartLevel();
        var game = first.Document;
        // A certificate, an event, a pending reward and a collection value are things that only a
        // server gives out. The other server's word for them must not count here, while the
        // levels, the balances and the jewel itself are kept.
        game.m_Jewels.Add(new() { defId = 25, collectibleData = new() { id = "abc" } });
        game.m_FavouriteJewels = [game.m_Jewels[^1].GetAssetId()];
        game.m_SubscribedGenericEvents["old"] = new();
        game.m_PendingServerEventsToValidate["1"] = new();
        game.m_RealCollectionValue = 1_000_000;
        // The same favourite is now listed eleven times, and the server must reduce that to one.
        game.m_FavouriteJewels.AddRange(Enumerable.Repeat(game.m_FavouriteJewels[0], 10));
        game.SetName("Zoë");

        Assert.Equal(HttpStatusCode.OK, await first.Recover());
        // The response was lost. The game was closed, so the running level is lost, too.
        first.Install(game);
        first.StartLevel();
        // The first takeover must not stand in the way of the second, although the game has
        // started another level since then.
        Assert.Equal(HttpStatusCode.OK, await first.Recover());

        var taken = await first.GetServersDocument();
        Assert.Equal(Balances.Of(game), Balances.Of(taken));
        Assert.Equal((game.id, "Zoë", true, -1), (taken.id, taken.m_Username, taken.m_Playing, taken.m_Streak));
        Assert.Equal((0, 0), (taken.m_SubscribedGenericEvents.Count, taken.m_PendingServerEventsToValidate.Count));
        // The player crafted the jewel themselves. Only its certificate came from the other server.
        Assert.Equal(25, taken.GetJewelData(Assert.Single(taken.m_FavouriteJewels))!.defId);
        Assert.DoesNotContain(taken.m_Jewels, jewel => jewel.IsCollectible());
        // The value of 1,000,000 must not be taken over, but the jewels that the player keeps are
        // still worth something, so 0 would be wrong, too.
        Assert.InRange(taken.m_RealCollectionValue, 1, 100_000);
        Assert.NotEqual(0, taken.m_SaveTimeTicks);

        // A name belongs to one player.
        other.Document.SetName("ZOË");
        // The game is accepted, but without the name. ZOË and Zoë count as the same name, so the
        // comparison ignores case for letters beyond ASCII as well.
        Assert.Equal(HttpStatusCode.OK, await other.Recover());
        Assert.Equal("", (await other.GetServersDocument()).m_Username);
    }

    [Fact]
    public async Task AClosedServerRefusesGamesPlayedElsewhere()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings => settings with { IsClosed = true });
        var game = await PlayedGame.Begin(server);

        // The journal of the new game hasn't been validated yet, so the server would have to
        // believe the document. After the upload, both sides have the same, and the same request
        // succeeds.
        Assert.Equal(HttpStatusCode.Conflict, await game.Recover());
        await game.Upload();
        Assert.Equal(HttpStatusCode.OK, await game.Recover());
    }

    [Fact]
    public async Task DebugAndDirectUploadsAreValidatedToo()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        game.PlayLevel();

        Assert.False((await game.Post<ValidatePlayerDataResponse>("players/self/validateDebug",
            new PlayerApi.DebugValidatePlayerDataRequest { events = game.GetBatch(), playerData = game.Document })).hasErrors);
        // Nothing has removed the first level from the journal, so the direct upload below
        // contains both levels.
        game.PlayLevel();
        game.Document.m_RealSoftCurrency++;
        Assert.Equal(HttpStatusCode.Conflict, await game.Try(HttpMethod.Put, "players/self", game.Document));
        // Taking back the one coin is the only change between the two requests, so the refusal was
        // due to the coin. It must also leave nothing behind that blocks the honest document.
        game.Document.m_RealSoftCurrency--;
        Assert.Equal(HttpStatusCode.OK, await game.Try(HttpMethod.Put, "players/self", game.Document));
    }

    /// <summary>
    /// The cases are no text at all, a JSON null, an object without content and JSON that breaks
    /// off. Each has to end as a bad request and not as a server error.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("{\"m_Level\":")]
    public async Task AnInvalidGameDocumentIsRefused(string text)
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var player = await server.SignUp();

        Assert.Equal(HttpStatusCode.BadRequest,
            await player.Try(HttpMethod.Put, "players/self/recover", new ValidateDataRequest { playerDataString = text }));
    }

    /// <summary>
    /// A slow process can carry out an upload that the game has given up on, after another process has accepted it together with later ones.
    /// </summary>
    [Fact]
    public async Task AnUploadThatComesTooLateChangesNothing()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        var uploads = new List<List<PlayerData.PendingEvents>>();
        for (var level = 0; level < 4; level++)
        {
            game.PlayLevel();
            uploads.Add(game.GetBatch());
            Assert.False((await game.Validate()).hasErrors);
            // The last response is lost.
            if (level < 3) game.Journal.RemoveRange(0, uploads[^1].Count);
        }

        // Sends each of the four uploads again as a whole, without its last five entries, and with
        // only its first one. These twelve requests must be answered without errors, though the
        // server is already further on. A batch needs at least five entries, or the slice throws.
        foreach (var late in uploads.SelectMany(upload => new[] { upload, upload[..^5], upload[..1] })) Assert.False((await game.Validate(late)).hasErrors);

        // The fourth level is still in the journal because its response was lost. The upload
        // therefore sends it once more before the fifth.
        game.PlayLevel();
        await game.Upload();
        await game.AssertServerHasTheSame();
    }

    [Fact]
    public async Task AnUploadOfADisconnectedGameIsDropped()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings => settings with { IsAtHome = true });
        var game = await PlayedGame.Begin(server);
        game.PlayLevel();
        // This request signs the player in. The clock doesn't move afterwards, so HangUp finds a
        // valid token and needs no login while the player is being changed.
        await game.GetRewards();
        var end = new TaskCompletionSource();
        // The change isn't finished before the task is completed below. It keeps the player busy,
        // so that the upload is still waiting when the game hangs up after 300 milliseconds.
        var busy = server.Change(game.Document.id, _ => end.Task);
        await game.HangUp();
        // Waits up to ten seconds for the log to show the request. Only then may the change end,
        // or the upload could still be carried out.
        for (var tries = 0; tries < 500 && !server.ReadLog().Contains("POST /api/players/self/validate"); tries++) await Task.Delay(20);
        end.SetResult();
        await busy;

        // Level 1 shows that the server has dropped the upload. The game still has the entries in
        // its journal, so the next upload brings them again.
        Assert.Equal(1, (await game.GetServersDocument()).m_Level);
        await game.Upload();
        await game.AssertServerHasTheSame();
    }

    /// <summary>Many values are calculated from the level and the jewels, so a manipulated document could keep the server busy forever.</summary>
    [Fact]
    public async Task AnImpossiblyLargeGameIsCutToValidLimits()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        var (player, length) = (game.Document, 300_000);
        player.m_Level = int.MaxValue;
        player.m_AvatarVisuals.m_GalleryId = "premade_" + new string('7', length);
        for (var i = 0; i < 3000; i++) player.m_Jewels.Add(new() { defId = i % 40, instanceId = $"{i}", collectibleData = i % 2 > 0 ? null : new() });
        var jewel = player.m_Jewels[0];
        player.m_FavouriteJewels = [jewel.GetAssetId(), .. player.m_Jewels.Take(3).Select(any => any.GetAssetId())];
        // These are 1000 parts with 300 unlocked looks each, and each look is the same one.
        for (var part = 0; part < 1000; part++) jewel.customization![$"{part}"] = new() { unlockedIdx = [.. Enumerable.Repeat(1, length / 1000)] };
        // The division gives 30 ids with 100 events each. Event 2399, which must be the last one
        // left, is therefore the last with id 23.
        for (var i = 0; i < 3000; i++) player.m_UnlockedVisualElements.Add(new() { m_Id = i / 100, m_Type = VisualType.AVATAR, m_EventId = $"{i}" });
        (player.lastBuild, player.m_StoredTries[new string('x', length)]) = (new string('x', length), "");

        Assert.Equal(HttpStatusCode.OK, await game.Recover());
        var taken = await game.GetServersDocument();
        // One more than the number of levels is the level of a player who has finished them all,
        // so this is the highest valid value.
        Assert.Equal(GameContent.Definitions.m_Levels.Count + 1, taken.m_Level);
        // A single one of the long texts has 300,000 characters, so the limit fails if even one of
        // them gets through.
        Assert.InRange(MessageJson.ToJson(taken).Length, 0, 100_000);
        // The last season may still run.
        Assert.Equal("2399", taken.m_UnlockedVisualElements[^1].m_EventId);
        // Everybody gets this.
        Assert.InRange(MessageJson.ToJson(await game.Get<Profile>($"players/{taken.id}/profile")).Length, 0, 5_000);
    }

    /// <summary>Only made-up journals are refused before the replay, because there is hardly anything in them.</summary>
    [Fact]
    public async Task AVeryLongJournalIsStillValidated()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        for (var i = 0; i < 3; i++) game.PlayLevel();
        // Each of the 300 copies starts again at the times of the first one, so the journal as a
        // whole can't be in order. It must get a verdict nevertheless, and not a failed request.
        Assert.True((await game.Validate([.. Enumerable.Repeat(game.Journal, 300).SelectMany(entries => entries)])).hasErrors);
    }

    /// <summary>A player who has everything that the content can give.</summary>
    [Fact]
    public async Task AGameThatOwnsEverythingIsTakenOverUnchanged()
    {
        // This is the counterpart of the test with the impossibly large game: the limits there
        // must leave enough room for all of this.
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        game.PlayLevel();
        var (player, content, now) = (game.Document, GameContent.Definitions, server.Clock.GetUtcNow());
        player.m_Level = 100;
        // Every jewel is finished and has all its looks, which are listed from the last to the
        // first. The comparison at the end is one of text, so the server must keep this order,
        // too.
        player.m_Jewels = [.. content.m_Jewels.Values.Select(def => new JewelData
        {
            defId = def.m_Id,
            instanceId = "1",
            completionDate = now,
            steps = def.m_StepDefs.ConvertAll(step => step.m_Id),
            skyboxId = 0,
            customization = new(def.m_CustomizationOptionDefs.Select((option, part) => KeyValuePair.Create($"{part}",
                new JewelCustomizationData { equippedIdx = 0, unlockedIdx = [.. Enumerable.Range(0, option.m_Customizations.Length).Reverse()] }))),
        })];
        // Seasons return, and their passes bring the same jewel again.
        for (var copy = 2; copy <= 30; copy++) player.m_Jewels.Add(new() { defId = 28, instanceId = $"{copy}", completionDate = now });
        player.m_CurrentJewel = player.m_Jewels[0].GetAssetId();
        player.m_FavouriteJewels = [.. player.m_Jewels.Take(Global.MAX_FAVOURITE_JEWELS).Select(jewel => jewel.GetAssetId())];
        player.m_UnlockedVisualElements =
        [
            .. content.m_Avatars.Select(def => new VisualElement { m_Type = VisualType.AVATAR, m_Id = def.m_Id }),
            .. content.m_Frames.Select(def => new VisualElement { m_Type = VisualType.FRAME, m_Id = def.m_Id, m_EventId = "pass_rime-1" }),
            .. content.m_Themes.Select(def => new VisualElement { m_Type = VisualType.THEME, m_Id = def.m_Id }),
            .. content.m_Skyboxes.Select(def => new VisualElement { m_Type = VisualType.SKYBOX, m_Id = def.m_Id }),
        ];
        player.m_AvatarVisuals.m_GalleryId = "premade_30";
        player.AddGallerySlot(150);
        player.m_AccountBuffs = [new() { m_SourceId = "Season", m_BuffId = PlayerData.ACCOUNT_BUFFS.DAILY_REWARD_X2 }];
        // Fills the stored lives up to their limit with random keys and values of 32 characters,
        // so none of them may be cut.
        for (var i = 0; i < Global.MAX_STORED_LIVES; i++) player.m_StoredTries[$"{Guid.NewGuid():N}"] = $"{Guid.NewGuid():N}";
        foreach (var set in content.m_JewelSets) player.m_SetProgressionStars[$"{set.m_Id}"] = 3;
        foreach (var flag in Enum.GetValues<Global.ONE_TIME_REWARD_FLAG>()) player.MarkOneTimeReward(flag);
        // The rules are set up anew for the changed document. The journal must then be cleared, as
        // its entries lead to the game before these changes and not to this one.
        game.Install(player);
        game.Journal.Clear();

        Assert.Equal(HttpStatusCode.OK, await game.Recover());
        await game.AssertServerHasTheSame();
    }

    /// <summary>Nobody cheats on a server at home, so a difference must be a bug in the game or the server.</summary>
    [Fact]
    public async Task AHomeServerTrustsTheGame()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings => settings with { IsAtHome = true });
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        // The game doesn't learn of this reward. It must still be waiting on the server after the
        // game's own balances have been accepted.
        await server.Change(game.Document.id, change => change.Grant(PlayerData.SERVER_EVENTS.SERVER_ITEM, null));

        game.Document.m_RealSoftCurrency += 5000;
        Assert.True(game.Rules.PurchaseInGameItem("Lives", save: true, trackAsEvent: true));
        Assert.True(game.Rules.PurchaseInGameItem("PowerUp_Hammer", save: true, trackAsEvent: true));
        game.PlayLevel();
        // This level is still running at the next upload. GetBatch stops before its start, so its
        // entries go out only after TriggerEndOfLevel.
        game.StartLevel();
        await game.Upload();
        game.Rules.TriggerEndOfLevel(onlyLocalSave: false);
        await game.Upload();

        var taken = await game.GetServersDocument();
        Assert.Equal(Balances.Of(game.Document), Balances.Of(taken));
        Assert.Single(taken.m_PendingServerEventsToValidate);
        game.PlayLevel();
        await game.Upload();
        Assert.Equal(Balances.Of(game.Document), Balances.Of(await game.GetServersDocument()));
    }

    /// <summary>The device has lost the player's game, and they have begun again without noticing it in time.</summary>
    [Fact]
    public async Task AHomeServerBacksUpAGameThatAMuchOlderOneReplaces()
    {
        var folder = "";
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings =>
        {
            // The test server chooses its folder itself, so the path is picked up from the
            // settings while it starts.
            folder = settings.Folder;
            return settings with { IsAtHome = true };
        });
        var game = await PlayedGame.Begin(server);
        // The beginning is kept as text, because the document itself is changed by the lines that
        // follow.
        var beginning = MessageJson.ToJson(game.Document);
        game.Document.m_Level = 34;
        game.PlayLevel();
        await game.Upload();
        var kept = Path.Combine(folder, $"{game.Document.id}.dat");
        Assert.False(File.Exists(kept));

        game.Install(MessageJson.FromJson<PlayerData>(beginning));
        game.PlayLevel();
        // The server at home accepts the game that has begun again, and this is when it must put
        // the old one aside under the player's id.
        await game.Upload();
        Assert.True((await game.GetServersDocument()).m_Level < 3);

        // The player puts it back.
        game.Install(GameLogicManager.ParseDocument(await File.ReadAllTextAsync(kept)));
        Assert.Equal(HttpStatusCode.OK, await game.Recover());
        Assert.True((await game.GetServersDocument()).m_Level >= 34);
    }

    [Fact]
    public async Task WealthRewardsArePaidOnceAndInOrder()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        var steps = game.Rules.GetWealthProgressionRewards();
        // The wealth is enough for the first two steps, but not for the third. The step at index 1
        // is still refused at first, because the one before it hasn't been claimed.
        await server.Change(game.Document.id, change => change.Rules.AddCurrency(Global.CURRENCY_TYPE.WEALTH, steps[1].m_Amount));

        Assert.Equal(HttpStatusCode.Forbidden, await TryToClaim(steps[1].m_Amount));
        Assert.Equal(HttpStatusCode.Forbidden, await TryToClaim(steps[2].m_Amount));
        Assert.Equal(HttpStatusCode.OK, await TryToClaim(steps[0].m_Amount));
        // Claiming again is allowed as long as the game hasn't confirmed the reward, since the
        // response could have been lost. There must still be only one reward.
        Assert.Equal(HttpStatusCode.OK, await TryToClaim(steps[0].m_Amount));
        var reward = Assert.Single(await game.GetRewards());
        Assert.Equal(steps[0].m_Rewards.Length, reward.m_PurchaseDef!.m_Items!.Count);

        Assert.True(game.Rules.ProcessServerEventTracked(reward));
        await game.Upload();
        Assert.Empty(await game.GetRewards());
        // The upload has confirmed the reward, so the first step is closed for good and the second
        // one is next.
        Assert.Equal(HttpStatusCode.Forbidden, await TryToClaim(steps[0].m_Amount));
        Assert.Equal(HttpStatusCode.OK, await TryToClaim(steps[1].m_Amount));

        // A step is named by the wealth that it requires, and not by its position.
        Task<HttpStatusCode> TryToClaim(int wealth) =>
            game.Try(HttpMethod.Put, $"players/self/progression-rewards?isWealthProgression=True&rewardValue={wealth}");
    }
}
