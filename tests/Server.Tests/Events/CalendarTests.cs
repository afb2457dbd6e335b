using Starveil.Backend.Progress;

namespace Starveil.Backend.Tests.Events;

public sealed class CalendarTests
{

    private static readonly string[] Tasks = ["moths", "purse", "tinboats", "lanterns", "charity", "fuse", "trunk", "preview"];

    /// <summary>What runs at nine in the morning, beside tasks and season, and the level from which players take part.</summary>
    private static readonly Dictionary<DayOfWeek, (string Template, int Level)[]> Days = new()
    {
        [DayOfWeek.Monday] = [("glints", 12), ("window", 10), ("stairs", 9)],
        [DayOfWeek.Tuesday] = [("glints", 12), ("window", 10), ("boats", 21)],
        [DayOfWeek.Wednesday] = [("glints", 12), ("window", 10), ("boats", 21)],
        [DayOfWeek.Thursday] = [("glints", 12), ("window", 10)],
        [DayOfWeek.Friday] = [("hoard", 12), ("window", 10), ("strongbox", 21)],
        [DayOfWeek.Saturday] = [("hoard", 12), ("squall", 14), ("strongbox", 21), ("stairs", 9)],
        [DayOfWeek.Sunday] = [("hoard", 12), ("squall", 14), ("strongbox", 21), ("stairs", 9)],
    };

    [Theory, OnSqlite, OnPostgres]
    public async Task EightWeeksOfEventsCountEveryPointAndPayEveryPrizeOnce(DatabaseKind kind)
    {
        // What differs between the databases shows in two.
        var weeks = kind == DatabaseKind.SQLITE ? 8 : 2;
        await using var server = await TestServer.Start(kind, settings => settings with { HasTown = true });
        var last = GameContent.Definitions.m_Levels.Max(level => level.d.LvlIdx);
        List<EventGame> games = [];
        foreach (var level in new[] { 5, 11, 25, 35, last + 1 }) games.Add(await EventGame.Begin(server, level));
        await EventGame.FoundTeam(games[2], games[3]);

        for (var day = 0; day < weeks * 7; day++)
        {
            var now = server.Clock.GetUtcNow();
            server.Clock.Advance(now.UtcDateTime.Date.AddDays(1).AddHours(9) - now.UtcDateTime);
            foreach (var game in games)
            {
                Assert.Equal(GetExpected(server.Clock.GetUtcNow(), game.Player.m_Level, last), (await game.LookAround()).Order());
                if (game.Player.m_Level == 5) continue;
                game.Game.PlayOnlyLevel();
                await game.LookAround();
                // Now and then a player leaves their rewards to the server.
                if (day % 3 != 0) await game.ClaimSteps();
            }
        }

        foreach (var game in games)
        {
            await game.Game.Upload();
            Assert.Equal(Balances.Of(game.Player), Balances.Of(await game.Game.GetServersDocument()));
        }
        Assert.Empty(games[0].Settled);
        Assert.Equal((weeks, weeks), (games[3].Settled["boats"], games[3].Settled["strongbox"]));
    }

    private static IEnumerable<string> GetExpected(DateTimeOffset now, int level, int last)
    {
        var days = (int)(now.UtcDateTime - new DateTime(2025, 1, 6)).TotalDays;
        IEnumerable<string> running = [Tasks[days / 2 % Tasks.Length], new[] { "pass_rime", "pass_rain", "pass_sun", "pass_ember" }[days / 28 % 4], .. Days[now.DayOfWeek].Select(any => any.Template)];
        return (level > last ? running.Append("longnight") : running).Order();
    }
}
