using System.Numerics;

namespace Starveil.Economy;

/// <summary>The paths along which things fly.</summary>
public sealed partial class AnimatedCoinsController
{
    /// <summary>
    /// Describes how something flies from one place to another: straight, or in a curve that is defined by the velocities at both ends.
    /// </summary>
    public sealed record PathProperties
    {
        public enum CoinPathType { STRAIGHT, HERMITE }

        public PathProperties(CoinPathType pathType)
        {
            m_PathType = pathType;
            var isBow = pathType == CoinPathType.HERMITE;
            (m_DeriveOriginVelocity, m_DeriveGoalVelocity) = (isBow, isBow);
            (m_OriginVelocityMagnitude, m_GoalVelocityMagnitude) = isBow ? (1, 1) : (0, 0);
        }

        /// <summary>Seconds.</summary>
        public float m_Duration { get; init; } = 0.5f;

        public float m_Overshoot { get; init; } = 1;

        /// <summary>Whether positions are relative to the parent instead of the world.</summary>
        public bool m_UseLocalSpace { get; init; }

        public Ease m_CoinEase { get; init; } = Ease.IN_OUT_EXPO;

        /// <summary>Replaces the ease if set.</summary>
        public AnimationCurve? m_AnimationCurve { get; init; }

        public CoinPathType m_PathType { get; init; }

        /// <summary>
        /// Whether the flight starts in the direction of the target. Otherwise it starts at an angle, which the bias turns back towards the target.
        /// </summary>
        public bool m_DeriveOriginVelocity { get; init; }

        public float m_OriginVelocityAngle { get; init; }
        public float m_OriginVelocityAngleBias { get; init; }
        public float m_OriginVelocityMagnitude { get; init; }

        /// <summary>Degrees by which the starting direction is turned. The randomness adds up to this many degrees either way.</summary>
        public float m_OriginVelocityAngleOffset { get; init; }

        public float m_OriginVelocityAngleRandomness { get; init; }

        /// <summary>Like <see cref="m_DeriveOriginVelocity"/>, for the direction in which the flight arrives.</summary>
        public bool m_DeriveGoalVelocity { get; init; }

        public float m_GoalVelocityAngle { get; init; }
        public float m_GoalVelocityAngleBias { get; init; }
        public float m_GoalVelocityMagnitude { get; init; }
        public float m_GoalVelocityAngleOffset { get; init; }
        public float m_GoalVelocityAngleRandomness { get; init; }
    }

    /// <summary>Returns a curve between two places. The result is different each time if the properties allow randomness.</summary>
    public static List<HermiteSpline> GetHermitePathFromPathProperties(PathProperties properties, Vector3 from, Vector3 to)
    {
        var way = Direction(to - from);
        var leaving = GetVelocityDirection(properties.m_DeriveOriginVelocity, way,
            properties.m_OriginVelocityAngle, properties.m_OriginVelocityAngleBias,
            properties.m_OriginVelocityAngleOffset, properties.m_OriginVelocityAngleRandomness);
        var arriving = GetVelocityDirection(properties.m_DeriveGoalVelocity, -way, properties.m_GoalVelocityAngle, properties.m_GoalVelocityAngleBias,
            properties.m_GoalVelocityAngleOffset, properties.m_GoalVelocityAngleRandomness);
        return
        [
            new HermiteSpline
            {
                timeDuration = properties.m_Duration,
                originPosition = from,
                originVelocity = leaving * properties.m_OriginVelocityMagnitude,
                goalPosition = to,
                goalVelocity = -arriving * properties.m_GoalVelocityMagnitude,
            },
        ];
    }

    /// <summary>Creates a tween that reports the position along the path to a callback.</summary>
    public static Tween GetTweenFromPathProperties(SceneObject owner, PathProperties properties, Vector3 from, Vector3 to, Action<Vector3> onPosition)
    {
        if (properties.m_PathType == PathProperties.CoinPathType.STRAIGHT)
        {
            return Paced(ValueTween.Number(owner, 0, 1, properties.m_Duration, way => onPosition(from + (to - from) * way)), properties);
        }
        var path = GetHermitePathFromPathProperties(properties, from, to);
        return Paced(ValueTween.Number(owner, 0, properties.m_Duration, properties.m_Duration,
            time => onPosition(HermiteSplineMath.EvaluatePath(time, path))),
            properties);
    }

    public static Tween GetMoveTweenFromHermitePath(List<HermiteSpline> path, Body body, PathProperties properties)
    {
        var total = HermiteSplineMath.TotalLength(path);
        return Paced(ValueTween.Number(body, 0, total, total, Move), properties);

        void Move(float time)
        {
            var place = HermiteSplineMath.EvaluatePath(time, path);
            if (properties.m_UseLocalSpace) body.Position = place;
            else body.WorldPosition = place;
        }
    }

    private static ValueTween Paced(ValueTween tween, PathProperties properties) =>
        properties.m_AnimationCurve is { } curve ? tween.With(curve) : tween.With(properties.m_CoinEase, properties.m_Overshoot);

    private static Vector3 GetVelocityDirection(bool derive, Vector3 way, float angle, float bias, float offset, float randomness)
    {
        if (!derive)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            way = Direction(way * bias + new Vector3(cos, sin, 0) * (1 - bias));
        }
        var turn = offset + (Random.Shared.NextSingle() * 2 - 1) * randomness;
        return Vector3.Transform(way, Matrix4x4.CreateRotationZ(turn * MathF.PI / 180));
    }

    private static Vector3 Direction(Vector3 way) => way.Length() > 0.00001f ? Vector3.Normalize(way) : Vector3.Zero;
}
