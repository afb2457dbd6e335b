using System.Net;
using System.Text.Json.Nodes;
using Starveil.Rules.Tests;
using Starveil.Simulation;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Backend.Tests.Progress;

/// <summary>
/// A player's game without a screen: a machine plays the levels, and what happened goes to the server level by level, as the game sends it. The
/// server's clock runs along.
/// </summary>
internal sealed class PlayedGame
{
    /// <summary>What the server writes into documents, and not the rules.</summary>
    private static readonly string[] KeptByServer =
    [
        "id", "velkId", "friendCode", "banned", "bannedImages", "creationTime", "country", "lastLoginTime", "lastLevelTime", "friends",
        "m_CurrentTeamId", "m_CurrentTeamName", "m_SaveTimeTicks", "m_PendingEventsToValidate",
    ];

    private readonly TestServer m_Server;
    private readonly TestPlayer m_Player;
    private readonly Random m_Random;
    private DateTimeOffset m_SignedIn;

    private PlayedGame(TestServer server, TestPlayer player, PlayerData document, int seed)
    {
        (m_Server, m_Player, m_Random, Clock) = (server, player, new Random(seed), server.Clock);
        Install(document);
        Rules.StartSession("GOOGLE_1.0.0", player.DeviceId, "", "en", "", null, document.abSelection, out _);
    }

    /// <summary>The clock of the device, which is the server's unless a test changes it.</summary>
    public TimeProvider Clock { get; set; }

    /// <summary>The rules, which always use the clock of the device.</summary>
    public GameLogicManager Rules
    {
        get
        {
            GameClock.Source = Clock;
            return field;
        }
        private set;
    } = null!;

    public PlayerData Document => Rules.m_PlayerData!;
    public List<PlayerData.PendingEvents> Journal => Document.m_PendingEventsToValidate!;

    public static async Task<PlayedGame> Begin(TestServer server, int seed = 0)
    {
        var player = await server.SignUp();
        // Gives the player the jewels for achievements in advance. They are announced only in the live document, which this game doesn't read.
        await server.Change(player.Id, change => change.Notes.GivenJewels.AddRange(GameContent.Definitions.m_Jewels.Keys));
        return new PlayedGame(server, player, (await player.OpenSession()).player!, seed);
    }

    /// <summary>Restarts the game with this document.</summary>
    public void Install(PlayerData document)
    {
        GameClock.Source = Clock;
        Rules = GameContent.GetRules(document);
    }

    public bool HasLevel => Rules.GetLevel(Document.m_Level) != null;

    /// <summary>Plays the next level to its end, and does then what there is to do in the menus.</summary>
    public void PlayLevel()
    {
        PlayOnlyLevel();
        LookAround();
    }

    public void PlayOnlyLevel()
    {
        StartLevel();
        new JournalingPlayer(Rules, m_Random, m_Server.Clock.Advance).PlayToTheEnd(buysMoves: m_Random.Next(2) == 0);
    }

    public void StartLevel()
    {
        while (Document.GetCurrentTries() == 0) m_Server.Clock.Advance(TimeSpan.FromMinutes(Global.LIVE_REFRESH_TIME_MINS));
        List<Booster.BOOSTER_TYPE_GENERIC> boosters = m_Random.Next(4) == 0 ? [Booster.BOOSTER_TYPE_GENERIC.BOMB] : [];
        Assert.Equal("", Rules.StartSimulation(boosters, Document.abSelection).error);
    }

    /// <summary>Sends everything that can be validated. If a response is lost, the game only knows that there was none.</summary>
    public async Task Upload(Func<bool>? loses = null)
    {
        while (GetBatch() is { Count: > 0 } batch)
        {
            if (loses?.Invoke() == true)
            {
                await Validate(batch);
                continue;
            }
            var reply = await Validate(batch);
            Assert.False(reply.hasErrors);
            Journal.RemoveRange(0, batch.Count);
        }
    }

    public Task<ValidatePlayerDataResponse> Validate(List<PlayerData.PendingEvents>? batch = null) =>
        Post<ValidatePlayerDataResponse>("players/self/validate",
            new ValidateDataRequest { playerData = Document, eventsToValidate = batch ?? GetBatch(), validate = true });

    /// <summary>Uploads what can be validated, but doesn't wait for the response.</summary>
    public async Task HangUp() => await (await SignIn()).HangUp(HttpMethod.Post, "players/self/validate",
        new ValidateDataRequest { playerData = Document, eventsToValidate = GetBatch(), validate = true }, TimeSpan.FromMilliseconds(300));

    /// <summary>The game starts anew and hands its file over.</summary>
    public Task<HttpStatusCode> Recover() =>
        Try(HttpMethod.Put, "players/self/recover", new ValidateDataRequest { playerDataString = MessageJson.ToJson(Document), validate = true });

    public async Task<PlayerData> GetServersDocument() => (await (await SignIn()).OpenSession()).player!;

    public async Task<List<PlayerData.PendingServerEvents>> GetRewards() =>
        await (await SignIn()).Get<List<PlayerData.PendingServerEvents>>("players/self/rewards");

    public async Task<T> Get<T>(string path) => await (await SignIn()).Get<T>(path);

    public async Task<T> Put<T>(string path) => await (await SignIn()).Put<T>(path);

    public async Task<T> Post<T>(string path, object body) => await (await SignIn()).Post<T>(path, body);

    public async Task<HttpStatusCode> Try(HttpMethod method, string path, object? body = null) => await (await SignIn()).Try(method, path, body);

    public async Task AssertServerHasTheSame()
    {
        Assert.Equal(Describe(Document), Describe(await GetServersDocument()));

        static string Describe(PlayerData document)
        {
            var described = JsonNode.Parse(MessageJson.ToJson(document))!.AsObject();
            foreach (var key in KeptByServer) described.Remove(key);
            return described.ToJsonString(new() { WriteIndented = true });
        }
    }

    public List<PlayerData.PendingEvents> GetBatch()
    {
        var end = Journal.FindIndex(entry => entry.m_Event == Kind.GAMEPLAY_END_LEVEL);
        if (end >= 0) return Journal.GetRange(0, end + 1);
        var start = Journal.FindLastIndex(entry => entry.m_Event == Kind.GAMEPLAY_START_LEVEL);
        return Journal.GetRange(0, start >= 0 ? start : Journal.Count);
    }

    /// <summary>Signs in again if the token has expired.</summary>
    private async Task<TestPlayer> SignIn()
    {
        if (m_Server.Clock.GetUtcNow() - m_SignedIn > TimeSpan.FromMinutes(30)) await m_Player.Login();
        m_SignedIn = m_Server.Clock.GetUtcNow();
        return m_Player;
    }

    private void LookAround()
    {
        m_Server.Clock.Advance(TimeSpan.FromMinutes(m_Random.Next(5) == 0 ? 400 : 1));
        Rules.ClaimDailyReward(out _);
        Rules.CheckNewDailyQuests();
        Rules.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY);
        if (Document.m_RealSoftCurrency > 1500) Assert.True(Rules.PurchaseInGameItem("PreBooster_Bomb", save: true, trackAsEvent: true));
        while (Rules.JewelCanBeUpgraded(Document.m_CurrentJewel!))
        {
            var jewel = Document.m_CurrentJewel!;
            var step = Rules.GetJewelAvailableStepIds(jewel)
                .Find(id => Rules.GetJewelDef(jewel.defId)!.m_StepDefs.Find(step => step.m_Id == id)!.m_Cost <= Document.m_RealHardCurrency);
            Assert.True(Rules.JewelTryCompleteStep(jewel, step, out _, out _, out _, out _, out _, out _));
            Rules.ProgressionJewelMoveToNext();
        }
    }
}
