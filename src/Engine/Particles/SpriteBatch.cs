using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Draws many small pictures of one sheet in a single call. The canvas accepts whole arrays only, so there is one shared batch for every power
/// of two, and entries that are not needed have no size.
/// </summary>
internal sealed class SpriteBatch(int capacity)
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKPaint Covering = new(), Glowing = new() { BlendMode = SKBlendMode.Plus };

    [ThreadStatic] private static SpriteBatch?[]? t_Shared;

    private readonly SKRect[] m_Sources = new SKRect[capacity];
    private readonly SKRotationScaleMatrix[] m_Places = new SKRotationScaleMatrix[capacity];
    private readonly SKColor[] m_Colors = new SKColor[capacity];

    public static SpriteBatch For(int count)
    {
        var power = BitOperations.Log2(BitOperations.RoundUpToPowerOf2((uint)Math.Max(count, 8)));
        return (t_Shared ??= new SpriteBatch?[32])[power] ??= new SpriteBatch(1 << power);
    }

    /// <param name="area">The picture, in pixels of the full sheet.</param>
    /// <param name="size">The width at which the picture is shown.</param>
    /// <param name="angle">Degrees, clockwise.</param>
    public void Set(int index, SKRect area, Vector2 middle, float size, float angle, SKColor color)
    {
        m_Sources[index] = area;
        m_Places[index] = SKRotationScaleMatrix.CreateDegrees(size / area.Width, angle, middle.X, middle.Y, area.Width / 2, area.Height / 2);
        m_Colors[index] = color;
    }

    public void Draw(SKCanvas canvas, SpriteSheet sheet, int count, bool glows)
    {
        m_Places.AsSpan(count).Clear();
        if (sheet.Scale != 1) FitTo(sheet.Scale, count);
        canvas.DrawAtlas(sheet.Fitted, m_Sources, m_Places, m_Colors, SKBlendMode.Modulate, Smooth, glows ? Glowing : Covering);
    }

    private void FitTo(float scale, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var source = m_Sources[i];
            m_Sources[i] = new SKRect(source.Left * scale, source.Top * scale, source.Right * scale, source.Bottom * scale);
            m_Places[i] = m_Places[i] with { SCos = m_Places[i].SCos / scale, SSin = m_Places[i].SSin / scale };
        }
    }
}
