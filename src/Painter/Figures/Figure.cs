using System.Globalization;
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>An animal, a person or a thing from the table of figures.</summary>
internal sealed class Figure(string home, float height)
{
    private readonly List<(string Name, float Height, List<(string Kind, SKColor Color, float[] Numbers)> Parts)> m_Poses = [("", height, [])];

    public static readonly Dictionary<string, Figure> All = Read();

    public IEnumerable<string> Poses => m_Poses.Select(pose => pose.Name);

    /// <summary>Where it lives: ground, water (on it), sea (in it) or air. Vehicles and other things have street or sky.</summary>
    public string Home => home;

    /// <summary>How tall it is when a door is 100.</summary>
    public float Height => height;

    /// <summary>Half its width when it is 1 tall, in its widest pose.</summary>
    public float Half => m_Half ??= m_Poses.Max(pose => pose.Height / height * pose.Parts.Where(part => part.Kind != "glow").Max(part =>
        Enumerable.Range(0, part.Numbers.Length).Max(i => Across(part.Kind, i) ? MathF.Abs(part.Numbers[i]) : 0))) / 100;

    private float? m_Half;

    private static bool Across(string kind, int i) => kind switch { "tube" or "dot" => i % 3 == 0, "line" => i % 2 == 1, _ => i % 2 == 0 };

    /// <summary>Whether the figure has this pose. <see cref="Pose"/> returns one for a number, so that they take turns.</summary>
    public bool Can(string pose) => m_Poses.Any(one => one.Name == pose);

    public string Pose(int nth, params string[] except) =>
        m_Poses.Where(one => !except.Contains(one.Name)).ToArray() is { Length: > 0 } some ? some[(nth & 0xFFFF) % some.Length].Name : "";

    /// <summary>Draws the figure, standing at x and foot. The height is that of its first pose; the other poses are in proportion.</summary>
    public void Draw(Easel e, float x, float foot, float tall, bool mirrored, SKColor? wished = null, string pose = "")
    {
        var (_, high, parts) = m_Poses.FirstOrDefault(one => one.Name == pose, m_Poses[0]);
        tall *= high / height;
        var main = parts.GroupBy(part => part.Color).OrderByDescending(group => group.Count(part => part.Kind is "tube" or "shape")).First().Key;
        e.At(x, foot, tall / 100, () =>
        {
            foreach (var (kind, own, n) in parts)
            {
                // Things only change their main colour: a yellow car keeps its black wheels.
                var isCoat = home is not ("street" or "sky") || own == main;
                var color = wished is { } wish && isCoat && kind is not ("dot" or "glow" or "line") ? Recoloured(own, main, wish) : own;
                switch (kind)
                {
                    case "tube": e.Solid(Paths.Tube(n), color, 0.75f); break;
                    case "shape": e.Solid(Paths.Smooth(n), color, 0.75f); break;
                    case "poly": e.Solid(Paths.Poly(n), color, 0.6f); break;
                    case "dot" when n[2] > 6:
                        e.Solid(Paths.Oval(n[0], n[1], n[2], n[2]), wished is { } w && isCoat ? Recoloured(own, main, w) : own, 0.75f);
                        break;
                    case "dot": e.Fill(Paths.Oval(n[0], n[1], n[2], n[2]), own.Blend(e.Seen(own), 0.5f)); break;
                    case "line": e.Line(Paths.Open(n[1..]), n[0], e.Seen(color)); break;
                    default: e.Glow(n[0], n[1], n[2], own.Fade(0.6f)); break;
                }
            }
        }, mirrored);
    }

    // Light parts of a coat stay light when the coat takes another colour.
    private static SKColor Recoloured(SKColor own, SKColor main, SKColor wish)
    {
        own.ToHsv(out _, out var saturation, out var value);
        main.ToHsv(out _, out _, out var level);
        return saturation < 18 && value > 85 ? own : wish.Lift(Math.Clamp((value - level) / 100, -0.5f, 0.5f));
    }

    private static Dictionary<string, Figure> Read()
    {
        Dictionary<string, Figure> all = [];
        Figure? figure = null;
        Tables.Read("figures.txt", line =>
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words[0] == "figure")
            {
                figure = new Figure(words[2], Number(words[3]));
                all[words[1]] = figure;
                return;
            }
            if (words[0] == "pose")
            {
                figure!.m_Poses.Add((words[1], Number(words[2]), []));
                return;
            }
            var numbers = string.Join(',', words[2..]).Split(',').Select(Number).ToArray();
            var first = words[0] == "line" ? 1 : 0;
            for (var i = first + 1; i < numbers.Length; i += words[0] == "tube" ? 3 : 2) numbers[i] = -numbers[i];     // y grows downwards
            figure!.m_Poses[^1].Parts.Add((words[0], Hex(Convert.ToUInt32(words[1], 16)), numbers));
        });
        return all;
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
