namespace Starveil.Engine;

/// <summary>Measures how the device is being rotated.</summary>
public sealed class Gyroscope
{
    /// <summary>Whether the readings are needed.</summary>
    public bool Enabled { get; set; }

    /// <summary>The rotation around the axes to the right, up and towards the user, in degrees per second.</summary>
    public Vector3 AngularVelocity { get; set; }
}
