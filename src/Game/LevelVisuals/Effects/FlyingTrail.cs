using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>A light that flies and leaves sparks behind.</summary>
public sealed class FlyingTrail : Body
{
    private static readonly ParticleStyle Sparks = new()
    {
        Rate = 90,
        Limit = 64,
        Life = new(0.2f, 0.5f),
        Size = new(0.12f, 0.34f),
        Speed = new(0.2f, 1.2f),
        Area = new(0.14f, 0.14f),
        Glows = true,
        Colors = [SKColors.White, SKColors.White.WithAlpha(120), SKColors.White.WithAlpha(0)],
    };

    private readonly TrailBody m_Tail = new() { Trail = new Trail { Life = 0.28f, Width = 0.75f, IsEmitting = false } };
    private readonly ParticleBody m_Sparks = new(Sparks);

    public FlyingTrail() => Children = [m_Tail, m_Sparks];

    public SKColor Color { set => m_Tail.Trail.Color = value; }

    /// <summary>Whether everything has faded.</summary>
    public bool IsOver => m_Tail.Trail.IsOver && m_Sparks.Particles.IsOver;

    /// <summary>Starts the trail where it is now.</summary>
    public void Play()
    {
        Active = true;
        m_Tail.Trail.Clear();
        m_Tail.Trail.IsEmitting = true;
        m_Sparks.Particles.Play();
    }

    /// <summary>Stops the trail. What it has left behind fades.</summary>
    public void Stop()
    {
        m_Tail.Trail.IsEmitting = false;
        m_Sparks.Particles.Stop();
    }

    protected override void OnUpdate()
    {
        if (IsOver) Active = false;
    }
}
