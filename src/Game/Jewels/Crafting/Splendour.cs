using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The light over a jewel that has the screen to itself: soft beams that turn slowly, and glints that come and go.</summary>
public sealed class Splendour : Element
{
    private static readonly ParticleStyle Glints = new()
    {
        Burst = 24,
        Rate = 16,
        Area = new(460, 460),
        Size = new(14, 52),
        Speed = new(0, 40),
        Life = new(0.8f, 2),
        Glows = true,
        Growth = AnimationCurve.Through((0, 0), (0.3f, 1), (1, 0)),
        Colors = [SKColors.White, Palette.GoldLight],
    };

    private readonly ParticleElement m_Glints = new(Glints);

    public Splendour()
    {
        (BlocksTouches, Margin) = (false, new Edges(0, 0, 0, 200));
        Children = [new TurningRays(1000, Palette.GoldLight.Fade(0.2)) { Anchors = Anchors.Middle }, m_Glints];
    }

    protected override void OnEnabled()
    {
        m_Glints.Particles.Play();
        this.FadeTo(1, 0.4f).From(0f).Play();
    }

    protected override void OnDisabled()
    {
        m_Glints.Particles.Stop();
        m_Glints.Particles.Clear();
    }
}
