namespace Starveil.Content;

/// <summary>Levels come in packs, which are loaded when a level in them is needed.</summary>
public sealed partial class OrrinDataManager
{
    /// <summary>The pack that holds a level; -1 for a level beyond the last one.</summary>
    public int GetLevelDataPack(int level) => throw new NotImplementedException();

    public bool IsDataPackLoaded(int index) => throw new NotImplementedException();

    /// <summary>Ends when the pack is loaded or cannot be.</summary>
    public IEnumerator LoadLevelPack(int index) => throw new NotImplementedException();

    /// <summary>Hands over what the player's test group plays as that level, or null when it cannot be had.</summary>
    public IEnumerator GetLevel(int level, Action<Level?> result) => throw new NotImplementedException();

    /// <summary>Makes sure that the next level is there, and fetches the pack after it once the player is half way through.</summary>
    public IEnumerator StartAsyncCheck() => throw new NotImplementedException();
}
