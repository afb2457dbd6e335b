using System.Diagnostics;
using Starveil.Analytics;

namespace Starveil.App;

/// <summary>A part of the program that waits at the start for the managers it depends on, and lets others wait for it.</summary>
public abstract class Manager : Component
{
    private readonly List<Manager> m_PendingDependencies = [];
    private ManagersInitializer? m_Initializer;
    private bool m_Started;
    private bool m_Initialized;
    private long m_StartedAt;

    /// <summary>Raised once, when it has finished its start.</summary>
    public event Action<Manager>? OnInitialized;

    /// <summary>The name under which the time of its start is measured, such as "11_SettingsManager"; null when it is not.</summary>
    protected virtual string? TimeLabel => null;

    public bool IsInitialized() => m_Initialized;

    public void SetInitializer(ManagersInitializer initializer) => m_Initializer = initializer;

    /// <summary>Names the managers that it waits for, by <see cref="AddDependency"/>.</summary>
    public virtual void AddDependencies() { }

    /// <summary>
    /// Does its own work, between <see cref="BeginInitialization"/>, which is called before this returns, and
    /// <see cref="FinishInitialization"/>, which may come frames later.
    /// </summary>
    public abstract void Initialize();

    /// <summary>Starts unless it has started already or still waits for somebody.</summary>
    public void TryInitialize()
    {
        if (m_Started || m_PendingDependencies.Count > 0) return;
        try
        {
            Initialize();
        }
        catch (Exception cause)
        {
            // The others start nevertheless, and the initializer notices that this one will never finish.
            m_Started = true;
            Log.Error($"[{GetType().Name}] Initialization failed: {cause}");
            m_Initializer?.OnManagerFailed(this);
        }
    }

    protected void AddDependency(Manager? dependency)
    {
        if (dependency == null)
        {
            Log.Warning($"{Owner.Name} dependency can't be null.");
            return;
        }
        m_PendingDependencies.Add(dependency);
        dependency.OnInitialized += OnDependencyInitialized;
    }

    protected void BeginInitialization()
    {
        m_Started = true;
        m_StartedAt = Stopwatch.GetTimestamp();
        SendTime("_Starting", TimeSpan.Zero);
        m_Initializer?.OnManagerStarted(this);
    }

    protected void FinishInitialization()
    {
        if (m_Initialized) return;
        m_Initialized = true;
        // Whoever waits begins inside the event, so that the initializer always sees somebody at work while there is work.
        OnInitialized?.Invoke(this);
        m_Initializer?.OnManagerInitialized(this);
        SendTime("_Ended", Stopwatch.GetElapsedTime(m_StartedAt));
    }

    private void OnDependencyInitialized(Manager dependency)
    {
        m_PendingDependencies.Remove(dependency);
        dependency.OnInitialized -= OnDependencyInitialized;
        TryInitialize();
    }

    private void SendTime(string step, TimeSpan time)
    {
        if (TimeLabel == null) return;
        PersistentManagers.Instance?.m_AnalyticsManager.SendTimeTrackingEvent(
            TimeLabel + step, (float)time.TotalSeconds, AnalyticsManager.TimeTrackingType.MANAGER_EVENT);
    }
}
