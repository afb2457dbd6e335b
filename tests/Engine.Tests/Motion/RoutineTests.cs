namespace Starveil.Engine.Tests.Motion;

public sealed class RoutineTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Log = [];
    private readonly List<string> m_Faults = [];

    public RoutineTests() => m_Host.World.Faults.Reported += (message, _) => m_Faults.Add(message);

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void RunsAtOnceUpToItsFirstWaitAndGoesOnWithTheNextFrame()
    {
        m_Host.Root.StartRoutine(Steps());
        Assert.Equal(["first"], m_Log);
        m_Host.RunFrames();
        Assert.Equal(["first", "second"], m_Log);

        IEnumerator Steps()
        {
            m_Log.Add("first");
            yield return null;
            m_Log.Add("second");
        }
    }

    [Fact]
    public void WhatIsOverAlreadyCostsNoFrame()
    {
        m_Host.Root.StartRoutine(Outer());
        Assert.Equal(["inner", "done"], m_Log);

        IEnumerator Outer()
        {
            yield return Nested(5);
            yield return m_Host.Root.StartRoutine(Nested(0));
            yield return Task.CompletedTask;
            yield return Wait.Until(() => true);
            m_Log.Add("done");
        }

        IEnumerator Nested(int depth)
        {
            if (depth > 0) yield return Nested(depth - 1);
            else if (m_Log.Count == 0) m_Log.Add("inner");
        }
    }
}
