/*
 * Shows the tool of one power-up, painted once in the constructor, and swings it at a cell. Each
 * Play starts from the same pose and builds a new sequence timed backwards from the moment of the
 * strike. The sequence fades the tool in, draws it back, strikes, sets off the sparks and finally
 * makes the body inactive.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelPlay;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>A tool that appears beside a cell, swings, and strikes it so that sparks fly.</summary>
public sealed class ToolEffect : Body
{
    private const int Pixels = 256;
    private const float Size = 1.7f;

    private readonly SpriteBody m_Tool;
    private readonly ParticleBody m_Sparks;
    private Sequence? m_Swing;

    public ToolEffect(PowerUp.POWERUP_TYPE powerUp)
    {
        var (glyph, _, tone) = PowerUpController.LookOf(powerUp);
        // Makes the picture 1.7 units wide, whatever its resolution.
        m_Tool = new SpriteBody { Picture = Paint(glyph, tone), PixelsPerUnit = Pixels / Size };
        m_Sparks = new ParticleBody(new ParticleStyle
        {
            Burst = 22,
            Size = new(0.12f, 0.4f),
            Speed = new(1.5f, 5),
            Drag = 0.95f,
            Life = new(0.25f, 0.6f),
            Glows = true,
            Colors = [SKColors.White, tone.Light, tone.Base.WithAlpha(0)],
        });
        (Active, Children) = (false, [m_Tool, m_Sparks]);
    }

    /// <param name="strikesAfter">Seconds until it hits the cell.</param>
    public void Play(Vector3 cell, float strikesAfter)
    {
        (Active, Position) = (true, cell);
        var above = new Vector3(0.75f, 0.35f, 0);
        // The old swing has to go before the pose is reset, or it would keep changing the tool and
        // deactivate the body too early.
        m_Swing?.Kill();
        (m_Tool.Position, m_Tool.Angle, m_Tool.Alpha, m_Tool.Scale) = (above, 0, 0, new Vector3(0.6f));
        // Three quarters of the time go to drawing back, the rest to the strike. With strikesAfter
        // = 0.4 the tool turns back from 0.12 to 0.3 s and strikes from 0.3 to 0.4 s. strikesAfter
        // has to be above 0.16, or no time is left for drawing back.
        var swing = strikesAfter * 0.75f;
        m_Swing = new Sequence(this)
            .Append(m_Tool.FadeTo(1, 0.12f))
            .Insert(0, m_Tool.ScaleTo(1, 0.2f).With(Ease.OUT_BACK))
            .Insert(0.12f, ValueTween.Number(this, 0, -38, swing - 0.12f, angle => m_Tool.Angle = angle).With(Ease.IN_OUT_SINE))
            .Insert(swing, ValueTween.Number(this, -38, 36, strikesAfter - swing, angle => m_Tool.Angle = angle).With(Ease.IN_CUBIC))
            .Insert(swing, m_Tool.MoveTo(new Vector3(0.5f, 0, 0), strikesAfter - swing).With(Ease.IN_CUBIC))
            .InsertCall(strikesAfter, m_Sparks.Particles.Play)
            .Insert(strikesAfter + 0.08f, m_Tool.FadeTo(0, 0.16f))
            .AppendDelay(0.6f)
            .OnFinished(() => Active = false);
        m_Swing.Play();
    }

    private static SpritePicture Paint(SKPath glyph, Tone tone) => SpritePicture.Paint(Pixels, Pixels, canvas =>
    {
        const float middle = Pixels / 2f, size = Pixels * 0.74f;
        canvas.Glow(middle, middle, middle, tone.Light.Fade(0.6));
        // The heads of the glyphs are on the right, and the tool strikes to the left.
        canvas.Scale(-1, 1, middle, 0);
        // Painted from back to front: a dark copy 14 pixels lower as the shadow, the rimmed body,
        // then the bright face.
        canvas.Icon(glyph, middle, middle + 14, size, Palette.Night.Fade(0.6));
        canvas.Icon(glyph, middle, middle, size, tone.Base, tone.Deep, rim: 7);
        canvas.Icon(glyph, middle, middle, size, SKColors.White, Palette.GoldLight);
    });
}
