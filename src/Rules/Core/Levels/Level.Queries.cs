namespace Starveil.Rules;

public sealed partial class Level
{
    /// <summary>Rebuilds the lookup forms from the stored lists. Runs once, before anything else is asked.</summary>
    public void Initialize() => throw new NotImplementedException();

    /// <summary>Columns from the leftmost to the rightmost playable floor.</summary>
    public int GetBoardWidth(PieceMappingContainer container) => throw new NotImplementedException();

    /// <summary>Rows from the lowest to the highest playable floor.</summary>
    public int GetBoardHeight(PieceMappingContainer container) => throw new NotImplementedException();

    public int GetMinX(PieceMappingContainer container) => throw new NotImplementedException();

    public int GetMinY(PieceMappingContainer container) => throw new NotImplementedException();

    /// <summary>The highest playable row of a column; -1 when it has none.</summary>
    public int GetMaxY(int i, PieceMappingContainer container) => throw new NotImplementedException();

    /// <summary>The editor ids that every level may need, then those of the grid, repeats kept.</summary>
    public List<int> GetBoardIDs(PieceMappingContainer container) => throw new NotImplementedException();

    public bool ContainsTiledId(int tiledId) => throw new NotImplementedException();
    public List<int> GetDropableStandardIDs() => throw new NotImplementedException();
    public List<int> GetDropableBlockersIDs() => throw new NotImplementedException();
    public List<int> GetCustomDropsIDs() => throw new NotImplementedException();
    public List<int> GetGoalIDs() => throw new NotImplementedException();
}
