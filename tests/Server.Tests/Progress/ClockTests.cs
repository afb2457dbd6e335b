using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Backend.Tests.Progress;

/// <summary>Players earn rewards over time, so they must not use the same hours twice, or claim years before they began to play.</summary>
public sealed class ClockTests
{
    [Fact]
    public async Task NobodyComesBackFromYearsBeforeTheyBegan()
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
    public async Task NobodyGoesBackStepByStep()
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
        Assert.True((await Send(now)).clockTampering);

        Task<ValidatePlayerDataResponse> Send(params DateTimeOffset[] times)
        {
            var journal = times.Select(time =>
                new PlayerData.PendingEvents { m_Event = Kind.GAME_INTRO_FLAG, m_Params = ["True"], m_TimeStamp = time.UtcTicks });
            return game.Validate([.. journal]);
        }
    }
}
