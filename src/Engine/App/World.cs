namespace Starveil.Engine;

/// <summary>
/// Everything that lives while the program runs: one tree of scene objects, the clock, and the order of a frame, which is input,
/// the fixed steps that are due, updates, routines, tweens, late updates, layout. The host then draws the layers.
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

    /// <summary>Where things can be drawn beside the layers, such as pictures that are kept; null without a window.</summary>
    public Stage? Stage { get; init; }

    public SoundMixer Sound { get; } = new();
    public FaultLog Faults { get; } = new();

    /// <summary>Chance for the eye and the ear. What the rules depend on is drawn elsewhere.</summary>
    public Random Random { get; }

    /// <summary>Somebody has asked for the end of the program.</summary>
    public bool IsClosing { get; private set; }

    internal RoutineRunner Routines { get; }
    internal TweenRunner Tweens { get; }

    /// <summary>Moves everything on by one frame.</summary>
    public void Frame(double realSeconds)
    {
        if (m_IsInFrame) throw new InvalidOperationException("A frame cannot run inside another one.");
        m_IsInFrame = true;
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
        }
    }

    /// <summary>Ends the program after this frame.</summary>
    public void Close() => IsClosing = true;

    /// <summary>Tells everybody that the window got or lost the player's attention.</summary>
    public void TellFocus(bool hasFocus) => Tell(Behaviour.Hook.APP_FOCUS, hasFocus);

    /// <summary>Tells everybody that the program was put aside or taken up again.</summary>
    public void TellPause(bool isPaused) => Tell(Behaviour.Hook.APP_PAUSE, isPaused);

    /// <summary>Tells everybody that the program ends, then destroys all there is.</summary>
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
        // What joins on the way is behind the count and waits for its next turn.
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
