namespace Starveil.App;

/// <summary>Starts managers in the order of their dependencies, and ends the program if there is no such order.</summary>
public sealed class ManagersInitializer(IReadOnlyList<Manager> managers)
{
    private readonly List<Manager> m_InitializedManagers = [];
    private readonly List<Manager> m_ManagersInProgress = [];
    private bool m_Started;

    public bool AllInitialized() => m_InitializedManagers.Count == managers.Count;

    /// <summary>Whether no manager is working although some have not finished. What they wait for will never come.</summary>
    public bool IsDeadlocked() => m_Started && m_ManagersInProgress.Count == 0 && !AllInitialized();

    public void Start()
    {
        // All managers declare their dependencies before the first one starts, so that none misses the end of another.
        foreach (var manager in managers)
        {
            manager.SetInitializer(this);
            manager.AddDependencies();
        }
        foreach (var manager in managers) manager.TryInitialize();
        m_Started = true;
        CheckDeadlock();
    }

    internal void OnManagerStarted(Manager manager) => m_ManagersInProgress.Add(manager);

    internal void OnManagerInitialized(Manager manager)
    {
        m_ManagersInProgress.Remove(manager);
        m_InitializedManagers.Add(manager);
        CheckDeadlock();
    }

    internal void OnManagerFailed(Manager manager)
    {
        m_ManagersInProgress.Remove(manager);
        CheckDeadlock();
    }

    private void CheckDeadlock()
    {
        if (!IsDeadlocked()) return;
        Log.Error(
            "[ManagersInitializer] Initialization deadlocked. No manager with all its dependencies initialized found. " +
            "This means that you have added cyclical dependencies.", withStackTrace: true);
        PersistentManagers.QuitApplication();
    }
}
