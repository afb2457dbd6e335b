using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>
/// The picture that is being painted: its light, its depth, and the ways to put colour on it. Coordinates are in pixels, so 540 is the middle. Things
/// that run out of the picture end a little beyond 0, 1080 or 1920.
/// </summary>
internal sealed partial class Easel(SKCanvas canvas, SKSurface surface, Light light, int seed) : IDisposable
{
    public const float WIDTH = 1080, HEIGHT = 1920;

    private readonly List<(SKPoint At, float Radius, SKColor Color)> m_Glows = [];
    private readonly List<(SKPoint At, float Radius)> m_Sparkles = [];

    private SKBitmap? m_Before;
    private (int Glows, int Sparkles) m_Settled;

    public SKCanvas Canvas => canvas;

    public Light Light => light;

    public Random Random { get; set; } = new(seed);

    public int Seed => seed;

    /// <summary>How far away the things are that are being painted: 0 at the viewer's feet, 1 lost in the haze.</summary>
    public float Depth { get; set; }

    /// <summary>Where the land begins.</summary>
    public float Horizon { get; set; } = 1080;

    /// <summary>The colour of roofs, doors and flowers when the words ask for one.</summary>
    public SKColor? Accent { get; set; }

    /// <summary>What the ground is made of.</summary>
    public Soil Soil { get; set; } = Soil.Grass;

    /// <summary>Where the door is, how wide it is, and how the way to it winds.</summary>
    public SKPoint Foot { get; set; } = new(540, 1290);

    public float DoorWidth { get; set; } = 150;

    public float Bend { get; set; } = 1;

    public float WayWidth { get; set; } = 1;

    /// <summary>Replaces the usual course of the way. Returns the middle of the way at a height, and half its width there.</summary>
    public Func<float, (float X, float Half)>? Trail { get; set; }

    /// <summary>The part of the picture where the weather can be seen, if the viewer is under a roof; null for all of it.</summary>
    public SKPath? Opening { get; set; }

    /// <summary>A small animal that keeps the viewer company indoors.</summary>
    public Named? Guest { get; set; }

    /// <summary>What the words exclude. The painters must not add it as decoration.</summary>
    public HashSet<string> Unwanted { get; init; } = [];

    /// <summary>From the threshold to the lower edge of the picture.</summary>
    public float Reach => HEIGHT + 10 - Foot.Y;

    /// <summary>How near the ground at this height of the picture is to the viewer: 0 at the threshold, 1 at the lower edge.</summary>
    public float Near(float y) => (y - Foot.Y) / Reach;

    /// <summary>How far the ground is level on both sides of the door, if the door is on a summit or an islet.</summary>
    public float? Plateau { get; set; }

    /// <summary>The upper edge of the ground, if it falls away from the door.</summary>
    public Func<float, float>? Slope { get; set; }

    /// <summary>Whether steps lead up to the door instead of a path.</summary>
    public bool Stairs { get; set; }

    /// <summary>Whether water in front of the entrance reflects it.</summary>
    public bool Pool { get; set; }

    public bool Snowy { get; set; }

    /// <summary>spring, summer, autumn or winter.</summary>
    public string Season { get; set; } = "summer";

    /// <summary>-1 when the light comes from the left, 1 from the right.</summary>
    public float Side => light.At.X < WIDTH / 2 ? -1 : 1;

    /// <summary>Returns the x nearest to the given one at which a thing is not cut off. room is the space that it needs on each side.</summary>
    public static float Inside(float x, float room) => room >= WIDTH / 2 ? WIDTH / 2 : Math.Clamp(x, room, WIDTH - room);

    public float Between(float low, float high) => low + (high - low) * Random.NextSingle();

    public bool Chance(float share) => Random.NextSingle() < share;

    /// <summary>A thing's own colour as it looks here: in this light and through this much air.</summary>
    public SKColor Seen(SKColor own) => own.In(light.Day).Blend(light.Haze.WithAlpha(own.Alpha), Depth);

    public SKColor Seen(uint own) => Seen(Hex(own));

    public SKColor Lit(SKColor own) => own.In(light.Day).Blend(light.Sun.WithAlpha(own.Alpha), 0.34f).Blend(light.Haze.WithAlpha(own.Alpha), Depth);

    /// <summary>
    /// Returns the lit or the shaded colour of a thing, at random, for a single brush mark. lift makes the shaded colour lighter or darker.
    /// </summary>
    public SKColor Broken(SKColor own, float lit = 0.5f, float lift = 0) => Chance(lit) ? Lit(own) : Shaded(own.Lift(lift));

    public SKColor Shaded(SKColor own) => own.In(light.Day).Blend(light.Shade.WithAlpha(own.Alpha), 0.55f).Blend(light.Haze.WithAlpha(own.Alpha), Depth);

    public void Fill(SKPath path, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawPath(path, paint);
        path.Dispose();
    }

    /// <summary>A solid thing: bright towards the light, dark away from it.</summary>
    public void Solid(SKPath path, SKColor own, float form = 1)
    {
        var box = path.Bounds;
        SKPoint from = new(box.MidX + Side * box.Width * 0.5f, box.Top), to = new(box.MidX - Side * box.Width * 0.45f, box.Bottom);
        SKColor middle = Seen(own);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(
                from, to, [middle.Blend(Lit(own), form), middle, middle.Blend(Shaded(own), form)], [0, 0.42f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawPath(path, paint);
        path.Dispose();
    }

    /// <summary>An upright round thing: a tower, a column, a trunk.</summary>
    public void Turned(SKPath path, SKColor own)
    {
        var box = path.Bounds;
        SKPoint from = new(box.MidX + Side * box.Width / 2, 0), to = new(box.MidX - Side * box.Width / 2, 0);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(
                from, to, [Seen(own), Lit(own), Seen(own), Shaded(own), Shaded(own).Blend(Seen(own), 0.3f)],
                [0, 0.2f, 0.48f, 0.86f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawPath(path, paint);
        path.Dispose();
    }

    public void Line(SKPath path, float thick, SKColor color)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = thick,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
        path.Dispose();
    }

    public void Down(SKPath path, params SKColor[] colors)
    {
        var box = path.Bounds;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), colors, SKShaderTileMode.Clamp),
        };
        canvas.DrawPath(path, paint);
        path.Dispose();
    }

    /// <summary>Paints many marks of one brush. The callback returns the place, size, angle and colour of each.</summary>
    public void Scatter(Brushes.Kind kind, int count, Func<int, (float X, float Y, float Size, float Angle, SKColor Color)> mark)
    {
        var marks = new Dabs(kind);
        for (var i = 0; i < count; i++)
        {
            var (x, y, size, angle, color) = mark(i);
            marks.Add(Random, x, y, size, angle, color);
        }
        marks.Draw(canvas);
    }

    /// <summary>Paints only inside an outline.</summary>
    public void Within(SKPath outline, Action paint)
    {
        canvas.Save();
        canvas.ClipPath(outline, SKClipOperation.Intersect, true);
        paint();
        canvas.Restore();
        outline.Dispose();
    }

    /// <summary>Paints with another origin and size.</summary>
    public void At(float x, float y, float size, Action paint, bool mirrored = false, float turn = 0)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(mirrored ? -size : size, size);
        paint();
        canvas.Restore();
    }

    /// <summary>Paints something and gives it a bright edge where the light grazes it.</summary>
    public void Rimmed(Action paint, float width = 2.5f, float strength = 0.8f)
    {
        using var recorder = new SKPictureRecorder();
        var own = canvas;
        canvas = recorder.BeginRecording(new SKRect(-4000, -4000, 4000, 4000));
        canvas.SetMatrix(own.TotalMatrix);
        paint();
        using var picture = recorder.EndRecording();
        canvas = own;
        canvas.Save();
        canvas.ResetMatrix();
        using (var rim = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateBlendMode(light.Sun.Blend(light.Haze, 0.2f + Depth * 0.6f).Fade(1), SKBlendMode.SrcIn),
            Color = SKColors.White.Fade(strength * (1 - Depth)),
        })
        {
            canvas.Translate(Side * width, -width * 0.8f);
            canvas.DrawPicture(picture, rim);
            canvas.Translate(-Side * width, width * 0.8f);
        }
        canvas.DrawPicture(picture);
        canvas.Restore();
    }

    /// <summary>Returns the outline of what the action would paint, without painting it.</summary>
    public Outline Trace(Action paint, float? arches = null)
    {
        var (own, random, lamps, glints) = (canvas, Random, m_Glows.Count, m_Sparkles.Count);
        using var recorder = new SKPictureRecorder();
        canvas = recorder.BeginRecording(new SKRect(-4000, -4000, 4000, 4000));
        Random = new Random(seed);
        paint();
        using var picture = recorder.EndRecording();
        (canvas, Random) = (own, random);
        m_Glows.RemoveRange(lamps, m_Glows.Count - lamps);
        m_Sparkles.RemoveRange(glints, m_Sparkles.Count - glints);
        return new Outline(picture) { Arches = arches };
    }

    /// <summary>Paints light that becomes part of the colours under the brush strokes.</summary>
    public void Shine(float x, float y, float radius, SKColor color, SKBlendMode mode = SKBlendMode.Screen, float flat = 1)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(1, flat);
        using var paint = new SKPaint
        {
            BlendMode = mode,
            Shader = SKShader.CreateRadialGradient(
                new(0, 0), radius, [color, color.Fade(color.Alpha / 255f * 0.45f), color.WithAlpha(0)], [0, 0.35f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawCircle(0, 0, radius, paint);
        canvas.Restore();
    }

    /// <summary>Adds the glow of a lamp, fire or window, which is painted over the finished strokes.</summary>
    public void Glow(float x, float y, float radius, SKColor color) =>
        m_Glows.Add((canvas.TotalMatrix.MapPoint(x, y), radius * Scale(x, y), color.Fade(color.Alpha / 255f * (1 - Depth * 0.5f))));

    /// <summary>Returns how large a thing at this point appears, even on a wall in perspective.</summary>
    private float Scale(float x, float y)
    {
        var matrix = canvas.TotalMatrix;
        return SKPoint.Distance(matrix.MapPoint(x, y - 2), matrix.MapPoint(x, y + 2)) / 4;
    }

    /// <summary>A glint of a jewel.</summary>
    public void Sparkle(float x, float y, float radius) => m_Sparkles.Add((canvas.TotalMatrix.MapPoint(x, y), radius * Scale(x, y)));

    /// <summary>Removes the glow of lamps that have been painted over since the last call.</summary>
    public void Settle()
    {
        using var picture = surface.Snapshot();
        var now = Small(picture, SKSamplingOptions.Default);
        if (m_Before is { } then)
        {
            bool Hidden(SKPoint at)
            {
                int x = Math.Clamp((int)at.X / 4, 0, now.Width - 1), y = Math.Clamp((int)at.Y / 4, 0, now.Height - 1);
                SKColor a = then.GetPixel(x, y), b = now.GetPixel(x, y);
                return Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) > 110;
            }
            for (var i = m_Settled.Glows - 1; i >= 0; i--) if (Hidden(m_Glows[i].At)) m_Glows.RemoveAt(i);
            for (var i = m_Settled.Sparkles - 1; i >= 0; i--) if (Hidden(m_Sparkles[i].At)) m_Sparkles.RemoveAt(i);
            then.Dispose();
        }
        (m_Before, m_Settled) = (now, (m_Glows.Count, m_Sparkles.Count));
    }

    public void LightUp()
    {
        foreach (var (at, radius, color) in m_Glows) Shine(at.X, at.Y, radius, color);
        foreach (var (at, radius) in m_Sparkles)
        {
            Shine(at.X, at.Y, radius * 1.3f, SKColors.White.Fade(0.6f));
            Fill(Paths.Star(at.X, at.Y, radius, 4, 0.09f), SKColors.White);
        }
    }

    /// <summary>Land from one side of the picture to the other, from its upper edge down to the viewer.</summary>
    public static SKPath Below(Func<float, float> top, float step)
    {
        List<float> line = [-20, HEIGHT + 20];
        for (var x = -20f; x <= WIDTH + 20; x += step) line.AddRange([x, top(x)]);
        return Paths.Poly([.. line, WIDTH + 20, HEIGHT + 20]);
    }

    public void Dispose()
    {
        m_Sky?.Dispose();
        m_Before?.Dispose();
        Opening?.Dispose();
    }

    /// <summary>The picture as it is now, to be used again as a reflection.</summary>
    public SKImage Snapshot() => surface.Snapshot();
}

/// <summary>What the ground is made of.</summary>
internal enum Soil { Grass, Stone, Sand, Snow, Sea, Rock, Cloud, Water }
