using Xunit.Abstractions;
using Difficulty = Starveil.Rules.Level.DIFFICULTY;

namespace Starveil.Rules.Tests;

public sealed class CareerTests(ITestOutputHelper output)
{
    private static readonly int[] Hard = [24, 29, 34, 37, 44, 47, 54, 57, 64, 67, 74, 76, 84, 87, 94, 97];
    private static readonly int[] SuperHard = [39, 49, 60, 78, 89, 100];

    [Theory]
    [InlineData(8, 0, true)]
    [InlineData(8, 0, false)]
    [InlineData(4, 0, true)]
    [InlineData(20, 0, true)]
    [InlineData(8, -.15, true)]
    public void Pace(int perDay, double skill, bool shops)
    {
        var game = new GameLogicManager(GameContent.Definitions);
        TestLevels.AddTo(game, [.. Enumerable.Range(1, 200).Select(n => TestLevels.Collect(n, 10, 10,
            Hard.Contains(n) ? Difficulty.DIFFICULT : SuperHard.Contains(n) ? Difficulty.SUPER_DIFFICULT : Difficulty.NORMAL))]);
        var careers = new List<Career>();
        var watch = System.Diagnostics.Stopwatch.StartNew();
        for (int i = 0; i < 40; i++)
        {
            var career = new Career(GameContent.Definitions, game, new Habits(perDay, skill, shops), i);
            while (career.Player.m_Level < 101) career.PlayDay();
            careers.Add(career);
        }
        output.WriteLine($"{watch.ElapsedMilliseconds} ms");
        foreach (int level in new[] { 2, 4, 6, 8, 10, 14, 17, 24, 28, 33, 42, 48, 51, 55, 58, 65, 73, 81, 90, 93, 100 })
        {
            var at = careers.Select(c => c.Milestones.First(m => m.Level == level)).ToList();
            output.WriteLine($"{level,4} day {at.Average(m => m.Day):f1} diamonds {at.Average(m => m.Diamonds):f0} jewels {at.Average(m => m.Jewels):f1} coins {at.Average(m => m.Coins):f0} lustre {at.Average(m => m.Lustre):f0} wealth {at.Average(m => m.Wealth):f0}");
        }
        output.WriteLine($"attempts {careers.Average(c => c.Attempts)} moves {careers.Average(c => c.MovesBought)}");
    }
}
