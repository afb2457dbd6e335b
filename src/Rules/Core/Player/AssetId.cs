namespace Starveil.Rules;

/// <summary>
/// The id of one thing that a player owns. Compare ids with ==. Equals and containers compare references, so that an id can be found in a list even
/// while it is being changed.
/// </summary>
#pragma warning disable CS0660, CS0661 // Only the operators compare values, because an id may change while it is in a container.
public sealed class AssetId
#pragma warning restore CS0660, CS0661
{
    public int defId { get; set; }

    /// <summary>The collectible's id on the marketplace, or the instance id.</summary>
    public string? id { get; set; }

    public bool collectible { get; set; }

    public static bool operator ==(AssetId? a, AssetId? b) =>
        a is null || b is null ? a is null && b is null : a.defId == b.defId && a.id == b.id && a.collectible == b.collectible;

    public static bool operator !=(AssetId? a, AssetId? b) => !(a == b);
}
