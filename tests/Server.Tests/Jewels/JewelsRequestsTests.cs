/*
 * Checks through real requests when a jewel can be certified and customized, and that achievements
 * hand out their jewels once. The first two tests put the player into a state with server.Change,
 * send a request, and compare the status or the document from a new session. The last one plays
 * levels in a simulated game and uploads them, then reads the document that the server keeps.
 */
using System.Net;
using Starveil.Backend.Jewels;
using Starveil.Backend.Tests.Progress;

namespace Starveil.Backend.Tests.Jewels;

public sealed class JewelsRequestsTests
{
    /// <summary>
    /// The defId of the jewel that the tests hand out directly. It must be one that can be
    /// certified, unlike defId 0, which the first test expects to be refused.
    /// </summary>
    private const int Given = 26;
    private const string Dress = "players/self/jewels/current/customize", Certify = "players/self/mint";

    [Theory, OnSqlite, OnPostgres]
    public async Task AJewelOutsideTheProgressionIsCertifiedOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        var (first, given) = (new AssetId { defId = 0, id = "1" }, new AssetId { defId = Given, id = "1" });
        await server.Change(player.Id, change => MarketJewels.Give(change, Given));
        // The player has the jewel but no AccountId yet, which is enough for a refusal.
        Assert.Equal(HttpStatusCode.NotFound, await Try(given));
        await server.Change(player.Id, change => change.AccountId = "account");
        // Now the account is there, so this refusal is due to the jewel itself.
        Assert.Equal(HttpStatusCode.NotFound, await Try(first));

        var mint = await player.Post<MintResponse>(Certify, new MintRequest { type = Global.COLLECTIBLE_TYPE.JEWELS, id = given });
        // The id in the game joins defId and id, here 26_1. The session below lists the pending
        // mint under the same key.
        Assert.Equal($"{Given}_1", mint.inGameId);
        Assert.Equal(HttpStatusCode.Conflict, await Try(given));
        Assert.Equal(mint.mintId, (await player.OpenSession()).pendingMints!.mints[Global.COLLECTIBLE_TYPE.JEWELS][mint.inGameId!]);

        Task<HttpStatusCode> Try(AssetId id) =>
            player.Try(HttpMethod.Post, Certify, new MintRequest { type = Global.COLLECTIBLE_TYPE.JEWELS, id = id });
    }

    [Theory, OnSqlite]
    public async Task OnlyCertifiedJewelsCanBeCustomizedByRequest(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        await server.Change(player.Id, change =>
        {
            MarketJewels.Give(change, Given);
            // The same amounts are enough for the request that succeeds below, so the first
            // refusal can't be for lack of means.
            change.Document.m_RealCustomizationCurrency = 1000;
            change.Document.m_RealMaxCollectionValue = 1_000_000;
        });
        var wish = new JewelCustomizeRequest { id = new AssetId { defId = Given, id = "1" }, customizationEquipments = new() { [0] = 0 } };
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Post, Dress, wish));

        // Certifies the jewel by hand. This relies on the given jewel being the last in the list.
        await server.Change(player.Id, change => change.Document.m_Jewels[^1].collectibleData = new() { id = "c", number = 1 });
        // From here on the jewel is addressed by the id of its certificate, with collectible set,
        // and no longer by its number in the game.
        wish.id = new AssetId { defId = Given, id = "c", collectible = true };
        var jewel = await player.Post<JewelData>(Dress, wish);
        var document = (await player.OpenSession()).player!;
        Assert.Equal(0, jewel.GetJewelCustomizationData(0).equippedIdx);
        Assert.True(document.m_RealCustomizationCurrency < 1000);

        // If one part of the request isn't available, nothing is changed or paid.
        wish.customizationEquipments = new() { [0] = 1 };
        wish.skyboxId = 999;
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Post, Dress, wish));
        // Compares with the balance after the first, paid customization, not with the initial
        // 1000.
        Assert.Equal(document.m_RealCustomizationCurrency, (await player.OpenSession()).player!.m_RealCustomizationCurrency);
    }

    [Theory, OnSqlite]
    public async Task AchievementsGiveTheirJewelsOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        // Sets the player's counters directly instead of playing for them, and empties
        // GivenJewels, the server's notes on what it has handed out.
        await server.Change(game.Document.id, change =>
        {
            (change.Document.m_Streak, change.Document.m_RealPlayerExtraWealth, change.Likes, change.Notes.WindowsWon) = (23, 100_000, 300, 3);
            change.Document.m_RealCollectionValue += 100_000;
            change.Notes.GivenJewels.Clear();
        });
        // The game must take over the changed document, or it would play on and upload from its
        // old one.
        game.Install(await game.GetServersDocument());
        // The first level brings 27, 32 and 33, the second only 34. The whole list is compared, so
        // a jewel given twice would fail the test.
        foreach (var expected in new[] { "0 27 32 33", "0 27 32 33 34" })
        {
            game.PlayOnlyLevel();
            await game.Upload();
            Assert.Equal(expected, string.Join(' ', (await game.GetServersDocument()).m_Jewels.Select(jewel => jewel.defId)));
        }
    }
}
