using Microsoft.AspNetCore.Http.Metadata;

namespace Starveil.Backend.Http;

/// <summary>How long the body of a request may be, where the usual limit is too small; null for any length.</summary>
internal sealed record BodyLimit(long? MaxRequestBodySize) : IRequestSizeLimitMetadata
{
    /// <summary>In bytes. Enough for everything but what holds a whole document.</summary>
    public const int USUAL = 64 * 1024;

    /// <summary>A journal has 3 kB for each level that was played without the server.</summary>
    public static readonly BodyLimit OfDocuments = new(32 * 1024 * 1024);
}
