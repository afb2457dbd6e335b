/*
 * Checks over HTTP how a server handles unique names, promo codes and the parental PIN with its
 * e-mails. Each test starts its own server on the given kind of database, signs up fresh players
 * and compares statuses and replies. The PIN code exists only in the e-mail, so the tests pick it
 * out of LastMail as the line of five characters. One test puts a small mail server on a local
 * port to see what is really sent, and its dialogue has to run at the same time as the request
 * that causes it.
 */
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Tests.Account;

public sealed class AccountTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task ANameBelongsToOnePlayer(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        await anna.Put<object>("players/self/username", new UsernameRequest("Zoë7"));

        // Upper case makes it the same name, even for Ë. SQLite's own case folding stops at ASCII,
        // so this letter would tell the databases apart if the server left the comparison to them.
        Assert.Equal(HttpStatusCode.Conflict, await ben.Try(HttpMethod.Put, "players/self/username", new UsernameRequest("ZOË7")));
        Assert.Equal(HttpStatusCode.BadRequest, await ben.Try(HttpMethod.Put, "players/self/username", new UsernameRequest("a b c")));
        // The name keeps the spelling in which it was entered, although it is compared without
        // regard to case.
        Assert.Equal("Zoë7", (await anna.OpenSession()).player!.m_Username);
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task APromoCodeCanBeRedeemedOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        // The first message is read before the code is redeemed, so that the next one must stem
        // from the gift.
        await using var versions = player.Listen<Notification>($"cloud/listen/notifications/{player.Id}").GetAsyncEnumerator();
        await versions.MoveNextAsync();

        var gift = await player.Put<PlayerData.PendingServerEvents>("players/self/promo-code?code=hightide");
        var item = Assert.Single(gift.m_PurchaseDef!.m_Items!);
        Assert.Equal(((int)Global.CURRENCY_TYPE.CUSTOMIZATION, 50), (item.m_ItemId, item.m_Amount));
        // The gift also waits in the list of rewards under the same id, so a player who loses the
        // response can still find it.
        Assert.Equal(gift.m_Id, Assert.Single(await player.Get<List<PlayerData.PendingServerEvents>>("players/self/rewards")).m_Id);
        await versions.MoveNextAsync();
        // The payload is JSON inside the JSON of the notification, which is why it is parsed
        // separately.
        Assert.Equal(32, MessageJson.FromJson<JewelData>(Assert.Single(versions.Current.notifications!).payload!).defId);

        // Conflict instead of NotFound shows that case is ignored here too: HIGHTIDE is the code
        // that was already used.
        Assert.Equal(HttpStatusCode.Conflict, await player.Try(HttpMethod.Put, "players/self/promo-code?code=HIGHTIDE"));
        Assert.Equal(HttpStatusCode.NotFound, await player.Try(HttpMethod.Put, "players/self/promo-code?code=OTHER"));
        // The jewel is in the document without any further request, and the refused second attempt
        // has not added another.
        Assert.Single((await player.OpenSession()).player!.m_Jewels, jewel => jewel.defId == 32 && jewel.IsCompleted());
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task SettingTheParentalPinRequiresTheEmailedCode(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        await player.Put<object>("users/self/parental-control/request?email=mum%40home.example");
        // Single throws unless exactly one line has five characters, so the text of the e-mail
        // must not contain another such line.
        var code = server.LastMail!.Split('\n').Single(line => line.Length == 5);

        Assert.Equal(HttpStatusCode.BadRequest, await Activate("WRONG", "1234"));
        // The code may be typed in lower case. The reply is the SHA-512 hash of the PIN as 128
        // lower-case hex digits, not the PIN itself.
        var request = new ActivateParentalControlRequest(code.ToLowerInvariant(), "1234");
        var hash = Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes("1234")));
        Assert.Equal(hash, await player.Put<string>("users/self/parental-control/activate", request));
        // The same request succeeds again, which helps a client that missed the first reply. A
        // used code with another PIN is refused, so the hash in the session stays that of 1234.
        Assert.Equal(hash, await player.Put<string>("users/self/parental-control/activate", request));
        Assert.Equal(HttpStatusCode.BadRequest, await Activate(code, "9999"));
        Assert.Equal(hash, (await player.OpenSession()).parentalControlPinHash);

        // If a child enters another address, no e-mail is sent, and the response doesn't reveal that.
        await player.Put<object>("users/self/parental-control/reset?email=child%40home.example");
        // LastMail still holds the old code, so nothing was sent in between. The right address
        // works in any case and brings a new code.
        Assert.Contains(code, server.LastMail);
        await player.Put<object>("users/self/parental-control/reset?email=Mum%40home.example");
        Assert.DoesNotContain(code, server.LastMail);

        // After a few wrong codes, the right one is rejected, too.
        for (var i = 0; i < 5; i++) Assert.Equal(HttpStatusCode.BadRequest, await Activate("WRONG", "1234"));
        // This is the valid code from the reset, so only the five wrong attempts before it can be
        // the reason for the refusal.
        code = server.LastMail!.Split('\n').Single(line => line.Length == 5);
        Assert.Equal(HttpStatusCode.BadRequest, await Activate(code, "4321"));

        Task<HttpStatusCode> Activate(string typed, string pin) =>
            player.Try(HttpMethod.Put, "users/self/parental-control/activate", new ActivateParentalControlRequest(typed, pin));
    }

    [Theory, OnSqlite]
    public async Task TheNumberOfEmailsToOneAddressIsLimited(DatabaseKind kind)
    {
        // The limit applies only with HasLimits, so it has to be switched on for this test.
        await using var server = await TestServer.Start(kind, settings => settings with { HasLimits = true });
        var statuses = new List<HttpStatusCode>();
        for (var i = 0; i < 4; i++)
        {
            // A new player in each round shows that the limit belongs to the address and not to
            // the player who asks.
            var player = await server.SignUp();
            // Rounds 0 and 2 use lower case, 1 and 3 mixed case. All four count as one address, so
            // the fourth request is the one refused.
            var address = i % 2 == 0 ? "stranger%40home.example" : "Stranger%40Home.example";
            statuses.Add(await player.Try(HttpMethod.Put, $"users/self/parental-control/request?email={address}"));
            // Each round also writes to an address of its own, which still works in the last
            // round: the limit on one address doesn't block others.
            Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Put, $"users/self/parental-control/request?email={i}%40home.example"));
        }
        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.TooManyRequests], statuses);
    }

    [Theory, OnSqlite]
    public async Task AnEmailIsSentOverSmtpOrItsFailureIsReported(DatabaseKind kind)
    {
        // Port 0 lets the system choose a free port, so LocalEndpoint is only useful after Start.
        using var mailServer = new TcpListener(IPAddress.Loopback, 0);
        mailServer.Start();
        // The password is p@ss. Its @ is escaped, because a plain one would end the user part of
        // the URL.
        var url = $"smtp://game:p%40ss@{mailServer.LocalEndpoint}?from=game@starveil.example";
        await using var server = await TestServer.Start(kind, settings => settings with { Mail = url });
        var player = await server.SignUp();

        // Started but not awaited: the mail server must answer while the request runs, and
        // awaiting it first would wait forever for a sender.
        var receiving = ReceiveMail(mailServer);
        Assert.Equal(HttpStatusCode.OK, await Ask());
        var received = await receiving;
        // AUTH PLAIN sends an empty identity, the user and the password, separated by zero bytes,
        // in Base64.
        Assert.Contains("AUTH PLAIN " + Convert.ToBase64String("\0game\0p@ss"u8), received);
        Assert.Contains("MAIL FROM:<game@starveil.example>", received);
        Assert.Contains("RCPT TO:<mum@home.example>", received);
        Assert.Contains(server.LastMail!.Split('\n').Single(line => line.Length == 5), received);

        // Nobody listens on the port any more, so the connection fails and the player has to be
        // told.
        mailServer.Stop();
        Assert.Equal(HttpStatusCode.ServiceUnavailable, await Ask());

        Task<HttpStatusCode> Ask() => player.Try(HttpMethod.Put, "users/self/parental-control/request?email=mum%40home.example");
    }

    /// <summary>Takes one e-mail as a mail server does, and returns all that the sender said.</summary>
    private static async Task<List<string>> ReceiveMail(TcpListener mailServer)
    {
        using var sender = await mailServer.AcceptTcpClientAsync();
        using var reader = new StreamReader(sender.GetStream());
        await using var writer = new StreamWriter(sender.GetStream()) { NewLine = "\r\n", AutoFlush = true };
        var received = new List<string>();
        // True between DATA and the line with a single dot. Lines of the message get no reply, as
        // the sender doesn't wait for any.
        var isBody = false;
        await writer.WriteLineAsync("220 Ready");
        while (await reader.ReadLineAsync() is { } line)
        {
            received.Add(line);
            // The closing dot falls through: it ends the body and gets the 250 that confirms the
            // message. The loop itself ends when the sender closes the connection.
            if (isBody && line != ".") continue;
            isBody = line == "DATA";
            // The hyphen in 250- announces another line, and that line offers the login which the
            // test looks for. MAIL, RCPT, the dot and QUIT share the last reply.
            await writer.WriteLineAsync(line.Split(' ')[0] switch
            {
                "EHLO" => "250-Hello\r\n250 AUTH PLAIN",
                "AUTH" => "235 Welcome",
                "DATA" => "354 Go on",
                _ => "250 Fine",
            });
        }
        return received;
    }
}
