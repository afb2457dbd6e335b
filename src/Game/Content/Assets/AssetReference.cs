namespace Starveil.Content;

/// <summary>Where an asset is found: whose it is, such as "levels" or "piece", and its name there. The default one leads nowhere.</summary>
public readonly record struct AssetReference(string Source, string Name)
{
    public bool IsValid => Source != null;

    public override string ToString() => IsValid ? $"{Source}/{Name}".TrimEnd('/') : "nothing";
}
