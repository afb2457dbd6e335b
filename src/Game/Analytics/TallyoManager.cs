namespace Starveil.Analytics;

/// <summary>
/// Starts the service that measures where players come from, as soon as it can be told who is playing. On a desktop, the event log takes its place,
/// and nothing is known about where an installation came from.
/// </summary>
public sealed class TallyoManager : Manager
{
    /// <summary>The game's account with the service.</summary>
    private const string DevKey = "starveil";
    private const int SecondsToSignIn = 30;

    private bool m_IsInitialized, m_HasCustomer;

    private static EventLog Service => PersistentManagers.Instance.m_EventLog;

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public void InitTallyoSDK()
    {
        Service.Add("attribution", "init", ("dev_key", DevKey));
        m_IsInitialized = true;
    }

    /// <summary>Waits for the player to sign in. After a while, they are counted without a name.</summary>
    public IEnumerator StartTallyoSDK()
    {
        var end = World.Clock.RealTime + SecondsToSignIn;
        yield return Wait.Until(() => m_HasCustomer || World.Clock.RealTime > end);
        if (!m_HasCustomer) Log.Warning($"[TallyoManager] Nobody has signed in for {SecondsToSignIn} seconds. Starting without a customer id.");
        Service.Add("attribution", "start", ("has_customer", m_HasCustomer));
    }

    public void SetCustomerID(string id)
    {
        StartRoutine(Set());

        IEnumerator Set()
        {
            yield return Wait.Until(() => m_IsInitialized);
            Service.Add("attribution", "set_customer_id", ("id", id));
            m_HasCustomer = true;
        }
    }
}
