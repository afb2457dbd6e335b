using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>
/// A gem. It glows while it is selected or part of a hint, has a frame while it is selected, and sparkles while a disco has chosen it.
/// </summary>
public sealed class StandardPiece3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    /// <summary>The glow of a gem that is selected or part of a hint.</summary>
    private const float Intensity = 0.45f;

    private const int FramePixels = 112;

    private static readonly SpritePicture Frame = SpritePicture.Paint(FramePixels, FramePixels, canvas =>
        canvas.Outline(SKRect.Create(FramePixels, FramePixels), 20, 6, SKColors.White, Palette.GoldLight));

    private readonly SpriteBody m_Frame = new() { Name = "Frame", Picture = Frame, PixelsPerUnit = FramePixels, Order = 1, Active = false };
    private ParticleEffect m_OnDiscoSelected = null!;

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_OnDiscoSelected.Stop(clear: true);
    }

    /// <summary>Sets the state, unless the gem is moving by itself: only a reset ends that.</summary>
    public override void SetCurrentState(PieceVisualState state)
    {
        if (state == PieceVisualState.PIECE_INTERNAL_CONTROL)
        {
            m_AnimationHandler.Stop();
            OverrideState(state);
        }
        else if (GetCurrentState() != PieceVisualState.PIECE_INTERNAL_CONTROL)
        {
            base.SetCurrentState(state);
        }
    }

    public override IEnumerator OnSelected()
    {
        m_Picture.Glow = Intensity;
        m_Frame.Active = true;
        yield return null;
    }

    public override IEnumerator OnUnSelected()
    {
        m_Picture.Glow = 0;
        m_Frame.Active = false;
        yield return null;
    }

    public override IEnumerator OnDiscoSelected()
    {
        m_OnDiscoSelected.Play();
        yield return null;
    }

    public override IEnumerator OnDiscoUnselected()
    {
        m_OnDiscoSelected.Stop(clear: true);
        yield return null;
    }

    public override IEnumerator OnBreak(bool instant, bool playEffect)
    {
        m_OnDiscoSelected.Stop(clear: true);
        yield return base.OnBreak(instant, playEffect);
    }

    public override void OnHint(float loopDuration, int loopCount) => PlayHint(loopCount, m_Picture.GlowTo(Intensity, loopDuration / 2));

    public override void OnHintPieceSwitch(float loopDuration, int loopCount, Vector2 direction) =>
        PlayHint(loopCount, m_Picture.GlowTo(Intensity, loopDuration / 2), HintMove(loopDuration, direction));

    protected override void AddParts()
    {
        m_OnDiscoSelected = m_ParticlesTransform.Add(PieceEffects.Chosen.Create());
        m_Model.Add(m_Frame);
    }
}
