using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Tutorials;

/// <summary>
/// The gloved hand that shows what to touch. It reaches in from the upper right. Near the right edge of the screen it comes from the left, and near
/// the top from below.
/// </summary>
public sealed class TutorialHandHandler : Element
{
    private const int PictureSize = 600;
    private const float RightEdge = 810, TopEdge = 260, SecondsDown = 0.25f, SecondsOfTap = 0.9f, SecondsOfDrag = 1.5f;

    private static readonly AnimationCurve Tapping = AnimationCurve.Through((0, 0), (0.28f, 1), (0.5f, 1), (0.8f, 0), (1, 0));

    // Down, along, up again, and back to where it came from.
    private static readonly AnimationCurve Holding = AnimationCurve.Through((0, 0), (0.15f, 1), (0.6f, 1), (0.7f, 0), (1, 0));
    private static readonly AnimationCurve Dragging = AnimationCurve.Through((0, 0), (0.2f, 0), (0.55f, 1), (0.75f, 1), (1, 0));

    // Painted in the background, because that takes many frames.
    private static readonly Lazy<Task<SKImage>> FromRight = new(() => Task.Run(() => PaintGlove(240))),
        FromLeft = new(() => Task.Run(() => PaintGlove(90))),
        FromBelow = new(() => Task.Run(() => PaintGlove(300)));

    private ValueTween? m_Tap, m_Drag;
    private float m_Press;

    public TutorialHandHandler() => (Width, Height, Anchors, BlocksTouches, Active) = (0, 0, Anchors.Middle, false, false);

    private bool ComesFromLeft => CanvasPosition.X > RightEdge;

    private Task<SKImage> Glove => (ComesFromLeft ? FromLeft : CanvasPosition.Y < TopEdge ? FromBelow : FromRight).Value;

    /// <summary>Keeps tapping where it is.</summary>
    public void ShowHandClickingTargetStaticPosition()
    {
        Active = true;
        m_Tap ??= ValueTween.Number(this, 0, 1, SecondsOfTap, time => m_Press = Tapping.Evaluate(time)).With(Ease.LINEAR).Loop(-1);
        m_Tap.Rewind();
        m_Tap.Play();
    }

    /// <summary>Keeps tapping at a place in its parent.</summary>
    public void ShowHandClickingTarget(Vector2 place)
    {
        Hide();
        Position = place;
        ShowHandClickingTargetStaticPosition();
    }

    /// <summary>Drags something from one place to another, again and again.</summary>
    public void ShowHandDragging(Vector2 origin, Vector2 target)
    {
        Hide();
        Position = origin;
        Active = true;
        m_Drag = ValueTween.Number(this, 0, 1, SecondsOfDrag, time =>
        {
            m_Press = Holding.Evaluate(time);
            Position = Vector2.Lerp(origin, target, Dragging.Evaluate(time));
        }).With(Ease.LINEAR).Loop(-1);
        m_Drag.Play();
    }

    public void Hide()
    {
        m_Drag?.Kill();
        m_Drag = null;
        m_Tap?.Pause();
        Active = false;
    }

    protected override void OnEnabled()
    {
        Alpha = 0;
        StartRoutine(ComeUp());
    }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        var side = ComesFromLeft ? -1 : 1;
        var tip = new SKPoint(38 * side, 34);       // beside the middle, so that what is touched stays visible
        Ring(canvas, tip, 20 + 18 * m_Press, 6, m_Press);
        Ring(canvas, tip, 40 + 30 * m_Press, 4, m_Press * 0.6f);
        var lift = (1 - m_Press) * 26;
        canvas.DrawImage(Glove.Result, tip.X + lift * side - PictureSize / 2, tip.Y - lift / 2 - PictureSize / 2,
            new SKSamplingOptions(SKFilterMode.Linear));
    }

    private IEnumerator ComeUp()
    {
        yield return Wait.Until(() => Glove.IsCompleted);
        this.FadeTo(1, SecondsDown).From(0).Play();
    }

    private static void Ring(SKCanvas canvas, SKPoint at, float radius, float width, float strength) => canvas.Outline(
        SKRect.Create(at.X - radius, at.Y - radius, radius * 2, radius * 2), radius, width, SKColors.White.Fade(strength),
        Palette.GoldLight.Fade(strength));

    /// <summary>Paints the hand once, with its fingertip in the middle of the picture.</summary>
    private static SKImage PaintGlove(float degrees)
    {
        using var surface = SKSurface.Create(new SKImageInfo(PictureSize, PictureSize));
        var canvas = surface.Canvas;
        var place = SKMatrix.CreateTranslation(24, 143).PostConcat(SKMatrix.CreateScale(1.1f, 1.1f))
            .PostConcat(SKMatrix.CreateRotationDegrees(degrees)).PostConcat(SKMatrix.CreateTranslation(PictureSize / 2, PictureSize / 2));
        using var outline = SKImageFilter.CreateColorFilter(SKColorFilter.CreateBlendMode(Palette.Plum, SKBlendMode.SrcIn),
            SKImageFilter.CreateDilate(3, 3));
        using var shadow = SKImageFilter.CreateDropShadow(0, 12, 9, 9, Palette.Night.Fade(0.6), SKImageFilter.CreateMerge(outline, null));
        using var raised = new SKPaint { ImageFilter = shadow };
        canvas.SaveLayer(raised);
        using (var wrist = Placed(Shapes.Band(-1, -8, 18, 2, 24, 21, 4, 60, 24)))
            Hand.Point.Draw(canvas, place, wrist, Brush.Tone(0xFBF5FF, 0.6f, 0.45f), null, _ => { });
        using (var sleeve = Placed(Shapes.Svg("M-28 36C-12 30 16 30 32 36L44 100C20 114-16 114-40 100Z"))) canvas.Form(sleeve, Palette.Go, 18);
        using (var hem = Placed(Shapes.Band(-30, 40, 7, 2, 34, 8, 34, 40, 7))) canvas.Form(hem, Palette.Prize, 7);
        canvas.Restore();
        return surface.Snapshot();

        SKPath Placed(SKPath path)
        {
            path.Transform(place);
            return path;
        }
    }
}
