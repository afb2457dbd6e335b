/*
 * Answers the web page that asks whether a jewel shall be certified, and follows the effect into
 * the player's notifications and document. Ask writes a pending mint straight into the database,
 * and Answer posts the form as a browser would.
 */
namespace Starveil.Backend.Tests.Platform;

public sealed class CertificateTests
{
    private static readonly HttpClient Browser = new(new HttpClientHandler { UseCookies = true });

    [Theory, OnSqlite, OnPostgres]
    public async Task ConfirmingACertificateNumbersTheJewelOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (player, other) = (await server.SignUp(), await server.SignUp());
        await Ask(player, "mine");
        await Ask(other, "theirs");
        // The first message is read before any answer is given, so the next one comes from the
        // confirmation.
        await using var versions = player.Listen<Notification>($"cloud/listen/notifications/{player.Id}").GetAsyncEnumerator();
        await versions.MoveNextAsync();

        Assert.Contains("number 1", await Answer("mine", "yes"));
        // The jewel is already numbered, so a later no only shows the same result.
        Assert.Contains("number 1", await Answer("mine", "no"));
        Assert.Contains("Nothing has changed", await Answer("theirs", "no"));

        await versions.MoveNextAsync();
        // Two answers were sent for this mint, but there is just one notification.
        var news = Assert.Single(versions.Current.notifications!);
        var jewel = MessageJson.FromJson<JewelData>(news.payload!);
        Assert.Equal((Global.NOTIFICATION_TYPE.MINT_JEWEL, "0_1", 1), (news.type, news.id, jewel.collectibleData!.number));
        var document = (await player.OpenSession()).player!;
        Assert.Equal(jewel.GetCollectibleId(), Assert.Single(document.m_Jewels).GetCollectibleId());
        // The favourite must now refer to the certified jewel too.
        Assert.True(Assert.Single(document.m_FavouriteJewels).collectible);

        async Task Ask(TestPlayer whose, string mint) => await server.Read(work => work.Execute(
            "INSERT INTO mints (id, player, asset, number, state) VALUES (@mint, @Id, '0_1', 0, 'PENDING')", new { mint, whose.Id }));

        async Task<string> Answer(string mint, string answer)
        {
            using var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["answer"] = answer });
            using var reply = await Browser.PostAsync(new Uri(server.BaseUrl, $"../velk/mint/{mint}?lang=en"), form);
            return await reply.Content.ReadAsStringAsync();
        }
    }
}
