/*
 * Plays levels without a window and checks what they leave behind: coins, streak and level, the
 * saved journal, counters and goals on the screen, and the board that a replay rebuilds. Each test
 * creates its own LevelSession, often at a chosen level with a prepared player, and drives it with
 * Move, LeaveMoves and the session's waits. Those static helpers reach the game through
 * singletons, so they need a session that is in a level. Where states are compared, the player is
 * copied through JSON first, because the live object goes on changing.
 */
using System.Numerics;
using Starveil.LevelPlay;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Game.Tests.LevelPlay.LevelSession;
using static Starveil.Simulation.PowerUp;

namespace Starveil.Game.Tests.LevelPlay;

public sealed class LevelRunTests
{
    [Fact]
    public void AWonLevelPaysTheShownCoinsAndLeadsToTheNextLevel()
    {
        // The first levels pay nothing.
        using var session = new LevelSession(level: 6);
        var (before, host) = (Player.m_RealSoftCurrency, session.App.Host);
        session.PlayToTheEnd();

        host.RunUntil(() => session.Shown<Button>().Any(button => button.Text == LocalizedTexts.Continue), 60);
        host.Advance(3);
        // Read before Continue, which closes the picture of the won level that holds the counter.
        var shown = session.Shown<Counter>().Last().Value;
        session.Continue();

        Assert.True(shown > 0);
        Assert.Equal(before + shown, Player.m_RealSoftCurrency);
        // Continue has already started the next level, which is why the player counts as playing
        // and the current level is 7.
        Assert.Equal((7, 1, true, 7), (Player.m_Level, Player.m_Streak, Player.m_Playing, Levels.m_CurrentLevel!.LvlIdx));
    }

    /// <summary>The journal doesn't contain the time that celebrations, pauses and lessons take.</summary>
    [Fact]
    public void ReplayingTheJournalOfLevelsGivesTheSameResult()
    {
        // Staying at home lets the snapshot below be taken before any level has begun.
        using var session = new LevelSession(level: 6, staysHome: true);
        // The journal must start exactly at the snapshot. Events left from before would be applied
        // to the copy a second time.
        Player.m_PendingEventsToValidate!.Clear();
        // The round trip through JSON makes an independent copy, on which the journal is replayed
        // later.
        var before = MessageJson.FromJson<PlayerData>(MessageJson.ToJson(Player));
        for (var level = 0; level < 3; level++)
        {
            session.GoOn();
            session.PlayToTheEnd();
            // Waits 0, 1 and 2 after the three wins, so that the celebration is cut off at
            // different points.
            session.App.Host.Advance(level);
            GameMenus.GoToMenus();
            session.App.WaitFor(() => GameMenus.IsInMenus);
        }
        // A fourth level is left after one move, so the journal also covers a level that wasn't
        // won.
        session.GoOn();
        Move();
        GameMenus.GoToMenus();

        var (server, journal) = (new GameLogicManager(GameUtils.GameLogic), Player.m_PendingEventsToValidate);
        server.SetPlayerData(before, "", OnSave: null, saveLocal: false);
        var result = JournalReplay.Run(server, journal, reached: 0);
        // No refusal, and as many events accepted as the journal holds: the replay didn't stop
        // halfway.
        Assert.Equal((null, journal.Count), (result.Refusal, result.Accepted));

        // The journal and the time of saving differ between the two by nature. They are made equal
        // so that the JSON comparison covers the rest of the player's data.
        Player.m_PendingEventsToValidate = before.m_PendingEventsToValidate = null;
        before.m_SaveTimeTicks = Player.m_SaveTimeTicks;
        Assert.Equal(MessageJson.ToJson(Player), MessageJson.ToJson(before));
    }

    /// <summary>If the program is killed during the celebration, the server has to accept what was saved.</summary>
    [Fact]
    public void AWinIsFullySavedBeforeItsCelebrationEnds()
    {
        using var session = new LevelSession(level: 6, staysHome: true);
        Player.m_PendingEventsToValidate!.Clear();
        var before = MessageJson.FromJson<PlayerData>(MessageJson.ToJson(Player));
        session.GoOn();
        session.PlayToTheEnd();
        // Far enough for the win to be recorded, while the celebration still runs.
        session.App.Host.Advance(1);
        // Makes sure that there is extra gold from boosters at all; without it, the comparison of
        // coins below would prove less.
        Assert.True(Running.GetBoostersExtraGold() > 0);
        // Reads the stored document and not the player in memory, as a program started again
        // would.
        var saved = MessageJson.FromJson<PlayerData>(GameUtils.GameLogic.LoadLocal(GameUtils.GameLogic.m_PlayerDataPath!)!);
        var server = new GameLogicManager(GameUtils.GameLogic);
        server.SetPlayerData(before, "", OnSave: null, saveLocal: false);
        Assert.Null(JournalReplay.Run(server, saved.m_PendingEventsToValidate!, reached: 0).Refusal);

        GameMenus.GoToMenus();

        // Going home ends the celebration. If it still paid anything at that point, the live
        // player would have more than the saved one.
        Assert.Equal((Player.m_Level, Player.m_RealSoftCurrency), (saved.m_Level, saved.m_RealSoftCurrency));
    }

    /// <summary>
    /// All four endings must leave level 1 unchanged and the streak at -1, which is one loss and
    /// not two. Except after "closed", a new try is running at the end.
    /// </summary>
    [Theory, InlineData("out of moves"), InlineData("lost while the settings open"), InlineData("left"), InlineData("closed")]
    public void ALevelThatIsNotWonCountsAsOneLossAndStartsAgain(string end)
    {
        using var session = new LevelSession();
        Move();
        session.WaitForPlayer();
        switch (end)
        {
            case "out of moves":
                LeaveMoves(1);
                Move();
                // The player doesn't buy more moves.
                var popups = session.App.Managers.m_PopupManager;
                session.App.Host.RunUntil(popups.HasAnyPopup);
                // Closing the offer from outside declines it, and the level is then lost.
                popups.PopAllPopups();
                session.Answer("Play");
                break;
            case "lost while the settings open":
                session.Shown<MatchSettingsController>().Single().ToggleSettings();
                Running.CallGameEnded(win: false);
                session.Answer("Play");
                break;
            case "left":
                GameMenus.GoToMenus();
                session.GoOn();
                break;
            default:
                // After reopening there are only the managers and the player's document, no level.
                // The checks below the switch need a running board, so this case has its own and
                // returns.
                session.Reopen();
                Assert.Equal((1, -1, false), (Player.m_Level, Player.m_Streak, Player.m_Playing));
                return;
        }
        session.WaitForPlayer();

        Assert.Equal((1, -1, true), (Player.m_Level, Player.m_Streak, Player.m_Playing));
        // No moves made and a counter at the full number show that this is a fresh board and not
        // the old one continued.
        Assert.Equal(0, Running.m_Board.m_MovesMade);
        Assert.Equal(Running.GetMovesAllowed(), session.Shown<MovesCounter>().Single().Moves);
    }

    [Fact]
    public void GemsThatACurtainTakesCountForTheirGoal()
    {
        using var session = new LevelSession(level: 20);
        // With 100 more moves the loop ends by reaching the goal and not by running out of moves.
        Running.AddMovesAllowed(100);
        // The goal is found by its amount of 40. Single fails if the level has no such goal or
        // more than one.
        var rubies = session.Shown<CollectionGoalPanel>().Single(panel => panel.m_LogicGoal!.m_NeededAmount == 40);
        while (rubies.WantsPieces)
        {
            session.App.Host.RunFrames();
            if (!CanMove()) continue;
            // Gives gems that are still on their way time to arrive, as the label may lag behind
            // the board until then.
            session.App.Host.Advance(1);
            // The label stops at 0 when a move takes more than is needed: an AmountLeft of -1 is
            // compared as 0.
            Assert.Equal($"{Math.Max(rubies.m_LogicGoal!.AmountLeft(), 0)}", rubies.GetComponentInChildren<Label>()!.Text);
            Move();
        }
    }

    [Theory, InlineData("shuffle"), InlineData("fade")]
    public void ClosingTheWindowDuringAnAnimationCausesNoErrors(string what)
    {
        // The session isn't declared with using, because disposing of it in the middle of the
        // animation is the step under test.
        var (session, faults) = (new LevelSession(level: 21), new List<string>());
        session.App.Host.World.Faults.Reported += (message, _) => faults.Add(message);
        if (what == "fade")
        {
            GameMenus.StartRoutine(GameMenus.PerformFade(onBlackScreen: null, duringFade: null, duration: 1, waitTime: 0));
        }
        else
        {
            Player.AddPowerUp((int)POWERUP_TYPE.SHUFFLER, 1);
            var shuffler = Array.Find(Gameplay.m_UIManager.m_PowerUpControllers, button => button.m_PowerUpType == POWERUP_TYPE.SHUFFLER)!;
            Gameplay.m_PowerUpsManager.SetActivePowerUp(shuffler);
            Gameplay.m_PowerUpsManager.ConfirmShuffle();
            // Held input shows that the shuffle has begun, so the session really closes during it.
            Assert.True(Gameplay.m_GameManager.m_SimulatorInputManager.m_InputBlock.IsHeld);
        }
        // Shorter than the fade, which takes 1, so the window closes while the fade is still
        // running.
        session.App.Host.Advance(0.3);
        session.Dispose();
        Assert.Empty(faults);
    }

    [Fact]
    public void WinningTheLastLevelShowsWhatComesNextAtHome()
    {
        using var session = new LevelSession(level: 100);
        // The win isn't played. The level and the flag of the last game are set as they would
        // stand after winning level 100.
        GameMenus.GoToMenus();
        (Player.m_Level, GameUtils.PlayerLocalState.m_WonLastGame) = (101, true);
        session.App.WaitFor(() => session.App.Host.Shows(LevelTexts.EveryLevelWon));
        session.App.Host.Advance(2);
        Pictures.Save(session.App.Host, "every-level-won");
    }

    /// <summary>With everything that a player can do in a level: boosters, tools that take their time, and moves that they buy.</summary>
    [Fact]
    public void AReplayEndsWithTheSameBoardAndChangesNothingForThePlayer()
    {
        // The streak and the offset are set to unusual values here and changed before the replay,
        // which therefore has to take them from its record and not from the player.
        using var session = new LevelSession(level: 39, player => (player.m_Streak, player.m_HardLevelsOffset) = (2, 0.3), staysHome: true);
        GameUtils.PlayerLocalState.m_PreBoostersSelected = [Booster.BOOSTER_TYPE_GENERIC.BOMB];
        Player.m_RealSoftCurrency = 10_000;
        session.GoOn();
        foreach (var tool in new[] { POWERUP_TYPE.SINGLE, POWERUP_TYPE.ROW, POWERUP_TYPE.SHUFFLER })
        {
            Move();
            session.WaitForPlayer();
            // A piece of a possible move is certain to be on the board, so the tool has something
            // to hit.
            var gem = Levels.m_SimulatorManager.m_PossibleMoves![0].m_Piece1.m_TilePosition;
            session.App.Managers.StartRoutine(Gameplay.m_PowerUpsManager.PowerUpSequence(tool, gem.x, gem.y));
            session.App.Host.Advance(4);
            session.WaitForPlayer();
        }
        // Ends when the moves run out, since the bad moves are meant to keep the goals from being
        // reached. That brings up the offer to buy more.
        while (Running.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            // Plays badly on purpose, by making the worst possible move.
            if (CanMove()) Levels.m_SimulatorManager.ApplyBotAction(new GameAI.GameAction(Levels.m_SimulatorManager.m_PossibleMoves![^1], 0));
            session.App.Host.RunFrames();
        }
        var popups = session.App.Managers.m_PopupManager;
        session.App.Host.RunUntil(popups.HasAnyPopup);
        session.App.Host.Advance(2);
        session.App.Host.Tap("Play on");
        session.WaitForPlayer();
        Move();
        session.WaitForPlayer();
        // The record passes through JSON, so whatever isn't written out is missing in the replay.
        // The pieces are noted now, because leaving the level gives up this board.
        var (record, pieces) = (MessageJson.FromJson<Board.ReplayData>(MessageJson.ToJson(Running.GetReplayData())), Pieces());
        GameMenus.GoToMenus();
        session.App.WaitFor(() => GameMenus.IsInMenus);

        // Tutorials are on during both replays and are skipped again before the ordinary level at
        // the end.
        GameUtils.AreTutorialsSkipped = false;
        (Player.m_Level, Player.m_HardLevelsOffset) = (30, -0.2);
        // Taken after the level and offset were changed and before the first replay, so any later
        // difference comes from the replays.
        var own = MessageJson.ToJson(Player);
        GameMenus.StartRoutine(GameMenus.ReplayLevel(record));
        session.App.WaitFor(() => GameMenus.IsInGameplay);
        // The replay makes its moves by itself; it is complete once it has recorded as many as the
        // original.
        session.App.Host.RunUntil(() => Running.GetReplayData().m_Moves.Count == record.m_Moves.Count, 300);
        session.WaitForPlayer();
        Assert.Equal(pieces, Pieces());

        // A replay that the player leaves early must not continue in the next level.
        GameMenus.StartRoutine(GameMenus.ReplayLevel(record));
        session.App.WaitFor(() => GameMenus.IsInGameplay);
        GameMenus.GoToMenus();
        session.App.WaitFor(() => GameMenus.IsInMenus);
        Assert.Equal(own, MessageJson.ToJson(Player));
        GameUtils.AreTutorialsSkipped = true;
        session.GoOn();
        // Level 30 with no moves made: neither the level of the replay, 39, nor its remaining
        // moves carried over.
        Assert.Equal((30, 0), (Levels.m_CurrentLevel!.LvlIdx, Running.GetMovesMade()));

        // Lists the ids cell by cell, with -1 for an empty cell, so two boards are equal only if
        // the same pieces stand in the same places.
        static int[] Pieces() => [.. Running.m_Board.m_Board.Cast<Piece?>().Select(piece => piece?.m_ExternalID ?? -1)];
    }

    /// <summary>Chains disappear from the screen before the board counts them, while gems reach their goal later.</summary>
    [Fact]
    public void EveryGoalThatIsReachedIsTicked()
    {
        using var session = new LevelSession(level: 31);
        Running.AddMovesAllowed(100);
        // Runs beside the play below and looks at the labels again and again, since a zero might
        // stand there only briefly.
        GameMenus.StartRoutine(ExpectNoZero());
        session.PlayToTheEnd();
        session.App.Host.Advance(1);
        Assert.Equal(2, session.Shown<CollectionGoalPanel>().Count());
        // The tick stands where the number was.
        Assert.DoesNotContain(session.Shown<Label>(), label => label.Parent is CollectionGoalPanel);

        // Has no end of its own. Yielding null hands control back until the next frame, so the
        // check lasts as long as the routine is run.
        IEnumerator ExpectNoZero()
        {
            while (true)
            {
                Assert.DoesNotContain(session.Shown<Label>(), label => label is { Text: "0", Parent: CollectionGoalPanel });
                yield return null;
            }
        }
    }

    [Fact]
    public void TheMovesCounterIsRedForTheLastFiveMoves()
    {
        using var session = new LevelSession();
        var counter = session.Shown<MovesCounter>().Single();
        // Six left and one made gives 5, the highest number at which the counter is red.
        LeaveMoves(6);
        Move();
        session.App.Host.RunUntil(() => counter.Moves == 5);
        Assert.True(counter.IsRed);
        Assert.True(Gameplay.m_UIManager.IsMessageShowing());

        session.WaitForPlayer();
        GameMenus.GoToMenus();
        session.GoOn();
        // A new try has all its moves again, so both the colour and the message must be gone.
        Assert.False(counter.IsRed || Gameplay.m_UIManager.IsMessageShowing());
    }

    [Fact]
    public void APowerUpIsSpentOnlyOnAValidCell()
    {
        using var session = new LevelSession(level: 20, player => player.AddPowerUp((int)POWERUP_TYPE.SINGLE, 1));
        var (powerUps, input) = (Gameplay.m_PowerUpsManager, Levels.m_SimulatorInputManager);
        var hammer = powerUps.GetPowerUpControllers().Single(button => button.m_PowerUpType == POWERUP_TYPE.SINGLE);
        int Amount() => Player.GetPowerUpAmount(POWERUP_TYPE.SINGLE);
        var (amount, moves) = (Amount(), Running.GetMovesLeft());

        // Choosing a power-up only blocks the swapping of gems. Cancelling gives that back, and
        // the amount stays the same throughout.
        hammer.OnClick!();
        Assert.True(powerUps.IsPowerUpActive && !input.IsPlayerInputSwitchEnabled());
        powerUps.UnsetActivePowerUp();
        Assert.True(!powerUps.IsPowerUpActive && input.IsPlayerInputSwitchEnabled());
        Assert.Equal(amount, Amount());

        hammer.OnClick!();
        // A cell outside the board is refused, and the power-up stays chosen for another attempt.
        Assert.False(powerUps.Click(-1, 99));
        Assert.True(powerUps.IsPowerUpActive);
        Assert.True(powerUps.Click(1, 1));
        Assert.True(input.m_InputBlock.IsHeld);
        session.WaitForPlayer();
        // The valid cell costs one power-up but no move.
        Assert.Equal((amount - 1, moves), (Amount(), Running.GetMovesLeft()));
    }

    /// <summary>In levels with blockers that are put together from cells.</summary>
    [Theory, InlineData(76), InlineData(83)]
    public void ChoosingOrCancellingAPowerUpMovesNoPieces(int level)
    {
        using var session = new LevelSession(level, player => player.AddPowerUp((int)POWERUP_TYPE.SINGLE, 1));
        session.App.Host.Advance(1);
        var before = Places();
        Gameplay.m_PowerUpsManager.GetPowerUpControllers()[0].OnClick!();
        Assert.True(Gameplay.m_PowerUpsManager.IsPowerUpActive);
        Assert.Equal(before, Places());
        Gameplay.m_PowerUpsManager.UnsetActivePowerUp();
        Assert.Equal(before, Places());

        // Sorting by key puts the pieces in the same order both times, so the arrays compare piece
        // by piece.
        static Vector3[] Places() => [.. Levels.m_SimulatorManager.m_GamePieces.Concat(Levels.m_SimulatorManager.m_ExtraGamePieces)
            .OrderBy(entry => entry.Key).Select(entry => entry.Value.GetTransform().WorldPosition)];
    }

    [Fact]
    public void WithoutABoosterNothingCanBeGilded()
    {
        using var session = new LevelSession(level: 20, player => player.AddPowerUp((int)POWERUP_TYPE.GOLDIFIER, 1));
        // The player owns one, so the refusal comes from the board, which has no booster on it
        // yet.
        Gameplay.m_PowerUpsManager.GetPowerUpControllers().Single(button => button.m_PowerUpType == POWERUP_TYPE.GOLDIFIER).OnClick!();
        Assert.False(Gameplay.m_PowerUpsManager.IsPowerUpActive);
    }

    /// <summary>
    /// Without endless lives, giving up costs a life; with 30 minutes of them it is free.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(30, false)]
    public void GivingUpShowsWhetherALifeIsLost(int minutesOfEndlessLives, bool costsOne)
    {
        using var session = new LevelSession(level: 20, player => player.AddLifesInfTime(minutesOfEndlessLives));
        var (host, popups) = (session.App.Host, session.App.Managers.m_PopupManager);
        foreach (var popup in new[] { PopupManager.PopupType.QUIT_LEVEL, PopupManager.PopupType.OUT_OF_MOVES })
        {
            // Waits for the popup to be loaded, which must be done before it is pushed.
            session.App.Run(popups.LoadOnDemandPopup(popup));
            popups.PushPopup(popup);
            host.Advance(1);
            Pictures.Save(host, $"{popup}-{(costsOne ? "costs" : "free")}");
            Assert.Equal(!costsOne, host.Shows(LevelTexts.LosingNoLife));
            // The two popups word the loss differently, so either text counts. In the free case
            // neither may appear.
            Assert.Equal(costsOne, host.Shows(LevelTexts.LosingLife) || host.Shows(LevelTexts.LeavingCosts));
            popups.PopAllPopups();
            host.Advance(1);
        }
    }
}
