/*
 * Checks that a player's journal is enough to rebuild the player, and that a journal which could
 * not have happened is refused. Each test makes a game and usually a server from BusyGame on one
 * clock, plays on the game, sends the journal through JSON with AsSent, and replays it on the
 * server. The server has to be as the game was before play, or honest entries would fail.
 * StartLevel and EndLevel advance the clock and check the outcome, so a level that plays out
 * differently fails where it happens. Refusals are judged by the number of entries accepted before
 * them.
 */
using System.Text.Json;
using static Starveil.Rules.Global.CURRENCY_TYPE;
using static Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules.Tests;

public class JournalReplayTests
{
    /// <summary>
    /// The whole economy relies on this: replaying a player's journal gives exactly the player's document, including every coin, tick and random
    /// number.
    /// </summary>
    [Fact]
    public void TwoDaysOfPlayReplayedFromTheJournalGiveTheSameDocument()
    {
        var game = BusyGame.New();
        // Made before anything is played, so both start equal, and on the same clock, so both see
        // the same end dates.
        var server = BusyGame.New(game.Clock);
        PlayTwoDays(game);

        var kinds = game.Player.m_PendingEventsToValidate!.Select(entry => entry.m_Event).Distinct().Order();
        // Guards the test itself: PlayTwoDays has to produce each kind of entry except these two.
        // A new kind fails here until it is played there too.
        Assert.Equal(Enum.GetValues<Kind>().Except([Kind.DEPRECATED_CLAIM_EVENT_STEP, Kind.UNLOCK_WEALTH_REWARD]), kinds);

        var journal = AsSent(game);
        var result = JournalReplay.Run(server.Logic, journal, reached: 0);
        Assert.Equal((null, journal.Count), (result.Refusal, result.Accepted));

        // Only the game has a journal, because the server doesn't write one.
        game.Player.m_PendingEventsToValidate = server.Player.m_PendingEventsToValidate = null;
        string document = game.Logic.Serialize(game.Player);
        Assert.Equal(document, server.Logic.Serialize(server.Player));
        var readBack = JsonSerializer.Deserialize<PlayerData>(document, GameLogicManager.GetCachedSerializer());
        // The document must also survive being read and written again, otherwise a stored player
        // would drift from the replayed one.
        Assert.Equal(document, game.Logic.Serialize(readBack));
    }

    /// <summary>A gift, a level that is won, and one that is lost after a retry. Each time, one detail of the journal is forged.</summary>
    [Fact]
    public void ReplayStopsAtTheFirstForgedEntry()
    {
        var game = BusyGame.New();
        Assert.True(game.Logic.ProcessServerEventTracked("1"));
        StartLevel(game);
        EndLevel(game, won: true);
        StartLevel(game);
        LevelPlayer.PlayOn(game.Logic);
        Assert.True(game.Logic.PurchaseRetry());
        LevelPlayer.PlayOn(game.Logic);
        game.Logic.RejectAddMoves();
        EndLevel(game, won: false);

        var honest = AsSent(game);
        int move = honest.FindIndex(entry => entry.m_Event == Kind.GAMEPLAY_SWITCH);
        int retry = honest.FindIndex(entry => entry.m_Event == Kind.GAMEPLAY_ADD_MOVES);
        int won = honest.FindIndex(entry => entry.m_Event == Kind.GAMEPLAY_END_LEVEL);
        // The lost level ends the journal, and the entry just before it is the rejected offer of
        // more moves.
        int lost = honest.Count - 1;

        // The names are more than labels: those that begin with "the clock" must be refused with
        // ClockWasMoved set, and the others without it.
        Dictionary<string, Action<List<PlayerData.PendingEvents>>> forgeries = new()
        {
            ["a reward is bought"] = journal => journal.Insert(1, Entry(Kind.PURCHASE_PROCESS, "WinLevel_N", null)),
            ["extra moves are bought as something else"] = journal => journal.Insert(move, Entry(Kind.PURCHASE_PROCESS, "Retry1", "0")),
            ["the first retry is bought again"] = journal => journal.Insert(lost - 1, Entry(Kind.GAMEPLAY_ADD_MOVES, "0")),
            ["a later retry is bought first"] = journal => journal[retry].m_Params = ["1"],
            ["moves are bought while there are some"] = journal => journal.Insert(move, Entry(Kind.GAMEPLAY_ADD_MOVES, "0")),
            ["a gift that the server never sent"] = journal => journal[0].m_Params = ["2"],
            ["a gift that the server has sent once"] = journal => journal.Insert(1, Entry(Kind.PROCESS_SERVER_EVENT, "1")),
            ["a switch across the board"] = journal => journal[move].m_Params![2] = "7",
            ["a move before the one in front of it"] = journal => journal[move + 1].m_Params![^1] = "0",
            ["a move that nobody can have waited for"] = journal => journal[move].m_Params![^1] = "90000",
            ["a move without a level"] = journal => journal.RemoveAt(1),
            ["a level that is won at once"] = journal => journal.RemoveRange(move, won - move),
            ["more gold than the board had"] = journal => journal[won].m_GStats!.m_ActionsGold += 1000,
            ["a lost level that is won"] = journal => journal[lost].m_GStats!.m_IsWin = true,
            ["statistics without contents"] = journal => journal[won].m_GStats!.m_BrokenPieces = null!,
            ["a number with a sign"] = journal => journal.Insert(0, Entry(Kind.LUXE_INCREASE, "+1")),
            ["a number that is too large"] = journal => journal.Insert(0, Entry(Kind.LUXE_INCREASE, "2147483648")),
            ["a name by its number"] = journal => journal.Insert(0, Entry(Kind.CLAIM_ONE_TIME_REWARD, "3")),
            ["a missing parameter"] = journal => journal.Insert(0, Entry(Kind.MENUS_TUTORIAL, "1")),
            ["no parameters"] = journal => journal[move].m_Params = null,
            ["no jewel"] = journal => journal.Insert(0, Entry(Kind.JEWELS_UPGRADE, "null", "7")),
            ["a kind that nobody writes"] = journal => journal.Insert(0, Entry(Kind.UNLOCK_WEALTH_REWARD, "1")),
            ["the clock: no time at all"] = journal => journal[0].m_TimeStamp = long.MinValue,
            ["the clock: a day that has not come"] = journal => journal[lost].m_TimeStamp += TimeSpan.TicksPerDay,
            ["the clock: an hour back"] = journal => journal[lost].m_TimeStamp -= TimeSpan.TicksPerHour,
        };
        Assert.All(forgeries, forgery =>
        {
            // A forgery changes the list and its entries in place, so each one needs a journal and
            // a server of its own.
            var journal = AsSent(game);
            forgery.Value(journal);
            var server = BusyGame.New(game.Clock);
            var result = JournalReplay.Run(server.Logic, journal, reached: 0);

            Assert.True(result.Refusal != null, $"Accepted: {forgery.Key}");
            // Counts the entries in front of the first difference, compared as text so that nested
            // statistics count too. If something is inserted at 0 the count is 0, and if the start
            // at 1 is removed it is 1. Exactly that many must be accepted: fewer would punish
            // honest entries, more would let the forged one through.
            int firstChange = honest.Zip(journal).TakeWhile(pair => game.Logic.Serialize(pair.First) == game.Logic.Serialize(pair.Second)).Count();
            Assert.Equal((firstChange, forgery.Key.StartsWith("the clock")), (result.Accepted, result.ClockWasMoved));
        });

        PlayerData.PendingEvents Entry(Kind kind, params string?[] parameters) =>
            new() { m_Event = kind, m_Params = [.. parameters], m_TimeStamp = honest[0].m_TimeStamp };
    }

    /// <summary>The board goes on ticking while nobody is at the screen.</summary>
    [Fact]
    public void ALevelCanBeLeftOpenOverAWeekend()
    {
        var game = BusyGame.New();
        var server = BusyGame.New(game.Clock);
        StartLevel(game);
        game.Clock.Advance(TimeSpan.FromDays(3));
        // Three days at 60 ticks a second, which are 15,552,000 ticks. The moves that follow carry
        // ticks above that, and the replay must accept them because the clock has advanced as far.
        game.Logic.GetCurrentGame()!.TickTo(3 * 24 * 60 * 60 * 60);
        EndLevel(game, won: true);

        Assert.Null(JournalReplay.Run(server.Logic, AsSent(game), reached: 0).Refusal);
    }

    /// <summary>A pass, for example, which is offered when the moves run out. The pieces that fall depend on the tick at which it arrives.</summary>
    [Fact]
    public void ALevelCanBeContinuedWithMovesThatWerePaidWithMoney()
    {
        var game = BusyGame.New();
        var server = BusyGame.New(game.Clock);
        // Both players are changed in the same way and before the level starts, because the server
        // must know the same gift, level and difficulty as the game.
        foreach (var player in new[] { game.Player, server.Player })
        {
            player.m_PendingServerEventsToValidate["1"].m_PurchaseDef = new() { m_Id = "pass", m_Items = [TestGame.Currency(MOVES, 5)] };
            // The player has won a lot, so the extra moves make this level easier.
            (player.m_Level, player.m_GameDifficulty) = (player.m_Level + 1, 1.7f);
        }
        StartLevel(game);
        Assert.Equal(Simulator.BOARD_STATE.WAIT_MOVES, LevelPlayer.PlayOn(game.Logic));
        // The gift arrives while the board waits for moves, so it continues the level just as a
        // retry would, but without an entry that says so.
        Assert.True(game.Logic.ProcessServerEventTracked("1"));
        LevelPlayer.PlayOn(game.Logic);
        game.Logic.RejectAddMoves();
        EndLevel(game, won: false);

        Assert.Null(JournalReplay.Run(server.Logic, AsSent(game), reached: 0).Refusal);
    }

    [Fact]
    public void StartingALevelWithoutLivesIsRejected()
    {
        var game = BusyGame.New();
        var server = BusyGame.New(game.Clock);
        StartLevel(game);
        // Only the server loses its lives, after the game has already started the level. The first
        // entry is therefore refused and nothing is accepted.
        server.Player.AddTries(-Global.MAX_LIVES_DEFAULT);

        Assert.Equal(0, JournalReplay.Run(server.Logic, AsSent(game)).Accepted);
    }

    /// <summary>
    /// Each level alone could have taken that long, but all of them together had only nine minutes. Replaying them would keep the server busy for
    /// hours.
    /// </summary>
    [Fact]
    public void ReplayStopsWhenLevelsTogetherExceedTheElapsedTime()
    {
        var game = BusyGame.New();
        // Lives must not be the reason for a refusal, and neither must the price of the bombs, so
        // there is plenty of both.
        game.Player.AddLifesInfTime(minutes: 60);
        game.Player.m_RealSoftCurrency = 10_000;
        var now = game.Clock.GetUtcNow();
        var journal = Enumerable.Range(0, 3).SelectMany(_ => new[]
        {
            Entry(now.AddMinutes(-9), Kind.GAMEPLAY_START_LEVEL, "[]", "A"),
            Entry(now, Kind.PURCHASE_PROCESS, "Bombs", "30000"),
            Entry(now, Kind.GAMEPLAY_END_LEVEL),
        }).ToList();

        // One level of 8 minutes and 20 seconds fits into nine minutes, two don't. So the first
        // level's three entries and the second start are accepted, and the second purchase is
        // refused. The second start also lies nine minutes before the entry in front of it, which
        // is still tolerated.
        Assert.Equal(4, JournalReplay.Run(game.Logic, journal, reached: now.UtcTicks, available: TimeSpan.FromMinutes(9)).Accepted);

        static PlayerData.PendingEvents Entry(DateTimeOffset time, Kind kind, params string?[] parameters) =>
            new() { m_Event = kind, m_Params = [.. parameters], m_TimeStamp = time.UtcTicks };
    }

    /// <summary>
    /// Gives a deep copy through JSON. The server reads what would really be sent, and changes to
    /// the copy don't touch the game's own journal.
    /// </summary>
    private static List<PlayerData.PendingEvents> AsSent(TestGame game) =>
        JsonSerializer.Deserialize<List<PlayerData.PendingEvents>>(
            game.Logic.Serialize(game.Player.m_PendingEventsToValidate), GameLogicManager.GetCachedSerializer())!;

    /// <summary>
    /// An empty error means that the level has started. Lives and boosters are spent by the engine,
    /// so the caller needs enough of them.
    /// </summary>
    private static void StartLevel(TestGame game, Global.ABTestingIDs group = Global.ABTestingIDs.A, params Booster.BOOSTER_TYPE_GENERIC[] boosters)
    {
        Assert.Equal("", game.Logic.StartSimulation([.. boosters], group).error);
        // Playing a level takes time.
        game.Clock.Advance(TimeSpan.FromMinutes(2));
    }

    /// <summary>
    /// PlayOn stops early if the moves run out, so a level that is to be lost needs RejectAddMoves
    /// first. The end writes the journal entry, and only then is the result in the local state.
    /// </summary>
    private static void EndLevel(TestGame game, bool won)
    {
        Assert.Equal(Simulator.BOARD_STATE.GAME_FINISHED, LevelPlayer.PlayOn(game.Logic));
        game.Logic.TriggerEndOfLevel(onlyLocalSave: false);
        Assert.Equal(won, game.Logic.GetPlayerLocalState().m_WonLastGame);
    }

    /// <summary>
    /// Plays once through everything that writes a journal entry. The order matters: levels earn
    /// the currency and points that the claims at the end need, and a jewel has to be finished
    /// before it can be dressed or followed by the next one.
    /// </summary>
    private static void PlayTwoDays(TestGame game)
    {
        var (logic, player, clock) = (game.Logic, game.Player, game.Clock);
        var group = Global.ABTestingIDs.A;
        logic.StartSession("1.0", "id", "model", "en", "linux", null, group, out _);
        Assert.True(logic.CheckNewDailyQuests());
        Assert.True(logic.ClaimDailyReward(out _));

        // A win with boosters and a power-up.
        clock.Advance(TimeSpan.FromMinutes(1));
        Start(ROCKET, BOMB);
        Assert.True(LevelPlayer.Move(logic));
        // The power-up needs a board at rest, so the pieces set off by the move have to settle
        // first.
        LevelPlayer.TickUntil(logic.GetCurrentGame()!, logic.GetCurrentGame()!.IsBoardStable);
        Assert.True(logic.ApplyPowerUpInBoard(3, 3, PowerUp.POWERUP_TYPE.ROW));
        End(won: true);

        // A loss after a retry, and a level that the player leaves by closing the game.
        clock.Advance(TimeSpan.FromMinutes(3));
        Start();
        Assert.Equal(Simulator.BOARD_STATE.WAIT_MOVES, LevelPlayer.PlayOn(logic));
        Assert.True(logic.PurchaseRetry());
        Assert.Equal(Simulator.BOARD_STATE.WAIT_MOVES, LevelPlayer.PlayOn(logic));
        logic.RejectAddMoves();
        End(won: false);
        Assert.True(logic.ClaimStoredLives("gift"));
        Start();
        // No End follows. The first Start of the next day settles this level, which gives the
        // journal an end entry directly before a start.
        Assert.True(LevelPlayer.Move(logic));

        // The next day the level has become easier for their test group.
        clock.Advance(TimeSpan.FromHours(20));
        // Start reads this variable when it is called, so all levels from here on are played in
        // group B, where level 33 can be won.
        group = Global.ABTestingIDs.B;
        logic.StartSession("1.0", "id", "model", "en", "linux", 600, group, out var welcomeBack);
        Assert.NotNull(welcomeBack);
        Assert.True(logic.CheckNewDailyQuests());
        // The player is still at level 33, as neither the loss nor the level left open moved them
        // on. Four wins take them past 36.
        while (player.m_Level <= BusyGame.LAST_LEVEL)
        {
            clock.Advance(TimeSpan.FromMinutes(2));
            Start();
            End(won: true);
        }

        // What they do with all that.
        var jewel = player.m_CurrentJewel!;
        Assert.True(logic.JewelTryCompleteStep(jewel, 7, out _, out _, out _, out _, out _, out _));
        Assert.True(logic.JewelTryCompleteStep(jewel, 8, out _, out _, out _, out _, out _, out _));
        Assert.True(logic.JewelTryEquipCustomization(jewel, new() { [0] = 0 }, out _, out _, out _, out _, out _, out _));
        Assert.True(logic.JewelTryEquipRoomCustomization(jewel, 1, out _, out _));
        Assert.True(logic.ClaimSetProgressionNextStar(0, out _, out _));
        Assert.True(logic.ProgressionJewelMoveToNext());
        Assert.True(logic.ClaimBattlePassStep("pass", true, 0).claimed);
        Assert.True(logic.ClaimGenericStep("gems").claimed);
        Assert.True(logic.ClaimProgressivePurchaseStep("offer").claimed);
        // The battle gives twice: a step for the team's points here, and the event's own reward in
        // the next call.
        Assert.True(logic.ClaimRankingTeamsVsStep("battle").claimed);
        Assert.True(logic.ClaimReward("battle").claimed);
        Assert.True(logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3, out _));
        Assert.NotEmpty(logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY)!);
        // This is the gift that BusyGame left under "1". It can be processed once, so no earlier
        // part of the play may use it.
        Assert.True(logic.ProcessServerEventTracked("1"));
        Assert.True(logic.PurchaseInGameItem("Bombs", save: true, trackAsEvent: true));
        Assert.True(logic.SetAvatarVisuals(0, 0, 0));
        Assert.True(logic.SetLastLuxeIncreaseSeen(200));
        logic.SetGameIntroFlag(true);
        logic.SetMenusTutorialFlag(4, true);

        void Start(params Booster.BOOSTER_TYPE_GENERIC[] boosters) => StartLevel(game, group, boosters);

        void End(bool won) => EndLevel(game, won);
    }
}
