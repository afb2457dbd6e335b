using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Light that runs over a picture every few seconds.</summary>
public sealed class Shine : Element
{
    private const float SecondsOfSweep = 1, SecondsBetween = 2, Slant = 0.35f;

    /// <summary>One unit wide.</summary>
    private static readonly SKPaint Light = new()
    {
        Shader = SKShader.CreateLinearGradient(default, new(1, 0), [SKColors.White.Fade(0), SKColors.White, SKColors.White.Fade(0)],
            SKShaderTileMode.Decal),
    };

    private readonly float m_Beam, m_Strength;

    // Random, so that the pictures do not all shine at the same time.
    private readonly float m_Delay = Random.Shared.NextSingle() * (SecondsOfSweep + SecondsBetween);

    /// <param name="beam">The width of the light. The defaults fit the small picture of a diamond.</param>
    /// <param name="strength">Its opacity.</param>
    public Shine(float beam = 60, float strength = 0.9f) => (m_Beam, m_Strength, Clip) = (beam, strength, true);

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        var moment = ((float)World!.Clock.Time + m_Delay) % (SecondsOfSweep + SecondsBetween) / SecondsOfSweep;
        if (moment > 1) return;
        var reach = m_Beam + area.Height * Slant;
        canvas.Save();
        canvas.Translate(-reach + (area.Width + 2 * reach) * Ease(moment), 0);
        canvas.Skew(-Slant, 0);
        canvas.Scale(m_Beam, 1);
        Light.Color = SKColors.White.Fade(m_Strength);
        canvas.DrawRect(0, 0, 1, area.Height, Light);
        canvas.Restore();

        static float Ease(float x) => x * x * (3 - 2 * x);
    }
}
