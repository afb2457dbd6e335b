/*
 * Builds models of coins and containers out of simple shapes. Prepare runs Build, where a switch
 * on the index calls Coin, Stack, Heap, Purse, Till and Chest, which add their shapes to the mesh
 * builders in m_Parts. The pieces of containers get builders of their own, while coins share one
 * until it is full. The function that Prepare returns turns the builders into a JewelModel, so the
 * uploads happen there.
 */
using System.Collections.Immutable;
using System.Numerics;
using Starveil.Jewels;

namespace Starveil.Shop;

/// <summary>
/// Seven models with more and more gold, from three coins to an overflowing chest. They stand for the amounts of coins that are for sale.
/// </summary>
public sealed class CoinHoard
{
    /// <summary>The largest amount of coins that each model stands for.</summary>
    public static readonly ImmutableArray<int> Amounts = [300, 1000, 3300, 6000, 13000, 28000, 75000];

    /// <summary>
    /// Thickness is half of a coin's height, as its profile runs from -1 to 1 times this value. A
    /// coin is thus 0.068 high and 0.60 wide.
    /// </summary>
    private const float Radius = 0.30f, Thickness = 0.034f;
    private const int MostCoinsInMesh = 180, SidesOfCoin = 22;

    // How far coins tilt with the slope of a heap: 0 to lie flat, 1 to follow it completely.
    private const float Slant = 0.75f;

    private static readonly Look Gold = new(Substance.METAL, new(1, 0.68f, 0.27f));
    private static readonly Look Velvet = new(Substance.CLOTH, new(0.42f, 0.03f, 0.13f));
    private static readonly Look Lining = new(Substance.CLOTH, new(0.62f, 0.10f, 0.24f));

    private readonly List<(Look Look, MeshBuilder Mesh)> m_Parts = [];
    /// <summary>
    /// The fixed seed gives a model the same shape each time. Coins draw from it in turn, so an
    /// extra coin or Jitter call changes the pose of those built after it.
    /// </summary>
    private readonly Random m_Random = new(7);
    private MeshBuilder? m_Coins;
    private int m_CoinsInMesh;

    private CoinHoard() { }

    /// <summary>
    /// Builds a model, which takes a while and can run on any thread. The returned function finishes it and has to run on the main thread.
    /// </summary>
    /// <param name="index">The index of the model. Higher ones have more gold.</param>
    public static Func<JewelModel> Prepare(int index)
    {
        var hoard = new CoinHoard();
        hoard.Build(index);
        return () => new JewelModel(new JewelRecipe(null, -1, "Hoard", "SAMPLE"), [.. hoard.m_Parts.Select(part => Finish(part.Look, part.Mesh))]);
    }

    /// <summary>Returns a view that shows the whole model, a little from above.</summary>
    public static View Frame(JewelModel hoard)
    {
        var (low, high) = hoard.Bounds;
        Vector3 middle = (low + high) / 2, half = (high - low) / 2;
        // The view comes from (0, 4.2, 8), about 9.04 away, so height counts roughly 8 / 9.04 and
        // depth 4.2 / 9.04 in the picture, hence 0.88 and 0.47. The larger of the two half sizes
        // is taken, plus a tenth as a margin.
        return View.From(middle + new Vector3(0, 4.2f, 8), middle, MathF.Max(half.X, half.Y * 0.88f + half.Z * 0.47f) * 1.1f);
    }

    private static JewelPart Finish(Look look, MeshBuilder mesh) =>
        new(new MaterialSlot('A', look.Substance, "", 1), 0, mesh.Upload(), [],
            mesh.Positions.Aggregate(Vector3.Min), mesh.Positions.Aggregate(Vector3.Max), ImmutableArray<Vector3>.Empty)
        { Look = look };

    private void Build(int index)
    {
        switch (index)
        {
            case 0:
                Coin(new(-0.30f, 0, 0.1f));
                Coin(new(0.26f, 0, 0.25f));
                Coin(new(0, 0.27f, -0.12f), Vector3.Normalize(new(0.12f, 0.42f, 1)));
                break;
            case 1:
                Heap(default, 0.66f, 0.40f, 26);
                Coin(new(0.86f, 0, 0.28f));
                Coin(new(-0.80f, 0, 0.36f));
                break;
            case 2:
                Purse();
                Stack(new(0.92f, 0, 0.34f), 3);
                Coin(new(-0.86f, 0, 0.52f));
                Coin(new(-0.50f, 0, 0.84f));
                break;
            case 3:
                Till();
                break;
            case 4:
                Chest(default, 0.36f);
                Stack(new(1.02f, 0, 0.86f), 3);
                Coin(new(-0.90f, 0, 0.98f));
                break;
            case 5:
                Chest(new(0, 0, -0.2f), 0.56f);
                Stack(new(1.28f, 0, 0.42f), 7);
                Stack(new(0.98f, 0, 0.88f), 4);
                Stack(new(-1.26f, 0, 0.48f), 5);
                Heap(new(-0.42f, 0, 0.94f), 0.52f, 0.24f, 18);
                break;
            default:
                Chest(new(0, 0.52f, -0.5f), 0.62f);
                Heap(new(0, 0, 0.1f), 1.70f, 0.86f, 150);
                // The term i * 3 % 5 gives 0, 3, 1, 4, 2, so the stacks are 3, 6, 4, 7 and 5 coins
                // high.
                for (var i = 0; i < 5; i++) Stack(new(-1.62f + i * 0.81f, 0, 1.26f + 0.16f * MathF.Sin(i * 2.2f)), 3 + i * 3 % 5);
                break;
        }
    }

    /// <summary>A coin lying on the ground or on another one.</summary>
    private void Coin(Vector3 at) => Coin(at + Vector3.UnitY * Thickness, Vector3.UnitY);

    private void Coin(Vector3 at, Vector3 face)
    {
        // The 181st coin starts a new mesh and counts as its first. Only the largest model gets
        // there: its 42 + 150 + 25 = 217 coins fill meshes of 180 and 37.
        if (m_Coins == null || ++m_CoinsInMesh > MostCoinsInMesh) (m_Coins, m_CoinsInMesh) = (Part(Gold), 1);
        // The turn about the coin's own axis comes first, so the stars on neighbouring coins point
        // in different directions.
        m_Coins.Pose = Matrix4x4.CreateRotationZ(Jitter(3)) * Placement.Facing(at, face);
        (float R, float H)[] profile =
        [
            (0, -0.5f), (0.72f, -0.5f), (0.78f, -1), (0.95f, -1), (1, -0.7f), (1, 0.7f), (0.95f, 1), (0.78f, 1), (0.72f, 0.5f), (0, 0.5f),
        ];
        m_Coins.Lathe(profile.Select(p => new Vector2(p.R * Radius, p.H * Thickness)), SidesOfCoin);
        // The mint mark is a four-pointed star.
        var top = Vector3.UnitZ * Thickness * 1.9f;
        // Long and short tips alternate, and ray 8 falls on ray 0, which closes the star. Its peak
        // lies at 1.9 times Thickness, above the coin's rim at 1.
        for (var ray = 0; ray < 8; ray++)
        {
            Vector3 a = Tip(ray), b = Tip(ray + 1);
            m_Coins.Polygon([a, b, top], Vector3.Normalize(Vector3.Cross(b - a, top - a)));
        }

        static Vector3 Tip(int ray)
        {
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / 8);
            return new Vector3(cos, sin, 0) * Radius * (ray % 2 == 0 ? 0.60f : 0.18f) + Vector3.UnitZ * Thickness * 0.5f;
        }
    }

    private void Stack(Vector3 foot, int count)
    {
        // The first centre is one Thickness up, so that coin rests on the foot. Steps of 2.15
        // leave a gap of 0.15 between coins that are 2 high, which keeps their faces apart.
        for (var i = 0; i < count; i++) Coin(foot + new Vector3(Jitter(0.025f), Thickness + i * Thickness * 2.15f, Jitter(0.025f)), Vector3.UnitY);
    }

    /// <summary>A dome of coins lying on one another.</summary>
    private void Heap(Vector3 foot, float width, float height, int count, float depth = 1)
    {
        const float goldenAngle = 2.39996f;
        for (var i = 0; i < count; i++)
        {
            // The square root spreads the coins evenly over the area instead of crowding them in
            // the middle. With 26 coins it runs from 0.12 to 0.99.
            var away = MathF.Sqrt((i + 0.4f) / count);
            var (sin, cos) = MathF.SinCos(i * goldenAngle);
            // The steepness of the dome at this point, weakened by Slant. At the edge of a heap
            // 0.66 wide and 0.40 high it is 2 * 0.40 / 0.66 * 0.75 = 0.91.
            var slope = height * 2 * away / width * Slant;
            Coin(foot + new Vector3(cos * away * width, Thickness + height * (1 - away * away) + Jitter(0.03f), sin * away * width * depth),
                Vector3.Normalize(new(cos * slope + Jitter(0.22f), 1, sin * slope + Jitter(0.22f))));
        }
    }

    private void Purse()
    {
        const int sides = 72;
        var bag = Part(Velvet);
        bag.Pose = Matrix4x4.CreateRotationX(-MathF.PI / 2);
        (float R, float H)[] profile =
        [
            (0.02f, 0), (0.62f, 0), (0.82f, 0.12f), (0.86f, 0.36f), (0.76f, 0.64f), (0.60f, 0.84f),
            (0.58f, 0.90f), (0.70f, 1.04f), (0.78f, 1.10f), (0.70f, 1.09f), (0.54f, 0.92f),
        ];
        // Rows 3 to 8 get folds of 0.053 to 0.083 of the radius, the others just 0.01. The same
        // eleven folds run through the rows, so they line up.
        bag.Skin([.. profile.Select((point, row) => Ring(sides, a => Fold(point, row is > 2 and < 9 ? 0.035f + row * 0.006f : 0.01f, a)))]);
        Part(Gold).Tube(Ring(40, a => new Vector3(0.63f * MathF.Cos(a), 0.87f, 0.63f * MathF.Sin(a))), _ => 0.045f, closed: true, Vector3.UnitY);
        Heap(new(0, 1.08f, 0), 0.36f, 0.24f, 14);

        static Vector3 Fold((float R, float H) point, float depth, float angle) =>
            new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0) * point.R * (1 + depth * MathF.Sin(angle * 11)) + Vector3.UnitZ * point.H;
    }

    /// <summary>A lined drawer with columns of coins.</summary>
    private void Till()
    {
        const float width = 1.42f, depth = 0.98f;
        Box(Velvet, new(0, 0.16f, 0), new(width, 0.16f, depth));
        Rim(new(0, 0.32f, 0), width, depth);
        Rim(new(0, 0.02f, 0), width, depth);
        // The rows stand 9, 6 and 3 coins high from back to front, so the front ones don't hide
        // those behind.
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 4; column++)
                Stack(new(-0.99f + column * 0.66f, 0.32f, -0.62f + row * 0.62f), 3 + (column * 5 + row * 3 + 4) % 5 + (2 - row));
        }
    }

    /// <summary>An open casket, filled to some height above its rim.</summary>
    private void Chest(Vector3 foot, float fill)
    {
        // Width and depth are half sizes, but height is the full one, which is why Box gets height
        // / 2.
        const float width = 1.06f, depth = 0.70f, height = 0.78f;
        Box(Velvet, foot + new Vector3(0, height / 2, 0), new(width, height / 2, depth));
        Rim(foot + new Vector3(0, height, 0), width, depth);
        Rim(foot + new Vector3(0, 0.05f, 0), width, depth);
        foreach (var x in (ReadOnlySpan<float>)[-width, width])
            Part(Gold).Tube([foot + new Vector3(x, 0, depth), foot + new Vector3(x, height, depth)], _ => 0.055f, closed: false, Vector3.UnitX);
        foreach (var x in (ReadOnlySpan<float>)[-0.56f, 0.56f]) Box(Gold, foot + new Vector3(x, height / 2, depth), new(0.07f, height / 2, 0.035f));
        Box(Gold, foot + new Vector3(0, height - 0.16f, depth + 0.03f), new(0.17f, 0.18f, 0.05f));
        // The lid stands open behind the gold.
        var lid = Matrix4x4.CreateRotationX(-0.30f) * Matrix4x4.CreateTranslation(foot + new Vector3(0, height, -depth));
        // Placed as if the lid stood upright at the origin. The matrix then tilts it back about
        // its lower edge and carries it to the chest.
        Box(Velvet, new(0, 0.50f, -0.12f), new(width, 0.50f, 0.10f), lid);
        Box(Lining, new(0, 0.50f, -0.01f), new(width - 0.10f, 0.42f, 0.02f), lid);
        var rim = Part(Gold);
        rim.Pose = lid;
        rim.Tube([.. Rounded(width, 0.50f).Select(p => new Vector3(p.X, 0.50f + p.Y, 0))], _ => 0.055f, closed: true, Vector3.UnitZ);
        // With a coin's radius added, the heap reaches 0.74 + 0.30 = 1.04 to the sides and 0.40 +
        // 0.30 = 0.70 to the front, which just fits 1.06 and 0.70.
        Heap(foot + new Vector3(0, height + 0.02f, 0), 0.74f, fill, 42, 0.54f);
    }

    private void Rim(Vector3 middle, float width, float depth) =>
        Part(Gold).Tube([.. Rounded(width, depth).Select(p => middle + new Vector3(p.X, 0, p.Y))], _ => 0.055f, closed: true, Vector3.UnitY);

    private void Box(Look look, Vector3 middle, Vector3 half, Matrix4x4? place = null)
    {
        var mesh = Part(look);
        // Scales a cube that runs from -1 to 1, then moves it. The place comes last and so carries
        // the finished box.
        mesh.Pose = Matrix4x4.CreateScale(half) * Matrix4x4.CreateTranslation(middle) * (place ?? Matrix4x4.Identity);
        Vector3[] side = [new(-1, -1, 1), new(1, -1, 1), new(1, 1, 1), new(-1, 1, 1)];
        foreach (var turn in new[]
        {
            Matrix4x4.Identity, Matrix4x4.CreateRotationX(MathF.PI),
            Matrix4x4.CreateRotationX(MathF.PI / 2), Matrix4x4.CreateRotationX(-MathF.PI / 2),
            Matrix4x4.CreateRotationY(MathF.PI / 2), Matrix4x4.CreateRotationY(-MathF.PI / 2),
        })
            mesh.Polygon([.. side.Select(p => Vector3.Transform(p, turn))], Vector3.Transform(Vector3.UnitZ, turn));
    }

    private MeshBuilder Part(Look look)
    {
        m_Parts.Add((look, new MeshBuilder()));
        return m_Parts[^1].Mesh;
    }

    private float Jitter(float most) => (m_Random.NextSingle() - 0.5f) * 2 * most;

    private static Vector3[] Ring(int points, Func<float, Vector3> at) => [.. Enumerable.Range(0, points).Select(i => at(i * MathF.Tau / points))];

    /// <summary>A rectangle with round corners.</summary>
    private static IEnumerable<Vector2> Rounded(float width, float depth)
    {
        // Half a step keeps the points off the axes, where Straighten would return 0 and dent the
        // side. The low power pushes values towards 1: 0.078 becomes 0.67, and 0.71 becomes 0.95.
        return Enumerable.Range(0, 40).Select(i => MathF.SinCos((i + 0.5f) * MathF.Tau / 40))
            .Select(a => new Vector2(Straighten(a.Cos) * width, Straighten(a.Sin) * depth));

        static float Straighten(float x) => MathF.Sign(x) * MathF.Pow(MathF.Abs(x), 0.16f);
    }
}
