using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>The names and colours of the rarities.</summary>
public sealed class RarityData
{
    public Dictionary<Global.RARITY, RarityDataDef> m_Rarities { get; init; } = [];

    /// <summary>Null for a rarity that is never shown.</summary>
    public RarityDataDef? GetRarityDataDef(Global.RARITY rarity) => m_Rarities.GetValueOrDefault(rarity);
}

public sealed record RarityDataDef(TextReference m_TidName, SKColor m_Color);
