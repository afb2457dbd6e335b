using System.Diagnostics;
using Starveil.Analytics;

namespace Starveil.App;

/// <summary>A part of the program whose start waits for the managers that it depends on.</summary>
public abstract class Manager : Component
{
    private readonly List<Manager> m_PendingDependencies = [];
    private ManagersInitializer? m_Initializer;
    private bool m_Started;
    private bool m_Initialized;
    private long m_StartedAt;

    /// <summary>Raised once, when this manager has finished its start.</summary>
    public event Action<Manager>? OnInitialized;

    /// <summary>The name under which the duration of the start is reported, such as "11_SettingsManager"; null if it is not reported.</summary>
    protected virtual string? TimeLabel => null;

    public bool IsInitialized() => m_Initialized;

    public void SetInitializer(ManagersInitializer initializer) => m_Initializer = initializer;

    /// <summary>Registers the managers that this one waits for, by <see cref="AddDependency"/>.</summary>
    public virtual void AddDependencies() { }

    /// <summary>
    /// Does the manager's own work. Must call <see cref="BeginInitialization"/> before it returns, and <see cref="FinishInitialization"/> when the
    /// work is done, which may be frames later.
    /// </summary>
    public abstract void Initialize();

    /// <summary>Starts the manager, unless it has already started or still waits for a dependency.</summary>
    public void TryInitialize()
    {
        if (m_Started || m_PendingDependencies.Count > 0) return;
        try
        {
            Initialize();
        }
        catch (Exception cause)
        {
            // The other managers still start, and the initializer notices that this one will never finish.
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
        // Dependent managers start inside this event, so that the initializer never finds all managers idle while there is work left.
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
