using System.Net;

namespace Starveil.Net;

public sealed partial class WebRequestClient
{
    private const int SecondsToStartAtHome = 5;

    /// <summary>Looks a name up; a test puts its own in here.</summary>
    internal Func<string, Task> m_LookUp { get; set; } = host => Dns.GetHostAddressesAsync(host);

    /// <summary>Finds out whether there is a way to the server, by looking its name up. Without an address there is none.</summary>
    public IEnumerator CheckInternetByDns(Action<bool> callback)
    {
        if (HomeServer is { } home && m_BaseUrl == null)
        {
            home.Start();
            var clock = PersistentManagers.Instance.World.Clock;
            var end = clock.RealTime + SecondsToStartAtHome;
            yield return Wait.Until(() => home.HasStarted || clock.RealTime > end);
            m_BaseUrl = home.BaseUrl;
        }
        if (m_BaseUrl == null)
        {
            callback(false);
            yield break;
        }
        var lookUp = m_LookUp(new Uri(m_BaseUrl).Host);
        yield return lookUp;
        callback(lookUp.IsCompletedSuccessfully);
    }
}
