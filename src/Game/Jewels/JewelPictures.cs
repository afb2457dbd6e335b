using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Starveil.Content;

namespace Starveil.Jewels;

/// <summary>
/// Photographs jewels for lists and rewards, and loose stones to fill a screen with: one in a frame, so that a whole list of them does not stop
/// the game.
/// </summary>
public sealed class JewelPictures(Stage stage) : Component, IAssetSource
{
    /// <summary>The name under which they are found. A picture goes by the number of its jewel or by the look of its stone.</summary>
    public const string SOURCE = "jewel picture";

    private const int Edge = 440, EdgeOfStone = 780;

    // Without mipmaps, which would be kept from the jewel before.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Queue<(string Name, TaskCompletionSource<object> Answer)> m_Orders = [];
    private JewelRenderer? m_Renderer;
    private JewelWindow? m_Window;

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
            order.Answer.SetResult(isJewel ? TakeJewel(jewel) : TakeStone(order.Name));
        }
        catch (Exception cause)
        {
            order.Answer.SetException(cause);
        }
    }

    protected override void OnDestroyed() => m_Window?.Dispose();

    private ImagePicture TakeJewel(int id)
    {
        m_Renderer ??= new JewelRenderer(stage);
        m_Window ??= new JewelWindow(stage, m_Renderer, Edge, Edge);
        using var jewel = JewelLibrary.Build(id);
        return Develop(m_Window.Render(Showcase.Close(jewel), (jewel, Showcase.Turn(jewel))), Edge);
    }

    /// <summary>A brilliant from the side, a little tilted towards the light.</summary>
    private ImagePicture TakeStone(string look)
    {
        m_Renderer ??= new JewelRenderer(stage);
        using var window = new JewelWindow(stage, m_Renderer, EdgeOfStone, EdgeOfStone);
        using var stone = Showcase.Sample(new MaterialSlot('A', Substance.GEMS, "ROUND", 1), look);
        var pose = Matrix4x4.CreateRotationZ(0.12f) * Matrix4x4.CreateRotationX(-1.1f) * Matrix4x4.CreateTranslation(0, 0.28f, 0);
        return Develop(window.Render(View.From(new(0, 0, 9), Vector3.Zero, 1.12f), (stone, pose)), EdgeOfStone);
    }

    private ImagePicture Develop(SKImage photo, int edge)
    {
        using var surface = stage.Offscreen(edge, edge);
        stage.Paint(surface, canvas => canvas.DrawImage(photo, SKRect.Create(edge, edge), Smooth));
        return new ImagePicture(stage.Read(surface));
    }
}
