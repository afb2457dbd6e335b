namespace Starveil.Jewels;

/// <summary>What the materials of jewels are called and how they look.</summary>
public sealed class JewelMaterialData;
