using System.Net;

namespace Starveil.Net;

public sealed partial class WebRequestClient
{
    private const int SecondsToStartAtHome = 5;

    /// <summary>Looks up the address of a host. Tests replace it.</summary>
    internal Func<string, Task> m_LookUp { get; set; } = host => Dns.GetHostAddressesAsync(host);

    /// <summary>
    /// Finds out whether the server can be reached, by looking up its name. Starts the home server if there is no other. False without an address.
    /// </summary>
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
