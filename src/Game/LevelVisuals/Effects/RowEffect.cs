/*
 * Moves one body to the right while its two children, a trail and a particle source, draw the
 * light and the sparks. The body is inactive until Play places it, and the sequence started there
 * makes it inactive again at the end.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>A light races along a row and leaves sparks behind.</summary>
public sealed class RowEffect : Body
{
    private static readonly ParticleStyle Sparks = new()
    {
        Rate = 190,
        Limit = 160,
        Size = new(0.14f, 0.5f),
        Speed = new(0.3f, 2.4f),
        Drag = 0.9f,
        Life = new(0.2f, 0.6f),
        Area = new(0.3f, 0.4f),
        Glows = true,
        Colors = [SKColors.White, Palette.Info.Light, Palette.Info.Base.WithAlpha(0)],
    };

    private readonly TrailBody m_Tail = new() { Trail = new Trail { Life = 0.2f, Width = 1.1f, Color = Palette.Info.Light } };
    private readonly ParticleBody m_Sparks = new(Sparks);

    public RowEffect() => (Active, Children) = (false, [m_Tail, m_Sparks]);

    /// <param name="cells">How many cells the light flies to the right.</param>
    /// <param name="speed">In cells a second.</param>
    public void Play(Vector3 start, float cells, float speed)
    {
        // A run that is still going would otherwise deactivate the body in the middle of the new
        // one.
        this.KillTweens();
        (Active, Position) = (true, start);
        m_Sparks.Particles.Play();
        // With cells = 8 and speed = 16 the flight takes 0.5 s. The 0.6 s after it are the longest
        // life of a spark.
        new Sequence(this)
            .Append(this.MoveTo(start + new Vector3(cells, 0, 0), cells / speed).With(Ease.LINEAR))
            .AppendCall(m_Sparks.Particles.Stop)
            .AppendDelay(0.6f)
            .OnFinished(() => Active = false)
            .Play();
    }
}
