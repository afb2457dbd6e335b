namespace Starveil.Engine;

/// <summary>Keeps a body, such as a label in the world, upright and turned towards a camera.</summary>
public sealed class Billboard : Component
{
    public required VirtualCamera m_Camera { get; init; }

    protected override void OnLateUpdate()
    {
        var body = (Body)Owner;
        var way = m_Camera.WorldPosition - body.WorldPosition;
        if (way.LengthSquared() > 0) body.Rotation = Quaternion.CreateFromRotationMatrix(Matrix4x4.CreateWorld(default, -way, Vector3.UnitY));
    }
}
