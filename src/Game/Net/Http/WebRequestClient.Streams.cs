using System.Collections.Concurrent;
using System.Net.ServerSentEvents;
using System.Text.Json;

namespace Starveil.Net;

/// <summary>Documents that the server sends again whenever they change.</summary>
public sealed partial class WebRequestClient
{
    // The server sends a keep-alive every 20 seconds.
    private const int SecondsBetweenSigns = 50;

    /// <summary>Follows a document and calls back with each version, until the connection breaks or the routine is stopped.</summary>
    /// <param name="response">
    /// The reason for the end. <see cref="ResponseCode.SUCCESS"/> means that the server has opened the stream, but nothing came through it: something
    /// on the way holds it back.
    /// </param>
    public IEnumerator Listen<T>(RequestResponse<T> response, string path, Action<T> onVersion) where T : class =>
        Send(response, HttpMethod.Get, path, headers => Follow(response, CreateRequest(HttpMethod.Get, m_BaseUrl + path, headers, []), onVersion));

    private IEnumerator Follow<T>(RequestResponse<T> response, HttpRequestMessage request, Action<T> onVersion) where T : class
    {
        using var gone = new CancellationTokenSource();
        try
        {
            var signs = new ConcurrentQueue<T?>();
            var reading = ReadStream(request, signs, gone.Token);
            var (clock, count, patience) = (PersistentManagers.Instance.World.Clock, 0, SecondsToAnswer);
            while (true)
            {
                var end = clock.RealTime + patience;
                yield return Wait.Until(() => !signs.IsEmpty || reading.IsCompleted || clock.RealTime > end);
                if (signs.IsEmpty) break;
                for (; signs.TryDequeue(out var version); count++)
                    if (version != null) onVersion(version);
                if (count > 1) patience = SecondsBetweenSigns;
            }
            response.m_Code = count == 1 ? ResponseCode.SUCCESS : reading.IsCompletedSuccessfully ? reading.Result : ResponseCode.CONNECTION_ERROR;
        }
        finally
        {
            gone.Cancel();
        }
    }

    /// <summary>Reads the stream in the background. Never throws.</summary>
    /// <param name="signs">Gets each version, and null for the beginning of the stream and for every event without a version.</param>
    private async Task<ResponseCode> ReadStream<T>(HttpRequestMessage request, ConcurrentQueue<T?> signs, CancellationToken gone) where T : class
    {
        try
        {
            using (request)
            using (var reply = await m_Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, gone).ConfigureAwait(false))
            {
                var code = CodeOf(reply.StatusCode);
                if (code != ResponseCode.SUCCESS) return code;
                signs.Enqueue(null);
                await using var stream = await reply.Content.ReadAsStreamAsync(gone).ConfigureAwait(false);
                await foreach (var sign in SseParser.Create(stream).EnumerateAsync(gone).ConfigureAwait(false))
                    signs.Enqueue(sign.EventType == "document" ? Parse(sign.Data) : null);
            }
        }
        catch (Exception cause) when (cause is HttpRequestException or IOException or OperationCanceledException)
        {
            // The caller opens the stream again.
        }
        return ResponseCode.CONNECTION_ERROR;

        T? Parse(string text)
        {
            try
            {
                return MessageJson.FromJson<T>(text);
            }
            catch (JsonException cause)
            {
                Log.Error($"[WebRequestClient] The {typeof(T).Name} could not be parsed: {cause.Message}");
                return null;
            }
        }
    }
}
