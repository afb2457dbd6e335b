namespace Starveil.Net;

/// <summary>The envelope of the game server's replies. The code in it is ignored: only the HTTP status counts.</summary>
public class StarveilResponse
{
    public ResponseCode code { get; set; }
    public string? strStatusCode { get; set; }
}

public sealed class StarveilResponse<T> : StarveilResponse, IEnvelope<T>
{
    public T? payload { get; set; }
}

/// <summary>The envelope of replies in the format of the account platform.</summary>
public class ResponseVelk
{
    public int statusCode { get; set; }
    public string? strStatusCode { get; set; }
    public string? error { get; set; }
}

public sealed class ResponseVelk<T> : ResponseVelk, IEnvelope<T>
{
    public T? payload { get; set; }
}

/// <summary>A reply with a payload.</summary>
public interface IEnvelope<out T>
{
    T? payload { get; }
}

/// <summary>One page of a long list.</summary>
public sealed class SVPaginatedPayload<T>
{
    public List<T>? records { get; set; }
    public int page { get; set; }
    public long total { get; set; }
}
