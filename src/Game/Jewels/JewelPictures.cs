using System.Globalization;
using SkiaSharp;
using Starveil.Content;

namespace Starveil.Jewels;

/// <summary>Photographs jewels for lists and rewards, one in a frame, so that a whole list of them does not stop the game.</summary>
public sealed class JewelPictures(Stage stage) : Component, IAssetSource
{
    /// <summary>The name under which they are found; each picture goes by the number of its jewel.</summary>
    public const string SOURCE = "jewel picture";

    private const int Edge = 440;

    // Without mipmaps, which would be kept from the jewel before.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Queue<(int Jewel, TaskCompletionSource<object> Answer)> m_Orders = [];
    private JewelWindow? m_Window;

    public Task<object> Load(string name)
    {
        var answer = new TaskCompletionSource<object>();
        m_Orders.Enqueue((int.Parse(name, CultureInfo.InvariantCulture), answer));
        return answer.Task;
    }

    protected override void OnUpdate()
    {
        if (!m_Orders.TryDequeue(out var order)) return;
        try
        {
            order.Answer.SetResult(Photograph(order.Jewel));
        }
        catch (Exception cause)
        {
            order.Answer.SetException(cause);
        }
    }

    protected override void OnDestroyed() => m_Window?.Dispose();

    private ImagePicture Photograph(int id)
    {
        m_Window ??= new JewelWindow(stage, new JewelRenderer(stage), Edge, Edge);
        using var jewel = JewelLibrary.Build(id);
        var photo = m_Window.Render(Showcase.Close(jewel), (jewel, Showcase.Turn(jewel)));
        using var surface = stage.Offscreen(Edge, Edge);
        stage.Paint(surface, canvas => canvas.DrawImage(photo, SKRect.Create(Edge, Edge), Smooth));
        return new ImagePicture(stage.Read(surface));
    }
}
