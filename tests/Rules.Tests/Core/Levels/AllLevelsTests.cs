using Starveil.Rules.Tests.Simulation;

namespace Starveil.Rules.Tests;

/// <summary>Plays every level that the game ships with.</summary>
public class AllLevelsTests
{
    private const int Plenty = 150;

    private static readonly GameLogicManager Game = new(GameContent.Definitions);

    public static TheoryData<int> Numbers => [.. Game.m_LoadedLevels.Keys];

    [Fact]
    public void LevelsAreNumberedWithoutAGap() => Assert.Equal(Enumerable.Range(1, Game.m_LoadedLevels.Count), Game.m_LoadedLevels.Keys);

    [Theory]
    [MemberData(nameof(Numbers))]
    public void ALevelComesToItsEndAndCanBeWon(int number)
    {
        var level = Game.GetLevel(number)!;
        for (int seed = 1; seed <= 2; seed++)
        {
            // Whoever loses may buy moves; with enough of them every level must be won.
            var patient = new AveragePlayer(Game.BuildLevel(level, seed), new Random(seed));
            patient.m_CurrentGame.AddMovesAllowed(Plenty);
            patient.PlayMoves();
            Assert.True(patient.m_CurrentGame.GoalsCompleted(), $"level {number} with seed {seed} can not be won");

            new GameAI(Game.BuildLevel(level, seed), default, new Random(seed)).Play();
        }
    }

    /// <summary>A server lets boards skip the time in which players think. It must not be able to tell the difference.</summary>
    [Theory]
    [MemberData(nameof(Numbers))]
    public void SkippingIdleTimeGivesTheSameBoardAsWaiting(int number)
    {
        var thinker = new Thinker(Game.BuildLevel(Game.GetLevel(number)!, seed: 3), new Random(3));
        thinker.PlayMoves();

        var skipping = Game.BuildLevel(Game.GetLevel(number)!, seed: 3);
        foreach (var (move, board) in thinker.m_CurrentGame.GetReplayData().m_Moves.Zip(thinker.Boards))
        {
            skipping.TickTo(move.m_Tick);
            Assert.True(board == skipping.m_Board.GetStateHash(), $"another board at tick {move.m_Tick}");
            Assert.True(move.m_Type == Board.ReplayData.ReplayMove.MOVE_TYPE.CLICK
                ? skipping.Click(move.m_Pos1)
                : skipping.Switch(move.m_Pos1, move.m_Pos2));
        }
        skipping.TickTo(thinker.m_CurrentGame.m_Board.m_CurrentTick);
        Assert.Equal(thinker.m_CurrentGame.m_Board.GetStateHash(), skipping.m_Board.GetStateHash());
    }

    /// <summary>The more gems match by themselves, the longer a cascade goes on; in these levels it would never end.</summary>
    [Theory, InlineData(57), InlineData(66), InlineData(67), InlineData(85), InlineData(97)]
    public void CascadesEndEvenAtTheLowestDifficulty(int number)
    {
        for (int seed = 1; seed <= 10; seed++)
            new AveragePlayer(Game.BuildLevel(Game.GetLevel(number)!, seed, difficulty: 0), new Random(seed)).PlayMoves();
    }

    // The first move of each lesson, what it makes where it arrives, and the second move; a tap stays in its cell.
    [Theory]
    [InlineData(1, "46 45", null, "32 22")]
    [InlineData(2, "42 41", Element.ROCKET_V, "41 41")]
    [InlineData(3, "51 41", Element.DRONE, "41 41")]
    [InlineData(4, "51 41", Element.BOMB, "41 41")]
    [InlineData(5, "42 41", Element.DISCO, "41 42")]
    [InlineData(9, "31 41", null, null)]
    public void TheMovesShownInLessonsWork(int number, string first, Element? made, string? second)
    {
        int[] seeds = [.. Enumerable.Range(0, 25).Select(losses => Game.GetLevelSeed(losses, number, playerSeed: 77)).Distinct()];
        Assert.True(second == null || seeds.Length == 1, "the board of a lesson with two steps must not change");

        var game = Game.BuildLevel(Game.GetLevel(number)!, seeds[0]);
        var player = new GameAI(game, default, new Random(1));
        player.Settle();
        Move(first);
        if (made != null) Assert.Equal((int)made, game.m_Board.GetPieceAt(first[3] - '0', first[4] - '0', layer: 2)!.m_ExternalID);
        if (second != null) Move(second);

        void Move(string cells)
        {
            Vector2Int from = new(cells[0] - '0', cells[1] - '0'), to = new(cells[3] - '0', cells[4] - '0');
            Assert.True(from == to ? game.Click(from) : game.Switch(from, to), $"{cells} is refused");
            player.Settle();
        }
    }

    /// <summary>Waits before each move, and notes the board on which it is made.</summary>
    private sealed class Thinker(Simulator game, Random random) : AveragePlayer(game, random)
    {
        private readonly Random m_Pauses = new(1);

        public List<ulong> Boards { get; } = [];

        protected override bool Do(GameAction action)
        {
            for (var pause = m_Pauses.Next(200); pause > 0; pause--) m_CurrentGame.Tick();
            var board = m_CurrentGame.m_Board.GetStateHash();
            if (!base.Do(action)) return false;
            Boards.Add(board);
            return true;
        }
    }
}
