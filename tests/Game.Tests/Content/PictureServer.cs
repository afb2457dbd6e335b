using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using SkiaSharp;

namespace Starveil.Game.Tests.Content;

/// <summary>
/// A real server on this machine, for everything that the game downloads from other sites. Responses can be delayed until the test releases them.
/// </summary>
internal sealed class PictureServer : IDisposable
{
    private readonly HttpListener m_Listener = new();
    private readonly ConcurrentDictionary<string, (int Status, byte[] Body)> m_Files = [];
    private readonly ConcurrentDictionary<string, TaskCompletionSource> m_Delays = [];

    public PictureServer()
    {
        Address = $"http://127.0.0.1:{FindPort()}/";
        m_Listener.Prefixes.Add(Address);
        m_Listener.Start();
        _ = Serve();
    }

    public string Address { get; }

    /// <summary>The paths that were asked for, with the authorization that came with them.</summary>
    public ConcurrentQueue<(string Path, string? Authorization)> Requests { get; } = [];

    public string Put(string path, byte[] body, int status = 200)
    {
        m_Files[path] = (status, body);
        return Address + path;
    }

    /// <summary>A picture of one colour.</summary>
    public string Put(string path, SKColor color) => Put(path, Paint(color));

    /// <summary>
    /// Sends half of the picture, and the other half when the test completes the task. If the task fails, the connection is closed.
    /// </summary>
    public TaskCompletionSource Delay(string path) => m_Delays[path] = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public static byte[] Paint(SKColor color, int width = 8, int height = 8)
    {
        using var pixels = new SKBitmap(width, height);
        pixels.Erase(color);
        using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose()
    {
        foreach (var delay in m_Delays.Values) delay.TrySetResult();
        m_Listener.Close();
    }

    private static int FindPort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task Serve()
    {
        while (m_Listener.IsListening)
        {
            try
            {
                _ = Answer(await m_Listener.GetContextAsync());
            }
            catch (Exception cause) when (cause is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    private async Task Answer(HttpListenerContext context)
    {
        var path = context.Request.Url!.AbsolutePath.TrimStart('/');
        Requests.Enqueue((path, context.Request.Headers["Authorization"]));
        var (status, body) = m_Files.GetValueOrDefault(path, (404, []));
        context.Response.StatusCode = status;
        context.Response.ContentLength64 = body.Length;
        var half = body.Length / 2;
        try
        {
            await context.Response.OutputStream.WriteAsync(body.AsMemory(..half));
            if (m_Delays.TryGetValue(path, out var delay)) await delay.Task;
            await context.Response.OutputStream.WriteAsync(body.AsMemory(half..));
            context.Response.Close();
        }
        catch (IOException)
        {
            context.Response.Abort();
        }
    }
}
