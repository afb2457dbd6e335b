namespace Starveil.Engine;

/// <summary>A particle in flight, in the space of its source; y is up.</summary>
public struct Particle
{
    public Vector2 Position;
    public Vector2 Speed;
    public float Size;
    public float Angle;
    public float Spin;
    public float Age;
    public float Life;
    public int Picture;
}
