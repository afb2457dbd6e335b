namespace Starveil.Rules;

/// <summary>
/// What belongs to the player on this device and in this run, but not to their document: it is never saved, and a new
/// one starts whenever a document is installed.
/// </summary>
public sealed class PlayerLocalState
{
    // The last level, for the screens that show its result.
    public bool m_WonLastGame { get; set; }
    public int m_CoinsLastGame { get; set; }
    public int m_CustomizationCurrencyLastGame { get; set; }
    public int m_WealthLastGame { get; set; }

    /// <summary>The level chosen to play next; -1 for the player's current one.</summary>
    public int m_LevelToLoad { get; set; } = -1;

    public bool m_ComingBackFromMatch { get; set; }

    // What the login replied.
    public string? m_VelkId { get; set; } = "";
    public string? m_ParentalControlPinHash { get; set; } = "";
    public PendingMints? m_PendingMints { get; set; }

    /// <summary>Likes received while the player was away.</summary>
    public List<SocialPointsHistoryEntry>? m_PendingSocialPoints { get; set; }

    public Dictionary<string, (int, int, int)> m_PreGameEventStates { get; set; } = [];

    /// <summary>The pre-level boosters for the next level, in the order they were selected.</summary>
    public List<Booster.BOOSTER_TYPE_GENERIC> m_PreBoostersSelected { get; set; } = [];

    /// <summary>The favourites while the player edits them.</summary>
    public List<AssetId>? m_FavouriteJewels { get; set; }

    /// <summary>The gallery chosen while the player edits it.</summary>
    public string? m_GalleryId { get; set; }

    /// <summary>The address of a gallery picture that is being generated.</summary>
    public string? m_PendingGalleryUrl { get; set; } = "";

    public string? m_PendingGalleryGenerationId { get; set; } = "";

    public bool HasVelkId() => !string.IsNullOrEmpty(m_VelkId);

    public void SetPreBooster(Booster.BOOSTER_TYPE_GENERIC kind, bool selected)
    {
        if (!selected) m_PreBoostersSelected.Remove(kind);
        else if (!m_PreBoostersSelected.Contains(kind)) m_PreBoostersSelected.Add(kind);
    }

    public void SetGeneratedGalleryId(string? galleryId) => m_GalleryId = galleryId;

    public void ClearGalleryData()
    {
        m_GalleryId = null;
        m_FavouriteJewels = null;
    }

    public void SetFavouriteJewels(List<AssetId>? favouriteJewels) => m_FavouriteJewels = favouriteJewels?.ToList();

    public bool IsJewelFavourite(AssetId assetId) => IndexOfFavourite(assetId) >= 0;

    /// <summary>Adds a jewel that is not yet a favourite, while there is room for one.</summary>
    public bool MakeJewelFavourite(AssetId assetId)
    {
        if (m_FavouriteJewels is not { Count: < Global.MAX_FAVOURITE_JEWELS }) return false;
        m_FavouriteJewels.Add(assetId);
        return true;
    }

    /// <summary>Removes a favourite; the last one stays.</summary>
    public bool RemoveJewelFavourite(AssetId assetId)
    {
        var index = IndexOfFavourite(assetId);
        if (index < 0 || m_FavouriteJewels!.Count <= 1) return false;
        m_FavouriteJewels.RemoveAt(index);
        return true;
    }

    /// <summary>Puts a jewel in the place of another.</summary>
    public bool ReplaceJewelFavourite(AssetId assetId, AssetId jewelToReplace)
    {
        var index = IndexOfFavourite(jewelToReplace);
        if (index < 0) return false;
        m_FavouriteJewels![index] = assetId;
        return true;
    }

    public bool SwapJewelFavouritePositions(AssetId assetId, AssetId jewelToSwap)
    {
        var (first, second) = (IndexOfFavourite(assetId), IndexOfFavourite(jewelToSwap));
        if (first < 0 || second < 0 || first == second) return false;
        (m_FavouriteJewels![first], m_FavouriteJewels[second]) = (jewelToSwap, assetId);
        return true;
    }

    /// <summary>Moves a favourite; those between its old and its new position close up.</summary>
    public bool MoveJewelFavouriteToPosition(AssetId assetId, int targetPosition)
    {
        var index = IndexOfFavourite(assetId);
        if (index < 0 || m_FavouriteJewels!.Count <= 1 || targetPosition < 0 || targetPosition >= m_FavouriteJewels.Count) return false;
        var moved = m_FavouriteJewels[index];
        m_FavouriteJewels.RemoveAt(index);
        m_FavouriteJewels.Insert(targetPosition, moved);
        return true;
    }

    /// <summary>Whether the marketplace has yet to confirm the jewel's mint.</summary>
    public bool IsPendingMint(JewelData jewelData, out string? mintId)
    {
        mintId = null;
        return m_PendingMints?.IsPendingMint(Global.COLLECTIBLE_TYPE.JEWELS, $"{jewelData.defId}_{jewelData.instanceId}", out mintId) == true;
    }

    private int IndexOfFavourite(AssetId assetId) => m_FavouriteJewels?.FindIndex(favourite => favourite == assetId) ?? -1;
}

/// <summary>The likes that one jewel received.</summary>
public sealed class SocialPointsHistoryEntry
{
    public AssetId? assetId { get; set; }
    public int count { get; set; }

    /// <summary>The players who gave the likes.</summary>
    public List<string>? userIds { get; set; }
}
