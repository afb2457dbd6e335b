namespace Starveil.Engine;

/// <summary>Runs the routines of a world, in the order in which they were started.</summary>
internal sealed class RoutineRunner(Clock clock)
{
    private readonly List<Routine> m_Routines = [];
    private List<Routine> m_AtFixedStep = [];
    private List<Routine> m_Stepping = [];

    public Clock Clock { get; } = clock;

    public void Add(Routine routine) => m_Routines.Add(routine);
    public void AddToFixedStep(Routine routine) => m_AtFixedStep.Add(routine);

    public void RunFrame()
    {
        // Routines that start during the loop are beyond the count and wait for the next frame.
        var count = m_Routines.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var routine = m_Routines[i];
            routine.StepWhenDue(Clock);
            if (!routine.IsDone) m_Routines[kept++] = routine;
        }
        m_Routines.RemoveRange(kept, count - kept);
    }

    public void RunFixedStep()
    {
        (m_Stepping, m_AtFixedStep) = (m_AtFixedStep, m_Stepping);
        foreach (var routine in m_Stepping)
            if (!routine.StepFixed(Clock)) m_AtFixedStep.Add(routine);
        m_Stepping.Clear();
    }
}
