/*
 * Checks that a player gets the same in the end, whether the claims of steps reach the server
 * before or after it has closed the events. Each test plays a scenario several times on one server
 * and compares the balances. A play runs Begin, Reach, ClaimNext and an upload, then moves the
 * clock past the end, varies what happens next and finishes with End, which returns the balances.
 * The plays share the server's clock, which only moves forward, so Begin dates its events from the
 * current time.
 */
using Starveil.Backend.Events;
using Starveil.Backend.Progress;
using Starveil.Backend.Tests.Progress;
using static Starveil.Net.TeamApi;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Backend.Tests.Events;

/// <summary>
/// Clocks differ by minutes, and journals arrive late. So players still claim steps after the server has closed the event and has put all open steps
/// into one reward.
/// </summary>
public sealed class LateClaimTests : IAsyncLifetime
{
    /// <summary>
    /// The ids of the events in the player's document. They are the same in each play, while the
    /// templates and the ids of the runs are set in Begin.
    /// </summary>
    private const string Pass = "pass", Tasks = "tasks", Offer = "offer", Battle = "battle";

    private TestServer m_Server = null!;

    public async ValueTask InitializeAsync() =>
        m_Server = await TestServer.Start(DatabaseKind.SQLITE, settings => settings with { HasTown = true, HasPracticeStore = true });

    public ValueTask DisposeAsync() => m_Server.DisposeAsync();

    [Fact]
    public async Task StepsClaimedBeforeTheGameKnowsOfTheEndArePaidOnce()
    {
        // The honest play asks for the rewards only in End, after all its claims have been
        // uploaded. The other play must come to the same balances.
        var honest = await Play(closesEarly: false);
        Assert.Equal(honest, await Play(closesEarly: true));

        async Task<List<int>> Play(bool closesEarly)
        {
            var game = await Begin();
            await Reach(game, steps: 3);
            ClaimNext(game);
            await game.Upload();

            // The events last 60 minutes. The server now stands at 62 and has passed the end, but
            // the device, five minutes behind, shows 57 and still allows claims.
            m_Server.Clock.Advance(TimeSpan.FromMinutes(62));
            // The reply is dropped, so the game doesn't learn that the server has closed its
            // events.
            if (closesEarly) await game.Put<GetEventRewardsResponse>("events/claim");
            ClaimNext(game);
            // A level that was won before the end.
            await Reach(game, steps: 5);
            // With these, four of the five steps are claimed one by one. The fifth stays open, so
            // End has to bring it as a reward.
            for (var i = 0; i < 2; i++) ClaimNext(game);
            await game.Upload();
            return await End(game);
        }
    }

    /// <summary>The player has reached three steps of each event and claimed the first. The server has put the others into rewards.</summary>
    [Fact]
    public async Task ForgedClaimsPayNothingMore()
    {
        // The play with an empty journal gives the balances that no forged journal may change.
        var (rewards, honest) = (Forge(Kind.CLAIM_EVENT_REWARD, Pass, Tasks, Offer, Battle), await Play([]));
        foreach (var (what, journal) in new Dictionary<string, PlayerData.PendingEvents[]>
        {
            ["rewards, and then their steps"] = [.. rewards, .. Steps(1, 2)],
            ["a step, and then the rewards twice"] = [.. Steps(1), .. rewards, .. rewards],
            ["each step twice"] = [.. Steps(0, 1, 2), .. Steps(0, 1, 2)],
            ["steps that were never reached"] = Steps(3, 4, 5),
        })
        {
            // Dated before the end, and after it.
            foreach (var minutes in new[] { -5, 0 }) Assert.Equal((what, Describe(honest)), (what, Describe(await Play(journal, minutes))));
        }

        async Task<List<int>> Play(PlayerData.PendingEvents[] journal, int minutes = 0)
        {
            var game = await Begin();
            await Reach(game, steps: 3);
            ClaimNext(game);
            await game.Upload();
            m_Server.Clock.Advance(TimeSpan.FromMinutes(62));
            await game.Put<GetEventRewardsResponse>("events/claim");
            foreach (var (i, entry) in journal.Index())
            {
                // Set just before sending, because the same entry objects occur twice in some
                // journals and are used again for the next value of minutes. Adding i ticks keeps
                // the time stamps of one journal distinct and rising.
                entry.m_TimeStamp = m_Server.Clock.GetUtcNow().AddMinutes(minutes).UtcTicks + i;
                await game.Validate([entry]);
            }
            // The forged entries did not go through the game's own rules. It takes over the
            // server's document, because End expects both to have the same balances.
            game.Install(await game.GetServersDocument());
            return await End(game);
        }

        static string Describe(List<int> balances) => string.Join(' ', balances);

        static PlayerData.PendingEvents[] Forge(Kind kind, params string[] ids) =>
            [.. ids.Select(id => new PlayerData.PendingEvents { m_Event = kind, m_Params = [id] })];

        // Only the entries of the pass name a step and a track. The others carry just the event's
        // id, so for them the number of entries counts. Steps(0, 1, 2) gives 3 * 2 entries for the
        // pass and 3 * 4 for the others, 18 in all.
        static PlayerData.PendingEvents[] Steps(params int[] steps) =>
        [
            .. from step in steps
               from track in new[] { "True", "False" }
               select new PlayerData.PendingEvents { m_Event = Kind.CLAIM_STEP_BATTLEPASS, m_Params = [Pass, track, $"{step}"] },
            .. steps.SelectMany(_ => (PlayerData.PendingEvents[])
            [
                .. Forge(Kind.CLAIM_STEP_GENERIC, Tasks, Battle), .. Forge(Kind.CLAIM_STEP_PROGRESSIVE_PURCHASE, Offer),
                .. Forge(Kind.CLAIM_TEAM_VS_STEP, Battle),
            ]),
        ];
    }

    /// <summary>Claims the next step of each event.</summary>
    private static void ClaimNext(PlayedGame game)
    {
        // Steps count from zero, so the number of claimed steps is the index of the next one:
        // after one claim it is 1. The asserts keep a test from passing because nothing was
        // claimed.
        var step = game.Document.GetBattlePassEvent(Pass)!.m_State.m_ClaimedStepsMain.Count;
        Assert.True(game.Rules.ClaimBattlePassStep(Pass, mainProgression: true, step).claimed);
        Assert.True(game.Rules.ClaimGenericStep(Tasks).claimed);
        Assert.True(game.Rules.ClaimProgressivePurchaseStep(Offer).claimed);
        Assert.True(game.Rules.ClaimRankingTeamsVsStep(Battle).claimed);
    }

    /// <summary>
    /// Starts a game that takes part in an event of each kind. They last an hour, and the clock of the device is five minutes behind.
    /// </summary>
    private async Task<PlayedGame> Begin()
    {
        var game = await PlayedGame.Begin(m_Server);
        await game.Upload();
        await m_Server.Change(game.Document.id, change => (change.Document.m_Level, change.Document.m_RealSoftCurrency) = (35, 1000));
        await game.Post<Team>("teams",
            new CreateTeamRequest { name = $"Shift {game.Document.id[..8]}", description = "", type = Global.TEAM_TYPE.OPEN });
        var start = m_Server.Clock.GetUtcNow();
        await m_Server.Change(game.Document.id, async change =>
        {
            foreach (var (id, template) in new[] { (Pass, "pass_rime"), (Tasks, "moths"), (Offer, "stairs"), (Battle, "boats") })
            {
                var definition = GameContent.Definitions.GetEventDefs().First(any => any.m_TemplateId == template);
                // The run's id contains the player's id, which keeps the runs of different plays
                // on the same server apart.
                var run = new EventCalendar.Run(
                    $"{id} of {game.Document.id}", template, Level: 0, start, start.AddHours(1), EntryEnd: null, Play: null);
                var record = change.Document.EnterEvent(id, definition, run.Start, run.End);
                if (record is RankingEvent) await Pools.TakePlace(change, run, new Contest(id, record));
            }
        });
        // Level, coins and events were changed on the server only. The game must take them over
        // before it can claim anything.
        game.Install(await game.GetServersDocument());
        game.Clock = new SlowClock(m_Server.Clock);
        return game;
    }

    /// <summary>Gives the player the points for the first steps of each event, as if they had won levels.</summary>
    private async Task Reach(PlayedGame game, int steps)
    {
        // No journal tells of these points, so both sides get them: the game to be able to claim,
        // the server to know which steps are open.
        await m_Server.Change(game.Document.id, change => Earn(change.Document));
        Earn(game.Document);

        void Earn(PlayerData player)
        {
            var (pass, tasks) = (player.GetBattlePassEvent(Pass)!, player.GetGenericEvent(Tasks)!);
            var (offer, battle) = (player.GetProgressivePurchaseEvent(Offer)!, player.GetRankingEvent(Battle)!);
            // Points are set, not added. A later call with more steps replaces the earlier value,
            // so steps counts from the start of the track.
            pass.m_State.m_CurrentPoints = Cost(pass.m_Def!.m_MainProgression!);
            tasks.m_State.m_CurrentPoints = Cost(tasks.m_Def!.m_MainProgression!);
            offer.m_State.m_CurrentPoints = steps;
            battle.m_State.m_Progression = Cost(battle.m_Def!.m_SecondaryRewards!);
        }

        // Each step has its own price, and the points needed are their sum. If the steps cost 10,
        // 20 and 30, three steps need 60.
        int Cost(List<Level.Pair<PurchaseDef, int>> track) => track.Take(steps).Sum(step => step.s);
    }

    /// <summary>The game learns that the events are over, and claims what is left. Returns what the player has then.</summary>
    private async Task<List<int>> End(PlayedGame game)
    {
        // The server is now 67 minutes past the start and the device 62, so both have passed the
        // end.
        m_Server.Clock.Advance(TimeSpan.FromMinutes(5));
        while (await game.Put<GetEventRewardsResponse>("events/claim") is var ended && ended.rewards!.Exists(reward => reward != null))
        {
            foreach (var (id, reward) in ended.ids!.Zip(ended.rewards!))
            {
                // ClaimReward gets only the id, so the reward must be in the event's state before
                // the call.
                game.Rules.FindEventOfReward(id)!.GetEventStateBase().m_Reward = reward;
                game.Rules.ClaimReward(id);
            }
            // Tells the server of these claims before it is asked again. The loop ends when no
            // reward is left in the reply.
            await game.Upload();
        }
        var balances = Balances.Of(await game.GetServersDocument());
        Assert.Equal(balances, Balances.Of(game.Document));
        return balances;
    }

    private sealed class SlowClock(TimeProvider server) : TimeProvider
    {
        /// <summary>
        /// Reads the server's clock at each call, so advancing that one moves the device along.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => server.GetUtcNow().AddMinutes(-5);
    }
}
