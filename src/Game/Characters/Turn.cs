using SkiaSharp;

namespace Starveil.Characters;

/// <summary>Where the head faces. Flat face parts are laid on a rounded skull, so they move correctly when it turns.</summary>
public readonly record struct Turn(float Side, float Up)
{
    public SKPoint At(float x, float y, float lift = 0)
    {
        float across = x / 122, down = (y + 8) / 192;
        return Spin(x, y, 96 * MathF.Sqrt(MathF.Max(0, 1 - across * across - down * down)) + lift);
    }

    /// <summary>Lays face parts on the skull: eyes, mouth, fringe. Lift raises them from it.</summary>
    internal SKPath Wrap(SKPath flat, float lift = 0)
    {
        var turn = this;
        return Shapes.Bend(flat, p => turn.At(p.X, p.Y, lift));
    }

    internal SKPath Wrap(string flat, float lift = 0)
    {
        using var path = Shapes.Svg(flat);
        return Wrap(path, lift);
    }

    /// <summary>Turns the outline of the face: the chin swings, the temples stay.</summary>
    internal SKPath Outline(SKPath flat)
    {
        var turn = this;
        return Shapes.Bend(flat, p =>
        {
            var low = MathF.Max(0, p.Y) / 155;
            return turn.Spin(p.X, p.Y, 52 * low * low + (p.X * turn.Side > 0 ? 14 : -4) * MathF.Min(1, MathF.Abs(p.X) / 40));
        });
    }

    /// <summary>Turns parts that have the same depth all over: ears, bun, back hair.</summary>
    internal SKPath Slide(SKPath flat, float depth)
    {
        var turn = this;
        return Shapes.Bend(flat, p => turn.Spin(p.X, p.Y, depth));
    }

    internal SKPath Slide(string flat, float depth)
    {
        using var path = Shapes.Svg(flat);
        return Slide(path, depth);
    }

    public SKPoint Spin(float x, float y, float depth) =>
        new(x * MathF.Cos(Side) + depth * MathF.Sin(Side), y * MathF.Cos(Up) - depth * MathF.Sin(Up));
}
