/*
 * Plays a buyer through three stations that build on one another. The first starts a server with
 * the practice store, announces an offer there, prepares the player and starts the program; the
 * others go on in the same running program. Progress is checked against the player's Document, and
 * the window is watched for colours and paper at certain points. The second station leaves the
 * shop open, which is where the third begins, so their order matters.
 */
using System.Text;
using Starveil.Backend.Tests;
using Starveil.Game.Tests.Jewels;
using Starveil.Net;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who spends coins, and at the practice store what would be money elsewhere.</summary>
internal sealed class Customer(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    /// <summary>
    /// The same id names the event on the server and finds the player's progress in it.
    /// </summary>
    private const string Stairs = "stairs-now";


    /// <summary>
    /// Null until the first station has started the server, which then serves the later stations
    /// too.
    /// </summary>
    private ServerProcess? m_Server;

    public override string Name => "a customer";

    public override (string Name, Action Play)[] Stations =>
    [
        ("takes the free step of an offer and buys the next one", ClimbStairs),
        ("buys a pack for coins", BuyForCoins),
        ("changes their mind at the store, and buys after all", BuyAtStore),
    ];

    private int Coins => Document.GetCurrentSoftCurrency();

    /// <summary>
    /// Counts as 0 while the player has no such event, so it can be asked before the offer has
    /// arrived.
    /// </summary>
    private int StepsTaken => Document.GetProgressivePurchaseEvent(Stairs)?.GetNextStep() ?? 0;

    public override void Dispose()
    {
        // The server is stopped last, after what the base class holds.
        base.Dispose();
        m_Server?.Dispose();
    }

    private void ClimbStairs()
    {
        // Stations are plain actions, so the asynchronous start is waited for here. The offer is
        // announced before the program starts, so that it is there when the player arrives.
        m_Server = ServerProcess.Start(Path.Combine(Data, "server"), database: null, "--store", "practice").GetAwaiter().GetResult();
        Announce(m_Server.BaseUrl).GetAwaiter().GetResult();
        // At this level, nothing else is waiting for the player at home.
        Collector.Settle(Data, player => (player.m_Level, player.m_RealSoftCurrency) = (9, 1000));
        Start("--server", $"{m_Server.BaseUrl}");
        EnterByDoor("door");
        Window.WaitFor("the offer, which opens by itself", () => Window.SeesPaper(100, 420));
        PhotographAfter(1, "stairs");
        Window.Press("Free", Palette.Go, () => StepsTaken == 1);
        PhotographAfter(2, "paid-step");
        // The price opens the store, which is recognised by its button in the Go colour.
        Window.Press("Price", Palette.Craft, () => Window.Sees(Palette.Go));
        PhotographAfter(1, "store");
        Window.Press("Buy", Palette.Go, () => StepsTaken == 2);
        PhotographAfter(1, "bought-step");
        // 1000 coins come from Settle, and the two steps add 100 and 400. Nothing is taken off, as
        // the second step is paid for at the store.
        Expect(Coins == 1000 + 100 + 400, $"The steps have brought {Coins - 1000} coins.");
        Window.PressRound("Close", Palette.Craft, IsHome);
    }

    /// <summary>The offer comes at weekends, and today may be another day. Any player of a test server may call an event.</summary>
    private static async Task Announce(Uri server)
    {
        // Creating an event needs a registered player: an anonymous sign-in allows the
        // registration, and its authToken is exchanged for the token with which the event is
        // posted.
        using var line = new HttpClient { BaseAddress = server };
        line.DefaultRequestHeaders.Add("DeviceId", "crier");
        await SignIn("cloud/auth/anonymous", null);
        var licence = new DateTimeOffset(2026, 2, 1, 0, 0, 0, TimeSpan.Zero);
        var guest = new GuestRequest { deviceId = "crier", build = "GOOGLE_1.0.0", country = "AT", eulaDate = licence };
        var crier = await Post<LoginResponseSV>("auth/guest/register", guest);
        await SignIn("cloud/auth/custom", new CloudTokenRequest(crier.authToken!));
        await Post<object>("events", new CreateEventRequest
        {
            id = Stairs,
            type = EVENT_TYPE.PROGRESIVE_PURCHASES,
            progressiveEventDef = new() { m_TemplateId = "stairs" },
            startDate = DateTimeOffset.UtcNow.AddHours(-1),
            endDate = DateTimeOffset.UtcNow.AddDays(1),
        });

        // Replaces the bearer token on the shared client, so later requests go out under the
        // newest sign-in.
        async Task SignIn(string path, object? token) =>
            line.DefaultRequestHeaders.Authorization = new("Bearer", (await Post<CloudUserResponse>(path, token)).idToken);

        async Task<T> Post<T>(string path, object? body)
        {
            var content = new StringContent(body == null ? "" : MessageJson.ToJson(body), Encoding.UTF8, "application/json");
            var reply = await line.PostAsync(path, content);
            // An unsuccessful status throws here, before the reply is read as a message.
            return MessageJson.FromJson<StarveilResponse<T>>(await reply.EnsureSuccessStatusCode().Content.ReadAsStringAsync()).payload!;
        }
    }

    private void BuyForCoins()
    {
        var (coins, boosters) = (Coins, Document.m_PreBoosters);
        Window.Press("Coins", 270, 86, () => Window.SeesPaper(55, 1000));
        PhotographAfter(2, "shop");
        // Five drags of 1300 each bring the list to its end, where the pack is at the fixed
        // position pressed below.
        for (var i = 0; i < 5; i++) Window.Drag(540, 1600, 540, 300);
        PhotographAfter(2, "end-of-shop");
        Window.Press("Bench Trio", 300, 1152, () => Coins == coins - 700);
        PhotographAfter(1, "pack");
        // Each count must have grown by exactly three, in the same order.
        Expect(Document.m_PreBoosters.SequenceEqual(boosters.Select(count => count + 3)), "The pack has not brought three boosters of each kind.");
        Collect();
    }

    private void BuyAtStore()
    {
        var tickets = Document.GetCurrentAITickets();
        OpenStore();
        PhotographAfter(1, "store-again");
        Window.Press("Cancel", Palette.Calm);
        PhotographAfter(1, "cancelled");
        // Cancelling must leave the tickets as they were. The same number is then the base for the
        // purchase, which adds 15.
        Expect(Document.GetCurrentAITickets() == tickets, "Tickets came although nobody has bought them.");
        OpenStore();
        Window.Press("Buy", Palette.Go, () => Document.GetCurrentAITickets() == tickets + 15);
        PhotographAfter(1, "tickets");
        Collect();
        Window.PressRound("Close", Palette.Craft, IsHome);

        void OpenStore() => Window.Press("Fifteen tickets", 858, 576, () => Window.Sees(Palette.Go));
    }

    /// <summary>Takes what was bought, and is in the shop again.</summary>
    private void Collect()
    {
        // The paper at this point is also how BuyForCoins recognises the open shop.
        Window.Press("Collect", Palette.Go, () => Window.SeesPaper(55, 1000));
        PhotographAfter(2, "collected");
    }
}
