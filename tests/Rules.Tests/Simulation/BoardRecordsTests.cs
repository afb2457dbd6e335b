/*
 * Checks two small data types of the board: the replay, which must keep its JSON form, and the
 * move hints, which must sort by usefulness.
 */
using System.Text.Json;
using MATCH_TYPE = Starveil.Simulation.Board.PossibleMatchData.MATCH_TYPE;
using MOVE_TYPE = Starveil.Simulation.Board.ReplayData.ReplayMove.MOVE_TYPE;

namespace Starveil.Rules.Tests.Simulation;

public class BoardRecordsTests
{
    [Fact]
    public void AReplayIsSerialisedAsPlainJson()
    {
        var replay = new Board.ReplayData { m_Level = 7, m_Seed = 3, m_Difficulty = 1.25, m_PreBoosters = { Booster.BOOSTER_TYPE_GENERIC.BOMB } };
        replay.m_Moves.Add(new(MOVE_TYPE.SWITCH, new Vector2Int(1, 2), new Vector2Int(2, 2), PowerUp.POWERUP_TYPE.UNDEFINED, 250));

        var json = JsonSerializer.Serialize(replay);

        // The whole text is compared, so a renamed or reordered member fails, as does a changed
        // enum number: SWITCH is written as 1 and BOMB as 3.
        Assert.Equal("""
            {"m_Level":7,"m_Seed":3,"m_Moves":[{"m_Type":1,"m_Pos1":{"x":1,"y":2},"m_Pos2":{"x":2,"y":2},"m_PowerUpType":0,"m_Tick":250}],"m_SuperDiscoEnabled":false,"m_PreBoosters":[3],"m_Streak":0,"m_Difficulty":1.25}
            """, json);
        // Comparing text again after reading it back covers nested values without needing equality
        // on the replay.
        Assert.Equal(json, JsonSerializer.Serialize(JsonSerializer.Deserialize<Board.ReplayData>(json)));
    }

    [Fact]
    public void TheMostUsefulHintsComeFirst()
    {
        var piece = Elements.Templates()[(int)Element.RED];
        List<Board.PossibleMatchData> hints =
        [
            Hint(MATCH_TYPE.MATCH), Hint(MATCH_TYPE.CLICK), Hint(MATCH_TYPE.MATCH, Booster.BOOSTER_TYPE.BOMB), Hint(MATCH_TYPE.FUSION),
            Hint(MATCH_TYPE.MATCH, Booster.BOOSTER_TYPE.DISCO),
        ];

        // Sort uses the hints' own CompareTo. All share the same piece, so only type and booster
        // decide: a match that makes a booster goes before a click, a plain match after it.
        hints.Sort();

        Assert.Equal("FUSION MATCH+DISCO MATCH+BOMB CLICK MATCH",
            string.Join(" ", hints.Select(hint => hint.m_MatchType + (hint.m_BoosterType == 0 ? "" : "+" + hint.m_BoosterType))));
        // Equal hints must compare as 0, which sorting relies on for a consistent order.
        Assert.Equal(0, Hint(MATCH_TYPE.CLICK).CompareTo(Hint(MATCH_TYPE.CLICK)));

        Board.PossibleMatchData Hint(MATCH_TYPE type, Booster.BOOSTER_TYPE booster = default) => new(piece, piece, [], type, booster);
    }
}
