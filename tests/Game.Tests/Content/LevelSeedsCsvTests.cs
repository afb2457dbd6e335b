/*
 * Round-trips a seeds table through a temporary folder, checking that a row is padded or cut to 25
 * seeds, and how missing files and unexpected headers are treated.
 */
using static Starveil.Content.DataCollection;

namespace Starveil.Game.Tests.Content;

public sealed class LevelSeedsCsvTests
{
    [Fact]
    public void ATableHasARowForEachLevelAndTwentyFiveSeedsInIt()
    {
        var folder = Directory.CreateTempSubdirectory("starveil-seeds-").FullName;
        try
        {
            var path = Path.Combine(folder, "tables", "seeds.csv");
            OrderedDictionary<int, List<int>> seeds = new() { [3] = [7, 9], [1] = [.. Enumerable.Range(1, 30)] };
            LevelSeedsCsv.Write(path, seeds, levelCount: 3, writeHeader: true);
            // Write also changes the dictionary it is given: three levels are wanted and two are
            // present, so level 4 is appended behind 3 and 1.
            Assert.Equal([3, 1, 4], seeds.Keys);
            var lines = File.ReadAllLines(path);
            Assert.StartsWith("LevelID,Attempt 1,", lines[0], StringComparison.Ordinal);
            Assert.Equal("3,7,9," + string.Join(',', Enumerable.Repeat(-1, 23)), lines[1]);

            var read = LevelSeedsCsv.Read(path, levelCount: 2, hasHeader: true);
            Assert.Equal([3, 1], read.Keys);
            // Level 1 went in with 30 seeds, and the last five were dropped.
            Assert.Equal(Enumerable.Range(1, 25), read[1]);
            Assert.Empty(LevelSeedsCsv.Read(path + "x", levelCount: null, hasHeader: false));
            Assert.Throws<FormatException>(() => LevelSeedsCsv.Read(path, levelCount: null, hasHeader: false));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
