/*
 * Checks in which order managers begin and what happens if one can't, and then how singletons find
 * and replace each other. The tests create numbered stubs, connect them with WaitsFor and hand
 * them to a ManagersInitializer through Start. Each stub adds its number to m_Begun when it is
 * initialized, and finishes at once, after some simulated seconds, or fails. An abandoned start
 * shows in the error log and in the world closing.
 */
namespace Starveil.Game.Tests.App.Managers;

public sealed class ManagersTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly List<int> m_Begun = [];
    private readonly ErrorLog m_Errors = new();

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ManagersStartAsSoonAsTheirDependenciesAreReady()
    {
        // As in the start of the game: who waits for whom.
        var managers = CreateManagers(14);
        managers[2].WaitsFor(managers[1]);
        managers[6].WaitsFor(managers[1]);
        managers[8].WaitsFor(managers[11]);
        managers[12].WaitsFor(managers[11]);

        Assert.True(Start(managers).AllInitialized());
        // A manager that finishes releases its dependents at once: 2 and 6 begin right after 1,
        // before 3 has its turn, and 8 follows 11 in the same way. No frame runs, since these
        // stubs finish inside Initialize.
        Assert.Equal([1, 2, 6, 3, 4, 5, 7, 9, 10, 11, 8, 12, 13, 14], m_Begun);
        Assert.False(m_App.Host.World.IsClosing);
    }

    [Fact]
    public void AManagerWaitsForAllOfItsDependencies()
    {
        var managers = CreateManagers(3);
        managers[1].WaitsFor(managers[2], managers[3]);
        managers[2].Seconds = 1;
        managers[3].Seconds = 2;

        var initializer = Start(managers);
        // After 1.5 seconds manager 2 has finished and 3 hasn't, so 1 still waits. At 2.5 seconds
        // both are done.
        m_App.Host.Advance(1.5);
        Assert.Equal([2, 3], m_Begun);
        m_App.Host.Advance(1);
        Assert.Equal([2, 3, 1], m_Begun);
        Assert.True(initializer.AllInitialized());
        Assert.False(m_App.Host.World.IsClosing);
    }

    [Fact]
    public void ACyclicDependencyClosesTheGameWithAnError()
    {
        var managers = CreateManagers(3);
        managers[1].WaitsFor(managers[2]);
        managers[2].WaitsFor(managers[1]);
        // Manager 3 is busy for a second, and while it is, the others might still be released. The
        // cycle is reported only once nothing is running any more.
        managers[3].Seconds = 1;

        Start(managers);
        Assert.False(m_App.Host.World.IsClosing);
        m_App.Host.Advance(1.5);
        Assert.True(m_App.Host.World.IsClosing);
        Assert.Contains("cyclical dependencies", m_Errors.ToString());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFailedManagerBlocksItsDependentsAndClosesTheGame(bool afterItHasBegun)
    {
        var managers = CreateManagers(4);
        managers[2].WaitsFor(managers[1]);
        managers[3].WaitsFor(managers[2]);
        managers[4].WaitsFor(managers[1]);
        managers[2].Failure = new InvalidDataException("no such catalogue");
        managers[2].FailsAfterItHasBegun = afterItHasBegun;

        Start(managers);
        // Manager 3 waits for the failed 2 and doesn't begin, while 4 needs only 1 and does. It
        // makes no difference whether the failure comes before or after BeginInitialization.
        Assert.Equal([1, 2, 4], m_Begun);
        Assert.Contains("no such catalogue", m_Errors.ToString());
        Assert.True(m_App.Host.World.IsClosing);
    }

    [Fact]
    public void ASecondSingletonInstanceIsDestroyed()
    {
        var scene = m_App.Host.Root.Add(new SceneObject());
        Assert.Null(Lamp.Instance);
        var first = scene.Add(new SceneObject()).AddComponent(new Lamp());
        var second = scene.Add(new SceneObject()).AddComponent(new Lamp());
        // The whole scene object of the second lamp goes, not just the component, and the first
        // stays the instance.
        Assert.True(second.Owner.IsDestroyed);
        Assert.Same(first, Lamp.Instance);

        first.Owner.Destroy();
        // A destroyed instance reads as null, so the property doesn't hand out a dead object.
        Assert.Null(Lamp.Instance);
    }

    [Fact]
    public void ASingletonIsFoundByComponentsCreatedBeforeIt()
    {
        var scene = new SceneObject();
        Lamp? seen = null;
        // The tree is still detached from the root, so Created runs only when the scene is added
        // below. By then the lamp is in the tree, though its own turn comes after this component.
        scene.Add(new SceneObject()).AddComponent(new Early { Created = () => seen = Lamp.Instance });
        var lamp = scene.Add(new SceneObject()).AddComponent(new Lamp());
        m_App.Host.Root.Add(scene);
        Assert.Same(lamp, seen);
        // Being found early must not make the lamp look like a second instance of itself.
        Assert.False(lamp.IsDestroyed);
    }

    /// <summary>Numbered from 1.</summary>
    private Dictionary<int, Stub> CreateManagers(int count)
    {
        var home = m_App.Host.Root.Add(new SceneObject());
        // Each stub captures its own number, and they all sit on one scene object.
        return Enumerable.Range(1, count).ToDictionary(number => number, number => home.AddComponent(new Stub(() => m_Begun.Add(number))));
    }

    /// <summary>
    /// WaitsFor has to be called before this, because starting is what makes the stubs declare
    /// their dependencies. The orders expected in the tests assume that the stubs are passed by
    /// rising number.
    /// </summary>
    private static ManagersInitializer Start(Dictionary<int, Stub> managers)
    {
        var initializer = new ManagersInitializer([.. managers.Values]);
        initializer.Start();
        return initializer;
    }

    private sealed class Stub(Action begun) : Manager
    {
        private Manager[] m_Dependencies = [];

        public float Seconds { get; set; }
        public Exception? Failure { get; set; }
        public bool FailsAfterItHasBegun { get; set; }

        public void WaitsFor(params Manager[] dependencies) => m_Dependencies = dependencies;

        public override void AddDependencies()
        {
            foreach (var dependency in m_Dependencies) AddDependency(dependency);
        }

        public override void Initialize()
        {
            begun();
            if (Failure != null && !FailsAfterItHasBegun) throw Failure;
            BeginInitialization();
            if (Failure != null) throw Failure;
            // With no seconds set, the stub begins and finishes within this one call. Otherwise it
            // stays in progress until Work ends.
            if (Seconds > 0) StartRoutine(Work());
            else FinishInitialization();
        }

        private IEnumerator Work()
        {
            yield return Wait.Seconds(Seconds);
            FinishInitialization();
        }
    }

    private sealed class Lamp : Singleton<Lamp>;

    private sealed class Early : Component
    {
        public required Action Created { get; init; }

        protected override void OnCreated() => Created();
    }
}
