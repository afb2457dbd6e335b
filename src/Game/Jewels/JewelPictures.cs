using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.LevelVisuals;
using Starveil.Shop;

namespace Starveil.Jewels;

/// <summary>
/// Renders pictures of jewels for lists and rewards, of loose stones, of the reward chest and of the gold in the shop. Takes at most one per frame,
/// and two frames for a jewel, so that a long list does not freeze the game, and caches them on the disk.
/// </summary>
/// <param name="folder">Where the pictures are cached.</param>
public sealed class JewelPictures(Stage stage, string folder) : Component, IAssetSource
{
    /// <summary>The name of this source in asset references. Pictures are named by the number of a jewel or the look of a stone.</summary>
    public const string SOURCE = "jewel picture";

    /// <summary>Prefix of the names of the chest's pictures. An index follows: 0 is closed, the last one is wide open.</summary>
    public const string CHEST = "CHEST ";

    public const int CHESTS = 8;

    private const string LOOK = "LOOK ", HOARD = "HOARD ";

    private const int Edge = 440, EdgeOfStone = 780, EdgeOfChest = 520, EdgeOfLook = 200, EdgeOfHoard = 480;

    // Without mipmaps: the texture is reused, and they would still show the previous jewel.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly JewelPictureStore m_Store = new(folder);
    private readonly SemaphoreSlim m_Bench = new(1);
    private readonly ConcurrentQueue<(Func<SKImage?> Take, TaskCompletionSource<SKImage> Answer)> m_Orders = [];
    private JewelWindow? m_Window;
    private Sculpture? m_Chest;

    /// <summary>A material by itself: a loose stone seen from above, or a ball of metal or pearl.</summary>
    public static AssetReference Look(JewelMaterial material, string cut) => new(SOURCE, $"{LOOK}{material.Substance} {cut} {material.Name}");

    /// <summary>A hoard of coins: the higher the index, the richer.</summary>
    public static AssetReference Hoard(int index) => new(SOURCE, $"{HOARD}{index}");

    /// <summary>A jewel in its default look.</summary>
    public static AssetReference Jewel(int id) => new(SOURCE, $"{id}");

    /// <summary>A player's jewel, in the looks that they have chosen for it.</summary>
    public static AssetReference Jewel(JewelData jewel)
    {
        var worn = from part in jewel.customization ?? []
                   where part.Value.equippedIdx != null
                   orderby part.Key
                   select $" {part.Key}={part.Value.equippedIdx}";
        return new(SOURCE, $"{jewel.defId}{string.Concat(worn)}");
    }

    public async Task<object> Load(string name)
    {
        // Stones are rendered no larger than the window shows them, because a software renderer takes long to draw them.
        var kept = IsStone(name) ? $"{name} {SizeOfStone}" : name;
        if (await Task.Run(() => m_Store.Load(kept)) is { } known) return known;
        var photo = await Photograph(name);
        await Task.Run(() => m_Store.Save(kept, photo));
        return new ImagePicture(photo);
    }

    protected override void OnUpdate()
    {
        if (!m_Orders.TryPeek(out var order)) return;
        try
        {
            // Null if the picture needs another frame.
            if (order.Take() is not { } photo) return;
            order.Answer.SetResult(photo);
        }
        catch (Exception cause)
        {
            order.Answer.SetException(cause);
        }
        m_Orders.TryDequeue(out _);
    }

    protected override void OnDestroyed()
    {
        m_Window?.Dispose();
        m_Chest?.Dispose();
    }

    private int SizeOfStone => (int)(EdgeOfStone * Math.Clamp(stage.Size.Height / (float)Canvas.HEIGHT, 0.5f, 1));

    private static bool IsStone(string name) =>
        !char.IsAsciiDigit(name[0]) && !Array.Exists([CHEST, LOOK, HOARD], other => name.StartsWith(other, StringComparison.Ordinal));

    private async Task<SKImage> Photograph(string name)
    {
        Func<SKImage?> take;
        if (char.IsAsciiDigit(name[0]))
        {
            // One at a time: building the whole collection at once would occupy the processor.
            await m_Bench.WaitAsync();
            try
            {
                take = await Task.Run(() => PrepareJewel(name.Split(' ')));
            }
            finally
            {
                m_Bench.Release();
            }
        }
        else if (name.StartsWith(HOARD, StringComparison.Ordinal))
        {
            var build = await Task.Run(() => CoinHoard.Prepare(int.Parse(name[HOARD.Length..], CultureInfo.InvariantCulture)));
            take = () => TakeHoard(build);
        }
        else
        {
            take = IsStone(name) ? () => TakeStone(name)
                : name.StartsWith(CHEST, StringComparison.Ordinal) ? () => TakeChest(int.Parse(name[CHEST.Length..], CultureInfo.InvariantCulture))
                : () => TakeLook(name[LOOK.Length..].Split(' '));
        }
        var answer = new TaskCompletionSource<SKImage>(TaskCreationOptions.RunContinuationsAsynchronously);
        m_Orders.Enqueue((take, answer));
        return await answer.Task;
    }

    /// <param name="name">The number of the jewel, followed by its customised options as "option=look".</param>
    private Func<SKImage?> PrepareJewel(string[] name)
    {
        var recipe = JewelLibrary.FindRecipe(int.Parse(name[0], CultureInfo.InvariantCulture));
        var build = JewelBuilder.Prepare(recipe);
        SKImage? photo = null;
        return () =>
        {
            if (photo != null) return Develop(photo, Edge);
            m_Window ??= new JewelWindow(stage, Edge, Edge);
            using var jewel = build();
            foreach (var worn in name.Skip(1))
            {
                int[] choice = [.. worn.Split('=').Select(number => int.Parse(number, CultureInfo.InvariantCulture))];
                // Looks that this version does not know are ignored.
                if (recipe.Options.ElementAtOrDefault(choice[0]) is { } option && option.Others.ElementAtOrDefault(choice[1]) is { } look)
                    jewel.Wear(option.Slots, look.Name);
            }
            photo = m_Window.Render(Showcase.Close(jewel), (jewel, Showcase.Turn(jewel)));
            return null;
        };
    }

    private SKImage TakeLook(string[] look)
    {
        using var window = new JewelWindow(stage, EdgeOfLook, EdgeOfLook);
        using var sample = Showcase.Sample(new MaterialSlot('A', Enum.Parse<Substance>(look[0]), look[1], 1), look[2]);
        return Develop(window.Render(View.From(new(0, 0, 9), Vector3.Zero, 1.1f), (sample, Matrix4x4.Identity)), EdgeOfLook);
    }

    /// <summary>A brilliant from the side, a little tilted towards the light.</summary>
    private SKImage TakeStone(string look)
    {
        var edge = SizeOfStone;
        using var window = new JewelWindow(stage, edge, edge);
        using var stone = Showcase.Sample(new MaterialSlot('A', Substance.GEMS, "ROUND", 1), look);
        var pose = Matrix4x4.CreateRotationZ(0.12f) * Matrix4x4.CreateRotationX(-1.1f) * Matrix4x4.CreateTranslation(0, 0.28f, 0);
        return Develop(window.Render(View.From(new(0, 0, 9), Vector3.Zero, 1.12f), (stone, pose)), edge);
    }

    private SKImage TakeHoard(Func<JewelModel> build)
    {
        using var window = new JewelWindow(stage, EdgeOfHoard, EdgeOfHoard);
        using var hoard = build();
        return Develop(window.Render(CoinHoard.Frame(hoard), (hoard, Matrix4x4.Identity)), EdgeOfHoard);
    }

    private SKImage TakeChest(int index)
    {
        m_Chest ??= new Sculpture("rewardchest", span: 1.4f);
        using var photo = new RenderTexture(stage, EdgeOfChest, EdgeOfChest);
        photo.Begin(View.From(new(0, 0, 9), Vector3.Zero, 1));
        m_Chest.Draw(turn: index / (CHESTS - 1f));
        photo.End();
        return Develop(photo.Image, EdgeOfChest);
    }

    private SKImage Develop(SKImage photo, int edge)
    {
        using var surface = stage.Offscreen(edge, edge);
        stage.Paint(surface, canvas => canvas.DrawImage(photo, SKRect.Create(edge, edge), Smooth));
        return stage.Read(surface);
    }
}
