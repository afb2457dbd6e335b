namespace Starveil.Content;

/// <summary>The location of an asset: its source, such as "levels" or "piece", and its name there. The default value refers to nothing.</summary>
public readonly record struct AssetReference(string Source, string Name)
{
    public bool IsValid => Source != null;

    public override string ToString() => IsValid ? $"{Source}/{Name}".TrimEnd('/') : "nothing";
}
