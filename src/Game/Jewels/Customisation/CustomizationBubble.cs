using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Stands beside the jewel for one part of it, and shows what that part wears.</summary>
public sealed class CustomizationBubble : Element
{
    public const float SIZE = 132;

    public CustomizationBubble() => (Active, Width, Height) = (false, SIZE, SIZE);

    /// <summary>The option that it stands for.</summary>
    public int PartIndex { get; private set; }

    /// <summary>Puts it into its parent: -1 to 1, from the middle to the right and up. At the edges it stays inside.</summary>
    public void SetPosition(Vector2 position)
    {
        Anchors = Anchors.Point((1 + position.X) / 2, (1 - position.Y) / 2);
        Pivot = new((1 + MathF.Sign(position.X)) / 2f, (1 - MathF.Sign(position.Y)) / 2f);
    }
}
