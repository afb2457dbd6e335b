/*
 * Checks that game and server agree on coins and Lustre after the server has carried out a request
 * whose result the game never took in. The document of a PlayedGame stands for what the device
 * knows, while server.Change edits the server's copy directly, so the two can be made to differ.
 * Install then gives the game the server's document, as a restart does. Among the helpers, Certify
 * needs a jewel that Enrich has given, and FinishEvents prepares the steps that UseEverything
 * claims.
 */
using System.Net;
using Starveil.Backend.Jewels;
using Starveil.Backend.Progress;
using static Starveil.Net.TeamApi;
using Gift = Starveil.Rules.Global.ONE_TIME_REWARD_FLAG;

namespace Starveil.Backend.Tests.Progress;

public sealed class LostResponseTests
{
    private const int Certified = 25, Certifiable = 26;

    /// <summary>
    /// The server has done what the game asked for, but the game doesn't know. Until the next start, players claim and spend all that they see.
    /// </summary>
    [Fact]
    public async Task PlayersCanUseAllThatTheySeeAfterALostResponse()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings => settings with { HasPracticeStore = true });
        // A weekend, when there are events of all kinds.
        server.Clock.Advance(TimeSpan.FromDays(5));
        // The run without a request gives the balance to compare with. Each case below names its
        // request and the coins and Lustre that the player must have in the end beyond this
        // balance.
        var (coins, lustre) = await Play("nothing", _ => Task.CompletedTask);
        foreach (var (what, (request, moreCoins, moreLustre)) in new Dictionary<string, (Func<PlayedGame, Task>, int, int)>
        {
            ["a new team"] = (game => game.Post<Team>("teams",
                new CreateTeamRequest { name = "Night Shift", description = "", logoId = 1, type = Global.TEAM_TYPE.OPEN }), -100, 0),
            ["looks of a certified jewel"] = (game => game.Post<JewelData>("players/self/jewels/current/customize",
                new JewelCustomizeRequest
                {
                    id = new() { defId = Certified, id = "c", collectible = true },
                    customizationEquipments = new() { [0] = 0 },
                }), 0, -40),
            ["a certificate"] = (game => server.Change(game.Document.id, change => Certify(change.Document, Certifiable)), 0, 0),
            ["the end of events"] = (game => game.Put<GetEventRewardsResponse>("events/claim"), 0, 0),
            ["new events"] = (game => game.Get<GetActiveEventsResponse>("events"), 0, 0),
            ["a gift code"] = (game => game.Put<PlayerData.PendingServerEvents>("players/self/promo-code?code=QUILL"), 0, 50),
            ["a reward for wealth"] = (game => game.Put<PlayerData.PendingServerEvents>(
                "players/self/progression-rewards?isWealthProgression=true&rewardValue=1000"), 50, 50),
        })
        {
            Assert.Equal((coins + moreCoins, lustre + moreLustre), await Play(what, request));
        }

        // Returns the coins and the Lustre that the player has in the end.
        async Task<(int, int)> Play(string what, Func<PlayedGame, Task> request)
        {
            var game = await PlayedGame.Begin(server);
            await game.Upload();
            await server.Change(game.Document.id, Enrich);
            await game.Get<GetActiveEventsResponse>("events");
            await server.Change(game.Document.id, change => FinishEvents(change.Document, end: change.Now.AddMinutes(1)));
            game.Install(await game.GetServersDocument());

            // The device's clock is a little behind, so the events still run there.
            game.Clock = new FakeTimeProvider(server.Clock.GetUtcNow());
            // The events end after one minute. Two minutes put the server past their end, while
            // the device's own clock stands still before it.
            server.Clock.Advance(TimeSpan.FromMinutes(2));
            await request(game);
            UseEverything(game.Rules);
            Assert.False((await game.Validate()).hasErrors, what);

            game.Clock = server.Clock;
            game.Install(await game.GetServersDocument());
            var ended = await game.Put<GetEventRewardsResponse>("events/claim");
            // The server has settled the rewards of the ended events. Each is written into the
            // game's own event before the claim, so that both sides pay out the same. The two
            // lists belong together by position.
            foreach (var (id, reward) in ended.ids!.Zip(ended.rewards!))
            {
                game.Rules.FindEventOfReward(id)!.GetEventStateBase().m_Reward = reward;
                game.Rules.ClaimReward(id);
            }
            foreach (var reward in await game.GetRewards()) Assert.True(game.Rules.ProcessServerEventTracked(reward));
            await game.Upload();
            var player = await game.GetServersDocument();
            return (player.m_RealSoftCurrency, player.m_RealCustomizationCurrency);
        }
    }

    /// <summary>Journals can name a certified jewel by its old id. That must not make its looks cheaper, or give looks to other jewels.</summary>
    [Theory]
    [InlineData(Certifiable, "1", true)]
    [InlineData(Certifiable, "c", false)]
    [InlineData(Certifiable, "2", false)]
    [InlineData(Certified, "1", false)]
    public async Task ForgedLooksOfACertifiedJewelMustBePaidFor(int id, string instance, bool isOwn)
    {
        const int lustre = 300;
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        await server.Change(game.Document.id, change =>
        {
            // Enrich must come first. It gives the jewels that the next lines certify and remove,
            // and it sets the Lustre to 210, which would otherwise replace the 300.
            Enrich(change);
            Certify(change.Document, Certifiable);
            change.Document.m_Jewels.RemoveAll(own => own.defId == Certified);
            change.Document.m_RealCustomizationCurrency = lustre;
        });
        game.Install(await game.GetServersDocument());

        var def = game.Rules.GetJewelDef(id)!;
        // The forged jewel has all its steps and becomes the game's only one. Just the first case,
        // with the old id of the certified jewel, stands for something that the player owns on the
        // server.
        var forged = new JewelData { defId = id, instanceId = instance, steps = def.m_StepDefs.ConvertAll(step => step.m_Id) };
        (game.Document.m_Jewels, game.Document.m_RealCustomizationCurrency) = ([forged], 100_000);
        foreach (var (part, option) in def.m_CustomizationOptionDefs.Index())
            foreach (var (look, _) in option.m_Customizations.Index())
                game.Rules.JewelTryEquipCustomization(forged.GetAssetId(), new() { [part] = look }, out _, out _, out _, out _, out _, out _);
        // The looks must cost more than the server's 300 Lustre, or the journal could be paid for
        // in full.
        Assert.True(100_000 - game.Document.m_RealCustomizationCurrency > lustre);
        Assert.True((await game.Validate()).hasErrors);

        var player = await game.GetServersDocument();
        // Adds up the prices of the looks that the server's jewels have unlocked. If they cost
        // 120, for example, 180 of the 300 Lustre must be left. In the cases that aren't the
        // player's own jewel, the sum must be 0 and the 300 untouched.
        var paid = def.m_CustomizationOptionDefs.Index().Sum(part => part.Item.m_Customizations.Index()
            .Where(look => player.m_Jewels.Exists(own => own.IsCustomizationUnlocked(part.Index, look.Index))).Sum(look => look.Item.m_Cost));
        Assert.Equal((isOwn, lustre), (paid > 0, player.m_RealCustomizationCurrency + paid));
    }

    /// <summary>A cheater founds teams, and always claims not to know what they cost.</summary>
    [Fact]
    public async Task WhatRequestsTakeCanBeSpentOnlyOnceMore()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        await server.Change(game.Document.id, change => (change.Document.m_Level, change.Document.m_RealSoftCurrency) = (35, 600));
        game.Install(await game.GetServersDocument());

        var teams = new List<int>();
        foreach (var gift in new[] { Gift.NO_RESOURCES, Gift.LOSS_STREAK_15, Gift.BUY_MANY_EXTRA_MOVES })
        {
            teams.Add(0);
            var team = new CreateTeamRequest { name = "Night Shift", description = "", logoId = 1, type = Global.TEAM_TYPE.OPEN };
            // Each team is left before the next one is founded, and it counts once both requests
            // have succeeded. At 100 coins a team, the 600 coins are enough for six.
            for (; await game.Try(HttpMethod.Post, "teams", team) == HttpStatusCode.OK; teams[^1]++)
                Assert.Equal(HttpStatusCode.OK, await game.Try(HttpMethod.Post, "teams/current/leave"));
            while (game.Rules.PurchaseInGameItem("PreBooster_Bomb", save: true, trackAsEvent: true)) { }
            // These are 300 coins each time.
            Assert.True(game.Rules.ClaimOneTimeReward(gift, out _));
            await game.Upload();
        }
        // The game has spent the 600 coins a second time, and a gift of 300 makes up for only a
        // part of that. So the server never has enough for a seventh team.
        Assert.Equal([6, 0, 0], teams);
    }

    private static void Enrich(PlayerChange change)
    {
        var player = change.Document;
        (player.m_Level, player.m_RealSoftCurrency, player.m_RealCustomizationCurrency) = (35, 800, 210);
        (player.m_RealMaxCollectionValue, player.m_RealPlayerExtraWealth) = (1_000_000, 1000);
        player.m_RealCollectionValue += 1000;
        // PlayedGame.Begin has noted every jewel as given, so the list is emptied before these two
        // are handed out.
        change.Notes.GivenJewels.Clear();
        foreach (var jewel in new[] { Certified, Certifiable }) Assert.True(MarketJewels.Give(change, jewel));
        Certify(player, Certified);
    }

    private static void Certify(PlayerData player, int jewel) =>
        player.m_Jewels.Find(own => own.defId == jewel)!.collectibleData = new() { id = "c", number = 1 };

    /// <summary>
    /// Gives every event of the player, old ones included, the same end, and advances it far enough
    /// for the steps that UseEverything claims. Progressive purchases only get the new end, as
    /// their step can be claimed without progress.
    /// </summary>
    private static void FinishEvents(PlayerData player, DateTimeOffset end)
    {
        foreach (var (state, _, id, type) in player.GetAllEventsStateBase(includeOld: true))
        {
            state.m_EndDate = end;
            if (type != EVENT_TYPE.PROGRESIVE_PURCHASES) player.GetEvent(id, type)!.AdvanceEvent(100);
        }
    }

    /// <summary>
    /// Changes only the game's document and journal, without a request. Single throws unless there
    /// is exactly one battle pass and one progressive purchase, so the server's date must be one on
    /// which both run.
    /// </summary>
    private static void UseEverything(GameLogicManager rules)
    {
        var player = rules.m_PlayerData!;
        Assert.True(rules.ClaimBattlePassStep(player.m_SubscribedBattlepass.Keys.Single(), mainProgression: true, stepIndex: 2).claimed);
        Assert.True(rules.ClaimGenericStep(player.m_SubscribedGenericEvents.Keys.First()).claimed);
        Assert.True(rules.ClaimProgressivePurchaseStep(player.m_SubscribedProgressivePurchase.Keys.Single()).claimed);
        while (rules.PurchaseInGameItem("PreBooster_Bomb", save: true, trackAsEvent: true)) { }
        // The results are ignored, because the assertion below shows whether the Lustre is gone.
        // The jewel goes by its old id even if the server has certified it in the meantime.
        for (var look = 0; look < 5; look++)
            rules.JewelTryEquipCustomization(new() { defId = Certifiable, id = "1" }, new() { [0] = look }, out _, out _, out _, out _, out _, out _);
        // Nothing may be left over, so that the game has surely spent what the request took on the
        // server, too.
        Assert.Equal((0, 0), (player.m_RealSoftCurrency, player.m_RealCustomizationCurrency));
    }
}
