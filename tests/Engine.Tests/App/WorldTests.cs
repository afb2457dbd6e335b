/*
 * Runs a World inside a headless host and checks its clock, the drawing of layers, the reporting
 * of faults and the memory use of steady frames. Tests move time either with World.Frame, which
 * takes the length of a single frame, or with the host's Advance. xUnit creates the class anew for
 * each test, so each starts with a fresh host and disposes it at the end.
 */
namespace Starveil.Engine.Tests.App;

public sealed class WorldTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void FixedStepsFollowGameTimeAndAHitchDoesNotPileThemUp()
    {
        // A fixed step lasts 1/60 s, so the first half-step frame triggers none and the second
        // completes one.
        m_Host.World.Frame(1.0 / 120);
        Assert.Equal(0, m_Host.Clock.FixedStepCount);
        m_Host.World.Frame(1.0 / 120);
        Assert.Equal(1, m_Host.Clock.FixedStepCount);

        // At 60 steps a second, 20 s would be worth 1200 steps. The clock cuts game time short
        // instead, while RealTime still counts the whole frame.
        m_Host.World.Frame(20);
        Assert.InRange(m_Host.Clock.FixedStepCount, 2, 7);
        Assert.InRange(m_Host.Clock.Time, 0, 0.2);
        Assert.Equal(20, m_Host.Clock.RealTime, 0.1);

        var before = m_Host.Clock.FixedStepCount;
        m_Host.Clock.TimeScale = 0;
        m_Host.Advance(1);
        Assert.Equal(before, m_Host.Clock.FixedStepCount);
        m_Host.Clock.TimeScale = 2;
        m_Host.Advance(10);
        // 10 s at double speed are 20 s of game time, and 20 × 60 = 1200 steps.
        Assert.Equal(before + 1200, m_Host.Clock.FixedStepCount);
    }

    [Fact]
    public void UtcNowFollowsRealTimeAndCanBeSet()
    {
        var start = m_Host.Clock.UtcNow;
        // Stopping game time proves that UtcNow does not depend on it.
        m_Host.Clock.TimeScale = 0;
        m_Host.Advance(90);
        Assert.Equal(90, (m_Host.Clock.UtcNow - start).TotalSeconds, 1e-3);
        m_Host.Clock.SetUtcNow(start.AddDays(1));
        m_Host.Advance(1);
        // Setting the time replaces the 90 s that had passed: one day is 86400 s, plus the second
        // after it.
        Assert.Equal(86401, (m_Host.Clock.UtcNow - start).TotalSeconds, 1e-3);
    }

    [Fact]
    public void LayersAreDrawnInOrderEvenIfOneThrows()
    {
        var drawn = "";
        var faults = 0;
        m_Host.World.Faults.Reported += (_, _) => faults++;
        m_Host.World.Layers.Add(new TestLayer(() => throw new InvalidOperationException("broken")));
        var (board, canvas, popup) = (Layer("board ", 0), Layer("canvas ", 10), Layer("popup ", 10));
        // Added out of order on purpose: the board must still come first, and canvas and popup,
        // which share order 10, keep the order in which they were added.
        foreach (var layer in new[] { canvas, popup, board }) m_Host.World.Layers.Add(layer);
        m_Host.TakePicture().Dispose();
        board.Order = 20;
        m_Host.TakePicture().Dispose();
        Assert.Equal("board canvas popup canvas popup board ", drawn);
        // Two pictures were taken, yet the broken layer is reported once.
        Assert.Equal(1, faults);

        TestLayer Layer(string name, int order) => new(() => drawn += name) { Order = order };
    }

    [Fact]
    public void TheHeadlessHostThrowsFaultsThatHaveNoListener()
    {
        m_Host.Root.Add(new Canvas()).Add(new Element { Name = "button", OnTap = _ => throw new FormatException("bad") });
        m_Host.RunFrames();

        // Without a listener the host wraps the fault in an InvalidOperationException; once one is
        // attached, the same tap returns normally and only the report remains.
        Assert.IsType<FormatException>(Assert.Throws<InvalidOperationException>(() => m_Host.Tap("button")).InnerException);

        var reports = new List<string>();
        m_Host.World.Faults.Reported += (message, _) => reports.Add(message);
        m_Host.Tap("button");
        Assert.Equal(["Element \"button\" failed while handling the pointer event TAP"], reports);
    }

    [Fact]
    public void ASteadyFrameAllocatesNothing()
    {
        var parent = m_Host.Root.Add(new SceneObject { Children = [new SceneObject(), new SceneObject()] });
        foreach (var child in parent.Children) child.AddComponent(new Walker());
        for (var i = 0; i < 10; i++) m_Host.Root.StartRoutine(Steps());
        new Sequence(m_Host.Root)
            .Append(ValueTween.Number(m_Host.Root, 0, 1, 0.1f, _ => { })).AppendCall(() => { })
            .Loop(-1, LoopMode.YOYO).Play();

        // The first two seconds let buffers grow and code warm up, so that only steady work is
        // measured.
        m_Host.Advance(2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        m_Host.Advance(2);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        static IEnumerator Steps()
        {
            // Created once and yielded again and again, since a new wait in each round would
            // allocate.
            var second = Wait.Seconds(0.3);
            while (true)
            {
                yield return null;
                yield return Wait.FixedStep;
                yield return second;
            }
        }
    }

    private sealed class Walker : Component
    {
        protected override void OnUpdate()
        {
            // Everyday work: switching an object off and on, and looking at the neighbours.
            foreach (var sibling in Owner.Parent!.Children)
                if (sibling != Owner) sibling.Active = !sibling.Active;
        }
    }

    private sealed class TestLayer(Action draw) : ILayer
    {
        public int Order { get; set; }
        public void Draw(Frame frame) => draw();
    }
}
