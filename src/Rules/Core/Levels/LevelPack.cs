namespace Starveil.Rules;

/// <summary>A run of levels that is loaded as one, with everything that they need.</summary>
public sealed class LevelPack
{
    public string m_Id = "";
    public List<LevelContainer> m_Levels = [];

    /// <summary>The editor ids of the pieces that any of the levels can use.</summary>
    public List<int> m_NeededPieces = [];

    /// <summary>The board seeds of a level's attempts, by level number.</summary>
    public List<Level.Pair<int, List<int>>> m_LevelsSeeds = [];
}
