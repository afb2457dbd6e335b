using System.Numerics;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>
/// Swings two boosters around each other, once. Create one for each fusion, place it where the two meet, and call <see cref="ResetSelf"/> when they
/// part.
/// </summary>
public sealed class ElementRotationHandler : Body
{
    public enum RotationDirection { UP, DOWN, LEFT, RIGHT }

    /// <summary>The names of the bodies that the clips move.</summary>
    public const string TOP = "Top", BOTTOM = "Bottom";

    private const float SecondsToPivot = 0.1f;

    private readonly Body m_PivotTop = new() { Name = TOP }, m_PivotBottom = new() { Name = BOTTOM };
    private readonly ClipPlayer m_Animation = new();
    private readonly Clip m_AnimationClipDown, m_AnimationClipLeft;
    private readonly List<(Body Object, SceneObject Parent)> m_Objects = [];

    /// <param name="down">The clip for boosters that were switched vertically. It plays backwards if the player moved up.</param>
    /// <param name="left">The clip for boosters that were switched horizontally. It plays backwards if the player moved right.</param>
    public ElementRotationHandler(Clip down, Clip left)
    {
        (m_AnimationClipDown, m_AnimationClipLeft) = (down, left);
        Children = [m_PivotBottom, m_PivotTop];
        AddComponent(m_Animation.Add(down).Add(left));
    }

    /// <summary>Adds a trail of light to both boosters.</summary>
    public SKColor TrailColor
    {
        init
        {
            foreach (var pivot in (ReadOnlySpan<Body>)[m_PivotTop, m_PivotBottom])
                pivot.Add(new TrailBody { Trail = new Trail { Color = value, Width = 1.2f, Life = 0.18f } });
        }
    }

    /// <summary>Returns the direction of a move; up if it is not straight.</summary>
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

    /// <summary>Returns both boosters to their former parents without moving them, and destroys this object.</summary>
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
