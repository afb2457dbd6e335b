using System.Numerics;

namespace Starveil.LevelPlay;

/// <summary>One goal of the level: what to collect, and how many are left.</summary>
public sealed class CollectionGoalPanel : Element
{
    public bool GoalCompleted() => throw new NotImplementedException();

    /// <summary>It counts what is collected instead of what is left, and is never done.</summary>
    public bool IsCounterGoal() => throw new NotImplementedException();

    /// <summary>In the world of the board: where pieces fly to.</summary>
    public Vector3 GetTargetPosition() => throw new NotImplementedException();
}
