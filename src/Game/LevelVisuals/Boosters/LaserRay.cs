using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Rays of light that ripple from a mirror ball to everything that it has chosen.</summary>
public sealed class LaserRay : Body
{
    private const int RaySegments = 10;

    /// <summary>Cells: how far from the middle of the ball a ray begins, and how far it swings out half-way.</summary>
    private const float RayRadius = 0.45f, RayWaveAmplitude = 0.09f;

    /// <summary>Waves along a ray, and how far they move in a second, in radians.</summary>
    private const float RayWaveFrequency = 2, RayWaveSpeed = -15;

    private readonly List<(LineBody Ray, PieceVisuals Target, Piece Piece)> m_Rays = [];
    private float m_WavePhase;

    /// <summary>Aims one more ray at something for as long as that shows its piece.</summary>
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
