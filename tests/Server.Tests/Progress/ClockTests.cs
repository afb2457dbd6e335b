using System.Net;
using Starveil.Rules.Tests;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Backend.Tests.Progress;

/// <summary>Players earn rewards over time, so they must not use the same hours twice, or claim years before they began to play.</summary>
public sealed class ClockTests
{
    [Fact]
    public async Task AJournalFromBeforeTheRegistrationIsRefused()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        game.Journal.Clear();
        game.Clock = new FakeTimeProvider(server.Clock.GetUtcNow().AddYears(-1));
        game.Rules.StartSession("GOOGLE_1.0.0", "device", "", "en", "", null, game.Document.abSelection, out _);

        Assert.True(await game.Validate() is { hasErrors: true, clockTampering: true });
    }

    /// <summary>Tries to set the clock back in small steps, and after a journal of which only the end was rejected.</summary>
    [Fact]
    public async Task TheClockCannotBeSetBackInSmallSteps()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        server.Clock.Advance(TimeSpan.FromDays(3));
        var now = server.Clock.GetUtcNow();

        Assert.False((await Send(now)).hasErrors);
        Assert.False((await Send(now.AddMinutes(-9))).hasErrors);
        Assert.True((await Send(now.AddMinutes(-18))).clockTampering);
        Assert.True((await Send(now.AddMinutes(-9), now.AddMinutes(-18))).clockTampering);

        server.Clock.Advance(TimeSpan.FromDays(3));
        Assert.True((await Send(server.Clock.GetUtcNow(), DateTimeOffset.UnixEpoch)).clockTampering);
        Assert.True((await Send(now.AddSeconds(1))).clockTampering);

        Task<ValidatePlayerDataResponse> Send(params DateTimeOffset[] times)
        {
            var journal = times.Select(time =>
                new PlayerData.PendingEvents { m_Event = Kind.GAME_INTRO_FLAG, m_Params = ["True"], m_TimeStamp = time.UtcTicks });
            return game.Validate([.. journal]);
        }
    }

    /// <summary>Devices set their clocks by the network, whatever the player is doing.</summary>
    [Fact]
    public async Task ALevelCountsEvenIfTheClockIsCorrectedDuringPlay()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        game.StartLevel();
        PlayWithClock(server, game, new FakeTimeProvider(server.Clock.GetUtcNow().AddMinutes(-5)));

        await game.Upload();
    }

    /// <summary>The player has played for long without a connection, and the game tries again and again to hand it over.</summary>
    [Fact]
    public async Task AGameTooFarAheadOfTheClockIsAcceptedLater()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        await server.Change(game.Document.id, change => change.Document.AddLifesInfTime(minutes: 10_000));
        game.Install(await game.GetServersDocument());
        game.Clock = new FakeTimeProvider(server.Clock.GetUtcNow().AddMinutes(12));
        for (var level = 0; level < 20; level++)
        {
            game.StartLevel();
            PlayWithClock(server, game, (FakeTimeProvider)game.Clock);
        }

        for (var tries = 0; tries < 3; tries++) Assert.Equal(HttpStatusCode.Conflict, await game.Recover());
        server.Clock.Advance(TimeSpan.FromMinutes(3));
        Assert.Equal(HttpStatusCode.OK, await game.Recover());
    }

    /// <summary>A machine plays in no time, and each of its uploads is in order.</summary>
    [Fact]
    public async Task APlayerCannotWinMoreLevelsThanTimeAllows()
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        await server.Change(game.Document.id, change => change.Document.AddLifesInfTime(minutes: 10_000));
        game.Install(await game.GetServersDocument());

        var (now, levels) = (server.Clock.GetUtcNow(), 0);
        while (await TryLevel()) Assert.True(++levels < 60);
        Assert.InRange(levels, 10, 40);

        // After a while, the player can continue with the server's document.
        game.Install(await game.GetServersDocument());
        server.Clock.Advance(TimeSpan.FromMinutes(15));
        for (var level = 0; level < 5; level++)
        {
            game.PlayOnlyLevel();
            await game.Upload();
        }

        async Task<bool> TryLevel()
        {
            game.PlayOnlyLevel();
            server.Clock.AdjustTime(now.AddMilliseconds(levels));
            var verdict = await game.Validate();
            game.Journal.Clear();
            return !verdict.hasErrors;
        }
    }

    /// <summary>Journals that are refused in the end keep the server busy, too.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public async Task RefusedJournalsCountTowardsThePlayTimeLimit(bool asWholeGame)
    {
        await using var server = await TestServer.Start(DatabaseKind.SQLITE);
        var game = await PlayedGame.Begin(server);
        await game.Upload();
        var (now, played) = (server.Clock.GetUtcNow(), new List<long>());
        for (var i = 0; i < 4; i++)
        {
            game.Journal.Clear();
            var start = now.AddMinutes(-8).AddTicks(i);
            game.Journal.Add(new() { m_Event = Kind.GAMEPLAY_START_LEVEL, m_Params = ["[]", "DEFAULT"], m_TimeStamp = start.UtcTicks });
            game.Journal.Add(new() { m_Event = Kind.GAMEPLAY_CLICK, m_Params = ["0", "0", "20000"], m_TimeStamp = now.UtcTicks });
            if (asWholeGame) Assert.Equal(HttpStatusCode.Conflict, await game.Recover());
            else Assert.True((await game.Validate(game.Journal)).hasErrors);
            await server.Change(game.Document.id, change => played.Add(change.Notes.PlayedUntil - now.UtcTicks));
        }

        // The first one takes five minutes of the ten that there are, and the others find too little left.
        Assert.InRange(TimeSpan.FromTicks(played[0]).TotalMinutes, 5, 5.2);
        Assert.InRange(TimeSpan.FromTicks(played[^1]).TotalMinutes, 5, 5.4);
    }

    /// <summary>Plays the running level to its end, while the device has a clock of its own.</summary>
    private static void PlayWithClock(TestServer server, PlayedGame game, FakeTimeProvider clock)
    {
        game.Clock = clock;
        new JournalingPlayer(game.Rules, new Random(0), time =>
        {
            clock.Advance(time);
            server.Clock.Advance(time);
        }).PlayToTheEnd();
    }
}
