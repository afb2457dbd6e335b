/*
 * Checks the life cycle of scene objects and their components: the order of hooks, activation,
 * destruction, moves within the tree and searches. Probe components write each hook as "name.hook"
 * into one log shared by the whole test, and can react to a hook by changing the tree while the
 * engine is still walking it. TakeLog returns the log and empties it, so each comparison covers
 * only what happened since the previous one. Messages of failed hooks are gathered separately in
 * m_Faults.
 */
namespace Starveil.Engine.Tests.Scene;

public sealed class SceneObjectTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Log = [];
    private readonly List<string> m_Faults = [];

    public SceneObjectTests() => m_Host.World.Faults.Reported += (message, _) => m_Faults.Add(message);

    private SceneObject Root => m_Host.Root;

    public void Dispose() => m_Host.Dispose();

    /// <summary>
    /// The optional reaction receives the hook's name without the probe's name, after the hook is
    /// logged.
    /// </summary>
    private Probe Probe(string name, Action<string>? react = null) => new(name, m_Log, react);

    private string TakeLog()
    {
        var log = string.Join(' ', m_Log);
        m_Log.Clear();
        return log;
    }

    [Fact]
    public void TheHooksOfAComponentRunInOrder()
    {
        var owner = new SceneObject();
        var probe = owner.AddComponent(Probe("a"));
        // The owner is not in the tree yet, so no hook has run.
        Assert.Equal("", TakeLog());

        Root.Add(owner);
        Assert.Equal("a.created a.enabled", TakeLog());
        m_Host.RunFrames();
        Assert.Equal("a.start a.fixed a.update a.late", TakeLog());

        // The frame spent disabled leaves no trace but "disabled", and enabling again does not
        // repeat "start".
        probe.Enabled = false;
        m_Host.RunFrames();
        probe.Enabled = true;
        m_Host.RunFrames();
        Assert.Equal("a.disabled a.enabled a.fixed a.update a.late", TakeLog());

        m_Host.World.TellFocus(false);
        m_Host.World.TellPause(true);
        var child = owner.Add(new SceneObject());
        child.Destroy();
        // Adding the child and destroying it each count as a change, hence "children" twice.
        Assert.Equal("a.focus False a.pause True a.children a.children", TakeLog());

        // Ends the host early to see its last hooks. xUnit calls Dispose again after the test, so
        // the host has to bear a second call.
        m_Host.Dispose();
        Assert.Equal("a.quit a.disabled a.destroyed", TakeLog());
        Assert.True(probe.IsDestroyed);
    }

    [Fact]
    public void AHookCanDestroyTheChildrenOfAnObjectBeingDestroyed()
    {
        var dying = Root.Add(new SceneObject());
        var child = dying.Add(new SceneObject());
        // The reaction runs while dying is itself being destroyed, so the list of children changes
        // under the engine's hands.
        dying.AddComponent(Probe("a", hook =>
        {
            if (hook == "disabled") dying.DestroyChildren();
        }));
        dying.Destroy();
        Assert.True(child.IsDestroyed);
    }

    [Fact]
    public void AnObjectIsActiveOnlyIfAllItsParentsAre()
    {
        var (top, middle, leaf) = (new SceneObject(), new SceneObject { Active = false }, new SceneObject());
        leaf.AddComponent(Probe("leaf"));
        middle.Add(leaf);
        top.Add(middle);
        Root.Add(top);
        Assert.False(leaf.IsActive);
        Assert.Equal("", TakeLog());

        // Creation waits until the whole chain of parents is active, which is now for the first
        // time.
        middle.Active = true;
        Assert.Equal("leaf.created leaf.enabled", TakeLog());
        top.Active = false;
        middle.Active = false;
        top.Active = true;
        // Only the first of the three switches changes whether the leaf is active. Turning middle
        // off finds it already inactive, and turning top on does not help while middle is off.
        Assert.Equal("leaf.disabled", TakeLog());

        // Objects that were never active are destroyed without any callbacks.
        middle.Add(new SceneObject()).AddComponent(Probe("never"));
        middle.Destroy();
        // The leaf was already disabled, so destroying it does not log "disabled" again.
        Assert.Equal("leaf.destroyed", TakeLog());
        Assert.True(leaf.IsDestroyed);
    }

    [Fact]
    public void AllComponentsAreCreatedBeforeAnyIsEnabled()
    {
        var parent = new SceneObject { Children = [new SceneObject(), new SceneObject()] };
        parent.AddComponent(Probe("parent"));
        parent.Children[0].AddComponent(Probe("first"));
        parent.Children[1].AddComponent(Probe("second"));
        Root.Add(parent);
        // Creation goes through the whole subtree, parents first, before enabling starts. A hook
        // that runs on enabling can therefore rely on the other components having been created.
        Assert.Equal("parent.created first.created second.created parent.enabled first.enabled second.enabled", TakeLog());
    }

    [Fact]
    public void TheTreeMayChangeInTheMiddleOfAnUpdate()
    {
        var (doomed, moved, hidden) = (new SceneObject(), new SceneObject(), new SceneObject { Active = false });
        Root.Add(new SceneObject()).AddComponent(Probe("actor", hook =>
        {
            // Once doomed is destroyed the reaction does nothing, so the tree is rearranged in the
            // first update only.
            if (hook != "update" || doomed.IsDestroyed) return;
            doomed.Destroy();
            moved.SetParent(hidden);
            Root.Add(new SceneObject()).AddComponent(Probe("new"));
        }));
        Root.Add(doomed).AddComponent(Probe("doomed"));
        Root.Add(moved).AddComponent(Probe("moved"));
        Root.Add(hidden);
        Root.Add(new SceneObject()).AddComponent(Probe("last"));
        m_Host.RunFrames();
        // Drops creation, start and the fixed step of the first frame. If "actor.update" were
        // missing, IndexOf would give -1 and RemoveRange would throw.
        m_Log.RemoveRange(0, m_Log.IndexOf("actor.update"));
        // Doomed and moved lose their update although they were due in this round. The new object
        // is created and enabled at once, but starts after the running round and gets only its
        // late update in this frame.
        Assert.Equal("actor.update doomed.disabled doomed.destroyed moved.disabled new.created new.enabled last.update "
            + "new.start actor.late last.late new.late", TakeLog());

        moved.SetParent(Root);
        m_Host.RunFrames();
        // Moved returns without a second "start" and runs between actor and last again, although
        // it was put back under Root after the new object was added.
        Assert.Equal("moved.enabled actor.fixed moved.fixed last.fixed new.fixed actor.update moved.update last.update new.update "
            + "actor.late moved.late last.late new.late", TakeLog());
    }

    [Fact]
    public void HooksCanActivateAndDeactivateOtherObjects()
    {
        SceneObject first = new(), second = new();
        var parent = new SceneObject { Children = [first, second] };
        first.AddComponent(Probe("first", hook =>
        {
            if (hook == "enabled") second.Active = false;
            if (hook == "disabled") parent.Active = true;
        }));
        second.AddComponent(Probe("second"));
        Root.Add(parent);
        // First switches second off between creation and enabling, so second is created but never
        // enabled.
        Assert.Equal("first.created second.created first.enabled", TakeLog());

        parent.Active = false;
        // The reaction to "disabled" turns the parent on again while it is being turned off, and
        // the later change wins.
        Assert.True(first.IsActive);
        Assert.Equal("first.disabled first.enabled", TakeLog());
    }

    [Fact]
    public void AFailingHookIsReportedOnceAndDoesNotStopOthers()
    {
        Root.Add(new SceneObject { Name = "Lamp" }).AddComponent(Probe("bad", hook =>
        {
            if (hook == "update") throw new InvalidOperationException("broken");
        }));
        Root.AddComponent(Probe("good"));
        m_Host.RunFrames(3);
        // The good probe must run in all three frames, although the bad one throws in the first.
        Assert.Equal(3, m_Log.Count(line => line == "good.update"));
        // Assert.Single also proves that three frames gave just one report. The message names the
        // component's type, the object's type and name, and the hook.
        Assert.Equal("Probe of SceneObject \"Lamp\" failed in its hook UPDATE", Assert.Single(m_Faults));
    }

    [Fact]
    public void AnObjectKeepsRunningWhenMovedToAnotherActiveParent()
    {
        var (left, right, child) = (new SceneObject(), new SceneObject(), new SceneObject());
        Root.Add(left).Add(child).AddComponent(Probe("child"));
        Root.Add(right).Add(new SceneObject());
        var routine = child.StartRoutine(Forever());
        m_Log.Clear();

        // Index 0 puts the child before the one that right already has. Both parents are active,
        // so the move must neither disable the child nor end its routine.
        child.SetParent(right, 0);
        Assert.Equal((0, 0, 2), (child.SiblingIndex, left.Children.Count, right.Children.Count));
        child.SiblingIndex = 9;
        // An index beyond the end is reduced to the last place, here 1 of two children.
        Assert.Equal(1, child.SiblingIndex);
        m_Host.RunFrames();
        Assert.False(routine.IsDone);
        Assert.DoesNotContain("child.disabled", m_Log);

        // The child is below right, so this would close a loop. The call must throw before it
        // changes anything, as the unchanged parent shows.
        Assert.Throws<InvalidOperationException>(() => right.SetParent(child));
        Assert.Same(Root, right.Parent);

        // Never ends by itself, so IsDone could turn true only if the move had stopped it.
        static IEnumerator Forever()
        {
            while (true) yield return null;
        }
    }

    [Fact]
    public void ComponentsAndObjectsAreFoundByTypeAndName()
    {
        var leaf = new SceneObject { Name = "Leaf" };
        var branch = new SceneObject { Name = "Branch", Active = false, Children = [new SceneObject(), leaf] };
        Root.Add(branch);
        var (low, high) = (leaf.AddComponent(Probe("low")), Root.AddComponent(Probe("high")));

        Assert.Same(leaf, Root.Find("Leaf"));
        // Find looks only below the object and does not consider the object itself.
        Assert.Null(leaf.Find("Leaf"));
        // Here the object itself is included and comes first, and the inactive branch is searched
        // as well.
        Assert.Equal([high, low], Root.GetComponentsInChildren<Probe>());
        Assert.Same(low, branch.GetComponentInChildren<Probe>());
        Assert.Same(high, branch.GetComponentInParents<Probe>());
        Assert.Null(branch.GetComponent<Probe>());
    }
}

/// <summary>Notes every hook that reaches it.</summary>
internal sealed class Probe(string name, List<string> log, Action<string>? react = null) : Component
{
    protected override void OnCreated() => Note("created");
    protected override void OnStart() => Note("start");
    protected override void OnEnabled() => Note("enabled");
    protected override void OnDisabled() => Note("disabled");
    protected override void OnUpdate() => Note("update");
    protected override void OnLateUpdate() => Note("late");
    protected override void OnFixedStep() => Note("fixed");
    protected override void OnDestroyed() => Note("destroyed");
    /// <summary>
    /// The value becomes part of the hook's name, as in "focus False", and a reaction receives it
    /// in that form.
    /// </summary>
    protected override void OnAppFocus(bool hasFocus) => Note($"focus {hasFocus}");
    protected override void OnAppPause(bool isPaused) => Note($"pause {isPaused}");
    protected override void OnAppQuit() => Note("quit");
    protected override void OnChildrenChanged() => Note("children");

    private void Note(string hook)
    {
        // Logged before the reaction runs, so a hook that throws still leaves its line, and hooks
        // caused by the reaction come after it.
        log.Add($"{name}.{hook}");
        react?.Invoke(hook);
    }
}
