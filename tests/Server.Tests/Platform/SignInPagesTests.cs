/*
 * Signs players in on the web pages and checks what the game gets out of it. Begin creates an
 * attempt with an id and a key, Send submits mail and password on a page for that attempt, and
 * Poll asks for its status. Once the player is welcomed, the poll holds an encrypted token, which
 * SignIn decrypts with the attempt's key. The game sends this token to auth/velk to link or log
 * in. Expiry is tested by moving server.Clock.
 */
using System.Net;
using System.Text;

namespace Starveil.Backend.Tests.Platform;

public sealed class SignInPagesTests
{
    private static readonly HttpClient Browser = new();

    [Theory, OnSqlite, OnPostgres]
    public async Task AnAccountLetsAPlayerContinueOnAnotherDevice(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (player, tablet) = (await server.SignUp(), new TestPlayer(server, "tablet"));
        var token = await SignIn(server, "signup", "Anna@home.example", "correct horse");

        // The token is valid, but no player is linked to the account yet.
        Assert.Equal(HttpStatusCode.NotFound, await player.Try(HttpMethod.Post, "auth/velk/login", new VelkAuthRequest(token)));
        await player.Post<object>("auth/velk/link", new VelkAuthRequest(token));
        // An account belongs to one player, so a second one can't link it, even with a valid
        // token.
        Assert.Equal(HttpStatusCode.Conflict, await (await server.SignUp()).Try(HttpMethod.Post, "auth/velk/link", new VelkAuthRequest(token)));

        // The account was made with a capital A; the case of the address doesn't matter.
        token = await SignIn(server, "login", "anna@home.example", "correct horse");
        // Logging in takes two steps: the account's token is exchanged for an authToken, and that
        // for the user whom the tablet then acts as.
        tablet.User = await tablet.Post<CloudUserResponse>("cloud/auth/custom",
            new CloudTokenRequest((await tablet.Post<LoginResponseSV>("auth/velk/login", new VelkAuthRequest(token))).authToken!));
        Assert.Equal((player.Id, true), (tablet.Id, (await tablet.OpenSession()).velkId != null));

        server.Clock.Advance(TimeSpan.FromMinutes(11));
        // The same token worked before the clock moved, so only its age can be the reason.
        Assert.Equal(HttpStatusCode.Unauthorized, await tablet.Try(HttpMethod.Post, "auth/velk/login", new VelkAuthRequest(token)));
    }

    [Theory, OnSqlite]
    public async Task ALoginWithAWrongPasswordOrAnExpiredPageFails(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        await SignIn(server, "signup", "anna@home.example", "correct horse");
        var attempt = await Begin(server);

        Assert.Contains("That address and password", await Send(server, "login", attempt.id!, "anna@home.example", "wrong horse"));
        Assert.Contains("already has an account", await Send(server, "signup", attempt.id!, "ANNA@home.example", "another horse"));
        // Neither failure ends the attempt, so the player can try again on the same page.
        Assert.Equal(AuthAttemptResponse.PENDING, (await Poll(server, attempt)).status);

        server.Clock.Advance(TimeSpan.FromMinutes(11));
        // The password is right this time, so only the expired attempt can be refused.
        Assert.Contains("Too late", await Send(server, "login", attempt.id!, "anna@home.example", "correct horse"));
        Assert.Equal(AuthAttemptResponse.EXPIRED, (await Poll(server, attempt)).status);
    }

    /// <summary>Whoever guesses doesn't lock the owner out.</summary>
    [Theory, OnSqlite]
    public async Task GuessingAPasswordIsBlockedWithoutLockingOutTheOwner(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasLimits = true });
        await SignIn(server, "signup", "anna@home.example", "correct horse");
        var attempt = await Begin(server);
        // These ten guesses still get the usual answer. The next try is blocked although its
        // password is right, so a guesser can't learn that it was.
        for (var i = 0; i < 10; i++)
            Assert.Contains("That address and password", await Send(server, "login", attempt.id!, "Anna@home.example", $"{i} horses"));
        Assert.Contains("a lot at once", await Send(server, "login", attempt.id!, "anna@home.example", "correct horse"));
        // The block depends on where the requests come from: the same attempt and password work
        // from another address.
        Assert.Contains("Welcome", await Send(server, "login", attempt.id!, "anna@home.example", "correct horse", from: "203.0.113.7"));
    }

    [Theory, OnSqlite]
    public async Task AScriptInTheUrlDoesNotGetIntoThePage(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        // The authId decodes to a quote, a closing bracket and a script tag, which would break out
        // of an HTML attribute if it were written unescaped.
        var page = await Browser.GetStringAsync(new Uri(server.BaseUrl, "../velk/login?lang=de&authId=%22%3E%3Cscript%3E"));
        Assert.Contains("Anmelden", page);
        // This check needs a page that has no script of its own.
        Assert.DoesNotContain("<script", page);
    }

    /// <summary>What the game gets when its player signs in on a page.</summary>
    private static async Task<string> SignIn(TestServer server, string page, string mail, string password)
    {
        var attempt = await Begin(server);
        Assert.Contains("Welcome", await Send(server, page, attempt.id!, mail, password));
        return AuthTokenCipher.Decrypt((await Poll(server, attempt)).authToken!, attempt.key!);
    }

    private static async Task<AuthAttemptCreationResponse> Begin(TestServer server)
    {
        // The pages are beside the base path of the game's API, hence the step up with "..".
        using var reply = await Browser.PostAsync(new Uri(server.BaseUrl, "../velk/api/oauth/authentications"),
            new StringContent("", Encoding.UTF8, "application/json"));
        return MessageJson.FromJson<VelkResponse<AuthAttemptCreationResponse>>(await reply.Content.ReadAsStringAsync()).payload!;
    }

    private static async Task<AuthAttemptResponse> Poll(TestServer server, AuthAttemptCreationResponse attempt)
    {
        var reply = await Browser.GetStringAsync(new Uri(server.BaseUrl, $"../velk/api/oauth/authentications/{attempt.id}"));
        return MessageJson.FromJson<VelkResponse<AuthAttemptResponse>>(reply).payload!;
    }

    private static async Task<string> Send(
        TestServer server, string page, string attempt, string mail, string password, string from = "198.51.100.1")
    {
        using var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["mail"] = mail, ["password"] = password });
        // Gives the request a client address, so that one test can act as two callers. Calls that
        // don't pass one share the default.
        form.Headers.Add("X-Forwarded-For", from);
        using var reply = await Browser.PostAsync(new Uri(server.BaseUrl, $"../velk/{page}?lang=en&authId={attempt}"), form);
        return await reply.Content.ReadAsStringAsync();
    }
}
