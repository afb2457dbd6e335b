using System.Text.Json.Serialization;

namespace Starveil.Rules;

/// <summary>A level: its default version and the variants of the test groups.</summary>
public sealed class LevelContainer
{
    [JsonRequired]
    public Level d = null!;

    public List<Level.Pair<Global.ABTestingIDs, Level?>> abl = [];

    public void Initialize() => GetAllLevelsContained().ForEach(level => level.Initialize());

    /// <summary>The version that a test group plays.</summary>
    public Level GetLevel(Global.ABTestingIDs abSelection) => abl.Find(variant => variant.f == abSelection).s ?? d;

    public List<Level> GetAllLevelsContained() => [d, .. abl.Select(variant => variant.s).OfType<Level>()];

    // What any version of the level needs, repeats kept.
    public IEnumerable<int> GetBoardIDs(PieceMappingContainer mapping) => OfAllLevels(level => level.GetBoardIDs(mapping));
    public IEnumerable<int> GetCustomDropsIDs() => OfAllLevels(level => level.GetCustomDropsIDs());
    public IEnumerable<int> GetDropableBlockersIDs() => OfAllLevels(level => level.GetDropableBlockersIDs());
    public IEnumerable<int> GetDropableStandardIDs() => OfAllLevels(level => level.GetDropableStandardIDs());
    public IEnumerable<int> GetGoalIDs() => OfAllLevels(level => level.GetGoalIDs());

    private IEnumerable<int> OfAllLevels(Func<Level, List<int>> query) => GetAllLevelsContained().SelectMany(query);
}
