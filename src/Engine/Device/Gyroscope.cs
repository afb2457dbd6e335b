namespace Starveil.Engine;

/// <summary>Tells how the device is being turned in the hand.</summary>
public sealed class Gyroscope
{
    /// <summary>Somebody needs its readings.</summary>
    public bool Enabled { get; set; }

    /// <summary>About the axes to the right, up and towards the user, in degrees a second.</summary>
    public Vector3 AngularVelocity { get; set; }
}
