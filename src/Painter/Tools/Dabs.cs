/*
 * Gathers brush marks in three parallel lists, one entry per mark in each, and paints them tinted,
 * in the order they were added, with one atlas call.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Many marks of one brush, laid down at once.</summary>
internal sealed class Dabs(Brushes.Kind kind)
{
    private readonly List<SKRect> m_Places = [];
    private readonly List<SKRotationScaleMatrix> m_Turns = [];
    private readonly List<SKColor> m_Colors = [];

    public void Add(Random random, float x, float y, float size, float angle, SKColor color)
    {
        var place = Brushes.Place(kind, random.Next(4));
        m_Places.Add(place);
        // The mark turns about the middle of its place on the sheet, so x and y are its centre.
        m_Turns.Add(SKRotationScaleMatrix.Create(size / Brushes.SIZE, angle, x, y, place.Width / 2, place.Height / 2));
        m_Colors.Add(color);
    }

    public void Draw(SKCanvas canvas)
    {
        if (m_Places.Count == 0) return;
        using var paint = new SKPaint { IsAntialias = false };
        canvas.DrawAtlas(
            Brushes.Sheet, [.. m_Places], [.. m_Turns], [.. m_Colors], SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
