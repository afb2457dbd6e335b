using System.Numerics;

namespace Starveil.App;

/// <summary>
/// One curved segment of a flight. Its starting point and velocity are those at the end of the previous segment, unless they are set.
/// </summary>
public sealed class HermiteSpline
{
    public Vector3? originPosition { get; init; }

    /// <summary>In units a second.</summary>
    public Vector3? originVelocity { get; init; }

    public Vector3 goalPosition { get; init; }

    /// <summary>In units a second. If null, the velocity is the same as at the start.</summary>
    public Vector3? goalVelocity { get; init; }

    /// <summary>In seconds.</summary>
    public float timeDuration { get; init; } = 1;
}

/// <summary>Moves things along paths of <see cref="HermiteSpline"/>s.</summary>
public static class HermiteSplineMath
{
    /// <summary>The seconds that the whole path takes.</summary>
    public static float TotalLength(IReadOnlyList<HermiteSpline> path) => path.Sum(segment => segment.timeDuration);

    /// <summary>The position after some seconds. Before the start and after the end, the path continues in a straight line.</summary>
    public static Vector3 EvaluatePath(float time, IReadOnlyList<HermiteSpline> path)
    {
        var (position, velocity) = (Vector3.Zero, Vector3.Zero);
        for (var i = 0; i < path.Count; i++)
        {
            var segment = path[i];
            var origin = segment.originPosition ?? position;
            var originVelocity = segment.originVelocity ?? velocity;
            if (time < 0) return origin + originVelocity * time;
            var goalVelocity = segment.goalVelocity ?? originVelocity;
            if (time <= segment.timeDuration)
            {
                return Evaluate(time / segment.timeDuration, origin, segment.goalPosition,
                    originVelocity * segment.timeDuration, goalVelocity * segment.timeDuration);
            }

            (position, velocity) = (segment.goalPosition, goalVelocity);
            time -= segment.timeDuration;
        }
        return position + velocity * time;
    }

    private static Vector3 Evaluate(float way, Vector3 from, Vector3 to, Vector3 tangentFrom, Vector3 tangentTo)
    {
        var (square, cube) = (way * way, way * way * way);
        return from * (2 * cube - 3 * square + 1) + to * (3 * square - 2 * cube)
            + tangentFrom * (cube - 2 * square + way) + tangentTo * (cube - square);
    }
}
