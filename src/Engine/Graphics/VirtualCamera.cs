namespace Starveil.Engine;

/// <summary>
/// A way to look at the world: a body that stands where it looks at. Of those below a <see cref="Camera"/>, the active one with the highest
/// priority has the picture, and the camera glides from one to the next.
/// </summary>
public sealed class VirtualCamera : Body
{
    private Camera? m_Camera;

    public int Priority { get; set; }

    /// <summary>Half the height of what is visible at its place.</summary>
    public float Size { get; set; } = 5;

    /// <summary>Degrees; 0 shows the world without perspective.</summary>
    public float FieldOfView { get; set; }

    public View View
    {
        get
        {
            Matrix4x4.Decompose(PlaceInWorld, out _, out var rotation, out var position);
            return new(position, rotation, Size, FieldOfView);
        }
    }

    protected override void OnEnabled()
    {
        m_Camera = GetComponentInParents<Camera>();
        m_Camera?.VirtualCameras.Add(this);
    }

    protected override void OnDisabled() => m_Camera?.VirtualCameras.Remove(this);
}
