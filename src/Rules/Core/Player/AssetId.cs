namespace Starveil.Rules;

/// <summary>
/// Names one thing that a player owns, from anywhere. Compare two with ==: containers compare the objects, as in a
/// list that is edited while its elements are held elsewhere.
/// </summary>
#pragma warning disable CS0660, CS0661 // Equality is the operators' alone: an id may change while a container holds it.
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
