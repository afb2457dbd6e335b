namespace Starveil.App;

/// <summary>A component with at most one living instance, which all code can reach through <see cref="Instance"/>.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    private static T? m_Instance;

#nullable disable annotations // Null before the instance exists and after its end. Code that runs in between need not check.
    /// <summary>The only instance, even if its <see cref="OnCreated"/> has not run yet; null if there is none.</summary>
    public static T Instance => Living ?? (m_Instance = FindInScene());
#nullable restore annotations

    private static T? Living => m_Instance is { IsDestroyed: false } ? m_Instance : null;

    /// <summary>Registers the instance. A second one is destroyed together with its object. Overrides must call this first.</summary>
    protected override void OnCreated()
    {
        m_Instance = Instance ?? (T)this;
        if (m_Instance == this) return;
        Log.Info($"[Singleton] >> Destroying: {Owner.Name}");
        Owner.Destroy();
    }

    protected override void OnDestroyed()
    {
        if (m_Instance == this) m_Instance = null;
    }

    private static T? FindInScene() => Singleton<PersistentManagers>.Living is { } managers ? FindBelow(managers.World.Root) : null;

    // Some routines wait for an instance by asking in every frame, so this must not allocate.
    private static T? FindBelow(SceneObject at)
    {
        if (at.GetComponent<T>() is { IsActive: true } found) return found;
        foreach (var child in at.Children)
            if (FindBelow(child) is { } deeper) return deeper;
        return null;
    }
}
