using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Sees the buttons in a picture as a person does: shapes of a certain size that are filled with one of the colours of buttons.</summary>
internal static class Eyes
{
    // Looking at one pixel in each square of this many is enough, and quick.
    private const int Step = 3;
    private const float LeastFilled = 0.35f;
    private const int MostDifference = 14;

    /// <summary>Where the buttons of a colour are, in pixels. Those behind a popup are dark and don't count.</summary>
    /// <param name="size">The least width and height.</param>
    public static List<SKRectI> FindButtons(SKBitmap picture, Tone tone, SKSizeI size) => FindShapes(picture, colour => IsFace(colour, tone), size);

    /// <summary>Where the white gloves of hands are that show something. No paper and no letter is as blue.</summary>
    public static List<SKRectI> FindGloves(SKBitmap picture)
    {
        return FindShapes(picture, IsGlove, new SKSizeI(36, 27));

        static bool IsGlove(SKColor colour) =>
            colour is { Red: > 200, Green: > 190 } && colour.Blue > colour.Green + 4 && colour.Blue > colour.Red - 3;
    }

    private static List<SKRectI> FindShapes(SKBitmap picture, Func<SKColor, bool> isPart, SKSizeI size)
    {
        var (columns, rows) = (picture.Width / Step, picture.Height / Step);
        var isFace = new bool[columns, rows];
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < columns; x++) isFace[x, y] = isPart(picture.GetPixel(x * Step, y * Step));

        var found = new List<SKRectI>();
        for (var y = 0; y < rows; y++)
        {
            for (var x = 0; x < columns; x++)
            {
                if (!isFace[x, y]) continue;
                var (area, filled) = TakeShape(isFace, x, y);
                if (area.Width * Step >= size.Width && area.Height * Step >= size.Height && filled > LeastFilled * area.Width * area.Height)
                    found.Add(new SKRectI(area.Left * Step, area.Top * Step, area.Right * Step, area.Bottom * Step));
            }
        }
        return found;
    }

    /// <summary>The face of a button goes from the light colour of its tone to the base.</summary>
    private static bool IsFace(SKColor colour, Tone tone)
    {
        var (light, dark) = (tone.Light, tone.Base);
        var share = Math.Clamp((colour.Green - dark.Green) / (float)(light.Green - dark.Green), 0, 1);
        return IsNear(colour.Red, dark.Red, light.Red) && IsNear(colour.Green, dark.Green, light.Green) && IsNear(colour.Blue, dark.Blue, light.Blue);

        bool IsNear(byte value, byte from, byte to) => Math.Abs(value - (from + (to - from) * share)) <= MostDifference;
    }

    /// <summary>The connected shape at a place, which is taken out of the picture.</summary>
    private static (SKRectI Area, int Filled) TakeShape(bool[,] isFace, int x, int y)
    {
        var area = SKRectI.Create(x, y, 1, 1);
        var filled = 0;
        var open = new Stack<(int X, int Y)>([(x, y)]);
        while (open.TryPop(out var place))
        {
            if (place.X < 0 || place.Y < 0 || place.X >= isFace.GetLength(0) || place.Y >= isFace.GetLength(1) || !isFace[place.X, place.Y]) continue;
            isFace[place.X, place.Y] = false;
            filled++;
            area.Union(SKRectI.Create(place.X, place.Y, 1, 1));
            open.Push((place.X - 1, place.Y));
            open.Push((place.X + 1, place.Y));
            open.Push((place.X, place.Y - 1));
            open.Push((place.X, place.Y + 1));
        }
        return (area, filled);
    }
}
