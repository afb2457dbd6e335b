namespace Starveil.Content;

/// <summary>Where the pictures are that come over the network, by name.</summary>
public sealed class RemoteSpritesCatalog
{
    public Dictionary<string, AssetReference> m_AssetReferences { get; init; } = [];
}
