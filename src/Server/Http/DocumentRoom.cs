using System.Threading.RateLimiting;
using Microsoft.AspNetCore.WebUtilities;

namespace Starveil.Backend.Http;

/// <summary>
/// Limits how many bytes of documents the server parses at a time, because that takes about ten times as much memory. A document waits in a file
/// until all of it has arrived, so a slow sender takes no room from others.
/// </summary>
internal sealed class DocumentRoom : IMiddleware, IDisposable
{
    /// <summary>In bytes: about 30 levels that were played offline. Few players ever send more, and these have their own room.</summary>
    private const int ShortDocument = 128 * 1024;

    private readonly ConcurrencyLimiter m_Short = CreateRoom(), m_Long = CreateRoom();

    public void Dispose()
    {
        m_Short.Dispose();
        m_Long.Dispose();
    }

    public async Task InvokeAsync(HttpContext context, RequestDelegate next)
    {
        if (context.GetEndpoint()?.Metadata.GetMetadata<BodyLimit>() != BodyLimit.OfDocuments)
        {
            await next(context);
            return;
        }
        await using var body = new FileBufferingReadStream(context.Request.Body, ShortDocument);
        context.Request.Body = body;
        await body.DrainAsync(context.RequestAborted);
        body.Position = 0;
        using var room = await (body.Length > ShortDocument ? m_Long : m_Short).AcquireAsync(Math.Max(1, (int)body.Length), context.RequestAborted);
        // More than two gigabytes are waiting.
        if (!room.IsAcquired) throw new Refusal(StatusCodes.Status503ServiceUnavailable);
        await next(context);
    }

    private static ConcurrencyLimiter CreateRoom() =>
        new(new() { PermitLimit = (int)BodyLimit.OfDocuments.MaxRequestBodySize!, QueueLimit = int.MaxValue });
}
