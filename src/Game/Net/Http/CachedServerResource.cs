namespace Starveil.Net;

/// <summary>
/// Something of the server's that many screens show. It is asked for once, however many want it, and again when it is five minutes old.
/// Until there is something newer, the old stays.
/// </summary>
public abstract class CachedServerResource<T> where T : class
{
    private const int RefreshMinutes = 5;

    private DateTimeOffset m_LastFetchTime = DateTimeOffset.MinValue;

    /// <summary>Null until the server has answered, and when it has nothing.</summary>
    public T? Value { get; private set; }

    /// <summary>Nobody is asking the server.</summary>
    public bool IsIdle { get; private set; } = true;

    /// <summary>What the last answer had to say to the player; empty after a success.</summary>
    public string LastMessage { get; private set; } = "";

    /// <summary>Makes sure that the value is up to date. Whoever comes while it is being asked for waits for that answer.</summary>
    public IEnumerator Refresh(bool forceRefresh)
    {
        if (!IsIdle)
        {
            yield return Wait.Until(() => IsIdle);
            yield break;
        }
        var isFresh = Value != null && (GameClock.UtcNow - m_LastFetchTime).TotalMinutes < RefreshMinutes;
        if (!isFresh || forceRefresh) yield return ForceRefresh();
    }

    /// <summary>Forgets the value, which may be another player's, and asks for it.</summary>
    public IEnumerator Reload()
    {
        (Value, m_LastFetchTime) = (null, DateTimeOffset.MinValue);
        yield return ForceRefresh();
    }

    /// <summary>Asks at once, because something has changed since anybody last asked. The old value stays until then.</summary>
    public IEnumerator ForceRefresh()
    {
        IsIdle = false;
        try
        {
            yield return Fetch(OnFetched);
        }
        finally
        {
            // Also when whoever asked has gone, because others wait.
            IsIdle = true;
        }
    }

    /// <summary>Takes a value that has come with something else.</summary>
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

/// <summary>The newest news.</summary>
public sealed class NewsCache : CachedServerResource<ServerInfoRequests.News>
{
    protected override IEnumerator Fetch(Action<ResponseCode, ServerInfoRequests.News?, string> callback) => ServerInfoRequests.GetNews(callback);
}
