/*
 * Ends a level in each of the ways that a player can cause, and checks the balances and the
 * journal both directly afterwards and after the program has been reopened. LevelSession starts
 * the level and hands over the player beforehand, which gives the balances to compare with. Win
 * and Lose then bring about the ending and lead back to the menus, except when the window is
 * closed. Win also works out the new balances, since the coins depend on how the level was played.
 */
using Starveil.App;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Game.Tests.LevelPlay.LevelSession;
using static Starveil.Rules.PlayerData.PLAYER_EVENTS;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Game.Tests.LevelPlay;

/// <summary>However a level ends, the result is recorded once, and it is still the same after a restart of the program.</summary>
public sealed class LevelEndingsTests
{
    private const int Level = 6;

    [Theory]
    [InlineData("won", GAMEPLAY_START_LEVEL, GAMEPLAY_END_LEVEL)]
    [InlineData("nothing left to match", GAMEPLAY_START_LEVEL, GAMEPLAY_END_LEVEL)]
    [InlineData("no more moves to buy", GAMEPLAY_START_LEVEL, GAMEPLAY_END_LEVEL)]
    [InlineData("moves declined", GAMEPLAY_START_LEVEL, GAMEPLAY_REJECT_ADD_MOVES, GAMEPLAY_END_LEVEL)]
    [InlineData("left", GAMEPLAY_START_LEVEL, GAMEPLAY_END_LEVEL)]
    [InlineData("window closed", GAMEPLAY_START_LEVEL, GAMEPLAY_END_LEVEL)]
    public void TheResultOfALevelIsRecordedOnce(string ending, params Kind[] journal)
    {
        var before = default(Balances);
        using var session = new LevelSession(Level, player => before = Balances.Of(player));
        // The life is paid on entering the level, not on losing it.
        Assert.Equal(before with { Lives = before.Lives - 1 }, Balances.Of(Player));

        // This is the result of every loss: the life stays spent and the streak is -1.
        var expected = before with { Lives = before.Lives - 1, Streak = -1 };
        if (ending == "won") expected = Win(session, before);
        else Lose(session, ending);
        Assert.Equal((expected, false), (Balances.Of(Player), Player.m_Playing));
        // The journal is also searched for added moves and purchases, which no ending expects, so
        // an entry of that kind would fail the comparison.
        Assert.Equal(journal, Journal());

        // The backup of the file contains the win, too.
        if (ending == "won") File.Delete(JsonFileUtility.GetPlayerDataFilePath());
        // In the case of the closed window, Lose has already reopened the program, so the checks
        // above have seen the restored state.
        if (ending != "window closed") session.Reopen();
        Assert.Equal((expected, false), (Balances.Of(Player), Player.m_Playing));
        Assert.Equal(journal, Journal());
    }

    private static Balances Win(LevelSession session, Balances before)
    {
        session.PlayToTheEnd();
        var host = session.App.Host;
        host.RunUntil(() => host.Shows(LocalizedTexts.Continue), 60);
        host.Advance(3);
        // Read before Continue is tapped, while the result is still on the screen.
        var coins = (int)session.Shown<Counter>().Last().Value;
        host.Tap(LocalizedTexts.Continue);
        // The curtain closes and then opens again. Only when it is open is the home screen
        // visible, and at that moment its counters must still show the old amounts.
        host.RunUntil(() => GameMenus.m_Curtain.IsClosed);
        host.RunUntil(() => !GameMenus.m_Curtain.IsClosed);
        host.RunFrames();
        // The counters go up when the player can see it.
        var home = MenusScreenManager.Instance!.m_HomeScreenController;
        Assert.Equal((before.Coins, before.Diamonds), (home.m_GoldTracker.GetAmount(), home.m_DiamondTracker.GetAmount()));
        session.App.WaitFor(() => GameMenus.IsInMenus);
        // Lives isn't mentioned, so it keeps its value from before the level: a win gives back the
        // life that was paid at the start.
        return before with
        {
            Coins = before.Coins + coins,
            Diamonds = before.Diamonds + 1,
            Lustre = before.Lustre + 12,
            Level = Level + 1,
            Streak = 1,
        };
    }

    private static void Lose(LevelSession session, string ending)
    {
        var host = session.App.Host;
        switch (ending)
        {
            case "nothing left to match":
                Running.CallGameEnded(win: false);
                break;
            case "no more moves to buy":
                // With ten retries used, no further moves are offered, so the last move leads
                // straight to the end and there is no window to decline.
                Running.m_Retries = 10;
                LeaveMoves(1);
                Move();
                break;
            case "moves declined":
                LeaveMoves(1);
                Move();
                host.RunUntil(() => host.Shows("PlayOn"));
                host.Advance(1);
                host.Tap("Close");
                break;
            case "left":
                session.Shown<MatchSettingsController>().Single().ToggleSettings();
                host.Advance(1);
                host.Tap(LevelTexts.LeaveLevel);
                host.Advance(1);
                host.Tap("Quit");
                break;
            default:
                // Reopening in the middle of the level stands for closing the window. The program
                // is then back already, so the way over the Home button below is skipped.
                session.Reopen();
                return;
        }
        host.RunUntil(() => host.Shows("Home"));
        host.Advance(1);
        host.Tap("Home");
        session.App.WaitFor(() => GameMenus.IsInMenus);
    }

    /// <summary>Returns the journal's entries about levels, without the moves.</summary>
    private static IEnumerable<Kind> Journal() =>
        from entry in Player.m_PendingEventsToValidate
        where entry.m_Event is GAMEPLAY_START_LEVEL or GAMEPLAY_END_LEVEL or GAMEPLAY_REJECT_ADD_MOVES or GAMEPLAY_ADD_MOVES or PURCHASE_PROCESS
        select entry.m_Event;

    /// <summary>
    /// As a record struct it compares all six values at once, so an unexpected change to any of
    /// them fails the test, and its text shows which.
    /// </summary>
    private readonly record struct Balances(int Coins, int Diamonds, int Lustre, int Lives, int Level, int Streak)
    {
        public static Balances Of(PlayerData player) => new(player.GetCurrentSoftCurrency(), player.GetCurrentHardCurrency(),
            player.GetCurrentCustomizationCurrency(), player.GetCurrentTries(), player.m_Level, player.m_Streak);
    }
}
