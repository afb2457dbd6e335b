/*
 * Checks that SetPlayerData makes any readable document playable and that FindDamage reports those
 * beyond repair. The largest test turns a busy player into a JSON tree, lists the path of each
 * value with PathsIn, lets Change spoil one at a time and sends the result through PlayOn, which
 * calls much of the game's logic. The others cover single repairs: a valid document, the jewel on
 * the bench and a clock that was wrong.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Extensions.Time.Testing;

namespace Starveil.Rules.Tests;

/// <summary>Documents that are incomplete, damaged or forged must neither crash the game nor lock the player out.</summary>
public class RepairTests
{
    /// <summary>
    /// The game's own options, so that documents are read and written here exactly as in play.
    /// </summary>
    private static readonly JsonSerializerOptions Format = GameLogicManager.GetCachedSerializer();

    /// <summary>Removes every single value of a document, and then replaces it with the worst ones that JSON can express.</summary>
    [Fact]
    public void ADamagedDocumentDoesNotCrashTheGame()
    {
        var game = BusyGame.New();
        game.Logic.CheckNewDailyQuests();
        // Empty collections have no inner values to damage. These entries give PathsIn something
        // to find in places the busy game may leave empty.
        game.Player.m_Jewels[0].customization!["0"] = new() { unlockedIdx = [0] };
        game.Player.m_AccountBuffs.Add(new());
        game.Player.m_UnlockedVisualElements.Add(new() { m_Type = PlayerData.VisualElement.VisualType.FRAME, m_Id = 1, m_EventId = "pass" });
        game.Player.m_DailySocialPoints.Add(new());
        game.Player.m_TimesTillNextTry.Add(1);
        var sound = JsonSerializer.SerializeToNode(game.Player, Format)!;
        // A second game plays the damaged documents, so the one behind the sound document stays as
        // it is. Both share a clock and so agree on what is current.
        var server = BusyGame.New(game.Clock);

        var played = 0;
        foreach (var path in PathsIn(sound).ToArray())
        {
            // 2147483647 is the largest int, where adding one overflows. The last two values fit
            // only a long and lie outside the range of DateTime ticks; 1e999 is beyond a double.
            foreach (var worst in new[] { "gone", "null", "-200000000", "2147483647", "1e999", "-9000000000000000000", "9000000000000000000" })
            {
                // Two kinds of document are left out: those that JSON cannot turn into a
                // PlayerData, and those that FindDamage reports. Whatever passes both must be
                // playable.
                if (Change(sound, path, worst) is not { } document || GameLogicManager.FindDamage(document) != null) continue;
                var error = Record.Exception(() => PlayOn(server, document));
                Assert.True(error == null, $"{string.Join('.', path)} is {worst}: {error}");
                played++;
            }
        }
        // Without this the test would also pass if nearly all documents were skipped. Adjust the
        // range when the document grows or shrinks a lot.
        Assert.InRange(played, 500, 5000);
    }

    /// <summary>
    /// All three can be read as JSON, so only FindDamage can tell that they are unusable. A level
    /// alone is not enough.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{"m_Level":0,"m_Jewels":[{}]}""")]
    [InlineData("""{"m_Level":40}""")]
    public void AnIncompleteDocumentIsReportedAsDamaged(string text) =>
        Assert.NotNull(GameLogicManager.FindDamage(JsonSerializer.Deserialize<PlayerData>(text, Format)));

    [Fact]
    public void RepairLeavesAValidDocumentUnchanged()
    {
        var game = BusyGame.New();
        game.Player.AddTries(-2);
        game.Player.AddLifesInfTime(30);
        // The first load may still complete the document, so the snapshot is taken after it. The
        // second load must then change nothing. Spent tries and unlimited lives put running times
        // into the document, which a repair could easily shift.
        game.Logic.SetPlayerData(game.Player, "", null, saveLocal: false);
        var before = game.Logic.Serialize(game.Player);

        game.Logic.SetPlayerData(game.Player, "", null, saveLocal: false);

        Assert.Equal(before, game.Logic.Serialize(game.Player));
    }

    /// <summary>
    /// The bench is empty, holds the unknown jewel 77, or holds jewel 50. In each case jewel 1 must
    /// take its place.
    /// </summary>
    [Theory]
    [InlineData("""{"m_CurrentJewel":null}""")]
    [InlineData("""{"m_CurrentJewel":{"defId":77,"id":"1"}}""")]
    [InlineData("""{"m_CurrentJewel":{"defId":50,"id":"1"}}""")]
    public void AnInvalidJewelOnTheBenchIsReplaced(string change)
    {
        var game = new TestGame();
        game.Player.AddNewJewel(1, 200);
        game.Player.AddNewJewel(50, 1000);
        var document = JsonSerializer.SerializeToNode(game.Player, Format)!;
        // A JsonNode can have only one parent, hence the clone. The null case passes through as a
        // JSON null.
        document["m_CurrentJewel"] = JsonNode.Parse(change)!["m_CurrentJewel"]?.DeepClone();

        game.Logic.SetPlayerData(document.Deserialize<PlayerData>(Format), "", null, saveLocal: false);

        // The wealth of 1300 is the initial 100 plus 200 and 1000 for the two jewels, so the
        // replacement neither loses nor doubles any value.
        Assert.Equal((1, 1300), (game.Player.m_CurrentJewel!.defId, game.Player.GetTotalWealth()));
    }

    /// <summary>
    /// A year ahead, the player has claimed a present, got an hour of lives and entered an event. Then somebody sets the clock right.
    /// </summary>
    [Fact]
    public void CorrectingAClockThatWasAheadNeitherGrantsNorLosesAnything()
    {
        var game = BusyGame.New();
        game.Clock.Advance(TimeSpan.FromDays(365));
        Assert.True(game.Logic.ClaimDailyReward(out _));
        Assert.True(game.Logic.CheckNewDailyQuests());
        game.Player.AddLifesInfTime(60);
        game.Player.AddPowerUpInfTime((int)Booster.BOOSTER_TYPE_GENERIC.BOMB, 60);
        var nextYear = game.Player.GetCurrentTimeOffset();
        game.Player.EnterEvent("future", new GenericEvent.GenericEventDef(), nextYear, nextYear.AddDays(2));
        // The save time is stamped while the clock is still a year ahead, so it has to come before
        // the clock is replaced.
        game.Player.UpdateSaveTime();

        // A FakeTimeProvider refuses to go back in time, so a new one takes the place of the
        // game's clock.
        var clock = new FakeTimeProvider(TestGame.Noon);
        GameClock.Source = clock;
        game.Logic.SetPlayerData(game.Player, "", null, saveLocal: false);

        // What was left is kept, not the date: one hour remains, counted from the corrected noon.
        // Keeping the stored end would have granted a year.
        Assert.Equal(TestGame.Noon.AddHours(1).Ticks, game.Player.m_InfLifesTime);
        Assert.Equal(TestGame.Noon.AddHours(1).Ticks, game.Player.GetBoosterAmount(Booster.BOOSTER_TYPE_GENERIC.BOMB).InfiniteUntil);
        Assert.Equal(["pass", "gems", "battle"], game.Player.GetAllEventsStateBase(includeOld: false).Select(any => any.id));
        // The present claimed in the future counts as today's, so it cannot be claimed twice.
        // Twelve hours later, at midnight, the next one is due, rather than after a year.
        Assert.False(game.Logic.ClaimDailyReward(out _));
        clock.Advance(TimeSpan.FromHours(12));
        Assert.True(game.Logic.ClaimDailyReward(out _));
        Assert.True(game.Logic.CheckNewDailyQuests());
    }

    /// <summary>
    /// Goes through a session, a level and the claims with one document. Most results are ignored,
    /// because a refusal is a fine answer to damaged data and only an exception fails the test.
    /// </summary>
    private static void PlayOn(TestGame game, PlayerData document)
    {
        var logic = game.Logic;
        logic.SetPlayerData(document, "", null, saveLocal: false);
        // The game is reused for every document, so a level left over from the previous one must
        // not leak into this one.
        logic.m_CurrentGame = null;

        logic.StartSession("", "", "", "", "", null, Global.ABTestingIDs.A, out _);
        logic.CheckNewDailyQuests();
        logic.ClaimDailyReward(out _);
        logic.GetDailyRewards();
        logic.GetPlayerQuestsData(QuestDef.QUEST_TIME.DAILY, out _, out _, out _);
        logic.GetProfile();
        logic.GetListOfPiecesFromEvents();
        document.GetAllEventsStateBase(includeOld: true);

        // If the content doesn't have the level, that isn't the fault of the document.
        if (logic.StartSimulation([], document.abSelection).error == "")
        {
            Assert.True(LevelPlayer.Move(logic));
            logic.TriggerEndOfLevel(onlyLocalSave: false);
            logic.OnLevelWin(Level.DIFFICULTY.NORMAL, 10, isEndlessLoop: false, Global.ABTestingIDs.A);
        }
        logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY);
        logic.ClaimBattlePassStep("pass", mainProgression: true, 0);
        logic.ClaimGenericStep("gems");
        logic.ClaimProgressivePurchaseStep("offer");
        logic.ClaimRankingTeamsVsStep("battle");
        logic.ClaimReward("battle");
        logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3, out _);
        logic.ProcessServerEvents();
        logic.PurchaseInGameItem("Bombs", save: true, trackAsEvent: true);
        logic.SetAvatarVisuals(0, 0, 0);
        logic.JewelTryCompleteStep(document.m_CurrentJewel!, 7, out _, out _, out _, out _, out _, out _);
        logic.ClaimSetProgressionNextStar(0, out _, out _);
        logic.ProgressionJewelMoveToNext();
        logic.CanClaimAnySetProgression();
        // Surviving the calls isn't enough: tries must not be negative, and the length shows
        // whether the document was emptied or grew without limit.
        Assert.InRange(document.GetCurrentTries(), 0, int.MaxValue);
        Assert.InRange(logic.Serialize(document).Length, 1000, 100_000);
    }

    /// <summary>
    /// Lists each value before the values inside it, with array positions as names. For {"a":[5]}
    /// the paths are "a" and "a", "0". Plain values and null end the recursion.
    /// </summary>
    private static IEnumerable<string[]> PathsIn(JsonNode? node)
    {
        var members = node switch
        {
            JsonObject map => map.Select(member => (member.Key, member.Value)),
            JsonArray list => list.Select((item, index) => ($"{index}", item)),
            _ => [],
        };
        return members.SelectMany(member => PathsIn(member.Item2).Select(path => (string[])[member.Item1, .. path]).Prepend([member.Item1]));
    }

    /// <summary>The document with one value changed; null when it cannot be read, and so never gets as far as the rules.</summary>
    private static PlayerData? Change(JsonNode sound, string[] path, string value)
    {
        // Each change works on its own copy, so that damage never adds up.
        var root = sound.DeepClone();
        var parent = path[..^1].Aggregate(root, (node, name) => node is JsonArray list ? list[int.Parse(name)]! : node[name]!);
        // In an array "gone" writes null instead of removing the item, which keeps the positions
        // of the others. In an object the name itself disappears, which is different from a name
        // with the value null.
        if (parent is JsonArray items) items[int.Parse(path[^1])] = value == "gone" ? null : JsonNode.Parse(value);
        else if (value == "gone") parent.AsObject().Remove(path[^1]);
        else parent[path[^1]] = JsonNode.Parse(value);
        try
        {
            return root.Deserialize<PlayerData>(Format);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
