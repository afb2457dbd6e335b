/*
 * Fetches the pages listed in the server info in nine languages and fails if one doesn't load or
 * still contains TID_.
 */
namespace Starveil.Backend.Tests.Platform;

public sealed class OtherPagesTests
{
    [Theory, OnSqlite]
    public async Task EveryPageThatTheGameLinksToExistsInEveryLanguage(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        using var browser = new HttpClient();
        var info = await new TestPlayer(server, "phone").Get<ServerInfoResponse>("server/info");
        // Addresses with {0} are templates that need a value first, so they can't be fetched as
        // they are.
        foreach (var page in info.urls!.Values.Where(page => !page.Contains("{0}", StringComparison.Ordinal)).Distinct())
            foreach (var language in new[] { "en", "de", "es", "fr", "it", "ja", "ko", "pt-BR", "zh-Hans" })
                Assert.DoesNotContain("TID_", await browser.GetStringAsync(new Uri($"{page}?lang={language}")));
    }
}
