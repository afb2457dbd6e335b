using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A source of particles, together with those that it has emitted. Bodies and elements contain one; the source does not know where it is shown.
/// </summary>
public sealed class Particles(ParticleStyle style)
{
    private readonly Particle[] m_Live = new Particle[style.Limit];
    private float m_Played;
    private float m_Due;
    private bool m_HasStarted;
    private Matrix3x2 m_Place;

    public ParticleStyle Style => style;

    /// <summary>Whether the source emits particles now, or will as soon as it is shown.</summary>
    public bool IsEmitting { get; private set; }

    public int Count { get; private set; }

    /// <summary>Whether there are no live particles and none to come.</summary>
    public bool IsOver => !IsEmitting && Count == 0;

    /// <summary>The live particles. They can be changed, too: to send them somewhere, or to end one through its age.</summary>
    public Span<Particle> Live => m_Live.AsSpan(0, Count);

    /// <summary>Starts from the beginning. Live particles fly on.</summary>
    public void Play()
    {
        (IsEmitting, m_HasStarted) = (true, false);
        m_Played = m_Due = 0;
    }

    /// <summary>Stops emitting particles. Live ones fly on.</summary>
    public void Stop() => IsEmitting = false;

    public void Clear() => Count = 0;

    /// <summary>Emits particles at once, whether the source is playing or not, around a position in its own coordinates.</summary>
    public void Emit(int count, Random random, Vector2 place = default)
    {
        for (; count > 0 && Count < m_Live.Length; count--)
        {
            m_Live[Count] = Make(random);
            m_Live[Count++].Position += place;
        }
    }

    /// <summary>Starts at a place in the world or on a canvas.</summary>
    internal void Appear(Matrix3x2 place) => m_Place = place;

    /// <summary>Continues with the source at a new place. Live particles stay behind unless they are <see cref="ParticleStyle.Carried"/>.</summary>
    internal void Update(float seconds, Random random, Matrix3x2 place)
    {
        if (!style.Carried && place != m_Place && Matrix3x2.Invert(place, out var toOwn)) Rebase(m_Place * toOwn);
        m_Place = place;
        Update(seconds, random);
    }

    public void Update(float seconds, Random random)
    {
        Move(seconds);
        if (!IsEmitting) return;
        if (!m_HasStarted)
        {
            m_HasStarted = true;
            Emit(style.Burst, random);
        }
        m_Played += seconds;
        m_Due += seconds * style.Rate;
        var whole = (int)m_Due;
        m_Due -= whole;
        Emit(whole, random);
        if (style.Rate == 0 || style.Duration > 0 && m_Played >= style.Duration) Stop();
    }

    /// <summary>Draws the live particles around the canvas's origin.</summary>
    public void Paint(SKCanvas canvas, float alpha)
    {
        if (Count == 0) return;
        var batch = SpriteBatch.For(Count);
        for (var i = 0; i < Count; i++)
        {
            ref readonly var particle = ref m_Live[i];
            var age = particle.Age / particle.Life;
            var size = particle.Size * (style.Growth?.Evaluate(age) ?? 1);
            batch.Set(i, PictureOf(particle).Area, new Vector2(particle.Position.X, -particle.Position.Y), size, -particle.Angle,
                ColorAt(age).Scaled(alpha));
        }
        batch.Draw(canvas, PictureOf(m_Live[0]).Sheet, Count, style.Glows);
    }

    private SpritePicture PictureOf(in Particle particle) => style.Pictures.Count == 0 ? SoftLight.Picture : style.Pictures[particle.Picture];

    private SKColor ColorAt(float age)
    {
        var (colors, at) = (style.Colors, age * (style.Colors.Count - 1));
        var index = Math.Min((int)at, colors.Count - 2);
        return colors.Count == 1 ? colors[0] : colors[index].Blend(colors[index + 1], at - index);
    }

    private Particle Make(Random random)
    {
        var (sin, cos) = MathF.SinCos(style.Direction.Pick(random) * MathF.PI / 180);
        var (y, x) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new Particle
        {
            Position = new Vector2(x, y) * style.Area * MathF.Sqrt(random.NextSingle()),
            Speed = new Vector2(cos, sin) * style.Speed.Pick(random),
            Size = style.Size.Pick(random),
            Angle = style.Angle.Pick(random),
            Spin = style.Spin.Pick(random),
            Life = MathF.Max(style.Life.Pick(random), 0.001f),
            Picture = random.Next(Math.Max(style.Pictures.Count, 1)),
        };
    }

    /// <param name="change">The transformation from the source's old coordinates to its new ones.</param>
    private void Rebase(Matrix3x2 change)
    {
        foreach (ref var particle in Live)
        {
            particle.Position = Vector2.Transform(particle.Position, change);
            particle.Speed = Vector2.TransformNormal(particle.Speed, change);
        }
    }

    private void Move(float seconds)
    {
        var kept = MathF.Pow(1 - Math.Clamp(style.Drag, 0, 1), seconds);
        for (var i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref m_Live[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = m_Live[--Count];
                continue;
            }
            particle.Speed = (particle.Speed + style.Pull * seconds) * kept;
            particle.Position += particle.Speed * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }
}
