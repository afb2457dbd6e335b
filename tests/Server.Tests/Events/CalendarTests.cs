/*
 * Plays weeks of the event calendar with five players of different levels and compares their games
 * with the server. Each day the clock moves to the next morning; then each EventGame looks around,
 * which also settles ended events, and all but the beginner play a level and often claim rewards.
 * After the last day, both sides must hold the same balances, and each ended team event must have
 * been settled once.
 */
using Starveil.Backend.Progress;

namespace Starveil.Backend.Tests.Events;

public sealed class CalendarTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task EventsCountEveryPointAndPayEachRewardOnce(DatabaseKind kind)
    {
        // Two weeks are enough to find differences between the databases.
        var weeks = kind == DatabaseKind.SQLITE ? 8 : 2;
        await using var server = await TestServer.Start(kind, settings => settings with { HasTown = true, HasPracticeStore = true });
        var last = GameContent.Definitions.m_Levels.Max(level => level.d.LvlIdx);
        List<EventGame> games = [];
        // Level 5 only watches, and the last player is beyond the final level. The players at 25
        // and 35 form a team, so the others show how team events treat somebody without one.
        foreach (var level in new[] { 5, 11, 25, 35, last + 1 }) games.Add(await EventGame.Begin(server, level));
        await EventGame.FoundTeam(games[2], games[3]);

        var ofTeams = new HashSet<EventCalendar.Run>();
        for (var day = 0; day < weeks * 7; day++)
        {
            var now = server.Clock.GetUtcNow();
            // Goes to 9:00 UTC on the next day: from 15:00 that is 18 hours, afterwards 24 each
            // time.
            server.Clock.Advance(now.UtcDateTime.Date.AddDays(1).AddHours(9) - now.UtcDateTime);
            foreach (var game in games)
            {
                // Endless loops are hidden from players below their level, while other events are
                // listed for everybody.
                var running = EventGame.GetRunning(server.Clock.GetUtcNow())
                    .Where(any => any.Definition is not EndlessLoopEvent.EndlessLoopDef || any.Run.Level <= game.Player.m_Level).ToList();
                Assert.Equal(running.Select(any => any.Run.TemplateId).Order(), (await game.LookAround()).Order());
                // Taking part needs the level and, in team events, a team. Being listed is not
                // enough.
                var open = running.Where(any => any.Run.Level <= game.Player.m_Level && (!IsForTeams(any.Definition) || game.Player.m_CurrentTeamId != null));
                Assert.Equal(open.Select(any => any.Run.TemplateId).Order(), game.Joined.Order());
                // A run is seen on several days and by several players, but the set counts it
                // once.
                ofTeams.UnionWith(running.Where(any => IsForTeams(any.Definition)).Select(any => any.Run));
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
            // A reward that is still stored would be one that the server granted and the player
            // never got.
            Assert.DoesNotContain(document.GetAllEventsStateBase(includeOld: true), any => any.state.m_Reward != null);
        }
        Assert.Empty(games[0].Settled);
        // Counts runs by template: one that ran and ended three times must have been settled three
        // times by the second member of the team.
        Assert.Equal(ofTeams.Where(run => run.End <= server.Clock.GetUtcNow()).CountBy(run => run.TemplateId).Select(any => (any.Key, any.Value)).Order(),
            games[3].Settled.Where(any => ofTeams.Any(run => run.TemplateId == any.Key)).Select(any => (any.Key, any.Value)).Order());
    }

    private static bool IsForTeams(EventDefBase definition) =>
        definition is RankingEvent.RankingEventDef { m_RankingSubtype: EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP };
}
