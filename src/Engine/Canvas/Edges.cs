namespace Starveil.Engine;

/// <summary>Distances on the four sides of an element, in units of the logical screen. A single number applies to all sides.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    public Edges(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }

    public float Horizontal => Left + Right;
    public float Vertical => Top + Bottom;

    internal Vector2 Sum => new(Horizontal, Vertical);

    public static implicit operator Edges(float all) => new(all);
}
