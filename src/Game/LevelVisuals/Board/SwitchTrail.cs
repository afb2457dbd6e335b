using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>A light that flashes between two cells while their pieces switch. Its owner is a child of the board.</summary>
public sealed class SwitchTrail : Component
{
    private const int PixelsPerCell = 96;
    private const float TargetAlpha = 0.75f;

    private static readonly SpritePicture Light = Paint();

    private readonly SpriteBody m_SpriteRenderer = new() { Picture = Light, PixelsPerUnit = PixelsPerCell, Alpha = 0, Active = false };
    private Sequence? m_Sequence;

    /// <param name="position">The point halfway between the two cells, in board coordinates.</param>
    /// <param name="duration">Seconds for fading in, and as many for fading out.</param>
    public void Show(Vector3 position, bool horizontal, float duration)
    {
        m_SpriteRenderer.Position = position with { Z = m_SpriteRenderer.Position.Z };
        m_SpriteRenderer.Angle = horizontal ? 0 : 90;
        m_SpriteRenderer.Active = true;

        // A new flash continues from the brightness that is left of the last one.
        m_Sequence?.Kill();
        m_Sequence = new Sequence(Owner)
            .Append(m_SpriteRenderer.FadeTo(TargetAlpha, duration))
            .Append(m_SpriteRenderer.FadeTo(0, duration))
            .OnFinished(() => m_SpriteRenderer.Active = false);
        m_Sequence.Play();
    }

    protected override void OnCreated() => Owner.Add(m_SpriteRenderer);

    /// <summary>A soft streak over both cells.</summary>
    private static SpritePicture Paint()
    {
        const int width = 2 * PixelsPerCell, height = PixelsPerCell;
        SKColor[] fade = [SKColors.White, Palette.GoldLight.WithAlpha(140), Palette.Gold.WithAlpha(0)];
        using var shader = SKShader.CreateRadialGradient(SKPoint.Empty, height / 2f, fade, [0, 0.35f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        return SpritePicture.Paint(width, height, canvas =>
        {
            canvas.Translate(width / 2f, height / 2f);
            canvas.Scale(2, 0.6f);
            canvas.DrawPaint(paint);
        });
    }
}
