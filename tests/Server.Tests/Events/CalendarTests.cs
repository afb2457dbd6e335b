using Starveil.Backend.Progress;

namespace Starveil.Backend.Tests.Events;

public sealed class CalendarTests
{
    private const int ForTeams = 21;

    private static readonly string[] Tasks = ["moths", "purse", "tinboats", "lanterns", "charity", "fuse", "trunk", "preview"],
        Seasons = ["pass_rime", "pass_rain", "pass_sun", "pass_ember"];

    /// <summary>
    /// The events that are running at nine in the morning, apart from tasks and the season, and the level that players need for each.
    /// </summary>
    private static readonly Dictionary<DayOfWeek, (string Template, int Level)[]> Days = new()
    {
        [DayOfWeek.Monday] = [("glints", 12), ("window", 10), ("stairs", 9)],
        [DayOfWeek.Tuesday] = [("glints", 12), ("window", 10), ("boats", ForTeams)],
        [DayOfWeek.Wednesday] = [("glints", 12), ("window", 10), ("boats", ForTeams)],
        [DayOfWeek.Thursday] = [("glints", 12), ("window", 10)],
        [DayOfWeek.Friday] = [("hoard", 12), ("window", 10), ("strongbox", ForTeams)],
        [DayOfWeek.Saturday] = [("hoard", 12), ("squall", 14), ("strongbox", ForTeams), ("stairs", 9)],
        [DayOfWeek.Sunday] = [("hoard", 12), ("squall", 14), ("strongbox", ForTeams), ("stairs", 9)],
    };

    [Theory, OnSqlite, OnPostgres]
    public async Task EightWeeksOfEventsCountEveryPointAndPayEveryPrizeOnce(DatabaseKind kind)
    {
        // Two weeks are enough to find differences between the databases.
        var weeks = kind == DatabaseKind.SQLITE ? 8 : 2;
        await using var server = await TestServer.Start(kind, settings => settings with { HasTown = true, HasPracticeStore = true });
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
                var running = GetRunning(server.Clock.GetUtcNow(), last + 1).ToList();
                var isAtEnd = game.Player.m_Level > last;
                Assert.Equal(running.Select(any => any.Template).Where(template => isAtEnd || template != "longnight").Order(),
                    (await game.LookAround()).Order());
                var open = running.Where(any => any.Level <= game.Player.m_Level && (any.Level != ForTeams || game.Player.m_CurrentTeamId != null));
                Assert.Equal(open.Select(any => any.Template).Order(), game.Joined.Order());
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
            var document = await game.Game.GetServersDocument();
            Assert.Equal(Balances.Of(game.Player), Balances.Of(document));
            Assert.DoesNotContain(document.GetAllEventsStateBase(includeOld: true), any => any.state.m_Reward != null);
        }
        Assert.Empty(games[0].Settled);
        Assert.Equal((weeks, weeks), (games[3].Settled["boats"], games[3].Settled["strongbox"]));
    }

    private static IEnumerable<(string Template, int Level)> GetRunning(DateTimeOffset now, int end)
    {
        var days = (int)(now.UtcDateTime - new DateTime(2025, 1, 6)).TotalDays;
        return [(Tasks[days / 2 % Tasks.Length], 6), (Seasons[days / 28 % Seasons.Length], 30), ("longnight", end), .. Days[now.DayOfWeek]];
    }
}
