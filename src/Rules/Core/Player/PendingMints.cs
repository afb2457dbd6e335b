namespace Starveil.Rules;

/// <summary>The collectibles that the player asked to mint and that the marketplace has not confirmed yet.</summary>
public sealed class PendingMints
{
    /// <summary>The marketplace's mint id, by kind of collectible and by the collectible's id in the game.</summary>
    public Dictionary<Global.COLLECTIBLE_TYPE, Dictionary<string, string>> mints { get; set; } = [];

    /// <summary>Whether any mint was ever asked for in this run.</summary>
    public bool HasPendingMints() => mints.Count > 0;

    public bool HasPendingMints(Global.COLLECTIBLE_TYPE type) => mints.GetValueOrDefault(type) is { Count: > 0 };

    public void AddPendingMint(Global.COLLECTIBLE_TYPE type, string id, string mintId)
    {
        if (!mints.TryGetValue(type, out var ofType)) mints[type] = ofType = [];
        ofType.Add(id, mintId);
    }

    public void RemovePendingMint(Global.COLLECTIBLE_TYPE type, string id) => mints.GetValueOrDefault(type)?.Remove(id);

    /// <summary>Removes the mint from whichever kind of collectible it belongs to.</summary>
    public void RemovePendingMint(string mintId)
    {
        foreach (var ofType in mints.Values)
        {
            if (ofType.FirstOrDefault(mint => mint.Value == mintId).Key is { } id) ofType.Remove(id);
        }
    }

    public bool IsPendingMint(Global.COLLECTIBLE_TYPE type, string id, out string? mintId)
    {
        mintId = null;
        return mints.TryGetValue(type, out var ofType) && ofType.TryGetValue(id, out mintId);
    }
}
