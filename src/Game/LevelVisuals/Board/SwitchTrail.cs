using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>A light that flashes on the seam between two cells while they switch.</summary>
public sealed class SwitchTrail : Component
{
    /// <param name="position">The middle between the two cells, on the board.</param>
    /// <param name="duration">Seconds to come; it goes in as many.</param>
    public void Show(Vector3 position, bool horizontal, float duration) => throw new NotImplementedException();
}
