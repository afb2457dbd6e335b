using System.Collections.Concurrent;
using System.Reflection;

namespace Starveil.Engine;

/// <summary>
/// The common base of scene objects and components: the hooks that the world calls during their life, and the routines that they run. An
/// exception in a hook is reported once, by name, and does not affect other behaviours.
/// </summary>
public abstract class Behaviour
{
    [Flags]
    internal enum Hook
    {
        CREATED = 1 << 0,
        START = 1 << 1,
        ENABLED = 1 << 2,
        DISABLED = 1 << 3,
        UPDATE = 1 << 4,
        LATE_UPDATE = 1 << 5,
        FIXED_STEP = 1 << 6,
        DESTROYED = 1 << 7,
        APP_FOCUS = 1 << 8,
        APP_PAUSE = 1 << 9,
        APP_QUIT = 1 << 10,
        CHILDREN_CHANGED = 1 << 11,
    }

    private static readonly ConcurrentDictionary<Type, Hook> FrameHooksOfTypes = new();

    private readonly Hook m_FrameHooks;
    private Hook m_Failed;
    private bool m_IsCreated;
    private bool m_IsStarted;
    private bool m_IsEnabled;

    private protected Behaviour() => m_FrameHooks = FrameHooksOfTypes.GetOrAdd(GetType(), FindFrameHooks);

    /// <summary>Whether this has been destroyed. References to a destroyed object do not become null.</summary>
    public bool IsDestroyed { get; private protected set; }

    /// <summary>Whether this is in the world's list of behaviours with hooks for every frame.</summary>
    internal bool IsListed { get; set; }

    /// <summary>The newest routine of this behaviour, which links to the older ones.</summary>
    internal Routine? Routines { get; set; }

    /// <summary>The scene object itself, or the one that the component belongs to.</summary>
    internal abstract SceneObject Home { get; }

    /// <summary>Whether this should be enabled: its own switch is on, and so are those of all objects above it.</summary>
    internal abstract bool IsWanted { get; }

    internal bool IsEnabled => m_IsEnabled;
    internal bool NeedsStart => m_IsEnabled && !m_IsStarted;
    internal bool IsRunning => m_IsEnabled && m_IsStarted;
    internal bool HasFrameHooks => m_FrameHooks != 0;

    private bool CanHostRoutines => Home.IsActive && !IsDestroyed;

    /// <summary>
    /// Starts a routine, whose steps may wait (see <see cref="Wait"/>). It runs at once up to the first wait, then continues frame by frame. It
    /// ends when this behaviour is destroyed or its object becomes inactive; an inactive object cannot start routines.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps, CanHostRoutines);

    /// <summary>Ends every routine that this behaviour has started.</summary>
    public void StopRoutines()
    {
        while (Routines is { } routine) routine.Stop();
    }

    /// <summary>Called once, when this is active in a world for the first time; before <see cref="OnEnabled"/> of anything around it.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Called once, before the first update.</summary>
    protected virtual void OnStart() { }

    /// <summary>Called when this becomes active in the whole hierarchy.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Called when this is no longer active in the whole hierarchy.</summary>
    protected virtual void OnDisabled() { }

    protected virtual void OnUpdate() { }

    /// <summary>Called after the updates, routines and tweens of the frame.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>Called every <see cref="Clock.FIXED_STEP"/> seconds of game time: never, once or several times in a frame.</summary>
    protected virtual void OnFixedStep() { }

    /// <summary>The counterpart of <see cref="OnCreated"/>. Not called if this was never active.</summary>
    protected virtual void OnDestroyed() { }

    protected virtual void OnAppFocus(bool hasFocus) { }
    protected virtual void OnAppPause(bool isPaused) { }
    protected virtual void OnAppQuit() { }

    /// <summary>Called when a child of the object was added, removed or moved among its siblings.</summary>
    protected virtual void OnChildrenChanged() { }

    internal void Create()
    {
        if (m_IsCreated || !CanHostRoutines) return;
        m_IsCreated = true;
        Call(Hook.CREATED);
    }

    /// <summary>Enables or disables this to match the hierarchy. Does nothing if a nested change has already done so.</summary>
    internal void Settle()
    {
        if (IsWanted != m_IsEnabled)
        {
            m_IsEnabled = !m_IsEnabled;
            if (m_IsEnabled) Home.World!.Enlist(this);
            Call(m_IsEnabled ? Hook.ENABLED : Hook.DISABLED);
        }
        if (!CanHostRoutines) StopRoutines();
    }

    internal void Start()
    {
        if (!NeedsStart) return;
        m_IsStarted = true;
        Call(Hook.START);
    }

    internal void CallDestroyed()
    {
        if (m_IsCreated) Call(Hook.DESTROYED);
        m_IsCreated = false;
    }

    internal void CallIfCreated(Hook hook)
    {
        if (m_IsCreated) Call(hook);
    }

    internal void CallIfRunning(Hook hook)
    {
        if (IsRunning && (m_FrameHooks & hook) != 0) Call(hook);
    }

    internal void CallIfEnabled(Hook hook, bool argument = false)
    {
        if (m_IsEnabled) Call(hook, argument);
    }

    internal abstract string Describe();

    private void Call(Hook hook, bool argument = false)
    {
        try
        {
            switch (hook)
            {
                case Hook.CREATED: OnCreated(); break;
                case Hook.START: OnStart(); break;
                case Hook.ENABLED: OnEnabled(); break;
                case Hook.DISABLED: OnDisabled(); break;
                case Hook.UPDATE: OnUpdate(); break;
                case Hook.LATE_UPDATE: OnLateUpdate(); break;
                case Hook.FIXED_STEP: OnFixedStep(); break;
                case Hook.DESTROYED: OnDestroyed(); break;
                case Hook.APP_FOCUS: OnAppFocus(argument); break;
                case Hook.APP_PAUSE: OnAppPause(argument); break;
                case Hook.APP_QUIT: OnAppQuit(); break;
                case Hook.CHILDREN_CHANGED: OnChildrenChanged(); break;
            }
        }
        catch (Exception cause)
        {
            if ((m_Failed & hook) != 0) return;
            m_Failed |= hook;
            Home.World!.Faults.Report($"{Describe()} failed in its hook {hook}", cause);
        }
    }

    private static Hook FindFrameHooks(Type type)
    {
        return If(Hook.UPDATE, nameof(OnUpdate)) | If(Hook.LATE_UPDATE, nameof(OnLateUpdate)) | If(Hook.FIXED_STEP, nameof(OnFixedStep));

        Hook If(Hook hook, string method) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType == typeof(Behaviour) ? 0 : hook;
    }
}
