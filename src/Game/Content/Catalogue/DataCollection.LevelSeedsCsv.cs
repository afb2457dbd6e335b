using System.Globalization;

namespace Starveil.Content;

public sealed partial class DataCollection
{
    /// <summary>Board seeds as a table for other programs: a row for each level, with a seed for each of its first attempts.</summary>
    public static class LevelSeedsCsv
    {
        private const int Attempts = 25, NoSeed = -1;

        /// <param name="levelCount">Writes exactly this many levels. Missing ones are added to the given table.</param>
        public static void Write(string path, OrderedDictionary<int, List<int>> seedsByLevel, int? levelCount, bool writeHeader)
        {
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
            AddMissing(seedsByLevel, levelCount);
            File.WriteAllLines(path,
            [
                .. writeHeader ? [$"LevelID,{string.Join(',', Enumerable.Range(1, Attempts).Select(attempt => $"Attempt {attempt}"))}"]
                    : Array.Empty<string>(),
                .. seedsByLevel.Take(levelCount ?? seedsByLevel.Count).Select(row => string.Join(',', [row.Key, .. Fit(row.Value)])),
            ]);
        }

        /// <summary>Empty if the file does not exist.</summary>
        public static OrderedDictionary<int, List<int>> Read(string path, int? levelCount, bool hasHeader)
        {
            var seeds = new OrderedDictionary<int, List<int>>();
            if (!File.Exists(path)) return seeds;
            foreach (var line in File.ReadLines(path).Skip(hasHeader ? 1 : 0))
            {
                var row = line.Split(',').Select(field => int.Parse(field, CultureInfo.InvariantCulture)).ToList();
                seeds[row[0]] = Fit(row.Skip(1));
            }
            AddMissing(seeds, levelCount);
            return new(seeds.Take(levelCount ?? seeds.Count));
        }

        private static void AddMissing(OrderedDictionary<int, List<int>> seeds, int? levelCount)
        {
            for (var next = seeds.Keys.DefaultIfEmpty(0).Max() + 1; seeds.Count < levelCount; next++) seeds.Add(next, Fit([]));
        }

        private static List<int> Fit(IEnumerable<int> seeds) => [.. seeds.Concat(Enumerable.Repeat(NoSeed, Attempts)).Take(Attempts)];
    }
}
