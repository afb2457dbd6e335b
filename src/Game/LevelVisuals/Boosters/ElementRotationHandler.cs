using System.Numerics;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>
/// Swings two boosters around each other, once. Whoever needs it makes one, lays it where they meet, and resets it when they part.
/// </summary>
public sealed class ElementRotationHandler : Body
{
    public enum RotationDirection { UP, DOWN, LEFT, RIGHT }

    /// <summary>What the clips move.</summary>
    public const string TOP = "Top", BOTTOM = "Bottom";

    private const float SecondsToPivot = 0.1f;

    private readonly Body m_PivotTop = new() { Name = TOP }, m_PivotBottom = new() { Name = BOTTOM };
    private readonly ClipPlayer m_Animation = new();
    private readonly Clip m_AnimationClipDown, m_AnimationClipLeft;
    private readonly List<(Body Object, SceneObject Parent)> m_Objects = [];

    /// <param name="down">The swing for two that met one above the other; played backwards for those that met upwards.</param>
    /// <param name="left">The swing for two that met side by side.</param>
    public ElementRotationHandler(Clip down, Clip left)
    {
        (m_AnimationClipDown, m_AnimationClipLeft) = (down, left);
        Children = [m_PivotBottom, m_PivotTop];
        AddComponent(m_Animation.Add(down).Add(left));
    }

    /// <summary>Lets both leave a trail of light.</summary>
    public SKColor TrailColor
    {
        init
        {
            foreach (var pivot in (ReadOnlySpan<Body>)[m_PivotTop, m_PivotBottom])
                pivot.Add(new TrailBody { Trail = new Trail { Color = value, Width = 1.2f, Life = 0.18f } });
        }
    }

    /// <summary>Up for anything that is not straight.</summary>
    public static RotationDirection GetDirection(Vector2Int way) => (Math.Sign(way.x), Math.Sign(way.y)) switch
    {
        (0, -1) => RotationDirection.DOWN,
        (-1, 0) => RotationDirection.LEFT,
        (1, 0) => RotationDirection.RIGHT,
        _ => RotationDirection.UP,
    };

    public void Setup(Body top, Body bottom, RotationDirection direction)
    {
        var clip = direction is RotationDirection.UP or RotationDirection.DOWN ? m_AnimationClipDown : m_AnimationClipLeft;
        m_Animation.SetSpeed(clip.Name, direction is RotationDirection.DOWN or RotationDirection.LEFT ? 1 : -1);
        m_Animation.Play(clip.Name);
        Take(top, m_PivotTop);
        Take(bottom, m_PivotBottom);
    }

    /// <summary>Gives both back to where they hung, as they are now, and ends.</summary>
    public void ResetSelf()
    {
        foreach (var (taken, parent) in m_Objects)
            if (!taken.IsDestroyed && taken.Parent?.Parent == this) taken.SetParentInPlace(parent);
        Destroy();
    }

    private void Take(Body taken, Body pivot)
    {
        m_Objects.Add((taken, taken.Parent!));
        taken.SetParentInPlace(pivot);
        taken.MoveTo(Vector3.Zero, SecondsToPivot).Play();
    }
}
