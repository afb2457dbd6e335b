using System.Diagnostics;

namespace Starveil.Engine;

/// <summary>
/// Everything that exists while the program runs: the tree of scene objects, the clock and the services. A frame handles input, the fixed steps
/// that are due, updates, routines, tweens, late updates and layout, in this order. Then the host draws the layers.
/// </summary>
public sealed class World : IDisposable
{
    private readonly List<Behaviour> m_Listed = [];
    private readonly List<Behaviour> m_ToStart = [];
    private readonly Stack<List<Behaviour>> m_SpareLists = [];
    private bool m_IsInFrame;

    public World(Clock clock, int? seed = null, IDesktop? desktop = null)
    {
        Clock = clock;
        Layers = new LayerList(Faults);
        Device = new Device(clock, desktop ?? new SilentDesktop(), Faults);
        Input = new Input(Layers, Faults);
        Random = seed is { } number ? new Random(number) : new Random();
        Routines = new RoutineRunner(clock);
        Tweens = new TweenRunner(clock);
        Root.JoinAsRoot(this);
    }

    public Clock Clock { get; }
    public SceneObject Root { get; } = new() { Name = "Root" };
    public Input Input { get; }
    public LayerList Layers { get; }
    public Device Device { get; }
    public Display Display { get; } = new();

    /// <summary>For drawing outside the layers, such as into pictures that are kept for later; null without a window.</summary>
    public Stage? Stage { get; init; }

    public SoundMixer Sound { get; } = new();
    public FaultLog Faults { get; } = new();

    /// <summary>Random numbers for visuals and sounds only. The rules of the game have their own.</summary>
    public Random Random { get; }

    /// <summary>Whether the program ends after this frame.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>How long this frame has taken before it is drawn, in ticks of the stopwatch.</summary>
    internal long UpdateTicks { get; private set; }

    internal RoutineRunner Routines { get; }
    internal TweenRunner Tweens { get; }

    /// <summary>Advances everything by one frame.</summary>
    public void Frame(double realSeconds)
    {
        if (m_IsInFrame) throw new InvalidOperationException("A frame cannot run inside another one.");
        m_IsInFrame = true;
        var begin = Stopwatch.GetTimestamp();
        try
        {
            Clock.BeginFrame(realSeconds);
            m_Listed.RemoveAll(Unlist);
            Input.Update();
            RunFixedSteps();
            Run(Behaviour.Hook.UPDATE);
            Routines.RunFrame();
            Tweens.RunFrame();
            Run(Behaviour.Hook.LATE_UPDATE);
            StartNew();
            Layers.Layout();
            Sound.Advance(realSeconds);
        }
        finally
        {
            m_IsInFrame = false;
            UpdateTicks = Stopwatch.GetTimestamp() - begin;
        }
    }

    /// <summary>Ends the program after this frame.</summary>
    public void Close() => IsClosing = true;

    /// <summary>Tells all enabled behaviours that the window has gained or lost the focus.</summary>
    public void TellFocus(bool hasFocus) => Tell(Behaviour.Hook.APP_FOCUS, hasFocus);

    /// <summary>Tells all enabled behaviours that the program was paused or resumed.</summary>
    public void TellPause(bool isPaused) => Tell(Behaviour.Hook.APP_PAUSE, isPaused);

    /// <summary>Tells all enabled behaviours that the program ends, then destroys the whole scene.</summary>
    public void Dispose()
    {
        if (Root.IsDestroyed) return;
        Tell(Behaviour.Hook.APP_QUIT);
        Root.DestroyTree();
    }

    internal void Enlist(Behaviour behaviour)
    {
        if (behaviour.NeedsStart) m_ToStart.Add(behaviour);
        if (!behaviour.HasFrameHooks || behaviour.IsListed) return;
        behaviour.IsListed = true;
        m_Listed.Add(behaviour);
    }

    internal List<Behaviour> RentList() => m_SpareLists.TryPop(out var list) ? list : [];

    internal void ReturnList(List<Behaviour> list)
    {
        list.Clear();
        m_SpareLists.Push(list);
    }

    private static bool Unlist(Behaviour behaviour)
    {
        if (behaviour.IsEnabled) return false;
        behaviour.IsListed = false;
        return true;
    }

    private void RunFixedSteps()
    {
        while (Clock.BeginFixedStep())
        {
            Run(Behaviour.Hook.FIXED_STEP);
            Routines.RunFixedStep();
            Clock.EndFixedStep();
        }
    }

    private void Run(Behaviour.Hook hook)
    {
        StartNew();
        // Behaviours that join during the loop are beyond the count and wait for the next call.
        var count = m_Listed.Count;
        for (var i = 0; i < count; i++) m_Listed[i].CallIfRunning(hook);
    }

    private void StartNew()
    {
        for (var i = 0; i < m_ToStart.Count; i++) m_ToStart[i].Start();
        m_ToStart.Clear();
    }

    private void Tell(Behaviour.Hook hook, bool argument = false)
    {
        foreach (var behaviour in Root.GetComponentsInChildren<Behaviour>()) behaviour.CallIfEnabled(hook, argument);
    }
}
