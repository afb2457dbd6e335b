using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>An arrow that points at something. Its parent must be a canvas, because it uses canvas coordinates.</summary>
public sealed class TutorialArrowHandler : Element
{
    private const float Gap = 5, Bob = 10, SecondsOfBob = 0.9f;

    private readonly Tween m_Bobbing;

    public TutorialArrowHandler()
    {
        (Width, Height, Anchors, BlocksTouches, Active) = (0, 0, Anchors.TopLeft, false, false);
        m_Bobbing = Add(new Artwork(PaintArrow))
            .MoveTo(new Vector2(0, -Bob), SecondsOfBob / 2).From(Vector2.Zero)
            .With(Ease.IN_OUT_SINE).Loop(-1, LoopMode.YOYO);
    }

    /// <param name="flipInUpperHalf">Whether the arrow points up if it is in the upper half of the screen.</param>
    public void ShowHighlightArrow(bool show, Vector2 position, bool flipInUpperHalf) =>
        Place(show, position, flipInUpperHalf && position.Y < Canvas.HEIGHT / 2 ? ArrowDirection.BOTTOM : ArrowDirection.TOP);

    /// <summary>Shows the arrow above or below something, on the side that faces the middle of the screen.</summary>
    public void ShowHighlightArrow(bool show, Element target)
    {
        var area = target.CanvasArea;
        var isBelow = area.MidY < Canvas.HEIGHT / 2;
        Place(show, new Vector2(area.MidX, isBelow ? area.Bottom + Gap : area.Top - Gap), isBelow ? ArrowDirection.BOTTOM : ArrowDirection.TOP);
    }

    /// <param name="offset">The distance from the middle of the target, in halves of its size: 1 is its edge.</param>
    public void ShowHighlightArrow(bool show, Element target, ArrowDirection side, float offset)
    {
        var area = target.CanvasArea;
        var away = new Vector2(area.Width, area.Height) * offset / 2;
        var middle = new Vector2(area.MidX, area.MidY);
        Place(show, side switch
        {
            ArrowDirection.TOP => middle - new Vector2(0, away.Y),
            ArrowDirection.BOTTOM => middle + new Vector2(0, away.Y),
            ArrowDirection.LEFT => middle - new Vector2(away.X, 0),
            ArrowDirection.RIGHT => middle + new Vector2(away.X, 0),
            _ => Position,
        }, side);
    }

    private static void PaintArrow(SKCanvas canvas)
    {
        using var arrow = Shapes.Svg("M0 0C-5 0-9-2-12-6L-58-62C-66-72-60-84-48-84L-27-84L-27-134C-27-144-21-150-11-150L11-150"
            + "C21-150 27-144 27-134L27-84L48-84C60-84 66-72 58-62L12-6C9-2 5 0 0 0Z");
        canvas.Form(arrow, Palette.Prize, 16);
    }

    private void Place(bool show, Vector2 position, ArrowDirection side)
    {
        Active = show;
        if (!show)
        {
            m_Bobbing.Pause();
            return;
        }
        // Without rotation, the arrow points down.
        (Position, Rotation) = (position, side switch
        {
            ArrowDirection.BOTTOM => 180,
            ArrowDirection.LEFT => -90,
            ArrowDirection.RIGHT => 90,
            _ => 0,
        });
        m_Bobbing.Play();
    }
}
