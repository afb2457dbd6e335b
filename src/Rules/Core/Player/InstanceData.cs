namespace Starveil.Rules;

/// <summary>One copy of a catalogue definition that the player owns.</summary>
public class InstanceData
{
    public int defId { get; set; }

    /// <summary>The number of the copy, which is unique among the player's copies of a definition that aren't collectibles.</summary>
    public string? instanceId { get; set; }

    /// <summary>Present once the instance has been minted as a collectible.</summary>
    public CollectibleData? collectibleData { get; set; }

    public bool IsCollectible() => collectibleData != null;

    public string? GetCollectibleId() => collectibleData?.id;

    public AssetId GetAssetId() => new() { defId = defId, id = CurrentId, collectible = IsCollectible() };

    public virtual bool IsEqual(InstanceData? other) => other != null && IsNamed(other.defId, other.CurrentId, other.IsCollectible());

    public virtual bool IsEqual(AssetId? assetId) => assetId is not null && IsNamed(assetId.defId, assetId.id, assetId.collectible);

    private string? CurrentId => collectibleData != null ? collectibleData.id : instanceId;

    private bool IsNamed(int otherDefId, string? otherId, bool otherIsCollectible) =>
        defId == otherDefId && IsCollectible() == otherIsCollectible && CurrentId == otherId;
}

/// <summary>What the marketplace knows about a minted instance.</summary>
public sealed class CollectibleData
{
    public string? id { get; set; }

    /// <summary>The serial number.</summary>
    public long number { get; set; }

    /// <summary>How many of the collectible there are, when that is known.</summary>
    public long? supply { get; set; }

    public DateTimeOffset mintDate { get; set; } = GameClock.UtcNow;
}
