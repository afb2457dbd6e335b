/*
 * Shows a ray and sparks that reach down from a given point over a set number of cells. SetLength
 * has to come before Play, which reads the length to scatter the sparks and to stretch the one
 * painted ray picture. The ray then widens, narrows and fades in a sequence that makes the body
 * inactive at its end.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>A ray of light that falls through a whole column, with sparks.</summary>
public sealed class VerticalPowerupParticlesController : Body
{
    private const int Width = 64, Height = 256, SparksPerCell = 6;

    private static readonly ParticleStyle Sparks = new()
    {
        Size = new(0.12f, 0.42f),
        Speed = new(0.6f, 3.2f),
        Drag = 0.9f,
        Pull = new Vector2(0, -5),
        Life = new(0.25f, 0.7f),
        Area = new(0.2f, 0.5f),
        Glows = true,
        Colors = [SKColors.White, Palette.Info.Light, Palette.Info.Base.WithAlpha(0)],
    };

    /// <summary>
    /// With 64 pixels to a unit, the picture is 1 unit wide and 4 units high before scaling.
    /// </summary>
    private readonly SpriteBody m_RayParticleSystem = new() { Picture = PaintRay(), PixelsPerUnit = Width };
    private readonly ParticleBody m_SparksParticleSystem = new(Sparks);
    /// <summary>
    /// Kept from one Play to the next. While it is 0, no sparks are emitted and the ray has no
    /// height.
    /// </summary>
    private int m_Length;

    public VerticalPowerupParticlesController() => (Active, Children) = (false, [m_RayParticleSystem, m_SparksParticleSystem]);

    /// <summary>Sets how many cells the ray reaches down.</summary>
    public void SetLength(int cells) => m_Length = cells;

    /// <param name="top">The upper end of the ray in board coordinates.</param>
    public void Play(Vector3 top)
    {
        this.KillTweens();
        (Active, Position) = (true, top);
        // One burst for each cell, at offsets 0, -1, -2 and so on, so a longer ray gets more
        // sparks at the same density.
        for (var cell = 0; cell < m_Length; cell++) m_SparksParticleSystem.Particles.Emit(SparksPerCell, World!.Random, new Vector2(0, -cell));

        // The scale that makes the ray m_Length units high: for 8 cells it is 8 * 64 / 256 = 2,
        // and 2 * 4 units = 8. The body's position is the top, so the picture's middle goes half
        // the length below it.
        var height = m_Length * Width / (float)Height;
        (m_RayParticleSystem.Position, m_RayParticleSystem.Alpha) = (new Vector3(0, -m_Length / 2f, 0), 1);
        m_RayParticleSystem.Scale = new Vector3(0.3f, height, 1);
        // The sequence lasts 0.12 + 0.3 + 0.5 = 0.92 s, longer than the 0.7 s a spark can live.
        new Sequence(this)
            .Append(m_RayParticleSystem.ScaleTo(new Vector3(1.5f, height, 1), 0.12f).With(Ease.OUT_BACK))
            .Append(m_RayParticleSystem.ScaleTo(new Vector3(0.1f, height, 1), 0.3f).With(Ease.IN_CUBIC))
            .Join(m_RayParticleSystem.FadeTo(0, 0.3f))
            .AppendDelay(0.5f)
            .OnFinished(() => Active = false)
            .Play();
    }

    private static SpritePicture PaintRay()
    {
        SKColor[] across =
        [
            SKColors.White.WithAlpha(0),
            Palette.Info.Light.WithAlpha(150),
            SKColors.White,
            Palette.Info.Light.WithAlpha(150),
            SKColors.White.WithAlpha(0),
        ];
        // The colours run from left to right only, transparent at both edges, so stretching the
        // ray in height does not distort them.
        using var shader = SKShader.CreateLinearGradient(SKPoint.Empty, new SKPoint(Width, 0), across, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        return SpritePicture.Paint(Width, Height, canvas => canvas.DrawPaint(paint));
    }
}
