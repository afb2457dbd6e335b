/*
 * Draws the layer behind a menu step from two properties that can be set independently. Kind
 * switches the whole element on or off and chooses what covers the screen; Lifted chooses the
 * element that gets the halo and perhaps a ground. OnLateUpdate then keeps both artworks on the
 * area of that element.
 */
using SkiaSharp;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialHighlightHandler;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>The background of a step in the menus. It blocks the screen and may darken it, and puts a glow around the lifted element.</summary>
public sealed class TutorialBackground : Element
{
    private const float SecondsOfPulse = 0.9f, Corner = 48;

    private readonly Artwork m_Halo, m_Ground;
    private readonly ValueTween m_Pulse;

    public TutorialBackground()
    {
        // The lambda reads m_Halo only when it paints, after the field has been assigned.
        m_Halo = new Artwork(canvas => canvas.Halo(m_Halo!.Area, Corner)) { BlocksTouches = false, Active = false };
        m_Pulse = m_Halo.FadeTo(0.45f, SecondsOfPulse).From(1f).With(Ease.IN_OUT_SINE).Loop(-1, LoopMode.YOYO);
        m_Ground = new Artwork(PaintGround) { BlocksTouches = false, Active = false };
        (Solid, Active) = (true, false);
        Children = [m_Halo, m_Ground];
    }

    public BackgroundConfiguration Kind
    {
        get;
        set
        {
            Repaint(ref field, value);
            Active = value != BackgroundConfiguration.NONE;
        }
    }

    /// <summary>The element with the glow; null for none.</summary>
    public TutorialHighlightHandler? Lifted
    {
        get;
        set
        {
            field = value;
            (m_Halo.Active, m_Ground.Active) = (value != null, value?.Ground > LiftedGround.NONE);
            // Going from one ground to another leaves the artwork active, so it has to be told
            // that its picture has changed.
            m_Ground.Repaint();
            if (value != null) m_Pulse.Play();
            else m_Pulse.Pause();
        }
    }

    protected override void OnLateUpdate()
    {
        // The lifted element can be destroyed while it is still set here. The margins then stay as
        // they are.
        if (Lifted is not { IsDestroyed: false } lifted) return;
        var area = lifted.Element.CanvasArea;
        // Margins count from each edge of the canvas, hence the subtraction for right and bottom.
        m_Halo.Margin = m_Ground.Margin = new Edges(area.Left, area.Top, Canvas.WIDTH - area.Right, Canvas.HEIGHT - area.Bottom);
    }

    private void PaintGround(SKCanvas canvas)
    {
        if (Lifted?.Ground == LiftedGround.PAPER) canvas.Card(m_Ground.Area);
        else canvas.Plate(m_Ground.Area, Radius.BUTTON);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // Other kinds, such as INPUT_BLOCK, paint nothing, but the element stays active and solid.
        if (Kind == BackgroundConfiguration.DARK) canvas.Dim();
        else if (Kind == BackgroundConfiguration.WHITE) canvas.Round(area, 0, Palette.Ivory.Fade(0.86));
    }
}
