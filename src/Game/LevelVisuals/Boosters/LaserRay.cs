using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Wavy rays of light from a disco to all the pieces that it has chosen.</summary>
public sealed class LaserRay : Body
{
    private const int RaySegments = 10;

    /// <summary>The distance from the disco's centre at which a ray begins, and how far a ray swings out, in cells.</summary>
    private const float RayRadius = 0.45f, RayWaveAmplitude = 0.09f;

    /// <summary>The number of waves along a ray, and their speed in radians per second.</summary>
    private const float RayWaveFrequency = 2, RayWaveSpeed = -15;

    private readonly List<(LineBody Ray, PieceVisuals Target, Piece Piece)> m_Rays = [];
    private float m_WavePhase;

    /// <summary>Aims another ray at a visual for as long as it shows its current piece.</summary>
    public void AddTarget(PieceVisuals target, SKColor color)
    {
        if (target.GetLogicPiece() is not { } piece) return;
        var ray = Add(new LineBody { StartWidth = 0.05f, EndWidth = 0.1f, StartColor = color.Fade(0.5), EndColor = color, Glows = true });
        m_Rays.Add((ray, target, piece));
    }

    public void Clear()
    {
        DestroyChildren();
        m_Rays.Clear();
    }

    protected override void OnLateUpdate()
    {
        m_WavePhase += World!.Clock.DeltaTime * RayWaveSpeed;
        for (var i = 0; i < m_Rays.Count; i++)
        {
            var (ray, target, piece) = m_Rays[i];
            ray.Points.Clear();
            if (target.IsDestroyed || target.GetLogicPiece() != piece) continue;
            Draw(ray.Points, (target.GetTransform().WorldPosition - WorldPosition).AsVector2(), m_WavePhase + i);
        }
    }

    private static void Draw(List<Vector2> points, Vector2 way, float phase)
    {
        var length = way.Length();
        if (length <= RayRadius) return;
        var (direction, start) = (way / length, way * (RayRadius / length));
        var across = new Vector2(-direction.Y, direction.X);
        for (var i = 0; i <= RaySegments; i++)
        {
            var share = i / (float)RaySegments;
            var swing = RayWaveAmplitude * 2 * Math.Min(share, 1 - share) * MathF.Sin(phase + share * RayWaveFrequency * MathF.Tau);
            points.Add(Vector2.Lerp(start, way, share) + across * swing);
        }
    }
}
