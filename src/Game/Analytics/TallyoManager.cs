namespace Starveil.Analytics;

/// <summary>
/// Starts the service that measures where players come from, as soon as it can be told who plays. On a desktop the event log stands in for it, and no
/// install says where it came from.
/// </summary>
public sealed class TallyoManager : Manager
{
    /// <summary>The game's account there.</summary>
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

    /// <summary>Whoever does not sign in is counted without a name after a while.</summary>
    public IEnumerator StartTallyoSDK()
    {
        var end = World.Clock.RealTime + SecondsToSignIn;
        yield return Wait.Until(() => m_HasCustomer || World.Clock.RealTime > end);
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
