using Starveil.Backend.Jewels;
using Starveil.Backend.Progress;
using static Starveil.Net.TeamApi;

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
            server.Clock.Advance(TimeSpan.FromMinutes(2));
            await request(game);
            UseEverything(game.Rules);
            Assert.False((await game.Validate()).hasErrors, what);

            game.Clock = server.Clock;
            game.Install(await game.GetServersDocument());
            var ended = await game.Put<GetEventRewardsResponse>("events/claim");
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

    private static void Enrich(PlayerChange change)
    {
        var player = change.Document;
        (player.m_Level, player.m_RealSoftCurrency, player.m_RealCustomizationCurrency) = (35, 800, 210);
        (player.m_RealMaxCollectionValue, player.m_RealPlayerExtraWealth) = (1_000_000, 1000);
        player.m_RealCollectionValue += 1000;
        change.Notes.GivenJewels.Clear();
        foreach (var jewel in new[] { Certified, Certifiable }) Assert.True(MarketJewels.Give(change, jewel));
        Certify(player, Certified);
    }

    private static void Certify(PlayerData player, int jewel) =>
        player.m_Jewels.Find(own => own.defId == jewel)!.collectibleData = new() { id = "c", number = 1 };

    private static void FinishEvents(PlayerData player, DateTimeOffset end)
    {
        foreach (var (state, _, id, type) in player.GetAllEventsStateBase(includeOld: true))
        {
            state.m_EndDate = end;
            if (type != EVENT_TYPE.PROGRESIVE_PURCHASES) player.GetEvent(id, type)!.AdvanceEvent(100);
        }
    }

    private static void UseEverything(GameLogicManager rules)
    {
        var player = rules.m_PlayerData!;
        Assert.True(rules.ClaimBattlePassStep(player.m_SubscribedBattlepass.Keys.Single(), mainProgression: true, stepIndex: 2).claimed);
        Assert.True(rules.ClaimGenericStep(player.m_SubscribedGenericEvents.Keys.First()).claimed);
        Assert.True(rules.ClaimProgressivePurchaseStep(player.m_SubscribedProgressivePurchase.Keys.Single()).claimed);
        while (rules.PurchaseInGameItem("PreBooster_Bomb", save: true, trackAsEvent: true)) { }
        for (var look = 0; look < 5; look++)
            rules.JewelTryEquipCustomization(new() { defId = Certifiable, id = "1" }, new() { [0] = look }, out _, out _, out _, out _, out _, out _);
        Assert.Equal((0, 0), (player.m_RealSoftCurrency, player.m_RealCustomizationCurrency));
    }
}
