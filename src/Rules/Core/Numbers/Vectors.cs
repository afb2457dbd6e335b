namespace Starveil.Rules;

/// <summary>A cell of the board: column from the left, row from the bottom.</summary>
public struct Vector2Int(int x, int y) : IEquatable<Vector2Int>
{
    public int x { get; set; } = x;
    public int y { get; set; } = y;

    /// <summary>The cell nearest to a position, halves away from zero.</summary>
    public Vector2Int(double x, double y) : this((int)DMath.Round(x, 0), (int)DMath.Round(y, 0)) { }

    public void Copy(int valueX, int valueY) => (x, y) = (valueX, valueY);

    public readonly double Distance(int otherX, int otherY) => Math.Sqrt(Square((double)otherX - x) + Square((double)otherY - y));
    public readonly double Distance(Vector2Int pos) => Distance(pos.x, pos.y);

    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(unchecked(a.x + b.x), unchecked(a.y + b.y));
    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(unchecked(a.x - b.x), unchecked(a.y - b.y));
    public static bool operator ==(Vector2Int a, Vector2Int b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(Vector2Int a, Vector2Int b) => !(a == b);

    public readonly bool Equals(Vector2Int other) => this == other;
    public override readonly bool Equals(object? obj) => obj is Vector2Int other && this == other;
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => $"({x}, {y})";

    private static double Square(double value) => value * value;
}

/// <summary>The continuous position of a falling piece.</summary>
public struct Vector2Double(double x, double y)
{
    public double x = x;
    public double y = y;

    public readonly double Distance(double otherX, double otherY) => Math.Sqrt((otherX - x) * (otherX - x) + (otherY - y) * (otherY - y));
}

/// <summary>The position of a travelling effect.</summary>
public struct Vector2Float(float x, float y)
{
    public float x = x;
    public float y = y;

    public readonly double Distance(float otherX, float otherY)
    {
        // The differences are taken in single precision, everything after them in double.
        double dx = otherX - x, dy = otherY - y;
        return Math.Sqrt(dx * dx + dy * dy);
    }
}

/// <summary>A position in decimal numbers.</summary>
public struct Vector2Decimal(decimal x, decimal y)
{
    public decimal x = x;
    public decimal y = y;
}
