namespace Starveil.Rules;

public sealed partial class Level
{
    /// <summary>The editor id of the playable floor.</summary>
    private const int PlayableFloor = 1;

    /// <summary>The number of editor ids for the floor, gems and boosters, which every level may need. They are the lowest ids.</summary>
    internal const int COMMON_IDS = 12;

    /// <summary>Rebuilds the lookup forms from the stored lists, before anything else is asked. Doing it again changes nothing.</summary>
    public void Initialize()
    {
        foreach (var most in sMGIS) MGIS.TryAdd(most.f, most.s);

        BIDs = new int[w, h, l];
        foreach (var cell in sBIDs)
        {
            if ((uint)cell.x >= w || (uint)cell.y >= h || (uint)cell.z >= l)
            {
                throw new ContentException($"Level {LvlIdx}", nameof(sBIDs),
                    $"cell ({cell.x}, {cell.y}, {cell.z}) is outside the grid of {w} x {h} x {l}");
            }
            BIDs[cell.x, cell.y, cell.z] = cell.v;
        }

        PieceMappingContainer.Rebuild(PM, sPM);
    }

    /// <summary>Columns from the leftmost to the rightmost playable floor.</summary>
    public int GetBoardWidth(PieceMappingContainer container)
    {
        var (min, max) = GetFloor(container);
        return max.x - min.x + 1;
    }

    /// <summary>Rows from the lowest to the highest playable floor.</summary>
    public int GetBoardHeight(PieceMappingContainer container)
    {
        var (min, max) = GetFloor(container);
        return max.y - min.y + 1;
    }

    public int GetMinX(PieceMappingContainer container) => GetFloor(container).Min.x;
    public int GetMinY(PieceMappingContainer container) => GetFloor(container).Min.y;

    /// <summary>The highest playable row of a column; -1 when it has none.</summary>
    public int GetMaxY(int i, PieceMappingContainer container)
    {
        var y = h - 1;
        while (y >= 0 && !IsPlayableFloor(i, y, container)) y--;
        return y;
    }

    /// <summary>The editor ids that every level may need, then those of the grid, repeats kept.</summary>
    public List<int> GetBoardIDs(PieceMappingContainer container)
    {
        var ids = Enumerable.Range(0, COMMON_IDS).ToList();
        foreach (var cellId in BIDs) // Columns, then rows, then layers.
        {
            if (PM.TryGetValue(cellId, out var mapping) || container.PM.TryGetValue(cellId, out mapping)) ids.Add(mapping.edId);
        }
        return ids;
    }

    public bool ContainsTiledId(int tiledId) => sBIDs.Exists(cell => cell.v == tiledId);
    public List<int> GetDropableStandardIDs() => [.. StdDrops.Select(drop => drop.ID)];
    public List<int> GetDropableBlockersIDs() => [.. BlkDrops.Select(drop => drop.ID)];
    public List<int> GetCustomDropsIDs() => [.. CustDrops.SelectMany(drops => drops.ids)];
    public List<int> GetGoalIDs() => [.. g.Select(goal => goal.ID).Where(id => id != 0).Distinct()];

    /// <summary>Returns the lowest and the highest column and row with playable floor; int.MaxValue and -1 if there is none.</summary>
    private (Vector2Int Min, Vector2Int Max) GetFloor(PieceMappingContainer container)
    {
        Vector2Int min = new(int.MaxValue, int.MaxValue), max = new(-1, -1);
        for (var x = 0; x < w; x++)
        {
            for (var y = 0; y < h; y++)
            {
                if (IsPlayableFloor(x, y, container))
                {
                    min.Copy(Math.Min(min.x, x), Math.Min(min.y, y));
                    max.Copy(Math.Max(max.x, x), Math.Max(max.y, y));
                }
            }
        }
        return (min, max);
    }

    /// <summary>Uses only the shared mapping, because the level's own mapping contains no floors.</summary>
    private bool IsPlayableFloor(int x, int y, PieceMappingContainer container) => container.PM[BIDs[x, y, 0]].edId == PlayableFloor;
}
