namespace Starveil.Rules;

/// <summary>
/// Reads the levels that designers draw: a folder for each pack, with one text file per level, named by its number. "039.B.txt" is the variant of
/// level 39 for test group B. content/levels/README.md explains the format.
/// </summary>
public sealed class LevelReader(IReadOnlyDictionary<byte, PieceDef> elements)
{
    private const int IdsPerElement = 100;

    /// <summary>Returns the mapping that all levels share. A cell id is a hundred times the element's id plus the break value.</summary>
    public PieceMappingContainer GetMapping()
    {
        var mapping = new PieceMappingContainer();
        foreach (var (id, element) in elements)
        {
            for (int value = 1; value <= element.m_MaxBreakValue; value++)
            {
                mapping.sPM.Add(new(GetCellId(id, value), new() { edId = id, bVal = value }));
            }
        }
        return mapping;
    }

    public LevelPack ReadPack(string folder)
    {
        var pack = new LevelPack { m_Id = Path.GetFileName(folder) };
        foreach (string path in Directory.GetFiles(folder, "*.txt").OrderBy(Path.GetFileNameWithoutExtension, StringComparer.Ordinal))
        {
            var (number, group) = ReadName(path);
            var file = new LevelFile(elements, path, number);
            if (group is not { } variant)
            {
                pack.m_Levels.Add(new() { d = file.Level });
                if (file.Seeds.Count > 0) pack.m_LevelsSeeds.Add(new(number, file.Seeds));
            }
            else if (pack.m_Levels.Find(container => container.d.LvlIdx == number) is { } container)
            {
                container.abl.Add(new(variant, file.Level));
            }
            else
            {
                throw new ContentException($"{Path.GetFileName(path)}: group {variant} has a level {number}, but there is none for everybody else.");
            }
        }
        pack.m_NeededPieces =
        [
            .. pack.m_Levels.SelectMany(container => container.GetAllLevelsContained()).SelectMany(level => level.PreIDs).Distinct().Order(),
        ];
        return pack;
    }

    internal static int GetCellId(int element, int value) => IdsPerElement * element + value;

    private static (int Number, Global.ABTestingIDs? Group) ReadName(string path)
    {
        var parts = Path.GetFileNameWithoutExtension(path).Split('.');
        var group = Global.ABTestingIDs.DEFAULT;
        var isKnown = parts.Length == 1 || (parts.Length == 2 && Enum.TryParse(parts[1], out group));
        return int.TryParse(parts[0], out int number) && number > 0 && isKnown
            ? (number, parts.Length == 1 ? null : group)
            : throw new ContentException($"{Path.GetFileName(path)}: a level's file is named by its number, and by the test group of a variant.");
    }
}
