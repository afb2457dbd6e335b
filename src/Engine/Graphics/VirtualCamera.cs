namespace Starveil.Engine;

/// <summary>
/// A view that a <see cref="Camera"/> can take. The body's position is what the view looks at, not the eye. Of the active virtual cameras below
/// a camera, the one with the highest priority is shown. When that changes, the camera moves smoothly to the next one.
/// </summary>
public sealed class VirtualCamera : Body
{
    private Camera? m_Camera;

    public int Priority { get; set; }

    /// <summary>Half the height of what is visible at the body's position.</summary>
    public float Size { get; set; } = 5;

    /// <summary>The field of view in degrees; 0 shows the world without perspective.</summary>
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
