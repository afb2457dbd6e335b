namespace Starveil.Net;

/// <summary>
/// Data from the server that many screens show. It is requested once for all of them, and again when it is five minutes old. Until a newer value
/// arrives, the old one stays.
/// </summary>
public abstract class CachedServerResource<T> where T : class
{
    private const int RefreshMinutes = 5;

    private DateTimeOffset m_LastFetchTime = DateTimeOffset.MinValue;

    /// <summary>Null until the server has answered, and when it has nothing.</summary>
    public T? Value { get; private set; }

    /// <summary>Whether no request is in progress.</summary>
    public bool IsIdle { get; private set; } = true;

    /// <summary>The message for the player from the last answer; empty after a success.</summary>
    public string LastMessage { get; private set; } = "";

    /// <summary>Makes sure that the value is up to date. If a request is already in progress, waits for its answer.</summary>
    public IEnumerator Refresh(bool forceRefresh)
    {
        if (!IsIdle)
        {
            yield return Wait.Until(() => IsIdle);
            yield break;
        }
        var isFresh = Value != null && (GameClock.UtcNow - m_LastFetchTime).Duration().TotalMinutes < RefreshMinutes;
        if (!isFresh || forceRefresh) yield return ForceRefresh();
    }

    /// <summary>Drops the value, which may be another player's, and requests it again.</summary>
    public IEnumerator Reload()
    {
        (Value, m_LastFetchTime) = (null, DateTimeOffset.MinValue);
        yield return ForceRefresh();
    }

    /// <summary>Requests the value at once, because it has changed on the server. The old one stays until the answer arrives.</summary>
    public IEnumerator ForceRefresh()
    {
        IsIdle = false;
        try
        {
            yield return Fetch(OnFetched);
        }
        finally
        {
            // Even if the caller has been stopped, because others wait for this.
            IsIdle = true;
        }
    }

    /// <summary>Sets a value that has arrived with another reply.</summary>
    public void Set(T? value) => OnFetched(ResponseCode.SUCCESS, value, message: "");

    /// <summary>Asks the server and calls back once.</summary>
    protected abstract IEnumerator Fetch(Action<ResponseCode, T?, string> callback);

    /// <summary>Called with a new value while the old one is still there.</summary>
    protected virtual void OnBeforeValueUpdated(T? value) { }

    protected virtual void OnValueUpdated(T? value) { }

    private void OnFetched(ResponseCode code, T? value, string message)
    {
        LastMessage = message;
        if (code == ResponseCode.SUCCESS)
        {
            OnBeforeValueUpdated(value);
            Value = value;
            OnValueUpdated(value);
            m_LastFetchTime = GameClock.UtcNow;
        }
        else if (code != ResponseCode.CONNECTION_ERROR)
        {
            Log.Error($"[{GetType().Name}] {code} - {message}", withStackTrace: true);
        }
    }
}

/// <summary>The latest news.</summary>
public sealed class NewsCache : CachedServerResource<ServerInfoRequests.News>
{
    protected override IEnumerator Fetch(Action<ResponseCode, ServerInfoRequests.News?, string> callback) => ServerInfoRequests.GetNews(callback);
}
