namespace Starveil.Content;

/// <summary>Where to download pictures, by name.</summary>
public sealed class RemoteSpritesCatalog
{
    public Dictionary<string, AssetReference> m_AssetReferences { get; init; } = [];
}
