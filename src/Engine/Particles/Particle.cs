namespace Starveil.Engine;

/// <summary>A live particle, in the coordinates of its source, where y points up.</summary>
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
