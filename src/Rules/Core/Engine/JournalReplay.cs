using System.Text.Json;
using System.Text.Json.Nodes;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules;

/// <summary>
/// Replays a journal on the player's document as it was before. This is how a game server checks players and gets their current documents. The
/// journal is not trusted: the replay ends at the first entry that can't be parsed or that the rules refuse.
/// </summary>
public sealed class JournalReplay
{
    /// <summary>Levels tick 60 times a second and never catch up, so this leaves room for clocks that run slowly.</summary>
    private const double MaxTicksASecond = 66;

    /// <summary>
    /// The ticks that any entry costs, and those that the start of a level costs, besides the ticks of the board. Players need more time than that,
    /// and the server about as much.
    /// </summary>
    private const int TicksOfEntry = 1, TicksOfStart = 60;

    /// <summary>The maximum number of ticks after the last move of a level, for a cascade and the boosters that leftover moves turn into.</summary>
    private const int LongestEnd = 36_000;

    private readonly GameLogicManager m_Logic;
    private readonly StandingClock m_Clock = new();

    private PlayerData.PendingEvents m_Entry = new();
    private long m_LevelStart;

    /// <summary>
    /// The number of ticks that the replay can still take. Levels are played one after another, so a journal can't contain more ticks than the player
    /// had time for. This also limits the server's work.
    /// </summary>
    private long m_TicksLeft;

    private JournalReplay(GameLogicManager logic) => m_Logic = logic;

    /// <summary>The result of replaying a journal.</summary>
    /// <param name="Accepted">The number of entries that were replayed.</param>
    /// <param name="Refusal">What was wrong with the next entry, without its parameters, which are private; null if nothing was.</param>
    /// <param name="ClockWasMoved">Whether the entry was refused because of its time.</param>
    /// <param name="Needed">The time that the player needed at least for what was replayed, including the refused entry.</param>
    public sealed record Result(int Accepted, string? Refusal, bool ClockWasMoved, TimeSpan Needed);

    /// <param name="logic">The engine with the player's document. After a refusal, the refused entry may have been applied in part.</param>
    /// <param name="reached">
    /// The latest time in the player's journal before these entries. If given, entries must not be older than that or lie in the future; otherwise,
    /// players could use the same hours twice. If null, all times are accepted.
    /// </param>
    /// <param name="available">The time that the player had for all of it; null if that doesn't matter.</param>
    public static Result Run(
        GameLogicManager logic, IReadOnlyList<PlayerData.PendingEvents> journal, long? reached = null, TimeSpan? available = null)
    {
        var (replay, clock) = (new JournalReplay(logic), GameClock.Source);
        var end = reached is { } before ? FindWrongTime(journal, before) : journal.Count;
        var ticks = replay.m_TicksLeft = available is { } had ? CountTicks(had.Ticks) : long.MaxValue;
        try
        {
            (GameClock.Source, logic.m_IsReplay) = (replay.m_Clock, true);
            for (var i = 0; i < end; i++)
                if (replay.FindFault(journal[i]) is { } reason) return Refuse(i, reason);
            if (end < journal.Count) return Refuse(end, "its time is wrong", clockWasMoved: true);
            return new Result(journal.Count, Refusal: null, ClockWasMoved: false, Needed());
        }
        finally
        {
            (GameClock.Source, logic.m_IsReplay) = (clock, false);
        }

        Result Refuse(int index, string reason, bool clockWasMoved = false) =>
            new(index, $"Entry {index}, {journal[index].m_Event}: {reason}", clockWasMoved, Needed());

        TimeSpan Needed() => TimeSpan.FromSeconds((ticks - replay.m_TicksLeft) / MaxTicksASecond);
    }

    /// <summary>Returns the index of the first entry that is too old or lies in the future; the number of entries if there is none.</summary>
    /// <param name="reached">The latest time in the player's journal before these entries.</param>
    public static int FindWrongTime(IReadOnlyList<PlayerData.PendingEvents> journal, long reached)
    {
        var latest = (GameClock.UtcNow + GameClock.Tolerance).UtcTicks;
        for (var i = 0; i < journal.Count; i++)
        {
            var time = journal[i].m_TimeStamp;
            if (time < reached - GameClock.Tolerance.Ticks || time > latest) return i;
            reached = Math.Max(reached, time);
        }
        return journal.Count;
    }

    /// <summary>Replays an entry. Returns why it was refused; null if it was accepted.</summary>
    private string? FindFault(PlayerData.PendingEvents entry)
    {
        try
        {
            m_Entry = entry;
            m_Clock.Now = new DateTimeOffset(entry.m_TimeStamp, TimeSpan.Zero);
            Take(TicksOfEntry);
            return Apply() ? null : "the rules refuse it";
        }
        catch (Exception cause)
        {
            // An invented journal can cause any exception. All of them mean that the journal is wrong.
            return cause.Message;
        }
    }

    private bool Apply()
    {
        switch (m_Entry.m_Event)
        {
            case Kind.START_SESSION:
                // The game was closed meanwhile, and a level that was open is lost.
                m_Logic.m_CurrentGame = null;
                m_Logic.StartSession(Text(0), Text(1), Text(2), Text(3), Text(4), Text(5) == "" ? null : Int(5), Name<Global.ABTestingIDs>(6), out _);
                return true;
            case Kind.GAMEPLAY_START_LEVEL:
                m_LevelStart = m_Entry.m_TimeStamp;
                Take(TicksOfStart);
                return Player.GetCurrentTries() > 0
                    && m_Logic.StartSimulation(Json<List<Booster.BOOSTER_TYPE_GENERIC>>(0), Name<Global.ABTestingIDs>(1)).error == "";
            case Kind.GAMEPLAY_CLICK:
                return PlayTo(Long(2)) && m_Logic.Click(Int(0), Int(1));
            case Kind.GAMEPLAY_SWITCH:
                return PlayTo(Long(4)) && m_Logic.Switch(Int(0), Int(1), Int(2), Int(3));
            case Kind.GAMEPLAY_USE_POWERUP:
                return PlayTo(Long(3)) && m_Logic.ApplyPowerUpInBoard(Int(0), Int(1), (PowerUp.POWERUP_TYPE)Int(2));
            case Kind.GAMEPLAY_ADD_MOVES:
                return RunOutOfMoves() && Int(0) + 1 == m_Logic.GetRetryValue() && m_Logic.PurchaseRetry();
            case Kind.GAMEPLAY_REJECT_ADD_MOVES:
                if (!RunOutOfMoves()) return false;
                m_Logic.RejectAddMoves();
                return true;
            case Kind.GAMEPLAY_END_LEVEL:
                return m_Entry.m_GStats == null ? m_Logic.LoseUnfinishedLevel() : EndLevel(m_Entry.m_GStats);
            case Kind.PURCHASE_PROCESS:
                return IsOffer(Text(0)) && (m_Entry.m_Params![1] == null || RunTo(Long(1)))
                    && m_Logic.PurchaseInGameItem(Text(0), save: true, trackAsEvent: true);
            case Kind.JEWELS_NEXT:
                return m_Logic.ProgressionJewelMoveToNext();
            case Kind.JEWELS_UPGRADE:
                return m_Logic.JewelTryCompleteStep(Jewel(), Int(1), out _, out _, out _, out _, out _, out _);
            case Kind.JEWELS_CUSTOMIZATION_EQUIP:
                var looks = Json<Dictionary<int, int?>>(1);
                return m_Logic.JewelTryEquipCustomization(Jewel(), looks, out _, out _, out _, out _, out _, out _);
            case Kind.JEWELS_ROOM_CUSTOMIZATION_EQUIP:
                return m_Logic.JewelTryEquipRoomCustomization(Jewel(), Int(1), out _, out _);
            case Kind.PROCESS_SERVER_EVENT:
                return (m_Entry.m_Params!.Count == 1 || RunTo(Long(1))) && m_Logic.ProcessServerEventTracked(Text(0));
            case Kind.SET_PROFILE:
                return m_Logic.SetAvatarVisuals(Int(0), Int(1), Int(2));
            case Kind.USE_STORED_LIFES:
                return m_Logic.ClaimStoredLives(Text(0));
            case Kind.DAILY_REWARD:
                return m_Logic.ClaimDailyReward(out _);
            case Kind.QUEST_REFRESH:
                return m_Logic.CheckNewDailyQuests();
            case Kind.QUEST_CLAIM:
                return m_Logic.ClaimPlayerQuests(Name<QuestDef.QUEST_TIME>(0)) is { Count: > 0 };
            case Kind.CLAIM_STEP_BATTLEPASS:
                return m_Logic.ClaimStepOfReward(Text(0), Flag(1), Int(2)) || m_Logic.ClaimBattlePassStep(Text(0), Flag(1), Int(2)).claimed;
            case Kind.CLAIM_STEP_GENERIC:
                return m_Logic.ClaimStepOfReward(Text(0)) || m_Logic.ClaimGenericStep(Text(0)).claimed;
            case Kind.CLAIM_STEP_PROGRESSIVE_PURCHASE:
                return m_Logic.ClaimStepOfReward(Text(0)) || m_Logic.ClaimProgressivePurchaseStep(Text(0)).claimed;
            case Kind.CLAIM_TEAM_VS_STEP:
                return m_Logic.ClaimStepOfReward(Text(0)) || m_Logic.ClaimRankingTeamsVsStep(Text(0)).claimed;
            case Kind.CLAIM_EVENT_REWARD:
                return m_Logic.ClaimReward(Text(0)).claimed;
            case Kind.CLAIM_ONE_TIME_REWARD:
                return m_Logic.ClaimOneTimeReward(Name<Global.ONE_TIME_REWARD_FLAG>(0), out _);
            case Kind.MENUS_TUTORIAL:
                m_Logic.SetMenusTutorialFlag(Int(0), Flag(1));
                return true;
            case Kind.GAME_INTRO_FLAG:
                m_Logic.SetGameIntroFlag(Flag(0));
                return true;
            case Kind.LUXE_INCREASE:
                m_Logic.SetLastLuxeIncreaseSeen(Int(0));
                return true;
            case Kind.UNLOCK_SET_NEXT_STAR:
                return m_Logic.ClaimSetProgressionNextStar(Int(0), out _, out _);
            default:
                throw new FormatException("the game does not write such entries");
        }
    }

    private PlayerData Player => m_Logic.m_PlayerData!;

    private Simulator Game => m_Logic.GetCurrentGame() ?? throw new InvalidOperationException("no level is running");

    /// <summary>
    /// Whether a purchase is for sale. The catalogue also contains rewards, which cost nothing, and extra moves, which only
    /// <see cref="GameLogicManager.PurchaseRetry"/> sells.
    /// </summary>
    private bool IsOffer(string id) => m_Logic.GetPurchaseDef(id) is { m_Source.m_Price: > 0 } purchase
        && purchase.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.MOVES) == null;

    /// <summary>The last tick that the board can have reached by the time of the entry, even if the clock was set back during the level.</summary>
    private long GetLastTick() => CountTicks(m_Entry.m_TimeStamp - m_LevelStart + GameClock.Tolerance.Ticks);

    /// <summary>Returns the number of board ticks that fit into a time, which is given in system ticks.</summary>
    private static long CountTicks(long time) => (long)((double)Math.Max(0, time) / TimeSpan.TicksPerSecond * MaxTicksASecond);

    private bool RunTo(long tick)
    {
        var board = Game.m_Board;
        if (tick < board.m_CurrentTick || tick > GetLastTick()) return false;
        Take(tick - board.m_CurrentTick);
        Game.TickTo(tick);
        return true;
    }

    /// <summary>Counts ticks that the entry needs. Refuses the entry if the player had no time for them.</summary>
    private void Take(long ticks)
    {
        if (ticks > m_TicksLeft) throw new InvalidOperationException("the player has not had the time for all these levels");
        m_TicksLeft -= ticks;
    }

    /// <summary>Plays the board to a tick at which the player made a move; false when the level had ended by then.</summary>
    private bool PlayTo(long tick) => RunTo(tick) && Game.GetBoardState() == Simulator.BOARD_STATE.PLAYING;

    private bool RunOutOfMoves() => RunUntil(() => Game.GetBoardState() != Simulator.BOARD_STATE.PLAYING)
        && Game.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES;

    /// <summary>
    /// Runs the board until its statistics match those of the player, then ends the level. The journal does not contain the tick at which the player
    /// left the board, but the statistics determine what the level pays, so any tick with the same ones will do.
    /// </summary>
    private bool EndLevel(Simulator.GameplayStats told)
    {
        var expected = Describe(told);
        if (!RunUntil(() => IsNear(Game.GetGameStats(), told) && JsonNode.DeepEquals(expected, Describe(Game.GetGameStats())))) return false;

        m_Logic.TriggerEndOfLevel(onlyLocalSave: false);
        return true;
    }

    private bool RunUntil(Func<bool> isReached)
    {
        var lastTick = Math.Min(GetLastTick(), Game.m_Board.m_CurrentTick + LongestEnd);
        while (!isReached())
        {
            // The board stands still in these states.
            if (Game.GetBoardState() is Simulator.BOARD_STATE.WAIT_MOVES or Simulator.BOARD_STATE.GAME_FINISHED) return false;
            if (Game.m_Board.m_CurrentTick >= lastTick) return false;
            Take(1);
            Game.Tick();
        }
        return true;
    }

    /// <summary>
    /// A quick check that avoids the full comparison in most ticks. It includes the goals, which still count while the last boosters fire.
    /// </summary>
    private static bool IsNear(Simulator.GameplayStats stats, Simulator.GameplayStats told) =>
        stats.m_IsWin == told.m_IsWin && stats.m_EndOfLevelGold == told.m_EndOfLevelGold && stats.m_CoinsBroken == told.m_CoinsBroken
        && (stats.m_Time == told.m_Time || !told.m_IsWin) && CountGoals(stats) == CountGoals(told)
        && stats.m_BrokenPieces.Count == told.m_BrokenPieces.Count
        && stats.m_BrokenPieces.Values.Sum() == told.m_BrokenPieces.Values.Sum();

    private static long CountGoals(Simulator.GameplayStats stats) => stats.m_Goals.Sum(goal => (long)goal.m_CurrentAmount + goal.m_SeenGoals);

    private static JsonNode Describe(Simulator.GameplayStats stats)
    {
        var described = JsonSerializer.SerializeToNode(stats, GameLogicManager.GetCachedSerializer())!;
        // The time of a lost level depends on when the player declined more moves, and the journal does not contain that tick.
        if (!stats.m_IsWin) described.AsObject().Remove(nameof(Simulator.GameplayStats.m_Time));
        return described;
    }

    /// <summary>The jewel in the first parameter. It may have been certified before the game knew, which has given it another id.</summary>
    private AssetId Jewel()
    {
        var id = Json<AssetId>(0);
        var certified = id.collectible || Player.GetJewelData(id) != null
            ? null
            : Player.m_Jewels.Find(jewel => jewel.defId == id.defId && jewel.instanceId == id.id);
        return certified?.GetAssetId() ?? id;
    }

    // Each value must be written exactly as the rules write it.

    private string Text(int index) => m_Entry.m_Params?[index] ?? throw new FormatException($"parameter {index} is missing");

    private int Int(int index) => Exactly(int.Parse(Text(index)), index);

    private long Long(int index) => Exactly(long.Parse(Text(index)), index);

    private bool Flag(int index) => Exactly(bool.Parse(Text(index)), index);

    private T Name<T>(int index) where T : struct, Enum
    {
        var value = Exactly(Enum.Parse<T>(Text(index)), index);
        return Enum.IsDefined(value) ? value : throw new FormatException($"{value} is unknown");
    }

    private T Json<T>(int index) =>
        JsonSerializer.Deserialize<T>(Text(index), GameLogicManager.GetCachedSerializer())
            ?? throw new FormatException($"parameter {index} is empty");

    private T Exactly<T>(T value, int index) =>
        $"{value}" == Text(index) ? value : throw new FormatException($"parameter {index} is not in the format of {value}");

    private sealed class StandingClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; }

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
