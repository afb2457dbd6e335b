namespace Starveil.Engine;

/// <summary>What a layer draws on.</summary>
public sealed class Frame;
