namespace Starveil.Engine;

/// <summary>What the player does with pointer and keys.</summary>
public sealed class Input
{
    /// <summary>Delivers everything that happened since the last frame.</summary>
    internal void Update(World world) { }
}
