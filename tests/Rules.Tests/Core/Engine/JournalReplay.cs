/*
 * Repeats a journal on a second engine, entry by entry, and fails the test at the first one that
 * the engine refuses. Run sets the server's clock to the time of an entry and hands it to Apply,
 * which picks the engine call for its kind and reads the arguments from the entry's texts. Entries
 * from inside a level also bring the board to the tick or state in which the player acted, because
 * the result of a move depends on it. The server must start with the same content and player state
 * as the recorded game.
 */
using System.Text.Json;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules.Tests;

/// <summary>Does again, on another engine, what a player's journal says that he did, as the game server would.</summary>
internal static class JournalReplay
{
    /// <summary>
    /// The journal has to be in the order of play, since each entry builds on the state that the
    /// earlier ones left.
    /// </summary>
    public static void Run(TestGame server, List<PlayerData.PendingEvents> journal)
    {
        for (int i = 0; i < journal.Count; i++)
        {
            // The start of the next level settles one that was left, just as it did for the player.
            bool wasLeft = journal[i].m_Event == Kind.GAMEPLAY_END_LEVEL && i + 1 < journal.Count
                && journal[i + 1].m_Event == Kind.GAMEPLAY_START_LEVEL && journal[i + 1].m_TimeStamp == journal[i].m_TimeStamp + 1;
            // Such an entry has a time exactly one tick before the start that follows it. Applying
            // it would play a board to its end that the player never finished, and the start would
            // then find no level to settle.
            if (!wasLeft)
            {
                // Timestamps are UTC ticks. AdjustTime sets the clock to a given moment, so lives,
                // quests and event ends are judged by the time of the entry and not by that of the
                // test.
                server.Clock.AdjustTime(new DateTimeOffset(journal[i].m_TimeStamp, TimeSpan.Zero));
                bool accepted = Apply(server.Logic, journal[i].m_Event, journal[i].m_Params ?? []);
                Assert.True(accepted, $"Entry {i}, {TestGame.Describe(journal[i])}, was refused.");
            }
        }
    }

    private static bool Apply(GameLogicManager logic, Kind kind, List<string?> texts)
    {
        switch (kind)
        {
            case Kind.START_SESSION:
                // An empty text stands for a missing duration, as int has no text for null.
                int? duration = texts[5] == "" ? null : Int(5);
                logic.StartSession(texts[0]!, texts[1]!, texts[2]!, texts[3]!, texts[4]!, duration, Group(6), out _);
                return true;
            case Kind.GAMEPLAY_START_LEVEL:
                // The engine reports success as an empty error.
                return logic.StartSimulation(Json<List<Booster.BOOSTER_TYPE_GENERIC>>(0), Group(1)).error == "";
            case Kind.GAMEPLAY_CLICK:
                // The last parameter of a move is the tick at which it was made. The board must
                // get there first, because && runs from left to right and the move acts on the
                // board as it then is.
                return RunTo(2) && logic.Click(Int(0), Int(1));
            case Kind.GAMEPLAY_SWITCH:
                return RunTo(4) && logic.Switch(Int(0), Int(1), Int(2), Int(3));
            case Kind.GAMEPLAY_USE_POWERUP:
                return RunTo(3) && logic.ApplyPowerUpInBoard(Int(0), Int(1), (PowerUp.POWERUP_TYPE)Int(2));
            case Kind.GAMEPLAY_ADD_MOVES:
                // The journal counts retries from 0 and the engine from 1, so entry "0" buys the
                // first retry. It is only possible while the board waits for moves.
                return RunUntil(Simulator.BOARD_STATE.WAIT_MOVES) && logic.PurchaseRetryInternal(Int(0) + 1);
            case Kind.GAMEPLAY_REJECT_ADD_MOVES:
                RunUntil(Simulator.BOARD_STATE.WAIT_MOVES);
                logic.RejectAddMoves();
                return true;
            case Kind.GAMEPLAY_END_LEVEL:
                // The pieces still have to come to rest before the end can be settled, so the
                // board runs until the game is finished.
                RunUntil(Simulator.BOARD_STATE.GAME_FINISHED);
                logic.TriggerEndOfLevel(onlyLocalSave: false);
                return true;
            case Kind.PURCHASE_PROCESS:
                // A purchase outside a level has no tick. Inside a level the board first runs to
                // the tick of the purchase, since the bought item may be used on it.
                return (texts[1] == null || RunTo(1)) && logic.PurchaseInGameItem(texts[0]!, save: true, trackAsEvent: true);
            case Kind.JEWELS_NEXT:
                return logic.ProgressionJewelMoveToNext();
            case Kind.JEWELS_UPGRADE:
                return logic.JewelTryCompleteStep(Json<AssetId>(0), Int(1), out _, out _, out _, out _, out _, out _);
            case Kind.JEWELS_CUSTOMIZATION_EQUIP:
                var looks = Json<Dictionary<int, int?>>(1);
                return logic.JewelTryEquipCustomization(Json<AssetId>(0), looks, out _, out _, out _, out _, out _, out _);
            case Kind.JEWELS_ROOM_CUSTOMIZATION_EQUIP:
                return logic.JewelTryEquipRoomCustomization(Json<AssetId>(0), Int(1), out _, out _);
            case Kind.PROCESS_SERVER_EVENT:
                return logic.ProcessServerEventTracked(texts[0]!);
            case Kind.SET_PROFILE:
                return logic.SetAvatarVisuals(Int(0), Int(1), Int(2));
            case Kind.USE_STORED_LIFES:
                return logic.ClaimStoredLives(texts[0]!);
            case Kind.DAILY_REWARD:
                return logic.ClaimDailyReward(out _);
            case Kind.QUEST_REFRESH:
                return logic.CheckNewDailyQuests();
            case Kind.QUEST_CLAIM:
                // Neither null nor an empty list counts as success, because an honest entry is
                // only written when something was claimed.
                return logic.ClaimPlayerQuests(Enum.Parse<QuestDef.QUEST_TIME>(texts[0]!)) is { Count: > 0 };
            case Kind.CLAIM_STEP_BATTLEPASS:
                return logic.ClaimBattlePassStep(texts[0]!, bool.Parse(texts[1]!), Int(2)).claimed;
            case Kind.CLAIM_STEP_GENERIC:
                return logic.ClaimGenericStep(texts[0]!).claimed;
            case Kind.CLAIM_STEP_PROGRESSIVE_PURCHASE:
                return logic.ClaimProgressivePurchaseStep(texts[0]!).claimed;
            case Kind.CLAIM_TEAM_VS_STEP:
                return logic.ClaimRankingTeamsVsStep(texts[0]!).claimed;
            case Kind.CLAIM_EVENT_REWARD:
                return logic.ClaimReward(texts[0]!).claimed;
            case Kind.CLAIM_ONE_TIME_REWARD:
                return logic.ClaimOneTimeReward(Enum.Parse<Global.ONE_TIME_REWARD_FLAG>(texts[0]!), out _);
            case Kind.MENUS_TUTORIAL:
                logic.SetMenusTutorialFlag(Int(0), bool.Parse(texts[1]!));
                return true;
            case Kind.GAME_INTRO_FLAG:
                logic.SetGameIntroFlag(bool.Parse(texts[0]!));
                return true;
            case Kind.LUXE_INCREASE:
                logic.SetLastLuxeIncreaseSeen(Int(0));
                return true;
            case Kind.UNLOCK_SET_NEXT_STAR:
                return logic.ClaimSetProgressionNextStar(Int(0), out _, out _);
            default:
                // An unknown kind throws instead of returning false: it is a gap in this switch
                // and not a refusal by the engine.
                throw new NotSupportedException($"Nobody writes {kind}.");
        }

        int Int(int index) => int.Parse(texts[index]!);

        Global.ABTestingIDs Group(int index) => Enum.Parse<Global.ABTestingIDs>(texts[index]!);

        // Uses the serializer settings of the engine, which wrote these texts, so ids and
        // dictionaries are read back in the same format.
        T Json<T>(int index) => JsonSerializer.Deserialize<T>(texts[index]!, GameLogicManager.GetCachedSerializer())!;

        // Ticks until the board shows the given tick. It needs a running level, and returns true
        // only so that it can stand in front of && in the switch.
        bool RunTo(int tickIndex)
        {
            var game = logic.GetCurrentGame()!;
            LevelPlayer.TickUntil(game, () => game.m_Board.m_CurrentTick == Int(tickIndex));
            return true;
        }

        // Unlike RunTo, this can fail: it returns false if the ticking stops in another state than
        // the wanted one.
        bool RunUntil(Simulator.BOARD_STATE state)
        {
            var game = logic.GetCurrentGame()!;
            return LevelPlayer.TickUntil(game, () => game.GetBoardState() == state) == state;
        }
    }
}
