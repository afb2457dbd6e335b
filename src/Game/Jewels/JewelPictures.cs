using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>
/// Photographs jewels for lists and rewards, loose stones to fill a screen with, and the chest that rewards come out of: one in a frame, so that a
/// whole list of them does not stop the game.
/// </summary>
public sealed class JewelPictures(Stage stage) : Component, IAssetSource
{
    /// <summary>The name under which they are found. A picture goes by the number of its jewel or by the look of its stone.</summary>
    public const string SOURCE = "jewel picture";

    /// <summary>The beginning of the names of the chest's pictures. The number of one follows, from closed to wide open.</summary>
    public const string CHEST = "CHEST ";

    public const int CHESTS = 8;

    private const string LOOK = "LOOK ";

    private const int Edge = 440, EdgeOfStone = 780, EdgeOfChest = 520, EdgeOfLook = 200;

    // Without mipmaps, which would be kept from the jewel before.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Queue<(string Name, TaskCompletionSource<object> Answer)> m_Orders = [];
    private JewelWindow? m_Window;
    private Sculpture? m_Chest;

    /// <summary>A material by itself: a loose stone seen from above, or a ball of metal or pearl.</summary>
    public static AssetReference Look(JewelMaterial material, string cut) => new(SOURCE, $"{LOOK}{material.Substance} {cut} {material.Name}");

    public Task<object> Load(string name)
    {
        var answer = new TaskCompletionSource<object>();
        m_Orders.Enqueue((name, answer));
        return answer.Task;
    }

    protected override void OnUpdate()
    {
        if (!m_Orders.TryDequeue(out var order)) return;
        try
        {
            var isJewel = int.TryParse(order.Name, NumberStyles.None, CultureInfo.InvariantCulture, out var jewel);
            order.Answer.SetResult(isJewel ? TakeJewel(jewel)
                : order.Name.StartsWith(CHEST, StringComparison.Ordinal) ? TakeChest(int.Parse(order.Name[CHEST.Length..], CultureInfo.InvariantCulture))
                : order.Name.StartsWith(LOOK, StringComparison.Ordinal) ? TakeLook(order.Name[LOOK.Length..].Split(' '))
                : TakeStone(order.Name));
        }
        catch (Exception cause)
        {
            order.Answer.SetException(cause);
        }
    }

    protected override void OnDestroyed()
    {
        m_Window?.Dispose();
        m_Chest?.Dispose();
    }

    private ImagePicture TakeJewel(int id)
    {
        m_Window ??= new JewelWindow(stage, Edge, Edge);
        using var jewel = JewelLibrary.Build(id);
        return Develop(m_Window.Render(Showcase.Close(jewel), (jewel, Showcase.Turn(jewel))), Edge);
    }

    private ImagePicture TakeLook(string[] look)
    {
        using var window = new JewelWindow(stage, EdgeOfLook, EdgeOfLook);
        using var sample = Showcase.Sample(new MaterialSlot('A', Enum.Parse<Substance>(look[0]), look[1], 1), look[2]);
        return Develop(window.Render(View.From(new(0, 0, 9), Vector3.Zero, 1.1f), (sample, Matrix4x4.Identity)), EdgeOfLook);
    }

    /// <summary>A brilliant from the side, a little tilted towards the light.</summary>
    private ImagePicture TakeStone(string look)
    {
        // No finer than the window shows it, because a stone takes long where the processor has to draw it.
        var edge = (int)(EdgeOfStone * Math.Clamp(stage.Size.Height / (float)Canvas.HEIGHT, 0.5f, 1));
        using var window = new JewelWindow(stage, edge, edge);
        using var stone = Showcase.Sample(new MaterialSlot('A', Substance.GEMS, "ROUND", 1), look);
        var pose = Matrix4x4.CreateRotationZ(0.12f) * Matrix4x4.CreateRotationX(-1.1f) * Matrix4x4.CreateTranslation(0, 0.28f, 0);
        return Develop(window.Render(View.From(new(0, 0, 9), Vector3.Zero, 1.12f), (stone, pose)), edge);
    }

    private ImagePicture TakeChest(int index)
    {
        m_Chest ??= new Sculpture("rewardchest", span: 1.4f);
        using var photo = new RenderTexture(stage, EdgeOfChest, EdgeOfChest);
        photo.Begin(View.From(new(0, 0, 9), Vector3.Zero, 1));
        m_Chest.Draw(turn: index / (CHESTS - 1f));
        photo.End();
        return Develop(photo.Image, EdgeOfChest);
    }

    private ImagePicture Develop(SKImage photo, int edge)
    {
        using var surface = stage.Offscreen(edge, edge);
        stage.Paint(surface, canvas => canvas.DrawImage(photo, SKRect.Create(edge, edge), Smooth));
        return new ImagePicture(stage.Read(surface));
    }
}
