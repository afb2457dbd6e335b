/*
 * The constructor takes one snapshot of the bodies under a root, and each call of Restore writes
 * that same snapshot back; parts added later are not in it and stay as they are.
 */
using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>Remembers the original state of an object and its parts, so that it can be restored before the object is used again.</summary>
public sealed class RestPose
{
    private readonly Body m_Root;
    private readonly List<(Body Body, SceneObject? Parent, bool Active, Vector3 Position, Quaternion Rotation, Vector3 Scale, float Alpha, int Order)>
        m_Bodies = [];
    private readonly List<(PieceSprite Sprite, Sprite Kind, int Frame, int Phase)> m_Sprites = [];

    public RestPose(Body root)
    {
        m_Root = root;
        foreach (var body in root.GetComponentsInChildren<Body>())
        {
            m_Bodies.Add((body, body.Parent, body.Active, body.Position, body.Rotation, body.Scale, body.Alpha, body.Order));
            if (body is PieceSprite sprite) m_Sprites.Add((sprite, sprite.Sprite, sprite.Frame, sprite.Phase));
        }
    }

    public void Restore()
    {
        foreach (var (body, parent, active, position, rotation, scale, alpha, order) in m_Bodies)
        {
            if (body.IsDestroyed) continue;
            // A tween still running could overwrite the restored values in a later frame, so it
            // ends first.
            body.KillTweens();
            // Parts that were moved elsewhere return to their recorded parent; the root stays
            // under its present one, though its pose is reset.
            if (body != m_Root && body.Parent != parent) body.SetParent(parent);
            (body.Position, body.Rotation, body.Scale, body.Alpha, body.Order) = (position, rotation, scale, alpha, order);
            if (body.Active != active) body.Active = active;
        }
        // Glow and Top are not recorded: they return to 0 and positive infinity, whatever they
        // were at construction.
        foreach (var (sprite, kind, frame, phase) in m_Sprites)
        {
            (sprite.Sprite, sprite.Frame, sprite.Phase) = (kind, frame, phase);
            (sprite.Glow, sprite.Top) = (0, float.PositiveInfinity);
        }
    }
}
