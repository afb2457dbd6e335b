/*
 * Checks how the rules engine applies changes that a server offers, and how it merges the server's
 * copy of a player into the local one. Tests build a change with the Change helper, hand it to
 * GameLogicManager directly or through the player's pending dictionary, and then compare the
 * player, the journal and the pending entries. The change's id ties these together: an id that is
 * already journaled is not applied again, and a change that can't be applied yet waits under its
 * id. New players start with 600 soft coins and five lives, which the expected sums build on.
 */
using Kind = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Rules.Tests;

public class ServerEventTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    [Fact]
    public void ServerEventsAreAppliedOnceAndStayPendingUntilThen()
    {
        // The two coin changes can be applied at once, while change 2 needs an event named "tasks"
        // that the player doesn't have yet.
        Player.m_PendingServerEventsToValidate.Add("1", Change(1, Kind.SERVER_ITEM, 10));
        Player.m_PendingServerEventsToValidate.Add("2", Change(2, Kind.INCREASE_EVENT_POINTS, 0, "tasks"));
        Player.m_PendingServerEventsToValidate.Add("3", Change(3, Kind.SERVER_REWARD, 5));

        // The result lists the ids that still wait. The second call must give the same list and
        // pay nothing more: 600 + 10 + 5 stays 615.
        Assert.Equal(["2"], Logic.ProcessServerEvents());
        Assert.Equal(["2"], Logic.ProcessServerEvents());
        Assert.Equal(["PROCESS_SERVER_EVENT 1", "PROCESS_SERVER_EVENT 3"], m_Game.Journal);
        Assert.Equal(615, Player.m_RealSoftCurrency);

        // The event ends exactly at the clock's time, which still counts as running, so change 2
        // finds its target and adds the 6 points from m_IntData.
        Player.m_SubscribedGenericEvents["tasks"] = new() { m_State = { m_EndDate = TestGame.Noon } };
        Assert.True(Logic.ProcessServerEventTracked("2"));
        Assert.False(Logic.ProcessServerEventTracked("2"));
        // Null means that nothing was pending at all. An entry that was pending but is settled
        // gives an empty list instead, as in the next test.
        Assert.Null(Logic.ProcessServerEvents());
        Assert.Equal((6, 1), (Player.m_SubscribedGenericEvents["tasks"].m_State.m_CurrentPoints, m_Game.Saves));
    }

    /// <summary>The server offers a change until it has received the journal, and responses can overtake one another.</summary>
    [Fact]
    public void AServerEventReceivedTwiceIsAppliedOnce()
    {
        var gift = Change(1, Kind.SERVER_REWARD, 10);
        Assert.True(Logic.ProcessServerEventTracked(gift));

        Player.m_PendingServerEventsToValidate.Add("1", gift);
        // The entry is dropped because its id is in the journal, not because it was applied again:
        // the coins stay at 610 and the journal keeps its single entry.
        Assert.Empty(Logic.ProcessServerEvents()!);
        Assert.False(Logic.ProcessServerEventTracked(gift));

        // The game is started anew with the journal still there.
        var next = new TestGame(m_Game.Clock);
        // Only the journal is carried over, not the coins. The new player staying at 600 shows
        // that the journal alone decides whether a change is a repeat.
        next.Player.m_PendingEventsToValidate!.AddRange(Player.m_PendingEventsToValidate!);
        Assert.False(next.Logic.ProcessServerEventTracked(gift));

        Assert.Equal((610, 600, 0), (Player.m_RealSoftCurrency, next.Player.m_RealSoftCurrency, Player.m_PendingServerEventsToValidate.Count));
        Assert.Single(m_Game.Journal);
    }

    [Fact]
    public void PointsForAnEndedEventStayPending()
    {
        // One tick past the end is enough to refuse points; an end exactly at the clock's time
        // would still accept them.
        Player.m_SubscribedBattlepass["pass"] = new() { m_State = { m_EndDate = TestGame.Noon.AddTicks(-1) } };
        var change = Change(7, Kind.INCREASE_EVENT_POINTS, 0, "pass");

        Assert.False(Logic.ProcessServerEventTracked(change));
        // This is a new object with the same id. The entry stored first must stay, which the
        // Assert.Same below checks by reference.
        Assert.False(Logic.ProcessServerEventTracked(Change(7, Kind.INCREASE_EVENT_POINTS, 0, "pass")));

        Assert.Same(change, Assert.Single(Player.m_PendingServerEventsToValidate).Value);
        Assert.Equal((0, 0), (Player.m_SubscribedBattlepass["pass"].m_State.m_CurrentPoints, m_Game.Journal.Count));
    }

    [Fact]
    public void ABoughtSeasonPassGivesEightLivesWhileItRuns()
    {
        // Two of five lives are left, so reaching eight shows that the purchase fills the lives up
        // as well as raising the maximum.
        Player.AddTries(-3);
        Player.m_SubscribedBattlepass["pass"] = new()
        {
            m_Def = new() { m_PremiumPurchaseId = "premium" },
            m_State = { m_EndDate = TestGame.Noon.AddDays(1) },
        };

        Assert.True(Logic.ProcessServerEventTracked(Change(1, Kind.EVENT_PURCHASE, 40, "pass", "premium")));
        // The id is new, so the journal can't be what stops this one. The pass itself refuses a
        // second purchase, and the 40 coins are paid once: 640.
        Assert.False(Logic.ProcessServerEvent(Change(2, Kind.EVENT_PURCHASE, 40, "pass", "premium")));

        Assert.Equal((8, 8, 640), (Player.GetCurrentTries(), Player.m_MaxLives, Player.m_RealSoftCurrency));
        // With full lives no refill timers may remain.
        Assert.Empty(Player.m_TimesTillNextTry);
        // The pass ended after one day, so the count falls back from eight to the normal maximum
        // of five.
        m_Game.Clock.Advance(TimeSpan.FromDays(2));
        Assert.Equal(5, Player.GetCurrentTries());
    }

    [Fact]
    public void MoneyPaidJustBeforeAnEventsEndIsNotLost()
    {
        Player.m_SubscribedProgressivePurchase["offer"] = new()
        {
            m_Def = new() { m_MainProgression = [new(new() { m_Id = "P1" }, 1)] },
            m_State = { m_EndDate = TestGame.Noon.AddMinutes(-1) },
        };

        // Unlike points, a purchase is accepted after the end date. The only slot asks for "P1",
        // so the purchase opens it and the claim then succeeds.
        Assert.True(Logic.ProcessServerEvent(Change(1, Kind.EVENT_PURCHASE, 0, "offer", "P1")));
        Assert.True(Logic.ClaimProgressivePurchaseStep("offer").claimed);
    }

    /// <summary>The player has used a life, and begun a jewel, that the server has not heard of.</summary>
    [Fact]
    public void ChangesMadeOnTheServerAreMergedIntoTheLocalGame()
    {
        // The second game shares the clock, so both sides judge end dates by the same time.
        var server = new TestGame(m_Game.Clock).Player;
        foreach (var player in new[] { Player, server })
        {
            player.m_StoredTries["used"] = "anna";
            player.m_Jewels.Add(new() { defId = 50, instanceId = "1", collectibleData = new() { id = "sold" } });
            player.m_SubscribedRankingEvents["race"] = new()
            {
                m_State = { m_PoolType = EventDefBase.POOL_TYPE.TEAMS, m_PoolId = "pool", m_EndDate = TestGame.Noon.AddDays(1) },
            };
        }
        // On another server.
        Player.m_SubscribedGenericEvents["elsewhere"] = new();
        // The server's copy lacks this pending change and the event above it, so both must be gone
        // after the merge.
        Player.m_PendingServerEventsToValidate["7"] = new();
        Logic.SetTeam("old", "Old team");
        Player.m_Level = 9;
        Player.AddTries(-2);
        Assert.True(Logic.ClaimStoredLives("used"));
        Player.m_Jewels.Add(new() { defId = 1, instanceId = "0" });

        (server.friendCode, server.m_Username, server.m_CurrentTeamId, server.m_CurrentTeamName) = ("CODE", "Ada", "new", "New team");
        server.country = "AT";
        (server.lastTeamLivesRequestTime, server.m_DailySocialPoints) = (TestGame.Noon, [new() { m_OwnerId = "anna" }]);
        server.m_StoredTries["given"] = "anna";
        server.m_Jewels[0].collectibleData = new() { id = "certified" };
        server.m_Jewels[1].collectibleData!.id = "bought";
        // The asset id is taken after the collectible data was replaced, so the favourite refers
        // to the certified jewel and can be resolved only once the merge has brought that data
        // over.
        server.m_FavouriteJewels = [server.m_Jewels[0].GetAssetId()];
        // Merging twice must give the same result as merging once; a second pass may not duplicate
        // jewels or gifts.
        for (var login = 0; login < 2; login++) Logic.CatchUp(server);

        Assert.Equal(("CODE", "Ada", "AT", "New team", 9),
            (Player.friendCode, Player.m_Username, Player.country, Player.m_CurrentTeamName, Player.m_Level));
        Assert.Equal((TestGame.Noon, 1), (Player.lastTeamLivesRequestTime, Player.m_DailySocialPoints.Count));
        // The server still lists "used", but the local claim of it wins, so only "given" is left.
        // The one help received comes from that claim.
        Assert.Equal(("given", 1), (Assert.Single(Player.m_StoredTries).Key, Player.m_Stats.m_HelpsReceived));
        // The begun jewel "0" survives although the server lacks it, while "sold" has given way to
        // "bought".
        Assert.Equal(["certified", "0", "bought"], Player.m_Jewels.Select(jewel => jewel.GetAssetId().id));
        Assert.NotNull(Player.GetJewelData(Assert.Single(Player.m_FavouriteJewels)));
        // Neither side was set up as claimed. The race has a team pool, and the player's team has
        // changed.
        Assert.True(Player.m_SubscribedRankingEvents["race"].m_State.m_Claimed);
        Assert.Equal((0, 0), (Player.m_SubscribedGenericEvents.Count, Player.m_PendingServerEventsToValidate.Count));
    }

    [Fact]
    public void PiecesThatRunningEventsCountAreListed()
    {
        // A track without steps leaves nothing to reach, so the event using it is not listed even
        // while it runs.
        var (open, done) = (Track.Of(5), Track.Of());
        Player.m_SubscribedBattlepass["pass"] = new() { m_Def = new() { m_ConditionType = Break, m_PieceId = 11, m_MainProgression = open } };
        Player.m_SubscribedEndlessLoop["loop"] = new() { m_Def = new() { m_PieceId = 14 } };
        Player.m_SubscribedGenericEvents["open"] = new() { m_Def = new() { m_ConditionType = Break, m_PieceId = 13, m_MainProgression = open } };
        Player.m_SubscribedGenericEvents["done"] = new() { m_Def = new() { m_ConditionType = Break, m_PieceId = 12, m_MainProgression = done } };
        // The end dates are still at their default, long past, so includeOld is needed to reach
        // the events here.
        Player.GetAllEventsStateBase(includeOld: true).ForEach(e => e.state.m_EndDate = TestGame.Noon);

        // Piece 14 is missing because its loop sets no condition of breaking pieces, and 12
        // because its track is empty. At the exact end time the others still count; one tick later
        // none does.
        Assert.Equal([11, 13], Logic.GetListOfPiecesFromEvents().Order());
        m_Game.Clock.Advance(TimeSpan.FromTicks(1));
        Assert.Empty(Logic.GetListOfPiecesFromEvents());
    }

    private const GameplayProgressiveEventDefBase.CONDITION_TYPE Break = GameplayProgressiveEventDefBase.CONDITION_TYPE.BREAK_PIECES;

    /// <summary>
    /// Every change carries the number 6, which shows up as points for INCREASE_EVENT_POINTS. Each
    /// call makes a new object, so two changes with one id are equal only by that id.
    /// </summary>
    private static PlayerData.PendingServerEvents Change(long id, Kind kind, int coins, params string[] texts) =>
        new() { m_Id = id, m_Event = kind, m_PurchaseDef = Track.Coins(coins), m_StringData = [.. texts], m_IntData = [6] };
}
