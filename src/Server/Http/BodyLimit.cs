using Microsoft.AspNetCore.Http.Metadata;

namespace Starveil.Backend.Http;

/// <summary>The longest body that a request may have, if the usual limit is too small; null for any length.</summary>
internal sealed record BodyLimit(long? MaxRequestBodySize) : IRequestSizeLimitMetadata
{
    /// <summary>In bytes. Enough for all requests except those with a whole document.</summary>
    public const int USUAL = 64 * 1024;

    /// <summary>A journal has 3 kB for each level that was played offline.</summary>
    public static readonly BodyLimit OfDocuments = new(32 * 1024 * 1024);
}
