namespace Starveil.Content;

/// <summary>Levels come in packs, which are loaded when a level in them is needed.</summary>
public sealed partial class OrrinDataManager
{
    private readonly RemoteDataHandler<LevelPack, int> m_LevelPackAssets = new();

    /// <summary>Missing packs and levels that have already been logged.</summary>
    private readonly HashSet<string> m_Missing = [];

    private IReadOnlyList<DataCollection.LevelPackDef> LevelPacks => m_DataCollection.m_Data?.m_LevelPacks ?? [];

    /// <summary>The pack that holds a level; -1 for a level beyond the last one.</summary>
    public int GetLevelDataPack(int level)
    {
        var last = 0;
        for (var index = 0; index < LevelPacks.Count; index++)
        {
            last += LevelPacks[index].m_LevelsAmount;
            if (level <= last) return index;
        }
        return -1;
    }

    public bool IsDataPackLoaded(int index) => m_LevelPackAssets.GetLoaded(index) != null;

    /// <summary>Ends when the pack has been loaded, or has failed to load.</summary>
    public IEnumerator LoadLevelPack(int index)
    {
        if (index < 0 || index >= LevelPacks.Count || IsDataPackLoaded(index)) yield break;
        yield return m_LevelPackAssets.RegisterAndLoadRoutine(LevelPacks[index].m_LevelPack, index, OnLevelPackLoaded);
        if (!IsDataPackLoaded(index)) ReportMissing($"LevelPack {index}");
    }

    /// <summary>Calls back with the level as the player's test group plays it, or with null if it is not available.</summary>
    public IEnumerator GetLevel(int level, Action<Level?> result)
    {
        yield return Wait.Until(IsDataCollectionLoaded);
        if (m_GameLogicManager.GetLevel(level) == null) yield return LoadLevelPack(GetLevelDataPack(level));
        var found = m_GameLogicManager.GetLevel(level);
        if (found == null) ReportMissing($"Level {level}");
        result(found);
    }

    /// <summary>Loads the pack with the player's next level and, once they are half way through that pack, the one after it.</summary>
    public IEnumerator StartAsyncCheck()
    {
        var level = m_GameLogicManager.GetNextLevelNumber();
        var pack = GetLevelDataPack(level);
        if (pack == -1) yield break;
        yield return LoadLevelPack(pack);
        var place = level - LevelPacks.Take(pack).Sum(earlier => earlier.m_LevelsAmount);
        if (place >= LevelPacks[pack].m_LevelsAmount / 2) yield return LoadLevelPack(pack + 1);
    }

    private void ReportMissing(string what)
    {
        if (m_Missing.Add(what)) Log.Error($"{what} does not exist in the collection.");
    }

    private void OnLevelPackLoaded(LevelPack? pack)
    {
        if (pack == null) return;
        m_GameLogicManager.AddLevelPack(pack.m_Levels);
        foreach (var seeds in pack.m_LevelsSeeds) m_GameLogicManager.AddLevelSeeds(seeds.f, seeds.s);
        foreach (var piece in pack.m_NeededPieces)
        {
            m_PieceAssets.Register(ContentFolder.Piece(piece), piece);
            m_PieceAssets.EnsureDownloaded(this, piece);
        }
    }
}
