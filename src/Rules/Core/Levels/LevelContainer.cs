namespace Starveil.Rules;

/// <summary>A level: its default version and the variants of the test groups.</summary>
public sealed class LevelContainer
{
    public Level d = null!;
    public List<Level.Pair<Global.ABTestingIDs, Level?>> abl = [];

    public void Initialize() => throw new NotImplementedException();

    /// <summary>The version that a test group plays.</summary>
    public Level GetLevel(Global.ABTestingIDs abSelection) => throw new NotImplementedException();

    public List<Level> GetAllLevelsContained() => throw new NotImplementedException();

    public IEnumerable<int> GetBoardIDs(PieceMappingContainer mapping) => throw new NotImplementedException();
    public IEnumerable<int> GetCustomDropsIDs() => throw new NotImplementedException();
    public IEnumerable<int> GetDropableBlockersIDs() => throw new NotImplementedException();
    public IEnumerable<int> GetDropableStandardIDs() => throw new NotImplementedException();
    public IEnumerable<int> GetGoalIDs() => throw new NotImplementedException();
}
